/*
 * Plays a single wave for testing, driven by a state machine from a short wait through the
 * deployment until no enemy is left. SetUpSteps starts the game, puts the test profile in the
 * player's place and readies the stage; OnInit builds the one schedule, either from the wave table
 * or from the data set here. OnStart then creates the deployment and starts the machine, which
 * OnUpdate drives. The battleship's death stops it without a result.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Halvern.Battle.StageControllers;

using Engine;
using Tarn;
using FsmState = Tarn.FsmState<WaveTestStageController.State, WaveTestStageController.Event>;

/// <summary>A developer's stage: one wave against a profile of its own, without server, menu or result. It must be the first scene.</summary>
public sealed class WaveTestStageController : StageController
{
    internal BatteshipType _battleshipType = BatteshipType.LoneHeron;
    internal PlayerData _testPlayerData = null!;
    internal int _startingPowerStone;

    /// <summary>Of the enemies.</summary>
    internal float _level;

    /// <summary>A row of the wave table; empty for <see cref="_waveData"/>.</summary>
    internal string _waveId = "";

    internal WaveSpawnGroupData _waveData = null!;

    private readonly Fsm<State, Event> _fsm;
    private WaveEnemyInfo[] _waveEnemyInfos = [];
    private Deployment _deployment = null!;
    /// <summary>
    /// Set with the last enemy's deployment; from then on DeployEnemy does nothing.
    /// </summary>
    private bool _isAllOut;

    public WaveTestStageController() => _fsm = new(State.WaitingToStart)
    {
        new FsmState(State.WaitingToStart, (_, state) => Prepare(state), finishedState: State.Start),
        new FsmState(State.Start, (_, state) => StartWave(state), finishedState: State.InProgress),
        new FsmState(State.InProgress, (_, _) => Stage.Battleship!.BattleshipHandle.ActivePassive(), _ => GoOnDeploying(),
            transitions: [new(Event.Finish, State.WaitEnd)]),
        new FsmState(State.WaitEnd, onUpdate: FinishWhenOver, finishedState: State.End),
        new FsmState(State.End, (_, _) => Note("웨이브 종료.")),
    };

    public enum State
    {
        WaitingToStart,
        Start,
        InProgress,
        WaitEnd,
        End,
    }

    public enum Event
    {
        Finish,
    }

    /// <summary>A place among the profile's battleships.</summary>
    public enum BatteshipType
    {
        /// <summary>
        /// The order matters: the value itself is stored as the profile's index, LoneHeron as 0 and
        /// Nautilus as 2.
        /// </summary>
        LoneHeron,
        DreadNought,
        Nautilus,
    }

    /// <summary>None before the start, and after the battleship's death.</summary>
    public State? CurrentState => _fsm.CurrentFsmState?.State;

    public override IEnumerator OnInit()
    {
        // Data set by hand is wrapped in a wave without an id, so both ways go through the same
        // building; one wave goes in, so its schedule is the first that comes out.
        yield return BuildSchedules([_waveId.Length > 0 ? FindWave(_waveId) : WaveData.Create("", [_waveData])], built => _waveEnemyInfos = built[0]);
        yield return LoadEnemies([_waveEnemyInfos], bosses: []);
    }

    public override void OnStart()
    {
        // A negative setting counts as none.
        TakeCommand(Math.Max(_startingPowerStone, 0));
        Stage.MissionLevel = _level;
        _deployment = new(Stage);
        _fsm.Start();
    }

    public override void OnUpdate() => _fsm.Update();

    protected override IEnumerable<Promise<NoValue>> SetUpSteps()
    {
        yield return Game.Instance.Init(restartOnUnhandledException: false);
        _testPlayerData.SelectedBattleshipIndex = (int)_battleshipType;
        // Before Stage.Init, because this controller's battleship, turrets and skills are read
        // from the player.
        Player.SetTestData(_testPlayerData, (int)_battleshipType);
        // Resolved by a timer, so the stage waits for 0.3 seconds of game time.
        yield return Promise.Create<NoValue>(this, (resolve, _) => After(0.3f, () => resolve(default)));
        yield return Stage.Init(this, background: "");
    }

    protected override void OnBattleshipDied() => _fsm.Stop();

    private void Prepare(FsmState state)
    {
        Stage.HUD.EnableInput = true;
        Stage.HUD.ShowPowerStone();
        ShowConsole();
        // Takes the place of the count-down: one second later the wave starts.
        After(1, state.Finish);
    }

    private void StartWave(FsmState state)
    {
        Note("웨이브 시작.");
        // Enemies due at the very start come here, before any frame time is added; later ones come
        // through GoOnDeploying.
        DeployEnemy();
        state.Finish();
    }

    private void GoOnDeploying()
    {
        _deployment.ElapsedTime += Clock.FrameSeconds;
        DeployEnemy();
    }

    /// <summary>Only the last enemy's coming ends the deployment: a wave that is all out at its start goes on for ever.</summary>
    private void DeployEnemy()
    {
        if (_isAllOut)
            return;
        _isAllOut = _deployment.DeployEnemies(_waveEnemyInfos, _level);
        if (_isAllOut)
            _fsm.Event(Event.Finish);
    }

    private void FinishWhenOver(FsmState state)
    {
        if (Stage.DeployedEnemies.Count == 0)
            state.Finish();
    }

    private void Note(string what)
    {
        var time = TimeSpan.FromSeconds(Clock.Now);
        // Minutes run on past the hour: 3725.5 seconds read 62:05.500.
        Logger.Info($"{what}({(int)time.TotalMinutes}:{time.Seconds:00}.{time.Milliseconds:000})");
    }
}
