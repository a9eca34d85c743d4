using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn;

/// <summary>
/// A state machine whose callbacks may act on it: an event or a stop that comes from inside a callback
/// is carried out as soon as that callback has returned.
/// </summary>
public sealed class Fsm<TState, TTransitionEvent>(TState startState) : IFsm<TState, TTransitionEvent>
    where TState : struct
    where TTransitionEvent : struct
{
    private readonly Dictionary<TState, IFsmState<TState, TTransitionEvent>> _fsmStates = [];
    private readonly Dictionary<TTransitionEvent, TState> _globalTransitions = [];
    private IFsmState<TState, TTransitionEvent>? _previousFsmState;
    private IFsmState<TState, TTransitionEvent>? _currentFsmState;
    private IFsmState<TState, TTransitionEvent>? _queuedFsmState;
    private FsmStageState _fsmStateStage;
    private bool _onEvent;
    private bool _stopRequested;

    /// <summary>Which callback of the current state is running.</summary>
    private enum FsmStageState
    {
        NONE,
        Enter,
        Update,
        Exit,
    }

    public TState StartState { get; set; } = startState;

    public bool IsPlaying => _currentFsmState is not null;

    public IFsmState<TState, TTransitionEvent>? PreviousFsmState => _previousFsmState;

    public IFsmState<TState, TTransitionEvent>? CurrentFsmState => _currentFsmState;

    public Dictionary<TTransitionEvent, TState> GlobalTransitions => _globalTransitions;

    public IFsmState<TState, TTransitionEvent> this[TState state]
    {
        get => _fsmStates[state];
        set
        {
            value.Fsm = this;
            _fsmStates[state] = value;
        }
    }

    public void Add(IFsmState<TState, TTransitionEvent> fsmState)
    {
        ArgumentNullException.ThrowIfNull(fsmState);
        _fsmStates.Add(fsmState.State, fsmState);
        fsmState.Fsm = this;
    }

    public void Remove(TState state) => _fsmStates.Remove(state);

    public bool Contains(TState state) => _fsmStates.ContainsKey(state);

    public void Start()
    {
        if (IsPlaying)
            throw new InvalidOperationException("실행 중인 Fsm의 Start 메서드를 호출할 수 없습니다.");
        if (!_fsmStates.TryGetValue(StartState, out var start))
            throw new InvalidOperationException($"{StartState} 상태와 일치하는 FsmState가 없습니다.");

        _currentFsmState = start;
        UpdateCurrentFsmState(FsmStageState.Enter, null);
        UpdateQueuedFsmState();
    }

    public void Update()
    {
        if (!IsPlaying)
            return;

        UpdateCurrentFsmState(FsmStageState.Update, null);
        UpdateQueuedFsmState();
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        if (_fsmStateStage is FsmStageState.Exit)
            throw new InvalidOperationException("Exit 호출 중에 Stop을 호출할 수 없습니다.");

        if (_fsmStateStage is FsmStageState.NONE)
            StopInternal();
        else
            _stopRequested = true;
    }

    public void Event(TTransitionEvent evt)
    {
        if (_currentFsmState is null)
            throw new InvalidOperationException("정지된 Fsm에 전환을 시도할 수 없습니다.");
        if (_onEvent)
            throw new InvalidOperationException("Event 호출 중에 Fsm에 전환을 시도할 수 없습니다.");
        if (_fsmStateStage is FsmStageState.Exit)
            throw new InvalidOperationException("Exit 호출 중에 Fsm에 전환을 시도할 수 없습니다.");

        var answer = AskCurrentFsmState(_currentFsmState, evt);

        // The event callback may have stopped the machine; its answer then counts for nothing.
        if (!answer.HasNextState || !IsPlaying)
            return;
        if (!_fsmStates.TryGetValue(answer.NextState, out var next))
            throw new InvalidOperationException($"{answer.NextState} 상태가 존재하지 않습니다.");

        if (_fsmStateStage is not FsmStageState.NONE)
        {
            _queuedFsmState = next;
            return;
        }
        ChangeFsmState(next);
        UpdateQueuedFsmState();
    }

    public IEnumerator<IFsmState<TState, TTransitionEvent>> GetEnumerator() => _fsmStates.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private FsmEventResult<TState> AskCurrentFsmState(
        IFsmState<TState, TTransitionEvent> current, TTransitionEvent evt)
    {
        _onEvent = true;
        try
        {
            var hasTarget = current.Transitions.TryGetValue(evt, out var target)
                || _globalTransitions.TryGetValue(evt, out target);
            return current.OnEvent(evt, hasTarget ? new(target) : FsmEventResult<TState>.None);
        }
        finally
        {
            _onEvent = false;
        }
    }

    private void UpdateCurrentFsmState(
        FsmStageState fsmStateStage, IFsmState<TState, TTransitionEvent>? relativeFsm)
    {
        if (_fsmStateStage is not FsmStageState.NONE)
            throw new InvalidOperationException("UpdateCurrentFsmState 호출 중에 다시 호출할 수 없습니다.");
        if (_currentFsmState!.Fsm != this)
            throw new InvalidOperationException("CurrentFsmState.Fsm 값이 실행 중인 Fsm 인스턴스가 아닙니다.");

        _fsmStateStage = fsmStateStage;
        try
        {
            switch (fsmStateStage)
            {
                case FsmStageState.Enter:
                    _currentFsmState.Enter(relativeFsm);
                    break;
                case FsmStageState.Update:
                    _currentFsmState.Update();
                    break;
                case FsmStageState.Exit:
                    _currentFsmState.Exit(relativeFsm);
                    break;
            }
        }
        finally
        {
            _fsmStateStage = FsmStageState.NONE;
        }
    }

    private void ChangeFsmState(IFsmState<TState, TTransitionEvent> fsmState)
    {
        UpdateCurrentFsmState(FsmStageState.Exit, fsmState);
        _previousFsmState = _currentFsmState;
        _currentFsmState = fsmState;
        UpdateCurrentFsmState(FsmStageState.Enter, _previousFsmState);
    }

    /// <summary>Carries out what the last callbacks asked for: a stop, else a queued state, else a finished one.</summary>
    private void UpdateQueuedFsmState()
    {
        while (!_stopRequested)
        {
            if (_queuedFsmState is { } queued)
            {
                _queuedFsmState = null;
                ChangeFsmState(queued);
                continue;
            }
            if (!_currentFsmState!.IsFinished)
                return;
            if (_currentFsmState.FinishedState is not { } finishedState)
                break;
            ChangeFsmState(_fsmStates[finishedState]);
        }
        StopInternal();
    }

    private void StopInternal()
    {
        UpdateCurrentFsmState(FsmStageState.Exit, null);
        _previousFsmState = null;
        _currentFsmState = null;
        _queuedFsmState = null;
        _onEvent = false;
        _stopRequested = false;
    }
}
