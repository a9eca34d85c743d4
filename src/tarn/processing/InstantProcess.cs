/*
 * Builds one-shot work on a duration of 0: the first Advance already reaches the end, so it calls
 * OnUpdate and then completes, unless OnUpdateStart has ended the work before.
 */
using System;

namespace Tarn.Processing;

/// <summary>Does its work once, in its first step.</summary>
public abstract class InstantProcess() : FiniteProcess(0)
{
    protected sealed override void OnUpdate(float deltaTime) => OnUpdate();

    protected virtual void OnUpdate()
    {
    }
}

public sealed class CallFunction : InstantProcess
{
    private readonly Action _fn;

    public CallFunction(Action fn)
    {
        ArgumentNullException.ThrowIfNull(fn);
        _fn = fn;
    }

    protected override void OnUpdate() => _fn();
}
