/*
 * Runs a boss as a loop of states: select a weapon for a set time, track until the target is in
 * range and near her nose, wind up, attack, finish, and select again. The constructor ties timers
 * and states together; a state ends when a timer or its own update calls Finish. Phase changes,
 * the end of a stun, death and the loss of the target cut in through global transitions, and the
 * first two rejoin the loop at AttackFinish. Back steps run beside the states: while _isAvoid is
 * set, Move slides her backwards and ignores the throttles.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>
/// A Matriarch. She chooses a weapon, swims into range, faces her target, winds up and fires, over and over. Between two
/// phases she poisons all around her, and she dies in a chain of bursts.
/// </summary>
public sealed partial class CreatureLarge : PhasedBoss<CreatureLarge.State, CreatureLarge.Event>
{
    public const float DyingSeconds = 4;

    private const float DyingBurstInterval = 0.4f;
    private const float DyingBurstRadius = 220;
    private const float LastBurstRadius = 250;
    private const int LastBurstCount = 5;

    internal Type _type;

    /// <summary>She chooses from the weapon table's rows for extra bosses.</summary>
    internal bool _isExtraBoss;

    internal float _weaponSelectTime = 1.5f;
    internal float _weaponSelectAngularAccelerationRate = 0.2f;

    /// <summary>She attacks a target that lies no more degrees than this off her nose.</summary>
    internal float _AttackAimAngle = 15;

    /// <summary>She backs off from a target that comes nearer than <see cref="_minContectDistance"/> in an attack.</summary>
    internal bool _backstepActive = true;

    internal bool _attackCancelOnBackStep = true;
    internal float _minContectDistance = 350;
    /// <summary>
    /// Seconds from the end of a flinch until the next may start; a recoil neither waits for this
    /// nor starts it.
    /// </summary>
    internal float _avoidCoolTime = 10;

    /// <summary>A factor on the drag, over the seconds of a back step.</summary>
    internal Curve _avoidDragRateCurve = null!;

    /// <summary>How far from the target her minions appear.</summary>
    internal float _spawnRange = 1000;

    private readonly Minions _minions;
    private readonly ActorTimer _weaponSelectTimer;
    private readonly ActorTimer _avoidTimer;
    private readonly ActorTimer _avoidCoolTimer;
    private readonly ActorTimer _dyingBurstTimer;
    private readonly ActorTimer _dieTimer;

    // Those that a stun has disabled.
    private readonly List<ProjectileLauncher> _launchers = [];

    private EffectManagement _effectManagement = null!;
    private Animator _animator = null!;
    private bool _isAvoid;
    private bool _isAvoidCoolTime;
    private bool _isRecoil;
    private float _avoidDrag;
    private float _avoideAccelerationRate;
    /// <summary>
    /// Seconds into the drag curve. BackStep advances it and EndBackStep sets it back to 0.
    /// </summary>
    private float _avoidElipsedTime;

    public CreatureLarge() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _minions = new(this);
        // A timer bound to Finish ends whichever state is current when it runs out, not just the
        // one that started it.
        _weaponSelectTimer = AddTimer(Finish);
        _prepareAttackTimer = AddTimer(Finish);
        _attackTimer = AddTimer(FireVolley);
        _beamTimer = AddTimer(Finish);
        _phaseChangeTimer = AddTimer(Finish);
        _meteorTimer = AddTimer(() => TriggerMeteors(false));
        _avoidTimer = AddTimer(EndBackStep);
        _avoidCoolTimer = AddTimer(() => _isAvoidCoolTime = false);
        // Z is flattened so that the bursts of the chain spread in the plane of play and keep the
        // depth that PlayDestruction gives them.
        _dyingBurstTimer = AddTimer(() => PlayDestruction((Dice.Looks.InSphere() * DyingBurstRadius) with { Z = 0 }));
        _dieTimer = AddTimer(Perish);

        AddState(State.Ready, StartImmunities, Finish, finished: State.WeaponSelecting);
        AddState(State.WeaponSelecting, BeginSelecting, RotateToTarget, finished: State.Tracking);
        AddState(State.Tracking, BeginTracking, Track, finished: State.AttackPreParing);
        AddState(State.AttackPreParing, PrepareAttack, finished: State.Attack);
        AddState(State.Attack, BeginAttack, Attack, finished: State.AttackFinish);
        AddState(State.AttackFinish, FinishAttack, finished: State.WeaponSelecting);
        AddState(State.PhaseChanging, BeginPhaseChange, ChangePhase, EndPhaseChange, finished: State.ChangeFinish);
        AddState(State.ChangeFinish, Finish, finished: State.AttackFinish);
        // Without an update or a finished state, this ends through _dieTimer. Global transitions
        // could still lead out, which is why OnStunEnded and OnTargetRemoved test for Dying.
        AddState(State.Dying, BeginDying);
        AddState(State.Idle, Rest);
        AddGlobalTransition(Event.ChangePhase, State.PhaseChanging);
        AddGlobalTransition(Event.Die, State.Dying);
        // Raised when a stun ends, not when it starts: until then the interrupted state stays
        // current, and afterwards she selects a weapon afresh.
        AddGlobalTransition(Event.Stun, State.AttackFinish);
    }

    public enum State
    {
        Ready,
        WeaponSelecting,
        Tracking,
        AttackPreParing,
        Attack,
        AttackFinish,
        PhaseChanging,
        ChangeFinish,
        Dying,
        Idle,
        ForwardStep,
    }

    public enum Event
    {
        ChangePhase,
        TargetLost,
        Die,
        Atk,
        Stun,
        ForwardStep,
    }

    public enum Type
    {
        /// <summary>Her poison only shows.</summary>
        None,

        /// <summary>She adds spores to her volleys, and pulls and calls meteors while she changes.</summary>
        TypeA,

        /// <summary>Her poison slows, and she has no fifth phase.</summary>
        TypeB,
    }

    private bool IsInRange => IsArrivedDistance(Position, _target.Position, TrackingStopDistance);

    /// <summary>
    /// The bearing counts to either side, so the default 15 gives a cone of 30 degrees. A stun
    /// makes this false and so keeps Tracking from leading into a wind-up.
    /// </summary>
    private bool CanAttack => IsInRange && !IsStunned && MathF.Abs(BearingOf(_target.Position)) <= _AttackAimAngle;

    public static bool IsArrivedDistance(Vector2 pos1, Vector2 pos2, float standardDistance) =>
        MovementService.ComparePositionABDistance(pos1, pos2, standardDistance);

    public static bool IsOverDistance(Vector2 pos1, Vector2 pos2, float standardDistance) => !IsArrivedDistance(pos1, pos2, standardDistance);

    public void SummonMinion(int minionNumber)
    {
        for (var i = 0; i < minionNumber; i++)
            _minions.Summon(AroundTarget(_spawnRange), rotation: 0, isSurvival: false);
    }

    /// <summary>
    /// Clears what an earlier life may have left: BeginDying leaves the back step's clock at 1, and
    /// a despawn can come in the middle of a slide.
    /// </summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        (CurrentWeapon, _weaponChoices) = (Weapon.Beam, null);
        (_isAvoid, _isAvoidCoolTime, _avoidElipsedTime) = (false, false, 0);
    }

    public override void OnDespawn()
    {
        InterruptAttack();
        _currentLauncher.Clear();
        _launchers.Clear();
        _minions.Release();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _effectManagement = Require<EffectManagement>();
        // Later uses don't test for null, so her scene object needs an Animator below it.
        _animator = SceneObject.FindBelow<Animator>()!;
    }

    protected override void OnLaunch()
    {
        PickTargetOffset(0.5f);
        _poisonFieldEffect.StopAndClear();
        _poisonFieldGuide.StopAndClear();
    }

    protected override void Move()
    {
        if (_isAvoid)
            BackStep();
        else
            base.Move();
    }

    /// <summary>
    /// Notes the launchers it disables, so that OnStunEnded enables the same ones even if the
    /// current weapon has changed by then. A phase change keeps its animation running.
    /// </summary>
    protected override void OnStunStarted()
    {
        InterruptAttack();
        _launchers.AddRange(_currentLauncher);
        foreach (var launcher in _launchers)
            launcher.DisableFire(0);
        if (!IsChangingPhase)
            _animator.Speed = 0;
    }

    protected override void OnStunEnded()
    {
        foreach (var launcher in _launchers)
            launcher.EnableFire();
        _launchers.Clear();
        _animator.Speed = 1;
        // A phase change or a death must run its course, so neither is sent back to AttackFinish.
        if (!IsChangingPhase && !IsIn(State.Dying))
            Raise(Event.Stun);
    }

    protected override void OnTargetRemoved(Target.TargetRemoved message)
    {
        // TargetLost is a global transition and would take her out of Dying into Idle.
        if (!IsIn(State.Dying))
            base.OnTargetRemoved(message);
    }

    /// <summary>
    /// Leaves out the base call, since EnemyBehaviour's version despawns at once. Here Die starts
    /// the burst chain, and Perish despawns her DyingSeconds later. A second death during that time
    /// throws.
    /// </summary>
    protected override void OnDied(Health.Died message)
    {
        if (IsIn(State.Dying))
            throw new InvalidOperationException("죽는 중에 OnDied호출 오류.");

        _skillSystem.StopCastHeal();
        Raise(Event.Die);
        DropPowerStones();
    }

    protected override void DrawRanges()
    {
        DrawRange(TrackingStopDistance);
        DrawRange(_currentWeaponSightRange);
        DrawRange(PoisonRadius);
    }

    private void BeginSelecting()
    {
        SetThrottles(forward: 0, turning: _weaponSelectAngularAccelerationRate);
        SelectWeapon();
        _weaponSelectTimer.Start(_weaponSelectTime);
    }

    private void BeginTracking()
    {
        // If she is already lined up, the state ends on entry, without touching the throttles.
        if (CanAttack)
            Finish();
        else
            SetThrottles(_trackingAccelerationRate, turning: 0.5f);
    }

    private void Track()
    {
        RotateToTarget();
        // In range but badly aimed, she coasts and only turns. With the target 40 degrees off, she
        // keeps steering until 15 or less remain.
        _accelerationRate = IsInRange ? 0 : _trackingAccelerationRate;
        if (CanAttack)
            Finish();
    }

    private void Rest()
    {
        CeaseFire();
        SetThrottles(forward: 0, turning: 0);
        Body.AngularVelocity = 0;
    }

    /// <summary>Slides backwards without turning: the beam's recoil, or a flinch that then needs its cool-down.</summary>
    private void BackStepActive(float time, float accelerationRate, float drag, bool isBeamFire)
    {
        if (!isBeamFire && _isAvoidCoolTime)
            return;

        // A flinch blocks the next from its start, but the timer runs from its end: one of 0.5
        // seconds with the default cool time blocks for 10.5. A recoil leaves the flag as it was.
        _isAvoidCoolTime |= !isBeamFire;
        (_isAvoid, _isRecoil, _avoidDrag, _avoideAccelerationRate) = (true, isBeamFire, drag, accelerationRate);
        _avoidTimer.Start(time);
    }

    private void BackStep()
    {
        _avoidElipsedTime += StepSeconds;
        var speed = MovementService.CalculateSpeedAccelerationBeforeDrag(
            Body.Velocity.Length(),
            _avoidDragRateCurve.Evaluate(_avoidElipsedTime) * _drag * _avoidDrag,
            _stat.MovementAcceleration.Current * _avoideAccelerationRate,
            StepSeconds);
        // The speed is a magnitude, so the minus sign makes it a slide: facing (1, 0) at speed 300
        // gives (-300, 0). The turning of 0 holds her heading.
        Stage.SetVelocity(Body, 0, -GetVelocity(Body.Heading, speed));
    }

    /// <summary>
    /// The velocity must be zeroed, because normal flight takes its length and applies it along the
    /// heading: a leftover slide of 300 backwards would become 300 forwards.
    /// </summary>
    private void EndBackStep()
    {
        if (!_isRecoil)
            _avoidCoolTimer.Start(_avoidCoolTime);
        (_isAvoid, _avoidElipsedTime, Body.Velocity) = (false, 0, default);
    }

    private void BeginDying()
    {
        Rest();
        Halt();
        _animator.Trigger("DyingTrigger");

        // At the end of its curve a back step has died away.
        _avoidElipsedTime = 1;
        // At 0.4 seconds apart, about ten bursts fit into the 4 seconds before Perish.
        _dyingBurstTimer.Repeat(DyingBurstInterval);
        _dieTimer.Start(DyingSeconds);
    }

    private void Perish()
    {
        // The repeating timer is stopped before the despawn, so that no burst of the chain follows
        // the last ones.
        _dyingBurstTimer.Clear();
        for (var i = 0; i < LastBurstCount; i++)
            PlayDestruction(Dice.Looks.InSphere() * LastBurstRadius);
        Stage.Despawn(this);
    }
}
