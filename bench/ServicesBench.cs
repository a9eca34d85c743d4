using System;
using System.Numerics;
using Engine;
using Halvern;

namespace Bench;

/// <summary>A battle's timers and pools, against an empty frame and against making each object anew.</summary>
internal static class ServicesBench
{
    private const int Shots = 500;

    public static void Run()
    {
        Loop.Start(new());
        var timers = TimerManager.Instance;
        var handles = new TimerHandle[2000];
        Action nothing = static () => { };
        Measure.Print("an empty frame", Measure.Time(Frame, calls: 60));
        for (var i = 0; i < handles.Length; i++)
            timers.SetRepeatTimer(ref handles[i], nothing, 0.5f + i % 100 * 0.01f);
        Measure.Print($"a frame of {handles.Length:N0} repeating timers", Measure.Time(Frame, calls: 60));
        Loop.Stop();

        Loop.Start(new());
        var (pools, template) = (PoolManager.Instance, Template.Of(Shot));
        pools.CreatePool(template).Allocate(Shots);
        var shots = new SceneObject[Shots];
        var pooled = Measure.Time(() =>
        {
            for (var i = 0; i < Shots; i++)
                shots[i] = pools.Spawn(template, new Vector3(i, 0, 0), Quaternion.Identity);
            foreach (var shot in shots)
                pools.Despawn(shot);
        }, rounds: 99);
        var made = Measure.Time(() =>
        {
            for (var i = 0; i < Shots; i++)
                shots[i] = template.Spawn(new Vector3(i, 0, 0), Quaternion.Identity);
            foreach (var shot in shots)
                shot.Destroy();
        }, rounds: 99);
        Measure.Print($"{Shots} shots spawned and despawned", pooled);
        Measure.Print($"{Shots} shots made and destroyed", made, FormattableString.Invariant($"{made.Milliseconds / pooled.Milliseconds:0.0} times as long"));
        Loop.Stop();
    }

    private static void Frame() => Loop.Tick(1 / 60.0);

    private static SceneObject Shot() => new("Shot") { Components = [new Circle(4), new Body(), new SpriteRenderer()] };
}
