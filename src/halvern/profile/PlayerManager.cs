using System;
using System.Collections.Generic;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>
/// Owns the player's profile. The game server keeps the progress; every load starts from a fresh copy of the
/// starting profile and fills it from there.
/// </summary>
public sealed partial class PlayerManager : ComponentSingleton<PlayerManager>
{
    internal PlayerData _playerData = new();

    private PlayerData _defaultPlayerData = null!;
    private ILogger _logger = null!;

    public override bool IsGlobal => true;

    public string PlayerDataFilePath { get; private set; } = "";

    public int ActPoint
    {
        get => _playerData.ActPoint;
        set => _playerData.ActPoint = value;
    }

    /// <summary>Seconds until the next action point grows.</summary>
    public float APRemaindCoolTime
    {
        get => _playerData.APRemaindCoolTime;
        set => _playerData.APRemaindCoolTime = value;
    }

    /// <summary>How many rewards the player may still collect in the lobby today.</summary>
    public float LobbyAdRemaindCount
    {
        get => _playerData.LobbyAdRemaindCount;
        set => _playerData.LobbyAdRemaindCount = Argument.NotNegative(value);
    }

    public float ResultAdRemaindCount
    {
        get => _playerData.ResultAdRemaindCount;
        set => _playerData.ResultAdRemaindCount = Argument.NotNegative(value);
    }

    /// <summary>Seconds until the lobby has its next reward.</summary>
    public float LobbyADRemaindCoolTime
    {
        get => _playerData.ADRemaindCoolTime;
        set => _playerData.ADRemaindCoolTime = value;
    }

    public bool TutorialComplete
    {
        get => _playerData.TutorialComplete;
        set => _playerData.TutorialComplete = value;
    }

    public bool ReviewComplete
    {
        get => _playerData.ReviewComplete;
        set => _playerData.ReviewComplete = value;
    }

    public int Difficulty
    {
        get => _playerData.Story.Difficulty;
        set => _playerData.Story.Difficulty = value;
    }

    public int ExtraDifficulty
    {
        get => _playerData.Extra.Difficulty;
        set => _playerData.Extra.Difficulty = value;
    }

    /// <summary>The battleship that flies. While the player looks around, another one may be selected.</summary>
    public int MainBattleshipIndex { get; private set; }

    public int SelectedBattleshipIndex
    {
        get => _playerData.SelectedBattleshipIndex;
        set => _playerData.SelectedBattleshipIndex = value;
    }

    public BattleshipInfo[] Battleships => _playerData.Battleships;

    public BattleshipInfo Battleship => _playerData.Battleship;

    /// <summary>The turrets of the selected battleship.</summary>
    public TurretInfo[] Turrets => _playerData.Turrets;

    /// <summary>The skills of the selected battleship.</summary>
    public SkillInfo[] Skills => _playerData.Skills;

    public AssistBotInfo[] AssistBots => _playerData.AssistBots;

    /// <summary>Where the player is in the story. There is none before the first load.</summary>
    public MissionInfo Mission { get; private set; } = null!;

    /// <summary>Where the player is in the extra missions. There is none before the first load.</summary>
    public MissionInfo ExtraMission { get; private set; } = null!;

    /// <summary>Whether the mission about to be played is an extra one.</summary>
    public bool IsPlayerExtra { get; set; }

    /// <summary>Where the player is on the track that is played; a first clear moves it on.</summary>
    public MissionInfo CurrentMission => IsPlayerExtra ? ExtraMission : Mission;

    public SurvivalInfo Survival => _playerData.Survival;

    public Statistics Stats => _playerData.Stats;

    /// <summary>The best ranks of all missions together.</summary>
    public int TotalMissionRank { get; set; }

    /// <summary>Power stones for one reward in the lobby.</summary>
    public int AdRewardValue => TotalMissionRank * 100 + 500;

    public int Cash(CashType type) => _playerData.GetCash(type);

    public void SetCash(CashType type, int value) => _playerData.SetCash(type, value);

    public int CurrentDifficulty(bool isExtra) => _playerData.Track(isExtra).Difficulty;

    /// <summary>The chapters of the track's current difficulty.</summary>
    public ChapterInfo[] CurrentChapters(bool isExtra) => [.. _playerData.Track(isExtra).Chapters[CurrentDifficulty(isExtra)]];

    /// <summary>The chapters of the story by difficulty, each in their order.</summary>
    public Dictionary<int, List<ChapterInfo>> StoryChapters() => _playerData.Story.Chapters;

    /// <summary>As <see cref="StoryChapters"/>, for the extra missions.</summary>
    public Dictionary<int, List<ChapterInfo>> ExtraChapters() => _playerData.Extra.Chapters;

    public int FindBattleshipIndex(string battleshipUniqueId)
    {
        var index = Array.FindIndex(Battleships, battleship => battleship.UniqueId == battleshipUniqueId);
        return index >= 0 ? index : throw new ArgumentException("잘못된 베틀쉽 유니크 아이디 입니다.", nameof(battleshipUniqueId));
    }

    public BattleshipInfo FindBattleship(int index) => Battleships[index];

    public BattleshipInfo FindBattleship(string battleshipUniqueId) => Battleships[FindBattleshipIndex(battleshipUniqueId)];

    public TurretInfo[] FindTurrets(int index) => _playerData.TurretsArray[index].Infos;

    public TurretInfo[] FindTurrets(string battleshipUniqueId) => FindTurrets(FindBattleshipIndex(battleshipUniqueId));

    public SkillInfo[] FindSkills(int index) => _playerData.SkillArray[index].Infos;

    public SkillInfo[] FindSkills(string battleshipUniqueId) => FindSkills(FindBattleshipIndex(battleshipUniqueId));

    public void ChooseMainBattleship(int index) => MainBattleshipIndex = SelectedBattleshipIndex = index;

    /// <summary>Loads the profile of this device's captain.</summary>
    /// <returns>Fulfilled when the profile is there. After a failure it stays open: the game starts again.</returns>
    public Promise<NoValue> Login() => LoadFromServer(server => server.Login());

    /// <summary>Loads the profile of the captain to whom the stored game-services user belongs.</summary>
    /// <returns>As for <see cref="Login"/>.</returns>
    public Promise<NoValue> SignIn() => LoadFromServer(server => server.SignIn(StoredAccount.MarketID));

    /// <summary>Binds a game-services user to the captain, if that is possible.</summary>
    public Promise<NoValue> Authentication(string strUID)
    {
        ServerManager.Instance.Authentication(strUID);
        return Promise.Resolve<NoValue>(this, default);
    }

    /// <summary>For battles that are started without signing in: tells the player and waits for the window.</summary>
    public Promise<NoValue> Load() => ServerManager.Instance.IsLogin
        ? Promise.Resolve<NoValue>(this, default)
        : NoticeWindow.Instance.Show(StringTable.GetText("Login되어 있지 않습니다."));

    /// <summary>Forgets the player: a new one begins.</summary>
    public void LoadDefaultPlayerData() => Replace(DeepCopy(_defaultPlayerData));

    /// <summary>Flies the ships and weapons of a test.</summary>
    public void SetTestData(PlayerData testData, int selectedIndex)
    {
        var playerData = DeepCopy(_defaultPlayerData);
        playerData.SelectedBattleshipIndex = selectedIndex;
        playerData.UnlockFlags = testData.UnlockFlags;
        playerData.Battleships = testData.Battleships;
        playerData.Turrets = testData.Turrets;
        playerData.Skills = testData.Skills;
        Replace(playerData);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        PlayerDataFilePath = Utils.CombinePath(Application.DataFolder, "PlayerData.bin");

        foreach (var track in new[] { _playerData.Story, _playerData.Extra })
        {
            track.AddMissingChapters();
            track.Set(0, 1, 0);
        }
        if (!_playerData.IsValid)
            throw new InvalidOperationException("PlayerData 내용이 유효하지 않습니다.");

        _defaultPlayerData = DeepCopy(_playerData);
    }

    private Promise<NoValue> LoadFromServer(Action<ServerManager> signIn)
    {
        var server = ServerManager.Instance;
        server.Release();
        _playerData = DeepCopy(_defaultPlayerData);

        signIn(server);
        server.GetBattleships();
        server.GetMissions();
        server.GetSurvivalMission();
        CheackUnlockFlags();
        BindCursors();
        return Promise.Create<NoValue>(this, (resolve, _) =>
        {
            if (!server.HasFailed)
                resolve(default);
        });
    }

    private void Replace(PlayerData playerData)
    {
        _playerData = playerData;
        MainBattleshipIndex = playerData.SelectedBattleshipIndex;
        BindCursors();
    }

    /// <summary>A cursor moves in the profile that it was made for.</summary>
    private void BindCursors() => (Mission, ExtraMission) = (new(_playerData, isExtra: false), new(_playerData, isExtra: true));
}
