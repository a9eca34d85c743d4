using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Halvern.Battle.ActorServices;

/// <summary>What a shot carries from the shooter to whatever it strikes.</summary>
internal readonly record struct Attack(ActorHandle Instigator, ActorHandle Causer, StatCopy Stat, SkillEffectData? SkillEffect)
{
    /// <summary>What a shot shows on a shield, in place of its own effect.</summary>
    public const string ShieldHitFxId = "Hit_Shield";

    /// <summary>The same with a share of its damage.</summary>
    public Attack Scaled(float factor) =>
        this with { Stat = Stat with { PhysicalDamage = Stat.PhysicalDamage * factor, OpticalDamage = Stat.OpticalDamage * factor } };

    public void Strike(Actor? target, Vector2 point) => CombatService.ApplyDamage(target, Instigator, Causer, Stat, point, SkillEffect);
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
