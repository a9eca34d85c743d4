/*
 * Describes allied escorts in two tables that share an id. WarshipTable holds what a ship costs,
 * looks like and carries; WarshipStatTable holds its combat numbers. They are joined only when
 * WarshipData.Attributes is read, so neither needs the other while loading, and a ship without
 * stats goes unnoticed until then.
 */
using System.Collections.Generic;

namespace Halvern;

using Tarn.Collections;

/// <summary>An allied escort.</summary>
public sealed class WarshipData
{
    public required string UniqueID { get; init; }

    public int Level { get; init; }

    public string UnlockFlag { get; init; } = "";

    public int UpgradeCost { get; init; }

    public string DestructionFxId { get; init; } = "";

    public int Tier { get; init; }

    /// <summary>
    /// Already includes WarshipRoot, as IconPath does, so callers mustn't add it again.
    /// </summary>
    public required string Template { get; init; }

    public required string IconPath { get; init; }

    public int TierUpgradeCost { get; init; }

    public int BuyCost { get; init; }

    /// <summary>Turrets by position, empty ones included.</summary>
    public required IReadOnlyList<string> WeaponIDs { get; init; }

    /// <summary>
    /// Looked up anew on each access rather than stored, so code that reads many stats in a row
    /// does better to keep the result.
    /// </summary>
    public IReadOnlyDictionary<StatAttributeType, float> Attributes =>
        WarshipStatTable.Instance.GetWarshipStatData(UniqueID)?.Attributes
        ?? throw new KeyNotFoundException($"uniqueId: {UniqueID}과 일치하는 WarshipStatData 테이블 레코드가 없습니다.");
}

/// <summary>The game has no escorts yet, and no files for them.</summary>
public sealed class WarshipTable : RecordTable<WarshipTable, WarshipTable.FieldType, WarshipData>
{
    /// <summary>
    /// Picks the columns by the start of their names, so a column of another purpose shouldn't be
    /// called Weapon and a number.
    /// </summary>
    private static readonly FieldType[] Weapons = NumberedColumns("Weapon");

    public enum FieldType
    {
        UniqueID,
        Level,
        UnlockFlag,
        UpgradeCost,
        DestructionFxId,
        Tier,
        Template,
        IconPath,
        TierUpgradeCost,
        BuyCost,
        /// <summary>
        /// The number gives the position: Weapon1 is the first entry of WeaponIDs. An empty cell
        /// keeps its place, so the later turrets don't move up.
        /// </summary>
        Weapon1,
        Weapon2,
        Weapon3,
    }

    /// <summary>Don't write to it.</summary>
    public Dictionary<string, WarshipData> GetWarshipDict => _dict;

    /// <summary>
    /// Null for an unknown id, unlike WarshipData.Attributes, which throws when the stats are
    /// missing.
    /// </summary>
    public WarshipData? GetWarshipData(string uniqueId) => Find(uniqueId);

    protected override WarshipData Read(string uniqueId, RecordEnumerator row) => new()
    {
        UniqueID = uniqueId,
        Level = row.ParseCount(FieldType.Level),
        UnlockFlag = row.ParseString(FieldType.UnlockFlag),
        UpgradeCost = row.ParseCount(FieldType.UpgradeCost),
        DestructionFxId = row.ParseString(FieldType.DestructionFxId),
        Tier = row.ParseCount(FieldType.Tier),
        Template = Constants.WarshipRoot + row.ParsePath(FieldType.Template),
        IconPath = Constants.WarshipRoot + row.ParsePath(FieldType.IconPath),
        TierUpgradeCost = row.ParseCount(FieldType.TierUpgradeCost),
        BuyCost = row.ParseCount(FieldType.BuyCost),
        WeaponIDs = row.ParseStrings(Weapons),
    };
}

public sealed record WarshipStatData(string UniqueId, IReadOnlyDictionary<StatAttributeType, float> Attributes);

/// <summary>
/// Has one row for each ship and no column for level or tier, so WarshipData.Attributes is the same
/// whatever the ship's Level and Tier.
/// </summary>
public sealed class WarshipStatTable : RecordTable<WarshipStatTable, WarshipStatTable.FieldType, WarshipStatData>
{
    /// <summary>
    /// The same names are columns in FieldType; extend both together.
    /// </summary>
    private static readonly StatAttributeType[] Stats =
    [
        StatAttributeType.Durability,
        StatAttributeType.MovementSpeed, StatAttributeType.MovementAcceleration,
        StatAttributeType.RotationSpeed, StatAttributeType.RotationAcceleration,
        StatAttributeType.PhysicalDefense, StatAttributeType.OpticalDefense,
    ];

    public enum FieldType
    {
        UniqueID,
        Durability,
        MovementSpeed,
        MovementAcceleration,
        RotationSpeed,
        RotationAcceleration,
        PhysicalDefense,
        OpticalDefense,
    }

    public WarshipStatData? GetWarshipStatData(string uniqueId) => Find(uniqueId);

    protected override WarshipStatData Read(string uniqueId, RecordEnumerator row) => new(uniqueId, row.ParseStats(Stats));
}
