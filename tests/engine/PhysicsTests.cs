/*
 * Runs physics steps and queries in small scenes and compares the outcome with expected texts,
 * numbers or a plain check of all pairs. Place builds an object whose Teller writes each enter and
 * leave into the shared _told list, and Told joins that list into one line, so the order of the
 * calls is checked along with the calls. Tick moves the world on by steps of 1/60 second; queries
 * answer without one. xUnit makes a new instance for each test, so _told starts empty.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public sealed class PhysicsTests : EngineTest
{
    private readonly List<string> _told = [];

    [Fact]
    public void Both_sides_hear_once_of_the_beginning_and_once_of_the_end()
    {
        // 600 a second is 10 units a step. The two circles touch while their centres are less than
        // 20 apart, so the ship enters around x = 30, leaves around x = 70 and stands at 100 after
        // ten steps.
        var ship = Place("ship", 0, new Circle(10), new Body { Velocity = new(600, 0) });
        Place("mine", 50, new Circle(10));
        Tick(10);
        Assert.Equal("ship enters mine, mine enters ship, ship leaves mine, mine leaves ship", Told());
        Assert.Equal(100, ship.Transform.Position.X, 3);
    }

    [Fact]
    public void Nobody_touches_without_a_body_or_across_layers_that_ignore_each_other()
    {
        Place("a", 0, new Circle(10));
        Place("b", 0, new Circle(10));
        Layers.SetContact(20, 21, false);
        Place("c", 500, new Circle(10), new Body()).Layer = 20;
        Place("d", 500, new Circle(10), new Body()).Layer = 21;
        var hull = Place("hull", 900, new Circle(10), new Body());
        // The part has no body of its own and hangs under the hull, so it counts as a piece of the
        // hull's body: the two overlap but must not touch.
        new SceneObject("part") { Components = [new Circle(10), new Teller(_told)] }.AddToScene(hull);
        Tick(3);
        Assert.Empty(_told);
    }

    [Fact]
    public void A_collider_that_was_off_between_two_steps_leaves_and_enters_anew()
    {
        Place("tracker", 0, new Circle(100), new Body());
        var enemy = Place("enemy", 20, new Circle(10));
        Tick();
        _told.Clear();
        // By the next step the enemy is back in the same place, so comparing positions alone would
        // show no change. The tracker must still hear a leave and a new enter; the enemy, having
        // been off, hears only the enter.
        enemy.Active = false;
        enemy.Active = true;
        Tick();
        Assert.Equal("tracker leaves enemy, tracker enters enemy, enemy enters tracker", Told());

        _told.Clear();
        enemy.Destroy();
        Tick(2);
        Assert.Equal("tracker leaves enemy", Told());
    }

    /// <summary>
    /// The object placed first is told first, so the flag decides whether the bullet goes off
    /// before or after the ship has heard of the touch. Either way the ship gets both its enter and
    /// its leave, while the bullet, being off, gets no leave.
    /// </summary>
    [Theory]
    [InlineData(true, "bullet enters ship, ship enters bullet, ship leaves bullet")]
    [InlineData(false, "ship enters bullet, bullet enters ship, ship leaves bullet")]
    public void Who_goes_by_a_touch_is_still_felt_by_the_other(bool isOlder, string expected)
    {
        if (!isOlder)
            Place("ship", 0, new Circle(10));
        var bullet = Place("bullet", 0, new Circle(1), new Body());
        if (isOlder)
            Place("ship", 0, new Circle(10));
        bullet.Find<Teller>()!.WhenEntered = () => bullet.Active = false;
        Tick(3);
        Assert.Equal(expected, Told());
    }

    [Fact]
    public void A_swept_bullet_hits_the_first_thing_in_its_way_and_only_that()
    {
        Place("far", 60, new Circle(3));
        Place("near", 30, Box(2, 40));
        // 6000 a second is 100 units in a single step, which passes both near at 30 and far at 60.
        var bullet = Place("bullet", 0, new Circle(1), new Body { Velocity = new(6000, 0), IsSwept = true });
        // Going off and on again inside the callback must neither let the same step carry the
        // bullet on to far nor bring a second enter from near.
        bullet.Find<Teller>()!.WhenEntered = () =>
        {
            bullet.Active = false;
            bullet.Active = true;
        };
        Tick();
        Assert.Equal("near enters bullet, bullet enters near", Told());
    }

    /// <summary>
    /// The rocket's front starts at 20. In the first row both travel 100 units and change sides
    /// within the step. In the second the front goes from 20 to 30 and the circle begins at 29,
    /// though the rocket's centre only gets to 10. In the third the circle begins at 43, out of
    /// reach.
    /// </summary>
    [Theory]
    [InlineData(6000, 90, -6000)]
    [InlineData(600, 31, 0)]
    [InlineData(600, 45, 0, false)]
    public void Swept_bodies_meet_on_their_way_and_touch_with_their_whole_shape(float speed, float place, float otherSpeed, bool meets = true)
    {
        Place("rocket", 0, Box(40, 2), new Body { Velocity = new(speed, 0), IsSwept = true });
        Place("other", place, new Circle(2), new Body { Velocity = new(otherSpeed, 0), IsSwept = true });
        Tick();
        Assert.Equal(meets, _told.Count > 0);
    }

    [Fact]
    public void A_body_loses_speed_by_its_drag_and_turns_with_its_transform()
    {
        // Place puts the Teller behind the given components, so the body is at index 0.
        var body = (Body)Place("ship", 0, new Body { Velocity = new(60, 0), Drag = 1, AngularVelocity = 60 }).Components[0];
        Tick();
        // Drag divides the speed by 1 + drag * step, here 60 / 1.01667, about 59.016.
        Assert.Equal(60 / (1 + 1 / 60f), body.Velocity.X, 3);
        Assert.Equal(1, body.Heading, 3);
        body.Position = new(7, 8);
        Assert.Equal(new Vector3(7, 8, 0), body.Transform.Position);
    }

    [Fact]
    public void Queries_see_what_was_spawned_just_now_on_the_layers_asked_for()
    {
        Place("circle", 0, new Circle(5)).Layer = 3;
        // A hollow shape: its box covers the point in question, its outline does not.
        Place("hollow", 100, new Polygon(new(0, 0), new(20, 0), new(20, 20), new(10, 5), new(0, 20))).Layer = 3;
        Place("other", 0, new Circle(5)).Layer = 4;

        // The asked circle reaches back to x = 4, inside the radius of 5. The mask has one bit for
        // each layer, so 1 << 3 leaves out the object on layer 4.
        Assert.Equal(["circle"], Names(found => Physics.FindInCircle(new(8, 0), 4, 1 << 3, found)));
        Assert.Empty(Names(found => Physics.FindInCircle(new(110, 18), 1, 1 << 3, found)));
        // Turned by 90 degrees, the box of 2 by 120 spans x from -10 to 110 and reaches both
        // shapes. Unturned it would span 49 to 51 and find neither.
        Assert.Equal(["circle", "hollow"], Names(found => Physics.FindInBox(new(50, 0), new(2, 120), 90, 1 << 3, found)));
    }

    [Fact]
    public void A_line_gives_its_hits_nearest_first_with_point_and_normal()
    {
        Place("second", 50, Box(10, 10));
        Place("first", 20, new Circle(5));
        Place("around", 0, new Circle(2));

        // Three colliders lie on the line but only two fit, so the nearest have to be kept:
        // second, at distance 45, drops out although it was placed first.
        var hits = new LineHit[2];
        Assert.Equal(2, Physics.CastLine(new(0, 0), new(100, 0), uint.MaxValue, hits));
        Assert.Equal(("around", 0f), (hits[0].Collider.SceneObject.Name, hits[0].Distance));
        // The line starts inside this circle, so the hit has distance 0 and a normal that points
        // against the line.
        Assert.Equal(new Vector2(-1, 0), hits[0].Normal);
        Assert.Equal(("first", 15f), (hits[1].Collider.SceneObject.Name, MathF.Round(hits[1].Distance, 3)));

        var hit = Physics.CastLine(new(100, 2), new(40, 2), uint.MaxValue);
        Assert.Equal((new Vector2(55, 2), new Vector2(1, 0)), (hit!.Value.Point, hit.Value.Normal));
        Assert.Null(Physics.CastLine(new(0, 50), new(100, 50), uint.MaxValue));
    }

    /// <summary>
    /// The pairs that the Books gather from enter and leave calls must equal, after each step,
    /// those found by trying Shapes.Overlap on all active colliders. The fixed seed makes a failure
    /// repeatable.
    /// </summary>
    [Fact]
    public void What_is_told_agrees_with_a_look_at_every_pair()
    {
        var touching = new HashSet<(Collider, Collider)>();
        var objects = new List<SceneObject>();
        var random = new Random(3);
        for (var i = 0; i < 60; i++)
        {
            Collider shape = i % 3 > 0 ? new Circle(random.Next(5, 40)) : new Polygon(new(0, 0), new(60, 0), new(60, 60), new(30, 20), new(0, 60));
            objects.Add(new SceneObject("shape")
            {
                At = new(random.Next(400), random.Next(400), 0),
                Components = [shape, new Body { AngularVelocity = 90 }, new Book(touching, shape)],
            }.AddToScene());
        }

        for (var step = 0; step < 300; step++)
        {
            foreach (var moved in objects)
                moved.Find<Body>()!.Velocity = new(random.Next(-600, 600), random.Next(-600, 600));
            var changed = objects[random.Next(objects.Count)];
            // An object that is off comes back on; one that is on goes off half of the time. This
            // keeps most shapes in play while contacts are still cut off midway.
            changed.Active = !changed.Active || random.Next(2) == 0;
            Tick();

            var shapes = objects.Where(shape => shape.Active).Select(shape => shape.Find<Collider>()!).ToArray();
            var seen = from a in shapes from b in shapes where a != b && Shapes.Overlap(a, b) select (a, b);
            Assert.Equal(seen.ToHashSet(), touching);
        }
        Assert.Empty(Entries);
    }

    [Fact]
    public void Steps_allocate_nothing()
    {
        // Neighbours stand 4 apart and drift at -150 to 150, so contacts come and go. The Tellers
        // are off because the texts they build would allocate.
        for (var i = 0; i < 200; i++)
            Place("ship " + i, i * 4, new Circle(10), new Body { Velocity = new(i % 7 * 50 - 150, 0) }).Find<Teller>()!.Enabled = false;
        // Lets buffers grow and methods compile before the measuring starts.
        Tick(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Tick(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private string Told() => string.Join(", ", _told);

    private static IEnumerable<string> Names(Action<List<Collider>> find)
    {
        var found = new List<Collider>();
        find(found);
        return found.Select(collider => collider.SceneObject.Name);
    }

    /// <summary>
    /// The corners lie around the origin, so the object's position is the middle of the box.
    /// </summary>
    private static Polygon Box(float width, float height) =>
        new(new(-width / 2, -height / 2), new(width / 2, -height / 2), new(width / 2, height / 2), new(-width / 2, height / 2));

    private SceneObject Place(string name, float x, params Component[] components) =>
        new SceneObject(name) { At = new(x, 0, 0), Components = [.. components, new Teller(_told)] }.AddToScene();

    /// <summary>Keeps a list of who touches whom, by what it is told alone.</summary>
    private sealed class Book(HashSet<(Collider, Collider)> touching, Collider own) : Component
    {
        /// <summary>
        /// Once off, a collider is told of no leaves, so it has to drop its own pairs here. The
        /// mirrored pairs belong to the other colliders and go when those hear their leave.
        /// </summary>
        protected override void OnDisabled() => touching.RemoveWhere(pair => pair.Item1 == own);

        protected override void OnEnter(Collider other) => Assert.True(touching.Add((own, other)), "entered twice");

        protected override void OnLeave(Collider other) => Assert.True(touching.Remove((own, other)), "left without entering");
    }

    private sealed class Teller(List<string> told) : Component
    {
        public Action? WhenEntered { get; set; }

        protected override void OnEnter(Collider other)
        {
            // Written before WhenEntered runs, so whatever the callback sets off comes later in
            // the list.
            told.Add($"{SceneObject.Name} enters {other.SceneObject.Name}");
            WhenEntered?.Invoke();
        }

        protected override void OnLeave(Collider other) => told.Add($"{SceneObject.Name} leaves {other.SceneObject.Name}");
    }
}
