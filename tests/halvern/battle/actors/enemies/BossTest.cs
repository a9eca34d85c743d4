/*
 * Gives boss tests one way to read, hurt and arm two families of bosses, CreatureLarge and
 * FlenarretLarge, which keep their phases separately. A test can fix the weapon of a phase with
 * Arm, bring on a change with HurtTo, wait for its end with AwaitChange and judge the shots
 * gathered by Watch with NarrowestGap. Arm writes to the table's shared instance, so its choice
 * outlives the call.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;

namespace Tests;

/// <summary>What the tests of Matriarchs and Tyrant share.</summary>
public abstract class BossTest : EnemyTest
{
    protected const string Young = "Cre_YoungMatriarch", Grown = "Cre_GrownMatriarch", Reef = "Cre_ReefMatriarch", Elder = "Cre_ElderMatriarch";
    protected const string Tyrant = "Fle_PrismTyrant";

    protected static float WidestShip => Resources.Load<Model>("Models/hull_dreadnought_6")!.Bounds.Size.X;

    /// <summary>
    /// Whatever is not a CreatureLarge is cast to FlenarretLarge, so any other enemy throws here,
    /// whereas IsChanging just answers false for it.
    /// </summary>
    protected static int PhaseOf(Enemy boss) => boss is CreatureLarge matriarch ? matriarch.CurrentPhase : ((FlenarretLarge)boss).CurrentPhase;

    protected static bool IsChanging(Enemy boss) => boss is CreatureLarge { IsChangingPhase: true } or FlenarretLarge { IsChangingPhase: true };

    protected static bool IsProtected(Enemy boss) =>
        boss.Require<SkillSystem>().HaveInstantImmune(SkillSystem.InstantImmuneType.Invincibility) || boss.Require<Stat>().PhysicalDefense.Current > 100_000;

    /// <summary>
    /// The share is what remains, not what is taken: with 800 of 1000 left, 0.25 deals 550. The
    /// boss must stand above that share, or the damage turns negative.
    /// </summary>
    protected static void HurtTo(Enemy boss, float share) => boss.GetHealth.ApplyDamage(boss.GetHealth.HitPoint - boss.GetHealth.MaxHitPoint * share);

    /// <summary>Collects every shot of its turrets from now on, with the base that it came from.</summary>
    protected static List<(int Base, ProjectileLauncher.Bursted Shot)> Watch(Enemy boss)
    {
        var shots = new List<(int, ProjectileLauncher.Bursted)>();
        // Empty bases are skipped but still counted, so Base stays the turret's index.
        foreach (var (index, turret) in boss.Require<TurretManagement>().Turrets.Index())
            turret?.TurretProjectileLauncher.OnBursted.AddListener(shot => shots.Add((index, shot)));
        return shots;
    }

    /// <summary>Between neighbouring shots of one volley, when they are so far from their boss.</summary>
    protected static float NarrowestGap(IEnumerable<ProjectileLauncher.Bursted> volley, Vector2 boss, float range)
    {
        var places = volley.Select(Arrival).ToList();
        return places.Zip(places.Skip(1), Vector2.Distance).Min();

        // Walks along the shot's line in steps of one, up to 999, to the first point at the given
        // range. First throws if the line does not get there, and Min above needs at least two
        // shots.
        Vector2 Arrival(ProjectileLauncher.Bursted shot) => Enumerable.Range(0, 1000)
            .Select(way => shot.Position.AsVector2() + Maths.Direction(shot.Rotation) * way)
            .First(place => Vector2.Distance(place, boss) >= range);
    }

    /// <summary>Leaves a phase of the weapon table a single choice.</summary>
    protected static void Arm(string key, BossPhaseModifierData choice)
    {
        var phases = PhasesOf(BossPhaseModifierTable.Instance);
        var choices = phases[key] = phases.GetValueOrDefault(key, []);
        choices.Clear();
        choices.Add(choice);
    }

    protected static void Arm(string key, string weapon) => Arm(key, new BossPhaseModifierData(key, weapon, 100, 0, 0, 0));

    protected void AwaitChange(Enemy boss) => Battle.PlayUntil(() => !IsChanging(boss), limit: 5.2f);

    /// <summary>
    /// Reaches the table's private dictionary by reference, so the field name and type must match
    /// exactly.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_dict")]
    private static extern ref Dictionary<string, List<BossPhaseModifierData>> PhasesOf(BossPhaseModifierTable table);
}
