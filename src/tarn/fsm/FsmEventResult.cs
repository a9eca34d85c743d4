namespace Tarn;

/// <summary>Where an event leads: the machine proposes one, and the state keeps, refuses or redirects it.</summary>
public readonly struct FsmEventResult<TState>
    where TState : struct
{
    /// <summary>The event changes nothing.</summary>
    public static readonly FsmEventResult<TState> None = default;

    public readonly bool HasNextState;
    public readonly TState NextState;

    public FsmEventResult(TState nextState)
    {
        HasNextState = true;
        NextState = nextState;
    }
}
