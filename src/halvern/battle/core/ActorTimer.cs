using System;

namespace Halvern.Battle;

/// <summary>A timer on game time that keeps its handler, so that starting it makes no garbage.</summary>
public sealed class ActorTimer(Action handler)
{
    private TimerHandle _handle;

    /// <summary>Starts it anew; with 0 seconds or less it never comes due.</summary>
    public void Start(float seconds) => TimerManager.Instance.SetTimer(ref _handle, handler, seconds);

    /// <summary>With 0 seconds or less it comes due inside this call.</summary>
    public void StartOrRun(float seconds)
    {
        if (seconds > 0)
            Start(seconds);
        else
            handler();
    }

    public void StartForNextUpdate()
    {
        Clear();
        _handle = TimerManager.Instance.SetTimerForNextUpdate(handler);
    }

    public void Repeat(float seconds) => TimerManager.Instance.SetRepeatTimer(ref _handle, handler, seconds);

    public void Clear() => TimerManager.Instance.ClearTimer(_handle);
}
