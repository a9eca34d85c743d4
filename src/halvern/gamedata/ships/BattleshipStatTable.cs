/*
 * Holds the numbers that a battleship has of its own at each tier, before any growth by level.
 * BattleshipTable depends on it while reading its rows: it checks a tier against GetMaxLevel and
 * stores the result of GetBattleshipStatData as BaseStat. These records therefore have to be
 * available before that table is read.
 */
namespace Halvern;

using Tarn.Collections;

/// <summary>A battleship's own numbers at one tier.</summary>
public sealed class BattleshipStatData
{
    public required string UniqueId { get; init; }

    public int Tier { get; init; }

    /// <summary>
    /// Keyed by the stats listed in Stats; the sensor range and starting power stones are kept
    /// outside it.
    /// </summary>
    public required IReadOnlyDictionary<StatAttributeType, float> Attributes { get; init; }

    /// <summary>Rates on the damage of its turrets.</summary>
    public required IReadOnlyDictionary<StatAttributeType, float> TurretAttributes { get; init; }

    public float PowerStoneSensorRange { get; init; }

    public int StartingPowerstone { get; init; }

    /// <summary>The ship pays with core energy instead of power stones.</summary>
    public bool IsUseCoreEnergy { get; init; }
}

public sealed class BattleshipStatTable : UpgradeTable<BattleshipStatTable, BattleshipStatTable.FieldType, BattleshipStatData>
{
    /// <summary>
    /// Each stat here has a column of the same name in FieldType. A new stat needs both.
    /// </summary>
    private static readonly StatAttributeType[] Stats =
    [
        StatAttributeType.Durability,
        StatAttributeType.MovementSpeed, StatAttributeType.MovementAcceleration,
        StatAttributeType.RotationSpeed, StatAttributeType.RotationAcceleration,
        StatAttributeType.PhysicalDefense, StatAttributeType.OpticalDefense,
        StatAttributeType.MaxCoreEnergy, StatAttributeType.GenerateCoreValue,
        StatAttributeType.GenerateCoreTic, StatAttributeType.CorePowerStoneRate,
        StatAttributeType.ShieldDurability, StatAttributeType.ShieldRegen, StatAttributeType.ShieldRegenTic,
    ];

    /// <summary>
    /// BattleshipTable reads its growth rates with this list too, so a stat added here needs a T_
    /// column in both tables.
    /// </summary>
    internal static readonly StatAttributeType[] TurretStats = [StatAttributeType.PhysicalDamage, StatAttributeType.OpticalDamage];

    public enum FieldType
    {
        UniqueID,
        Tier,
        Durability,
        MovementSpeed,
        MovementAcceleration,
        RotationSpeed,
        RotationAcceleration,
        PhysicalDefense,
        OpticalDefense,
        PowerStoneSensorRange,
        StartingPowerStone,
        /// <summary>
        /// The prefix keeps turret rates apart from the hull's own stats; Read passes the same "T_"
        /// to ParseStats.
        /// </summary>
        T_PhysicalDamage,
        T_OpticalDamage,
        MaxCoreEnergy,
        GenerateCoreValue,
        GenerateCoreTic,
        CorePowerStoneRate,
        ShieldDurability,
        ShieldRegen,
        ShieldRegenTic,
        IsUseCoreEnergy,
    }

    /// <summary>None for an unknown ship; a tier that the ship doesn't have is the caller's mistake.</summary>
    public BattleshipStatData? GetBattleshipStatData(string uniqueId, int tier) => GetLevels(uniqueId)?[tier - 1];

    /// <summary>
    /// GetBattleshipStatData finds a record by position, tier - 1: tier 3 is the ship's third
    /// entry. Rows must therefore run upwards from tier 1 without gaps.
    /// </summary>
    protected override BattleshipStatData Read(string uniqueId, int level, RecordEnumerator row) => new()
    {
        UniqueId = uniqueId,
        Tier = row.ParseInt32(FieldType.Tier, 0),
        PowerStoneSensorRange = row.ParseAmount(FieldType.PowerStoneSensorRange),
        StartingPowerstone = row.ParseCount(FieldType.StartingPowerStone),
        Attributes = row.ParseStats(Stats),
        TurretAttributes = row.ParseStats(TurretStats, "T_"),
        IsUseCoreEnergy = row.ParseBoolean(FieldType.IsUseCoreEnergy, false),
    };
}
