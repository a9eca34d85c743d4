using System;
using System.IO;
using Desktop;
using Engine;
using Halvern;

namespace Tests.Pilots;

/// <summary>The whole game without a window, on a data folder of its own, with a server whose clock follows the game's.</summary>
public sealed class Sitting : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nimbrel-pilot-").FullName;
    private readonly ServerClock _clock = new();
    private readonly Platform _platform;
    private OwnServer _server = null!;

    public Sitting(int seed, IGraphics? graphics = null)
    {
        _platform = new() { DataFolder = _folder, Seed = seed, StartMilliseconds = seed * 7919, Graphics = graphics ?? new HeadlessGraphics() };
        Open();
    }

    /// <summary>Exceptions, assertions and errors in the log; each is written to the console too.</summary>
    public int Errors { get; private set; }

    /// <summary>Ends the program and starts it again.</summary>
    public void Restart()
    {
        Close();
        Open();
    }

    /// <summary>Only the server's clock goes on, as when the player is away.</summary>
    public void Rest(TimeSpan time) => _clock.Ahead += time;

    public void Dispose()
    {
        Close();
        Directory.Delete(_folder, recursive: true);
    }

    private void Open()
    {
        GameServers.Own = _server = new(Path.Combine(_folder, "GameServer"), _clock);
        Log.Output = _ => { };
        Loop.Start(_platform, typeof(GameAssembly).Assembly, typeof(Sitting).Assembly);
        Log.Written += Note;
        Scenes.Load(0);
    }

    private void Close()
    {
        _clock.Ahead += TimeSpan.FromSeconds(Clock.RealNow);
        Loop.Stop();
        foreach (var table in GameTables.All)
            table.Unload();
        _server.Dispose();
        GameServers.Own = null;
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Plain or LogKind.Warning) && ++Errors <= 10)
            Console.Error.WriteLine(entry);
    }

    private sealed class ServerClock : TimeProvider
    {
        private readonly DateTimeOffset _start = DateTimeOffset.UtcNow;

        public TimeSpan Ahead { get; set; }

        public override DateTimeOffset GetUtcNow() => _start + Ahead + TimeSpan.FromSeconds(Clock.RealNow);
    }
}
