using System;

namespace Halvern;

/// <summary>Every number that a battle object or a preview of it can have.</summary>
public enum StatAttributeType
{
    Durability,
    MovementSpeed,
    MovementAcceleration,
    RotationSpeed,
    RotationAcceleration,
    SightRange,
    AttackSpeed,
    Critical,
    CriticalMultiple,
    PhysicalDamage,
    OpticalDamage,
    PhysicalDefense,
    OpticalDefense,
    PhysicalPenetration,
    OpticalPenetration,
    HealActiveRate,
    HealAmountRate,
    HealDelay,
    MaxCoreEnergy,
    GenerateCoreValue,
    GenerateCoreTic,
    CorePowerStoneRate,
    ShieldDurability,
    ShieldRegen,
    ShieldRegenTic,
}

public enum AttributeModifierType
{
    /// <summary>Added to the base value.</summary>
    Base,

    /// <summary>Added to the factor, which starts at 1.</summary>
    Rate,
}

public enum DamagePropertyType
{
    Physical,
    Optical,
}

public static class DamagePropertyTypeExtensionMethods
{
    public static StatAttributeType GetStatDamageType(this DamagePropertyType damageType) => damageType switch
    {
        DamagePropertyType.Physical => StatAttributeType.PhysicalDamage,
        DamagePropertyType.Optical => StatAttributeType.OpticalDamage,
        _ => throw Undefined(damageType),
    };

    public static StatAttributeType GetStatPenetrationType(this DamagePropertyType damageType) => damageType switch
    {
        DamagePropertyType.Physical => StatAttributeType.PhysicalPenetration,
        DamagePropertyType.Optical => StatAttributeType.OpticalPenetration,
        _ => throw Undefined(damageType),
    };

    private static ArgumentOutOfRangeException Undefined(DamagePropertyType damageType) =>
        new(nameof(damageType), damageType, "유효한 DamagePropertyType 값이 아닙니다.");
}
