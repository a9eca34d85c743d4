namespace Halvern;

/// <summary>Counts a play and pays for it. When the server doesn't take it, the player is told, and it isn't counted either.</summary>
internal static class BattleStart
{
    public static bool TryPay(MissionInfo mission)
    {
        mission.PlayCount++;
        if (ServerManager.Instance.StartMission(mission))
            return true;

        mission.PlayCount--;
        return false;
    }

    public static bool TryPay(SurvivalInfo survival, int ap)
    {
        survival.PlayCount++;
        if (ServerManager.Instance.StartSurvivalMission(survival, ap))
            return true;

        survival.PlayCount--;
        return false;
    }
}
