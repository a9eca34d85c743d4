/*
 * Binds the shared upgrade rules to turrets: TurretTable gives the data and top level for an id,
 * ServerManager does the paying.
 */
namespace Halvern;

public sealed class TurretInfo(string uniqueId, int level) : UpgradeInfo<TurretData>(uniqueId, level)
{
    public override int MaxValue => TurretTable.Instance.GetMaxLevel(UniqueId);

    public override TurretData? GetData(int level) => TurretTable.Instance.GetTurretData(UniqueId, level);

    /// <summary>
    /// On false, Upgrade and UpgradeFully leave the level as it was.
    /// </summary>
    protected override bool Buy(int level, int cost) => ServerManager.Instance.UpgradeLevelOfTurret(level, cost, ServerId);
}

/// <summary>All turrets that one battleship can have.</summary>
public sealed class TurretInfoArray
{
    /// <summary>The battleship's id.</summary>
    public string UniqureId { get; init; } = "";

    public TurretInfo[] Infos { get; set; } = [];
}
