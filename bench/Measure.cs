using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;

namespace Bench;

/// <summary>Times work by its best rounds, so that a busy machine disturbs little.</summary>
internal static class Measure
{
    /// <summary>The milliseconds for which all threads have worked so far. Windows counts those too coarsely: there it is the time that has passed.</summary>
    public static double Worked => (OperatingSystem.IsWindows() ? Stopwatch.GetElapsedTime(0) : Environment.CpuUsage.TotalTime).TotalMilliseconds;

    /// <summary>Milliseconds a call in the best of some rounds, and bytes allocated a call.</summary>
    public static (double Milliseconds, double Bytes) Time(Action work, int calls = 1, int rounds = 9)
    {
        for (var i = 0; i < 3; i++)
            work();

        var best = double.PositiveInfinity;
        var bytes = long.MaxValue;
        for (var round = 0; round < rounds; round++)
        {
            var watch = new Stopwatch();
            var before = GC.GetAllocatedBytesForCurrentThread();
            watch.Start();
            for (var i = 0; i < calls; i++)
                work();
            best = Math.Min(best, watch.Elapsed.TotalMilliseconds / calls);
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return (best, bytes / (double)calls);
    }

    public static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted[sorted.Length / 2];
    }

    public static void Print(string what, (double Milliseconds, double Bytes) measured, string more = "") =>
        Console.WriteLine(FormattableString.Invariant($"{what,-46} {measured.Milliseconds,9:0.000} ms {measured.Bytes,10:0} bytes  {more}"));
}
