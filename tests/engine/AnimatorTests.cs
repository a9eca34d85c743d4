/*
 * Drives an Animator of three states through a trigger, a bool and hiding, and reads the outcome
 * from what the states' callbacks leave behind: _jaw for the time within a state, _called for the
 * timed calls. A frame of Tick lasts 1/60 s, so the frame counts decide which moments have passed.
 */
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests;

public sealed class AnimatorTests : EngineTest
{
    private readonly List<string> _called = [];
    private readonly Animator _animator;
    private float _jaw;

    public AnimatorTests() => _animator = Spawn(new Animator(
        new("Idle", 1, time => _jaw = time) { Loops = true, Transitions = [new("Bite", "Biting"), new("Sleep", "Asleep")] },
        new("Biting", 0.5f, time => _jaw = 10 + time) { Next = "Idle", Calls = [(0.1f, () => _called.Add("snap")), (0.3f, () => _called.Add("swallow"))] },
        new("Asleep", 1, _ => _jaw = 0) { Transitions = [new("Sleep", "Idle", false)] }));

    [Fact]
    public void A_trigger_is_used_up_and_calls_come_at_their_times()
    {
        // 1.5 s in a loop of 1 s leave the time at 0.5.
        Tick(90);
        Assert.Equal(0.5f, _jaw, 2);
        _animator.Trigger("Bite");
        _animator.Trigger("Unknown");
        // 10 frames are 0.17 s, past the call at 0.1 but not the one at 0.3. The 40 after them
        // pass the state's 0.5 s, so Next leads back to Idle.
        Tick(10);
        Assert.Equal(["snap"], _called);
        Assert.Equal("Biting", _animator.State);
        Tick(40);
        Assert.Equal(["snap", "swallow"], _called);
        Assert.Equal("Idle", _animator.State);
    }

    [Fact]
    public void A_bool_holds_and_an_object_shown_again_begins_anew()
    {
        _animator.Set("Sleep", true);
        Tick(30);
        Assert.Equal("Asleep", _animator.State);
        _animator.Set("Sleep", false);
        Tick(30);
        Assert.Equal("Idle", _animator.State);

        _animator.Speed = 0;
        var held = _jaw;
        Tick(5);
        Assert.Equal(held, _jaw);

        _animator.SceneObject.Active = false;
        _animator.SceneObject.Active = true;
        // Showing the object sets time and speed back inside the setter, before any tick.
        Assert.Equal((0, 1), (_jaw, _animator.Speed));
        Tick(30);
        Assert.Equal(0.5f, _jaw, 2);

        _animator.Stop();
        _animator.Trigger("Bite");
        Tick(10);
        Assert.Equal(0.5f, _jaw, 2);
    }
}
