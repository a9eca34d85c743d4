/*
 * Checks the enumerators that FrameTasks makes for value changes, delays, blinking and spinning.
 * Start runs them on a spawned owner, Tick moves the time on, and the setters collect what they
 * are given. Ticks with a chosen step make the expected values exact; otherwise 60 ticks are one
 * second.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Tarn;
using Xunit;

namespace Tests;

public sealed class FrameTaskTests : EngineTest
{
    /// <summary>
    /// Tasks need a living owner. xUnit makes a new instance for every test case, so a test may
    /// destroy it.
    /// </summary>
    private readonly Component _owner;

    public FrameTaskTests() => _owner = Spawn(new Owner());

    /// <summary>
    /// With a duration of 1 and steps of 0.25 the end value is written twice. A duration of 0 still
    /// gives a start and an end, both 10 when inverse, and a negative one gives just the end.
    /// </summary>
    [Theory]
    [InlineData(1f, false, new[] { 10f, 12.5f, 15, 17.5f, 20, 20 })]
    [InlineData(1f, true, new[] { 20f, 17.5f, 15, 12.5f, 10, 10 })]
    [InlineData(0f, false, new[] { 10f, 20 })]
    [InlineData(0f, true, new[] { 10f, 10 })]
    [InlineData(-1f, false, new[] { 20f })]
    [InlineData(-1f, true, new[] { 10f })]
    public void A_value_starts_at_once_and_ends_exactly(float duration, bool inverse, float[] expected)
    {
        var values = new List<float>();
        var task = Start(FrameTasks.To(values.Add, duration, 10, 20, EasingFunctionType.Linear, true, inverse));
        // The setter has run once inside Start, before any frame has passed.
        Assert.Equal(expected[0], Assert.Single(values));

        Tick(8, 0.25);

        Assert.Equal(expected, values);
        Assert.False(task.IsRunning);
    }

    [Fact]
    public void Curves_may_carry_a_value_past_its_end()
    {
        var values = new List<Vector2>();
        Start(FrameTasks.To(values.Add, 1, Vector2.Zero, new Vector2(10, 20), EasingFunctionType.BackOut));
        Tick(80);
        Assert.InRange(values.Max(value => value.X), 10.5f, 12);
        Assert.Equal(new Vector2(10, 20), values[^1]);
    }

    [Theory]
    [InlineData(false, 0.1f)]
    [InlineData(true, 1f)]
    public void Only_tasks_on_the_players_clock_go_on_during_a_pause(bool ignoreTimeScale, float expected)
    {
        var (fraction, isDone) = (0f, false);
        Start(FrameTasks.To(value => fraction = value, 1, EasingFunctionType.Linear, ignoreTimeScale));
        Start(FrameTasks.Delay(() => isDone = true, 1, ignoreTimeScale));
        // One step of 0.1 s runs before the pause and 2 s pass during it, so a task on game time
        // stays at a tenth.
        Tick(seconds: 0.1);
        TimeHelper.Instance.Pause();
        Tick(20, 0.1);
        Assert.Equal(expected, fraction, 0.001f);
        Assert.Equal(ignoreTimeScale, isDone);
    }

    /// <summary>
    /// The count is the number of changes after the first "1". Eight intervals of 0.25 s fit into
    /// the 2 s, so the endless blink (-1) gives nine signs, two for each frame of 0.5 s.
    /// </summary>
    [Theory]
    [InlineData(0, "1")]
    [InlineData(3, "1010")]
    [InlineData(4, "10101")]
    [InlineData(-1, "101010101")]
    public void A_blink_keeps_its_rhythm_over_long_frames(int count, string expected)
    {
        var states = "";
        Start(FrameTasks.Blink(on => states += on ? "1" : "0", 0.25f, count, ignoreTimeScale: true));
        Tick(4, 0.5);
        Assert.Equal(expected, states);
    }

    [Fact]
    public void Missing_targets_are_named()
    {
        Assert.Throws<ArgumentNullException>("graphic", () => FrameTasks.Blink((Graphic)null!, 1, 1));
        Assert.Throws<ArgumentNullException>("owner", () => FrameTasks.Start(FrameTasks.Wait(1), null!));
        // A destroyed owner is refused like null, though the reference itself is still set.
        _owner.SceneObject.Destroy();
        Assert.Throws<ArgumentNullException>("owner", () => Start(FrameTasks.Wait(1)));
        // To checks its setter only when the enumerator is first advanced, hence MoveNext; Blink
        // and Start throw at the call.
        Assert.Throws<ArgumentNullException>("setter", () => FrameTasks.To((Action<float>)null!, 1).MoveNext());
    }

    [Fact]
    public void A_spin_turns_until_it_is_stopped()
    {
        var task = Start(FrameTasks.Rotate(_owner.Transform, 90));
        Tick(60);
        Assert.Equal(90, _owner.Transform.LocalAngles.Z, 0.01f);
        task.Stop();
        Tick(10);
        Assert.Equal(90, _owner.Transform.LocalAngles.Z, 0.01f);
    }

    private FrameTask Start(IEnumerator task) => FrameTasks.Start(task, _owner);

    private sealed class Owner : Component;
}
