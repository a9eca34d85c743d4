/*
 * Runs one coroutine from the first frame that sets, repeats and clears timers, scenario by
 * scenario, and prints each step. Nothing is asserted: the console output has to be read. The
 * scenarios share _handle and _result and start from what the one before left, so their order and
 * waits belong together.
 */
using System;
using System.Collections;

namespace Halvern;

using Engine;

/// <summary>Puts the scene's timers through their paces and tells on the console what happens when.</summary>
public sealed class TestTimer : Component
{
    private TimerHandle _handle;
    private int _result;

    private static TimerManager Timers => TimerManager.Instance;

    protected override void OnFirstFrame() => this.StartTask(Run());

    private IEnumerator Run()
    {
        Print("Test Start");
        Print("Test Assign Handle");
        Print("Test Single Timer");
        // The lambda reads _handle when it fires, not when it is made, so it prints what Set has
        // stored by then.
        Set(ref _handle, () => Print($"TimerCallback handle: {_handle}"), 1);
        yield return 1f;

        Print("Test Timer Removed");
        var removed = TimerHandle.Null;
        Set(ref removed, Nothing, 1);
        Clear(removed);

        Print("Test Assign New Handle");
        Set(ref _handle, Nothing, 1);
        Print("Test Clear On Pending");
        yield return null;
        Print("Test Clear On Active");
        Clear(_handle);
        // Clear takes the handle by value, so _handle still names the timer just cleared: this
        // tries a second clear.
        Clear(_handle);

        Print("Test Multi Timer");
        var (second, third) = (TimerHandle.Null, TimerHandle.Null);
        Set(ref _handle, () => _result = 1, 1);
        Set(ref second, () => _result = 2, 0.9f);
        Set(ref third, () => _result = 3, 1.1f);
        // The waits end 0.9, 1.0 and 1.1 seconds in, matching the three delays in rising order: 2,
        // 1, 3 when each timer fires before the coroutine resumes.
        foreach (var wait in (float[])[0.9f, 0.1f, 0.1f])
        {
            yield return wait;
            Print($"Result: {_result}");
        }

        Print("Test Repeat");
        SetRepeat(Count, 1);
        yield return 2f;
        Clear(_handle);

        Print("Test Delayed Repeat");
        SetRepeat(Count, 1, delay: 2);
        yield return 4f;
        Clear(_handle);

        Print("Test SetTimer On Callback");
        Set(ref _handle, () =>
        {
            Set(ref _handle, Nothing, 0.1f);
            Print($"SetTimer On Callback handle: {_handle}");
        }, 0.1f);
        yield return 0.3f;

        Print("Test Clear Executing Timer");
        var calls = 0;
        SetRepeat(() =>
        {
            if (++calls < 2)
                return;
            // Clear comes before Set, because Set puts another timer's handle into _handle.
            Clear(_handle);
            Set(ref _handle, Nothing, 0.1f);
        }, 1);
        yield return 3f;

        Print("Test Clear Timer By Target");
        SetTwoOfMine();
        // SetTwoOfMine drops its handles, so the timers can only be reached through their target.
        // Both rounds are cleared before their one second is up, so no "Count" line should follow.
        Timers.ClearAllTimersFromTarget(this);
        SetTwoOfMine();
        yield return 0.5f;
        Timers.ClearAllTimersFromTarget(this);
        Print($"Finished time: {Clock.Now}");
    }

    private static void Print(string text) => Log.Plain(text);

    private static void Set(ref TimerHandle handle, Action handler, float delay)
    {
        Timers.SetTimer(ref handle, handler, delay);
        Print($"SetTimer handle: {handle}, time: {Clock.Now}");
    }

    private static void Clear(TimerHandle handle)
    {
        Timers.ClearTimer(handle);
        Print($"ClearTimer handle: {handle}, time: {Clock.Now}");
    }

    private void SetRepeat(Action handler, float rate, float delay = -1)
    {
        Timers.SetRepeatTimer(ref _handle, handler, rate, delay);
        Print($"SetTimer handle: {_handle}, time: {Clock.Now}");
    }

    private void SetTwoOfMine()
    {
        var (first, second) = (TimerHandle.Null, TimerHandle.Null);
        Set(ref first, Count, 1);
        Set(ref second, Count, 1);
    }

    private void Count() => Print($"Count: {++_result}");

    private void Nothing() { }
}
