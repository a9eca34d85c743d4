using System;
using System.Collections;
using System.Diagnostics;
using Engine;

namespace Bench;

/// <summary>What the loop itself costs: many small components, and a small battle played without a window.</summary>
internal static class LoopBench
{
    public static void Run()
    {
        Loop.Start(new());
        for (var i = 0; i < 5000; i++)
        {
            var counter = new Counter();
            new SceneObject("counter") { Components = [counter] }.AddToScene();
            if (i % 5 == 0)
                counter.StartTask(counter.Count());
        }
        Measure.Print("a frame of 5,000 updates and 1,000 tasks", Measure.Time(() => Loop.Tick(1 / 60.0), calls: 60));
        Loop.Stop();

        Loop.Start(new());
        for (var i = 0; i < 200; i++)
        {
            new SceneObject("ship")
            {
                At = new(i % 20 * 60, i / 20 * 60, 0),
                Components = [new Circle(20), new Body { Velocity = new(i % 7 * 20, 0), AngularVelocity = 30 }, new Counter()],
            }.AddToScene();
        }
        var watch = Stopwatch.StartNew();
        const int Minutes = 5;
        for (var i = 0; i < Minutes * 60 * 60; i++)
            Loop.Tick(1 / 60.0);
        Console.WriteLine(FormattableString.Invariant($"200 moving objects play {Minutes * 60 / watch.Elapsed.TotalSeconds:0} times faster than real time"));
        Loop.Stop();
    }

    private sealed class Counter : Component
    {
        private int _count;

        public IEnumerator Count()
        {
            while (true)
            {
                _count++;
                yield return null;
            }
        }

        protected override void OnFrame(float seconds) => _count++;
    }
}
