using System;
using System.Linq;

namespace Halvern;

/// <summary>One of the player's battleships. Its tier is its own; its level is that of its first module.</summary>
public sealed class BattleshipInfo : UpgradeInfo<BattleshipData>
{
    public BattleshipInfo(
        string uniqueId, int selectedIndex, int tier, BattleshipModuleInfo[] modules, BattleshipEnhanceInfo[] enhances)
        : base(uniqueId, tier)
    {
        ArgumentNullException.ThrowIfNull(modules);
        ArgumentNullException.ThrowIfNull(enhances);
        (SelectedIndex, Modules, Enhances) = (selectedIndex, modules, enhances);
    }

    public int SelectedIndex { get; }

    public BattleshipModuleInfo[] Modules { get; }

    public BattleshipEnhanceInfo[] Enhances { get; }

    public BattleshipStatData? BaseStatData => BattleshipStatTable.Instance.GetBattleshipStatData(UniqueId, UpgradeValue);

    /// <summary>Power stones that a battle begins with.</summary>
    public int StartingPowerStone => GetStartingPowerStone(BaseStatData);

    public override int MaxValue => BattleshipTable.Instance.GetMaxTier(UniqueId);

    public override string ReleaseUnlockFlag => Data?.SkillUnlockFlag ?? "";

    public override bool IsValid =>
        Data is not null && Modules.All(module => module.IsValid) && Enhances.All(enhance => enhance.IsValid);

    public static int GetStartingPowerStone(BattleshipStatData? baseStatData)
    {
        ArgumentNullException.ThrowIfNull(baseStatData);
        return baseStatData.StartingPowerstone;
    }

    /// <summary>A tier above the highest gives the highest.</summary>
    public override BattleshipData? GetData(int level) => BattleshipTable.Instance.GetBattleshipData(UniqueId, level);

    protected override bool Buy(int level, int cost) => ServerManager.Instance.UpgradeTierOfBattleship(level, cost);
}

public sealed class BattleshipModuleInfo(string uniqueId, int level) : UpgradeInfo<BattleshipModuleData>(uniqueId, level)
{
    /// <summary>The ship that the module belongs to, by the first part of its id.</summary>
    public int GetBattleshipIndex => UniqueId.Split('_')[0] switch
    {
        "Std" => 0,
        "Dread" => 1,
        "Nau" => 2,
        _ => throw new FormatException("언락 플레그의 첫 문자 토큰이 잘 못 되었습니다."),
    };

    public override int MaxValue => BattleshipModuleTable.Instance.GetMaxLevel(GetBattleshipIndex, UniqueId);

    /// <summary>Also while its ship is.</summary>
    public override bool IsLocked => base.IsLocked || PlayerManager.Instance.Battleships[GetBattleshipIndex].IsLocked;

    public override string ReleaseUnlockFlag => Data?.ReleaseUnlockFlag ?? "";

    /// <summary>A level above the highest gives the highest.</summary>
    public override BattleshipModuleData? GetData(int level) =>
        BattleshipModuleTable.Instance.GetBattleshipModuleData(GetBattleshipIndex, UniqueId, level);

    protected override bool Buy(int level, int cost) => ServerManager.Instance.UpgradeLevelOfBattleship(level, cost);
}

public sealed class BattleshipEnhanceInfo(string uniqueId, int level) : UpgradeInfo<BattleshipEnhanceData>(uniqueId, level)
{
    public override int MaxValue => BattleshipEnhanceTable.Instance.GetMaxLevel(UniqueId);

    public override BattleshipEnhanceData? GetData(int level) =>
        BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData(UniqueId, level);

    protected override bool Buy(int level, int cost) => ServerManager.Instance.UpgradeLevelOfEnhance(level, cost, ServerId);
}
