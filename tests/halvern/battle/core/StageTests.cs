/*
 * Checks the stage's rules on damage, deaths, queued actions, despawning, spawning and purchases
 * in a running battle. Most tests follow one path: put up a target, queue work through
 * CombatService or AddAction, play the battle so that the queue runs, and compare what is left.
 * Calls made directly on Health or DespawnImmediate take effect without that step. The later tests
 * press HUD buttons and use the cheats on the ship itself.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.ActorServices;
using Halvern.Battle.UI;
using Tarn.Processing;
using Xunit;
using Silence = Halvern.Battle.ActorActions.Silence;

namespace Tests;

public sealed class StageTests : BattleTest
{
    private readonly Battle _battle;

    /// <summary>
    /// The test framework builds a new instance for each case, so each gets a battle of its own.
    /// </summary>
    public StageTests() => _battle = Battle.Start(new() { Templates = [PracticeTarget.Path], Enemies = ["Cre_Interceptor"] });

    private StageManager Stage => _battle.Stage;

    /// <summary>
    /// The rows fit a reduction of defence / (defence + 1000), scaled by what penetration leaves.
    /// For the third: 3000 / 4000 is 0.75, halved to 0.375, so 100 becomes 62.5, and the 40 of the
    /// other kind is added whole. A hit of nothing still takes 1, and a critical multiplies 50 by
    /// 1.5.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 1000, 0, 0, 50)]
    [InlineData(100, 0, 1000, 1, 0, 100)]
    [InlineData(100, 40, 3000, 0.5f, 0, 102.5f)]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(100, 0, 1000, 0, 1, 75)]
    public void Defence_lessens_a_hit_of_its_own_kind(float own, float other, float defence, float penetration, float critical, float taken)
    {
        var shot = new StatCopy { Critical = critical, CriticalMultiple = 0.5f };
        // The same numbers are tried with the two kinds swapped, so neither defence can act on the
        // other's damage.
        var physical = Strike(StatAttributeType.PhysicalDefense, shot with { PhysicalDamage = own, OpticalDamage = other, PhysicalPenetration = penetration });
        var optical = Strike(StatAttributeType.OpticalDefense, shot with { OpticalDamage = own, PhysicalDamage = other, OpticalPenetration = penetration });
        // Damage is only queued so far; it is taken when the battle plays.
        Assert.Equal((1000, 1000), (physical.HitPoint, optical.HitPoint));

        _battle.Play();
        Assert.Equal(1000 - taken, physical.HitPoint, 0.01f);
        Assert.Equal(1000 - taken, optical.HitPoint, 0.01f);

        Health Strike(StatAttributeType defenceKind, StatCopy hit)
        {
            var target = Put();
            target.Stat.AddModifier(defenceKind, AttributeModifierType.Base, defence);
            CombatService.ApplyDamage(target, default, default, hit, default, null);
            return target.Health;
        }
    }

    /// <summary>
    /// The rate applies to the current hit points, not to the maximum of 1000: a tenth of 500 is
    /// 50. At 300 nothing is taken.
    /// </summary>
    [Theory]
    [InlineData(500, 450)]
    [InlineData(300, 300)]
    public void Damage_by_rate_spares_the_nearly_dead(float before, float after)
    {
        var target = Put(before);
        CombatService.ApplyHealthRateDamage(target, default, default, 0.1f, default, null);
        _battle.Play();
        Assert.Equal(after, target.Health.HitPoint);
    }

    [Fact]
    public void Two_deadly_hits_in_a_frame_are_one_death()
    {
        var (target, deaths) = (Put(5), 0);
        target.Health.OnDied.AddListener(_ => deaths++);
        CombatService.ApplyFixedDamage(target, default, default, 5, default, null);
        CombatService.ApplyFixedDamage(target, default, default, 5, default, null);
        _battle.Play();
        // Each hit alone would kill. The second finds the target dead, and a heal of the dead
        // gives 0.
        Assert.Equal((1, 0), (deaths, target.Health.ApplyHeal(10)));
    }

    [Fact]
    public void A_heal_takes_an_indestructible_hull_back_to_its_maximum()
    {
        var hull = Put(float.PositiveInfinity).Health;
        // ApplyHeal returns the change, here from infinity down to the maximum of 1000, which is
        // minus infinity.
        Assert.Equal((float.NegativeInfinity, 1000), (hull.ApplyHeal(10), hull.HitPoint));
    }

    [Fact]
    public void Actions_run_by_stage_and_end_with_their_owner()
    {
        var (target, done) = (Put(), new List<string>());
        // Added in the reverse of the expected order, so that the stage and not the time of adding
        // decides.
        Stage.AddAction<Deed>(null, ActorActionStage.Damage).Work = () => done.Add("damage");
        Stage.AddAction<Deed>(target, ActorActionStage.Damage).Work = () => done.Add("the target's");
        Stage.AddAction<Deed>(target, ActorActionStage.Spawn).Work = () =>
        {
            done.Add("spawn");
            Stage.AddAction<Deed>(null, ActorActionStage.Hitscan).Work = () => done.Add("hitscan");
            Stage.DespawnImmediate(target);
        };
        _battle.Play();
        // The hitscan action, added while the spawn stage ran, still gets its turn before damage.
        // The target's own damage action is dropped because its owner has gone.
        Assert.Equal(["spawn", "hitscan", "damage"], done);
    }

    [Fact]
    public void A_despawn_meets_one_life_only_and_takes_others_along_in_the_same_pass()
    {
        var (first, second, third) = (Put(), Put(), Put());
        var handle = Stage.ActorToHandle(first);
        // This queued despawn belongs to the first life. The immediate one ends that life, and the
        // next Put gets the same object back, which the stale request must leave alone.
        Stage.Despawn(first);
        Stage.DespawnImmediate(first);
        Stage.DespawnImmediate(first);
        Assert.Same(first, Put());

        // The third is asked to go while despawns are being carried out, and must still go in the
        // same pass. The broken listener beside it must not stop that.
        second.OnDespawned.AddListener(_ => Stage.Despawn(third));
        second.OnDespawned.AddListener(_ => throw new InvalidOperationException("broken"));
        Stage.Despawn(second);
        Stage.Despawn(second);
        _battle.Play();

        // One error although the second was despawned twice: its listeners are called once.
        Assert.Single(TakeErrors());
        // A handle names one life, so the old one finds nobody even though its object is in use
        // again.
        Assert.Null(Stage.HandleToActor(handle));
        Assert.Equal([true, false, false], new[] { first, second, third }.Select(target => Stage.ActorToHandle(target).IsValid));
    }

    [Theory]
    [InlineData(65, false, "4 2 1")]
    [InlineData(10, false, "1 1")]
    [InlineData(7, false, "3 3")]
    [InlineData(0, false, "")]
    [InlineData(999, true, "4")]
    public void A_drop_is_broken_into_stones(int amount, bool dropOne, string sizes)
    {
        Stage.AddAction<DropPowerStone>(null, ActorActionStage.Spawn).Set(new(0, 3000), 10, 20, amount, dropOne);
        _battle.Play();
        // The size is the last character of the path of the template each stone was made from.
        // With dropOne, even 999 yields a single stone.
        Assert.Equal(sizes, string.Join(' ', Stage.DeployedPowerstones.Select(stone => stone.SceneObject.Origin!.Path[^1])));
    }

    [Fact]
    public void Each_boost_ends_at_its_own_time()
    {
        var stat = Put().Stat;
        foreach (var rate in new[] { 1f, 2 })
        {
            Stage.AddAction<HyperBooster>(null, ActorActionStage.Spawn).Set(stat, duration: 2, rate, rate);
            // The first boost starts at 0 and ends at 2, the second runs from 1.2 to 3.2. At 2.4
            // only the rate of 2 is left, and at 3.4 none.
            _battle.Play(1.2f);
        }
        Assert.Equal(2, Rate());
        _battle.Play(1);
        Assert.Equal(0, Rate());

        float Rate() => stat.MovementAcceleration.GetModifierValue(AttributeModifierType.Rate);
    }

    [Fact]
    public void A_silence_holds_a_launcher_for_its_time()
    {
        _battle.Install(0, "Std_Vulcan");
        var launcher = _battle.Ship.SceneObject.FindBelow<ProjectileLauncher>()!;
        Stage.AddAction<Silence>(launcher.Owner, ActorActionStage.Spawn).Set(launcher, 2);
        _battle.Play();
        // PlayUntil returns the time it took, so the launcher must come free after about 2
        // seconds, neither at once nor never.
        Assert.Equal(2, _battle.PlayUntil(() => !launcher.IsDisableAttack), 0.1f);
    }

    [Fact]
    public void The_nearest_enemy_is_a_living_one()
    {
        Assert.Null(CombatService.FindNearestEnemy(default));
        Enemy[] enemies = [.. new[] { 900, 700, 800 }.Select(x => _battle.Deploy("Cre_Interceptor", new(x, 0)))];
        // Kills the nearest, at 700, so that the one at 800 has to be found instead.
        enemies[1].Require<Health>().ApplyDamage(1e9f);
        Assert.Same(enemies[2], CombatService.FindNearestEnemy(_battle.ShipPosition));

        var torpedo = Stage.SpawnProjectile("Projectiles/Fle_Torpedo", new(_battle.ShipPosition + new Vector2(500, 0), 0), Quaternion.Identity);
        // A torpedo of the other side at the ship's very position; it is nearer than the first but
        // must not count as an enemy.
        Stage.SpawnProjectile("Projectiles/Std_Torpedo", new(_battle.ShipPosition, 0), Quaternion.Identity);
        Assert.Same(torpedo, CombatService.FindNearestEnemy(_battle.ShipPosition));
        Stage.DespawnImmediate(torpedo);
        Assert.Empty(Stage.DeployedEnemyMissles);
    }

    [Fact]
    public void What_is_refused_leaves_nobody_behind()
    {
        Assert.Throws<ArgumentException>("templatePath", () => Stage.Spawn<Actor>("Enemies/Fle_Bomber"));
        Assert.Throws<KeyNotFoundException>(() => _battle.Deploy("Nobody", default));
        // The battle is already running, so a second set-up is refused.
        Assert.Throws<InvalidOperationException>(() => Stage.Init(Stage.Controller, ""));

        // The template exists but holds no Enemy, which shows only once its object is looked at;
        // the check below makes sure that object does not stay in play.
        var error = Assert.Throws<ArgumentException>(() => Stage.Spawn<Enemy>(PracticeTarget.Path));
        Assert.StartsWith($"{PracticeTarget.Path}는 Enemy 컴포넌트를", error.Message);
        Assert.Empty(Playing<PracticeTarget>());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(-1, 0)]
    public void A_purchase_needs_its_whole_price(int over, int bought)
    {
        var slot = _battle.Ship.EnhanceManagement.Slots[0];
        // Keeps the sum from before the press: at the exact price the purse ends at 0, one short
        // it stays untouched.
        var stones = _battle.Stones = slot.RequiredPowerStone + over;
        _battle.Press(BattleHUDButtonType.Enhance);
        Assert.Equal((bought, bought == 1 ? 0 : stones), (slot.Count, _battle.Stones));
    }

    [Fact]
    public void No_turret_window_opens_for_a_ship_that_dies_in_that_frame()
    {
        // The fatal damage is queued and the button pressed before the next frame, so both are
        // handled together. The window would pause the game, hence the check on IsPaused.
        CombatService.ApplyFixedDamage(_battle.Ship, default, default, 1e9f, default, null);
        _battle.Press(BattleHUDButtonType.TurretManagement);
        _battle.Play(1);
        Assert.Null(Stage.Battleship);
        Assert.False(TimeHelper.Instance.IsPaused);
    }

    [Fact]
    public void A_ship_that_dies_beneath_the_turret_window_buys_nothing_more()
    {
        _battle.Stones = 1000;
        _battle.Press(BattleHUDButtonType.TurretManagement);
        // Damage applied directly to the hull takes effect at once, without waiting for the queue
        // to run beneath the window.
        _battle.Hull.ApplyDamage(float.MaxValue);
        _battle.SkipToTurrets();
        Assert.DoesNotContain(_battle.TurretWindow.TurretButtons, card => card.Installable);
    }

    [Fact]
    public void Cheats_fill_the_purse_and_lend_a_hull_that_nothing_breaks()
    {
        // Operands are read from left to right, so this is the hull before the hit less what the
        // hit took.
        var left = _battle.Hull.HitPoint - _battle.Hull.ApplyDamage(100);
        DebugOptions.Current.IncreasePowerStone();
        DebugOptions.Current.ToggleInvincible();
        _battle.Hull.ApplyDamage(1e9f);
        // The second toggle ends the loan and must bring back the hull as it was, not a full or an
        // endless one.
        DebugOptions.Current.ToggleInvincible();
        DebugOptions.Current.ToggleDamageText();
        Assert.Equal((9_999_999, left, false), (_battle.Stones, _battle.Hull.HitPoint, DamageTextManager.Instance.Require<Canvas>().Enabled));
    }

    private static PracticeTarget Put(float hitPoints = 1000)
    {
        var target = PracticeTarget.At(new(0, 5000));
        target.Health.Set(hitPoints, 1000);
        return target;
    }

    /// <summary>
    /// An action that runs a test's own delegate once. AddAction returns it before it runs, which
    /// leaves time to set Work; without Work it would fail on its turn.
    /// </summary>
    private sealed class Deed : InstantProcess, IAction
    {
        public Actor? Owner { get; set; }

        public Action Work { get; set; } = null!;

        protected override void OnUpdate() => Work();
    }
}
