namespace Halvern;

/// <summary>An assist bot. The game server knows none, so it is paid for in the profile.</summary>
public sealed class AssistBotInfo(string uniqueId, int level) : UpgradeInfo<AssistBotData>(uniqueId, level)
{
    public override int MaxValue => AssistBotTable.Instance.GetMaxLevel(UniqueId);

    public override AssistBotData? GetData(int level) => AssistBotTable.Instance.GetAssistBotData(UniqueId, level);

    protected override bool Buy(int level, int cost)
    {
        var player = PlayerManager.Instance;
        var currency = GetData(level)!.UpgradeCashType;
        player.SetCash(currency, player.Cash(currency) - cost);
        player.Save();
        return true;
    }
}
