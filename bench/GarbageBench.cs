/*
 * Times four everyday jobs of a battle, each followed by a whole frame of the loop. Run starts the
 * loop on headless graphics and adds objects as it goes; they stay in the scene, so later figures
 * include the frames of earlier ones. The local Print does the job, ticks once and leaves the
 * reporting to Measure.
 */
using System;
using Engine;
using Halvern;

namespace Bench;

/// <summary>What a battle does all the time, each with its frame: none of it may leave anything for the collector.</summary>
internal static class GarbageBench
{
    public static void Run()
    {
        Loop.Start(new() { Graphics = new HeadlessGraphics { IsWatched = true } });
        var (clock, count) = (new Text(), 0);
        new SceneObject("Screen", Place.Screen(), new Canvas()) { Children = [new("Clock", Place.Center(200, 50), clock)] }.AddToScene();
        // Counting up gives the clock a new number on each call, so its text cannot simply be
        // kept.
        Print("a clock that shows another time", () => clock.ShowClock(++count));

        var idle = new AnimationState("Idle", 1) { Transitions = [new("Open", "Opening")] };
        new SceneObject("Window") { Components = [new Animator(idle)] }.AddToScene();
        Print("an idle animator", static () => { });

        var timer = TimerHandle.Null;
        // The one handle is passed by reference and set again each frame. With a delay of 1
        // against steps of 1/60, the timer never gets to fire.
        Print("a running timer set again", () => TimerManager.Instance.SetTimer(ref timer, static () => { }, 1));

        var (pools, shot) = (PoolManager.Instance, Template.Of(Shot));
        pools.CreatePool(shot);
        Print("a delayed despawn that is cancelled", () =>
        {
            var spawned = pools.Spawn(shot);
            // The second Despawn comes in the same frame, before the delay is over, so the pending
            // one has to be dropped. The object can then serve the next Spawn.
            pools.Despawn(spawned, delay: 1);
            pools.Despawn(spawned);
        });
        Loop.Stop();
    }

    private static SceneObject Shot() => new("Shot");

    private static void Print(string what, Action work) => Measure.Print(what, Measure.Time(() =>
    {
        work();
        Loop.Tick(1 / 60.0);
    }, calls: 100));
}
