using System;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Tarn;

/// <summary>What missions and survival share: a count-down, then waves one after the other, and a boss with one of them.</summary>
public abstract partial class WaveStageController : StageController
{
    /// <summary>Game seconds, so the console comes only when the first turret window has closed.</summary>
    private const float ConsoleDelay = 0.1f;

    public readonly IMessageRouter<WaveStarted> OnWaveStarted = new MessageRouter<WaveStarted>();
    public readonly IMessageRouter<WaveEnded> OnWaveEnded = new MessageRouter<WaveEnded>();

    internal StartingCount _startingCount = null!;
    internal Text _stageTitle = null!;
    internal Text _time = null!;
    internal Text _wave = null!;

    private readonly Fsm<WaveState, WaveEvent> _waveFsm;
    private Deployment _deployment = null!;
    private WaveEnemyInfo[][] _waves = [];

    protected WaveStageController() => _waveFsm = new(WaveState.Start)
    {
        new FsmState<WaveState, WaveEvent>(WaveState.Start, onEnter: (_, state) => StartWave(state),
            transitions: [new(WaveEvent.DeployFinish, WaveState.WaitingEnd)], finishedState: WaveState.InProgress),
        new FsmState<WaveState, WaveEvent>(WaveState.InProgress, onUpdate: _ => GoOnDeploying(),
            transitions: [new(WaveEvent.DeployFinish, WaveState.WaitingEnd)]),
        new FsmState<WaveState, WaveEvent>(WaveState.WaitingEnd, onEnter: (_, _) => OnDeployFinished(), onUpdate: EndWaveWhenOver,
            transitions: [new(WaveEvent.NextWave, WaveState.Start)]),
    };

    public enum WaveState
    {
        Start,
        InProgress,
        WaitingEnd,
    }

    public enum WaveEvent
    {
        DeployFinish,
        NextWave,
    }

    /// <summary>From 0, among the waves that are being played.</summary>
    public int CurrentWaveIndex { get; private set; }

    /// <summary>Until the last wave has ended, or they are stopped.</summary>
    protected bool AreWavesRunning => _waveFsm.IsPlaying;

    /// <summary>Asked from the wave's last deployment on.</summary>
    protected virtual bool IsWaveOver => Stage.DeployedEnemies.Count == 0;

    /// <summary>Whether enemies drop what they do in survival.</summary>
    protected abstract bool IsSurvival { get; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _deployment = new(Stage, IsSurvival);
    }

    /// <summary>Only a battle that runs can end, and only with a result; the first of each kind stands for none.</summary>
    protected static void CheckFinish<TResult>(bool isPlaying, TResult result) where TResult : struct, Enum
    {
        if (!isPlaying)
            throw new InvalidOperationException("_stageFsm이 정지된 상태에서 호출할 수 없습니다.");
        if (result.Equals(default(TResult)) || !Enum.IsDefined(result))
            throw new ArgumentOutOfRangeException(nameof(result), result, "유효한 Result 값이 아닙니다.");
    }

    protected static void Earn(CashType type, int amount) => Player.SetCash(type, (int)Math.Min((long)Player.Cash(type) + amount, int.MaxValue));

    /// <summary>Once a result is settled, no late shot may change it.</summary>
    protected void MakeBattleshipIndestructible()
    {
        var health = Stage.Battleship!.Require<Health>();
        health.Set(float.PositiveInfinity, health.MaxHitPoint);
    }

    /// <summary>Opens the turret window, whose pause holds the count until the player is ready.</summary>
    protected void CountDown(Action go)
    {
        var hud = Stage.HUD;
        BackButtonHandler.Instance.Push(hud.OnClickMenu);
        hud.EnableInput = true;
        hud.ShowPowerStone();
        hud.PressButton(BattleHUDButtonType.TurretManagement);
        After(ConsoleDelay, () =>
        {
            hud.ShowMenuButton();
            ShowConsole();
        });
        _startingCount.Play();
        After(_startingCount.Seconds, go);
    }

    /// <summary>Plays schedules from the first on, at the stage's <see cref="StageManager.MissionLevel"/>.</summary>
    protected void StartWaves(WaveEnemyInfo[][] waves)
    {
        (_waves, CurrentWaveIndex) = (waves, 0);
        _deployment.Rewind();
        _waveFsm.Start();
    }

    protected void UpdateWaves() => _waveFsm.Update();

    protected void StopWaves() => _waveFsm.Stop();

    /// <summary>Before the wave's first enemy: the moment for its number and its boss.</summary>
    protected abstract void OnWaveStart();

    protected virtual void OnDeployFinished() => Logger.Info($"웨이브 {CurrentWaveIndex + 1} 스폰 종료.({SceneTime:0.000})");

    protected virtual void OnLastWaveEnded()
    {
    }

    private void StartWave(FsmState<WaveState, WaveEvent> state)
    {
        Logger.Info($"웨이브 {CurrentWaveIndex + 1} 시작.({SceneTime:0.000})");
        OnWaveStarted.Route(new(CurrentWaveIndex));
        OnWaveStart();
        if (DeployEnemies())
            _waveFsm.Event(WaveEvent.DeployFinish);
        else
            state.Finish();
    }

    private void GoOnDeploying()
    {
        _deployment.ElapsedTime += Clock.FrameSeconds;
        if (DeployEnemies())
            _waveFsm.Event(WaveEvent.DeployFinish);
    }

    private bool DeployEnemies() => _deployment.DeployEnemies(_waves[CurrentWaveIndex], Stage.MissionLevel);

    private void EndWaveWhenOver(FsmState<WaveState, WaveEvent> state)
    {
        if (!IsWaveOver)
            return;

        Logger.Info($"웨이브 {CurrentWaveIndex + 1} 종료.({SceneTime:0.000})");
        OnWaveEnded.Route(new(CurrentWaveIndex));
        // What the last frame of the deployment had over counts for the next wave.
        _deployment.Rewind(_waves[CurrentWaveIndex] is [.., var last] ? _deployment.ElapsedTime - last.TimeStamp : 0);
        if (++CurrentWaveIndex < _waves.Length)
        {
            _waveFsm.Event(WaveEvent.NextWave);
            return;
        }
        OnLastWaveEnded();
        state.Finish();
    }

    public readonly record struct WaveStarted(int WaveIndex) : IMessage
    {
        public int WaveNumber => WaveIndex + 1;
    }

    public readonly record struct WaveEnded(int WaveIndex) : IMessage
    {
        public int WaveNumber => WaveIndex + 1;
    }
}
