/*
 * Plays finite processes back to back and keeps a clock for the whole. FiniteChain holds the
 * stepping loop; its subclasses supply the process at an index, its start time, the number of runs
 * and the total duration. Within one Update, Step advances the current process, MoveOn stops it
 * and raises Index, and the next one is started with the unused time. A chain is itself an
 * IFiniteProcess, so chains can nest, and Start hands repeatStart down to the first process.
 */
using System;
using System.Collections.Generic;

namespace Tarn.Processing;

/// <summary>A chain of processes of known duration: the time that one leaves over goes to the next.</summary>
public abstract class FiniteChain : ProcessChain<IFiniteProcess>, IFiniteProcess
{
    private protected FiniteChain()
    {
    }

    public abstract float Duration { get; }

    public float Elapsed { get; private set; }

    public float Normalized { get; private set; }

    public sealed override void Start() => Start(false);

    public void Start(bool repeatStart)
    {
        // Begin throws if the chain is running, so the clock of a running chain is not reset. It
        // returns false for an empty sequence, which is finished at once.
        var hasFirst = Begin();
        Elapsed = 0;
        Normalized = 0;
        if (hasFirst)
            Current.Start(repeatStart);
    }

    public sealed override void Update(float deltaTime)
    {
        this.ThrowIfStopped();
        // With durations 1 and 2 and the first at 0.75, Update(0.5) uses 0.25 to end the first and
        // gives 0.25 to the second; Elapsed becomes 1 + 0.25 = 1.25.
        var before = Current.Elapsed;
        while (Step(deltaTime))
        {
            Elapsed = GetStartTime(Index + 1);
            // Counts runs instead of dividing times: the last run gives exactly 1, even if
            // Duration is 0, where 0 / 0 would be NaN.
            Normalized = (float)((Index + 1) / Length);
            var left = MathF.Max(deltaTime - (Current.Elapsed - before), 0);
            if (!MoveOn())
                return;
            Current.Start(true);

            // An endless repeat of a process that takes no time would never return.
            if (left == deltaTime && double.IsInfinity(Length))
                return;
            deltaTime = left;
            before = 0;
        }

        // The step may have stopped the process or the chain; the clock then keeps its last
        // values.
        if (!IsRunning)
            return;
        Elapsed = GetStartTime(Index) + Current.Elapsed;
        Normalized = Elapsed / Duration;
    }

    /// <summary>The seconds from the start of the chain to that of one of its processes.</summary>
    private protected abstract float GetStartTime(int index);
}

public sealed class FiniteSequence : FiniteChain
{
    private readonly List<IFiniteProcess> _processes;
    private readonly float[] _startTimes;

    /// <summary>
    /// Without the cast the call would resolve to this same constructor.
    /// </summary>
    public FiniteSequence(params IFiniteProcess[] processes)
        : this((IEnumerable<IFiniteProcess>)processes)
    {
    }

    public FiniteSequence(IEnumerable<IFiniteProcess> processes)
    {
        _processes = CopyIdle(processes);
        // Has one entry more than there are processes: durations 1 and 2 give 0, 1, 3. The last
        // entry is the total, and GetStartTime(Index + 1) stays in range for the last process.
        _startTimes = new float[_processes.Count + 1];
        for (var i = 0; i < _processes.Count; i++)
            _startTimes[i + 1] = _startTimes[i] + _processes[i].Duration;
        if (Duration < 0)
            throw new ArgumentException("Duration의 합이 0보다 작습니다.", nameof(processes));
    }

    public override float Duration => _startTimes[^1];

    private protected override double Length => _processes.Count;

    private protected override IFiniteProcess GetProcess(int index) => _processes[index];

    private protected override float GetStartTime(int index) => _startTimes[index];
}

public sealed class FiniteRepeat : FiniteChain
{
    private readonly IFiniteProcess _process;

    public FiniteRepeat(int repeatCount, IFiniteProcess process)
    {
        RepeatCount = CheckRepeatCount(repeatCount);
        ArgumentNullException.ThrowIfNull(process);
        _process = process;
        Duration = repeatCount * process.Duration;
    }

    public int RepeatCount { get; }

    public override float Duration { get; }

    private protected override double Length => RepeatCount;

    /// <summary>
    /// One instance serves all runs. This works because MoveOn stops it before it is started again.
    /// </summary>
    private protected override IFiniteProcess GetProcess(int index) => _process;

    private protected override float GetStartTime(int index) => index * _process.Duration;
}

/// <summary>Repeats until it is stopped; a process that takes no time runs once per update.</summary>
public sealed class FiniteRepeatInfinity : FiniteChain
{
    private readonly IFiniteProcess _process;

    public FiniteRepeatInfinity(IFiniteProcess process)
    {
        ArgumentNullException.ThrowIfNull(process);
        _process = process;
    }

    /// <summary>
    /// Dividing a finite Elapsed by this keeps Normalized at 0.
    /// </summary>
    public override float Duration => float.PositiveInfinity;

    private protected override double Length => double.PositiveInfinity;

    private protected override IFiniteProcess GetProcess(int index) => _process;

    private protected override float GetStartTime(int index) => index * _process.Duration;
}
