using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Tests.Pilots;

namespace Bench.Soak;

/// <summary>What the player has achieved. Earning all of it would take the soak's whole time, so it comes from made-up backups.</summary>
internal static class Merits
{
    private static PlayerManager Player => PlayerManager.Instance;

    public static void Invent(Random dice)
    {
        Player.LoadDefaultPlayerData();
        (Player.TutorialComplete, Player.ActPoint) = (true, dice.Next(20));
        Player.SetCash(CashType.OutGamePowerstone, dice.Next(200_000));
        Player.SetCash(CashType.TierUPCash, dice.Next(500));
        foreach (var watch in Watch.All.Take(dice.Next(Watch.All.Count() + 1)))
        {
            var result = Player._playerData.FindMission(watch.Data.UniqueId);
            (result.ClearCount, result.Rank, result.BestTime) = (1, dice.Next(1, 4), dice.Next(20, 300));
            Player.InitUnlockFlags(watch.Data.UnlockFlags);
        }

        // Levels hand out ships, and theirs hand out gear, as the profile comes back from the server.
        for (var round = 0; round < 3; round++)
        {
            foreach (var info in Player._playerData.Upgrades.SelectMany(group => group).Where(info => info.UpgradeValue > 0 && !info.IsLocked))
                info.UpgradeValue = Math.Max(info.UpgradeValue, dice.Next(info.MaxValue + 1));
            Player.ChooseMainBattleship(Enumerable.Range(0, Player.Battleships.Length).Where(i => !Player.Battleships[i].IsLocked).MaxBy(_ => dice.Next()));
            Player.LoadFromBytes(Player.GetBytes());
        }
        LobbyManager.MenuType = LobbyMenuType.PrevMainMenu;
    }

    /// <summary>Mostly one of the hardest that are open, and often one with a boss.</summary>
    public static Watch AnyOpenWatch(Random dice)
    {
        var open = Watch.All.Where(watch => Player._playerData.FindMission(watch.Data.UniqueId).ServerId > 0).ToArray();
        if (dice.Next(3) == 0 && Array.FindAll(open, watch => watch.Data.HasBoss) is [_, ..] bosses)
            open = bosses;
        return open[Math.Max(dice.Next(open.Length), dice.Next(open.Length))];
    }

    /// <summary>What the game believes must be there at the next start too.</summary>
    public static void CompareWithServer()
    {
        var believed = Facts();
        Player.Login();
        if (believed.Except(Facts()).ToArray() is [_, ..] lost)
            Log.Error($"The server doesn't know of {string.Join(", ", lost)}.");
    }

    private static string[] Facts() =>
    [
        $"{Player.Cash(CashType.OutGamePowerstone)} stones",
        $"{Player.Cash(CashType.TierUPCash)} minerals",
        $"{Player.Survival.CompleteCount} survival runs up to reward {Player.Survival.RewardLevel}",
        .. Player._playerData.Upgrades.SelectMany(group => group).Where(info => !info.IsLocked).Select(info => $"{info.UniqueId} at {info.UpgradeValue}"),
        .. Player._playerData.Story.Missions().Concat(Player._playerData.Extra.Missions()).SelectMany(missions => missions)
            .Select(mission => $"{mission.Result.ClearCount} clears of {mission.Id} with rank {mission.Result.Rank}"),
    ];
}
