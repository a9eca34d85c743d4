using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Engine;

/// <summary>All that a player has. It guards what it holds and knows neither files nor servers.</summary>
public sealed class PlayerData
{
    /// <summary>Seconds: a hundred hours, which no battle lasts.</summary>
    internal const float LongestTime = 100 * 3600;

    internal List<string> _unlockFlags = ["Unlock_Easy"];
    internal int _selectedBattleshipIndex;
    internal BattleshipInfo[] _battleships = [];
    internal TurretInfoArray[] _turrets = [];
    internal SkillInfoArray[] _skills = [];
    internal AssistBotInfo[] _assistBots = [];

    private readonly Dictionary<CashType, int> _dictCash =
        new() { [CashType.OutGamePowerstone] = 0, [CashType.TierUPCash] = 0 };

    private int _actPoint;

    // By the clock on the wall: waits go on in every menu, in battle and in a minimised window.
    private float _nextActPointAt;
    private float _nextLobbyRewardAt;

    public int ActPoint
    {
        get => _actPoint;
        set => _actPoint = Argument.NotNegative(value);
    }

    /// <summary>Seconds until the next action point grows.</summary>
    public float APRemaindCoolTime
    {
        get => SecondsTo(_nextActPointAt);
        set => _nextActPointAt = Clock.WallNow + value;
    }

    /// <summary>How many rewards the player may still collect in the lobby today.</summary>
    public float LobbyAdRemaindCount { get; set; }

    public float ResultAdRemaindCount { get; set; }

    /// <summary>Seconds until the lobby has its next reward.</summary>
    public float ADRemaindCoolTime
    {
        get => SecondsTo(_nextLobbyRewardAt);
        set => _nextLobbyRewardAt = Clock.WallNow + value;
    }

    public bool TutorialComplete { get; set; }

    public bool ReviewComplete { get; set; }

    /// <summary>What the player may use, in the order in which it was earned.</summary>
    public List<string> UnlockFlags
    {
        get => _unlockFlags;
        set => _unlockFlags = value;
    }

    public int SelectedBattleshipIndex
    {
        get => _selectedBattleshipIndex;
        set => _selectedBattleshipIndex = value;
    }

    public BattleshipInfo Battleship => _battleships[_selectedBattleshipIndex];

    public BattleshipInfo[] Battleships
    {
        get => _battleships;
        set => _battleships = value;
    }

    /// <summary>The turrets of the selected battleship.</summary>
    public TurretInfo[] Turrets
    {
        get => _turrets[_selectedBattleshipIndex].Infos;
        set => _turrets[_selectedBattleshipIndex].Infos = value;
    }

    /// <summary>A group for each battleship, in their order.</summary>
    public TurretInfoArray[] TurretsArray
    {
        get => _turrets;
        set => _turrets = value;
    }

    /// <summary>The skills of the selected battleship.</summary>
    public SkillInfo[] Skills
    {
        get => _skills[_selectedBattleshipIndex].Infos;
        set => _skills[_selectedBattleshipIndex].Infos = value;
    }

    /// <summary>A group for each battleship, in their order.</summary>
    public SkillInfoArray[] SkillArray
    {
        get => _skills;
        set => _skills = value;
    }

    public AssistBotInfo[] AssistBots => _assistBots;

    public MissionTrack Story { get; } = new(isExtra: false);

    public MissionTrack Extra { get; } = new(isExtra: true);

    public SurvivalInfo Survival { get; set; } = new();

    public Statistics Stats { get; set; } = new();

    public bool IsValid =>
        Story.IsValid && Extra.IsValid && Survival.IsValid
        && _battleships.All(battleship => battleship.IsValid)
        && _turrets.All(group => group.Infos.All(turret => turret.IsValid))
        && _skills.All(group => group.Infos.All(skill => skill.IsValid));

    /// <summary>Everything that has a level, in groups: the battleships, then each one's modules, enhances, turrets and skills.</summary>
    internal IEnumerable<UpgradeInfo[]> Upgrades =>
    [
        _battleships,
        .. _battleships.Select(battleship => battleship.Modules),
        .. _battleships.Select(battleship => battleship.Enhances),
        .. _turrets.Select(group => group.Infos),
        .. _skills.Select(group => group.Infos),
    ];

    public int GetCash(CashType type) => _dictCash[type];

    public void SetCash(CashType type, int value) => _dictCash[type] = Argument.NotNegative(value);

    public MissionTrack Track(bool isExtra) => isExtra ? Extra : Story;

    internal MissionResult FindMission(string missionId)
    {
        var at = ChapterTable.Instance.GetMissionChapterInfo(missionId);
        return Track(at.IsExtra).Chapters[at.Difficulty][at.ChapterIndex].MissionResults[at.MissionIndex];
    }

    private static float SecondsTo(float time) => MathF.Max(0, time - Clock.WallNow);
}
