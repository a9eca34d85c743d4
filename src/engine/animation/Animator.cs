using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// What an animator shows in one state: tracks that set something for a time since its start, and calls at given times.
/// A template binds them to its own parts, so that each copy moves its own.
/// </summary>
public sealed class AnimationState(string name, float seconds, params Action<float>[] tracks)
{
    public string Name { get; } = name;

    public float Seconds { get; } = seconds;

    public bool Loops { get; init; }

    /// <summary>The state that follows when this one has played to its end.</summary>
    public string? Next { get; init; }

    /// <summary>Where parameters lead from here, in the order in which they are looked at.</summary>
    public IReadOnlyList<Transition> Transitions { get; init; } = [];

    /// <summary>Calls at times after the start, in their order.</summary>
    public IReadOnlyList<(float Time, Action Call)> Calls { get; init; } = [];

    internal void Show(float time)
    {
        foreach (var track in tracks)
            track(time);
    }
}

/// <summary>Leads to another state when a trigger is set or a bool has a value.</summary>
public readonly record struct Transition(string Parameter, string To, bool Value = true);

/// <summary>Plays states by name and by parameters. Shown again, it begins anew.</summary>
public sealed class Animator(params AnimationState[] states) : Component
{
    private readonly Dictionary<string, bool> _bools = [];
    private readonly HashSet<string> _triggers = [];
    private AnimationState? _state;
    private float _time;
    private int _called;
    private float _firstSpeed = 1;

    /// <summary>0 freezes it where it is.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Transitions that hold in every state and are looked at first.</summary>
    public IReadOnlyList<Transition> FromAnywhere { get; init; } = [];

    /// <summary>The name of the state that plays; empty when it has stopped.</summary>
    public string State => _state?.Name ?? "";

    /// <summary>Sets a bool; one that no transition asks for is forgotten.</summary>
    public void Set(string parameter, bool value) => _bools[parameter] = value;

    /// <summary>Sets a trigger, which the first transition that it opens consumes.</summary>
    public void Trigger(string parameter) => _triggers.Add(parameter);

    public void ResetTrigger(string parameter) => _triggers.Remove(parameter);

    public void Play(string state)
    {
        foreach (var known in states)
        {
            if (known.Name != state)
                continue;
            Enter(known);
            return;
        }
        Log.Warning($"No animation '{state}'.", this);
    }

    /// <summary>Stops and leaves everything as it is.</summary>
    public void Stop() => _state = null;

    /// <summary>Goes back to the first state, its first pose and the first parameters.</summary>
    public void Rebind()
    {
        _bools.Clear();
        _triggers.Clear();
        Speed = _firstSpeed;
        if (states.Length > 0)
            Enter(states[0]);
    }

    protected override void OnCreated() => _firstSpeed = Speed;

    protected override void OnEnabled() => Rebind();

    internal void Advance(float seconds)
    {
        if (Speed == 0 || _state is null)
            return;
        if (!Follow(FromAnywhere))
            Follow(_state.Transitions);

        var state = _state;
        _time += seconds * Speed;
        state.Show(state.Loops && state.Seconds > 0 ? _time % state.Seconds : MathF.Min(_time, state.Seconds));
        RunCalls(state);
        if (_state == state && _time >= state.Seconds)
            Finish(state);
    }

    private void Enter(AnimationState state)
    {
        (_state, _time, _called) = (state, 0, 0);
        state.Show(0);
    }

    private bool Follow(IReadOnlyList<Transition> transitions)
    {
        for (var i = 0; i < transitions.Count; i++)
        {
            var (parameter, to, value) = transitions[i];
            if (to == State || !(value && _triggers.Remove(parameter)) && !IsSetTo(parameter, value))
                continue;
            Play(to);
            return true;
        }
        return false;
    }

    private bool IsSetTo(string parameter, bool value) => _bools.GetValueOrDefault(parameter) == value;

    private void RunCalls(AnimationState state)
    {
        while (_state == state && _isOn && _called < state.Calls.Count && state.Calls[_called].Time <= _time)
            Guard.Run(state.Calls[_called++].Call);
    }

    private void Finish(AnimationState state)
    {
        if (state.Next is not null)
        {
            Play(state.Next);
        }
        else if (state.Loops)
        {
            _time -= state.Seconds;
            _called = 0;
        }
    }
}
