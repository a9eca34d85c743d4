/*
 * Binds the shared upgrade rules to skills: ActiveSkillTable gives the data and top level for an
 * id, ServerManager does the paying.
 */
namespace Halvern;

public sealed class SkillInfo(string uniqueId, int level) : UpgradeInfo<ActiveSkillData>(uniqueId, level)
{
    public override int MaxValue => ActiveSkillTable.Instance.GetMaxLevel(UniqueId);

    public override ActiveSkillData? GetData(int level) => ActiveSkillTable.Instance.GetActiveSkillData(UniqueId, level);

    /// <summary>
    /// Upgrade and UpgradeFully raise the level only after this returns true.
    /// </summary>
    protected override bool Buy(int level, int cost) => ServerManager.Instance.UpgradeLevelOfSkill(level, cost, ServerId);
}

/// <summary>All skills that one battleship can have.</summary>
public sealed class SkillInfoArray
{
    /// <summary>The battleship's id.</summary>
    public string UniqureId { get; init; } = "";

    public SkillInfo[] Infos { get; set; } = [];
}
