/*
 * Drives a ramming enemy from its launch, perhaps as an egg, to its own blast. Track closes in,
 * Kick and Boost speed it up, and the detonator's message sets a flag that Boost reads to choose
 * the ending: type B goes through BeginWaiting and RunAway, the others through BeginDelay. The
 * endings share one fuse timer, and _isWaiting tells OnFuseDue whether its end means the next leg
 * or the blast. A stun leads back to Boost, where the flag still stands and starts the ending
 * again. Explode deals the damage, by fuse or, if so set, on death.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Projectiles.TorpedoDetonators;
using Halvern.Battle.ActorServices;

/// <summary>Rams its target and blows itself up; its type says what it does between noticing it and the blast.</summary>
public sealed class SuicideBomber : Hatchling<SuicideBomber.State, SuicideBomber.Event>
{
    internal ProximitySensorDetonator _detonator = null!;
    internal Animator? _animator;
    internal EnemyType _enemyType = EnemyType.Creature;
    internal SuicideType _suicideType = SuicideType.TypeNone;
    internal bool _isExplodeOnDied;

    internal float _trackingAccelerationRate = 1;
    internal float _boostingDistance = 500;
    internal float _boostingStartSpeedRate = 1.5f;

    /// <summary>From the boost on it spins about its length, and it never banks.</summary>
    internal bool _rotateOnBoosting = true;

    internal float _boostingRotationVelocity = 1000;
    internal float _boostingRotationAcceleration = 2000;

    /// <summary>Its size over the seconds in which types B and D swell.</summary>
    internal Curve _scaleCurve = Curve.Linear(0, 1, 2, 2.5f);

    internal float _typeAExplodeDelay = 0.1f;
    internal float _typeAExplodeTrackingAccelerationRate;

    /// <summary>
    /// These four shape type B alone. The fuse runs once for each leg, so by default 0.1 + 0.1
    /// seconds pass from the start of the wait to the blast.
    /// </summary>
    internal float _waitingDuration = 0.1f;
    internal float _waitingAccelationRate;
    internal float _runawayDuration = 0.1f;
    internal float _runawayAccelationRate;

    /// <summary>
    /// The value to reach, not a bonus: ImproveDefence adds just the difference, and throws unless
    /// it is above the base.
    /// </summary>
    internal float _improvedOpticalDefence;
    internal float _improvedPhysicalDefense;
    internal float _typeCExplodeDelay = 0.1f;
    internal float _typeCExplodeTrackingAccelerationRate;

    internal float _typeDExplodeDelay = 0.1f;
    /// <summary>
    /// Given as a positive rate; BeginDelay negates it to brake.
    /// </summary>
    internal float _decelerationRate;

    // A stun doesn't stop it: a lit fuse burns down.
    private readonly ActorTimer _fuse;

    private EffectManagement _effectManagement = null!;
    private Circle _sensor = null!;
    /// <summary>
    /// The size that the swelling multiplies and that RunAway restores.
    /// </summary>
    private Vector3 _initialLocalScale;
    private float _currentBoostingAngularVelocity;
    /// <summary>
    /// The throttle of the spin: 0 gives no push, Kick opens it to 1, and type B's dash pushes at
    /// 1.6, so that 2000 becomes 3200.
    /// </summary>
    private float _boostingRotationAccelerationRate;
    /// <summary>
    /// Seconds of swelling so far. Only ScaleUpDown advances it and only OnSpawn clears it, so
    /// after a stun the swelling goes on from the size where it stopped.
    /// </summary>
    private float _elapsedTime;
    private bool _isDetected;
    /// <summary>
    /// True from the start of type B's wait until RunAway or LightFuse clears it; while it is true,
    /// the end of the fuse sets off no blast.
    /// </summary>
    private bool _isWaiting;

    public SuicideBomber() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _fuse = AddTimer(OnFuseDue);

        AddState(State.Ready, GetReady, finished: State.Egg);
        AddState(State.Egg, BeginEgg, () => FlyEgg(_stat.MovementSpeed.Base), finished: State.Track);
        AddState(State.Track, () => _accelerationRate = _trackingAccelerationRate, Track, finished: State.BeginBoost);
        // Its update is Finish, so the state lasts a single step, and Boost's rate of 1 replaces
        // Kick's throttle right after it.
        AddState(State.BeginBoost, Kick, Finish, finished: State.Boost);
        AddState(State.Boost, () => _accelerationRate = 1, Boost);
        AddState(State.DelayExplode, BeginDelay, Delay);
        AddState(State.WaitingToRunaway, BeginWaiting, Wait, finished: State.Runaway);
        AddState(State.Runaway, RunAway);
        AddState(State.Idle, FlyOn);
        // A stun goes on to Boost even if it struck an egg or a tracking bomber; Recover hatches
        // the egg on the way out.
        AddState(State.None, update: Drift, exit: Recover, on: [(Event.StunEnd, State.Boost)]);
        AddGlobalTransition(Event.ActiveRunAway, State.WaitingToRunaway);
        AddGlobalTransition(Event.ActiveExplode, State.DelayExplode);
        AddGlobalTransition(Event.Stun, State.None);
    }

    public enum State
    {
        Egg,
        Track,
        BeginBoost,
        Boost,
        DelayExplode,
        WaitingToRunaway,
        Idle,
        Runaway,

        /// <summary>Stunned.</summary>
        None,
        Ready,
    }

    public enum Event
    {
        TargetLost,
        ActiveExplode,
        ActiveRunAway,
        TakeOffStart,
        Stun,
        StunEnd,
        ReturnToEgg,
    }

    public enum SuicideType
    {
        /// <summary>Bursts at once.</summary>
        TypeA,

        /// <summary>Stops, swells, then darts straight ahead.</summary>
        TypeB,

        /// <summary>Hardens and keeps steering.</summary>
        TypeC,

        /// <summary>Brakes and swells.</summary>
        TypeD,
        TypeNone,
    }

    public enum EnemyType
    {
        Flenarret,
        Creature,
    }

    public SuicideType SelectedSuicideType
    {
        get => _suicideType;
        set => _suicideType = value;
    }

    /// <summary>
    /// Clears what an earlier flight left behind. A detection still set would make Boost start the
    /// ending on its first step.
    /// </summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        (_accelerationRate, _elapsedTime, _isDetected) = (0, 0, false);
        (_currentBoostingAngularVelocity, _boostingRotationAccelerationRate) = (0, 0);
    }

    protected override void OnCreated()
    {
        // Without a type, BeginDelay would match no case and light no fuse, so this is refused
        // before anything is set up.
        if (_suicideType == SuicideType.TypeNone)
            throw new InvalidOperationException("자폭형 타입을 선택해주세요.");

        base.OnCreated();
        _initialLocalScale = Transform.LocalScale;
        _effectManagement = Require<EffectManagement>();
        _sensor = _detonator.Require<Circle>();
        // Only notes the contact. The sensor is on from launch, so a contact made before the boost
        // waits until Boost reads it.
        _detonator.OnDetonated.AddListener(_ => _isDetected = true);
    }

    protected override void OnLaunch()
    {
        base.OnLaunch();
        PickTargetOffset(1);
        // An egg thrown forward adds its spawner's speed and so pulls away from it: 200 + 100
        // gives 300, still 100 faster. One thrown backward uses the launch speed alone.
        if (!IsEgg)
            LaunchAt(_target.Position + _targetOffset, LaunchSpeed);
        else if (_enemyType == EnemyType.Creature)
            ThrowEggBackward(LaunchSpeed);
        else
            ThrowEggForward(SpawnerSpeed + LaunchSpeed);
        _sensor.Enabled = true;
    }

    protected override void Roll()
    {
        if (!_rotateOnBoosting)
        {
            base.Roll();
            return;
        }

        _currentBoostingAngularVelocity = MovementService.CalculateSpeed(
            _currentBoostingAngularVelocity,
            MovementService.CalculateDrag(_boostingRotationVelocity, _boostingRotationAcceleration),
            _boostingRotationAcceleration * _boostingRotationAccelerationRate,
            StepSeconds);
        // The remainder keeps the angle below a full turn: 350 + 1000 * 0.02 is 370, stored as 10.
        _currentRollingAngle = (_currentRollingAngle + _currentBoostingAngularVelocity * StepSeconds) % 360;
        _model.LocalAngles = new(0, _currentRollingAngle, 0);
    }

    protected override void OnTargetRemoved(Target.TargetRemoved message)
    {
        // Only the loss of the battleship ends the hunt; after the loss of another target it turns
        // to the nearest one.
        if (message.Target is Battleship)
            LoseTarget();
        else
            TakeNearestTarget();
    }

    protected override void PlayDestruction(Vector3 offset = default)
    {
        // The blast takes the place of the usual destruction, and the offset then has no effect.
        if (_isExplodeOnDied)
            Explode();
        else
            base.PlayDestruction(offset);
    }

    protected override void OnDied(Health.Died message)
    {
        // A fuse left running could set off a blast after the death has been dealt with.
        _fuse.Clear();
        base.OnDied(message);
    }

    protected override void OnStunStarted()
    {
        // Contacts made during the stun aren't noted, but one noted before it stays noted.
        _sensor.Enabled = false;
        SetBoosters(false);
        Raise(Event.Stun);
    }

    protected override void OnStunEnded()
    {
        _sensor.Enabled = true;
        Raise(Event.StunEnd);
    }

    protected override void DrawRanges()
    {
        base.DrawRanges();
        DrawRange(_projectileData!.ExplosionRadius.Begin);
        DrawRange(_projectileData.ExplosionRadius.End);
    }

    private void GetReady()
    {
        StartImmunities();
        Finish();
    }

    private void BeginEgg()
    {
        TakeNearestTarget();
        SkipEggIfDue();
    }

    private void Track()
    {
        RotateToTarget();
        if (TargetDistance <= _boostingDistance)
            Finish();
    }

    /// <summary>Opens the throttle so far that one step brings it to the boost's speed.</summary>
    private void Kick()
    {
        SetBoosters(true);
        _boostingRotationAccelerationRate = 1;
        // Asks for the acceleration that takes the present speed to the raised one within one
        // step, with drag reckoned in; a normal speed of 200 is raised to 300.
        var needed = MovementService.CalculateAcceleration(
            Body.Velocity.Length(), _stat.MovementSpeed.Current * _boostingStartSpeedRate, _drag, StepSeconds, float.PositiveInfinity);

        // Rooted, it has no thrust to multiply.
        var thrust = _stat.MovementAcceleration.Current;
        // The rate multiplies the thrust, so the needed acceleration is divided by it: 3000 needed
        // from a thrust of 200 gives 15.
        _accelerationRate = thrust > 0 ? needed / thrust : 0;
    }

    private void Boost()
    {
        RotateToTarget();
        if (_isDetected)
            Raise(_suicideType == SuicideType.TypeB ? Event.ActiveRunAway : Event.ActiveExplode);
    }

    private void BeginDelay()
    {
        _boostingRotationAccelerationRate = 1;
        switch (_suicideType)
        {
            case SuicideType.TypeA:
                LightFuse(_typeAExplodeTrackingAccelerationRate, _typeAExplodeDelay);
                break;
            case SuicideType.TypeC:
                ImproveDefence();
                LightFuse(_typeCExplodeTrackingAccelerationRate, _typeCExplodeDelay);
                break;
            case SuicideType.TypeD:
                _animator?.Trigger("ExplosionTrigger");
                // Type D holds its heading while it brakes, which is why Delay doesn't steer it.
                // The negative rate also puts out its boosters, as they burn only above 0.
                StopTurning(spinRate: 0);
                LightFuse(-_decelerationRate, _typeDExplodeDelay);
                break;
        }
    }

    private void Delay()
    {
        if (_suicideType == SuicideType.TypeD)
            ScaleUpDown();
        else
            RotateToTarget();
    }

    private void BeginWaiting()
    {
        _boostingRotationAccelerationRate = 1;
        // Announces both legs at once, 0.2 seconds by default, since RunAway starts the second
        // without a new warning.
        Warn(_waitingDuration + _runawayDuration);
        _isWaiting = true;
        SetAccelationRateAndTimer(_waitingAccelationRate, _waitingDuration);
    }

    private void Wait()
    {
        ScaleUpDown();
        RotateToTarget();
    }

    private void RunAway()
    {
        Transform.LocalScale = _initialLocalScale;
        StopTurning(spinRate: 1.6f);
        // From here the fuse's next end is the blast. LightFuse would clear this too, but it would
        // also start the warning over.
        _isWaiting = false;
        SetAccelationRateAndTimer(_runawayAccelationRate, _runawayDuration);
    }

    private void FlyOn()
    {
        StopTurning(spinRate: 0);
        _accelerationRate = 1;
    }

    private void Drift()
    {
        if (IsEgg)
            Coast();
        else
            RotateToTarget();
    }

    private void Recover()
    {
        Hatch();
        SetBoosters(true);
        // The way from a stun to Boost doesn't pass Kick, so the speed is restored here; the
        // direction of flight stays as it was.
        Body.Velocity = Maths.Normalize(Body.Velocity) * _stat.MovementSpeed.Current;
    }

    private void StopTurning(float spinRate) =>
        (_boostingRotationAccelerationRate, _angularAcceleration, Body.AngularVelocity) = (spinRate, 0, 0);

    private void ScaleUpDown()
    {
        _elapsedTime += StepSeconds;
        Transform.LocalScale = _initialLocalScale * _scaleCurve.Evaluate(_elapsedTime);
    }

    private void ImproveDefence()
    {
        if (_enemyType == EnemyType.Flenarret)
            _effectManagement.Play("Fle_FowardShield", Transform, EffectBindingType.PosRot, 1);

        // Both differences are checked before either is added, so a bad value leaves both stats as
        // they were. With a base of 20 and an improved value of 50, it adds 30.
        var optical = _improvedOpticalDefence - _stat.OpticalDefense.Base;
        if (optical <= 0)
            throw new InvalidOperationException("ImprovedOpticalDefence 값이 OpticalDefence값 보다 작거나 같습니다.");
        var physical = _improvedPhysicalDefense - _stat.PhysicalDefense.Base;
        if (physical <= 0)
            throw new InvalidOperationException("ImprovedPhicalDefence 값이 OpticalDefence값 보다 작거나 같습니다.");

        _stat.AddModifier(StatAttributeType.OpticalDefense, AttributeModifierType.Base, optical);
        _stat.AddModifier(StatAttributeType.PhysicalDefense, AttributeModifierType.Base, physical);
    }

    private void Warn(float seconds) => WindUp.Begin(seconds, _projectileData!.ExplosionRadius.End);

    private void LightFuse(float rate, float delay)
    {
        Warn(delay);
        _isWaiting = false;
        SetAccelationRateAndTimer(rate, delay);
    }

    private void SetAccelationRateAndTimer(float rate, float delay)
    {
        _accelerationRate = rate;
        SetBoosters(rate > 0);
        // A delay of 0 is allowed. A negative one throws, with the rate and the boosters already
        // changed.
        if (delay >= 0)
            _fuse.StartOrRun(delay);
        else
            throw new InvalidOperationException("자폭형의 Delay 또는 Duration이 음수면 안됩니다.");
    }

    private void OnFuseDue()
    {
        // Type B comes here twice: first the wait ends and Finish leads to RunAway, then, with
        // _isWaiting cleared, the dash ends in the blast. If a stun took it out of the wait, only
        // the warning ends here, and Boost starts the wait anew after the stun.
        if (!_isWaiting)
            ExplodeAndDespawnImmediate();
        else if (IsIn(State.WaitingToRunaway))
            Finish();
        else
            WindUp.End();
    }

    private void ExplodeAndDespawnImmediate()
    {
        // The blast comes first, because it reads the bomber's handle, stats and place.
        Explode();
        Stage.DespawnImmediate(this);
    }

    private void Explode()
    {
        var blast = _projectileData!;
        if (blast.ExplosionFxId != "")
            EffectManager.Instance.Play(blast.ExplosionFxId, new(Center, Depths.BomberBlasts), Quaternion.Identity);

        // Without an owner: the blast must outlive the bomber.
        var handle = Stage.ActorToHandle(this);
        // The same handle stands for instigator and causer. The stats are handed over as a copy,
        // since the bomber is despawned right after a fuse's blast.
        Stage.AddAction<Explode>(null, ActorActionStage.Hitscan).Set(
            handle, handle, StatCopy.Create(_stat), Center, blast.ExplosionRadius, blast.ExplosionFalloff,
            CombatService.CreateTargetLayerMask(this, explosion: true), null);
    }
}
