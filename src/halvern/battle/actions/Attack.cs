using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using ActorServices;
using Engine;

/// <summary>What a shot carries from the shooter to whatever it strikes.</summary>
internal readonly record struct Attack(ActorHandle Instigator, ActorHandle Causer, StatCopy Stat, SkillEffectData? SkillEffect)
{
    /// <summary>What a shot shows on a shield, in place of its own effect.</summary>
    public const string ShieldHitFxId = "Hit_Shield";

    /// <summary>The same with a share of its damage.</summary>
    public Attack Scaled(float factor) =>
        this with { Stat = Stat with { PhysicalDamage = Stat.PhysicalDamage * factor, OpticalDamage = Stat.OpticalDamage * factor } };

    public void Strike(Actor? target, Vector2 point) => CombatService.ApplyDamage(target, Instigator, Causer, Stat, point, SkillEffect);

    /// <summary>Strikes with light, and shows it. A shield may belong to no actor: then it only shows.</summary>
    public void StrikeWithBeam(Collider collider, Vector2 point, string hitFxId, float rotation)
    {
        var isShield = collider.SceneObject.Tag == BattleTags.Shield;
        var target = collider.SceneObject.FindUpwards<Actor>() ?? (isShield ? null : (collider.Body ?? (Component)collider).Demand<Actor>());
        if (!string.IsNullOrEmpty(hitFxId))
            EffectManager.Instance.Play(isShield ? ShieldHitFxId : hitFxId, new(point, Depths.BeamHits), Maths.FromEuler(new(0, 0, rotation)));
        Strike(target, point);
    }
}

/// <summary>An actor's whole body, as blasts see it.</summary>
internal readonly record struct Disc(Vector2 Center, float Radius)
{
    /// <exception cref="InvalidCastException">The collider is no circle.</exception>
    public static Disc Of(Collider collider)
    {
        var bounds = ((Circle)collider).Bounds;
        return new(bounds.Center.AsVector2(), bounds.Extents.X);
    }

    public Vector2 EdgeTowards(Vector2 point) => Center + Maths.Normalize(point - Center) * Radius;
}
