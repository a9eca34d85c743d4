using System;

namespace Tarn.Processing;

/// <param name="waitTime">In seconds.</param>
/// <param name="onFinished">Called when the time is over.</param>
/// <param name="onStopped">Called at every stop, also after the time was over.</param>
public sealed class Wait(float waitTime, Action? onFinished = null, Action? onStopped = null) : FiniteProcess(waitTime)
{
    protected override void OnFinished() => onFinished?.Invoke();

    protected override void OnStopped() => onStopped?.Invoke();
}
