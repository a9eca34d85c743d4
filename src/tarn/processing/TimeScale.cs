/*
 * Wraps a process and multiplies the time it receives: at a Scale of 2, a step of 0.5 arrives as
 * 1. The running and finished states are those of the wrapped process.
 */
using System;

namespace Tarn.Processing;

/// <summary>Runs a process faster or slower.</summary>
public sealed class TimeScale : IProcess
{
    private readonly IProcess _process;
    private float _scale = 1;

    public TimeScale(IProcess process)
    {
        ArgumentNullException.ThrowIfNull(process);
        _process = process;
    }

    public float Scale
    {
        get => _scale;
        // NaN fails this comparison and throws as well. At 0 the process is still updated, with no
        // time passing.
        set => _scale = value >= 0
            ? value
            : throw new ArgumentOutOfRangeException(nameof(Scale), value, "0보다 작을 수 없습니다.");
    }

    public bool IsRunning => _process.IsRunning;

    public bool IsFinished => _process.IsFinished;

    public void Start() => _process.Start();

    public void Update(float deltaTime) => _process.Update(Scale * deltaTime);

    public void Stop() => _process.Stop();
}
