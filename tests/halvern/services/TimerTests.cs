using System;
using System.Collections.Generic;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TimerTests : EngineTest
{
    private readonly List<string> _calls = [];

    private static TimerManager Timers => TimerManager.Instance;

    [Theory]
    [InlineData(1f, 0f, new[] { 0, 1, 2, 3 })]
    [InlineData(1f, 2f, new[] { 0, 0, 1, 2 })]
    public void A_repeating_timer_fires_each_period_after_its_first_delay(float rate, float delay, int[] callsAfterEachSecond)
    {
        var (handle, count) = (TimerHandle.Null, 0);
        Timers.SetRepeatTimer(ref handle, () => count++, rate, delay);
        Tick();

        foreach (var expected in callsAfterEachSecond)
        {
            Assert.Equal(expected, count);
            Tick(61);
        }
    }

    [Fact]
    public void A_long_frame_makes_up_for_all_periods_that_it_missed()
    {
        var (handle, count) = (TimerHandle.Null, 0);
        Timers.SetRepeatTimer(ref handle, () => count++, 0.03f);
        Tick(seconds: 0);

        Tick(seconds: 0.1);
        Assert.Equal(3, count);
        Assert.Equal(0.01f, Timers.GetElapsedTime(handle), 0.0001f);

        var stopping = TimerHandle.Null;
        Timers.SetRepeatTimer(ref stopping, () =>
        {
            _calls.Add("once");
            Timers.ClearTimer(stopping);
        }, 0.02f);
        Tick(2, 0.1);
        Assert.Equal(["once"], _calls);
    }

    [Fact]
    public void Of_timers_that_are_due_together_the_last_one_set_goes_first()
    {
        Set("late", 0.5f);
        Set("first", 0.1f);
        Set("second", 0.1f);
        Tick(7);
        Assert.Equal(["second", "first"], _calls);
    }

    [Fact]
    public void A_handler_may_set_its_own_handle_anew()
    {
        var handle = TimerHandle.Null;
        Timers.SetRepeatTimer(ref handle, () =>
        {
            Assert.True(Timers.IsTimerActive(handle));
            Assert.False(Timers.IsTimerExists(handle));
            Assert.Equal(-1, Timers.GetElapsedTime(handle));
            Timers.SetTimer(ref handle, () => _calls.Add("new"), 0.05f);
            _calls.Add("old");
        }, 0.01f);

        Tick(30, 0.02);
        Assert.Equal(["old", "new"], _calls);
        Assert.Equal(0, Timers.Count);
    }

    [Fact]
    public void Only_timers_for_the_next_update_fire_during_a_pause()
    {
        Set("waits", 0.01f);
        TimeHelper.Instance.Pause();
        Timers.SetTimerForNextUpdate(() => _calls.Add("now"));
        Tick(5);
        Assert.Equal(["now"], _calls);

        TimeHelper.Instance.Resume();
        Tick(2);
        Assert.Equal(["now", "waits"], _calls);
    }

    [Fact]
    public void Timers_are_cleared_by_handle_by_target_and_by_a_delay_of_nothing()
    {
        var (byHandle, byDelay) = (Set("handle", 0.1f), Set("delay", 0.1f));
        var (byTarget, kept) = (TimerHandle.Null, Set("kept", 0.1f));
        var other = new List<int>();
        Timers.SetTimer(ref byTarget, other.Clear, 0.1f);

        Timers.ClearTimer(byHandle);
        Timers.ClearTimer(byHandle);
        Timers.ClearTimer(TimerHandle.Null);
        Timers.ClearAllTimersFromTarget(other);
        var number = byDelay;
        Timers.SetTimer(ref byDelay, () => { }, 0);

        Assert.Equal(number, byDelay);
        Assert.Equal(1, Timers.Count);
        Assert.True(Timers.IsTimerPending(kept));
        Tick();
        Timers.ClearAllTimersFromTarget(this);
        Assert.True(Timers.IsTimerActive(kept));
        Tick(10);
        Assert.Equal(["kept"], _calls);
    }

    [Fact]
    public void Wrong_times_and_missing_handlers_are_refused()
    {
        var handle = TimerHandle.Null;
        Assert.StartsWith("유효한 값이 아닙니다.", Assert.Throws<ArgumentException>(() => Timers.SetTimer(ref handle, () => { }, float.NaN)).Message);
        Assert.Throws<ArgumentNullException>("handler", () => Timers.SetTimer(ref handle, null!, 1));
        Assert.False(handle.IsValid);
    }

    [Fact]
    public void A_failing_handler_costs_only_its_own_timer()
    {
        Set("next", 0.1f);
        var handle = TimerHandle.Null;
        Timers.SetRepeatTimer(ref handle, () => throw new InvalidOperationException("broken"), 0.1f);

        Tick(10);
        Assert.Equal(["next"], _calls);
        Assert.False(Timers.IsTimerActive(handle));
        Assert.Contains("broken", Assert.Single(TakeErrors()).Text);
    }

    [Fact]
    public void The_developers_exercise_runs_through()
    {
        Spawn(new TestTimer());
        Tick(60 * 20);
        var texts = Entries.ConvertAll(entry => entry.Text);
        Assert.StartsWith("Finished time: ", texts[^1]);
        Assert.Equal(["Result: 2", "Result: 1", "Result: 3"], texts.FindAll(text => text.StartsWith("Result", StringComparison.Ordinal)));
        Assert.All(Entries, entry => Assert.Equal(LogKind.Plain, entry.Kind));
        Assert.Equal(0, Timers.Count);
    }

    private TimerHandle Set(string name, float delay)
    {
        var handle = TimerHandle.Null;
        Timers.SetTimer(ref handle, () => _calls.Add(name), delay);
        return handle;
    }
}
