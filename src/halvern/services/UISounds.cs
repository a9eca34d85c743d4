namespace Halvern;

/// <summary>The interface's sounds by what they mean, for <see cref="UISoundManager.Play"/>.</summary>
public static class UISounds
{
    /// <summary>Most buttons and switches.</summary>
    public const string Click = "UI_ButtonSelect_02";

    public const string Back = "UI_ButtonSelect_07";

    public const string OpenMenu = "UI_ButtonSelect_01";

    public const string PickTurret = "UI_ButtonSelect_03";

    /// <summary>Something is settled: a start, an upgrade, a turret on its base.</summary>
    public const string Confirm = "UI_ButtonSelect_04";

    public const string PickMission = "UI_ButtonSelect_05";

    public const string TurnWheel = "UI_ButtonSelect_06";

    public const string PageShips = "UI_ButtonSelect_08";

    /// <summary>Stones go into a skill or an enhancement.</summary>
    public const string Spend = "UI_ButtonSelect_09";

    /// <summary>One of the many ticks of a number that counts up.</summary>
    public const string Count = "UI_Count";

    /// <summary>A second of the count before a battle.</summary>
    public const string CountDown = "UI_CountDown";

    public const string Launch = "UI_Launch";

    public const string Medal = "UI_Medal";

    public const string BossAlarm = "UI_BossAlarm";

    public const string OperatorNotice = "UI_OperatorNotice";

    public const string LevelUp = "UI_Levelup_up";

    public const string NewLevel = "UI_Levelup_level";

    public const string Gift = "UI_UpgradeResult";

    public const string GiftClosed = "UI_PopupEnd";
}
