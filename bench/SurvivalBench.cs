using System;
using System.Linq;
using Engine;
using Tests;
using Tests.Pilots;

namespace Bench;

/// <summary>
/// The careful pilot flies survival with each ship as it joins, after Normal and fully upgraded. Then it fights for a
/// while only, lets go of the mouse and flies straight on, which must not last.
/// </summary>
internal static class SurvivalBench
{
    /// <summary>Who can stay longer in one wave is paid for doing nothing.</summary>
    private const float LongestWave = 7 * 60;

    private const int Runs = 3;

    private static readonly (string Ship, int Tier, int Level, int Gear)[] Ships =
    [
        ("Standard", 2, 5, 1), ("Dreadnought", 3, 5, 2), ("Nautilus", 3, 5, 2),
        ("Standard", 4, 9, 6), ("Dreadnought", 4, 10, 6), ("Nautilus", 4, 9, 4),
        ("Standard", 6, 20, 10), ("Dreadnought", 6, 20, 10), ("Nautilus", 6, 20, 10),
    ];

    /// <summary>For how long it fights before it flies on.</summary>
    private static readonly float[] FightSeconds = [0, 15, 30, 60, 90, 120, 180, 300];

    /// <param name="args">The seed.</param>
    public static int Run(string[] args)
    {
        var seed = args is [var text] ? int.Parse(text) : 1;
        var (longest, errors) = (0f, 0);
        Console.WriteLine("ship        tier level gear  minutes of each run  longest wave when it flies on");
        foreach (var (ship, tier, level, gear) in Ships)
        {
            var plan = new BattlePlan { Ship = ship, Tier = tier, Level = level, GearLevel = gear };
            var runs = Enumerable.Range(seed, Runs).Select(seed => Fly(plan with { Seed = seed }, float.PositiveInfinity).Minutes).ToArray();
            var wave = FightSeconds.Max(seconds => Fly(plan with { Seed = seed }, seconds).LongestWave);
            longest = MathF.Max(longest, wave);
            Console.WriteLine(FormattableString.Invariant(
                $"{ship,-11} {tier,4} {level,5} {gear,4}  {string.Join(" ", runs.Select(minutes => FormattableString.Invariant($"{minutes,5:0.0}"))),-19}  {wave / 60:0.0}"));
        }
        Console.WriteLine(FormattableString.Invariant($"at most {longest / 60:0.0} minutes in one wave, {errors} errors"));
        return longest < LongestWave && errors == 0 ? 0 : 1;

        (float Minutes, float LongestWave) Fly(BattlePlan plan, float fightSeconds)
        {
            using var sitting = new Sitting(plan.Seed);
            Battle.Load(plan, "Survival");
            var battle = Battle.Join();
            var (began, longest) = (float.PositiveInfinity, 0f);
            battle.Survival.OnWaveStarted.AddListener(_ => (began, longest) = (Clock.Now, MathF.Max(longest, Clock.Now - began)));
            var flight = new CarefulPilot().Fly(battle, fightSeconds);
            while (battle.Stage.HUD.EnableInput && Clock.Now - began < LongestWave)
                battle.Play(1);
            errors += sitting.Errors;
            return (flight.Seconds / 60, MathF.Max(longest, Clock.Now - began));
        }
    }
}
