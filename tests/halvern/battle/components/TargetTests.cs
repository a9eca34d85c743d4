/*
 * Checks how Target holds a single actor and how TargetTracker reports those who enter and leave
 * its circle. Foes are built straight into the scene without a battle, and the listeners write
 * what they are told into _heard, so its order and length are the result. The tracker notices
 * comings and goings on a Tick, which must follow each move.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Xunit;

namespace Tests;

public sealed class TargetTests : EngineTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void A_target_is_lost_once_by_its_death_and_silently_by_a_switch()
    {
        var (first, second) = (Foe("first", 10), Foe("second", 20));
        var target = Spawn(new Target());
        target.OnTargetRemoved.AddListener(message => _heard.Add(message.Target.SceneObject.Name));
        target.Set(first);
        // A target can be given by its collider as well as by its actor. The switch itself adds
        // nothing to _heard.
        target.Set(second.Require<Circle>());
        Assert.Equal(new Vector2(20, 0), target.Position);

        Kill(first);
        Kill(second);
        // The death has already ended the targeting, so the despawn that follows must not be
        // reported a second time.
        second.OnDespawn();
        Assert.Equal(["second"], _heard);
        Assert.Null(target.Actor);
    }

    [Fact]
    public void What_cannot_be_a_target_leaves_none()
    {
        var target = Spawn(new Target());
        target.Set(Foe("foe", 0));
        // This actor has no Circle. The call throws, and the foe set before is let go as well.
        var error = Assert.Throws<InvalidOperationException>(() => target.Set(Spawn(new DummyTarget())));
        Assert.Equal("DummyTarget 오브젝트가 Circle 컴포넌트를 가지고 있지 않습니다.", error.Message);
        Assert.Null(target.Collider);
    }

    [Fact]
    public void A_tracker_tells_who_comes_and_why_they_go()
    {
        var tracker = Tracker();
        var (runner, victim, ghost) = (Foe("runner", 90), Foe("victim", 30), Foe("ghost", -60));
        Foe("far", 200);
        // Dead before the first tick: it is nearest of all at 0, yet is neither announced nor
        // chosen.
        Kill(Foe("wreck", 0));
        Tick();
        Assert.Same(victim, tracker.NearestTarget());

        runner.Transform.Position = new(200, 0, 0);
        Tick();
        Kill(victim);
        victim.OnDespawn();
        ghost.OnDespawn();
        Assert.Equal(["runner", "victim", "ghost", "runner Exited", "victim Died", "ghost Despawned"], _heard);
    }

    [Fact]
    public void Torpedoes_count_only_if_they_were_wanted_when_they_came()
    {
        var tracker = Tracker();
        Foe("early", 10).SceneObject.Tag = BattleTags.Torpedo;
        Tick();
        // The early torpedo is already inside by now, and the next tick does not announce it
        // belatedly.
        tracker.IncludeTorpedo = true;
        Foe("late", 20).SceneObject.Tag = BattleTags.Torpedo;
        Tick();
        Assert.Equal(["late"], _heard);
    }

    private static void Kill(Actor actor) => actor.Require<Health>().ApplyDamage(1);

    private static Actor Foe(string name, float x) => new SceneObject(name, BattleLayers.Enemy)
    {
        At = new(x, 0, 0),
        Components = [new DummyTarget(), new Health(), new Circle(10), new Body()],
    }.AddToScene().Require<Actor>();

    /// <summary>
    /// Its circle of 100 stands at the origin; foes have a radius of 10, so one at 90 is inside and
    /// one at 200 outside.
    /// </summary>
    private TargetTracker Tracker() => TargetTracker.Create(
        new SceneObject("Turret", BattleLayers.FriendShot).AddToScene().Transform,
        new Circle(100),
        added => _heard.Add(added.Target.SceneObject.Name),
        removed => _heard.Add($"{removed.Target.SceneObject.Name} {removed.Reason}"));
}
