/*
 * Plays Interceptor enemies through their pass at the ship, from alignment through wind-up and
 * burst to breaking away, and through their start as summoned eggs. The tests read CurrentState,
 * WindUp and IsEgg while the battle runs, and count shots by listening to OnBursted of the
 * launcher. PlayUntil gives back the seconds it took, so one call both moves the battle on to an
 * event and measures the wait.
 */
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Enemies;
using Xunit;
using static Halvern.Battle.Actors.Enemies.Interceptor;

namespace Tests;

public sealed class InterceptorTests : EnemyTest
{
    [Theory]
    [InlineData("Cre_Interceptor", 0.3f, 4)]
    [InlineData("Fle_PrismHerald", 0.8f, 8)]
    public void A_pass_is_a_warning_one_burst_and_a_turn_away(string id, float warning, int burst)
    {
        Start(id);
        var enemy = Deploy<Interceptor>(id, 1200);
        var shots = 0;
        enemy.Require<ProjectileLauncher>().OnBursted.AddListener(_ => shots++);

        Battle.PlayUntil(() => enemy.WindUp.IsRunning);
        // The clock starts with the wind-up, so the wait for the first shot is the length of the
        // warning, 0.3 or 0.8 seconds.
        Assert.Equal(warning, Battle.PlayUntil(() => shots > 0), tolerance: 0.05f);
        Assert.False(enemy.WindUp.IsRunning);

        Battle.PlayUntil(() => enemy.CurrentState == State.BreakAway);
        Assert.Equal(burst, shots);
        Assert.InRange(Battle.PlayUntil(() => enemy.CurrentState == State.SightAlignment), 1, 4.1f);
        Battle.PlayUntil(() => shots == 2 * burst);
    }

    [Fact]
    public void It_leads_a_ship_that_crosses_its_way()
    {
        var battle = Battle.Start(new() { Enemies = ["Cre_Interceptor"] });
        battle.Play(3);
        var enemy = (Interceptor)battle.Deploy("Cre_Interceptor", new(520, 250));
        battle.PlayUntil(() => enemy.CurrentState == State.BreakAway);
        battle.Play(1);

        Assert.True(battle.Hull.HitPoint < battle.Hull.MaxHitPoint);
    }

    [Fact]
    public void The_Herald_fires_its_whole_volley_at_a_ship_that_comes_towards_it()
    {
        var battle = Battle.Start(new() { Enemies = ["Fle_PrismHerald"] });
        battle.Play(3);
        var herald = (Interceptor)battle.Deploy("Fle_PrismHerald", new(0, 900));
        var shotsAtShip = 0;
        // A shot counts if the ship lies in the half plane ahead of the nose; one fired after
        // flying past gives a negative product and adds 0.
        herald.Require<ProjectileLauncher>().OnBursted.AddListener(_ =>
            shotsAtShip += Vector2.Dot(herald.Transform.Up.AsVector2(), battle.ShipPosition - PlaceOf(herald)) > 0 ? 1 : 0);
        battle.PlayUntil(() => herald.CurrentState == State.BreakAway);

        Assert.Equal(8, shotsAtShip);
    }

    [Theory]
    [InlineData("Cre_Interceptor", -1)]
    [InlineData("Fle_Interceptor", 1)]
    public void Summoned_it_is_thrown_out_and_hatches_when_it_has_slowed(string id, int ahead)
    {
        Start(id, "Cre_Summoner");
        var summoner = Battle.Deploy("Cre_Summoner", new(0, 1500));
        var egg = Summon<Interceptor>(id, summoner);
        // For unit vectors the product is the cosine of the angle between them: 1 is straight
        // ahead of the summoner, -1 straight behind, and the tolerance allows about 8 degrees.
        Assert.Equal(ahead, Vector2.Dot(Maths.Normalize(egg.GetPhysicsBody.Velocity), summoner.Transform.Up.AsVector2()), tolerance: 0.01f);

        Assert.InRange(Battle.PlayUntil(() => !egg.IsEgg), 0.3f, 1.2f);
        Assert.Equal(State.SightAlignment, egg.CurrentState);
    }

    [Fact]
    public void Hatching_at_once_sheds_the_drag_of_the_launch()
    {
        Start("Fle_Summoner");
        Tune<Interceptor>("Fle_Interceptor", kind => kind._isBreakEggOnSummon = true);
        var minion = Summon<Interceptor>("Fle_Interceptor", Battle.Deploy("Fle_Summoner", new(0, 3500)));
        Assert.False(minion.IsEgg);

        Battle.Play(4.5f);
        // Drag left over from the egg would hold the speed below its base value.
        Assert.Equal(minion.Require<Stat>().MovementSpeed.Base, minion.GetPhysicsBody.Velocity.Length(), tolerance: 10);
    }

    [Fact]
    public void As_a_boss_a_Creature_heals_and_a_Flenarret_rebuilds_its_shield()
    {
        Start("Cre_Interceptor", "Fle_PrismHerald");
        Tune<Interceptor>("Cre_Interceptor", kind => kind._isBoss = true);
        // The order counts: the first one deployed after Tune is expected to be the boss, the
        // second to be common.
        var (boss, common) = (Deploy<Interceptor>("Cre_Interceptor", 3000), Deploy<Interceptor>("Cre_Interceptor", 3000));
        var shield = Deploy<Interceptor>("Fle_PrismHerald", 3000).Require<SkillSystem>();
        Hurt(boss, 0.6f);
        Hurt(common, 0.6f);
        shield.ApplyDamageToEnergyShield(1e6f, 1);

        Battle.Play(6.1f);
        // Hurt left both at 0.4; within 6.1 seconds the boss has regained 0.3 and the common one
        // nothing, while the emptied shield is back at a tenth.
        Assert.Equal(0.7f, boss.GetHealth.HitPoint / boss.GetHealth.MaxHitPoint, tolerance: 0.001f);
        Assert.Equal(0.4f, common.GetHealth.HitPoint / common.GetHealth.MaxHitPoint, tolerance: 0.001f);
        Assert.Equal(0.1f, shield.NormalizedShieldPoint, tolerance: 0.001f);
    }
}
