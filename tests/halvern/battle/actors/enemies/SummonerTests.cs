/*
 * Follows MiddleSummoner enemies from deployment through the five seconds before a wind-up to the
 * magazine of minions that leaves when it ends. The tests find the minions through All and tell
 * whose they are by Spawner or by their number. Several deploy a summoner again after removing it,
 * since the stage reuses the object and state of the former life could leak into the next.
 */
using System.Linq;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Enemies;
using Xunit;
using static Halvern.Battle.Actors.Enemies.MiddleSummoner;

namespace Tests;

public sealed class SummonerTests : EnemyTest
{
    [Theory]
    [InlineData("Cre_Summoner", 0.95f, new[] { 120, 180, -120 })]
    [InlineData("Fle_Summoner", 0.9f, new[] { 0, 0 })]
    public void After_its_warning_a_magazine_leaves_in_its_pattern(string id, float warning, int[] headings)
    {
        Start(id);
        var summoner = Deploy<MiddleSummoner>(id, 700);
        Assert.Equal(5, Battle.PlayUntil(() => summoner.WindUp.IsRunning), tolerance: 0.1f);
        Assert.Equal(warning, Battle.PlayUntil(() => !summoner.WindUp.IsRunning), tolerance: 0.1f);

        Battle.Play(0.3f);
        // Compares in order of launch, each direction to within 2 degrees. The headings are
        // relative to the summoner's own, so 180 is straight behind it.
        Assert.Equal(
            headings.Select(heading => Maths.Direction(summoner.Transform.Heading + heading)),
            All(summoner.Data.MinionId).Select(egg => Maths.Normalize(egg.GetPhysicsBody.Velocity)),
            (wanted, thrown) => Maths.Angle(wanted, thrown) < 2);
    }

    [Fact]
    public void It_summons_at_its_own_level_and_counts_the_living_minions_of_this_life_only()
    {
        Start("Cre_Summoner");
        Battle.Stage.MissionLevel = 2;
        var summoner = Deploy<MiddleSummoner>("Cre_Summoner", 700);
        Battle.Play(18);
        // Two magazines of three have left in 18 seconds, each minion at the mission's level.
        Assert.Equal([2, 2, 2, 2, 2, 2], All("Cre_Interceptor").Select(minion => minion.Level));

        Kill(All("Cre_Interceptor").First());
        Battle.Play(5);
        // The kill left five, and it made room for another magazine of three.
        Assert.Equal(8, All("Cre_Interceptor").Count());

        Battle.Stage.DespawnImmediate(summoner);
        Assert.Same(summoner, Deploy<MiddleSummoner>("Cre_Summoner", 700));
        Battle.Play(7);
        // The eight minions of the former life are still there but must not count against the new
        // one, which adds its own three.
        Assert.Equal(11, All("Cre_Interceptor").Count());
    }

    [Theory]
    [InlineData("Cre_Summoner", "stun")]
    [InlineData("Fle_Summoner", "stun")]
    [InlineData("Fle_Summoner", "shipwreck")]
    public void A_magazine_that_is_being_prepared_is_called_off(string id, string by)
    {
        Start(id);
        var summoner = Deploy<MiddleSummoner>(id, 700);
        Battle.PlayUntil(() => summoner.WindUp.Progress > 0.5f);
        if (by == "stun")
            Stun(summoner);
        else
            Kill(Battle.Ship);

        Assert.False(summoner.WindUp.IsRunning);
        // Far longer than the rest of the warning, so a magazine that had not been called off
        // would be out by now.
        Battle.Play(7.5f);
        Assert.Single(Battle.Enemies);
    }

    [Fact]
    public void One_that_outlived_its_target_still_wakes_from_stuns_in_its_next_life()
    {
        Start("Cre_Summoner");
        var summoner = Deploy<MiddleSummoner>("Cre_Summoner", 700);
        // Losing the target comes first, to see whether it leaves something in the reused object
        // that keeps the next life from waking.
        summoner.Require<Target>().RemoveTarget(sendMessage: true);
        Battle.Stage.DespawnImmediate(summoner);

        Stun(Deploy<MiddleSummoner>("Cre_Summoner", 700));
        Battle.PlayUntil(() => All("Cre_Interceptor").Any(), limit: 10);
    }

    [Fact]
    public void The_dasher_sprays_past_a_ship_that_comes_near_and_gives_its_turret_back_whole()
    {
        Start("Cre_Summoner_Dash");
        var summoner = Deploy<MiddleSummoner>("Cre_Summoner_Dash", 290);
        // Stopped, so that it is still near the ship when its five seconds are over.
        summoner.GetPhysicsBody.Velocity = default;
        var turret = summoner.Require<TurretManagement>().Turrets[1]!;
        var spores = 0;
        turret.TurretProjectileLauncher.OnBursted.AddListener(_ => spores++);

        Assert.Equal(5, Battle.PlayUntil(() => summoner.CurrentState == State.Escape), tolerance: 0.1f);
        Assert.Equal(0, spores);
        Assert.Equal(3, Battle.PlayUntil(() => summoner.CurrentState != State.Escape), tolerance: 0.1f);
        Assert.Equal(6, spores);

        // Removed right after its escape, when the turret it sprayed with must be switched on
        // again for the next life.
        Battle.Stage.DespawnImmediate(summoner);
        Assert.True(turret.Enabled);
    }

    [Fact]
    public void Each_kind_repairs_as_its_row_says_and_one_of_no_kind_does_nothing()
    {
        Start("Cre_Summoner", "Fle_Summoner");
        Tune<MiddleSummoner>("Cre_Summoner", kind => kind._summonType = SummonType.None);
        // The first one deployed after Tune gets no kind, the second keeps the one from its row.
        var (barren, creature) = (Deploy<MiddleSummoner>("Cre_Summoner", 3000), Deploy<MiddleSummoner>("Cre_Summoner", 3000));
        var shield = Deploy<MiddleSummoner>("Fle_Summoner", 3000).Require<SkillSystem>();
        Hurt(barren, 0.7f);
        Hurt(creature, 0.7f);
        shield.ApplyDamageToEnergyShield(1e6f, 1);

        Battle.Play(4.1f);
        // From 0.3 the creature has regained a tenth in 4.1 seconds, and the shield has come back
        // from empty to a tenth.
        Assert.Equal(0.4f, creature.GetHealth.HitPoint / creature.GetHealth.MaxHitPoint, tolerance: 0.001f);
        Assert.Equal(0.1f, shield.NormalizedShieldPoint, tolerance: 0.001f);

        Battle.Play(5);
        // After 9.1 seconds, more than a wait and a warning take, the one of no kind has neither
        // healed nor summoned.
        Assert.Equal(0.3f, barren.GetHealth.HitPoint / barren.GetHealth.MaxHitPoint, tolerance: 0.001f);
        Assert.DoesNotContain(Battle.Enemies, enemy => enemy.Spawner == barren);
    }
}
