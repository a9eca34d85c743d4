namespace Tarn;

using Tarn.Collections;

/// <summary>A state as its machine drives it.</summary>
public interface IFsmState<TState, TTransitionEvent>
    where TState : struct
    where TTransitionEvent : struct
{
    /// <param name="prev">The state left for this one; null when the machine starts here.</param>
    void Enter(IFsmState<TState, TTransitionEvent>? prev);

    void Update();

    /// <param name="next">The state that follows; null when the machine stops.</param>
    void Exit(IFsmState<TState, TTransitionEvent>? next);

    FsmEventResult<TState> OnEvent(TTransitionEvent evt, FsmEventResult<TState> result);

    bool IsFinished { get; }

    /// <summary>The machine that holds this state; set when the state is added to it.</summary>
    IFsm<TState, TTransitionEvent> Fsm { get; set; }

    TState State { get; }

    IReadOnlyDictionary<TTransitionEvent, TState> Transitions { get; }

    /// <summary>Where the machine goes once this state is finished; without one it stops.</summary>
    TState? FinishedState { get; }
}
