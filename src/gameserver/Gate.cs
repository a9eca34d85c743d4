using System;
using System.IO;
using System.Text;
using System.Text.Json.Nodes;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace GameServer;

/// <summary>Every request passes here: it is checked, settled in one transaction, and only then answered.</summary>
internal sealed class Gate(Database database, string signingKey, ILogger logger, IHostApplicationLifetime lifetime)
{
    public const int BodyLimit = 16 * 1024;

    /// <summary>The HTTP status is always 200: the client takes any other for a broken connection.</summary>
    /// <param name="afterwards">Work for which the game needn't wait.</param>
    public RequestDelegate Open(Func<Request, JsonObject> answer, int bodyLimit = BodyLimit, Action? afterwards = null) => async http =>
    {
        http.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = bodyLimit;
        var reply = Encoding.UTF8.GetBytes((await Reply(http, answer)).ToJsonString());
        http.Response.ContentType = "application/json; charset=utf-8";
        http.Response.ContentLength = reply.Length;
        await http.Response.Body.WriteAsync(reply);
        afterwards?.Invoke();
    };

    private async Task<JsonObject> Reply(HttpContext http, Func<Request, JsonObject> answer)
    {
        try
        {
            using var reader = new StreamReader(http.Request.Body, Encoding.UTF8);
            var body = await reader.ReadToEndAsync();
            if (!HttpMethods.IsGet(http.Request.Method))
                CheckSignature(http.Request, body);
            var request = new Request(http, body);
            return Envelope(200, 0, "", database.Settle(() => answer(request)));
        }
        catch (Exception error)
        {
            var refusal = error as Refusal ?? Explain(error);
            return Envelope(refusal.Code, refusal.InternalCode, refusal.Message, []);
        }
    }

    private static JsonObject Envelope(int code, int internalCode, string exception, JsonObject result) => new()
    {
        ["status"] = new JsonObject { ["code"] = code, ["internalCode"] = internalCode, ["exception"] = exception },
        ["result"] = result,
    };

    private void CheckSignature(HttpRequest request, string body)
    {
        var expected = SigningKey.Sign(signingKey, body, request.Query["timestamp"]);
        if (!Secret.Matches(request.Headers["x-Signature"].ToString(), expected))
            throw Refusal.Forbidden("The signature is wrong.");
    }

    private Refusal Explain(Exception error)
    {
        if (error is BadHttpRequestException)
            return Refusal.Malformed(error.Message);
        if (error is SqliteException { SqliteErrorCode: Database.ConstraintBroken })
            return Refusal.Malformed("The body names something twice.");

        logger.LogError(error, "A request failed.");
        if (!IsDataDamaged())
            return error is SqliteException ? Refusal.NotSaved(error.Message) : Refusal.Failed();

        // The next start sets the data aside and goes on with the last good copy.
        lifetime.StopApplication();
        return Refusal.Failed();
    }

    /// <summary>Damage has many faces, such as a text in the place of a number; only a look at all the data tells.</summary>
    private bool IsDataDamaged()
    {
        try
        {
            return !database.IsSound();
        }
        catch (SqliteException)
        {
            // The disk doesn't even let it be read.
            return false;
        }
    }
}
