/*
 * Checks the strikes that hit without a flying projectile: lines, lanes, blasts and cones, along
 * with the effects they show. A test places targets round the middle of the range, queues an
 * action with Add and fills it with Set, and the next Tick or Play carries it out. Results are
 * read as hit points lost and as effects on show. Losses add up on a target, so later checks in a
 * test expect sums or compare with an earlier reading.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Xunit;
using Range = Tarn.Range;
using Turrets = Halvern.Battle.Actors.Turrets;

namespace Tests;

public sealed class StrikeTests : RangeTest
{
    [Fact]
    public void A_line_stops_at_the_first_shield_unless_it_penetrates_and_strikes_each_body_once()
    {
        // The shield of radius 50 round the target at 200 meets the line at 150, where the effect
        // must stand. The near target has two colliders in the way and still loses just 100 to the
        // penetrating line, which makes 200 after both.
        var (near, far, beside) = (Target(0, 200), Target(0, 400), Target(40, 300));
        Plate(near, "Shield", radius: 50, BattleTags.Shield);

        Add<Linecast>().Set(default, default, Hundred, At(0, 0), At(0, 500), penetration: false, Outlines, "Hit_Beam", null);
        Tick();
        Assert.Equal([100, 0], [Lost(near), Lost(far)]);
        Assert.Equal(new Vector3(At(0, 150), -330), Vector3.Round(Assert.Single(Showing("Hit_Shield")).Transform.Position));

        Add<Linecast>().Set(default, default, Hundred, At(0, 0), At(0, 500), penetration: true, Outlines, "Hit_Beam", null);
        Tick();
        Assert.Equal([200, 100, 0], [Lost(near), Lost(far), Lost(beside)]);
        Assert.Equal(-90, Assert.Single(Showing("Hit_Beam")).Transform.Heading, 0.01f);
    }

    [Fact]
    public void A_penetrating_line_reaches_the_last_of_a_long_row()
    {
        var row = Enumerable.Range(1, 70).Select(i => Target(0, 70 * i)).ToArray();
        Add<Linecast>().Set(default, default, Hundred, At(0, 0), At(0, 5000), penetration: true, Outlines, "", null);
        Tick();
        Assert.All(row, target => Assert.Equal(100, Lost(target)));
    }

    [Fact]
    public void A_lane_strikes_every_collider_in_it_and_only_a_shield_may_belong_to_nobody()
    {
        // A width of 80 reaches 40 to each side. The target at 65 is struck because its collider
        // reaches at least 25 towards the lane, while the one at -75 would need 35. The plated one
        // has two colliders in the lane and loses 100 for each, unlike a body struck by a line.
        var (plated, grazed, missed) = (Target(200, 0), Target(300, 65), Target(300, -75));
        Plate(plated, "Plate", radius: 10);
        var stray = new SceneObject("Stray", BattleLayers.EnemyUnit) { Tag = BattleTags.Shield, At = new(At(400, 0), 0), Components = [new Circle(5)] }.AddToScene();

        Add<Areacast>().Set(default, default, Hundred, At(0, 0), At(500, 0), width: 80, Outlines, "Hit_Beam", null);
        Tick();
        Assert.Equal([200, 100, 0], [Lost(plated), Lost(grazed), Lost(missed)]);
        Assert.Single(Showing("Hit_Shield"));

        // Without the shield tag the same collider has to lead to an actor, and as it has none, an
        // error is logged.
        stray.Tag = "";
        Add<Areacast>().Set(default, default, Hundred, At(0, 0), At(500, 0), width: 80, Outlines, "", null);
        Tick();
        Assert.Contains("Stray 오브젝트가 Actor 컴포넌트를 가지고 있지 않습니다.", Assert.Single(TakeErrors()).Text);
    }

    [Fact]
    public void A_blast_falls_off_only_inside_a_body()
    {
        // With a reach of 100 the blast strikes at 125 and misses at 135, so the body reaches 25
        // to 35 from its middle. From outside it does full damage. From 10 off the middle it loses
        // a fifth over a range of 0 to 100, and over 0 to 5 it bottoms out at 1. A falloff of 0,
        // or a range with equal ends, leaves the full 100.
        var target = Target(0, 0);
        (float Distance, Range Radius, float Falloff, float Damage)[] cases =
        [
            (125, new(20, 100), 1, 100),
            (135, new(20, 100), 1, 0),
            (10, new(0, 100), 1, 80),
            (10, new(0, 100), 0, 100),
            (10, new(0, 5), 1, 1),
            (10, new(20, 20), 1, 100),
            (10, new(5, 5), 0, 100),
        ];
        foreach (var (distance, radius, falloff, damage) in cases)
        {
            // The cases share one target, so each is measured from the loss before it.
            var before = Lost(target);
            Add<Explode>().Set(default, default, Hundred, At(distance, 0), radius, falloff, Bodies, null);
            Tick();
            Assert.Equal(damage, Lost(target) - before, 0.01f);
        }
        Assert.Throws<ArgumentOutOfRangeException>(() => new Explode().Set(default, default, Hundred, default, new Range(), -1, Bodies, null));
    }

    [Fact]
    public void A_cone_strikes_after_its_delay_each_time()
    {
        // The given direction is not the middle of the cone: the first target lies 45 degrees off
        // it, more than half of 60. The length of the direction, here 2, does not scale the reach.
        // The third target is about 322 away and is struck by its rim, the last about 345 away and
        // out of reach of 300.
        var (inside, onEdge, atTip, behind, tooFar) = (Target(100, 100), Target(200, -20), Target(280, 160), Target(-60, 0), Target(300, 170));
        for (var shot = 1; shot <= 2; shot++)
        {
            Add<Scatter>().Set(0.5f, default, default, Hundred, At(0, 0), new(2, 0), angle: 60, radius: 300, Bodies, null);
            Battle.Play(0.4f);
            Assert.Equal(100 * (shot - 1), Lost(inside));
            Battle.Play(0.2f);
            Assert.Equal([100 * shot, 100 * shot, 100 * shot, 0, 0], new[] { inside, onEdge, atTip, behind, tooFar }.Select(Lost));
        }
    }

    [Fact]
    public void Scatter_explosions_stand_one_in_each_slice_of_the_cone()
    {
        // The first part puts one explosion in each 30 degrees of 60, in the middle of its slice
        // at 15 and 45, and at the full radius of 200. The second asks for 500 degrees per
        // explosion and still gets one, at 30 and half the radius. The cone therefore opens to one
        // side of its direction.
        var group = new Turrets.ScatterExplosionGroup(
            0.2f, new(DegreePerExplosion: 30, SpreadRate: 0, new Range(1, 1), new Range(2, 2)), new(500, 0, new Range(0.5f, 0.5f), new Range(1, 1)));
        Add<ScatterExplosion>().Set(At(0, 0), Vector2.UnitY, angle: 60, radius: 200, 0.01f, "Expl_Scatter", group);
        Battle.Play(0.1f);
        Assert.Empty(Showing("Expl_Scatter"));
        Battle.Play(0.2f);

        var seen = from effect in Showing("Expl_Scatter")
                   let way = effect.Transform.Position.AsVector2() - Middle
                   select (Maths.Round(Maths.Heading(way)), Maths.Round(way.Length()), Maths.Round(effect.Transform.LocalScale.X));
        Assert.Equal([(15, 200, 4), (30, 100, 2), (45, 200, 4)], seen.Order());
    }

    [Fact]
    public void A_struck_hull_flashes_and_gives_way_but_its_actor_stays()
    {
        var target = Target(0, 200);
        var hull = target.SceneObject.FindBelow<ModelRenderer>()!;
        Strike();
        Assert.Equal((0.8f, new Vector3(0, 5, 0)), (hull.Flash, hull.Transform.LocalPosition));
        // A second hit during the flash does not start it afresh at 0.8.
        Strike();
        Assert.InRange(hull.Flash, 0.1f, 0.7f);
        Assert.Equal(new Vector3(At(0, 200), 0), target.Transform.Position);
        Battle.Play(0.3f);
        Assert.Equal((0, Vector3.Zero), (hull.Flash, hull.Transform.LocalPosition));

        // One hit point is left, so this strike kills. The despawn comes in the middle of the
        // flash and must put the hull back at once, while a separate, larger model shows the
        // afterimage.
        target.Require<Health>().Set(1, 1);
        Strike();
        Stage.DespawnImmediate(target);
        Assert.Equal((0, Vector3.Zero), (hull.Flash, hull.Transform.LocalPosition));
        var afterimage = Assert.Single(Playing<ModelRenderer>(), model => model is { Flash: 1, Enabled: true });
        Assert.Equal((hull.Model, new Vector3(1.25f)), (afterimage.Model, afterimage.Transform.Scale));
        Battle.Play(0.1f);
        Assert.False(afterimage.Enabled);

        void Strike()
        {
            Add<Linecast>().Set(default, default, Hundred, At(0, 0), At(0, 500), penetration: false, Outlines, "", null);
            Tick();
        }
    }

    /// <summary>
    /// Returns the queued action unfilled, so Set has to follow before the battle moves on.
    /// </summary>
    private static T Add<T>() where T : class, IAction, new() => Stage.AddAction<T>(null, ActorActionStage.Hitscan);
}
