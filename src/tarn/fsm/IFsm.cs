using System.Collections.Generic;

namespace Tarn;

/// <summary>A state machine as its states see it.</summary>
public interface IFsm<TState, TTransitionEvent> : IEnumerable<IFsmState<TState, TTransitionEvent>>
    where TState : struct
    where TTransitionEvent : struct
{
    void Add(IFsmState<TState, TTransitionEvent> fsmState);

    void Remove(TState state);

    bool Contains(TState state);

    void Start();

    void Update();

    void Stop();

    void Event(TTransitionEvent evt);

    TState StartState { get; set; }

    IFsmState<TState, TTransitionEvent> this[TState state] { get; set; }

    bool IsPlaying { get; }

    IFsmState<TState, TTransitionEvent>? PreviousFsmState { get; }

    IFsmState<TState, TTransitionEvent>? CurrentFsmState { get; }

    /// <summary>Transitions that hold in every state, after the state's own.</summary>
    Dictionary<TTransitionEvent, TState> GlobalTransitions { get; }
}
