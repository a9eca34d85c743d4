/*
 * Reads two tables keyed by enemy id: the base stats, and what each level adds to them. Both hand
 * their Stats list to ParseStats, which finds each column by the stat's own name and refuses
 * negative numbers. EnemyData looks both up by its id and needs a base record, while growth is
 * optional.
 */
using System.Collections.Generic;

namespace Halvern;

using Tarn.Collections;

/// <summary>The numbers of a kind of enemy at level 0.</summary>
public sealed record EnemyStatData(string UniqueId, IReadOnlyDictionary<StatAttributeType, float> Attributes);

public sealed class EnemyStatTable : RecordTable<EnemyStatTable, EnemyStatTable.FieldType, EnemyStatData>
{
    /// <summary>
    /// Each stat here needs a FieldType member of the same name, or Enum.Parse throws at the first
    /// row. A stat listed twice fails too, as ParseStats adds each to a dictionary.
    /// </summary>
    private static readonly StatAttributeType[] Stats =
    [
        StatAttributeType.Durability,
        StatAttributeType.MovementSpeed, StatAttributeType.MovementAcceleration,
        StatAttributeType.RotationSpeed, StatAttributeType.RotationAcceleration, StatAttributeType.SightRange,
        StatAttributeType.PhysicalDefense, StatAttributeType.OpticalDefense,
        StatAttributeType.PhysicalDamage, StatAttributeType.OpticalDamage,
        StatAttributeType.PhysicalPenetration, StatAttributeType.OpticalPenetration,
        StatAttributeType.HealActiveRate, StatAttributeType.HealAmountRate, StatAttributeType.HealDelay,
    ];

    /// <summary>
    /// Each member is a required column: Table.Load fails when the file lacks one.
    /// </summary>
    public enum FieldType
    {
        UniqueID,
        Durability,
        MovementSpeed,
        MovementAcceleration,
        RotationSpeed,
        RotationAcceleration,
        SightRange,
        PhysicalDefense,
        OpticalDefense,
        PhysicalDamage,
        OpticalDamage,
        PhysicalPenetration,
        OpticalPenetration,
        HealActiveRate,
        HealAmountRate,
        HealDelay,
    }

    public EnemyStatData? GetEnemyStatData(string uniqueId) => Find(uniqueId);

    protected override EnemyStatData Read(string uniqueId, RecordEnumerator row) => new(uniqueId, row.ParseStats(Stats));
}

/// <summary>What each level adds to an enemy: hit points as they are, damage as a rate.</summary>
public sealed record EnemyStatModifierData(
    string UniqueId,
    IReadOnlyList<(StatAttributeType Stat, float Value)> AttributeModifiers);

public sealed class EnemyStatModifierTable
    : RecordTable<EnemyStatModifierTable, EnemyStatModifierTable.FieldType, EnemyStatModifierData>
{
    private static readonly StatAttributeType[] Stats =
        [StatAttributeType.Durability, StatAttributeType.PhysicalDamage, StatAttributeType.OpticalDamage];

    public enum FieldType
    {
        UniqueID,
        Durability,
        PhysicalDamage,
        OpticalDamage,
    }

    public EnemyStatModifierData? GetEnemyStatModifierData(string uniqueId) => Find(uniqueId);

    /// <summary>
    /// Keeps only the stats that grow: Durability 50, PhysicalDamage 0 and OpticalDamage 0.1 give
    /// two entries. A row of zeros gives an empty list, whereas an enemy without a row has no
    /// record.
    /// </summary>
    protected override EnemyStatModifierData Read(string uniqueId, RecordEnumerator row)
    {
        var growth = new List<(StatAttributeType, float)>();
        foreach (var (stat, value) in row.ParseStats(Stats))
            if (value > 0)
                growth.Add((stat, value));

        return new(uniqueId, new ReadOnlyList<(StatAttributeType, float)>(growth));
    }
}
