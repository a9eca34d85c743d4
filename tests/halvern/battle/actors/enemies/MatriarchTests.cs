/*
 * Tests the large Creature boss: how she picks a weapon row, prepares and fires it, changes phase,
 * backs off, takes stuns, summons and dies. Most tests put a known row into the phase table with
 * Arm, deploy her, and follow her states from WeaponSelecting through AttackPreParing to Attack
 * and back. Watch collects her shots in a list that goes on growing until a test clears it. Arm
 * has to come before she chooses, as a row armed later counts from her next choice on.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;
using Xunit;
using State = Halvern.Battle.Actors.Enemies.CreatureLarge.State;

namespace Tests;

public sealed class MatriarchTests : BossTest
{
    private const string Beam = "Cre_Large_Beam", Rings = "Cre_Large_CircularSpread_Turret", Balls = "Cre_Large_EnergyBall_Turret";

    /// <summary>
    /// The rates add up from row to row, and the first sum that reaches the roll wins. With 20 and
    /// 40 the sums are 20 and 60, so a roll of 60 takes row 1, while 61 is beyond both and falls
    /// back to row 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 30f, 70 }, 30, 0)]
    [InlineData(new[] { 30f, 70 }, 31, 1)]
    [InlineData(new[] { 20f, 40 }, 60, 1)]
    [InlineData(new[] { 20f, 40 }, 61, 0)]
    public void A_roll_picks_the_row_whose_rates_reach_it_or_else_the_first(float[] rates, int roll, int row)
    {
        var choices = rates.Select(rate => new BossPhaseModifierData("A1", Beam, rate, 0, 0, 0)).ToList();
        Assert.Same(choices[row], CreatureLarge.Pick(choices, roll));
    }

    [Theory]
    [InlineData(Young, "B", 4)]
    [InlineData(Grown, "BX", 4)]
    [InlineData(Reef, "A", 5)]
    [InlineData(Elder, "AX", 5)]
    public void She_fires_every_row_of_every_phase_whole_and_from_its_own_bases(string id, string variant, int phases)
    {
        Start(id);
        var boss = Deploy<CreatureLarge>(id, 490);
        var shots = Watch(boss);
        for (var phase = 1; phase <= phases; phase++)
        {
            // The rows are copied before the loop, because Arm is called inside it for the same
            // phase.
            foreach (var row in BossPhaseModifierTable.Instance.GetBossPhaseModifierDataDataList(variant + phase)!.ToList())
            {
                // The end of a stun makes her choose anew.
                Arm(row.Phase, row);
                Stun(boss);
                boss.Require<SkillSystem>().StopStun();
                // A beam pushes her back, so she is returned to the same distance before each
                // attack.
                Put(boss, new(0, 490));
                shots.Clear();
                // Both waits are needed: she may still be in WeaponSelecting from the last round,
                // and waiting for that alone would end before she has fired.
                Await(boss, State.Attack);
                Await(boss, State.WeaponSelecting);

                // For each weapon: the bases it fires from, the shots of one burst from the first
                // base, and the number of bursts. Rings gives 12 * 3 = 36 shots from base 2. The
                // last arm serves the energy balls, whose row may set its own burst count.
                var (bases, muzzles, bursts) = row.Weapon switch
                {
                    Beam => (new[] { 0, 1 }, 1, 20),
                    Rings => ([2], 12, 3),
                    "Cre_Large_CircularSpread_B_Turret" => ([4], 6, 8),
                    "Cre_Large_CircularSpread_C_Turret" => ([6], 18, 3),
                    "Cre_Large_CircularSpread_D_Turret" => ([7], 8, 5),
                    _ => ([3], 1, row.BurstCount > 0 ? row.BurstCount : 5),
                };
                // The A variants also fire from base 5 along with each weapon but the beam.
                int[] spores = variant[0] == 'A' && row.Weapon != Beam ? [5] : [];
                Assert.Equal(bases.Concat(spores).Order(), shots.Select(shot => shot.Base).Distinct().Order());
                // The beam may fit in one burst more, 20 or 21; the other weapons must match
                // exactly.
                Assert.InRange(shots.Count(shot => shot.Base == bases[0]), muzzles * bursts, muzzles * bursts + (row.Weapon == Beam ? 1 : 0));
            }
            // The share falls with each phase, 0.1, 0.05, 0.033 and so on, so there is always some
            // hull left to take and she survives each hit.
            HurtTo(boss, 0.1f / phase);
            AwaitChange(boss);
        }
    }

    [Theory]
    [InlineData(Beam, 2.8f, 2.8f)]
    [InlineData(Rings, 3.45f, 1.45f)]
    [InlineData(Balls, 3.3f, 1.3f)]
    public void Her_charge_is_seen_until_the_very_shot(string weapon, float preparation, float charge)
    {
        var boss = Preparing(Young, "B1", weapon);
        var shots = Watch(boss);
        // Counted from the start of the preparation: the beam's charge shows at once, those of the
        // other two weapons after 2 seconds.
        var unseen = Battle.PlayUntil(() => Scenes.Find<ChargeEffect>() is not null);
        Assert.Equal(charge, Battle.PlayUntil(() => Scenes.Find<ChargeEffect>() is null), tolerance: 0.07f);
        Assert.Equal(preparation - charge, unseen, tolerance: 0.07f);
        Battle.PlayUntil(() => shots.Count > 0, limit: 0.07f);
    }

    [Fact]
    public void Both_beams_are_announced_by_their_lanes_hit_the_ship_and_push_her_back()
    {
        var boss = Preparing(Elder, "AX1", Beam);
        Battle.Play(2);
        Assert.Equal([900, 900], Scenes.Current.Roots.SelectMany(root => root.FindAll<WarningLane>(onlyActive: true)).Select(lane => lane.Reach));
        var distance = DistanceOf(boss);
        Await(boss, State.WeaponSelecting);
        Assert.InRange(DistanceOf(boss) - distance, 80, 200);
        // Two beams with 19 to 21 hits of 8 to 9 damage each make 304 to 378.
        Assert.InRange(DamageTaken, 2 * 19 * 8, 2 * 21 * 9);
    }

    [Theory]
    [InlineData(Rings)]
    [InlineData("Cre_Large_CircularSpread_C_Turret")]
    [InlineData("Cre_Large_CircularSpread_D_Turret")]
    public void At_fighting_range_a_battleship_fits_between_two_shots_of_a_volley(string weapon)
    {
        var boss = Preparing(Grown, "BX1", weapon);
        var shots = Watch(boss);
        Battle.PlayUntil(() => shots.Count > 0);
        // The lower bound lets the widest ship through with 14 to spare; the upper one keeps the
        // volley from becoming too thin to matter.
        Assert.InRange(NarrowestGap(shots.Select(each => each.Shot), PlaceOf(boss), range: 500), WidestShip + 2 * 7, 300);
    }

    [Theory]
    [InlineData(Young, CreatureLarge.Type.TypeB, 500, 6, true)]
    [InlineData(Young, CreatureLarge.Type.TypeB, 520, 0, false)]
    [InlineData(Reef, CreatureLarge.Type.TypeA, 300, 6, false)]
    [InlineData(Young, CreatureLarge.Type.None, 300, 0, false)]
    public void Her_poison_bites_twice_a_second_after_two_seconds_of_warning_in_every_change(
        string id, CreatureLarge.Type type, float distance, int bites, bool slows)
    {
        Start(id);
        // These keys have no letter, so that the boss of type None finds a row to fight with too.
        foreach (var keyWithoutType in (string[])["1", "2", "3"])
            Arm(keyWithoutType, Rings);
        var boss = Deploy<CreatureLarge>(id, distance);
        boss._type = type;
        var hits = new List<float>();
        var isSlowed = false;
        Battle.Hull.OnHitPointChanged.AddListener(_ => hits.Add(Clock.Now));
        Battle.Ship.Skillsystem.OnEffectSkillStart.AddListener(_ => isSlowed = true);
        // With the turrets silent, each change of the hull's hit points comes from the poison.
        foreach (var turret in boss.Require<TurretManagement>().Turrets)
            turret?.TurretProjectileLauncher.DisableFire(0);

        // The two shares lie just below the thresholds 0.75 and 0.5, so each begins a change of
        // its own.
        foreach (var share in (float[])[0.7f, 0.45f])
        {
            hits.Clear();
            var start = Clock.Now;
            HurtTo(boss, share);
            AwaitChange(boss);
            // Of the five seconds of a change the first two are warning; two bites a second in the
            // other three make 6.
            Assert.Equal(bites, hits.Count);
            Assert.All(hits, time => Assert.InRange(time - start, 2, 5));
        }
        Assert.Equal(slows, isSlowed);
    }

    [Fact]
    public void One_without_a_type_fights_by_the_rows_without_a_letter_and_a_row_with_zeros_keeps_the_last_values()
    {
        Start(Grown);
        Arm("X1", new BossPhaseModifierData("X1", Balls, 100, BurstCount: 2, BurstInterval: 0.1f, SpreadAngle: 0));
        var boss = Deploy<CreatureLarge>(Grown, 490);
        boss._type = CreatureLarge.Type.None;
        var shots = Watch(boss);
        for (var attack = 1; attack <= 2; attack++)
        {
            Await(boss, State.Attack);
            // Armed during the attack, this row without values of its own is used from the second
            // round on. Her burst count must stay at 2 then, which makes 4 shots in all.
            Arm("X1", Balls);
            Await(boss, State.WeaponSelecting);
            Assert.Equal(2 * attack, shots.Count);
        }
    }

    [Fact]
    public void One_with_eggs_pulls_the_ship_for_as_long_as_she_changes()
    {
        Start(Reef);
        var boss = Deploy<CreatureLarge>(Reef, 900);
        HurtTo(boss, 0.7f);
        AwaitChange(boss);
        Battle.Play(0.5f);
        // A pull of 80 a second for 5 seconds brings 900 down to 500. Had it gone on for the half
        // second after the change, another 40 would break the tolerance of 10.
        Assert.Equal(900 - 5 * 80, DistanceOf(boss), tolerance: 10);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void She_backs_off_from_a_ship_that_comes_too_near_but_only_once_in_ten_seconds(bool cancels)
    {
        var boss = Preparing(Young, "B1", Balls);
        boss._attackCancelOnBackStep = cancels;
        var shots = Watch(boss);
        // The elements are evaluated in order, so these are five approaches in a row: she retreats
        // from the first, stays put at the second, and must retreat again from one of the last
        // three.
        float[] retreats = [Crowd(), Crowd(), Crowd(), Crowd(), Crowd()];

        Assert.InRange(retreats[0], 50, 200);
        Assert.Equal(0, retreats[1], tolerance: 1);
        Assert.Contains(retreats[2..], retreat => retreat > 50);
        // If backing off cancels the attack, not one shot may leave in all five approaches, even
        // in the second, where she does not move.
        Assert.Equal(cancels, shots.Count == 0);

        // Places her 250 from the ship with her nose towards it, and returns how far she has moved
        // off one second after her preparation ended.
        float Crowd()
        {
            Await(boss, State.AttackPreParing);
            Put(boss, -boss.Transform.Up.AsVector2() * 250);
            Battle.PlayUntil(() => boss.CurrentState != State.AttackPreParing);
            Battle.Play(1);
            return DistanceOf(boss) - 250;
        }
    }

    /// <summary>
    /// Rings shows its charge after 2 seconds, so 1 stuns her before it is seen and 2.5 while it
    /// is.
    /// </summary>
    [Theory]
    [InlineData(Beam, 1)]
    [InlineData(Rings, 1)]
    [InlineData(Rings, 2.5f)]
    public void A_stun_freezes_her_and_the_prepared_weapon_never_fires(string weapon, float after)
    {
        var boss = Preparing(Young, "B1", weapon);
        var shots = Watch(boss);
        Battle.Play(after);
        Stun(boss);
        Battle.Play();
        Assert.Null(Scenes.Find<ChargeEffect>());
        Assert.Equal(0, boss.Require<Animator>().Speed);

        Assert.Equal(3, Await(boss, State.WeaponSelecting), tolerance: 0.1f);
        Assert.Empty(shots);
        Battle.PlayUntil(() => shots.Count > 0, limit: 6);
    }

    /// <summary>
    /// A stun lasts 3 seconds and a change 5: begun after 1 second it ends within the change, begun
    /// after 4.5 it outlasts it.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4.5f)]
    public void A_stun_in_a_change_does_not_disturb_it_and_she_fights_on_whenever_it_ends(float after)
    {
        Start(Young);
        var boss = Deploy<CreatureLarge>(Young, 490);
        boss.GetPhysicsBody.Heading = 180;
        var shots = Watch(boss);
        HurtTo(boss, 0.7f);
        Battle.Play(after);
        Stun(boss);
        Assert.Equal(1, boss.Require<Animator>().Speed);
        Assert.Equal(5 - after, Battle.PlayUntil(() => !boss.IsChangingPhase), tolerance: 0.11f);
        Battle.PlayUntil(() => shots.Count > 0, limit: 9);
    }

    [Fact]
    public void She_drops_her_stones_at_once_and_bursts_for_four_seconds_in_every_life_whatever_happens_to_the_ship()
    {
        Start(Young);
        foreach (var isShipDying in (bool[])[false, true])
        {
            var boss = Deploy<CreatureLarge>(Young, 1500);
            // Counted anew in each life, as stones of the first may still lie about in the second.
            var stones = Battle.Stage.DeployedPowerstones.Count;
            Kill(boss);
            Battle.Play();
            Assert.True(Battle.Stage.DeployedPowerstones.Count > stones);
            if (isShipDying)
                Kill(Battle.Ship);
            Assert.Equal(State.Dying, boss.CurrentState);
            Assert.Equal(4, Battle.PlayUntil(() => IsGone(boss)), tolerance: 0.11f);
        }
    }

    [Fact]
    public void Her_minions_appear_far_around_the_ship_and_outlive_her()
    {
        Start(Young);
        var boss = Deploy<CreatureLarge>(Young, 600);
        boss.SummonMinion(3);
        var minions = All("Cre_Interceptor").ToList();
        Assert.Equal(3, minions.Count);
        // The distance is measured from the ship, and is 1000 although she herself is only 600
        // away.
        Assert.All(minions, minion => Assert.Equal((1000, boss), (MathF.Round(DistanceOf(minion)), minion.Spawner)));

        Kill(minions[0]);
        Kill(boss);
        Battle.PlayUntil(() => IsGone(boss));
        Kill(minions[1]);
        Battle.Play();
        // One minion died before her and one after; the third lives on without a spawner.
        Assert.Null(Assert.Single(Battle.Enemies).Spawner);
    }

    [Theory]
    [InlineData(CreatureLarge.Type.None, Beam, "BossPhaseModifier에 없는 Phase 입니다.")]
    [InlineData(CreatureLarge.Type.TypeB, "Fle_Cannon", "CreatureLrage에 없는 터렛입니다.")]
    public void A_phase_without_rows_or_a_row_without_a_weapon_is_an_error(CreatureLarge.Type type, string weapon, string error)
    {
        // Without a type she looks for a key without a letter, which the row armed as B1 does not
        // provide. With type B she finds the row, but has no such turret.
        Start(Young);
        Arm("B1", weapon);
        var boss = Deploy<CreatureLarge>(Young, 600);
        boss._type = type;
        Battle.Play();
        Assert.Contains(error, TakeErrors().First().ToString());
    }

    /// <summary>
    /// Returns at the moment her preparation begins, so the times that callers measure count from
    /// there. The heading turns her towards the ship beforehand.
    /// </summary>
    private CreatureLarge Preparing(string id, string key, string weapon)
    {
        Start(id);
        Arm(key, weapon);
        var boss = Deploy<CreatureLarge>(id, 490);
        boss.GetPhysicsBody.Heading = 180;
        Await(boss, State.AttackPreParing);
        return boss;
    }

    /// <summary>
    /// Returns the seconds waited, and 0 or nearly so if she is in that state already.
    /// </summary>
    private float Await(CreatureLarge boss, State state) => Battle.PlayUntil(() => boss.CurrentState == state, limit: 20);
}
