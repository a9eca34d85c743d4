using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.Collections;

public readonly record struct StatModifier(StatAttributeType Stat, AttributeModifierType Type, float Value);

/// <summary>A battleship at one tier.</summary>
public sealed class BattleshipData : UpgradeData
{
    public override CashType UpgradeCashType => CashType.TierUPCash;

    /// <summary>None when the stat table doesn't know the ship.</summary>
    public BattleshipStatData? BaseStat { get; init; }

    /// <summary>What each ship level adds to the hull; stats that don't grow are left out.</summary>
    public required IReadOnlyList<StatModifier> TierStat { get; init; }

    /// <summary>As <see cref="TierStat"/>, but as rates on the damage of the turrets.</summary>
    public required IReadOnlyList<StatModifier> TurretTierStat { get; init; }

    public required string TemplatePath { get; init; }

    public required string ModelPath { get; init; }

    public required string ImagePath { get; init; }

    public string DestructionFxId { get; init; } = "";

    public int TurretCount { get; init; }

    /// <summary>The flag that owning this tier hands out.</summary>
    public string SkillUnlockFlag { get; init; } = "";

    /// <summary>0 for a stat that doesn't grow.</summary>
    public float GetTurretTierStat(StatAttributeType stat)
    {
        for (var i = 0; i < TurretTierStat.Count; i++)
            if (TurretTierStat[i].Stat == stat)
                return TurretTierStat[i].Value;
        return 0;
    }
}

public sealed class BattleshipTable : UpgradeTable<BattleshipTable, BattleshipTable.FieldType, BattleshipData>
{
    private const string NeverUnlock = "NeverUnlock_";

    private static readonly StatAttributeType[] HullStats =
        [StatAttributeType.Durability, StatAttributeType.PhysicalDefense, StatAttributeType.OpticalDefense];

    public enum FieldType
    {
        UniqueID,
        Tier,
        UnlockFlag,
        SkillUnlockFlag,
        UpgradeCost,
        Resource,
        DestructionFX,
        TurretCount,
        Durability,
        PhysicalDefense,
        OpticalDefense,
        T_PhysicalDamage,
        T_OpticalDamage,
    }

    /// <summary>A tier above the highest gives the highest; one below 1 gives none.</summary>
    public BattleshipData? GetBattleshipData(string uniqueId, int tier) => Find(uniqueId, Math.Min(tier, GetMaxTier(uniqueId)));

    public int GetMaxTier(string uniqueId) => GetMaxLevel(uniqueId);

    /// <summary>How many battleships there are.</summary>
    public int GetCount() => Count;

    /// <summary>The flags that a ship hands out at a tier, those of lower tiers included.</summary>
    public List<string> GetUnlockFlags(string uniqueId, int tier)
    {
        var tiers = GetLevels(uniqueId) ?? throw new Exception("잘못된 베틀쉽 모듈 유니크 아이디 입니다.");
        return
        [
            .. tiers
                .Where(data => data.UpgradeValue <= tier)
                .Select(data => data.UnlockFlagId)
                .Where(flag => flag != "" && !flag.StartsWith(NeverUnlock, StringComparison.Ordinal)),
        ];
    }

    protected override BattleshipData Read(string uniqueId, int level, RecordEnumerator row)
    {
        var tier = row.ParseCount(FieldType.Tier);
        var resource = row.ParseFilledPath(FieldType.Resource);
        if (BattleshipStatTable.Instance.GetMaxLevel(uniqueId) is > 0 and var highest && (tier < 1 || tier > highest))
            throw new InvalidFieldException(FieldType.Tier, tier, "유효한 범위가 아닙니다.");

        return new()
        {
            UniqueId = uniqueId,
            UpgradeValue = tier,
            UnlockFlagId = row.ParseString(FieldType.UnlockFlag),
            SkillUnlockFlag = row.ParseString(FieldType.SkillUnlockFlag),
            UpgradeCost = row.ParseCount(FieldType.UpgradeCost),
            TemplatePath = Constants.BattleshipRoot + resource,
            ModelPath = Constants.BattleshipModelRoot + resource,
            ImagePath = Constants.BattleshipImageRoot + resource,
            DestructionFxId = row.ParseString(FieldType.DestructionFX),
            TurretCount = row.ParseCount(FieldType.TurretCount),
            TierStat = Growing(row.ParseStats(HullStats), AttributeModifierType.Base),
            TurretTierStat = Growing(row.ParseStats(BattleshipStatTable.TurretStats, "T_"), AttributeModifierType.Rate),
            BaseStat = BattleshipStatTable.Instance.GetBattleshipStatData(uniqueId, tier),
        };
    }

    private static ReadOnlyList<StatModifier> Growing(IReadOnlyDictionary<StatAttributeType, float> stats, AttributeModifierType type) =>
        new([.. stats.Where(stat => stat.Value > 0).Select(stat => new StatModifier(stat.Key, type, stat.Value))]);
}
