/*
 * Measures what a battle costs the game itself and turns it into an exit code. Run hands each plan
 * to Time, which has Record fly it several times through Fly and keeps the lowest time of each
 * frame; Figures derives the printed rows from the frames of play. Fly puts a measuring callback
 * into the shared Seat.Tick, and that callback calls Loop.Tick, so the game advances inside the
 * measurement. Where there is a display, Draw flies the typical plan once more with an Easel as
 * its graphics; its numbers are printed but do not touch the exit code.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle;
using Tests;
using Tests.Pilots;

namespace Bench;

/// <summary>The careful pilot flies a typical mission and the busiest one. Only the game's own time and garbage count.</summary>
internal static class BattleBench
{
    /// <summary>Every round is the same battle, so each frame counts with its best time.</summary>
    private const int Rounds = 5;

    /// <summary>
    /// Both limits are exclusive: an average of 1000 bytes a frame, or one frame with 100 batches,
    /// already makes Run return 1.
    /// </summary>
    private const int MostBytes = 1000;
    private const int MostBatches = 100;

    private static readonly BattlePlan Typical = new() { Mission = "Mission_16", Tier = 3, Level = 12, GearLevel = 3 };
    private static readonly BattlePlan Busiest = new() { Mission = "Mission_80", Tier = 6, Level = 20, GearLevel = int.MaxValue };

    private enum Phase
    {
        Loading,
        Play,

        /// <summary>Dialogues and windows.</summary>
        Rest,
    }

    /// <param name="args">The number of a mission to fly in place of the busiest.</param>
    public static int Run(string[] args)
    {
        var typical = Time(Typical);
        // A lone argument such as 42 swaps in Mission_42 and keeps the tier, level and gear of
        // Busiest. With no argument, or with several, Busiest flies unchanged.
        var busiest = Time(args is [var number] ? Busiest with { Mission = $"Mission_{number}" } : Busiest);
        Print($"{"",-34}{Typical.Mission,12}{busiest.Mission,12}");
        Row("minutes of play", figures => figures.Play.Length * Seat.FrameSeconds / 60);
        Row("loading at first, s", figures => figures.FirstLoading);
        Row("loading again, s", figures => figures.Loading);
        Row("median frame, ms", figures => figures.Median);
        Print($"  the worst frame, each with the best of its {Rounds} rounds:");
        Row("  ms", figures => figures.Worst);
        Row("  times the median", figures => figures.Worst / figures.Median);
        Row("bytes a frame", figures => figures.Bytes);
        Row("most batches", figures => figures.Batches);
        if (Easel.HasDisplay)
            Draw(Typical);
        else
            Print($"no display: nothing was drawn");

        // Either mission can break a limit, so the worse value of the two is judged.
        var (bytes, batches) = (Math.Max(typical.Bytes, busiest.Bytes), Math.Max(typical.Batches, busiest.Batches));
        Print($"typical {typical.Speed:0} x, busiest {busiest.Speed:0} x, {bytes:0} B a frame, {batches} batches");
        return bytes < MostBytes && batches < MostBatches ? 0 : 1;

        void Row(string what, Func<Figures, double> figure) => Print($"{what,-34}{figure(typical),12:0.##}{figure(busiest),12:0.##}");
    }

    /// <summary>
    /// A FormattableString keeps its holes unformatted until the invariant culture fills them, so
    /// decimals get a point whatever the machine's culture. A plain string does not convert to it,
    /// hence the dollar sign even on text without holes.
    /// </summary>
    private static void Print(FormattableString line) => Console.WriteLine(FormattableString.Invariant(line));

    private static Figures Time(BattlePlan plan)
    {
        var rounds = Enumerable.Range(0, Rounds).Select(_ => Record(plan)).ToArray();
        // Frames of different rounds are matched by index below, which makes sense only if each
        // round has equally many.
        if (rounds.Any(round => round.Count != rounds[0].Count))
            throw new InvalidOperationException($"{plan.Mission} went differently with the same seed.");

        // A frame that took 3, 2 and 2.5 ms in three rounds counts as 2 ms. Phase, bytes and
        // batches stay those of the first round.
        var best = rounds[0].Select((frame, i) => frame with { Milliseconds = rounds.Min(round => round[i].Milliseconds) }).ToArray();
        return new(plan.Mission, [.. best.Where(frame => frame.Phase == Phase.Play)], LoadingOf(rounds[0]), LoadingOf(best));

        // A frame that is done early still waits for its time.
        static double LoadingOf(IEnumerable<Frame> frames) =>
            frames.Where(frame => frame.Phase == Phase.Loading).Sum(frame => Math.Max(frame.Milliseconds / 1000, Seat.FrameSeconds));
    }

    private static List<Frame> Record(BattlePlan plan)
    {
        var (frames, counter) = (new List<Frame>(), new BatchCounter { IsWatched = true });
        Fly(plan, counter, (seconds, input) =>
        {
            // The phase is read before the tick, so the frame that ends the loading still counts
            // as loading. The closing readings are arguments of Add and thus taken before the list
            // can grow, which keeps its growth out of the bytes.
            var (phase, bytes, start) = (PhaseNow(), GC.GetAllocatedBytesForCurrentThread(), Measure.Worked);
            Loop.Tick(seconds, input);
            frames.Add(new(phase, Measure.Worked - start, GC.GetAllocatedBytesForCurrentThread() - bytes, counter.Most));
        });
        return frames;
    }

    private static void Draw(BattlePlan plan)
    {
        const int Every = 150;

        using var easel = new Easel();
        var played = 0;
        Fly(plan, easel, (seconds, input) =>
        {
            // Has to be set before the tick, as the easel is asked to draw during it. The counter
            // rises in play alone, because && stops at any other phase; play frames 150, 300 and
            // so on are drawn.
            easel.IsWatched = PhaseNow() == Phase.Play && ++played % Every == 0;
            Loop.Tick(seconds, input);
        });
        var (smooth, rough, clouds) = easel.Medians;
        Print($"drawn at 1280 x 720{(Easel.IsSoftware ? " by software" : "")} in up to {easel.MostBatches} batches, in ms of all cores together:");
        Print($"{"  the clouds alone",-34}{clouds,12:0.0}");
        Print($"{"  a typical frame",-34}{smooth,12:0.0}  {smooth / clouds:0.0} times the clouds");
        Print($"{"  the same with rough edges",-34}{rough,12:0.0}  {rough / clouds:0.0} times the clouds");
    }

    private static void Fly(BattlePlan plan, IGraphics graphics, Action<double, InputFrame> tick)
    {
        using var sitting = new Sitting(plan.Seed, graphics);
        // Seat.Tick is static, so it is set before the pilot starts and handed back to Loop.Tick
        // after the flight.
        Seat.Tick = tick;
        new CarefulPilot().Fly(Battle.Start(plan), limit: 600);
        Seat.Tick = Loop.Tick;
        if (sitting.Errors > 0)
            throw new InvalidOperationException($"{plan.Mission} had {sitting.Errors} errors.");
    }

    private static Phase PhaseNow() =>
        !StageManager.HasInstance || !StageManager.Instance.IsStarted ? Phase.Loading
        : StageManager.Instance.HUD.EnableInput && !TimeHelper.Instance.IsPaused ? Phase.Play
        : Phase.Rest;

    private readonly record struct Frame(Phase Phase, double Milliseconds, long Bytes, int Batches);

    /// <summary>Both times of loading are seconds up to the first frame of play; the first one includes compiling the code.</summary>
    private sealed record Figures(string Mission, Frame[] Play, double FirstLoading, double Loading)
    {
        /// <summary>
        /// Seconds of battle per second of work: with frames of 1/60 s, an average of 2 ms gives
        /// about 8.3. This and the other averages and maxima throw on an empty sequence, so Play
        /// needs at least one frame.
        /// </summary>
        public double Speed => 1000 * Seat.FrameSeconds / Play.Average(frame => frame.Milliseconds);

        public double Median => Measure.Median(Play.Select(frame => frame.Milliseconds));

        public double Worst => Play.Max(frame => frame.Milliseconds);

        public double Bytes => Play.Average(frame => frame.Bytes);

        public int Batches => Play.Max(frame => frame.Batches);
    }
}
