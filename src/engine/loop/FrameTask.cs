using System;
using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>Something that a frame task can wait for: it is asked at once and then each frame.</summary>
public abstract class WaitObject
{
    public abstract bool KeepWaiting { get; }

    /// <summary>Whether what was waited for went wrong, so that whoever waits ends too.</summary>
    internal virtual bool HasFailed => false;
}

/// <summary>Ready-made waits for frame tasks; besides these, null waits a frame and a float that many game seconds.</summary>
public static class Wait
{
    /// <summary>Until everything of this frame is done and drawn.</summary>
    public static readonly object EndOfFrame = new();

    public static WaitObject Until(Func<bool> condition) => new Condition(condition);

    private sealed class Condition(Func<bool> condition) : WaitObject
    {
        public override bool KeepWaiting => !condition();
    }
}

/// <summary>A routine that a component runs a piece at a time, and the handle to stop it or wait for it.</summary>
public sealed class FrameTask : WaitObject
{
    // A task that never truly waits would hold the frame for ever.
    private const int MostStepsAtOnce = 100;

    private readonly Stack<IEnumerator> _routines = new();
    private readonly Component _owner;
    private List<FrameTask>? _followers;
    private WaitObject? _waitingFor;
    private double _due;
    private int _steppedIn = -1;
    private bool _isStepping;
    private State _state = State.Running;

    internal FrameTask(Component owner, IEnumerator routine)
    {
        _owner = owner;
        _routines.Push(routine);
    }

    private enum State
    {
        Running,
        Finished,
        Failed,
        Stopped,
    }

    public bool IsRunning => _state == State.Running;

    /// <summary>Who waits for a stopped task waits on.</summary>
    public override bool KeepWaiting => _state is State.Running or State.Stopped;

    internal override bool HasFailed => _state == State.Failed;

    internal bool WaitsForEndOfFrame { get; private set; }

    /// <summary>Ends the task; a step that is running now still runs to its next wait.</summary>
    public void Stop()
    {
        if (IsRunning)
            End(State.Stopped);
    }

    /// <summary>Goes on if what it waits for is done. Never twice in a frame for one plain wait.</summary>
    internal void Continue()
    {
        if (!IsRunning || _isStepping || WaitsForEndOfFrame)
            return;
        if (_waitingFor is null ? _steppedIn == Clock.Frame || _due > Clock.ExactNow : !IsWaitOver(_waitingFor))
            return;
        if (IsRunning)
            Step();
    }

    internal void ContinueAtEndOfFrame()
    {
        WaitsForEndOfFrame = false;
        if (IsRunning)
            Step();
    }

    internal void Step()
    {
        _isStepping = true;
        _waitingFor = null;
        _due = 0;
        _steppedIn = Clock.Frame;
        try
        {
            for (var steps = 0; steps < MostStepsAtOnce && IsRunning; steps++)
            {
                if (Advance())
                    break;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, _owner);
            if (IsRunning)
                End(State.Failed);
        }
        _isStepping = false;
        if (!IsRunning)
            Close();
    }

    /// <summary>Runs to the next wait; answers whether that wait holds the task.</summary>
    private bool Advance()
    {
        var routine = _routines.Peek();
        if (!routine.MoveNext())
        {
            _routines.Pop();
            (routine as IDisposable)?.Dispose();
            if (_routines.Count > 0)
                return false;
            if (IsRunning)
                End(State.Finished);
            return true;
        }

        switch (routine.Current)
        {
            case null:
                return true;
            case float seconds:
                _due = Clock.ExactNow + seconds;
                return true;
            case WaitObject wait:
                if (IsWaitOver(wait))
                    return !IsRunning;
                _waitingFor = wait;
                if (wait is FrameTask task)
                    (task._followers ??= []).Add(this);
                return true;
            case IEnumerator inner:
                _routines.Push(inner);
                return false;
            case var end when end == Wait.EndOfFrame:
                WaitsForEndOfFrame = true;
                return true;
            case var other:
                throw new InvalidOperationException($"A frame task can't wait for a {other.GetType().Name}.");
        }
    }

    private bool IsWaitOver(WaitObject wait)
    {
        try
        {
            if (wait.KeepWaiting)
                return false;
        }
        catch (Exception error)
        {
            Log.Exception(error, _owner);
            End(State.Failed);
            return false;
        }

        if (!wait.HasFailed)
            return true;
        End(State.Failed);
        return false;
    }

    private void End(State state)
    {
        _state = state;
        _owner._tasks?.Remove(this);
        if (!_isStepping)
            Close();
    }

    /// <summary>Disposes all routines. Those who wait for this task go on at once, whoever of them was started first.</summary>
    private void Close()
    {
        while (_routines.TryPop(out var routine))
        {
            try
            {
                (routine as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, _owner);
            }
        }

        if (_followers is null)
            return;
        foreach (var follower in _followers)
            follower.Continue();
    }
}

/// <summary>Starts and steps the frame tasks of all components.</summary>
public static class TaskRunner
{
    private static readonly List<FrameTask> Running = [];

    /// <summary>
    /// Starts a routine on a component; its first piece runs inside this call. It ends when the component's object
    /// is deactivated. On an inactive object nothing runs.
    /// </summary>
    public static FrameTask StartTask(this Component owner, IEnumerator routine)
    {
        var task = new FrameTask(owner, routine);
        if (owner.SceneObject is not { ActiveInScene: true })
        {
            task.Stop();
            return task;
        }

        (owner._tasks ??= []).Add(task);
        Running.Add(task);
        task.Step();
        return task;
    }

    /// <summary>Stops all tasks of this component, not those of its neighbours or children.</summary>
    public static void StopTasks(this Component owner)
    {
        while (owner._tasks is { Count: > 0 } tasks)
            tasks[^1].Stop();
    }

    internal static void Reset() => Running.Clear();

    internal static void Run()
    {
        for (var i = 0; i < Running.Count; i++)
            Running[i].Continue();
        Running.RemoveAll(static task => !task.IsRunning);
    }

    internal static void RunEndOfFrame()
    {
        // Whoever waits for the end of the frame again waits for that of the next one.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            if (Running[i].WaitsForEndOfFrame)
                Running[i].ContinueAtEndOfFrame();
        }
    }
}
