using System;

namespace Halvern;

/// <summary>How far the player has improved one thing, and what the next step takes.</summary>
public abstract class UpgradeInfo
{
    private int _upgradeValue;

    protected UpgradeInfo(string uniqueId, int level)
    {
        if (string.IsNullOrEmpty(uniqueId))
            throw new ArgumentException("빈 문자열일 수 없습니다", nameof(uniqueId));

        UniqueId = uniqueId;
        _upgradeValue = Argument.NotNegative(level);
    }

    public string UniqueId { get; }

    /// <summary>What the game server calls it; below 1 while the server has no such thing.</summary>
    public int ServerId { get; set; } = -1;

    /// <summary>The level; a battleship's tier.</summary>
    public int UpgradeValue
    {
        get => _upgradeValue;
        set => _upgradeValue = Checked(value);
    }

    /// <summary>The highest level that the tables have; 0 for an id that they don't know.</summary>
    public abstract int MaxValue { get; }

    public bool ReachedMaxValue => UpgradeValue == MaxValue;

    /// <summary>Also while the tables have no such level.</summary>
    public abstract bool IsLocked { get; }

    /// <summary>What the next level costs; 0 when there is none.</summary>
    public abstract int UpgradeCost { get; }

    public abstract CashType UpgradeCashType { get; }

    public abstract bool HaveEnoughCash { get; }

    /// <summary>The flag that the reached level hands out; empty for none.</summary>
    public virtual string ReleaseUnlockFlag => "";

    public bool Upgradable => !IsLocked && !ReachedMaxValue && HaveEnoughCash;

    /// <summary>Buys the next level. Answers whether the game server agreed; if not, nothing has changed.</summary>
    public bool Upgrade()
    {
        var level = Checked(UpgradeValue + 1);
        if (!Buy(level, UpgradeCost))
            return false;

        UpgradeValue = level;
        return true;
    }

    /// <summary>Takes the highest level for nothing.</summary>
    internal void UpgradeFully()
    {
        if (UpgradeValue < MaxValue && Buy(MaxValue, cost: 0))
            UpgradeValue = MaxValue;
    }

    public override string ToString() => $"({UniqueId}, {UpgradeValue})";

    /// <summary>Pays for a level where the purse is kept.</summary>
    protected abstract bool Buy(int level, int cost);

    private int Checked(int value) => Argument.NotNegative(value) > MaxValue
        ? throw new ArgumentOutOfRangeException(nameof(value), value, "MaxLevel보다 클 수 없습니다.")
        : value;
}

/// <typeparam name="T">What the tables say of one level.</typeparam>
public abstract class UpgradeInfo<T>(string uniqueId, int level) : UpgradeInfo(uniqueId, level)
    where T : UpgradeData
{
    /// <summary>None at level 0 and for an id that the tables don't know.</summary>
    public T? Data => GetData(UpgradeValue);

    public T? NextData => GetData(UpgradeValue + 1);

    public T? MaxData => GetData(MaxValue);

    public override bool IsLocked => Data is not { } data || !PlayerManager.Instance.HasUnlockFlag(data.UnlockFlagId);

    public override int UpgradeCost => Data is null || ReachedMaxValue ? 0 : NextData!.UpgradeCost;

    public override CashType UpgradeCashType => Data?.UpgradeCashType ?? CashType.OutGamePowerstone;

    public override bool HaveEnoughCash => Data is not null && PlayerManager.Instance.Cash(UpgradeCashType) >= UpgradeCost;

    public virtual bool IsValid => UpgradeValue == 0 ? MaxValue > 0 : Data is not null;

    public abstract T? GetData(int level);
}
