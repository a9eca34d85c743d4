/*
 * Drives bosses across their hit point thresholds and checks the change of phase that follows.
 * HurtTo brings the hull down to a share of its maximum, and PhaseOf, IsChanging and IsProtected
 * let the same test run on CreatureLarge and on the Tyrant. A change runs on timers for five
 * seconds, so several tests cut it short by death, removal or the loss of the ship, and look for
 * what it might leave behind.
 */
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Xunit;

namespace Tests;

/// <summary>What holds for the phases of both kinds of boss.</summary>
public sealed class PhasedBossTests : BossTest
{
    [Theory]
    [InlineData(Young, new[] { 0.75f, 0.5f, 0.25f })]
    [InlineData(Reef, new[] { 0.75f, 0.5f, 0.25f, 0.2f })]
    [InlineData(Tyrant, new[] { 0.8f, 0.6f, 0.4f, 0.2f })]
    public void Each_threshold_begins_a_protected_change_of_five_seconds_and_lights_more_of_the_boss(string id, float[] thresholds)
    {
        Start(id);
        var boss = Deploy<Enemy>(id, 1500);
        foreach (var threshold in thresholds)
        {
            var (phase, parts) = (PhaseOf(boss), boss.SceneObject.FindAll<ModelRenderer>(onlyActive: true).Count);
            // Stops just above the threshold, for example at 0.76, where nothing may happen yet;
            // 0.749 then begins the change.
            HurtTo(boss, threshold + 0.01f);
            Assert.False(IsProtected(boss));

            HurtTo(boss, threshold - 0.001f);
            Assert.Equal(5, Battle.PlayUntil(() => !IsProtected(boss)), tolerance: 0.11f);
            Assert.Equal(phase + 1, PhaseOf(boss));
            Assert.True(boss.SceneObject.FindAll<ModelRenderer>(onlyActive: true).Count > parts);
        }

        // Below the last threshold no further change begins, and by now the Reef deals one and a
        // half times its base damage.
        HurtTo(boss, 0.01f);
        Assert.False(IsChanging(boss));
        var damage = boss.Require<Stat>().PhysicalDamage;
        Assert.Equal(id == Reef ? 1.5f * damage.Base : damage.Base, damage.Current);
    }

    [Theory]
    [InlineData(Young)]
    [InlineData(Grown)]
    [InlineData(Reef)]
    [InlineData(Elder)]
    [InlineData(Tyrant)]
    public void A_blow_across_two_thresholds_leaves_the_second_change_to_the_first_hit_after_the_first(string id)
    {
        Start(id);
        var boss = Deploy<Enemy>(id, 1500);
        // 0.45 lies below both 0.75 and 0.5, and for the Tyrant below 0.8 and 0.6.
        HurtTo(boss, 0.45f);
        Battle.Play(1);
        // This hit falls within the change, so it must neither restart it nor begin the next one.
        Hurt(boss, 0.001f);
        AwaitChange(boss);
        Assert.Equal((2, false), (PhaseOf(boss), IsProtected(boss)));

        Hurt(boss, 0.001f);
        AwaitChange(boss);
        Assert.Equal((3, false), (PhaseOf(boss), IsProtected(boss)));
    }

    [Theory]
    [InlineData(Reef)]
    [InlineData(Tyrant)]
    public void Neither_the_killing_blow_nor_a_hit_after_the_ships_death_begins_a_change(string id)
    {
        Start(id);
        var (killed, idle) = (Deploy<Enemy>(id, 1500), Deploy<Enemy>(id, -1500));
        Kill(killed);
        Kill(Battle.Ship);
        HurtTo(idle, 0.5f);
        Battle.Play(6);
        Assert.Equal((1, 1), (PhaseOf(killed), PhaseOf(idle)));
    }

    [Theory]
    [InlineData(Reef, "dies")]
    [InlineData(Reef, "leaves")]
    [InlineData(Reef, "wins")]
    [InlineData(Tyrant, "dies")]
    [InlineData(Tyrant, "leaves")]
    [InlineData(Tyrant, "wins")]
    public void A_change_that_is_cut_short_leaves_nothing_behind(string id, string how)
    {
        Start(id);
        var boss = Deploy<Enemy>(id, 400);
        HurtTo(boss, 0.7f);
        Battle.Play(2.3f);
        // Watched from here on, so that shots fired earlier in the change do not count.
        var shots = Watch(boss);
        if (how == "leaves")
            Battle.Stage.DespawnImmediate(boss);
        else
            Kill(how == "dies" ? boss : Battle.Ship);

        Battle.Play(0.5f);
        Assert.Equal(Vector2.Zero, Battle.Ship.Force);
        Assert.False(IsProtected(boss));
        Assert.DoesNotContain(boss.SceneObject.FindAll<ParticleSystem>(onlyActive: true), system => system is { SceneObject.Name: "Field", IsPlaying: true });
        var place = PlaceOf(boss);
        Battle.Play(4);
        Assert.Empty(shots);
        Assert.InRange(Vector2.Distance(place, PlaceOf(boss)), 0, 100);
    }

    [Theory]
    [InlineData(Reef)]
    [InlineData(Tyrant)]
    public void The_timers_of_a_change_do_not_end_that_of_the_next_life(string id)
    {
        Start(id);
        var first = Deploy<Enemy>(id, 1500);
        HurtTo(first, 0.7f);
        // Two of the five seconds are left when the first life ends. A timer that survived would
        // end the second change after about 2 seconds instead of 5.
        Battle.Play(3);
        Battle.Stage.DespawnImmediate(first);

        var second = Deploy<Enemy>(id, 1500);
        // The stage hands out the same object again, and without that the test would prove nothing
        // about leftovers.
        Assert.Same(first, second);
        HurtTo(second, 0.7f);
        var shots = Watch(second);
        Assert.Equal(5, Battle.PlayUntil(() => !IsChanging(second)), tolerance: 0.11f);
        Assert.Equal(2, PhaseOf(second));
        // From base 8 the Reef must fire 8 or 9 shots in its change; for the Tyrant 9 is just an
        // upper limit.
        Assert.InRange(shots.Count(shot => shot.Base == 8), id == Reef ? 8 : 0, 9);
    }
}
