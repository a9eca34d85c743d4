using System.Collections.Generic;
using Engine;
using Halvern;

namespace Tests;

/// <summary>A headless engine for each test; what the log says is collected instead of printed, and an exception in it fails the test.</summary>
public abstract class EngineTest : FolderTest
{
    private readonly InputFrame _input = new();
    private readonly ErrorWatch _errors = new();

    protected List<LogEntry> Entries { get; } = [];

    protected EngineTest()
    {
        Log.Output = _ => { };
        // A test whose constructor has failed was never disposed.
        Loop.Stop();
        Loop.Start(Platform, typeof(GameAssembly).Assembly, typeof(EngineTest).Assembly);
        Log.Written += Entries.Add;
    }

    protected virtual Platform Platform => new();

    public override void Dispose()
    {
        foreach (var table in GameTables.All)
            table.Unload();
        Loop.Stop();
        base.Dispose();
        _errors.Dispose();
    }

    /// <summary>The exceptions and assertions that were logged since the last call; the test expects them.</summary>
    protected LogEntry[] TakeErrors() => _errors.Take();

    protected static void Tick(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
            Loop.Tick(seconds);
    }

    /// <summary>Lets a frame pass in which the player does one thing.</summary>
    protected void Do(InputEvent happened)
    {
        _input.Events.Clear();
        _input.Events.Add(happened);
        Loop.Tick(1.0 / 60, _input);
    }

    protected void PressBack()
    {
        Do(new(InputKind.KeyDown, Key: Key.Back));
        Do(new(InputKind.KeyUp, Key: Key.Back));
    }

    protected static T Spawn<T>(T component) where T : Component
    {
        new SceneObject(typeof(T).Name) { Components = [component] }.AddToScene();
        return component;
    }
}
