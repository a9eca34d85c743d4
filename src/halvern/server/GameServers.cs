using System;
using System.IO;

namespace Halvern;

using Engine;

/// <param name="Address">Ends in "/".</param>
/// <param name="SigningKey">What requests are signed with; the server has the same.</param>
public sealed record ServerAccess(string Address, string SigningKey);

/// <summary>Runs a game server for this player alone.</summary>
public interface IOwnServer
{
    /// <summary>Starts the server where it doesn't run. Any thread may call this.</summary>
    /// <exception cref="DamagedProgressException">The saved progress can't be read; the next start will work.</exception>
    /// <exception cref="Exception">The server can't start; the message names the cause.</exception>
    ServerAccess Start();
}

/// <summary>The saved progress was damaged. It has been set aside.</summary>
public sealed class DamagedProgressException(string message, bool hasCopy, Exception cause) : IOException(message, cause)
{
    /// <summary>Whether there is a last copy to go on from; else the player begins anew.</summary>
    public bool HasCopy => hasCopy;
}

/// <summary>Another copy of the game, or a game server, works with the player's folder.</summary>
public sealed class AlreadyRunningException(string message) : Exception(message);

/// <summary>Knows the game server: the one that stored settings name, else the player's own.</summary>
public static class GameServers
{
    /// <summary>The player's own server. The program hands it over before the first scene.</summary>
    public static IOwnServer? Own { get; set; }

    /// <summary>Set by the program in a second copy of the game, which may speak to no server at all.</summary>
    public static AlreadyRunningException? Refusal { get; set; }

    /// <summary>Where requests go.</summary>
    internal static ServerAccess Current { get; private set; } = new("http://localhost:5080/", "");

    /// <summary>
    /// Sees to it that there is a server to speak to. To be waited for before the player signs in; it fails as
    /// <see cref="IOwnServer.Start"/> does, or with a <see cref="UriFormatException"/> for a setting that is no address.
    /// </summary>
    public static Work<ServerAccess> Open()
    {
        // Settings are read here: the work runs on another thread.
        var address = Settings.Get("Server.Address", "");
        var signingKey = Settings.Get("Server.SigningKey", "");
        return Workers.Run(() =>
        {
            if (Refusal is not null)
                throw Refusal;
            return Current = address != "" ? new(new Uri(address.TrimEnd('/') + "/").AbsoluteUri, signingKey) : Own?.Start() ?? Current;
        });
    }
}
