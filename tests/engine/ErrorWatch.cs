using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Xunit;

namespace Tests;

/// <summary>
/// Hears the exceptions and assertions that the engine logs and goes on from. In the game each of them is a restart,
/// so whatever nobody has taken as expected fails the test when the watch ends.
/// </summary>
internal sealed class ErrorWatch : IDisposable
{
    private readonly List<LogEntry> _errors = [];

    /// <summary>Made before the engine starts, it also hears the application-load hooks.</summary>
    public ErrorWatch() => Loop.Resetting += Listen;

    /// <summary>Those since the last call; they count as expected.</summary>
    public LogEntry[] Take()
    {
        LogEntry[] taken = [.. _errors];
        _errors.Clear();
        return taken;
    }

    /// <summary>Fails at once if there are any.</summary>
    public void Check()
    {
        if (_errors.Count == 0)
            return;
        var errors = Take();
        var kinds = errors.DistinctBy(error => error.Text).Take(3);
        Assert.Fail($"{errors.Length} unexpected in the log:\n{string.Join("\n\n", kinds)}");
    }

    public void Dispose()
    {
        Loop.Resetting -= Listen;
        Check();
    }

    private void Listen() => Log.Written += entry =>
    {
        if (entry.Kind is LogKind.Exception or LogKind.Assertion)
            _errors.Add(entry);
    };
}
