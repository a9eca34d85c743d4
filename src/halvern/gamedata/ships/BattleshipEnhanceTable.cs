/*
 * Reads hull enhancements, one record for each id and level. The base table hands Read a row along
 * with its id and level, and Read turns the remaining cells into a BattleshipEnhanceData that
 * can't be set again afterwards. The purchase prices go through ParseCosts, which rejects negative
 * ones and makes sure that there is at least one. GetBattleshipEnhanceData then looks the finished
 * records up.
 */
using System.Linq;

namespace Halvern;

using Tarn.Collections;

/// <summary>One level of a hull enhancement: bonuses bought in battle or granted by a turret.</summary>
public sealed class BattleshipEnhanceData : UpgradeData
{
    /// <summary>
    /// Comes from the same Resource cell as ThumbnailPath, only under another root, so one cell has
    /// to fit both.
    /// </summary>
    public string ModelPath { get; init; } = "";

    /// <summary>A path to which "Enable", "Disabled" or "Pressed" is added.</summary>
    public string ThumbnailPath { get; init; } = "";

    /// <summary>Power stones for the first, second, ... purchase; the last price stays. Never empty.</summary>
    public required IReadOnlyList<int> Costs { get; init; }

    /// <summary>Purchases in one battle; 0 for no limit.</summary>
    public int MaxCount { get; init; }

    public float PhysicalDamage { get; init; }

    public float PhysicalAttackSpeed { get; init; }

    public float OpticalDamage { get; init; }

    public float OpticalAttackSpeed { get; init; }

    public float PowerStoneSensorRange { get; init; }

    public float PowerStoneMultiple { get; init; }

    public float MaxCoreEnergy { get; init; }

    public float GenerateCoreValue { get; init; }
}

public sealed class BattleshipEnhanceTable
    : UpgradeTable<BattleshipEnhanceTable, BattleshipEnhanceTable.FieldType, BattleshipEnhanceData>
{
    /// <summary>
    /// There is no member for the level: it reaches Read as an argument, as the id does.
    /// </summary>
    public enum FieldType
    {
        UniqueID,
        UnlockFlag,
        UpgradeCost,
        Resource,
        RequiredPowerStones,
        MaxCount,
        PhysicalDamage,
        PhysicalAttackSpeed,
        OpticalDamage,
        OpticalAttackSpeed,
        PowerStoneSensorRange,
        PowerStoneMultiple,
        MaxCoreEnergy,
        GenerateCoreValue,
    }

    /// <summary>
    /// Null means no match. The level isn't capped here first, as BattleshipTable does with its
    /// tier.
    /// </summary>
    public BattleshipEnhanceData? GetBattleshipEnhanceData(string uniqueId, int level) => Find(uniqueId, level);

    protected override BattleshipEnhanceData Read(string uniqueId, int level, RecordEnumerator row) => new()
    {
        UniqueId = uniqueId,
        UpgradeValue = level,
        UnlockFlagId = row.ParseString(FieldType.UnlockFlag),
        UpgradeCost = row.ParseCount(FieldType.UpgradeCost),
        ModelPath = row.ParsePath(FieldType.Resource, Constants.BattleshipEnhanceModelRoot),
        ThumbnailPath = row.ParsePath(FieldType.Resource, Constants.BattleshipEnhanceThumbnailRoot),
        Costs = ParseCosts(row),
        MaxCount = row.ParseCount(FieldType.MaxCount),
        PhysicalDamage = row.ParseAmount(FieldType.PhysicalDamage),
        PhysicalAttackSpeed = row.ParseAmount(FieldType.PhysicalAttackSpeed),
        OpticalDamage = row.ParseAmount(FieldType.OpticalDamage),
        OpticalAttackSpeed = row.ParseAmount(FieldType.OpticalAttackSpeed),
        PowerStoneSensorRange = row.ParseAmount(FieldType.PowerStoneSensorRange),
        PowerStoneMultiple = row.ParseAmount(FieldType.PowerStoneMultiple),
        MaxCoreEnergy = row.ParseAmount(FieldType.MaxCoreEnergy),
        GenerateCoreValue = row.ParseAmount(FieldType.GenerateCoreValue),
    };

    /// <summary>
    /// Prices 10, 20, 30 stay as they are, and a fourth purchase again costs 30. A price of 0 is
    /// allowed.
    /// </summary>
    private static ReadOnlyList<int> ParseCosts(RecordEnumerator row)
    {
        var costs = row.ParseInt32Array(FieldType.RequiredPowerStones);
        // One negative price rejects the row; the error shows the whole list.
        if (costs.Any(cost => cost < 0))
            throw new InvalidFieldException(FieldType.RequiredPowerStones, string.Join(",", costs), "0보다 작은 값을 가질 수 없습니다.");

        // An empty cell becomes a single price of 0, so that taking the last price works for free
        // enhancements too.
        return new(costs.Count > 0 ? costs : [0]);
    }
}
