using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Tarn;

/// <summary>
/// A gunship whose turrets fire by themselves; it only minds the range. It closes in until its main weapon reaches,
/// holds or strafes there, and breaks away when it is hurt from too near.
/// </summary>
public sealed class FlenarretMiddleDestroyer : EnemyBehaviour<FlenarretMiddleDestroyer.State, FlenarretMiddleDestroyer.Event>
{
    // How far beyond the weapon's range a strafe and a break-away end.
    private const float SideMoveMargin = 150;
    private const float BreakAwayMargin = 250;

    /// <summary>How hard its way curves as it begins, reverses or ends a strafe: degrees a second, times its speed.</summary>
    private const float Swing = 36_000;

    /// <summary>It strafes instead of braking.</summary>
    internal bool _isExtra;

    internal float _firingAccelerationRate = -0.25f;

    /// <summary>A target this much nearer than the weapon's range is too near.</summary>
    internal float _maxRangeBound = 200;

    internal Range _breakAwayTurningAngle = new(40, 80);
    internal float _breakAwayAngularAccelerationRate = 1;
    internal float _breakAwayAccelerationRate = 1.5f;
    internal float _breakAwayCoolTime = 3;
    internal float _breakAwayTime = 2.5f;

    internal float _generateActiveRate = 0.5f;
    internal float _shieldGenerateAmountRate = 0.5f;
    internal float _shieldGenerateDelay = 2.5f;

    private readonly ActorTimer _breakawayTimer;
    private float _maxWeaponRange;
    private float _breakawayCoolCount;

    // Between its nose and the way that it wants to go: 0 unless it strafes.
    private float _sideMoveAngle;

    // Between its nose and the way that it goes, which swings after the other.
    private float _driftAngle;

    private float _sideMoveChangeAngleCoolCount;
    private float _sideMoveChangeAngleCoolTime;

    public FlenarretMiddleDestroyer() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _rollingAngle = 35;
        _breakawayTimer = AddTimer(() => Finish(State.BreakAway));

        AddState(State.Ready, GetReady, finished: State.ApproachToTarget);
        AddState(State.ApproachToTarget, () => Drive(forward: 1, turning: 1), Approach,
            on: [(Event.SideMove, State.SideMove)], finished: State.Attack);
        AddState(State.Attack, () => Drive(_firingAccelerationRate, turning: 0.2f), Hold, finished: State.ApproachToTarget);
        AddState(State.SideMove, BeginStrafe, Strafe, EndStrafe, finished: State.ApproachToTarget);
        AddState(State.BreakAway, BeginBreakAway, BreakAway, EndBreakAway, finished: State.ApproachToTarget);
        AddState(State.Idle, StopDead);
        AddGlobalTransition(Event.GoBack, State.BreakAway);
    }

    public enum State
    {
        Standby,
        ApproachToTarget,
        Attack,
        BreakAway,
        Idle,
        Ready,
        SideMove,
    }

    public enum Event
    {
        OverRange,
        ReadyToFire,
        GoBack,
        TargetLost,
        SideMove,
    }

    protected override AttributeModifierType StunModifierType => AttributeModifierType.Base;

    private bool IsBreakAwayEnable =>
        !IsIn(State.BreakAway) && _target.Actor is not null && _breakawayCoolCount >= _breakAwayTime + _breakAwayCoolTime;

    public override void OnSpawn()
    {
        base.OnSpawn();
        (_breakawayCoolCount, _driftAngle) = (0, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
        _skillSystem.OnShieldPointChanged.AddListener(OnShieldPointChanged);
    }

    protected override void OnLaunch()
    {
        _maxWeaponRange = TurretOn(0).Data.Attributes[StatAttributeType.SightRange];
        if (_maxWeaponRange < _maxRangeBound)
            throw new InvalidOperationException("바운더 최대치는 플라즈마캐논의 사거리이하로 해야됩니다.");

        PickTargetOffset(0.5f);
        LaunchAt(_target.Position - _targetOffset, _stat.MovementSpeed.Current);
    }

    protected override void OnStep(float seconds)
    {
        _breakawayCoolCount += seconds;
        var swing = Swing / Body.Velocity.Length() * seconds;
        _driftAngle += Maths.Clamp(_sideMoveAngle - _driftAngle, -swing, swing);
        base.OnStep(seconds);
    }

    protected override Vector2 GetVelocity(float heading, float speed) => RotationService.GetDirection(heading + _driftAngle) * speed;

    protected override void RotateToTarget() => RotateTo(PredictedTargetPosition + _targetOffset, from: Position);

    protected override void OnStunStarted()
    {
        SetTurretsEnabled(false);
        SetBoosters(false);
    }

    protected override void OnStunEnded()
    {
        SetTurretsEnabled(true);
        SetBoosters(true);
    }

    private void GetReady()
    {
        StartImmunities();
        StartInvisibleShield();
        Finish();
    }

    private void Drive(float forward, float turning)
    {
        SetThrottles(forward, turning);
        SetBoosters(forward > 0 && !IsStunned);
    }

    private void Approach()
    {
        RotateToTarget();
        if (TargetDistance > _maxWeaponRange)
            return;

        if (_isExtra)
            Raise(Event.SideMove);
        else
            Finish();
    }

    private void Hold()
    {
        RotateToTarget();
        if (TargetDistance >= _maxWeaponRange)
            Finish();
    }

    private void BeginStrafe()
    {
        _sideMoveAngle = Maths.Sign(Chance.Between(-10f, 10f)) * 90;
        (_sideMoveChangeAngleCoolCount, _sideMoveChangeAngleCoolTime) = (0, 5);
        _angularAccelerationRate = 1;
    }

    /// <summary>Each sweep swells and dies away, then curves into the next.</summary>
    private void Strafe()
    {
        RotateToTarget();
        _sideMoveChangeAngleCoolCount += StepSeconds;
        _accelerationRate = 2 * MathF.Sin(Maths.Lerp(0, MathF.PI, _sideMoveChangeAngleCoolCount / _sideMoveChangeAngleCoolTime));
        if (_sideMoveChangeAngleCoolCount >= _sideMoveChangeAngleCoolTime)
        {
            (_sideMoveChangeAngleCoolCount, _sideMoveChangeAngleCoolTime) = (0, Chance.Between(8f, 10f));
            // A full turn less, it swings round by way of its tail: away from a target that is near.
            if (TargetDistance < _maxWeaponRange)
                _driftAngle -= Maths.Sign(_sideMoveAngle) * 360;
            _sideMoveAngle = -_sideMoveAngle;
        }
        if (TargetDistance >= _maxWeaponRange + SideMoveMargin)
            Finish();
    }

    private void EndStrafe() => (_sideMoveAngle, _driftAngle) = (0, Maths.WrapAngle(_driftAngle));

    private void BeginBreakAway()
    {
        PickBreakAwayHeading(_breakAwayTurningAngle);
        Drive(_breakAwayAccelerationRate, _breakAwayAngularAccelerationRate);
        _breakawayTimer.Start(_breakAwayTime);
    }

    private void BreakAway()
    {
        Turn();
        if (TargetDistance > _maxWeaponRange + BreakAwayMargin)
            Finish();
    }

    private void EndBreakAway()
    {
        _breakawayTimer.Clear();
        _breakawayCoolCount = 0;
    }

    private void StopDead()
    {
        Drive(forward: 0, turning: 0);
        Halt();
    }

    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        if (IsBreakAwayEnable && TargetDistance < _maxWeaponRange - _maxRangeBound)
            Raise(Event.GoBack);
        _skillSystem.SetCastGenerateShield(_shieldGenerateDelay, _shieldGenerateAmountRate);
    }

    private void OnShieldPointChanged(SkillSystem.ShieldPointChanged message)
    {
        if (message.CurrentNormalized <= _generateActiveRate)
            _skillSystem.SetCastGenerateShield(_shieldGenerateDelay, _shieldGenerateAmountRate);
    }
}
