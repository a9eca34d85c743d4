using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>
/// The Prism Tyrant. It boosts onto a circle around its target and turns its side to it. Between two phases it waits in
/// a prism, then comes back from far away with a fresh shield and other guns.
/// </summary>
public sealed class FlenarretLarge : PhasedBoss<FlenarretLarge.State, FlenarretLarge.Event>
{
    // Guns come in pairs: the left one stands on this base, the right one on the next.
    private const int TorpedoBase = 2;
    private const int LastMainBase = 4;
    private const int ForeBroadsideBase = 6;
    private const int AftBroadsideBase = 8;

    private const int FirstBroadsidePhase = 3;
    private const float TeleportDistance = 1500;

    // So far inside its circle it keeps the point that it last steered for.
    private const float CircleMargin = 50;

    /// <summary>Shown while a phase changes.</summary>
    internal SceneObject _shieldEffect = null!;

    // For each change: the share of its hit points at which it is due, and the share that it adds to the shield.
    internal float[] _phaseChageDurabilityRate = new float[4];
    internal float[] _startShieldAmountRate = new float[4];

    // For each phase: how near a target stops the torpedoes, and the throttles while it attacks.
    internal float[] _minTopedoRange = new float[5];
    internal float[] _attackAngularAccelerationRate = new float[5];
    internal float[] _attackMoveAccelerationRate = new float[5];

    /// <summary>Further from its target than this, it boosts.</summary>
    internal float _trackingBoostDistance = 800;

    internal bool _teleportWhenPhaseChangeFinish = true;

    private readonly ActorTimer _phaseChangeTimer;
    private readonly ActorTimer _coolTimer;
    private ActiveSkillData _plasmaFlareData = null!;
    private bool _isPlasmaFlareActiving;

    // Where it means to meet its circle.
    private Vector2 _pointContect;

    public FlenarretLarge() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _phaseChangeTimer = AddTimer(FinishPhaseChange);
        _coolTimer = AddTimer(() => _isPlasmaFlareActiving = false);

        AddState(State.Ready, GetReady, Finish, finished: State.BeginBoost);
        AddState(State.BeginBoost, BeginBoost, Finish, finished: State.BoostTracking);
        AddState(State.BoostTracking, () => SetThrottles(forward: 1.5f, turning: 1.5f), Boost, finished: State.Tracking);
        AddState(State.Tracking, () => SetThrottles(forward: 1.3f, turning: _trackingAccelerationRate), Track,
            on: [(Event.Boost, State.BeginBoost)], finished: State.Attack);
        AddState(State.Attack, BeginAttack, Attack, finished: State.BeginBoost);
        AddState(State.PhaseChange, BeginPhaseChange, exit: EndPhaseChange, finished: State.BeginBoost);
        AddState(State.Idle, () => SetThrottles(forward: 0, turning: 0));
        AddGlobalTransition(Event.ChangePhase, State.PhaseChange);
    }

    public enum State
    {
        Ready,
        BeginBoost,
        BoostTracking,
        Tracking,
        Attack,
        PhaseChange,
        Idle,
    }

    public enum Event
    {
        ChangePhase,
        TargetLost,
        Boost,
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        (_isPlasmaFlareActiving, _pointContect) = (false, default);
    }

    protected override void OnLaunch()
    {
        PickTargetOffset(0.5f);
        _shieldEffect.Active = false;
        for (var i = ForeBroadsideBase; i <= AftBroadsideBase + 1; i++)
            LauncherOn(i).DisableFire(0);
        SetLock(ForeBroadsideBase, true);
        SetLock(AftBroadsideBase, true);
    }

    protected override void CheckPhase(float durabilityRate)
    {
        if (CurrentPhase <= _phaseChageDurabilityRate.Length && durabilityRate <= _phaseChageDurabilityRate[CurrentPhase - 1])
            Raise(Event.ChangePhase);
    }

    protected override void RotateToTarget()
    {
        CaculateMoveToAttackPostion();
        RotateTo(_pointContect, from: Position);
    }

    protected override void OnStunStarted() => UnstallAllWeapon();

    protected override void OnStunEnded()
    {
        SetTurretsEnabled(true);
        SetBoosters(true);
    }

    protected override void OnDied(Health.Died message)
    {
        LoseTarget();
        base.OnDied(message);
    }

    protected override void DrawRanges()
    {
        base.DrawRanges();
        DrawRange(TrackingStopDistance);
        DrawRange(_trackingBeginDistance);
        DrawRange(_trackingBoostDistance);
    }

    private void GetReady()
    {
        StartImmunities();
        _skillSystem.StartInvisibleShield(ShieldEffect()
            ?? throw new InvalidOperationException("플레나렛 라지 보스의 스킬이펙트 데이터가 없습니다."));
        _plasmaFlareData = ActiveSkillTable.Instance.GetActiveSkillData("Fle_Boss_PlasmaFlare", 1)
            ?? throw new InvalidOperationException("플레나렛 라지 보스의 플라즈마 플레어 데이터가 없습니다.");
    }

    private void BeginBoost()
    {
        SetThrottles(forward: 3, turning: 1);
        SetBoosters(true);
    }

    private void Boost()
    {
        RotateToTarget();
        if (TargetDistance <= _trackingBoostDistance)
            Finish();
    }

    private void Track()
    {
        RotateToTarget();
        if (TargetDistance > _trackingBoostDistance)
            Raise(Event.Boost);
        else if (TargetDistance <= TrackingStopDistance)
            Finish();
    }

    /// <summary>Of the two tangents to its circle, it takes the one that lies nearer its heading.</summary>
    private void CaculateMoveToAttackPostion()
    {
        var (radius, distance) = (TrackingStopDistance, TargetDistance);
        if (distance <= radius - CircleMargin)
            return;

        // Just inside the circle there is no tangent; both points are the nearest one then.
        var outward = Maths.Heading(Position - _target.Position);
        var opening = MathF.Acos(MathF.Min(radius / distance, 1)) * Maths.ToDegrees;
        var one = _target.Position + Maths.Direction(outward + opening) * radius;
        var two = _target.Position + Maths.Direction(outward - opening) * radius;
        _pointContect = MathF.Abs(BearingOf(one)) <= MathF.Abs(BearingOf(two)) ? one : two;
    }

    private void BeginAttack()
    {
        SetThrottles(_attackMoveAccelerationRate[CurrentPhase - 1], _attackAngularAccelerationRate[CurrentPhase - 1]);
        if (_accelerationRate <= 0)
            SetBoosters(false);
    }

    private void Attack()
    {
        RotateToAttack();
        if (CurrentPhase >= FirstBroadsidePhase)
            FireBroadside(isRight: BearingOf(_target.Position) <= 0);
        if (!_isPlasmaFlareActiving && TargetDistance <= _plasmaFlareData.SightRange)
            Flare();
        if (TargetDistance > _trackingBeginDistance)
            Finish();
    }

    /// <summary>Turns the side to the target that is nearer to it already.</summary>
    private void RotateToAttack()
    {
        _aimPosition = PredictedTargetPosition + _targetOffset;
        var bearing = BearingOf(_aimPosition);
        Steer(bearing >= 0 ? bearing - 90 : bearing + 90);
    }

    private void FireBroadside(bool isRight)
    {
        for (var left = ForeBroadsideBase; left <= AftBroadsideBase; left += 2)
        {
            if (LauncherOn(isRight ? left + 1 : left) is { CurrentState: ProjectileLauncherState.Idle } launcher)
                launcher.IsTriggered = true;
        }
    }

    private void Flare()
    {
        _skillSystem.StartPlasmaFlare(_plasmaFlareData);
        _isPlasmaFlareActiving = true;
        _coolTimer.Start(_plasmaFlareData.CooldownTime);
    }

    private void BeginPhaseChange()
    {
        EnterNextPhase();
        (_accelerationRate, _angularAcceleration) = (0, 0);
        _shieldEffect.Active = true;
        UnstallAllWeapon();
        _phaseChangeTimer.Start(_phaseChangeTime);
        if (_teleportWhenPhaseChangeFinish)
            WindUp.Begin(_phaseChangeTime);
    }

    private void FinishPhaseChange()
    {
        Rearm();
        _skillSystem.RegenerateShield(_health.MaxHitPoint * _startShieldAmountRate[CurrentPhase - 2], changeMaxRate: 1);
        if (_teleportWhenPhaseChangeFinish)
            Body.Position = AroundTarget(TeleportDistance);
        Finish();
    }

    private void EndPhaseChange()
    {
        LeavePhaseChange();
        _phaseChangeTimer.Clear();
        _shieldEffect.Active = false;
        WindUp.End();
    }

    /// <summary>The third phase gives up the torpedoes for a broadside, and the fourth doubles that.</summary>
    private void Rearm()
    {
        var lastPair = CurrentPhase switch
        {
            2 => LastMainBase,
            3 => ForeBroadsideBase,
            4 or 5 => AftBroadsideBase,
            _ => throw new InvalidOperationException("초과된 페이즈 넘버입니다."),
        };
        SetLock(TorpedoBase, CurrentPhase >= FirstBroadsidePhase);
        SetLock(lastPair, false);
        ChangeWeapon(lastPair, CurrentPhase - 1);
    }

    private void ChangeWeapon(int turretIndex, int minRangeIndex)
    {
        for (var i = 0; i <= turretIndex + 1; i++)
            LauncherOn(i).EnableFire();
        TurretOn(TorpedoBase).MinFireRange = TurretOn(TorpedoBase + 1).MinFireRange = _minTopedoRange[minRangeIndex];
    }

    /// <summary>Guns and boosters go dark together.</summary>
    private void UnstallAllWeapon()
    {
        SetTurretsEnabled(false);
        SetBoosters(false);
    }

    private void SetLock(int leftBase, bool isLock) => LauncherOn(leftBase).IsLock = LauncherOn(leftBase + 1).IsLock = isLock;
}
