using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Aether = nkast.Aether.Physics2D;

namespace Bench;

/// <summary>2,000 moving trigger circles, one step: ours against a full physics library, and against the worst of battles.</summary>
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

        Loop.Start(new(), typeof(GameAssembly).Assembly);
        var (bodies, steps) = (DeployBattle(), 0);
        var battle = Measure.Time(() =>
        {
            // Everybody turns round now and then, so that the crowd stays a crowd.
            if (++steps % 10 == 0)
                bodies.ForEach(static body => body.Velocity = -body.Velocity);
            Physics.Step(Seconds);
        }, calls: 60);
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
        Measure.Print("200 enemies, 1,000 shots and 8 trackers", battle, FormattableString.Invariant($"{battle.Milliseconds / ours.Milliseconds:0.0} times as long"));
    }

    /// <summary>All crowd around the ship, and most enemies are in sight of all trackers.</summary>
    private static List<Body> DeployBattle()
    {
        var dice = new Dice(7);
        var ship = Unit(BattleLayers.Friend, BattleLayers.FriendUnit, Vector2.Zero, radius: 60);
        for (var i = 0; i < 8; i++)
            new SceneObject("tracker", BattleLayers.FriendTracker) { Components = [new Circle(500)] }.AddToScene(ship);
        for (var i = 0; i < 200; i++)
            Unit(BattleLayers.Enemy, BattleLayers.EnemyUnit, Anywhere(), radius: 28);
        for (var i = 0; i < 1000; i++)
        {
            new SceneObject("shot", i % 2 == 0 ? BattleLayers.FriendShot : BattleLayers.EnemyShot)
            {
                At = new(Anywhere(), 0),
                Components = [new Circle(5), new Body { Velocity = Maths.Direction(dice.Value * 360) * 900, IsSwept = true }],
            }.AddToScene();
        }
        return [.. Scenes.Current.Roots.Select(root => root.Find<Body>()).OfType<Body>()];

        Vector2 Anywhere() => Maths.Direction(dice.Value * 360) * dice.Between(100f, 700f);

        SceneObject Unit(int layer, int outlineLayer, Vector2 at, float radius) => new SceneObject("unit", layer)
        {
            At = new(at, 0),
            Components = [new Circle(radius), new Body { Velocity = dice.InDisc() * 150 }],
            Children = [new("outline", outlineLayer) { Components = [new Polygon([.. Enumerable.Range(0, 6).Select(i => Maths.Direction(i * 60) * radius)])] }],
        }.AddToScene();
    }

    private static void Layout(Action<Vector2, Vector2> place)
    {
        var random = new Random(7);
        for (var i = 0; i < Circles; i++)
            place(new(random.Next(-2000, 2000), random.Next(-1200, 1200)), new(random.Next(-100, 100), random.Next(-100, 100)));
    }
}
