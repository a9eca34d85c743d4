using System;
using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Work on another thread whose result comes back on the main thread; waitable from a frame task.</summary>
public sealed class Work<T> : WaitObject
{
    private T _result = default!;

    /// <summary>Raised on the main thread when the work is done, well or not.</summary>
    public event Action? Done;

    public bool IsDone { get; private set; }

    public Exception? Error { get; private set; }

    public override bool KeepWaiting => !IsDone;

    /// <summary>What the work gave; raises its error if it failed.</summary>
    public T Result => Error is null
        ? IsDone ? _result : throw new InvalidOperationException("The work isn't done yet.")
        : throw new InvalidOperationException($"The work failed: {Error.Message}", Error);

    internal void Complete(T result, Exception? error)
    {
        (_result, Error, IsDone) = (result, error, true);
        Guard.Run(Done);
    }
}

/// <summary>Runs functions on other threads. They read loaded tables and build plain data, nothing else of the engine.</summary>
public static class Workers
{
    private static ConcurrentQueue<Action> _finished = new();
    private static bool _inline;

    /// <param name="function">Its result is the work's.</param>
    /// <param name="whenDone">Called as <see cref="Work{T}.Done"/>; who isn't on the main thread could subscribe too late.</param>
    public static Work<T> Run<T>(Func<T> function, Action<Work<T>>? whenDone = null)
    {
        var work = new Work<T>();
        if (whenDone is not null)
            work.Done += () => whenDone(work);
        // Results of an engine that has ended stay in its own queue.
        var finished = _finished;
        if (_inline)
            finished.Enqueue(Finish(work, function));
        else
            Task.Run(() => finished.Enqueue(Finish(work, function)));
        return work;
    }

    internal static void Reset(bool inline) => (_finished, _inline) = (new(), inline);

    internal static void Deliver()
    {
        // Only what has come in by now: a result may start new work.
        for (var count = _finished.Count; count > 0 && _finished.TryDequeue(out var deliver); count--)
            deliver();
    }

    private static Action Finish<T>(Work<T> work, Func<T> function)
    {
        try
        {
            var result = function();
            return () => work.Complete(result, null);
        }
        catch (Exception error)
        {
            return () => work.Complete(default!, error);
        }
    }
}
