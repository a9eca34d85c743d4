/*
 * Checks a finite state machine driven by Start, Event, Update and Stop. States are registered
 * through the Add helper, whose callbacks write each enter, tick and exit to a shared log before
 * running the code a test supplies; the tests then compare the log or the current state. Requests
 * made inside a callback, states that finish by themselves and forbidden calls are each tried in
 * turn.
 */
using System;
using System.Collections.Generic;
using Tarn;
using Xunit;

namespace Tests;

public sealed class FsmTests
{
    /// <summary>
    /// Ready is only the key to start from; a state must be added under it before Start.
    /// </summary>
    private readonly Fsm<State, Event> _fsm = new(State.Ready);
    private readonly List<string> _log = [];

    public enum State
    {
        Ready,
        Chase,
        Attack,
        /// <summary>
        /// No test adds a state for this key, so a transition to it must fail.
        /// </summary>
        Missing,
    }

    public enum Event
    {
        Found,
        Lost,
        Near,
        /// <summary>
        /// No transition uses this event, so the machine ignores it.
        /// </summary>
        Unknown,
    }

    [Fact]
    public void A_machine_starts_changes_state_by_events_and_stops()
    {
        // Found is also mapped globally, to Attack. The state's own entry wins, so the log shows
        // Chase.
        Add(State.Ready, transitions: new() { [Event.Found] = State.Chase });
        Add(State.Chase);
        _fsm.GlobalTransitions.Add(Event.Found, State.Attack);
        _fsm.GlobalTransitions.Add(Event.Lost, State.Ready);

        // Before Start, Update and Stop do nothing: the log opens with entering Ready.
        _fsm.Update();
        _fsm.Stop();
        _fsm.Start();
        _fsm.Event(Event.Unknown);
        _fsm.Event(Event.Found);
        _fsm.Update();
        _fsm.Event(Event.Lost);
        // The machine is already in Ready, so this changes Ready to itself. It exits and enters
        // again, which makes the previous and current state the same object.
        _fsm.Event(Event.Lost);
        Assert.Same(_fsm.CurrentFsmState, _fsm.PreviousFsmState);
        _fsm.Stop();
        _fsm.Start();

        // Starting again forgets the past, so Ready is entered from nothing.
        Assert.Null(_fsm.PreviousFsmState);
        Assert.Equal(
            [
                "> Ready from -", "< Ready to Chase", "> Chase from Ready", "Chase", "< Chase to Ready",
                "> Ready from Chase", "< Ready to Ready", "> Ready from Ready", "< Ready to -", "> Ready from -",
            ],
            _log);
    }

    [Fact]
    public void States_that_finish_at_once_run_through_in_one_call_and_the_last_one_stops_the_machine()
    {
        // Finish called inside enter moves on before Start returns: Ready, then Chase, then
        // Attack, in one call.
        Add(State.Ready, enter: s => s.Finish(), finished: State.Chase);
        Add(State.Chase, enter: s => s.Finish(), finished: State.Attack);
        // Attack names no state to follow it, so finishing stops the machine.
        Add(State.Attack, update: s => s.Finish());

        _fsm.Start();
        Assert.Equal(State.Attack, _fsm.CurrentFsmState!.State);
        Assert.Equal(State.Chase, _fsm.PreviousFsmState!.State);
        _fsm.Update();

        Assert.False(_fsm.IsPlaying);
        Assert.Equal(["Attack", "< Attack to -"], _log[^2..]);
    }

    [Fact]
    public void A_state_finished_from_outside_gets_one_more_tick()
    {
        var ready = Add(State.Ready, finished: State.Chase);
        Add(State.Chase);
        _fsm.Start();

        // Outside a callback Finish only marks the state. The next Update still runs its tick,
        // then makes the change, as the log order shows.
        ready.Finish();
        Assert.Equal(State.Ready, _fsm.CurrentFsmState!.State);
        _fsm.Update();

        Assert.Equal(["> Ready from -", "Ready", "< Ready to Chase", "> Chase from Ready"], _log);
    }

    /// <summary>
    /// A later event replaces an earlier one, so "Near Lost" ends in Chase. Stop wins in either
    /// order.
    /// </summary>
    [Theory]
    [InlineData("Near Lost", "Chase")]
    [InlineData("Lost Near", "Attack")]
    [InlineData("Near Stop", "-")]
    [InlineData("Stop Near", "-")]
    public void Requests_from_inside_a_callback_wait_for_its_end(string requests, string expected)
    {
        Add(State.Ready, transitions: new() { [Event.Near] = State.Attack, [Event.Lost] = State.Chase }, update: s =>
        {
            foreach (var request in requests.Split(' '))
                if (request == "Stop")
                    s.Fsm.Stop();
                else
                    s.Fsm.Event(Enum.Parse<Event>(request));
            // Requests are only stored while the callback runs, so the state has not changed yet.
            Assert.Equal(State.Ready, s.Fsm.CurrentFsmState!.State);
        });
        Add(State.Chase);
        Add(State.Attack);
        _fsm.Start();

        _fsm.Update();

        Assert.Equal(expected, Name(_fsm.CurrentFsmState));
        // One exit line proves that the replaced request was dropped and not carried out first.
        Assert.Single(_log, line => line.StartsWith("< "));
    }

    [Fact]
    public void An_event_callback_may_refuse_or_redirect_a_change()
    {
        _fsm.GlobalTransitions.Add(Event.Lost, State.Chase);
        // The callback receives the result that the transitions give and its answer replaces it.
        // None cancels the global change for Lost, and a new result gives Near a target that no
        // transition supplies.
        Add(State.Ready, onEvent: (_, evt, result) => evt switch
        {
            Event.Lost => FsmEventResult<State>.None,
            Event.Near => new(State.Attack),
            _ => result,
        });
        Add(State.Attack);
        _fsm.Start();

        _fsm.Event(Event.Lost);
        Assert.Equal(State.Ready, _fsm.CurrentFsmState!.State);
        _fsm.Event(Event.Near);
        Assert.Equal(State.Attack, _fsm.CurrentFsmState!.State);
    }

    [Fact]
    public void A_machine_stopped_by_its_event_callback_stays_stopped_whatever_the_callback_answers()
    {
        Add(State.Ready, onEvent: (s, _, _) =>
        {
            s.Fsm.Stop();
            return new(State.Chase);
        });
        Add(State.Chase);
        _fsm.Start();

        _fsm.Event(Event.Found);

        Assert.False(_fsm.IsPlaying);
        // Stop takes effect and the answer Chase is discarded, so the exit to nothing is the last
        // line logged.
        Assert.Equal("< Ready to -", _log[^1]);
    }

    [Fact]
    public void Misuse_is_refused_and_leaves_the_machine_as_it_was()
    {
        // Both calls come before any state is added: first an event to a stopped machine, then a
        // Start without its first state.
        Refused("정지된 Fsm에 전환을 시도할 수 없습니다.", () => _fsm.Event(Event.Found));
        Refused("Ready 상태와 일치하는 FsmState가 없습니다.", _fsm.Start);

        // The exit callback reads this variable at each call, so the test can swap the behaviour
        // after the state is built.
        Action<FsmState<State, Event>> insideExit = _ => { };
        var ready = Add(
            State.Ready,
            update: s => s.Fsm.Update(),
            exit: s => insideExit(s),
            onEvent: (s, evt, result) =>
            {
                // Sending an event from within the event callback is refused, unlike from update,
                // where it waits.
                if (evt is Event.Near)
                    s.Fsm.Event(Event.Near);
                return result;
            },
            transitions: new() { [Event.Found] = State.Missing });
        _fsm.Start();

        Refused("실행 중인 Fsm의 Start 메서드를 호출할 수 없습니다.", _fsm.Start);
        Refused("UpdateCurrentFsmState 호출 중에 다시 호출할 수 없습니다.", _fsm.Update);
        Refused("Event 호출 중에 Fsm에 전환을 시도할 수 없습니다.", () => _fsm.Event(Event.Near));
        Refused("Missing 상태가 존재하지 않습니다.", () => _fsm.Event(Event.Found));
        insideExit = s => s.Fsm.Stop();
        Refused("Exit 호출 중에 Stop을 호출할 수 없습니다.", _fsm.Stop);
        insideExit = s => s.Fsm.Event(Event.Lost);
        Refused("Exit 호출 중에 Fsm에 전환을 시도할 수 없습니다.", _fsm.Stop);
        // Each failed Stop left the machine running in Ready, which is why the next one could be
        // tried.
        Assert.Same(ready, _fsm.CurrentFsmState);

        insideExit = _ => { };
        // Adding the state to a second machine takes it away from the first. This comes last
        // because the first can no longer even stop.
        new Fsm<State, Event>(State.Ready).Add(ready);
        Refused("CurrentFsmState.Fsm 값이 실행 중인 Fsm 인스턴스가 아닙니다.", _fsm.Stop);
    }

    [Fact]
    public void A_second_transition_for_one_event_is_refused()
    {
        // Both entries have the same target, so the repeated event alone is the offence. A
        // dictionary could not hold such a pair, hence the array.
        KeyValuePair<Event, State>[] twice = [new(Event.Found, State.Chase), new(Event.Found, State.Chase)];

        Assert.Throws<ArgumentException>(() => new FsmState<State, Event>(State.Ready, transitions: twice));
    }

    /// <summary>
    /// Assert.Throws wants exactly this exception type, not a derived one, and the whole message
    /// must match.
    /// </summary>
    private static void Refused(string message, Action action) =>
        Assert.Equal(message, Assert.Throws<InvalidOperationException>(action).Message);

    private static string Name(IFsmState<State, Event>? state) => state?.State.ToString() ?? "-";

    /// <summary>
    /// Builds a state, registers it and returns it. The log line is written before the supplied
    /// callback, so it is there even when that callback throws.
    /// </summary>
    private FsmState<State, Event> Add(
        State key,
        Action<FsmState<State, Event>>? enter = null,
        Action<FsmState<State, Event>>? update = null,
        Action<FsmState<State, Event>>? exit = null,
        Func<FsmState<State, Event>, Event, FsmEventResult<State>, FsmEventResult<State>>? onEvent = null,
        Dictionary<Event, State>? transitions = null,
        State? finished = null)
    {
        var state = new FsmState<State, Event>(
            key,
            (prev, s) =>
            {
                _log.Add($"> {key} from {Name(prev)}");
                enter?.Invoke(s);
            },
            s =>
            {
                _log.Add($"{key}");
                update?.Invoke(s);
            },
            (s, next) =>
            {
                _log.Add($"< {key} to {Name(next)}");
                exit?.Invoke(s);
            },
            onEvent,
            transitions,
            finished);
        _fsm.Add(state);
        return state;
    }
}
