/*
 * Keeps one Attribute, with a base and modifiers, for each StatAttributeType of an actor. The
 * named properties, the indexer and the modifier methods all end in Get, which checks the type and
 * picks the entry by its number. Set writes the bases; the batch methods go through Add, which
 * multiplies each value by a factor first. Despawning drops the modifiers but leaves the bases as
 * they are until the next Set.
 */
using System;
using System.Collections.Generic;

namespace Halvern.Battle.ActorComponents;

using Tarn.Collections;
using Tarn.ExtensionMethods;

/// <summary>An actor's numbers. Its owner sets the bases; skills and the like add modifiers and take them away again.</summary>
public sealed class Stat : ActorComponent
{
    public static readonly StatAttributeType[] StatAttributeTypes = Enum.GetValues<StatAttributeType>();

    /// <summary>
    /// The index is the enum's own number, so the values of StatAttributeType must run from 0
    /// without gaps or doubles. The lambda makes a separate Attribute for each slot.
    /// </summary>
    private readonly Attribute[] _attributes = Array.ConvertAll(StatAttributeTypes, _ => new Attribute());

    public IAttribute Durability => this[StatAttributeType.Durability];
    public IAttribute MovementSpeed => this[StatAttributeType.MovementSpeed];
    public IAttribute MovementAcceleration => this[StatAttributeType.MovementAcceleration];
    public IAttribute RotationSpeed => this[StatAttributeType.RotationSpeed];
    public IAttribute RotationAcceleration => this[StatAttributeType.RotationAcceleration];
    public IAttribute SightRange => this[StatAttributeType.SightRange];
    public IAttribute AttackSpeed => this[StatAttributeType.AttackSpeed];
    public IAttribute Critical => this[StatAttributeType.Critical];
    public IAttribute CriticalMultiple => this[StatAttributeType.CriticalMultiple];
    public IAttribute PhysicalDamage => this[StatAttributeType.PhysicalDamage];
    public IAttribute OpticalDamage => this[StatAttributeType.OpticalDamage];
    public IAttribute PhysicalDefense => this[StatAttributeType.PhysicalDefense];
    public IAttribute OpticalDefense => this[StatAttributeType.OpticalDefense];
    public IAttribute PhysicalPenetration => this[StatAttributeType.PhysicalPenetration];
    public IAttribute OpticalPenetration => this[StatAttributeType.OpticalPenetration];
    public IAttribute HealActiveRate => this[StatAttributeType.HealActiveRate];
    public IAttribute HealAmountRate => this[StatAttributeType.HealAmountRate];
    public IAttribute HealDelay => this[StatAttributeType.HealDelay];
    public IAttribute MaxCoreEnergy => this[StatAttributeType.MaxCoreEnergy];
    public IAttribute GenerateCoreValue => this[StatAttributeType.GenerateCoreValue];
    public IAttribute GenerateCoreTic => this[StatAttributeType.GenerateCoreTic];
    public IAttribute CorePowerStoneRate => this[StatAttributeType.CorePowerStoneRate];
    public IAttribute ShieldDurability => this[StatAttributeType.ShieldDurability];
    public IAttribute ShieldRegen => this[StatAttributeType.ShieldRegen];
    public IAttribute ShieldRegenTic => this[StatAttributeType.ShieldRegenTic];

    public IAttribute this[StatAttributeType attributeType] => Get(attributeType);

    /// <summary>Sets all bases, those that are missing to 0. Modifiers stay.</summary>
    public void Set(IReadOnlyDictionary<StatAttributeType, float> values)
    {
        ArgumentNullException.ThrowIfNull(values);
        // Walks the enum, not the dictionary, so that a base from an earlier Set doesn't survive
        // when its key is missing.
        foreach (var type in StatAttributeTypes)
            Get(type).Base = values.GetOrDefault(type);
    }

    public void AddModifier(StatAttributeType attributeType, AttributeModifierType modifyType, float value) =>
        Get(attributeType).AddModifier(modifyType, value);

    public void RemoveModifier(StatAttributeType attributeType, AttributeModifierType modifyType, float value) =>
        Get(attributeType).RemoveModifier(modifyType, value);

    public void AddModifiers(IEnumerable<StatModifier> modifiers) => Add(modifiers, times: 1);

    /// <summary>Adds what a ship has grown by: nothing at level 1, and more for each level the higher its tier is.</summary>
    public void AddModifiers(IEnumerable<StatModifier> modifiers, int tier, int level) => Add(modifiers, times: (tier + 1) * (level - 1));

    /// <summary>
    /// Hands each value negated to AddModifier, not to RemoveModifier: 5 goes in as -5. This
    /// mirrors the overload without tier and level, whose factor is 1.
    /// </summary>
    public void RemoveModifiers(IEnumerable<StatModifier> modifiers) => Add(modifiers, times: -1);

    public void RemoveAllModifier(StatAttributeType attributeType) => Get(attributeType).RemoveAllModifiers();

    public override void OnDespawn()
    {
        foreach (var attribute in _attributes)
            attribute.RemoveAllModifiers();
    }

    /// <summary>
    /// With tier 2 and level 4 the factor is 3 * 3 = 9, so a value of 5 is added as 45. If Get
    /// rejects a stat midway, the modifiers before it have already been added.
    /// </summary>
    private void Add(IEnumerable<StatModifier> modifiers, int times)
    {
        ArgumentNullException.ThrowIfNull(modifiers);
        foreach (var (stat, type, value) in modifiers)
            AddModifier(stat, type, value * times);
    }

    /// <summary>
    /// The cast to uint turns a negative number into a huge one, so one comparison guards both
    /// ends: -1 becomes 4294967295 and throws.
    /// </summary>
    private Attribute Get(StatAttributeType attributeType) => (uint)attributeType < _attributes.Length
        ? _attributes[(int)attributeType]
        : throw new ArgumentOutOfRangeException(nameof(attributeType), attributeType, "유효한 StatAttributeType 값이 아닙니다.");
}
