namespace Halvern;

/// <summary>What upgrades are paid with.</summary>
public enum CashType
{
    /// <summary>Power stones; the server calls them "cash".</summary>
    OutGamePowerstone,

    /// <summary>Minerals; the server calls them "adamantine".</summary>
    TierUPCash,
}

public enum DifficultyType
{
    Normal,
    Hard,
    Hell,
}

public enum Language
{
    English,
    Korean,
    Spanish,
    Portuguese,
}
