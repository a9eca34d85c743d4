using System.Collections;
using System.Collections.Generic;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using State = Tarn.FsmState<TutorialStageController.StageState, TutorialStageController.StageEvent>;

/// <summary>
/// The first battle, played by a script. It has no menu and no back key; won or lost, it leads into the lobby. This file
/// holds its beginning and its end.
/// </summary>
public sealed partial class TutorialStageController : StageController
{
    private const float LastWordSeconds = 3.5f;
    private const float FadeSeconds = 5;

    public readonly IMessageRouter<OperateString> OnOperateString = new MessageRouter<OperateString>();
    public readonly IMessageRouter<TutorialEnded> OnTutorialEnded = new MessageRouter<TutorialEnded>();

    internal OperatingSystem _operatingSystem = null!;
    internal Image _fadeScreen = null!;

    /// <summary>For a scene that shows how many waves there are.</summary>
    internal Text? _wave = null;

    // The same for everybody, whatever the profile holds.
    internal BattleshipInfo _battleship = null!;
    internal TurretInfo[] _turrets = [];
    internal SkillInfo[] _skills = [];

    /// <summary>A developer's start: needs no game, tells the server nothing and stays in the scene.</summary>
    internal bool _testMode = false;

    private readonly Fsm<StageState, StageEvent> _stageFsm;
    private AudioClip? _music;
    private WaveEnemyInfo[][] _waveInfos = [];
    private Deployment _deployment = null!;
    private int _currentWaveIndex;

    // All timers share it, so that the end calls off whatever was pending.
    private TimerHandle _blindTimerHandle;

    public TutorialStageController()
    {
        _stageFsm = new(StageState.Init)
        {
            new State(StageState.Init, (_, state) => Prepare(state), finishedState: StageState.WaitingToStart),
            new State(StageState.WaitingToStart, (_, state) => Launch(state), finishedState: StageState.InProgress),
            new State(StageState.InProgress, (_, _) => BeginScript(), _ => UpdateScript(), (_, _) => StopScript()),
            new State(StageState.WaitingResult, (_, state) => StandDown(state), finishedState: StageState.Result),
            new State(StageState.Result, (_, _) => Leave()),
        };
        _stageFsm.GlobalTransitions.Add(StageEvent.EndTutorial, StageState.WaitingResult);
    }

    public enum StageState
    {
        WaitingToStart,
        InProgress,
        WaitingResult,

        /// <summary>Never entered: the last line is the operator's.</summary>
        EndDialogue,
        Result,
        Init,
    }

    public enum StageEvent
    {
        EndTutorial,
    }

    public MissionData Data { get; private set; } = null!;

    public override BattleshipInfo Battleship => _battleship;

    public override TurretInfo[] Turrets => _turrets;

    public override SkillInfo[] Skills => _skills;

    public override IEnumerator OnInit() => LoadMission(Data, (music, waves) => (_music, _waveInfos) = (music, waves));

    public override void OnStart()
    {
        // The script hands out what each lesson needs.
        TakeCommand(powerStones: 0);
        _operatingSystem.InitForTutorial(Stage, this, Ship);
        _wave?.Value = $"0/{_waveInfos.Length}";
        if (_music is not null)
            MusicManager.Instance.Play(_music);
        _stageFsm.Start();
    }

    public override void OnUpdate() => _stageFsm.Update();

    protected override void OnCreated()
    {
        if (!_testMode && !Game.Instance.IsInitialized)
        {
            GoToTitle();
            return;
        }

        base.OnCreated();
        BackButtonHandler.Instance.Enabled = false;
        _deployment = new(Stage);
        _blindOriginColor = _BlindPanels[0].SceneObject.Require<Image>().Color;
    }

    protected override IEnumerable<Promise<NoValue>> SetUpSteps()
    {
        if (!Game.Instance.IsInitialized)
            yield return Game.Instance.Init(restartOnUnhandledException: false);
        Data = FindMission("TutorialMission");
        yield return Stage.Init(this, Data.Background);
    }

    protected override void OnBattleshipDied()
    {
        // The last instruction would stand over the wreck.
        _operatingSystem.Clear();
        _stageFsm.Event(StageEvent.EndTutorial);
    }

    private void Prepare(State state)
    {
        Ship.Require<BattleshipSkillManagement>().OnSkillActive.AddListener(_ => _isSkillActive = true);
        _invisibleButton.SceneObject.Active = false;
        state.Finish();
    }

    private void Launch(State state)
    {
        Stage.HitPointIndicator.Show();
        Stage.Radar.Show();
        HUD.EnableInput = true;
        Logger.Info($"튜토리얼 시작.({SceneTime:0.000})");
        After(ref _blindTimerHandle, 0.1f, state.Finish);
    }

    /// <summary>Deploys what is due; the next wave follows at once, whatever of this one lives.</summary>
    private void DeployEnemies()
    {
        if (AreAllWavesOut || !_deployment.DeployEnemies(_waveInfos[_currentWaveIndex], Data.Level))
            return;

        _deployment.Rewind();
        // Until the player has enough stones, all but the swarm come again and again.
        if (++_currentWaveIndex == SwarmWave && Phase == TutorialPhase.Resource_Collect)
            _currentWaveIndex = 0;
    }

    private void StandDown(State state)
    {
        HideConsole();
        // No button is left for a gap to show.
        Frame(Framing.Closed);
        After(ref _blindTimerHandle, LastWordSeconds, state.Finish);
    }

    private void Leave()
    {
        if (!_testMode)
            ServerManager.Instance.TutorialComplete();
        MusicManager.Instance.Stop(FadeSeconds);
        _fadeScreen.Enabled = true;
        _fadeScreen.FadeTo(1, FadeSeconds).Eased(Ease.Linear).WhenDone(() =>
        {
            if (!_testMode)
                SceneChanger.Load(SceneType.Lobby);
        });
    }

    /// <param name="OperStringID">The situation of one of the operator's lines.</param>
    /// <param name="ShowTime">Game seconds for which it stays; with 0 it stays until the next.</param>
    public readonly record struct OperateString(string OperStringID, float ShowTime) : IMessage;

    public readonly record struct TutorialEnded(string OperStringID) : IMessage;
}
