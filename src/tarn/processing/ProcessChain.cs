using System;
using System.Collections.Generic;

namespace Tarn.Processing;

/// <summary>Runs processes one after the other: what sequences and repeats have in common.</summary>
public abstract class ProcessChain<T> : IProcess
    where T : IProcess
{
    private protected ProcessChain()
    {
    }

    public bool IsRunning { get; private set; }

    public bool IsFinished { get; private set; }

    /// <summary>How many runs there are; infinite for endless repeats.</summary>
    private protected abstract double Length { get; }

    private protected int Index { get; private set; }

    private protected T Current => GetProcess(Index);

    public abstract void Start();

    public abstract void Update(float deltaTime);

    public void Stop()
    {
        if (!IsRunning)
            return;

        IsRunning = false;
        IsFinished = false;
        if (Index < Length)
            Current.Stop();
    }

    private protected abstract T GetProcess(int index);

    /// <returns>Whether there is a first process to start.</returns>
    private protected bool Begin()
    {
        this.ThrowIfRunning();
        IsRunning = true;
        IsFinished = Length == 0;
        Index = 0;
        return !IsFinished;
    }

    /// <returns>Whether the current process has finished; not when that step stopped it or the chain.</returns>
    private protected bool Step(float deltaTime)
    {
        var current = Current;
        current.Update(deltaTime);
        IsRunning &= current.IsRunning;
        return IsRunning && current.IsFinished;
    }

    /// <summary>Leaves the finished process for the next one; the last one is left as it is.</summary>
    /// <returns>Whether there is a next process to start.</returns>
    private protected bool MoveOn()
    {
        if (Index + 1 == Length)
        {
            IsFinished = true;
            return false;
        }

        Current.Stop();
        Index++;
        return true;
    }

    private protected static List<T> CopyIdle(IEnumerable<T> processes)
    {
        ArgumentNullException.ThrowIfNull(processes);
        List<T> copy = [.. processes];
        foreach (var process in copy)
        {
            if (process is null)
                throw new ArgumentException("null 값을 가질 수 없습니다.", nameof(processes));
            if (process.IsRunning)
                throw new ArgumentException("실행 중인 프로세스를 추가할 수 없습니다.", nameof(processes));
        }
        return copy;
    }

    private protected static int CheckRepeatCount(int repeatCount) => repeatCount >= 1
        ? repeatCount
        : throw new ArgumentOutOfRangeException(nameof(repeatCount), repeatCount, "1보다 작을 수 없습니다.");
}
