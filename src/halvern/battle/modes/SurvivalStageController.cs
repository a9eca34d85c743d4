/*
 * Runs survival as a state machine: a count-down, then fights and pauses in turn, until the run
 * ends and its result shows. OnInit draws the schedules of all groups, and the fight hands those
 * of the current group to the wave machine of the base class. A group ends with its boss or when
 * the field is empty; ChangeGroup then raises the level, draws the next group and sets a timer
 * that leads back into the fight. Finish only notes a result, which CheckResult picks up in the
 * next update of a fight or a pause.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.StageControllers;

using Engine;
using Tarn;
using State = Tarn.FsmState<SurvivalStageController.StageState, SurvivalStageController.StageEvent>;

/// <summary>A run without end: groups of waves drawn by lot, each with a boss, and each a level harder than the last.</summary>
public sealed partial class SurvivalStageController : WaveStageController
{
    /// <summary>One of them is drawn for each group.</summary>
    internal AudioClip[] _musics = [];

    /// <summary>One of these places is drawn for the run.</summary>
    internal string[] _backgroundUniqueIds = [];

    /// <summary>Whether a group ends with its boss; else with its last enemy.</summary>
    internal bool _isChangeOnBossDie = true;

    /// <summary>A developer's start: the first group, in place of a drawn one.</summary>
    internal string _testGroupId = "";

    private readonly Fsm<StageState, StageEvent> _stageFsm;
    /// <summary>
    /// By group, then wave, then enemy. A group's place here must equal its index in the mission
    /// and boss tables, since CurrentGroupIndex looks up all three.
    /// </summary>
    private readonly List<WaveEnemyInfo[][]> _waveInfos = [];
    private AudioClip _music = null!;
    private TimerHandle _groupTimer;
    private int _levelIndex;
    private int _waveCount;

    // Summed in single precision, an hour of frames would be seconds too long.
    private double _recordTime;

    public SurvivalStageController()
    {
        // WaitingChange checks for a result too, because the ship can still die between groups,
        // where Fight doesn't run; for the same reason that pause adds nothing to the recorded
        // time.
        _stageFsm = new(StageState.WaitingToStart)
        {
            new State(StageState.WaitingToStart, (_, state) => CountDown(() => Launch(state)), finishedState: StageState.InProgress),
            new State(StageState.InProgress, (_, _) => StartWaves(_waveInfos[CurrentGroupIndex]), _ => Fight(), (_, _) => EndGroup(),
                transitions: [new(StageEvent.ChangeGroup, StageState.WaitingChange)]),
            new State(StageState.WaitingChange, (_, state) => ChangeGroup(state), _ => CheckResult(), finishedState: StageState.InProgress),
            new State(StageState.WaitingResult, (_, state) => StandDown(state), finishedState: StageState.Result),
            new State(StageState.Result, (_, state) => ShowResult(state)),
        };
        _stageFsm.GlobalTransitions.Add(StageEvent.Settled, StageState.WaitingResult);
    }

    public enum StageState
    {
        WaitingToStart,
        WaitingChange,
        InProgress,
        WaitingResult,
        Result,
    }

    public enum StageEvent
    {
        ChangeGroup,
        Settled,
    }

    /// <summary>The group's position in its table, from 0.</summary>
    public int CurrentGroupIndex { get; private set; }

    /// <summary>None before the start, and once the result shows.</summary>
    public StageState? CurrentState => _stageFsm.CurrentFsmState?.State;

    protected override bool IsSurvival => true;

    private static SurvivalMissionTable Groups => SurvivalMissionTable.Instance;

    private SurvivalLevelData Level => SurvivalLevelTable.Instance.GetSurvivalLevelData(_levelIndex)
        ?? throw new KeyNotFoundException($"index: {_levelIndex}과 일치하는 SurvivalLevel 테이블 레코드가 없습니다.");

    /// <summary>Everything that any group needs is loaded now: a change of groups loads nothing.</summary>
    public override IEnumerator OnInit()
    {
        // One group after the other: each waits until the last has been added, so the count in the
        // log prefix is right and the places follow the table.
        foreach (var group in Groups.SurvivalData.Values)
            yield return BuildSchedules(group.Values, _waveInfos.Add, $"그룹 {_waveInfos.Count + 1} ");
        yield return LoadEnemies(_waveInfos.SelectMany(group => group), Enumerable.Range(0, Groups.GroupCount).Select(BossOf));
    }

    public override void OnStart()
    {
        base.OnStart();
        TakeCommand(Battleship.StartingPowerStone + Level.BonusPowerstone);
        // Set before the machine starts, since deployments read the level from the stage.
        Stage.MissionLevel = Level.EnemyLevel;

        _stageTitle.Value = StringTable.GetText("SurvivalStageTitle");
        ShowTime();
        _wave.Value = "0";
        _resultWindow.Init(Player.Survival.BestTime);
        _resultWindow.SceneObject.Active = false;
        MusicManager.Instance.Play(_musics[Draw(_musics.Length, multiplier: 11111, from: 1)]);
        _stageFsm.Start();
    }

    public override void OnUpdate() => _stageFsm.Update();

    protected override IEnumerable<Promise<NoValue>> SetUpSteps()
    {
        foreach (var step in StartGameSteps())
            yield return step;
        // Only now are the tables loaded that the draw reads: the code between two steps runs when
        // the step before it has ended.
        CurrentGroupIndex = FirstGroup();
        yield return Stage.Init(this, "Background_" + _backgroundUniqueIds[Draw(_backgroundUniqueIds.Length, multiplier: 111111, from: 1)]);
    }

    protected override void OnWaveStart()
    {
        // The boss comes with the group's last wave: of 3 waves, the one with index 2.
        if (CurrentWaveIndex + 1 == _waveInfos[CurrentGroupIndex].Length)
            CallBoss(BossOf(CurrentGroupIndex), Level.BossLevel);
        _wave.Value = $"{++_waveCount}";
    }

    protected override void OnBattleshipDied()
    {
        // Otherwise the boss's time limit could still run out and replace the result.
        ClearBossTimers();
        Finish(Result.SurvivalEnd);
    }

    /// <summary>Whoever of its group still lives stays for the next.</summary>
    protected override void OnBossDefeated()
    {
        if (_isChangeOnBossDie && !IsFinished)
            _stageFsm.Event(StageEvent.ChangeGroup);
    }

    protected override void OnTimeOver() => Finish(Result.TimeOver);

    protected override void OnBossMusicPlays(AudioClip clip) => _music = clip;

    private static BossData BossOf(int group) => SurvivalBossTable.Instance.GetSuvivalBossData(group).BossData;

    /// <summary>An index below a count.</summary>
    private static int Draw(int count, int multiplier, int from = 0) => Chance.Between(from, count * multiplier) % count;

    private int FirstGroup()
    {
        if (_testGroupId.Length == 0)
            return DrawGroup(multiplier: 111111) ?? throw new InvalidOperationException($"No survival group is open at level {_levelIndex + 1}.");
        // The table answers below 0 for a key it doesn't hold. A group named here is taken even if
        // the first level doesn't open it.
        return Groups.FindGroupIndexByKey(_testGroupId) is var index and >= 0
            ? index
            : throw new KeyNotFoundException($"groupId: {_testGroupId}과 일치하는 SurvivalMissionTable 테이블 레코드가 없습니다.");
    }

    /// <summary>One of the groups that this level opens; none when there is none.</summary>
    private int? DrawGroup(int multiplier, int except = -1)
    {
        // Without a group that fits, the loop below would never end.
        if (!Enumerable.Range(0, Groups.GroupCount).Any(Fits))
            return null;
        while (true)
        {
            if (Draw(Groups.GroupCount, multiplier) is var group && Fits(group))
                return group;
        }

        // The default of -1 excludes no group.
        bool Fits(int group) => group != except && Groups.CompareSelectIndex(group, _levelIndex + 1);
    }

    private void Launch(State state)
    {
        Logger.Info($"서바이벌 시작.({SceneTime:0.000})");
        Stage.Battleship!.BattleshipHandle.ActivePassiveSurvival();
        state.Finish();
    }

    private void Fight()
    {
        // First, so a run that has ended neither gains time nor deploys another enemy.
        if (CheckResult())
            return;

        _recordTime += Clock.FrameSeconds;
        ShowTime();
        UpdateWaves();
        // The other way for a group to end: its waves are over and nobody is left, as when the
        // boss's death doesn't end it.
        if (!AreWavesRunning && Stage.DeployedEnemies.Count == 0)
            _stageFsm.Event(StageEvent.ChangeGroup);
    }

    private void EndGroup()
    {
        StopWaves();
        ClearBossTimers();
    }

    private void ChangeGroup(State state)
    {
        // Stops at the last row: with 20 levels the index stays at 19, and each further group is
        // as hard and pays the same bonus.
        _levelIndex = Math.Min(_levelIndex + 1, SurvivalLevelTable.Instance.MaxLevel - 1);
        Stage.Battleship!.PowerStoneManagement.CollectPowerStone(Level.BonusPowerstone);
        Stage.MissionLevel = Level.EnemyLevel;

        // When the current group is the only one open, it is played again.
        var next = DrawGroup(multiplier: 1111111, except: CurrentGroupIndex) ?? CurrentGroupIndex;
        Logger.Info($"새로운 그룹으로 변경.({CurrentGroupIndex + 1} -> {next + 1})");
        CurrentGroupIndex = next;
        _music = _musics[Draw(_musics.Length, multiplier: 111111)];
        Logger.Info($"새로운 BGM으로 변경.({_music.Name})");

        // The group and its music are read when the timer fires. StandDown clears it, so a run
        // that ends in the pause starts no further group.
        After(ref _groupTimer, Level.GroupStartDelay, () =>
        {
            Logger.Info($"그룹 {CurrentGroupIndex + 1}, 웨이브 1 시작.({SceneTime:0.000})");
            MusicManager.Instance.Play(_music);
            state.Finish();
        });
    }

    private void ShowTime() => _time.ShowLongClock((float)_recordTime);
}
