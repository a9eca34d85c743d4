using System;

namespace GameServer;

/// <summary>A request that the server turns down. Nothing it asked for has happened.</summary>
internal sealed class Refusal : Exception
{
    private Refusal(int code, int internalCode, string message) : base(message)
    {
        Code = code;
        InternalCode = internalCode;
    }

    public int Code { get; }

    public int InternalCode { get; }

    public static Refusal Malformed(string message) => new(400, 1, message);

    /// <summary>Never 401, which the client reads as an account that belongs to another captain.</summary>
    public static Refusal Forbidden(string message) => new(403, 2, message);

    public static Refusal Unknown(string message) => new(404, 3, message);

    public static Refusal TooDear(string message) => new(409, 4, message);

    public static Refusal AccountTaken() => new(401, 21, "This account belongs to another captain.");

    public static Refusal Failed() => new(500, 5, "The server failed.");

    /// <summary>The disk is full, or the server may not write there any more.</summary>
    public static Refusal NotSaved(string reason) => new(500, 6, "The progress can't be saved. " + reason);
}
