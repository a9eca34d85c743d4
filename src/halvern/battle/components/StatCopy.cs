/*
 * Copies the current values of a Stat into plain floats, so that later changes to its bases or
 * modifiers, including their removal at despawn, don't reach whoever holds the copy. The heal,
 * core and shield stats are left out.
 */
using System;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>A shooter's numbers at the moment of the shot; they hold whatever becomes of the shooter.</summary>
public record struct StatCopy
{
    public float Durability;
    public float MovementSpeed;
    public float MovementAcceleration;
    public float RotationSpeed;
    public float RotationAcceleration;
    public float SightRange;
    public float AttackSpeed;
    public float Critical;
    public float CriticalMultiple;
    public float PhysicalDamage;
    public float OpticalDamage;
    public float PhysicalDefense;
    public float OpticalDefense;
    public float PhysicalPenetration;
    public float OpticalPenetration;

    /// <summary>
    /// Reads each Current once, and only after the check, so a stat that doesn't exist throws
    /// instead of yielding zeros. A field added above must be set here too, or it stays 0 without
    /// any error.
    /// </summary>
    public static StatCopy Create(Stat stat) => !stat.Exists() ? throw new ArgumentNullException(nameof(stat)) : new()
    {
        Durability = stat.Durability.Current,
        MovementSpeed = stat.MovementSpeed.Current,
        MovementAcceleration = stat.MovementAcceleration.Current,
        RotationSpeed = stat.RotationSpeed.Current,
        RotationAcceleration = stat.RotationAcceleration.Current,
        SightRange = stat.SightRange.Current,
        AttackSpeed = stat.AttackSpeed.Current,
        Critical = stat.Critical.Current,
        CriticalMultiple = stat.CriticalMultiple.Current,
        PhysicalDamage = stat.PhysicalDamage.Current,
        OpticalDamage = stat.OpticalDamage.Current,
        PhysicalDefense = stat.PhysicalDefense.Current,
        OpticalDefense = stat.OpticalDefense.Current,
        PhysicalPenetration = stat.PhysicalPenetration.Current,
        OpticalPenetration = stat.OpticalPenetration.Current,
    };
}
