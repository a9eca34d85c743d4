using System;
using System.Collections.Generic;

namespace Tarn.Processing;

/// <summary>A chain of processes of unknown length. Each gets its first step in the update that ends the one before.</summary>
public abstract class OpenChain : ProcessChain<IProcess>
{
    private bool _isFresh;

    private protected OpenChain()
    {
    }

    public sealed override void Start()
    {
        if (Begin())
            Current.Start();
        _isFresh = true;
    }

    public sealed override void Update(float deltaTime)
    {
        this.ThrowIfStopped();
        while (Step(deltaTime) && MoveOn())
        {
            Current.Start();

            // An endless repeat of a process that ends in its first step would never return.
            if (_isFresh && double.IsInfinity(Length))
                return;
            _isFresh = true;
        }
        _isFresh = false;
    }
}

public sealed class Sequence : OpenChain
{
    private readonly List<IProcess> _processes;

    public Sequence(params IProcess[] processes)
        : this((IEnumerable<IProcess>)processes)
    {
    }

    public Sequence(IEnumerable<IProcess> processes) => _processes = CopyIdle(processes);

    private protected override double Length => _processes.Count;

    private protected override IProcess GetProcess(int index) => _processes[index];
}

public sealed class Repeat : OpenChain
{
    private readonly IProcess _process;

    public Repeat(int repeatCount, IProcess process)
    {
        RepeatCount = CheckRepeatCount(repeatCount);
        ArgumentNullException.ThrowIfNull(process);
        _process = process;
    }

    public int RepeatCount { get; }

    private protected override double Length => RepeatCount;

    private protected override IProcess GetProcess(int index) => _process;
}

/// <summary>Repeats until it is stopped; a process that ends in its first step runs once per update.</summary>
public sealed class RepeatInfinity : OpenChain
{
    private readonly IProcess _process;

    public RepeatInfinity(IProcess process)
    {
        ArgumentNullException.ThrowIfNull(process);
        _process = process;
    }

    private protected override double Length => double.PositiveInfinity;

    private protected override IProcess GetProcess(int index) => _process;
}
