/*
 * Tests how R3 streams fit into the engine: watching a property, ending with an owner, keeping to
 * the game's clock and holding up a frame task. A Counter spawned for each test serves as the
 * owner or runs the tasks, and Tick supplies the frames.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using R3;
using Xunit;

namespace Tests;

public sealed class StreamTests : EngineTest
{
    private readonly Counter _counter;

    public StreamTests() => _counter = Spawn(new Counter());

    [Fact]
    public void A_watch_gives_the_present_value_and_then_each_change_until_its_owner_is_gone()
    {
        var seen = new List<int>();
        var completed = false;
        _counter.Watch(c => c.Count).Subscribe(seen.Add, _ => completed = true);
        Tick(2);
        // Both changes fall between two frames, so only the later one is seen: a watch compares
        // once a frame.
        _counter.Count = 1;
        _counter.Count = 2;
        Tick(2);
        Assert.Equal([0, 2], seen);

        _counter.SceneObject.Destroy();
        Assert.True(completed);
    }

    [Fact]
    public void A_subscription_ends_with_its_owner_even_if_that_was_never_shown()
    {
        var owner = new Counter();
        var menu = new SceneObject("menu") { Active = false, Components = [owner] }.AddToScene();
        var values = new Subject<int>();
        var heard = 0;
        values.Subscribe(_ => heard++).EndWith(owner);
        menu.Destroy();
        values.OnNext(1);
        Assert.Equal(0, heard);
    }

    [Fact]
    public void Streams_follow_the_games_clock()
    {
        var heard = 0;
        Observable.Interval(TimeSpan.FromSeconds(0.1)).Subscribe(_ => heard++);
        Clock.Scale = 0.5f;
        // At half speed 61 frames are about 0.508 seconds of game time, enough for five intervals
        // of 0.1.
        Tick(61);
        Assert.Equal(5, heard);
    }

    [Fact]
    public void A_frame_task_waits_for_the_first_value_or_the_completion()
    {
        var told = new List<string>();
        var subject = new Subject<Unit>();
        IEnumerator Wait(string name)
        {
            yield return subject.ToWait();
            told.Add(name);
        }

        _counter.StartTask(Wait("value"));
        Tick();
        Assert.Empty(told);
        subject.OnNext(Unit.Default);
        Tick();
        subject.OnCompleted();
        // The stream is already complete, so the task runs through inside StartTask, without
        // another Tick.
        _counter.StartTask(Wait("completion"));
        Assert.Equal(["value", "completion"], told);
    }

    private sealed class Counter : Component
    {
        public int Count { get; set; }
    }
}
