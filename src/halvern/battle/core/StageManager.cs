using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using R3;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Tarn;
using Tarn.Logging;

/// <summary>
/// Runs one battle. This file holds its frame; the set-up and the actors have one each. It comes after all actors, so
/// that what they ask for in a frame or a step happens in that very one.
/// </summary>
[FrameOrder(100), StepOrder(100)]
public sealed partial class StageManager : ComponentSingleton<StageManager>
{
    /// <summary>What a busy battle holds; there is room for more.</summary>
    public const int MaxActorCount = 500;

    internal CameraRig _cameraRig = null!;
    internal SceneObject _defaultBackground = null!;
    internal LoadingScreen _loadingScreen = null!;
    internal HitPointIndicator _hitPointIndicator = null!;
    internal Radar _radar = null!;
    internal BattleHUD _hud = null!;
    internal TurretManagementWindow _turretManagementWindow = null!;
    internal PauseWindow _pauseWindow = null!;
    internal RestartWindow _restartWindow = null!;

    private readonly List<VelocityInfo> _velocityInfos = new(MaxActorCount);
    private readonly ActionManager _actionManager = new();
    private ILogger _logger = null!;
    private int _sleepTimeout;
    private bool _isInitialized;

    public override bool IsGlobal => false;

    public IStageController Controller { get; private set; } = null!;

    /// <summary>Whether the battle has had its first frame.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>None before the first frame and after its death.</summary>
    public Battleship? Battleship { get; private set; }

    public BattleHUD HUD => _hud;

    public Radar Radar => _radar;

    public HitPointIndicator HitPointIndicator => _hitPointIndicator;

    /// <summary>The level of the enemies.</summary>
    public float MissionLevel { get; set; }

    /// <inheritdoc cref="ActionManager.AddAction{T}"/>
    public T AddAction<T>(Actor? owner, ActorActionStage stage) where T : class, IAction, new() => _actionManager.AddAction<T>(owner, (int)stage);

    public void RemoveAction(IAction? action) => _actionManager.RemoveProcess(action);

    public void RemoveAllActions(Actor? actor) => _actionManager.RemoveAllActions(actor);

    /// <summary>Gives a body its velocities just before it moves next; the last call counts.</summary>
    public void SetVelocity(Body target, float angularVelocity, Vector2 velocity)
    {
        ArgumentNullException.ThrowIfNull(target);
        _velocityInfos.Add(new(target, angularVelocity, velocity));
    }

    public void ShowPauseWindow()
    {
        if (_pauseWindow.SceneObject.Active)
            Log.Plain("<color=yellow>일시 정지 메뉴가 이미 활성화되어있음</color>");
        else
            this.StartTask(PauseUntilBack());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _sleepTimeout = Application.ScreenSleepTimeout;
        Application.ScreenSleepTimeout = SleepTimeout.Never;
        TimeHelper.Instance.Watch(time => time.IsPaused).Subscribe(HoldSounds).EndWith(this);
    }

    protected override void OnStep(float seconds)
    {
        if (!_isInitialized)
            return;

        foreach (var (body, angularVelocity, velocity) in _velocityInfos)
            (body.AngularVelocity, body.Velocity) = (angularVelocity, velocity);
        _velocityInfos.Clear();
    }

    protected override void OnFrame(float seconds)
    {
        if (!_isInitialized)
            return;
        if (!IsStarted)
            StartBattle();

        Controller.OnUpdate();
        var (press, slot) = FirstPress();
        if (Battleship is not null)
        {
            _radar.TargetRotation = Battleship.Transform.Heading;
            if (press != BattleHUDButtonType.NONE)
                Buy(Battleship, press, slot);
        }

        _actionManager.Update(seconds);
        DespawnQueuedActors();

        if (press == BattleHUDButtonType.Menu)
            ShowPauseWindow();
        else if (press == BattleHUDButtonType.TurretManagement && Battleship is not null)
            this.StartTask(PauseFor(_turretManagementWindow, _turretManagementWindow.Show));
    }

    protected override void OnDestroyed()
    {
        Application.ScreenSleepTimeout = _sleepTimeout;
        base.OnDestroyed();
    }

    private static void HoldSounds(bool isPaused)
    {
        if (isPaused)
            SoundManager.Instance.Pause();
        else
            SoundManager.Instance.Resume();
    }

    /// <summary>Whoever leaves while the window closes finds it open again: no battle goes on behind another program.</summary>
    private IEnumerator PauseUntilBack()
    {
        do
            yield return PauseFor(_pauseWindow, _pauseWindow.Show);
        while (_pauseWindow.WasLeft);
    }

    private static IEnumerator PauseFor(Component window, Func<Promise<NoValue>> show)
    {
        TimeHelper.Instance.Pause();
        yield return PopUps.Play(window, show);
        TimeHelper.Instance.Resume();
    }

    private (BattleHUDButtonType Type, int Slot) FirstPress() =>
        _hud.ButtonStates is { Count: > 0 } presses ? (presses.GetKeyAtIndex(0), presses.GetValueAtIndex(0)) : (BattleHUDButtonType.NONE, 0);

    private static void Buy(Battleship ship, BattleHUDButtonType press, int slot)
    {
        var skills = ship.Require<BattleshipSkillManagement>().Slots;
        switch (press)
        {
            case BattleHUDButtonType.Skill:
                Pay(ship, skills[slot].RequiredPowerStone, skills[slot], static skill => skill.SkillActive());
                break;
            case BattleHUDButtonType.ToggleSkillOn:
                Pay(ship, skills[slot].RequiredPowerStone, skills[slot], static skill => skill.ToggleSkillActive(true));
                break;
            case BattleHUDButtonType.ToggleSkillOff:
                skills[slot].ToggleSkillActive(false);
                break;
            case BattleHUDButtonType.Enhance when ship.EnhanceManagement.Slots[slot] is { ReachedMaxCount: false } enhance:
                Pay(ship, enhance.RequiredPowerStone, enhance, static enhance => enhance.Count++);
                break;
        }
    }

    /// <summary>What the player can't pay for is dropped without a word.</summary>
    private static void Pay<TSlot>(Battleship ship, int price, TSlot slot, Action<TSlot> use)
    {
        if (ship.PowerStoneManagement.PowerStone < price)
            return;
        use(slot);
        ship.PowerStoneManagement.PowerStone -= price;
    }

    private void StartBattle()
    {
        _logger.Info("플레이어 전함 생성.");
        var info = Controller.Battleship;
        var ship = Spawn<Battleship>(info.Data!.TemplatePath);
        ship.Init(info.Data, DataOf(info.Modules), DataOf(info.Enhances), DataOf(Controller.Skills));
        ListenTo(ship);
        _hud.RegisterBattleship(ship);
        _cameraRig.Target = ship.Require<Collider>();
        Battleship = ship;
        IsStarted = true;

        Controller.OnStart();
        _loadingScreen.SceneObject.Active = false;
        FadeScreen.Instance.FadeIn();
        _logger.Info("스테이지 시작.");

        static T[] DataOf<T>(IEnumerable<UpgradeInfo<T>> infos) where T : UpgradeData => [.. infos.Select(info => info.Data).OfType<T>()];
    }

    private void ListenTo(Battleship ship)
    {
        var (health, skills) = (ship.Require<Health>(), ship.Skillsystem);
        health.OnHitPointChanged.AddListener(OnBattleshipHitPointChanged);
        health.OnDied.AddListener(OnBattleshipDied);
        skills.OnSkillStarted.AddListener(OnBattleshipSkillStarted);
        skills.OnSkillStoped.AddListener(OnBattleshipSkillEnded);
        skills.OnShieldPointChanged.AddListener(OnBattleshipShieldPointChanged);
    }

    private void StopListeningTo(Battleship ship)
    {
        var (health, skills) = (ship.Require<Health>(), ship.Skillsystem);
        health.OnHitPointChanged.RemoveListener(OnBattleshipHitPointChanged);
        health.OnDied.RemoveListener(OnBattleshipDied);
        skills.OnSkillStarted.RemoveListener(OnBattleshipSkillStarted);
        skills.OnSkillStoped.RemoveListener(OnBattleshipSkillEnded);
        skills.OnShieldPointChanged.RemoveListener(OnBattleshipShieldPointChanged);
    }

    private void OnBattleshipHitPointChanged(Health.HitPointChanged message) => _hitPointIndicator.HitPointValue = message.CurrentNormalized;

    private void OnBattleshipShieldPointChanged(SkillSystem.ShieldPointChanged message) => _hitPointIndicator.ShieldValue = message.CurrentNormalized;

    private void OnBattleshipSkillStarted(SkillSystem.SkillStart message)
    {
        if (message.Data.UniqueId == SkillIds.EnergyShield)
            _hitPointIndicator.ShowShieldGauge();
    }

    private void OnBattleshipSkillEnded(SkillSystem.SkillStoped message)
    {
        if (message.SkillUniqueId == SkillIds.EnergyShield)
            _hitPointIndicator.HideShieldGauge();
    }

    private void OnBattleshipDied(Health.Died message)
    {
        if (Battleship is null || message.Sender.Owner != Battleship)
            return;

        _hud.EnableInput = false;
        _hud.UnregisterBattleship();
        StopListeningTo(Battleship);
        Battleship = null;
        _cameraRig.Target = null;
        _cameraRig.Shake();
    }

    private readonly record struct VelocityInfo(Body Target, float AngularVelocity, Vector2 Velocity);
}
