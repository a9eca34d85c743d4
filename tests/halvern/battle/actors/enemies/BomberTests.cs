/*
 * Tests the bombers that fly at the ship, light a fuse and explode, and how stuns, death, eggs and
 * lost targets change that course. Most tests call Start with the ids they need, deploy a bomber
 * at a distance that leads to the wanted state, and play until it is reached. Lit gives them a
 * bomber whose fuse has just begun, so the times measured afterwards count from there. DamageTaken
 * compares the ship's hit points with the full amount set by Start, which makes any hit visible.
 */
using System.Linq;
using System.Numerics;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;
using Xunit;
using static Halvern.Battle.Actors.Enemies.SuicideBomber;

namespace Tests;

public sealed class BomberTests : EnemyTest
{
    [Theory]
    [InlineData("Cre_Bomber_A")]
    [InlineData("Cre_Bomber_B")]
    [InlineData("Cre_Bomber_C")]
    [InlineData("Cre_Bomber_D")]
    [InlineData("Fle_Bomber")]
    public void It_dives_in_no_faster_than_an_eye_can_follow_and_its_boost_speeds_it_up(string id)
    {
        Start(id);
        var bomber = Deploy<SuicideBomber>(id, 1000);
        Assert.InRange(Speed(), 450, 650);

        Battle.PlayUntil(() => DistanceOf(bomber) < 540);
        // Taken before the boost but already close in, so that the comparison shows the boost's
        // own gain. Speed reads the velocity anew at each call.
        var before = Speed();
        Battle.PlayUntil(() => bomber.CurrentState == State.Boost);
        Assert.True(Speed() > before);

        float Speed() => bomber.GetPhysicsBody.Velocity.Length();
    }

    [Theory]
    [InlineData("Cre_Bomber_B", 2.5f, 160, 2.3f)]
    [InlineData("Cre_Bomber_C", 2.1f, 140, 1)]
    [InlineData("Cre_Bomber_D", 2.2f, 180, 2.5f)]
    [InlineData("Fle_Bomber", 2.1f, 150, 1)]
    public void It_shows_its_reach_for_as_long_as_its_fuse_burns_and_leaves_no_stones(string id, float fuse, float reach, float swelling)
    {
        Start(id);
        var bomber = Lit(id);
        Battle.Play();
        Assert.Equal(reach, bomber.SceneObject.FindBelow<WarningRing>()!.Reach);

        // Starts at the normal scale, so an expected swelling of 1 means that the bomber did not
        // grow beyond it.
        var size = 1f;
        // The left side is always true, since size begins at 1 and can only rise. It is there to
        // record the largest scale at each check, while IsGone alone decides when to stop.
        var burnt = Battle.PlayUntil(() => (size = float.Max(size, bomber.Transform.LocalScale.X)) > 0 && IsGone(bomber));
        Battle.Play();
        Assert.Equal(fuse, burnt, tolerance: 0.1f);
        Assert.Equal(swelling, size, tolerance: 0.1f);
        Assert.True(DamageTaken > 0);
        Assert.Empty(Battle.Stage.DeployedPowerstones);
    }

    [Fact]
    public void A_stun_does_not_put_out_a_lit_fuse_or_its_warning()
    {
        Start("Cre_Bomber_C");
        var bomber = Lit("Cre_Bomber_C");
        Assert.Equal(3000, bomber.Require<Stat>().PhysicalDefense.Current);
        Stun(bomber);

        Battle.Play(1);
        Assert.True(bomber.WindUp.IsRunning);
        // The fuse of this kind burns for 2.1 seconds and one has passed. The stun would last
        // three, so an explosion after 1.1 more shows that it caused no delay.
        Assert.Equal(1.1f, Battle.PlayUntil(() => IsGone(bomber)), tolerance: 0.07f);
    }

    [Fact]
    public void Stunned_while_it_swells_the_darter_calls_its_warning_off_and_begins_anew()
    {
        Start("Cre_Bomber_B");
        var bomber = Lit("Cre_Bomber_B");
        Stun(bomber);

        // Half a second before the stun ends the wind-up must still be off. It starts again within
        // the next second and then takes the full 2.5, with no credit for what had burnt before.
        Battle.Play(2.5f);
        Assert.False(bomber.WindUp.IsRunning);
        Battle.PlayUntil(() => bomber.WindUp.IsRunning, limit: 1);
        Assert.Equal(2.5f, Battle.PlayUntil(() => IsGone(bomber)), tolerance: 0.1f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Shot_down_it_hurts_only_if_it_is_made_to(bool isExplodeOnDied)
    {
        Start("Cre_Bomber_D");
        // Must come before Lit, because Tune changes the copy that the pool hands out next. A
        // bomber already deployed would keep its own value.
        Tune<SuicideBomber>("Cre_Bomber_D", kind => kind._isExplodeOnDied = isExplodeOnDied);
        Kill(Lit("Cre_Bomber_D"));

        // Shorter than the 2.2 seconds that this fuse burns, so damage in this span comes from the
        // death and not from the fuse running out.
        Battle.Play(1.5f);
        Assert.Equal(isExplodeOnDied, DamageTaken > 0);
    }

    [Theory]
    [InlineData("Cre_Bomber_A")]
    [InlineData("Fle_Bomber")]
    public void A_summoned_one_that_is_stunned_in_its_egg_hatches_afterwards_and_strikes(string id)
    {
        Start(id, "Cre_Summoner");
        var summoner = Battle.Deploy("Cre_Summoner", new(0, 900));
        var (stunned, free) = (Summon<SuicideBomber>(id, summoner), Summon<SuicideBomber>(id, summoner));
        Battle.Stage.Despawn(summoner);
        Stun(stunned);

        Battle.Play(2);
        Assert.Equal((true, false), (stunned.IsEgg, free.IsEgg));
        // With the other bomber removed, the damage awaited below can only come from the one that
        // was stunned.
        Battle.Stage.Despawn(free);
        Battle.PlayUntil(() => !stunned.IsEgg);
        // Puts it 150 behind the ship along its own heading, so that the ship lies straight ahead.
        Put(stunned, -150 * stunned.Transform.Up.AsVector2());
        Battle.PlayUntil(() => DamageTaken > 0);
    }

    [Fact]
    public void Small_enemies_turn_from_a_platform_that_goes_to_the_ship_or_to_nobody()
    {
        Start("Cre_Bomber_A", "Cre_Interceptor");
        var (bomber, interceptor) = (Deploy<SuicideBomber>("Cre_Bomber_A", 3000), Deploy<Interceptor>("Cre_Interceptor", 3000));
        Battle.Stage.LoadActor("SkillObjects/AMT");
        Battle.Play(0.2f);

        Battle.Stage.DespawnImmediate(AimBothAtAPlatform());
        // No time is played after the platform goes, so both must have turned to the ship during
        // the despawn itself.
        Assert.All(Battle.Enemies, enemy => Assert.Same(Battle.Ship, enemy.Require<Target>().Actor));

        var platform = AimBothAtAPlatform();
        // The ship dies while both still aim at the platform. When that goes as well nobody is
        // left to turn to, and they fall idle.
        Kill(Battle.Ship);
        Battle.Stage.DespawnImmediate(platform);
        Battle.Play(1);
        Assert.Equal((State.Idle, Interceptor.State.Idle), (bomber.CurrentState, interceptor.CurrentState));

        Actor AimBothAtAPlatform()
        {
            var platform = Battle.Stage.Spawn<AMT>("SkillObjects/AMT", new(500, 0, 0), Quaternion.Identity);
            Battle.Play(0.1f);
            Battle.Enemies.ToList().ForEach(enemy => enemy.Require<Target>().Set(platform));
            return platform;
        }
    }

    [Fact]
    public void When_the_ship_that_it_hunts_dies_it_takes_no_platform_instead()
    {
        Start("Cre_Bomber_A");
        var bomber = Deploy<SuicideBomber>("Cre_Bomber_A", 3000);
        Battle.Stage.LoadActor("SkillObjects/AMT");
        Battle.Play(0.2f);
        // Offers a living platform as an alternative, so that falling idle is a choice and not
        // merely a lack of targets.
        Battle.Stage.Spawn<AMT>("SkillObjects/AMT", new(0, 1000, 0), Quaternion.Identity);
        Battle.Play(0.1f);

        Kill(Battle.Ship);
        Battle.Play(0.1f);
        Assert.Equal(State.Idle, bomber.CurrentState);
    }

    [Fact]
    public void A_rooted_one_that_drifts_into_its_boost_keeps_a_finite_speed()
    {
        Start("Cre_Bomber_A");
        var bomber = Deploy<SuicideBomber>("Cre_Bomber_A", 600);
        bomber.Require<SkillSystem>().StartDisableMove(SkillEffectTable.Instance.GetSkillEffectData("Fle_Herald_Root")!);

        Battle.Play(1);
        Assert.Equal(State.Boost, bomber.CurrentState);
        // IsFinite rejects NaN as well as infinity. Normalising the velocity of something that
        // stands still, for example, would give NaN.
        Assert.True(float.IsFinite(bomber.GetPhysicsBody.Velocity.Length()));
    }

    /// <summary>
    /// Each case spoils one value and keeps the other usable, so the single error can be traced to
    /// it. The complaint must match the logged text letter for letter.
    /// </summary>
    [Theory]
    [InlineData(-1, 3000, "음수면 안됩니다")]
    [InlineData(1, 0, "ImprovedPhicalDefence")]
    public void A_template_that_cannot_work_is_reported_when_the_fuse_is_lit(float delay, float defence, string complaint)
    {
        Start("Cre_Bomber_C");
        Tune<SuicideBomber>("Cre_Bomber_C", kind => (kind._typeCExplodeDelay, kind._improvedPhysicalDefense) = (delay, defence));
        var bomber = Deploy<SuicideBomber>("Cre_Bomber_C", 300);

        Battle.PlayUntil(() => bomber.CurrentState == State.DelayExplode);
        Assert.Contains(complaint, Assert.Single(TakeErrors()).ToString());
    }

    /// <summary>So near that it reaches a ship that lies still.</summary>
    private SuicideBomber Lit(string id)
    {
        var bomber = Deploy<SuicideBomber>(id, 220);
        Battle.PlayUntil(() => bomber.WindUp.IsRunning);
        return bomber;
    }
}
