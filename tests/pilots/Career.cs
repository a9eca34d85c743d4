using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;

namespace Tests.Pilots;

/// <summary>A mission's place in the menus.</summary>
public readonly record struct Watch(bool IsExtra, int Difficulty, int Chapter, int Index)
{
    /// <summary>All of them in a player's order: the story, and from its 23rd mission on an extra one after every third.</summary>
    public static IEnumerable<Watch> All => Track(isExtra: false).Select((watch, i) => (watch, Place: i + 1f))
        .Concat(Track(isExtra: true).Select((watch, i) => (watch, Place: 23.5f + 3 * i)))
        .OrderBy(pair => pair.Place).Select(pair => pair.watch);

    public MissionData Data => MissionTable.Instance.GetMissionData(ChapterTable.Instance.GetChapterData(Difficulty, Chapter, IsExtra)!.MissionIds[Index])!;

    private static IEnumerable<Watch> Track(bool isExtra) =>
        from difficulty in isExtra ? PlayerManager.Instance.ExtraChapters() : PlayerManager.Instance.StoryChapters()
        from chapter in difficulty.Value.Index()
        from index in Enumerable.Range(0, chapter.Item.MissionResults.Length)
        select new Watch(isExtra, difficulty.Key, chapter.Index + 1, index);
}

/// <summary>The careful pilot between battles: it spends only what it has earned.</summary>
public sealed class Career(Sitting sitting)
{
    private readonly Harbour _harbour = new(sitting);
    private readonly CarefulPilot _pilot = new();

    private static PlayerManager Player => PlayerManager.Instance;

    private static IEnumerable<UpgradeInfo> Gear => [Player.Battleship.Modules[0], .. Player.Turrets, .. Player.Skills, .. Player.Battleship.Enhances];

    /// <summary>Whether the ship that is flown has nothing left to buy.</summary>
    public static bool IsComplete => Gear.Append(Player.Battleship).All(info => info.ReachedMaxValue);

    /// <summary>From the title to the lobby, for a new player through the tutorial.</summary>
    public void Begin() => _harbour.Arrive();

    /// <summary>From the lobby through a mission and back; a battle that doesn't end within the limit is an error.</summary>
    public Flight Fly(Watch watch, float limit = 900)
    {
        var battle = _harbour.Launch(watch);
        var flight = _pilot.Fly(battle, limit);
        if (battle.Stage.HUD.EnableInput)
            throw new TimeoutException($"{watch.Data.UniqueId} doesn't end. {battle}");
        _harbour.Return(battle);
        return flight;
    }

    /// <summary>Lets another pilot try a mission with this profile; it costs and earns nothing.</summary>
    public Flight Lend(Pilot guest, Watch watch, float limit)
    {
        var flight = guest.Fly(Battle.Rehearse(watch.Data.UniqueId), limit);
        SceneChanger.Load(SceneType.Lobby);
        _harbour.Arrive();
        return flight;
    }

    /// <summary>Moves to another ship if that is earned, and fits it out with what is in the purse.</summary>
    public void ChangeTo(string ship)
    {
        if (Player.Battleship.UniqueId == ship || Player.FindBattleship(ship).IsLocked)
            return;
        _harbour.Choose(Player.FindBattleshipIndex(ship));
        Shop();
    }

    /// <summary>Minerals go into tiers; stones into ship levels until nothing more opens by them, then into whatever is cheapest.</summary>
    /// <returns>What was bought.</returns>
    public List<UpgradeInfo> Shop()
    {
        var bought = new List<UpgradeInfo>();
        while ((Player.Battleship.Upgradable ? Player.Battleship : Wish()) is { Upgradable: true } wish)
        {
            _harbour.Buy(wish);
            bought.Add(wish);
        }
        return bought;
    }

    private static UpgradeInfo? Wish() => Player.Turrets.Concat<UpgradeInfo>(Player.Skills).Any(info => info.IsLocked)
        ? Player.Battleship.Modules[0]
        : Gear.Where(info => !info.ReachedMaxValue).MinBy(info => info.UpgradeCost);
}
