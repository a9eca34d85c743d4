using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Tests.Pilots;

namespace Bench;

/// <summary>The careful pilot plays a new profile through every mission; the idle one tries those of Normal before it.</summary>
internal static class CampaignBench
{
    private const int MostTries = 12;

    /// <summary>An idle ship may outrun a boss for ever; after so long the battle counts as lost.</summary>
    private const float IdleSeconds = 1200;

    /// <param name="args">"story" leaves the extra missions out; then the seed, the ship to fly from the chapter after it is earned, and how many missions to play.</param>
    public static int Run(string[] args)
    {
        var playsExtras = args is not ["story", ..];
        if (!playsExtras)
            args = args[1..];
        using var sitting = new Sitting(seed: args is [var seed, ..] ? int.Parse(seed) : 1);
        var career = new Career(sitting);
        career.Begin();
        var watches = Watch.All.Where(watch => playsExtras || !watch.IsExtra).Take(args is [_, _, var count] ? int.Parse(count) : int.MaxValue).ToArray();
        var (won, repeats, mostDefeats, idleTries, idleWins, idleBosses) = (0, 0, 0, 0, 0, 0);

        Console.WriteLine("mission tries minutes hull lull empty foes boss seen idle  ship          tier level   purse  bought");
        foreach (var watch in watches)
        {
            if (watch is { IsExtra: false, Index: 0 } && args is [_, var wanted, ..])
                career.ChangeTo(wanted);
            var idle = watch is { IsExtra: false, Difficulty: 0 } ? career.Lend(new IdlePilot(), watch, IdleSeconds) : null;
            idleTries += idle is null ? 0 : 1;
            if (idle is { IsWon: true })
                (idleWins, idleBosses) = (idleWins + 1, idleBosses + (watch.Data.HasBoss ? 1 : 0));
            var (ship, tier, level) = (Player.Battleship.UniqueId, Player.Battleship.UpgradeValue, Player.Battleship.Modules[0].UpgradeValue);
            var (flight, tries, battles, bought) = Win(career, watch, watches[Math.Max(won - 1, 0)]);
            repeats += battles - 1;
            mostDefeats = Math.Max(mostDefeats, flight.IsWon ? tries - 1 : tries);
            Console.WriteLine(FormattableString.Invariant(
                $"{watch.Data.UniqueId["Mission_".Length..],7} {tries,5} {flight.Seconds / 60,7:0.0} {flight.Hull,4:0%} {flight.LongestLull,4:0} {flight.Emptiness,5:0%} {flight.Foes,4:0.0} {flight.BossSeconds,4:#} {(flight.BossSeconds > 0 ? $"{flight.BossInView:0%}" : ""),4} {Verdict(idle),-5} {ship,-13} {tier,4} {level,5} {Player.Cash(CashType.OutGamePowerstone),7}  {Names(bought)}"));
            if (!flight.IsWon)
                break;
            won++;
        }

        Console.WriteLine(Career.IsComplete ? "nothing is left to buy" : "something is still left to buy");
        Console.WriteLine($"the idle pilot won {idleWins} of {idleTries}, {idleBosses} bosses");
        Console.WriteLine($"{won} of {watches.Length} won, {repeats} repeats, at most {mostDefeats} defeats in a row, {sitting.Errors} errors");
        return won == watches.Length && sitting.Errors == 0 ? 0 : 1;
    }

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Tries until it is won; from the second defeat on, an earlier mission pays for something new first.</summary>
    private static (Flight Last, int Tries, int Battles, List<UpgradeInfo> Bought) Win(Career career, Watch watch, Watch earlier)
    {
        var bought = new List<UpgradeInfo>();
        for (int tries = 1, battles = 1; ; tries++, battles++)
        {
            var flight = career.Fly(watch);
            bought.AddRange(career.Shop());
            if (flight.IsWon || tries == MostTries)
                return (flight, tries, battles, bought);
            if (tries < 2)
                continue;
            career.Fly(earlier);
            bought.AddRange(career.Shop());
            battles++;
        }
    }

    private static string Verdict(Flight? idle) => idle is null ? "" : idle.IsWon ? $"{idle.Hull:0%}" : idle.Hull > 0 ? "late" : "lost";

    private static string Names(List<UpgradeInfo> bought) =>
        string.Join(", ", bought.Distinct().Select(info => $"{info.UniqueId.Split('_')[^1]} {info.UpgradeValue}"));
}
