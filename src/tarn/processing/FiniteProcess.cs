/*
 * Turns frame times into steps that add up to a fixed duration. Start resets the clock through
 * Reset, the first Update calls OnUpdateStart, and Advance then feeds OnUpdate until the duration
 * is reached and Complete marks the end.
 */
using System;

namespace Tarn.Processing;

/// <summary>Work of a fixed duration. Its last step gets only the time that was left.</summary>
public abstract class FiniteProcess : ProcessBase, IFiniteProcess
{
    private bool _isStarted;
    private bool _isRepeatStart;

    protected FiniteProcess(float duration)
    {
        if (duration < 0)
            throw new ArgumentOutOfRangeException(nameof(duration), duration, "0보다 작을 수 없습니다.");
        Duration = duration;
    }

    public float Duration { get; }

    public float Elapsed { get; private set; }

    public float Normalized { get; private set; }

    public void Start(bool repeatStart)
    {
        Start();
        // Set after Start(), whose Reset clears the flag.
        _isRepeatStart = repeatStart;
    }

    public sealed override void Update(float deltaTime)
    {
        this.ThrowIfStopped();
        if (!_isStarted)
        {
            _isStarted = true;
            // Ending here leaves Elapsed at 0, so a FiniteChain passes its whole step on to the
            // next process.
            if (OnUpdateStart())
            {
                Complete();
                return;
            }
            // After a plain start the first step takes no time; in a chain it uses what the
            // process before left over.
            if (!_isRepeatStart)
                deltaTime = 0;
        }
        Advance(deltaTime);
    }

    /// <summary>Begins the first step.</summary>
    /// <returns>Whether the work is done already.</returns>
    protected virtual bool OnUpdateStart() => false;

    protected virtual void OnUpdate(float deltaTime)
    {
    }

    private protected sealed override void Reset()
    {
        Elapsed = 0;
        Normalized = 0;
        _isStarted = false;
        _isRepeatStart = false;
    }

    private void Advance(float step)
    {
        // A Duration of 0 fails this test at once, so the division below never meets a zero.
        if (Elapsed + step < Duration)
        {
            Elapsed += step;
            Normalized = Elapsed / Duration;
            OnUpdate(step);
            return;
        }

        // At 0.75 of 1, a step of 0.5 is cut to 0.25.
        var left = Duration - Elapsed;
        Elapsed = Duration;
        Normalized = 1;
        OnUpdate(left);
        Complete();
    }
}
