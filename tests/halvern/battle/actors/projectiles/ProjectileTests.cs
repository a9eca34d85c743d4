/*
 * Fires bullets, fields, status effects and beams on a test range and checks whom they hurt, how
 * long they last and what they leave behind. A test places targets, fires a table row by its id or
 * one made with Row, lets the clock run, then reads the damage with Lost and the visible effects
 * with Showing. The methods marked Template build small shots under Range/ paths, which Row names
 * like those of real projectiles. Several tests spawn from the pool a second time to show that a
 * new life starts fresh.
 */
using System;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Projectiles;
using Xunit;
using static Halvern.Battle.Actors.Projectiles.ProjectileStatusEffect;

namespace Tests;

public sealed class ProjectileTests : RangeTest
{
    private const string Tracer = "Projectiles/Vulcan_Tracer";

    [Fact]
    public void A_bullet_strikes_only_the_first_thing_that_it_touches()
    {
        // The twin lies 1 behind the first, so the bullet touches both at nearly the same moment,
        // and still one of them alone may lose the 100.
        var (first, twin, behind) = (Target(0, 200), Target(0, 201), Target(0, 300));
        var bullet = Fire("Laser_Bolt");
        Battle.PlayUntil(() => IsGone(bullet));
        Assert.Equal([100, 0, 0], [Lost(first), Lost(twin), Lost(behind)]);
        // The hit shows on the near side of the hull, short of the target's centre at 200.
        Assert.InRange(Assert.Single(Showing("Hit_Optical")).Transform.Position.Y, 165, 190);
    }

    /// <summary>
    /// The bubble shows a shield hit but lets the full 100 through, whereas the forward shield in
    /// the second case takes the hit and leaves the target whole.
    /// </summary>
    [Theory]
    [InlineData("Bubble", "Hit_Physical", 100, 1)]
    [InlineData("Fle_FowardShield(2)", "Hit_Physical", 0, 1)]
    [InlineData("Fle_FowardShield(2)", "", 100, 0)]
    public void Only_the_forward_shield_swallows_a_bullet(string shield, string hitFx, float damage, int shieldHits)
    {
        var target = Target(0, 200);
        Plate(target, shield, radius: 80, BattleTags.Shield);
        var bullet = Fire(Row(Tracer, speed: 1000, hitFx: hitFx));
        Battle.PlayUntil(() => IsGone(bullet));
        Assert.Equal((damage, shieldHits), (Lost(target), Showing("Hit_Shield").Count));
    }

    [Fact]
    public void A_bullet_lives_long_enough_to_cross_its_sight_and_fades_before_it_goes()
    {
        // Life is sight divided by speed, with a floor of one second: 200 / 100 gives 2, while 50
        // / 100 would give 0.5 and is raised to 1. A speed of 0 also ends after one second.
        foreach (var (speed, sight, seconds) in new[] { (100f, 200f, 2f), (100, 50, 1), (0, 500, 1) })
        {
            var (bullet, start) = (Fire(Row(Tracer, speed), stat: new() { SightRange = sight }), Clock.Now);
            var picture = bullet.SceneObject.FindAll<SpriteRenderer>()[^1];
            Tick();
            Assert.Equal(1, picture.Color.A);
            Battle.PlayUntil(() => IsGone(bullet));
            Assert.InRange(Clock.Now - start, seconds, seconds + 0.1f);
            Assert.InRange(picture.Color.A, 0, 0.25f);
        }
    }

    [Fact]
    public void A_field_pulses_from_an_entry_until_anything_leaves()
    {
        var (staying, leaving) = (Target(50, 0), Target(500, 0));
        var field = Fire(Row("Range/Field", lifeTime: 4));
        Battle.Play(1.2f);
        // Three pulses of 100 in the first 1.2 seconds.
        Assert.Equal(300, Lost(staying));
        Assert.Single(Showing("Effect_Negative"));

        // The second target's entry brings one pulse that hurts both. Once it leaves, the pulses
        // stop for the staying one too, which gets no further damage in the next 1.5 seconds
        // although it is still inside.
        leaving.Transform.Position = new(At(-50, 0), 0);
        Battle.Play(0.2f);
        leaving.Transform.Position = new(At(500, 0), 0);
        Battle.Play(1.5f);
        Assert.Equal([400, 100], [Lost(staying), Lost(leaving)]);

        // This brings the total to 4.2 seconds, just past the field's life of 4.
        Battle.Play(1.3f);
        Assert.True(IsGone(field));
        Assert.Empty(Showing("Effect_Negative"));
    }

    /// <summary>
    /// A quarter of the first value goes at each tick: 100 falls to 75, 50 and 25. Taking a quarter
    /// of what is left would give 56.25 after two ticks.
    /// </summary>
    [Fact]
    public void A_weakening_shot_loses_the_same_each_tick_and_begins_its_next_life_whole()
    {
        var row = Row("Range/Weakening", lifeTime: 1.7f);
        for (var life = 0; life < 2; life++)
        {
            var shot = Fire(row);
            Battle.Play(1.2f);
            Assert.Equal(50, shot.Stat.PhysicalDamage);
            // The shot has ended at 1.7 seconds, and its value stays at 25 because no tick runs on
            // after that. The second round would read less than 50 if the pooled shot kept it.
            Battle.Play(1.5f);
            Assert.Equal(25, shot.Stat.PhysicalDamage);
        }
    }

    [Fact]
    public void A_poisonous_shot_takes_one_point_a_tick_from_those_around_it()
    {
        // The two distances bracket the reach: the field's outer range is 100, and a hull extends
        // some way towards it from its centre.
        var (near, far) = (Target(120, 0), Target(140, 0));
        Fire(Row("Range/Poisonous", lifeTime: 1.2f));
        Battle.Play(2.5f);
        Assert.Equal([2, 0], [Lost(near), Lost(far)]);
        // An effect whose type was not set is refused as soon as the shot is fired.
        Assert.Throws<InvalidOperationException>(() => Fire(Row("Range/Undecided")));
    }

    [Theory]
    [InlineData(false, 170)]
    [InlineData(true, 400)]
    public void A_beam_follows_its_muzzle_and_ends_on_a_hull_unless_it_penetrates(bool penetration, float length)
    {
        Target(-200, 0);
        var muzzle = new SceneObject("Muzzle") { At = new(Middle, -20) }.AddToScene().Transform;
        var beam = Stage.Spawn<Laser>("Projectiles/Beam_Cannon");
        // Read before the burst, which tints the beam; the pooled beam must show this colour again
        // at the end.
        var usual = beam._spriteRenderer[0].Color;
        beam.Init(muzzle, penetration, Outlines);
        beam.Burst(400, isSetOneShootOneKillColor: true);
        // The muzzle turns after the burst, so the beam ends on the left only if it follows its
        // muzzle. It stops at 170, on the near edge of the hull at 200, or runs its full 400 when
        // it penetrates.
        muzzle.Heading = 90;
        Tick();
        Assert.True(Vector2.Distance(At(-length, 0), beam._endPoint.Position.AsVector2()) < 0.01f);
        Assert.Equal(length, beam._line.LocalPosition.Y + beam._line.LocalScale.Y, 0.01f);
        Assert.NotEqual(usual, beam._spriteRenderer[0].Color);

        Battle.Play(0.3f);
        Assert.Equal(0, beam._line.LocalScale.X);
        // The beam is taken away while it is widening, and its next life must begin with no width
        // and the usual colour.
        beam.Play(400);
        Stage.DespawnImmediate(beam);
        Assert.Same(beam, Stage.Spawn<Laser>("Projectiles/Beam_Cannon"));
        Tick();
        Assert.Equal((0, usual), (beam._line.LocalScale.X, beam._spriteRenderer[0].Color));
    }

    [Fact]
    public void The_test_beam_hurts_five_times_a_second_whoever_stays_in_it()
    {
        var target = Target(0, 0);
        new SceneObject("Beam", BattleLayers.FriendTracker) { At = new(Middle, 0), Components = [new TestBeam(), new Circle(50)] }.AddToScene();
        Battle.Play(1.15f);
        // The second that follows outside the beam must add nothing to the damage.
        target.Transform.Position = new(At(500, 0), 0);
        Battle.Play(1);
        Assert.Equal(1500, Lost(target));
    }

    [Fact]
    public void Shots_hits_and_explosions_allocate_nothing_once_warm()
    {
        Target(0, 200);
        ProjectileData[] rows = [.. Array.ConvertAll(["Vulcan_Tracer", "Plasma_Ball", "Std_Torpedo"], id => ProjectileTable.Instance.GetProjectileData(id)!)];
        // The first rounds fill the pools and let buffers grow, so the measured round can do
        // without new memory. Each volley runs for 120 steps of 1/30, four seconds, in which its
        // shots and effects can end and return to their pools.
        for (var round = 0; round < 4; round++)
            Volley();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Volley();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Volley()
        {
            foreach (var row in rows)
                Halvern.Battle.Actors.Turret.SpawnProjectile(row, new(Middle, 0), 0).Init(row, default, default, Hundred, null);
            EffectManager.Instance.Play("Expl_Flenarret_Middle", new(Middle, 0), Quaternion.Identity);
            Tick(120, 1.0 / 30);
        }
    }

    // On the trackers' layer it notices whole bodies.
    [Template("Range/Field")]
    private static SceneObject Field()
    {
        // The same circle serves as the field's model collider and as the collider of its body, so
        // both have to be given this one object.
        var area = new Circle(60);
        return new("Field", BattleLayers.FriendTracker) { Components = [new EffectField { _modelCollider = area }, new EffectManagement(), new Body(), area] };
    }

    [Template("Range/Weakening")]
    private static SceneObject Weakening() => Carrying(new() { _statusEffectType = StatusEffectType.ReduceDamagePerTic, _reduceDamageRate = 0.25f });

    [Template("Range/Poisonous")]
    private static SceneObject Poisonous() => Carrying(new() { _statusEffectType = StatusEffectType.PoisonField, _PosionFieldRange = new(50, 100) });

    [Template("Range/Undecided")]
    private static SceneObject Undecided() => Carrying(new());

    /// <summary>
    /// Wraps one status effect in an otherwise plain bullet, so that what a test measures comes
    /// from the effect.
    /// </summary>
    private static SceneObject Carrying(ProjectileStatusEffect effect) =>
        new("Shot", BattleLayers.FriendShot) { Components = [new Bullet(), effect, new Body(), new Circle(4)] };
}
