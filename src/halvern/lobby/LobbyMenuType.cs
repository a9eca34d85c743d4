namespace Halvern.LobbyNew;

/// <summary>The menus of the lobby. Battles come back to the one that they were started from.</summary>
public enum LobbyMenuType
{
    /// <summary>The home screen.</summary>
    PrevMainMenu,

    /// <summary>The choice of battleships.</summary>
    Main,
    BattleshipUpgrade,
    TurretUpgrade,
    SkillUpgrade,
    AssistBotUpgrade,
    Survival,
    Mission,
    Extra,
}
