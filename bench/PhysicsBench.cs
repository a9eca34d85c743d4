using System;
using System.Numerics;
using Engine;
using Aether = nkast.Aether.Physics2D;

namespace Bench;

/// <summary>2,000 moving trigger circles, one step: ours against a full physics library.</summary>
internal static class PhysicsBench
{
    private const int Circles = 2000;
    private const float Seconds = 1 / 60f;

    public static void Run()
    {
        Loop.Start(new());
        Layout((place, velocity) => new SceneObject("circle")
        {
            At = new(place, 0),
            Components = [new Circle(10), new Body { Velocity = velocity }],
        }.AddToScene());
        var ours = Measure.Time(() => Physics.Step(Seconds), calls: 60);
        Loop.Stop();

        var world = new Aether.Dynamics.World(Aether.Common.Vector2.Zero);
        Layout((place, velocity) =>
        {
            var body = world.CreateCircle(10, 1, new(place.X, place.Y), Aether.Dynamics.BodyType.Dynamic);
            body.LinearVelocity = new(velocity.X, velocity.Y);
            body.SleepingAllowed = false;
            body.FixtureList[0].IsSensor = true;
        });
        var theirs = Measure.Time(() => world.Step(Seconds), calls: 60);

        Measure.Print("one step, this engine", ours);
        Measure.Print("one step, physics library", theirs, FormattableString.Invariant($"{theirs.Milliseconds / ours.Milliseconds:0.0} times as long"));
    }

    private static void Layout(Action<Vector2, Vector2> place)
    {
        var random = new Random(7);
        for (var i = 0; i < Circles; i++)
            place(new(random.Next(-2000, 2000), random.Next(-1200, 1200)), new(random.Next(-100, 100), random.Next(-100, 100)));
    }
}
