/*
 * Gives combat tests a running battle, targets at known places and ways to shoot at them. The
 * constructor starts the battle, so a derived test can place targets at once through Target and
 * send shots through Fire. Both pass their template through Loaded first, which may let battle
 * time run before anything is spawned. Damage is then read back with Lost, and IsGone tells
 * whether the stage still knows an actor.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Tarn.Collections;

namespace Tests;

/// <summary>A shooting range far from the battleship, with enemies that stand still. Places count from its middle.</summary>
public abstract class RangeTest : BattleTest
{
    protected const uint Bodies = 1u << BattleLayers.Enemy, Outlines = 1u << BattleLayers.EnemyUnit;

    protected static readonly Vector2 Middle = new(4000, 0);
    protected static readonly StatCopy Hundred = new() { PhysicalDamage = 100, SightRange = 500 };

    protected RangeTest() => Battle = Battle.Start(new() { ShowsConsole = false });

    protected Battle Battle { get; }

    protected static StageManager Stage => StageManager.Instance;

    protected static Vector2 At(float x, float y) => Middle + new Vector2(x, y);

    /// <summary>
    /// Counts from the full hit points of a practice target, so hits add up over a test and a check
    /// after the second one expects the sum.
    /// </summary>
    protected static float Lost(Actor target) => PracticeTarget.HitPoints - target.Require<Health>().HitPoint;

    protected static bool IsGone(Actor actor) => !Stage.ActorToHandle(actor).IsValid;

    /// <summary>A row of the test's own, for one of its templates.</summary>
    protected static ProjectileData Row(string template, float speed = 0, float lifeTime = 1, string hitFx = "", string cluster = "") => new()
    {
        UniqueId = template,
        TemplatePath = template,
        MuzzleSpeed = speed,
        LifeTime = lifeTime,
        HitFxId = hitFx,
        ClusterProjectileId = cluster,
        TrailFxId = "Trail_Torpedo",
        ExplosionRadius = new Tarn.Range(30, 90),
        Attributes = new ReadOnlyDictionary<StatAttributeType, float>(new Dictionary<StatAttributeType, float>
        {
            [StatAttributeType.Durability] = 10,
            [StatAttributeType.MovementSpeed] = 300,
            [StatAttributeType.MovementAcceleration] = 300,
            [StatAttributeType.RotationSpeed] = 360,
            [StatAttributeType.RotationAcceleration] = 1440,
        }),
    };

    protected Actor Target(float x, float y)
    {
        Loaded(PracticeTarget.Path);
        return PracticeTarget.At(At(x, y));
    }

    /// <summary>Gives a target one more collider that shots meet.</summary>
    protected static void Plate(Actor target, string name, float radius, string tag = "") =>
        new SceneObject(name, BattleLayers.EnemyUnit) { Tag = tag, Components = [new Circle(radius)] }.AddToScene(target.SceneObject);

    protected Projectile Fire(string id, float heading = 0) => Fire(ProjectileTable.Instance.GetProjectileData(id)!, heading);

    /// <summary>From the middle; a heading of 0 is up.</summary>
    protected Projectile Fire(ProjectileData row, float heading = 0, StatCopy? stat = null)
    {
        // The template has to be loaded before the spawn. Init then hands over the row, two null
        // handles and the stats, which are Hundred unless the caller brings others.
        Loaded(row.TemplatePath);
        var shot = Turret.SpawnProjectile(row, new(Middle, 0), heading);
        shot.Init(row, ActorHandle.Null, ActorHandle.Null, stat ?? Hundred, null);
        return shot;
    }

    /// <summary>
    /// Plays 0.2 seconds only if the load is still waiting, so the first use of a path can move the
    /// battle on while later ones need not. Returns the path unchanged.
    /// </summary>
    protected string Loaded(string path)
    {
        var loading = Stage.LoadActor(path);
        if (loading.KeepWaiting)
            Battle.Play(0.2f);
        return path;
    }
}
