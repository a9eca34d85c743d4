using System;
using System.IO;
using GameServer;
using Halvern;

namespace Desktop;

/// <summary>Keeps the player's folder to one copy of the game: a second would write its stale purse over what the first has earned.</summary>
internal sealed class FolderClaim : IDisposable
{
    private readonly IDisposable? _lock;

    public FolderClaim(string folder)
    {
        try
        {
            _lock = FolderLock.Take(folder);
        }
        catch (FolderInUseException error)
        {
            Refusal = new(error.Message);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Whoever needs to write there tells the player.
        }
    }

    /// <summary>Set when another copy was first.</summary>
    public AlreadyRunningException? Refusal { get; }

    public void Dispose() => _lock?.Dispose();
}
