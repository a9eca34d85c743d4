using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorServices;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Projectiles;

/// <summary>The one place where a hit becomes damage. Hit points fall later in the frame, in the damage stage.</summary>
public static class CombatService
{
    /// <summary>The defence that halves a damage.</summary>
    public const float defenseConstNum = 1000;

    /// <summary>The share of its hit points at which a target is safe from damage by rate.</summary>
    private const float RateDamageFloor = 0.3f;

    /// <summary>What something on a layer strikes: the other side's whole bodies with an explosion, else its outlines.</summary>
    public static uint CreateTargetLayerMask(int layer, bool explosion)
    {
        if (BattleLayers.IsFriend(layer))
            return 1u << (explosion ? BattleLayers.Enemy : BattleLayers.EnemyUnit);
        if (BattleLayers.IsEnemy(layer))
            return 1u << (explosion ? BattleLayers.Friend : BattleLayers.FriendUnit);
        throw new ArgumentException("레이어 이름이 Friend 혹은 Enemy로 시작하지 않습니다.", nameof(layer));
    }

    /// <inheritdoc cref="CreateTargetLayerMask(int, bool)"/>
    public static uint CreateTargetLayerMask(Component component, bool explosion) => CreateTargetLayerMask(component.SceneObject, explosion);

    /// <inheritdoc cref="CreateTargetLayerMask(int, bool)"/>
    public static uint CreateTargetLayerMask(SceneObject go, bool explosion) => CreateTargetLayerMask(go.Layer, explosion);

    /// <summary>From 1 to 100.</summary>
    public static int RollPercent() => Chance.Between(1, 1_000_000) % 100 + 1;

    /// <summary>A weapon's hit: a shield takes it first; defence lessens it, but never below 1.</summary>
    public static void ApplyDamage(
        Actor? target, ActorHandle instigatorHandle, ActorHandle causerHandle, in StatCopy stat, Vector2 hitPosition, SkillEffectData? skilleffectData)
    {
        if (LivingHealthOf(target) is not { } health)
            return;
        var defense = health.Demand<Stat>();
        if (health.Find<SkillSystem>()?.ApplySkills(stat, hitPosition, health, skilleffectData, 0) is true)
            return;

        var damage = stat.PhysicalDamage * PassingShare(defense.PhysicalDefense.Current, stat.PhysicalPenetration)
            + stat.OpticalDamage * PassingShare(defense.OpticalDefense.Current, stat.OpticalPenetration);
        var isCritical = stat.Critical > 0 && Chance.Value <= stat.Critical;
        if (isCritical)
            damage *= stat.CriticalMultiple + 1;
        Queue(target!).Set(health, instigatorHandle, causerHandle, new(hitPosition, 0), MathF.Max(damage, 1), isCritical);
    }

    /// <summary>A damage that no defence lessens; a shield still takes it.</summary>
    public static void ApplyFixedDamage(
        Actor? target, ActorHandle instigatorHandle, ActorHandle causerHandle, float fixedDamage, Vector2 hitPosition, SkillEffectData? skilleffectData)
    {
        if (LivingHealthOf(target) is not { } health)
            return;
        health.Demand<Stat>();
        if (IsInvincible(health) || health.Find<SkillSystem>()?.ApplySkills(default, hitPosition, health, skilleffectData, fixedDamage) is true)
            return;
        Queue(target!).Set(health, instigatorHandle, causerHandle, new(hitPosition, 0), fixedDamage, isCritical: false);
    }

    /// <summary>Takes a share of the present hit points, past any shield and without the status effect.</summary>
    public static void ApplyHealthRateDamage(
        Actor? target, ActorHandle instigatorHandle, ActorHandle causerHandle, float rate, Vector2 hitPosition, SkillEffectData? skilleffectData)
    {
        if (LivingHealthOf(target) is not { } health || IsInvincible(health))
            return;
        health.Demand<Stat>();
        if (health.HitPoint / health.MaxHitPoint > RateDamageFloor)
            Queue(target!).Set(health, instigatorHandle, causerHandle, new(hitPosition, 0), health.HitPoint * rate, isCritical: false);
    }

    public static Enemy? FindNearestEnemyShip(Vector2 myPos) => (Enemy?)FindNearestLiving(StageManager.Instance.DeployedEnemies, myPos);

    public static Torpedo? FindNearestEnemyMissle(Vector2 myPos) => (Torpedo?)FindNearestLiving(StageManager.Instance.DeployedEnemyMissles, myPos);

    /// <summary>The nearest ship or torpedo; the ship when both are as near.</summary>
    public static Actor? FindNearestEnemy(Vector2 myPos)
    {
        Actor? torpedo = FindNearestEnemyMissle(myPos);
        Actor? ship = FindNearestEnemyShip(myPos);
        if (torpedo is null || ship is null)
            return ship ?? torpedo;
        return Vector2.DistanceSquared(myPos, ship.PhysicsData.Position) <= Vector2.DistanceSquared(myPos, torpedo.PhysicsData.Position) ? ship : torpedo;
    }

    private static Health? LivingHealthOf(Actor? target) => target.Exists() && target.Demand<Health>() is { IsDead: false } health ? health : null;

    private static bool IsInvincible(Health health) => health.Find<SkillSystem>()?.HaveInstantImmune(SkillSystem.InstantImmuneType.Invincibility) is true;

    private static float PassingShare(float defense, float penetration) =>
        1 - Maths.Clamp01((1 - penetration) * defense / (defense + defenseConstNum));

    private static ApplyDamage Queue(Actor target) => StageManager.Instance.AddAction<ApplyDamage>(target, ActorActionStage.Damage);

    private static Actor? FindNearestLiving(List<Actor> actors, Vector2 position)
    {
        Actor? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var actor in actors)
        {
            var distance = Vector2.DistanceSquared(position, actor.Transform.Position.AsVector2());
            if (LivingHealthOf(actor) is not null && distance <= least)
                (nearest, least) = (actor, distance);
        }
        return nearest;
    }
}
