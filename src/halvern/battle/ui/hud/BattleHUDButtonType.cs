namespace Halvern.Battle.UI;

/// <summary>The kinds of presses. Of those that one frame brings, only the smallest takes effect.</summary>
public enum BattleHUDButtonType
{
    Menu,
    Skill,
    Enhance,
    TurretManagement,
    ToggleSkillOn,
    ToggleSkillOff,

    /// <summary>No press; never queued.</summary>
    NONE = int.MaxValue,
}
