/*
 * Holds a launcher's fire by running a small state machine: Enter disables it, Update waits, End
 * enables it and Idle stops the process. Set must supply the launcher first; OnUpdateStart starts
 * the machine and OnUpdate drives it.
 */
using System;

namespace Halvern.Battle.ActorActions;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using Tarn.Processing;

/// <summary>Switches a launcher off for a while. Stopped before its time, it leaves the launcher off.</summary>
public sealed class Silence : Process, IAction
{
    private readonly Fsm<State, Event> _fsm;
    private ProjectileLauncher? _launcher;
    private float _ElapsedTime;
    private float _duration;

    public Silence() => _fsm = new(State.Enter)
    {
        new FsmState<State, Event>(State.Enter, finishedState: State.Update, onEnter: (_, state) =>
        {
            _launcher!.DisableFire(0);
            state.Finish();
        }),
        new FsmState<State, Event>(State.Update, finishedState: State.End, onEnter: (_, _) => _ElapsedTime = 0, onUpdate: state =>
        {
            // With a duration of 0.5 and frames of 0.2 seconds this finishes at 0.6, on the third
            // frame counted.
            if (_duration != 0 && _ElapsedTime >= _duration)
                state.Finish();
        }),
        new FsmState<State, Event>(State.End, finishedState: State.Idle, onEnter: (_, state) =>
        {
            _launcher!.EnableFire();
            state.Finish();
        }),
        new FsmState<State, Event>(State.Idle, onEnter: (_, _) => Stop()),
    };

    public enum State
    {
        Idle,
        Enter,
        Update,
        End,
    }

    /// <summary>
    /// It has no values, because the states move on by finishing and not by events.
    /// </summary>
    public enum Event;

    public Actor? Owner { get; set; }

    /// <summary>With a duration of 0 it lasts until it is stopped.</summary>
    public void Set(ProjectileLauncher launcher, float duration)
    {
        if (!launcher.Exists())
            throw new ArgumentNullException(nameof(launcher));
        (_launcher, _duration) = (launcher, duration);
    }

    protected override bool OnUpdateStart()
    {
        _fsm.Start();
        return !_fsm.IsPlaying;
    }

    protected override bool OnUpdate(float deltaTime)
    {
        // The time must grow before the machine runs, so that the Update state judges the present
        // frame.
        _ElapsedTime += deltaTime;
        _fsm.Update();
        return !_fsm.IsPlaying;
    }

    protected override void OnStopped()
    {
        _fsm.Stop();
        // Cleared only after the machine has stopped, since the state callbacks use the launcher
        // without a null check.
        _launcher = null;
    }
}
