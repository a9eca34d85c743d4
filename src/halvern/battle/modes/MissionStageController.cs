using System;
using System.Collections;
using System.Collections.Generic;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Tarn;
using State = Tarn.FsmState<MissionStageController.StageState, MissionStageController.StageEvent>;

/// <summary>Leads through one mission: story, dialogue, count-down, waves and boss, dialogue, result.</summary>
public sealed partial class MissionStageController : WaveStageController
{
    private const float DialogueDelay = 1;

    internal OperatingSystem _operatingSystem = null!;
    internal DialoguePlayer _dialoguePlayer = null!;
    internal StoryScreen _storyScreen = null!;

    /// <summary>From the end of the battle to its last dialogue.</summary>
    internal float _resultWaitTime = 3;

    /// <summary>How long after its last spawn a wave ends, whatever of it lives.</summary>
    internal float _waveEndWaitTime = 30;

    /// <summary>A developer's start: plays this mission, and leaves profile and server alone.</summary>
    internal string _testMissionId = "";

    /// <summary>When and where the enemies of each wave come; read from the tables.</summary>
    internal WaveEnemyInfo[][] _waveInfos = [];

    private readonly Fsm<StageState, StageEvent> _stageFsm;
    private AudioClip? _music;
    private float _waveTimeOut;
    private float _startTime;
    private float _playTime;
    private float _maxHitPoint;
    private float _resultHitPoint;
    private Result _result;

    // A won battle goes on until the boss's death has been played.
    private bool _isFinished;

    public MissionStageController() => _stageFsm = new(StageState.StartStory)
    {
        new State(StageState.StartStory, (_, state) => TellStory(state), finishedState: StageState.StartDialogue),
        new State(StageState.StartDialogue, (_, state) => BeginDialogue(state), onExit: (_, _) => ResumeAfterDialogue(), finishedState: StageState.WaitingToStart),
        new State(StageState.WaitingToStart, (_, state) => CountDown(() => Launch(state)), finishedState: StageState.InProgress),
        new State(StageState.InProgress, (_, _) => BeginFight(), Fight, (_, _) => StopWaves(), finishedState: StageState.WaitingResult),
        new State(StageState.WaitingResult, (_, state) => StandDown(state), FinishWhenOver, finishedState: StageState.EndDialogue),
        new State(StageState.EndDialogue, (_, state) => After(_resultWaitTime, () => Conclude(state)), onExit: (_, _) => CloseDialogue(), finishedState: StageState.Result),
        new State(StageState.Result, (_, _) => ShowResult()),
    };

    public enum StageState
    {
        StartDialogue,
        WaitingToStart,
        InProgress,
        WaitingResult,
        EndDialogue,
        Result,
        StartStory,
    }

    public enum StageEvent;

    public enum Result
    {
        NONE,
        Success,
        Fail,
        TimeOver,
    }

    public MissionData Data { get; private set; } = null!;

    /// <summary>None before the start.</summary>
    public StageState? CurrentState => _stageFsm.CurrentFsmState?.State;

    protected override bool IsSurvival => false;

    protected override bool IsWaveOver => base.IsWaveOver || SceneTime >= _waveTimeOut;

    private bool IsTest => _testMissionId.Length > 0;

    private bool IsWon => _result == Result.NONE ? throw new InvalidOperationException("_result 값이 유효하지 않습니다.") : _result == Result.Success;

    private static MissionInfo Mission => Player.CurrentMission;

    public override IEnumerator OnInit() => LoadMission(Data, (music, waves) => (_music, _waveInfos) = (music, waves));

    public override void OnStart()
    {
        base.OnStart();
        var ship = Stage.Battleship!;
        TakeCommand(Battleship.StartingPowerStone + Data.StartingPowerStone);
        _maxHitPoint = ship.Require<Health>().MaxHitPoint;
        Stage.MissionLevel = Data.Level;

        _stageTitle.Value = $"{StringTable.GetText($"DifficultyType_{(DifficultyType)Mission.Difficulty}")} / {Data.Title}";
        _time.ShowClock(0);
        ShowWaveNumber(0);
        _operatingSystem.Init(Stage, this, ship);
        _dialoguePlayer.SceneObject.Active = false;
        PrepareResultWindow();
        _stageFsm.Start();
    }

    public override void OnUpdate() => _stageFsm.Update();

    /// <summary>Settles how the battle ends. The first result holds.</summary>
    public void Finish(Result result)
    {
        CheckFinish(_stageFsm.IsPlaying, result);
        if (_result != Result.NONE)
            return;

        if (result != Result.Fail)
            SecureBattleship();
        _isFinished = result != Result.Success || !Data.HasBoss;
        (_result, _playTime) = (result, SceneTime - _startTime);
    }

    protected override void OnCreated()
    {
        if (IsTest || Game.Instance.IsInitialized)
            base.OnCreated();
        else
            GoToTitle();
    }

    protected override IEnumerable<Promise<NoValue>> SetUpSteps()
    {
        foreach (var step in StartGameSteps())
            yield return step;
        Data = IsTest ? FindMission(_testMissionId) : Mission.Data ?? throw new InvalidOperationException("PlayerManager에 미션 데이터가 존재하지 않습니다.");
        yield return Stage.Init(this, Data.Background);
    }

    protected override void OnWaveStart()
    {
        ShowWaveNumber(CurrentWaveIndex + 1);
        if (Data.Boss is { } boss && boss.WaveIndex == CurrentWaveIndex)
            CallBoss(boss, Data.BossLevel);
    }

    protected override void OnDeployFinished()
    {
        base.OnDeployFinished();
        _waveTimeOut = SceneTime + _waveEndWaitTime;
    }

    protected override void OnLastWaveEnded()
    {
        if (!Data.HasBoss)
            Finish(Result.Success);
    }

    protected override void OnBattleshipDied()
    {
        Finish(Result.Fail);
        ClearBossTimers();
    }

    protected override void OnBossDefeated() => Finish(Result.Success);

    protected override void OnBossGone() => _isFinished = true;

    protected override void OnTimeOver() => Finish(Result.TimeOver);

    protected override void OnBossMusicPlays(AudioClip clip)
    {
        if (_music is not null && _music != clip)
            Resources.Release(_music);
        _music = null;
    }

    private void TellStory(State state)
    {
        if (!IsTest && Mission is { MissionIndex: 0, Chapter.Data.HasStoryScreen: true })
            _storyScreen.Show(Mission.ChapterNumber).Done(_ => End());
        else
            End();

        void End()
        {
            _storyScreen.SceneObject.Active = false;
            state.Finish();
        }
    }

    private void BeginDialogue(State state)
    {
        if (_music is not null)
            MusicManager.Instance.Play(_music);
        After(DialogueDelay, () =>
        {
            TimeHelper.Instance.Pause();
            ShowDialogue(Data.StartDialogueId, state.Finish);
        });
    }

    private void ResumeAfterDialogue()
    {
        TimeHelper.Instance.Resume();
        CloseDialogue();
    }

    private void Launch(State state)
    {
        Logger.Info($"미션 시작.({SceneTime:0.000})");
        _startTime = SceneTime;
        state.Finish();
    }

    private void BeginFight()
    {
        Stage.Battleship!.BattleshipHandle.ActivePassive();
        StartWaves(_waveInfos);
    }

    private void Fight(State state)
    {
        if (_result is Result.Fail or Result.TimeOver)
        {
            Logger.Info($"미션 실패.({SceneTime:0.000})");
            MusicManager.Instance.Stop();
            _resultWindow.SetFail(_result == Result.TimeOver);
            state.Finish();
            return;
        }

        if (_result == Result.NONE)
            UpdateWaves();
        _time.ShowClock(SceneTime - _startTime);
        if (_result != Result.Success)
            return;

        Logger.Info($"미션 성공.({SceneTime:0.000})");
        state.Finish();
    }

    private void StandDown(State state)
    {
        _operatingSystem.Clear();
        HideConsole();
        FinishWhenOver(state);
    }

    private void FinishWhenOver(State state)
    {
        if (_isFinished)
            state.Finish();
    }

    /// <summary>This pause is never lifted: the result stands over a battle that stands still.</summary>
    private void Conclude(State state)
    {
        TimeHelper.Instance.Pause();
        // Until now the player could leave by a pause that came with the last kill. From here on the victory lasts, however the game ends.
        if (IsWon)
            CreditSuccess();
        // Nobody could follow a dialogue beneath the news of a failed report, after which the game starts again.
        ShowDialogue(IsWon && !ServerManager.Instance.HasFailed ? Data.EndDialogueId : "", state.Finish);
    }

    private void SecureBattleship()
    {
        var ship = Stage.Battleship!;
        ship.Skillsystem.StopAllSkill();
        _resultHitPoint = ship.Require<Health>().HitPoint;
        MakeBattleshipIndestructible();
    }

    private void ShowWaveNumber(int number) => _wave.Value = $"{number:00}/{_waveInfos.Length:00}";

    private void ShowDialogue(string dialogueId, Action onComplete)
    {
        ArgumentNullException.ThrowIfNull(onComplete);
        if (_dialoguePlayer.SceneObject.Active)
            throw new InvalidOperationException("다이얼로그가 활성화되어있을 때 다시 호출할 수 없습니다.");
        if (dialogueId.Length == 0)
        {
            onComplete();
            return;
        }

        var dialogue = DialogueTable.Instance.GetDialogueData(dialogueId)
            ?? throw new KeyNotFoundException($"uniqueId: {dialogueId}과 일치하는 Dialogue 테이블 레코드가 없습니다.");
        BackButtonHandler.Instance.Push(_dialoguePlayer.OnClickSkip);
        _dialoguePlayer.SceneObject.Active = true;
        _dialoguePlayer.Show(dialogue.Records, onComplete);
    }

    private void CloseDialogue()
    {
        BackButtonHandler.Remove(_dialoguePlayer.OnClickSkip);
        _dialoguePlayer.SceneObject.Active = false;
    }
}
