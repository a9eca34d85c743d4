/*
 * Fires torpedoes on the test range and checks how they choose a target, steer, go off and return
 * to the pool. Make builds a torpedo from a flight kind and an exploder, and the Template methods
 * below register such pairs under Range/ paths for Row to name. Tests advance the clock to moments
 * just before and after a set time, then read speed, heading, damage or what is still playing.
 * Some despawn a torpedo in mid-flight, or fire the same row twice, because leftovers of one life
 * would show in the next.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Projectiles;
using Halvern.Battle.Actors.Projectiles.TorpedoDetonators;
using Halvern.Battle.Actors.Projectiles.TorpedoExploders;
using Halvern.Battle.Actors.Projectiles.Torpedos;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class TorpedoTests : RangeTest
{
    [Fact]
    public void A_torpedo_turns_to_the_nearest_living_target_and_its_blast_outlives_it()
    {
        // The dead one is closest, at 150, and must be passed over for the one at 300. The
        // neighbour stands about 76 from that one, inside its blast, and the last is out of the
        // way at 450.
        var (dead, nearest, neighbour, other) = (Target(-150, 0), Target(300, 0), Target(330, 70), Target(0, 450));
        dead.Require<Health>().ApplyDamage(1e6f);
        var torpedo = Fire("Std_Torpedo");
        Assert.Same(nearest, torpedo.Require<Target>().Actor);

        Battle.PlayUntil(() => IsGone(torpedo));
        Assert.Equal([100, 0], [Lost(neighbour), Lost(other)]);
        Assert.Single(Showing("Expl_Torpedo"));
        // The trail outlasts its torpedo: it stops giving off new smoke first and fades within the
        // next second.
        Assert.Equal(EffectState.WaitingStop, Assert.Single(Showing("Trail_Torpedo")).State);
        Battle.Play(1);
        Assert.Empty(Showing("Trail_Torpedo"));
    }

    [Fact]
    public void Without_a_target_it_flies_straight_past_other_torpedoes_until_it_finds_one()
    {
        // Two hostile torpedoes in the air together must neither steer at nor set off one another.
        var hostile = ProjectileTable.Instance.GetProjectileData("Fle_Torpedo")!;
        var (ours, theirs) = (Fire("Std_Torpedo"), Fire(hostile));
        Battle.Play(1.5f);
        Assert.Equal(new Vector2(0, 420), ours.Require<Body>().Velocity);
        Assert.False(IsGone(theirs));

        // A target that appears in mid-flight is still picked up, so the search goes on after
        // launch.
        var target = Target(300, 700);
        Battle.PlayUntil(() => IsGone(ours));
        Assert.Equal(100, Lost(target));
    }

    [Fact]
    public void An_enemy_torpedo_grows_tougher_with_the_level_and_can_be_shot_down()
    {
        // The level has to be set before the torpedo is fired, since its hit points are settled by
        // then.
        Stage.MissionLevel = 25;
        var torpedo = (Torpedo)Fire("Fle_Torpedo");
        Assert.Equal(120, torpedo.GetHealth.HitPoint, 0.01f);
        Battle.Play(0.5f);
        Fire("Vulcan_Tracer");
        Fire("Vulcan_Tracer");
        Battle.PlayUntil(() => IsGone(torpedo));
        Assert.Equal(2, Showing("Expl_Torpedo_Shot").Count);
        // Shot down, it shows another explosion than the one it would make on reaching a target.
        Assert.Empty(Showing("Expl_Fle_Torpedo_100"));
    }

    /// <summary>
    /// Measures templates without firing. The worst case is a sensor that touches the outline's
    /// farthest point from outside: with that point 80 from the body's centre, a sensor of 20 and a
    /// body circle of 30, the blast must span 80 + 20 - 30 = 70.
    /// </summary>
    [Theory]
    [InlineData("Std_Torpedo", "Enemies/")]
    [InlineData("Fle_Torpedo", "Battleships/")]
    public void A_blast_reaches_its_victim_from_wherever_it_was_set_off(string id, string victims)
    {
        var row = ProjectileTable.Instance.GetProjectileData(id)!;
        var sensor = Template.At(row.TemplatePath)!.Sample.FindBelow<TorpedoDetonator>()!.Require<Circle>();
        var gaps = from path in Template.Paths.Where(path => path.StartsWith(victims, StringComparison.Ordinal))
                   let victim = Template.At(path)!.Sample
                   from outline in victim.FindAll<Collider>()
                   where outline.SceneObject.Layer is BattleLayers.EnemyUnit or BattleLayers.FriendUnit
                   let body = victim.Require<Circle>()
                   select (path, outline.SceneObject.Name, Gap: Farthest(outline, body.Bounds.Center) + sensor.Radius - body.Radius);
        // A check over an empty list would pass, so a wrong path prefix has to fail here.
        Assert.NotEmpty(gaps);
        // Only the upper limit counts; a negative gap means that the torpedo goes off inside the
        // body circle.
        Assert.All(gaps, gap => Assert.InRange(gap.Gap, float.MinValue, row.ExplosionRadius.End));

        // A polygon is measured corner by corner in world space. Other outlines are taken as
        // round: distance to the centre plus half the width.
        static float Farthest(Collider outline, Vector3 from) => outline is Polygon polygon
            ? polygon.Points.ToArray().Max(point => Vector2.Distance(outline.Transform.PointToWorld(new(point, 0)).AsVector2(), from.AsVector2()))
            : Vector2.Distance(outline.Bounds.Center.AsVector2(), from.AsVector2()) + outline.Bounds.Extents.X;
    }

    [Fact]
    public void An_unguided_torpedo_speeds_up_straight_ahead_and_leaves_its_field_when_spent()
    {
        var beside = Target(100, 100);
        var torpedo = Fire(Row("Range/Unguided", speed: 100));
        Battle.Play(0.9f);
        // The speed has risen from 100 to 300 and x is still 0, although a target stands to the
        // right.
        Assert.Equal(new Vector2(0, 300), torpedo.Require<Body>().Velocity);
        Battle.PlayUntil(() => IsGone(torpedo));
        // The field named in the exploder is left behind as a bullet of its own.
        Assert.Equal("Plasma_Ball", Assert.Single(Playing<Bullet>()).Data.UniqueId);
        Assert.Equal(0, Lost(beside));
    }

    [Fact]
    public void Homing_starts_and_ends_by_its_times()
    {
        Target(-400, 0);
        var body = Fire(Row("Range/Late", speed: 50, lifeTime: 5)).Require<Body>();
        // Just before 0.5 seconds, when both homing and drive begin, it still flies straight at
        // its launch speed.
        Battle.Play(0.45f);
        Assert.Equal((0, new Vector2(0, 50)), (body.Heading, body.Velocity));
        Battle.Play(0.6f);
        // The target lies at a heading of 90. Homing lasts from 0.5 to 0.7 seconds, so the turn
        // has begun but breaks off on the way, and no spin may remain.
        Assert.InRange(body.Heading, 10, 60);
        Assert.Equal(0, body.AngularVelocity);
        // Homing that ends before it starts is refused at launch.
        Assert.Throws<InvalidOperationException>(() => Fire(Row("Range/Muddled")));
    }

    [Fact]
    public void A_mine_comes_to_rest_and_runs_at_what_comes_near_once_it_is_armed()
    {
        var target = Target(90, 40);
        var mine = Fire(Row("Range/Mine", speed: 100, lifeTime: 2.6f));
        Battle.Play(1.9f);
        // Almost at rest and still unturned although the target is close: it is not armed yet.
        Assert.InRange(mine.Require<Body>().Velocity.Length(), 0, 15);
        Assert.Equal(0, mine.Transform.Heading);
        Battle.PlayUntil(() => IsGone(mine));
        Assert.Equal(100, Lost(target));

        // With the target gone the second mine has nothing to run at, so it lasts its full 2.6
        // seconds.
        Stage.DespawnImmediate(target);
        var (lonely, start) = (Fire(Row("Range/Mine", speed: 100, lifeTime: 2.6f)), Clock.Now);
        Battle.PlayUntil(() => IsGone(lonely));
        Assert.InRange(Clock.Now - start, 2.6f, 2.7f);
    }

    [Theory]
    [InlineData("Range/Unguided")]
    [InlineData("Range/Late")]
    [InlineData("Range/Mine")]
    public void No_tween_and_no_timer_runs_on_into_the_next_life(string template)
    {
        // Loaded before the timers are counted, so that the count holds nothing of this torpedo.
        Loaded(template);
        var timers = TimerManager.Instance.Count;
        var torpedo = Fire(Row(template, speed: 100));
        var model = torpedo.SceneObject.Descendant("Model")!;
        Battle.Play(0.3f);
        // Shows that a tween is really under way when the torpedo is taken away; otherwise the
        // checks below would prove nothing.
        Assert.NotEqual(Quaternion.Identity, model.Transform.LocalRotation);

        Stage.DespawnImmediate(torpedo);
        Battle.Play(0.6f);
        Assert.Equal(Quaternion.Identity, model.Transform.LocalRotation);
        Assert.Equal(timers, TimerManager.Instance.Count);
    }

    /// <summary>
    /// The exploders differ in what they hand on. One leaves each part to find the nearest target,
    /// at 400; the other passes on the torpedo's own, although that is 3000 away.
    /// </summary>
    [Theory]
    [InlineData("Range/Cluster", false)]
    [InlineData("Range/HomingCluster", true)]
    public void A_cluster_is_fired_whole_in_every_life_before_its_torpedo_goes(string template, bool handsOnTarget)
    {
        var (nearer, chosen) = (Target(-400, 0), Target(0, 3000));
        for (var life = 0; life < 2; life++)
        {
            // It is spent in the middle of its burst.
            var torpedo = (Torpedo)Fire(Row(template, speed: 100, lifeTime: 0.4f, cluster: "Std_Torpedo"));
            // Replaces the target that the torpedo chose for itself at launch.
            torpedo.Require<Target>().Set(chosen);
            // The detonator's distance includes its limit: 20 sets it off, 21 does not.
            Assert.False(torpedo.Detonator.CheckDistance(At(0, 21), At(0, 0)));
            Assert.True(torpedo.Detonator.CheckDistance(At(0, 20), At(0, 0)));
            Battle.PlayUntil(() => IsGone(torpedo));

            var cluster = Playing<HomingTorpedo>();
            // All three parts are there although the life of 0.4 seconds ran out after the first
            // shot at 0.3, so the torpedo has to wait for its burst to end.
            Assert.Equal(Enumerable.Repeat(handsOnTarget ? chosen : nearer, 3), cluster.Select(part => part.Require<Target>().Actor));
            // Cleared away so that the next round counts its own parts alone.
            cluster.ForEach(Stage.DespawnImmediate);
        }
    }

    [Fact]
    public void A_launcher_torpedo_fires_beams_once_its_drive_burns_and_takes_them_along()
    {
        var target = Target(0, 280);
        var torpedo = Fire(Row("Range/Launcher", lifeTime: 0.7f, hitFx: "Hit_Creature"));
        Battle.Play(0.45f);
        // The drive starts at 0.5 seconds, and until then no beam may strike.
        Assert.Equal(0, Lost(target));
        Battle.Play(0.15f);
        Assert.Single(Showing("Cre_BeamTorpedo_Trust"));
        Battle.PlayUntil(() => Lost(target) > 0);
        Assert.True(Assert.Single(Playing<Laser>())._line.LocalScale.X > 0);

        Battle.PlayUntil(() => IsGone(torpedo));
        // Three beams at 100 each; the torpedo's own end adds no damage, and no beam may go on
        // without it.
        Assert.Equal(300, Lost(target));
        Assert.Empty(Playing<Laser>());
    }

    [Template("Range/Unguided")]
    private static SceneObject Unguided() => Make(model => new UnguidedTorpedo { _model = model }, new ExplosionExploder { _fieldId = "Plasma_Ball" });

    /// <summary>
    /// Both ends of each time range are equal, so the moments are exact and the test can look just
    /// before and after them.
    /// </summary>
    [Template("Range/Late")]
    private static SceneObject Late() => Make(
        model => new HomingTorpedo { _homingStartTime = new(0.5f, 0.5f), _homingEndTime = new(0.7f, 0.7f), _propulsionStartTime = new(0.5f, 0.5f), _verticalFireModel = model },
        new ExplosionExploder());

    [Template("Range/Muddled")]
    private static SceneObject Muddled() => Make(_ => new HomingTorpedo { _homingStartTime = new(2, 2), _homingEndTime = new(1, 1) }, new ExplosionExploder());

    /// <summary>
    /// The curve is flat at 3, so the drag is the same throughout.
    /// </summary>
    [Template("Range/Mine")]
    private static SceneObject Mine() => Make(model => new MineTopedo { _model = model, _accelerationDragCurve = Curve.Linear(0, 3, 1, 3) }, new ExplosionExploder());

    [Template("Range/Cluster")]
    private static SceneObject Cluster() => Make(_ => new HomingTorpedo(), new ClusterExploder());

    [Template("Range/HomingCluster")]
    private static SceneObject HomingCluster() => Make(_ => new HomingTorpedo(), new HomingClusterExploder());

    [Template("Range/Launcher")]
    private static SceneObject Launcher() =>
        Make(_ => new HaveLauncherTorpedo { _beamLength = 300, _propulsionStartTime = new(0.5f, 0.5f) }, new ExplosionExploder());

    /// <summary>With a launcher that fires three shots after 0.3 seconds, for the kinds that use one.</summary>
    private static SceneObject Make(Func<Transform, Torpedo> kind, TorpedoExploder exploder)
    {
        // Made ahead of the torpedo because it and its launcher refer to them: the kinds turn the
        // model, the muzzle also anchors the trail, and the detonator sits on the sensor child
        // while the torpedo holds it too.
        var (model, muzzle, detonator) = (new SceneObject("Model"), Muzzles.At(default), new ProximitySensorDetonator());
        var (torpedo, launcher) = (kind(model.Transform), Muzzles.Together(muzzle));
        (torpedo._detonator, torpedo._trailAnchor, launcher._burstCount) = (detonator, muzzle.Transform, 3);
        return new("Torpedo", BattleLayers.Friend)
        {
            Tag = BattleTags.Torpedo,
            Components = [torpedo, exploder, launcher, new Stat(), new Health(), new Target(), new Body(), new Circle(10)],
            Children = [model, muzzle, new("Sensor", BattleLayers.FriendShot) { Components = [detonator, new Circle(20)] }],
        };
    }
}
