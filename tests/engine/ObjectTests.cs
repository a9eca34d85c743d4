/*
 * Checks the life of scene objects and components: the order of their hooks, what happens when a
 * hook hides, destroys or adds something, and how parents, broadcasts, templates and scenes
 * behave. Most tests build a tree of Tellers, which write each hook they get to the shared list
 * Told and may do one more thing in a chosen hook; the test then compares the whole list. The
 * static methods with attributes are found by the engine, since EngineTest starts the loop with
 * this assembly.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public sealed class ObjectTests : EngineTest
{
    /// <summary>
    /// Static because the template and scene methods, which are static too, write to it through
    /// their Tellers. Tests of one class run one after the other, so they don't mix their entries.
    /// </summary>
    private static readonly List<string> Told = [];

    /// <summary>
    /// The base constructor has started the engine by now, so whatever was told during the start is
    /// dropped as well.
    /// </summary>
    public ObjectTests() => Told.Clear();

    [Fact]
    public void A_tree_is_created_whole_before_anyone_is_enabled_and_starts_with_the_next_frame()
    {
        new SceneObject("a")
        {
            Components = [new Teller("a1"), new Teller("a2")],
            Children = [new("b") { Components = [new Teller("b")] }],
        }.AddToScene();
        Assert.Equal("a1 created, a2 created, b created, a1 enabled, a2 enabled, b enabled", string.Join(", ", Told));

        Told.Clear();
        Tick();
        Assert.Equal("a1 first, a2 first, b first, a1 frame, a2 frame, b frame", string.Join(", ", Told));
    }

    [Fact]
    public void An_object_that_hides_itself_while_it_is_created_wakes_when_it_is_shown()
    {
        // Hidden in its first hook, the component is not enabled and gets no frame. Showing it
        // later goes on from there without creating it again.
        var shy = new Teller("shy") { When = ("created", c => c.SceneObject.Active = false) };
        Spawn(shy);
        Tick();
        Assert.Equal("shy created", string.Join(", ", Told));

        shy.SceneObject.Active = true;
        Tick();
        Assert.Equal("shy created, shy enabled, shy first, shy frame", string.Join(", ", Told));
    }

    [Fact]
    public void Destroying_runs_all_hooks_inside_the_call()
    {
        var root = new SceneObject("a") { Components = [new Teller("a")], Children = [new("b") { Components = [new Teller("b")] }] };
        root.AddToScene();
        // Taken before the end, to ask it afterwards whether it still exists.
        var child = root.Children[0];
        Told.Clear();

        // No tick follows. The whole tree is disabled before the first part of it is gone, parents
        // before children in both rounds.
        root.Destroy();

        Assert.Equal("a disabled, b disabled, a gone, b gone", string.Join(", ", Told));
        Assert.False(child.Exists());
        Assert.False(child.Components[0].Exists());
        Assert.Null(Scenes.FindNamed("a"));
    }

    [Fact]
    public void A_child_that_ends_itself_in_a_hook_takes_no_sibling_along()
    {
        // "b" goes while the tree is being created, so it was never enabled and tells no
        // "disabled". "c" goes while the tree is being hidden. In both cases the walk over the
        // children must still reach the next sibling.
        var root = new SceneObject("a")
        {
            Children =
            [
                new("b") { Components = [new Teller("b") { When = ("created", static c => c.SceneObject.Destroy()) }] },
                new("c") { Components = [new Teller("c") { When = ("disabled", static c => c.SceneObject.Destroy()) }] },
                new("d") { Components = [new Teller("d")] },
            ],
        }.AddToScene();
        root.Active = false;
        Assert.Equal(
            "b created, b gone, c created, d created, c enabled, d enabled, c disabled, c gone, d disabled",
            string.Join(", ", Told));
    }

    [Fact]
    public void A_child_whose_end_ends_its_parent_goes_only_once()
    {
        // In its last hook, "b" still knows its parent and destroys it. The parent's own walk must
        // then pass over "b", which would otherwise tell its end twice.
        var root = new SceneObject("a")
        {
            Components = [new Teller("a")],
            Children = [new("b") { Components = [new Teller("b") { When = ("gone", static c => c.SceneObject.Parent!.Destroy()) }] }],
        }.AddToScene();
        Told.Clear();
        root.Children[0].Destroy();
        Assert.Equal("b disabled, b gone, a disabled, a gone", string.Join(", ", Told));
        Assert.False(root.Exists());
    }

    [Fact]
    public void An_error_in_one_hook_is_logged_and_the_others_go_on()
    {
        // The entry is written before the exception, and the failed hook doesn't shut the
        // component out: it still gets its frame.
        Spawn(new Teller("bad") { When = ("created", _ => throw new InvalidOperationException("no")) });
        Spawn(new Teller("good"));
        Tick();

        Assert.Contains("bad frame", Told);
        Assert.Contains("good frame", Told);
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void Switching_on_and_off_is_heard_unless_the_component_hides_itself_at_once()
    {
        // The number of entries decides. The first time it is shown, "lamp enabled" is the third
        // entry, so it stays on and "on" follows. The second time it is the seventh, so it hides
        // itself inside the hook: "disabled" and "off" come, and no "on".
        var teller = Spawn(new Teller("lamp") { When = ("enabled", c => c.SceneObject.Active = Told.Count < 5) });
        teller.TurnedOn += () => Told.Add("on");
        teller.TurnedOff += () => Told.Add("off");
        Told.Clear();
        teller.SceneObject.Active = false;
        teller.SceneObject.Active = true;
        Assert.Equal(["lamp disabled", "off", "lamp enabled", "on"], Told);
        teller.SceneObject.Active = false;
        teller.SceneObject.Active = true;
        Assert.Equal(["lamp disabled", "off", "lamp enabled", "lamp disabled", "off"], Told[4..]);
    }

    [Fact]
    public void Updates_run_by_order_number_and_an_object_shown_in_a_phase_joins_the_next_one()
    {
        var hidden = new SceneObject("hidden") { Active = false, Components = [new Teller("hidden")] };
        hidden.AddToScene();
        // Shown in the middle of the frame phase, the hidden object is created and enabled at
        // once, but its first frame and its frame wait for the next tick. Until then it had not
        // even been created, though it was in the scene.
        Spawn(new Teller("plain") { When = ("frame", _ => hidden.Active = true) });
        Spawn(new Early());
        Tick();
        Tick();
        Assert.Equal(
            "plain created, plain enabled, plain first, early, plain frame, hidden created, hidden enabled, hidden first, early, plain frame, hidden frame",
            string.Join(", ", Told));
    }

    [Fact]
    public void A_component_that_brings_a_lower_order_number_lets_nobody_run_twice()
    {
        // Early belongs ahead of the component that is just running, so its arrival shifts the
        // order during the walk. "plain" must not come up again because of that.
        Spawn(new Teller("plain") { When = ("frame", teller => teller.SceneObject.Add<Early>()) });
        Tick();
        Assert.Single(Told, "plain frame");
    }

    /// <summary>
    /// The parent stands at 5 with scale 2. Keeping the world place leaves the child at 5 with
    /// scale 1; keeping the local one puts it at 5 + 2 * 5 = 15 with scale 2. Either way it then
    /// follows the parent's move by 1.
    /// </summary>
    [Theory]
    [InlineData(true, 5, 1)]
    [InlineData(false, 15, 2)]
    public void A_new_parent_keeps_the_world_place_or_the_local_one(bool keepWorld, float x, float scale)
    {
        var parent = new SceneObject("parent") { At = new(5, 0, 0), Scaled = new(2) }.AddToScene();
        var child = new SceneObject("child") { At = new(5, 0, 0) }.AddToScene();

        child.SetParent(parent, keepWorld);

        Assert.Equal(x, child.Transform.Position.X, 4);
        Assert.Equal(scale, child.Transform.Scale.X, 4);
        parent.Transform.Position += new Vector3(1, 0, 0);
        Assert.Equal(x + 1, child.Transform.Position.X, 4);
    }

    [Fact]
    public void Written_angles_are_remembered_even_where_they_are_ambiguous()
    {
        var transform = new SceneObject("ship").AddToScene().Transform;
        // With X at 90 the other two angles turn about the same axis, so the rotation alone can't
        // tell 20 and 30 apart. Only the remembered angles let the next line change X and keep the
        // others.
        transform.LocalAngles = new(90, 20, 30);
        transform.LocalAngles = transform.LocalAngles with { X = 45 };
        Assert.Equal(new Vector3(45, 20, 30), transform.LocalAngles);

        transform.LocalAngles = new(90, 20, 270);
        // 270 + 10 is 280, which comes back as -80, while X and Y stay as written.
        transform.Heading += 10;
        Assert.Equal(new Vector3(90, 20, -80), transform.Angles);
        // A rotation brings no written angles with it, so they have to be worked out anew, which
        // is why a small tolerance is allowed.
        transform.LocalRotation = Maths.FromEuler(new(10, -20, 170));
        Assert.True(Vector3.Distance(new(10, -20, 170), transform.LocalAngles) < 1e-3f);
        Assert.True(Vector2.Distance(Maths.Direction(90), new(-1, 0)) < 1e-5f);
    }

    [Fact]
    public void A_broadcast_skips_whoever_a_handler_removes()
    {
        var root = new SceneObject("root").AddToScene();
        var names = new List<string>();
        for (var i = 0; i < 4; i++)
            new SceneObject("child " + i) { Components = [new Hearer { Heard = h => names.Add(h.SceneObject.Name) }] }.AddToScene(root);
        // Fetched before the broadcast: by the time the handler runs, child 0 has destroyed
        // itself, and the index could mean another child.
        var second = root.Children[2];
        ((Hearer)root.Children[1].Components[0]).Heard += _ => second.Destroy();
        ((Hearer)root.Children[0].Components[0]).Heard += h => h.SceneObject.Destroy();

        // Child 0 is named because its handler writes the name before it destroys the object.
        // Child 2 is gone before its turn, and child 3 must not be skipped for it.
        root.Broadcast<IHearer>(hearer => hearer.Hear());

        Assert.Equal("child 0, child 1, child 3", string.Join(", ", names));
    }

    [Fact]
    public void A_broadcast_calls_nobody_twice_who_moves_or_comes_meanwhile()
    {
        var root = new SceneObject("root").AddToScene();
        var names = new List<string>();
        Hearer Add(string name)
        {
            var hearer = new Hearer { Heard = h => names.Add(h.SceneObject.Name) };
            new SceneObject(name) { Components = [hearer] }.AddToScene(root);
            return hearer;
        }
        // The moves change the order of the children during the walk, and "second" adds one more.
        // Those who were there at the start are called once in their old order; the new one is
        // left out.
        Add("first").Heard += h => h.SceneObject.MoveToBack();
        Add("second").Heard += _ => Add("new");
        Add("third").Heard += h => h.SceneObject.MoveToFront();
        Add("fourth");

        root.Broadcast<IHearer>(hearer => hearer.Hear());
        Assert.Equal("first, second, third, fourth", string.Join(", ", names));
    }

    [Fact]
    public void A_widget_comes_to_life_where_its_template_is_told_to_stand()
    {
        var canvas = new SceneObject("canvas", Place.Screen(), new Canvas()).AddToScene();
        // The place given here wins over the badge's own corner placement, and it holds at once,
        // without a tick.
        var copy = Template.Of(Badge).Spawn(new(100, 200, 0), Quaternion.Identity, canvas);
        Assert.Equal(new Vector3(100, 200, 0), copy.Transform.Position);
    }

    [Fact]
    public void What_is_made_before_the_first_scene_outlives_all_scenes()
    {
        // The object from MakeAtTheStart was never told to Keep, and still this load must not end
        // it.
        Scenes.Load("Test scene");
        Tick();
        Assert.NotNull(Scenes.FindNamed("Made at the start"));
    }

    [Fact]
    public void A_scene_that_fails_is_logged_and_the_game_goes_on()
    {
        var load = Scenes.LoadAdditive("Broken scene");
        Tick();
        // A failed load has to count as done too, or whoever waits for it would wait forever.
        Assert.True(load!.IsDone);
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void A_template_gives_placed_copies_and_a_sample_without_hooks()
    {
        // The method and its resource path lead to the same template. Its sample stands where Buoy
        // puts it, at 3, and making it runs no hook.
        var template = Template.Of(Buoy);
        Assert.Same(template, Resources.Load<Template>("Tests/Buoy"));
        Assert.Equal(3, template.Sample.Transform.Position.X);
        Assert.Empty(Told);

        var copy = template.Spawn(new(7, 8, 0), Maths.FromEuler(new(0, 0, 90)));
        // The copy is already at 7, not at 3, when its created hook runs.
        Assert.Equal("buoy created at 7, buoy enabled", string.Join(", ", Told));
        Assert.Same(template, copy.Origin);
        Assert.Equal(90, copy.Transform.Heading, 3);
    }

    [Fact]
    public void Loading_a_scene_ends_the_old_one_first_and_keeps_what_shall_last()
    {
        Spawn(new Teller("old"));
        var kept = Spawn(new Teller("kept"));
        kept.SceneObject.Keep();
        Told.Clear();

        Scenes.Load("Test scene");
        // An unknown scene is only logged as an error and doesn't displace the load before it.
        // That kind of entry doesn't fail the test by itself, so it needs no TakeErrors.
        Scenes.Load("Nowhere");
        // The old scene still gets its whole frame. Only then does it go, and the new one is
        // created after that; its first frame would be in the next tick.
        Tick();

        Assert.Equal("old first, kept first, old frame, kept frame, old disabled, old gone, new created, new enabled", string.Join(", ", Told));
        Assert.True(kept.Exists());
        Assert.Equal(LogKind.Error, Assert.Single(Entries).Kind);
    }

    [Fact]
    public void Everybody_hears_of_the_end_before_the_first_one_goes()
    {
        Spawn(new Teller("seen"));
        Spawn(new Teller("kept")).SceneObject.Keep();
        Spawn(new Teller("off")).Enabled = false;
        // No tick follows, so neither load is carried out, and no "new" may appear in the list.
        Scenes.Load("Test scene");
        Scenes.LoadAdditive("Test scene");
        Told.Clear();
        Loop.Stop();
        // The disabled component hears of the end too, but goes without a "disabled". The kept
        // object hears first and goes last. Dispose stops the loop once more, which has to do no
        // harm.
        Assert.Equal("kept quits, seen quits, off quits, off gone, seen disabled, seen gone, kept disabled, kept gone", string.Join(", ", Told));
    }

    [Fact]
    public void Who_is_gone_by_then_hears_nothing_of_the_end()
    {
        var late = new Teller("late");
        Spawn(new Teller("early") { When = ("quits", _ => late.SceneObject.Destroy()) });
        Spawn(late);
        Told.Clear();
        Loop.Stop();
        // "late" is destroyed by the first hearer, so it tells its end but no "quits".
        Assert.Equal("early quits, late disabled, late gone, early disabled, early gone", string.Join(", ", Told));
    }

    /// <summary>
    /// Covers a step up, a path from the root, a path that goes down once and up twice, and a null
    /// character within the name.
    /// </summary>
    [Theory]
    [InlineData("../secret")]
    [InlineData("/etc/passwd")]
    [InlineData("a/../../b")]
    [InlineData("a\0b")]
    public void A_path_that_leads_out_of_the_resources_is_refused(string path) =>
        Assert.Throws<ArgumentException>(() => Resources.Load<byte[]>(path));

    /// <summary>
    /// Teller writes its entry before it runs the action, so the last entry is "buoy created", and
    /// the place is appended to it.
    /// </summary>
    [Template("Tests/Buoy")]
    private static SceneObject Buoy() => new("Buoy")
    {
        At = new(3, 0, 0),
        Components = [new Teller("buoy") { When = ("created", c => Told[^1] += $" at {c.Transform.Position.X}") }],
    };

    private static SceneObject Badge() => new("Badge", Place.TopLeft(0, 0, 10, 10));

    /// <summary>
    /// Runs at the start of the engine in every test built on EngineTest with this assembly, so
    /// this object is in their scenes too.
    /// </summary>
    [ApplicationLoad]
    private static void MakeAtTheStart() => new SceneObject("Made at the start").AddToScene();

    [Scene("Broken scene")]
    private static IReadOnlyList<SceneObject> BrokenScene() => throw new InvalidOperationException("no");

    [Scene("Test scene")]
    private static IReadOnlyList<SceneObject> TestScene() => [new("new") { Components = [new Teller("new")] }];

    private interface IHearer
    {
        void Hear();
    }

    private sealed class Hearer : Component, IHearer
    {
        /// <summary>
        /// Can be added to after construction. Handlers run in the order of adding, so the one that
        /// notes the name comes before those that move or destroy.
        /// </summary>
        public Action<Hearer>? Heard { get; set; }

        public void Hear() => Heard?.Invoke(this);
    }

    [FrameOrder(-1)]
    private sealed class Early : Component
    {
        protected override void OnFrame(float seconds) => Told.Add("early");
    }

    /// <summary>
    /// Notes its hooks in Told under its name. Without a When, the hook name there is null and
    /// matches none, so it only takes notes.
    /// </summary>
    private sealed class Teller(string name) : Component
    {
        /// <summary>What else happens in one of the hooks.</summary>
        public (string Hook, Action<Teller> Do) When { get; init; }

        protected override void OnCreated() => Tell("created");

        protected override void OnEnabled() => Tell("enabled");

        protected override void OnDisabled() => Tell("disabled");

        protected override void OnFirstFrame() => Tell("first");

        protected override void OnFrame(float seconds) => Tell("frame");

        protected override void OnApplicationQuitting() => Tell("quits");

        protected override void OnDestroyed() => Tell("gone");

        private void Tell(string hook)
        {
            // Written before the action runs, so the entry stands even if the action throws, and
            // hooks that the action sets off come after it in the list.
            Told.Add($"{name} {hook}");
            if (hook == When.Hook)
                When.Do(this);
        }
    }
}
