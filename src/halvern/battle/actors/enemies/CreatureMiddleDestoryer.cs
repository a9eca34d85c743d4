/*
 * Runs an enemy that approaches its target, charges, fires for a set time and approaches again,
 * bolting if the target gets close during the approach. Falling hit points don't change the phase
 * at once: the health listener sets _isPhaseChange, and the next BeginApproach turns it into an
 * event, so an attack under way is finished first. A stun cuts in from other states and leads back
 * to the approach. The charge and the cool-down share one clock, _elapsedTime, which makes the
 * places that reset it important.
 */
namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>
/// Hovers, charges its main weapon and fires it, and bolts when the target comes too near. Badly hurt, it changes
/// from the beam to volleys.
/// </summary>
public sealed class CreatureMiddleDestoryer : EnemyBehaviour<CreatureMiddleDestoryer.State, CreatureMiddleDestoryer.Event>
{
    /// <summary>
    /// Indices of turret bases. TurretOn throws if a base is empty: the beam's is looked up at
    /// launch, the volley's at the phase change, and the others when _isActiveSubBeam is set.
    /// </summary>
    private const int VolleyBase = 4;
    private const int BeamBase = 5;
    private const int FirstSubBeamBase = 6;
    private const int LastSubBeamBase = 9;
    private const float VolleySeconds = 1;
    private const float PhaseChangeSeconds = 1.5f;
    private const float EscapeDistance = 300;

    // How far beyond its attack range it bolts.
    private const float EscapeMargin = 150;

    /// <summary>Four more turrets fire while it approaches.</summary>
    internal bool _isActiveSubBeam;

    /// <summary>The share of its hit points at which the second phase is due.</summary>
    internal float _durabilityRate = 0.5f;

    internal float _attackAngularAccelerationRate = 0.5f;
    internal float _attackReadyTime = 2.5f;
    internal float _beamTime = 2;
    internal float _attackCoolTime = 1;

    // It attacks from the range less the offset.
    internal float _phase1TrackingBeginRange = 800;
    internal float _phase1TrackingRangeOffset = 200;
    internal float _phase2TrackingBeginRange = 1000;
    internal float _phase2TrackingRangeOffset = 200;

    internal float _phase2AccelerationRate = 1.5f;
    internal float _phase2AddtionalPowerRate = 0.5f;

    /// <summary>
    /// The three healing values are defaults; GetReady replaces each with the stat's value where
    /// that isn't 0.
    /// </summary>
    internal float _healActiveRate = 0.5f;
    internal float _healAmountRate = 0.3f;
    internal float _healDelay = 2;

    private readonly ActorTimer _beamTimer;
    private readonly ActorTimer _phaseChangeTimer;
    private EffectManagement _effectManageMent = null!;
    /// <summary>
    /// May be null; every use skips the animation then.
    /// </summary>
    private Animator? _animator;
    private Turret _mainturret = null!;
    /// <summary>
    /// Seconds of cool-down during the approach, seconds of charge during AttackReady. Attack and
    /// Escape don't advance it, so time spent there doesn't count towards the cool-down.
    /// </summary>
    private float _elapsedTime;
    /// <summary>
    /// A change of phase is due or under way.
    /// </summary>
    private bool _isPhaseChange;

    public CreatureMiddleDestoryer() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _rollingAngle = 0;
        _beamTimer = AddTimer(CeaseFire);
        _phaseChangeTimer = AddTimer(FinishPhaseChange);

        AddState(State.Ready, GetReady, finished: State.ApproachToTarget);
        // The exit action switches the extra turrets off however the approach ends, be it by an
        // attack, an escape, a phase change or a stun.
        AddState(State.ApproachToTarget, BeginApproach, Approach, exit: () => ActiveSubBeam(false),
            on: [(Event.Escape, State.Escape)], finished: State.AttackReady);
        AddState(State.Escape, Bolt, Escape, finished: State.ApproachToTarget);
        AddState(State.AttackReady, BeginCharging, Charge, WindUp.End, finished: State.Attack);
        AddState(State.Attack, OpenFire, RotateToTarget, finished: State.ApproachToTarget);
        // The timer is cleared on exit because FinishPhaseChange calls Finish without naming a
        // state, and a late call would end some other one.
        AddState(State.ChangePhase, BeginPhaseChange, exit: _phaseChangeTimer.Clear, finished: State.ApproachToTarget);
        AddState(State.Idle, Rest);
        AddState(State.Stun, Freeze, RotateToTarget, Thaw, on: [(Event.StunEnd, State.ApproachToTarget)]);
        AddGlobalTransition(Event.PhaseChange, State.ChangePhase);
        AddGlobalTransition(Event.Stun, State.Stun);
    }

    public enum State
    {
        Idle,
        Attack,
        AttackReady,
        ApproachToTarget,
        ChangePhase,
        Stun,
        Ready,
        Escape,
    }

    public enum Event
    {
        TargetLost,
        PhaseChange,
        StunEnd,
        Stun,
        Escape,
    }

    /// <summary>From 1.</summary>
    public int CurrentPhase { get; private set; }

    protected override bool IsDropPowerstone => Spawner is null;

    private bool IsFirstPhase => CurrentPhase == 1;

    /// <summary>
    /// With the defaults, 800 - 200 = 600 in the first phase and 1000 - 200 = 800 after it.
    /// </summary>
    private float AttackRange => IsFirstPhase
        ? _phase1TrackingBeginRange - _phase1TrackingRangeOffset
        : _phase2TrackingBeginRange - _phase2TrackingRangeOffset;

    private float ApproachThrottle => IsFirstPhase ? 1 : _phase2AccelerationRate;

    private ProjectileLauncher MainLauncher => _mainturret.TurretProjectileLauncher;

    public override void OnSpawn()
    {
        base.OnSpawn();
        (CurrentPhase, _isPhaseChange, _elapsedTime) = (1, false, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _effectManageMent = Require<EffectManagement>();
        _animator = SceneObject.FindBelow<Animator>();
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
    }

    /// <summary>
    /// The offset must be picked before the launch direction uses it. The main turret is set again
    /// for each life, as an earlier one may have ended with the volley turret.
    /// </summary>
    protected override void OnLaunch()
    {
        PickTargetOffset(0.5f);
        LaunchAt(_target.Position - _targetOffset, _stat.MovementSpeed.Current);
        _mainturret = TurretOn(BeamBase);
    }

    protected override void RotateToTarget()
    {
        // The drag follows the current stats here; the base class sets it just once per life, from
        // the base values.
        _angularDrag = MovementService.CalculateDrag(_stat.RotationSpeed.Current, _stat.RotationAcceleration.Current);
        RotateTo(PredictedTargetPosition + _targetOffset, from: Position);
    }

    protected override void OnStunStarted()
    {
        SetTurretsEnabled(false);
        Raise(Event.Stun);
    }

    protected override void OnStunEnded()
    {
        SetTurretsEnabled(true);
        Raise(Event.StunEnd);
    }

    protected override void DrawRanges()
    {
        base.DrawRanges();
        DrawRange(EscapeDistance);
        DrawRange(AttackRange);
    }

    private void GetReady()
    {
        StartImmunities();
        _healActiveRate = StatOr(_stat.HealActiveRate, _healActiveRate);
        _healAmountRate = StatOr(_stat.HealAmountRate, _healAmountRate);
        _healDelay = StatOr(_stat.HealDelay, _healDelay);
        Finish();
    }

    private void BeginApproach()
    {
        SetThrottles(ApproachThrottle, turning: 1);
        ActiveSubBeam(true);
        // Comes last, since the event leaves this state and its exit switches the extra turrets
        // off again.
        if (_isPhaseChange)
            Raise(Event.PhaseChange);
    }

    /// <summary>
    /// The order of the tests matters: closeness beats readiness to fire. In the first phase, by
    /// default, it bolts at 250, flies on at 700, and at 500 coasts until the cool-down of 1 second
    /// is over, then charges. The clock also runs out of range, so a long approach uses the
    /// cool-down up.
    /// </summary>
    private void Approach()
    {
        RotateToTarget();
        _elapsedTime += StepSeconds;
        if (TargetDistance <= EscapeDistance)
            Raise(Event.Escape);
        else if (TargetDistance > AttackRange)
            SetThrottles(ApproachThrottle, turning: 1);
        else if (_elapsedTime < _attackCoolTime)
            SetThrottles(forward: 0, turning: 0.5f);
        else
            Finish();
    }

    /// <summary>
    /// A burst of ten times full throttle, straight along the present heading, which lasts until
    /// the first step of Escape lowers it to 2.5.
    /// </summary>
    private void Bolt()
    {
        SetThrottles(forward: 10, turning: 0);
        Body.AngularVelocity = 0;
    }

    /// <summary>
    /// It gets away by overshooting: it still steers at the target, but with a tenth of the rudder.
    /// In the first phase the default limit is 600 + 150 = 750.
    /// </summary>
    private void Escape()
    {
        RotateToTarget();
        SetThrottles(forward: 2.5f, turning: 0.1f);
        if (TargetDistance >= AttackRange + EscapeMargin)
            Finish();
    }

    private void BeginCharging()
    {
        _elapsedTime = 0;
        SetThrottles(forward: 0, turning: 0.5f);
        WindUp.Begin(_attackReadyTime, _mainturret.TurretStat.SightRange.Current);
        // Drops a stun trigger that is still pending, so that it can't displace the charging
        // animation.
        _animator?.ResetTrigger("StunTrigger");
        _animator?.Trigger("AttackReadyTrigger");
        _effectManageMent.Play(
            IsFirstPhase ? "Prepare_Cre_Beam" : "Prepare_Cre_EnergyBall", _mainturret.Transform, EffectBindingType.PosRot, 1);
    }

    private void Charge()
    {
        RotateToTarget();
        _elapsedTime += StepSeconds;
        if (_elapsedTime >= _attackReadyTime)
            Finish();
    }

    private void OpenFire()
    {
        // The charge is over, so from here the clock measures the cool-down.
        _elapsedTime = 0;
        SetThrottles(forward: 0, turning: _attackAngularAccelerationRate);
        Shooting(true);
        _beamTimer.Start(IsFirstPhase ? _beamTime : VolleySeconds);
    }

    /// <summary>
    /// Releases the trigger in whatever state it finds the machine, but ends just Attack. If the
    /// target is lost while firing, Rest leaves the trigger alone and this timer lets go of it.
    /// </summary>
    private void CeaseFire()
    {
        Shooting(false);
        Finish(State.Attack);
    }

    private void Shooting(bool isShoot)
    {
        MainLauncher.IsTriggered = isShoot;
        _animator?.Set("IsShoot", isShoot);
    }

    private void ActiveSubBeam(bool isActiveSubBeam)
    {
        if (!_isActiveSubBeam)
            return;

        for (var i = FirstSubBeamBase; i <= LastSubBeamBase; i++)
        {
            var launcher = LauncherOn(i);
            if (isActiveSubBeam)
                launcher.EnableFire();
            else
                launcher.DisableFire(0);
            launcher.IsTriggered = isActiveSubBeam;
        }
    }

    /// <summary>
    /// The order counts: the trigger is released while MainLauncher still means the beam turret,
    /// and only then is the volley turret put in its place. Raising CurrentPhase also switches the
    /// attack range, the approach throttle, the firing time and the charging effect.
    /// </summary>
    private void BeginPhaseChange()
    {
        CurrentPhase++;
        MainLauncher.IsTriggered = false;
        _mainturret = TurretOn(VolleyBase);
        _angularAccelerationRate = 0;
        Halt();
        AddDamageRate(_phase2AddtionalPowerRate);
        _phaseChangeTimer.Start(PhaseChangeSeconds);
    }

    private void FinishPhaseChange()
    {
        _isPhaseChange = false;
        Finish();
    }

    private void Rest()
    {
        SetThrottles(forward: 0, turning: 0);
        _animator?.Trigger("StunTrigger");
    }

    private void Freeze()
    {
        // A charge cut short is lost, and the whole cool-down must pass again after the stun.
        _elapsedTime = 0;
        Shooting(false);
        _beamTimer.Clear();
        _animator?.Trigger("StunTrigger");
        _animator?.Speed = 0;
    }

    /// <summary>
    /// Runs as the exit of Stun, so the animation also resumes when the loss of the target ends
    /// that state.
    /// </summary>
    private void Thaw()
    {
        _animator?.Speed = 1;
        MainLauncher.OnReloading.Route(new(MainLauncher));
    }

    /// <summary>
    /// The two thresholds are independent and inclusive: with the defaults, a fall to exactly 0.5
    /// makes the phase change due and sets the healing. The first test stops counting after the
    /// first phase, while the healing is set again at each change at or below its limit.
    /// </summary>
    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        if (IsFirstPhase && message.CurrentNormalized <= _durabilityRate)
            _isPhaseChange = true;
        if (message.CurrentNormalized <= _healActiveRate)
            _skillSystem.SetCastHeal(_healDelay, _healAmountRate);
    }
}
