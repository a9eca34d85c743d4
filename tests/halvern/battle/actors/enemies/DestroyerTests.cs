/*
 * Tests two medium ships: the creature, which announces a beam and changes phase at half its hit
 * points, and the Flenarret gunship with its strafing variant. Each test starts a battle, deploys
 * one at a distance that calls for the behaviour in question, and plays until a state, a lane or
 * damage appears. Creature turrets are reached by base index through Launcher: base 4 fires the
 * fans of balls and base 5 the beam. Times are measured from the moment the previous wait ended.
 */
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Looks;
using Tarn.Collections;
using Xunit;
using Creature = Halvern.Battle.Actors.Enemies.CreatureMiddleDestoryer;
using Flenarret = Halvern.Battle.Actors.Enemies.FlenarretMiddleDestroyer;

namespace Tests;

public sealed class DestroyerTests : EnemyTest
{
    /// <summary>
    /// Searches the scene at each read, so it turns null as soon as no lane is left.
    /// </summary>
    private static WarningLane? Lane => Scenes.Find<WarningLane>();

    [Fact]
    public void The_beam_is_announced_by_a_lane_as_long_as_itself_which_a_stun_takes_away()
    {
        Start("Cre_Destroyer");
        var destroyer = Deploy<Creature>("Cre_Destroyer", 800);
        Battle.PlayUntil(() => destroyer.WindUp.Progress > 0.6f);
        Assert.Equal(800, Lane?.Reach);

        Stun(destroyer);
        Battle.Play();
        Assert.Null(Lane);

        Battle.PlayUntil(() => destroyer.WindUp.IsRunning);
        // The lane stands for the whole wind-up of 2.5 seconds without hurting anyone. The beam
        // must then hit within 0.4 seconds of its going.
        Assert.Equal(2.5f, Battle.PlayUntil(() => Lane is null), tolerance: 0.07f);
        Assert.Equal(0, DamageTaken);
        Battle.PlayUntil(() => DamageTaken > 0, limit: 0.4f);
    }

    [Fact]
    public void At_half_its_hit_points_it_ends_its_attack_and_changes_to_two_fans_of_three()
    {
        Start("Cre_Destroyer");
        var destroyer = Deploy<Creature>("Cre_Destroyer", 800);
        var balls = 0;
        // Counts single balls, so two fans of three make 6. Listening from the start is harmless
        // to that sum only if the first phase fires none from this base.
        Launcher(destroyer, 4).OnBursted.AddListener(_ => balls++);
        Battle.PlayUntil(() => destroyer.CurrentState == Creature.State.Attack);
        Hurt(destroyer, 0.5f);

        Assert.Equal(2, Battle.PlayUntil(() => destroyer.CurrentPhase == 2), tolerance: 0.1f);
        Battle.PlayUntil(() => destroyer.CurrentState == Creature.State.Attack);
        Battle.Play(3);
        Assert.Equal(6, balls);

        // Further damage after the change must not start another one, which 8 seconds would give
        // time to finish.
        Hurt(destroyer, 0.05f);
        Battle.Play(8);
        Assert.Equal(2, destroyer.CurrentPhase);
    }

    [Fact]
    public void The_timer_of_one_life_does_not_cut_the_beam_of_another()
    {
        Start("Cre_Destroyer");
        var first = Deploy<Creature>("Cre_Destroyer", 590);
        Battle.PlayUntil(() => first.CurrentState == Creature.State.Attack);
        var beam = Launcher(first, 5);
        Battle.Stage.DespawnImmediate(first);

        // The pool must return the same launcher, or the test would prove nothing. At 3000 the new
        // destroyer is too far off to work its beam itself, so the trigger set by hand could only
        // be released by the timer of the first life.
        Assert.Same(beam, Launcher(Deploy<Creature>("Cre_Destroyer", 3000), 5));
        beam.IsTriggered = true;
        Battle.Play(2.1f);
        Assert.True(beam.IsTriggered);
    }

    [Fact]
    public void It_bolts_from_a_ship_that_is_too_near()
    {
        Start("Cre_Destroyer");
        var destroyer = Deploy<Creature>("Cre_Destroyer", 290);
        Battle.Play();
        Assert.Equal(Creature.State.Escape, destroyer.CurrentState);

        Battle.PlayUntil(() => destroyer.CurrentState != Creature.State.Escape);
        // Coming from 290, it does not stop at the edge of being too near but gains distance up to
        // about 750.
        Assert.Equal(750, DistanceOf(destroyer), tolerance: 25);
    }

    [Fact]
    public void Sub_beams_fire_only_while_it_approaches()
    {
        Start("Cre_Destroyer");
        const string Beam = "Cre_Destroyer_Beam";
        // Spawned directly instead of through Deploy, so that the flag is set before Init receives
        // the turrets. Bases 0 to 3 stay empty, 4 gets the volley and 5 to 9 the beam.
        var destroyer = Battle.Stage.Spawn<Creature>("Enemies/Cre_Destroyer", new(0, 700, 0), Quaternion.Identity);
        destroyer._isActiveSubBeam = true;
        destroyer.Init(
            new()
            {
                UniqueId = "Cre_Destroyer",
                TemplatePath = "",
                TurretIds = new ReadOnlyList<string>(["", "", "", "", "Cre_Destroyer_Volley", Beam, Beam, Beam, Beam, Beam]),
                SkillEffect_IDs = new ReadOnlyList<string>([]),
            },
            level: 0);

        Battle.PlayUntil(() => destroyer.CurrentState == Creature.State.AttackReady);
        Battle.Play(0.2f);
        Assert.True(DamageTaken > 0);
        // Damage so far stems from the approach. Refilling the hull resets DamageTaken, so the
        // next two seconds are judged alone.
        Mend();
        Battle.Play(2);
        Assert.Equal(0, DamageTaken);

        Battle.PlayUntil(() => destroyer.CurrentState == Creature.State.ApproachToTarget);
        // Nothing is asserted after this: removing the destroyer during its approach, when sub
        // beams fire, just has to pass without an exception.
        Battle.Stage.DespawnImmediate(destroyer);
    }

    [Fact]
    public void The_gunship_holds_its_range_and_breaks_away_when_hurt_from_near_but_not_twice_in_a_row()
    {
        Start("Fle_Destroyer");
        var gunship = Deploy<Flenarret>("Fle_Destroyer", 900);
        Battle.Play(8);
        // A hit from its usual range of 450 to 650 must leave it attacking, which shows that the
        // later escape depends on nearness.
        Hurt(gunship, 0.01f);
        Assert.Equal(Flenarret.State.Attack, gunship.CurrentState);
        Assert.InRange(DistanceOf(gunship), 450, 650);

        Assert.Equal(Flenarret.State.BreakAway, HurtFromNear());
        Assert.Equal(2.5f, Battle.PlayUntil(() => gunship.CurrentState != Flenarret.State.BreakAway), tolerance: 0.1f);
        Assert.NotEqual(Flenarret.State.BreakAway, HurtFromNear());

        Flenarret.State HurtFromNear()
        {
            // 440 lies just inside that range's lower end. The state is read without playing on,
            // so the reaction has to happen within the damage call.
            Put(gunship, new(0, 440));
            Hurt(gunship, 0.01f);
            return gunship.CurrentState;
        }
    }

    [Fact]
    public void The_strafer_curves_to_and_fro_with_its_nose_on_the_ship()
    {
        Start("Fle_Destroyer_Strafe");
        var strafer = Deploy<Flenarret>("Fle_Destroyer_Strafe", 700);
        Glide(3.5f);
        var way = Sideways();
        Assert.InRange(float.Abs(way), 150, 360);
        Assert.InRange(Maths.Angle(strafer.Transform.Up.AsVector2(), Battle.ShipPosition - PlaceOf(strafer)), 0, 8);

        Glide(6);
        // The product of two sideways speeds is negative only if their signs differ, so the
        // strafer has reversed its curve whichever side it began with.
        Assert.True(Sideways() * way < 0);

        // Without a jerk.
        void Glide(float seconds)
        {
            for (var until = Clock.Now + seconds; Clock.Now < until;)
            {
                var before = strafer.GetPhysicsBody.Velocity;
                Battle.Play();
                // Compares velocities one step apart, so a sudden turn fails even if speed and
                // direction look right at the end.
                Assert.InRange(Vector2.Distance(before, strafer.GetPhysicsBody.Velocity), 0, 40);
            }
        }

        float Sideways() => Vector2.Dot(strafer.GetPhysicsBody.Velocity, strafer.Transform.Right.AsVector2());
    }

    [Fact]
    public void A_broken_shield_comes_back_a_quarter_at_a_time()
    {
        Start("Fle_Destroyer");
        var shield = Deploy<Flenarret>("Fle_Destroyer", 3000).Require<SkillSystem>();
        shield.ApplyDamageToEnergyShield(1e6f, 1);

        Assert.Equal(5, Battle.PlayUntil(() => shield.NormalizedShieldPoint > 0), tolerance: 0.1f);
        Assert.Equal(0.25f, shield.NormalizedShieldPoint, tolerance: 0.001f);
    }

    private static ProjectileLauncher Launcher(Creature destroyer, int baseIndex) =>
        destroyer.Require<TurretManagement>().Turrets[baseIndex]!.TurretProjectileLauncher;
}
