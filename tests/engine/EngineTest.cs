using System.Collections.Generic;
using Engine;
using Halvern;

namespace Tests;

/// <summary>A headless engine for each test; what the log says is collected instead of printed.</summary>
public abstract class EngineTest : FolderTest
{
    private readonly InputFrame _input = new();

    protected List<LogEntry> Entries { get; } = [];

    protected EngineTest()
    {
        Log.Output = _ => { };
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
    }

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
