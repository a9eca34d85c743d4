using System;
using System.Collections.Generic;
using Engine;

namespace Tests;

/// <summary>A headless engine for each test; what the log says is collected instead of printed.</summary>
public abstract class EngineTest : IDisposable
{
    protected List<LogEntry> Entries { get; } = [];

    protected EngineTest()
    {
        Log.Output = _ => { };
        Loop.Start(Platform, typeof(Halvern.GameAssembly).Assembly, typeof(EngineTest).Assembly);
        Log.Written += Entries.Add;
    }

    protected virtual Platform Platform => new();

    public virtual void Dispose()
    {
        Loop.Stop();
        GC.SuppressFinalize(this);
    }

    protected static void Tick(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
            Loop.Tick(seconds);
    }

    protected static T Spawn<T>(T component) where T : Component
    {
        new SceneObject(typeof(T).Name) { Components = [component] }.AddToScene();
        return component;
    }
}
