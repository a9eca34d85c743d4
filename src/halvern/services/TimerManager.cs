using System;
using System.Collections.Generic;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.ExtensionMethods;

/// <summary>Calls handlers later, once or again and again, on the game's clock. Its timers end with the scene.</summary>
[FrameOrder(-100)]
public sealed class TimerManager : ComponentSingleton<TimerManager>
{
    private readonly Dictionary<TimerHandle, TimerData> _timers = [];

    // Set before this frame's update: they count from its end.
    private readonly List<TimerHandle> _pendingTimers = [];

    // The next one stands last, where it is cheap to take.
    private readonly List<(double ExpireTime, TimerHandle Handle)> _activeTimers = [];

    private TimerData _currentExecutingTimer;
    private double _elapsedTime;
    private int _lastFrameCount = -1;

    public enum TimerState
    {
        NONE,
        Pending,
        Active,
        Executing,
    }

    public override bool IsGlobal => false;

    public int Count => _timers.Count;

    /// <summary>Whether the timers of this frame have been called.</summary>
    public bool IsUpdatedFrame => _lastFrameCount == Clock.Frame;

    /// <summary>Calls a handler once after some seconds; 0 or less only clears the handle's timer.</summary>
    public void SetTimer(ref TimerHandle handle, Action handler, float delay) =>
        SetTimer(ref handle, handler, delay, repeat: false, delay: -1);

    public void SetRepeatTimer(ref TimerHandle handle, Action handler, float rate) =>
        SetTimer(ref handle, handler, rate, repeat: true, delay: -1);

    /// <param name="handle">Gets the new timer; the one that it named is cleared.</param>
    /// <param name="handler">Called as often as its time has come, also several times in a long frame.</param>
    /// <param name="rate">Seconds between two calls.</param>
    /// <param name="delay">Seconds before the first call; 0 or less is the rate.</param>
    public void SetRepeatTimer(ref TimerHandle handle, Action handler, float rate, float delay) =>
        SetTimer(ref handle, handler, rate, repeat: true, delay);

    public void SetTimer(ref TimerHandle handle, Action handler, float rate, bool repeat, float delay)
    {
        ArgumentNullException.ThrowIfNull(handler);
        ClearTimer(handle);
        if (rate <= 0)
            return;
        if (!float.IsFinite(rate) || !float.IsFinite(delay))
            throw new ArgumentException("유효한 값이 아닙니다.", nameof(rate));

        TimerHandle.Assign(ref handle);
        var timer = new TimerData(handle, handler, repeat, rate) { ExpireTime = delay > 0 ? delay : rate };
        if (IsUpdatedFrame)
        {
            Activate(timer with { ExpireTime = _elapsedTime + timer.ExpireTime });
        }
        else
        {
            _pendingTimers.Add(handle);
            _timers.Add(handle, timer with { State = TimerState.Pending });
        }
    }

    /// <summary>Calls a handler with the next update, even while the game is paused.</summary>
    public TimerHandle SetTimerForNextUpdate(Action handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        var handle = TimerHandle.Null;
        TimerHandle.Assign(ref handle);
        Activate(new(handle, handler, Repeat: false, Rate: 0) { ExpireTime = _elapsedTime });
        return handle;
    }

    /// <summary>Cancels a timer, also from inside its own handler; a handle that names none is left alone.</summary>
    public void ClearTimer(TimerHandle handle)
    {
        if (!handle.IsValid)
            return;
        if (handle == _currentExecutingTimer.Handle)
            _currentExecutingTimer = default;
        else if (_timers.Remove(handle, out var timer))
            Unlist(timer);
    }

    /// <summary>Cancels all timers whose handlers are methods of an object.</summary>
    public void ClearAllTimersFromTarget(object? target)
    {
        if (target is null)
            return;

        foreach (var timer in _timers.Values)
        {
            if (timer.Handler.Target == target)
                ClearTimer(timer.Handle);
        }
        if (_currentExecutingTimer.Handler?.Target == target)
            _currentExecutingTimer = default;
    }

    /// <summary>How much of the present period has passed; -1 for a handle that names no waiting timer.</summary>
    public float GetElapsedTime(TimerHandle handle)
    {
        if (!_timers.TryGetValue(handle, out var timer))
            return -1;
        var left = timer.State == TimerState.Active ? timer.ExpireTime - _elapsedTime : timer.ExpireTime;
        return (float)(timer.Rate - left);
    }

    /// <summary>Whether a timer waits; one that is being called doesn't.</summary>
    public bool IsTimerExists(TimerHandle handle) => _timers.ContainsKey(handle);

    public bool IsTimerPending(TimerHandle handle) => StateOf(handle) == TimerState.Pending;

    public bool IsTimerActive(TimerHandle handle) =>
        handle.IsValid && (handle == _currentExecutingTimer.Handle || StateOf(handle) == TimerState.Active);

    protected override void OnFrame(float seconds)
    {
        _elapsedTime += seconds;
        while (_activeTimers.Count > 0 && _activeTimers[^1].ExpireTime <= _elapsedTime)
            CallNext();
        _lastFrameCount = Clock.Frame;

        foreach (var handle in _pendingTimers)
        {
            _timers.Remove(handle, out var timer);
            Activate(timer with { ExpireTime = _elapsedTime + timer.ExpireTime });
        }
        _pendingTimers.Clear();
    }

    private void CallNext()
    {
        _timers.Remove(_activeTimers[^1].Handle, out var timer);
        _activeTimers.RemoveAt(_activeTimers.Count - 1);
        _currentExecutingTimer = timer with { State = TimerState.Executing };
        try
        {
            var count = timer.Repeat ? (int)((_elapsedTime - timer.ExpireTime) / timer.Rate) + 1 : 1;
            for (var i = 0; i < count; i++)
            {
                timer.Handler();
                // The handler has cleared its own timer, perhaps by setting it anew.
                if (_currentExecutingTimer.State == TimerState.NONE)
                    return;
            }

            if (timer.Repeat)
                Activate(timer with { ExpireTime = timer.ExpireTime + count * (double)timer.Rate });
        }
        finally
        {
            _currentExecutingTimer = default;
        }
    }

    /// <summary>Among timers that are due at the same time, the one that came last goes first.</summary>
    private void Activate(TimerData timer)
    {
        var (low, high) = (0, _activeTimers.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_activeTimers[middle].ExpireTime >= timer.ExpireTime)
                low = middle + 1;
            else
                high = middle;
        }
        _activeTimers.Insert(low, (timer.ExpireTime, timer.Handle));
        _timers.Add(timer.Handle, timer with { State = TimerState.Active });
    }

    private void Unlist(TimerData timer)
    {
        if (timer.State == TimerState.Pending)
            _pendingTimers.RemoveSwap(timer.Handle);
        else
            _activeTimers.Remove((timer.ExpireTime, timer.Handle));
    }

    private TimerState StateOf(TimerHandle handle) => _timers.GetValueOrDefault(handle).State;

    /// <param name="Rate">Seconds between two calls.</param>
    private readonly record struct TimerData(TimerHandle Handle, Action Handler, bool Repeat, float Rate)
    {
        /// <summary>While it is pending, the seconds before the first call; then the time of the next one.</summary>
        public double ExpireTime { get; init; }

        public TimerState State { get; init; }
    }
}
