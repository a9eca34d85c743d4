using System;

namespace Tarn.Processing;

/// <summary>
/// Work that its owner starts, steps once per frame and stops. It stays running after it has finished, until
/// it is stopped.
/// </summary>
public interface IProcess
{
    void Start();

    void Update(float deltaTime);

    void Stop();

    bool IsRunning { get; }

    bool IsFinished { get; }
}

/// <summary>A process of a known duration in seconds.</summary>
public interface IFiniteProcess : IProcess
{
    /// <param name="repeatStart">Whether the first step uses its time already: it continues another process.</param>
    void Start(bool repeatStart);

    float Duration { get; }

    float Elapsed { get; }

    /// <summary>The part of the duration that is over, 0 to 1.</summary>
    float Normalized { get; }
}

/// <summary>A process that is moved from outside instead of by time.</summary>
public interface IIntervalProcess : IProcess
{
    void Finish();

    float Normalized { get; set; }
}

internal static class ProcessChecks
{
    public static void ThrowIfRunning(this IProcess process)
    {
        if (process.IsRunning)
            throw new InvalidOperationException("실행 중에 호출할 수 없습니다.");
    }

    public static void ThrowIfStopped(this IProcess process)
    {
        if (!process.IsRunning)
            throw new InvalidOperationException("실행 중이 아닐 때 호출할 수 없습니다.");
    }
}
