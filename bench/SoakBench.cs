using System;
using System.Diagnostics;
using System.Globalization;
using System.Linq;
using System.Text.RegularExpressions;
using Bench.Soak;
using Engine;
using Tests.Pilots;

namespace Bench;

/// <summary>Plays the whole game for hours while somebody meddles with it: nothing may fail, get stuck or pile up.</summary>
internal static class SoakBench
{
    private const int Processes = 4;

    /// <summary>A battle that is never let go of weighs 4 to 8.</summary>
    private const int MostMegabytes = 12;

    /// <param name="args">The hours, and a seed to play them in this process alone, as one of the shares does.</param>
    public static int Run(string[] args)
    {
        var hours = args is [var given, ..] ? double.Parse(given, CultureInfo.InvariantCulture) : 10;
        var outcome = args is [_, var seed] ? Play(hours, int.Parse(seed)) : PlayInShares(hours);
        Console.WriteLine(outcome);
        return outcome is { Errors: 0, Stuck: 0, Megabytes: <= MostMegabytes } ? 0 : 1;
    }

    private static Outcome Play(double hours, int seed)
    {
        var (dice, graphics) = (new Random(seed), new HeadlessGraphics());
        using var sitting = new Sitting(seed, graphics);
        using var meddler = new Meddler(dice, graphics);
        var veteran = new Veteran(sitting, meddler, dice);
        var (stuck, memory, warmMemory) = (0, 0L, 0L);

        // What the game keeps for good, it fetches during the first half.
        veteran.Returning += () =>
        {
            memory = MeasureMemory();
            if (meddler.Hours < hours / 2 || warmMemory == 0)
                warmMemory = memory;
        };

        while (meddler.Hours < hours)
        {
            try
            {
                veteran.PlayScene();
            }
            catch (TimeoutException trouble)
            {
                Console.Error.WriteLine($"Seed {seed}, after {meddler.Hours:0.000} h: {trouble.Message}");
                stuck++;
                sitting.Restart();
            }
        }

        Console.WriteLine($"seed {seed}: {veteran}");
        return new(meddler.Hours, sitting.Errors, stuck, (int)Math.Round((memory - warmMemory) / 1e6));
    }

    /// <summary>Without the pixels of pictures: no graphics card is here to take them, and their files bound them.</summary>
    private static long MeasureMemory()
    {
        foreach (var sprite in Resources.Kept<Sprite>())
            sprite.Texture.Pixels = null;
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    private static Outcome PlayInShares(double hours)
    {
        var shares = Enumerable.Range(1, Processes)
            .Select(seed => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["soak", FormattableString.Invariant($"{hours / Processes}"), $"{seed}"])
            {
                RedirectStandardOutput = true,
            })!)
            .ToList()
            .ConvertAll(Await);
        return new(shares.Sum(share => share.Hours), shares.Sum(share => share.Errors), shares.Sum(share => share.Stuck), shares.Max(share => share.Megabytes));
    }

    private static Outcome Await(Process share)
    {
        using (share)
        {
            var report = share.StandardOutput.ReadToEnd().TrimEnd();
            Console.WriteLine(report.ReplaceLineEndings("\n  "));
            return Outcome.Read(report.Split('\n')[^1]);
        }
    }

    private sealed record Outcome(double Hours, int Errors, int Stuck, int Megabytes)
    {
        /// <summary>A process that ends without its line has crashed: that is an error.</summary>
        public static Outcome Read(string line) => Regex.Match(line, @"^([\d.]+) h, (\d+) errors, (\d+) stuck, (-?\d+) MB") is { Success: true, Groups: var at }
            ? new(double.Parse(at[1].Value, CultureInfo.InvariantCulture), int.Parse(at[2].Value), int.Parse(at[3].Value), int.Parse(at[4].Value))
            : new(0, 1, 0, 0);

        public override string ToString() => FormattableString.Invariant($"{Hours:0.#} h, {Errors} errors, {Stuck} stuck, {Megabytes} MB more memory");
    }
}
