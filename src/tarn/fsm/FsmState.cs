using System;
using System.Collections.Generic;

namespace Tarn;

using Tarn.Collections;

/// <summary>One state of a machine: what its owner does on entry, tick, exit and event, and where it leads.</summary>
public sealed class FsmState<TState, TTransitionEvent> : IFsmState<TState, TTransitionEvent>
    where TState : struct
    where TTransitionEvent : struct
{
    private readonly Action<IFsmState<TState, TTransitionEvent>?, FsmState<TState, TTransitionEvent>>? _onEnter;
    private readonly Action<FsmState<TState, TTransitionEvent>>? _onUpdate;
    private readonly Action<FsmState<TState, TTransitionEvent>, IFsmState<TState, TTransitionEvent>?>? _onExit;
    private readonly Func<FsmState<TState, TTransitionEvent>, TTransitionEvent, FsmEventResult<TState>,
        FsmEventResult<TState>>? _onEvent;

    public FsmState(
        TState state,
        Action<IFsmState<TState, TTransitionEvent>?, FsmState<TState, TTransitionEvent>>? onEnter = null,
        Action<FsmState<TState, TTransitionEvent>>? onUpdate = null,
        Action<FsmState<TState, TTransitionEvent>, IFsmState<TState, TTransitionEvent>?>? onExit = null,
        Func<FsmState<TState, TTransitionEvent>, TTransitionEvent, FsmEventResult<TState>, FsmEventResult<TState>>?
            onEvent = null,
        IEnumerable<KeyValuePair<TTransitionEvent, TState>>? transitions = null,
        TState? finishedState = null)
    {
        _onEnter = onEnter;
        _onUpdate = onUpdate;
        _onExit = onExit;
        _onEvent = onEvent;
        State = state;
        FinishedState = finishedState;

        var copy = new Dictionary<TTransitionEvent, TState>();
        foreach (var (evt, target) in transitions ?? [])
            copy.Add(evt, target);
        Transitions = new ReadOnlyDictionary<TTransitionEvent, TState>(copy);
    }

    public bool IsFinished { get; private set; }

    public IFsm<TState, TTransitionEvent> Fsm { get; set; } = null!;

    public TState State { get; }

    public IReadOnlyDictionary<TTransitionEvent, TState> Transitions { get; }

    public TState? FinishedState { get; }

    /// <summary>Ends this state: after the running callback, or after the next tick when called from elsewhere.</summary>
    public void Finish() => IsFinished = true;

    public void Enter(IFsmState<TState, TTransitionEvent>? prev)
    {
        IsFinished = false;
        _onEnter?.Invoke(prev, this);
    }

    public void Update() => _onUpdate?.Invoke(this);

    public void Exit(IFsmState<TState, TTransitionEvent>? next) => _onExit?.Invoke(this, next);

    public FsmEventResult<TState> OnEvent(TTransitionEvent evt, FsmEventResult<TState> result) =>
        _onEvent is null ? result : _onEvent(this, evt, result);
}
