/*
 * Times five building blocks of the framework: state machines, messages, processes, easing and
 * random numbers. Each method sets up its objects first and passes Print a small action, so the
 * setup stays out of the measurement. Print repeats the action in a batch, reports the batch
 * through Measure and returns its milliseconds, which Draws needs for its ratios.
 */
using System;
using Halvern;
using Tarn;
using Tarn.Processing;

namespace Bench;

/// <summary>What every frame of a battle runs through the framework: none of it may leave garbage.</summary>
internal static class FlowBench
{
    private const int Count = 10_000;

    public static void Run()
    {
        StateMachines();
        Messages();
        Processes();
        Easing();
        Draws();
    }

    private enum State
    {
        Idle,
        Firing,
    }

    private enum Event
    {
        Fire,
        Done,
    }

    private static void StateMachines()
    {
        var fsm = new Fsm<State, Event>(State.Idle);
        // Idle fires on its update and moves to Firing, which finishes on its own update and leads
        // back to Idle. The machine never settles, so updates keep causing changes.
        fsm.Add(new FsmState<State, Event>(
            State.Idle, onUpdate: state => state.Fsm.Event(Event.Fire), transitions: [new(Event.Fire, State.Firing)]));
        fsm.Add(new FsmState<State, Event>(State.Firing, onUpdate: state => state.Finish(), finishedState: State.Idle));
        fsm.Start();
        Print("ticks of a state machine, each with a change", fsm.Update);
    }

    private static void Messages()
    {
        var ears = new Ear[8];
        var router = new MessageRouter<Hit>();
        // The ref variable lets the loop store each new Ear in the array while its Hear is being
        // registered.
        foreach (ref var ear in ears.AsSpan())
            router.AddListener((ear = new()).Hear);
        Print("messages routed to 8 listeners", () => router.Route(new(1)));
    }

    private static void Processes()
    {
        var manager = new Manager();
        for (var i = 0; i < 8; i++)
            manager.AddProcess(new Work(), i % 3);
        // Made once and added again on each run, so creating it is not part of the figure; the
        // static lambda captures nothing.
        var shot = new CallFunction(static () => { });
        Print("updates of 8 processes and a new one", () =>
        {
            manager.AddProcess(shot, 1);
            manager.Update(1);
        });
    }

    private static void Easing()
    {
        var t = 0f;
        // The result feeds the next call, so no call can be left out. From t = 0 the input is
        // 0.01, and the remainder keeps it below 1.01.
        Print("eased values", () => t = EasingFunctionType.QuadInOut.GetFunction()(t % 1 + 0.01f, 0, 1, 1));
    }

    private static void Draws()
    {
        var simple = new SimpleRandom(1);
        var system = new Random();
        // .NET uses a different, older algorithm when a seed is given, so the two kinds of Random
        // are timed apart.
        var seeded = new Random(1);
        var sum = 0;
        var own = Print("draws of SimpleRandom", () => sum += simple.Next(100));
        var theirs = Print("draws of System.Random", () => sum += system.Next(100));
        var theirsSeeded = Print("draws of System.Random with a seed", () => sum += seeded.Next(100));
        Console.WriteLine(FormattableString.Invariant(
            $"SimpleRandom takes {own / theirs:0.00} of the time of System.Random, {own / theirsSeeded:0.00} of one with a seed"));
    }

    private static double Print(string what, Action action)
    {
        // One action is too short to time by itself, so the timed unit is 10,000 of them in a row.
        var measured = Measure.Time(calls: 100, work: () =>
        {
            for (var i = 0; i < Count; i++)
                action();
        });
        Measure.Print($"{Count:N0} {what}", measured);
        return measured.Milliseconds;
    }

    /// <summary>
    /// A struct, so creating one for each message takes nothing from the heap by itself.
    /// </summary>
    private readonly record struct Hit(int Damage) : IMessage;

    private sealed class Ear
    {
        private int _damage;

        public void Hear(Hit hit) => _damage += hit.Damage;
    }

    private sealed class Manager : ProcessManagerBase<IProcess>;

    /// <summary>
    /// Does nothing on update, which leaves the manager's own cost as what is timed.
    /// </summary>
    private sealed class Work : Process
    {
        protected override bool OnUpdate(float deltaTime) => false;
    }
}
