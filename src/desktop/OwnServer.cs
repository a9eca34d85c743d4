using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using GameServer;
using Halvern;

namespace Desktop;

/// <summary>The player's own game server, which runs inside the game. It starts at once, beside everything else.</summary>
internal sealed class OwnServer : IOwnServer, IDisposable
{
    private readonly EmbeddedServer _server;
    private Task<ServerAccess>? _firstStart;

    public OwnServer(string dataFolder, TimeProvider? time = null)
    {
        _server = new(dataFolder, time);
        _firstStart = Task.Run(Launch);
    }

    // Whoever asks first hears how the start went, also when it has long failed.
    public ServerAccess Start() =>
        Interlocked.Exchange(ref _firstStart, null) is { } first ? first.GetAwaiter().GetResult() : Launch();

    public void Dispose() => _server.Dispose();

    private ServerAccess Launch()
    {
        try
        {
            var address = _server.Start().GetAwaiter().GetResult();
            return new(address, File.ReadAllText(_server.SigningKeyFile).Trim());
        }
        catch (DamagedDataException error)
        {
            throw new DamagedProgressException(error.Message, error.HasCopy, error);
        }
        catch (FolderInUseException error)
        {
            throw new AlreadyRunningException(error.Message);
        }
    }
}
