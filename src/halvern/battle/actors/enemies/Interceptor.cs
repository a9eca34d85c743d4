/*
 * Flies one attack craft as a loop of states: it waits out its egg if it has one, turns until its
 * sight is on the nearest target, fires, breaks away, then lines up again. The loop is driven from
 * two sides, by steps that check distance and aim, and by the launcher's events. Opening fire only
 * sets the launcher's trigger; the reload event clears it and raises the event that leaves the
 * firing state. The firing action must be registered for the launcher to work with this craft, so
 * launch adds it, a stun removes it, and the stun's end adds it again.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Turrets;
using Tarn;

/// <summary>The attack craft of both factions: lines up, fires one burst, peels off and comes round again.</summary>
public sealed class Interceptor : Hatchling<Interceptor.State, Interceptor.Event>
{
    /// <summary>
    /// Decides which way an egg is thrown, and whether a boss restores its shield or its hit
    /// points.
    /// </summary>
    internal EnemyType _enemyType = EnemyType.Creture;
    internal bool _predictedFire = true;
    internal float _firingAccelerationRate = 0.8f;
    internal float _breakAwayAngularAccelerationRate = 0.3f;
    internal Range _breakAwayTurningAngle = new(40, 80);

    /// <summary>It turns back beyond this many times its sight range, or after <see cref="_breakAwayTime"/>.</summary>
    internal float _breakAwayDistanceRate = 2;

    internal float _breakAwayTime = 4;

    // Only a boss repairs itself.
    internal float _healActiveRate = 0.5f;
    /// <summary>
    /// This rate and the delay below serve both the heal and the shield, so a change here reaches
    /// both kinds of boss.
    /// </summary>
    internal float _healAmountRate = 0.3f;
    internal float _healDelay = 1.5f;

    private readonly ActorTimer _breakAwayTimer;
    private ProjectileLauncher _projectileLauncher = null!;
    private MuzzleEffector _muzzleEffector = null!;
    private SkillEffectData? _skillEffectData;

    public Interceptor() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        // With a cruising speed of 300, the egg hatches once it has slowed to 400 or less.
        _breakingEggVelocity = 100;
        _breakAwayTimer = AddTimer(() => Finish(State.BreakAway));

        AddState(State.Ready, GetReady, finished: State.Egg);
        AddState(State.Egg, SkipEggIfDue, () => FlyEgg(_stat.MovementSpeed.Current), finished: State.SightAlignment);
        AddState(State.SightAlignment, BeginPass, AlignSight, finished: State.Firing);
        // No finishing state is given: the way on from here is the launcher's reload, which raises
        // Fired. Until then each step keeps turning towards the target.
        AddState(State.Firing, OpenFire, RotateToTarget, on: [(Event.Fired, State.BreakAway)]);
        AddState(State.BreakAway, BeginBreakAway, BreakAway, finished: State.SightAlignment);
        AddState(State.Idle, FlyOn);
        AddGlobalTransition(Event.TargetRemoved, State.SightAlignment);
    }

    public enum State
    {
        Egg,
        SightAlignment,
        Firing,
        BreakAway,
        Idle,
        Ready,
    }

    public enum Event
    {
        Fired,
        TargetLost,
        TargetRemoved,
    }

    public enum EnemyType
    {
        Flenarret,
        Creture,
    }

    private bool HasShield => IsBoss && _enemyType == EnemyType.Flenarret;

    private Vector2 SightPosition => _projectileLauncher.SightPosition.AsVector2();

    /// <summary>
    /// Measured from the launcher's sight, not from the body's position, so that range and aim are
    /// judged from the same point.
    /// </summary>
    private float SightDistance => Vector2.Distance(SightPosition, _target.Position);

    protected override void OnCreated()
    {
        base.OnCreated();
        _muzzleEffector = Require<MuzzleEffector>();
        _projectileLauncher = Require<ProjectileLauncher>();
        _projectileLauncher.OnPreparing.AddListener(OnPreparing);
        _projectileLauncher.OnFiring.AddListener(_ => WindUp.End());
        _projectileLauncher.OnBursted.AddListener(OnBursted);
        _projectileLauncher.OnReloaded.AddListener(OnReloaded);
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
        _skillSystem.OnShieldPointChanged.AddListener(OnShieldPointChanged);
    }

    protected override void OnLaunch()
    {
        // Has to come first, since it sets IsEgg, which the branches below read.
        base.OnLaunch();
        PickTargetOffset(0.5f);
        // An egg inherits its spawner's speed. With a spawner at 200 and a launch speed of 400, it
        // leaves at 600 * 1.5 = 900 astern or 600 * 1.2 = 720 ahead.
        if (!IsEgg)
            LaunchAt(_target.Position + _targetOffset, _stat.MovementSpeed.Current);
        else if (_enemyType == EnemyType.Creture)
            ThrowEggBackward(SpawnerSpeed + LaunchSpeed);
        else
            ThrowEggForward(SpawnerSpeed + LaunchSpeed);

        _muzzleEffector.Set(_projectileLauncher.MuzzleGroups, _projectileData!.MuzzleFxId);
        _skillEffectData = SkillEffect(0);
        AddFiringAction();
    }

    protected override void Hatch()
    {
        base.Hatch();
        // A stunned egg hatches with its boosters dark; the stun's end lights them, as IsEgg is
        // false by then.
        SetBoosters(!IsStunned);
    }

    protected override void RotateToTarget()
    {
        var (origin, aim) = (SightPosition, PredictedTargetPosition);
        // Leads the target by the shot's flight time: at a target speed of 100 and a flight of 0.5
        // seconds, the aim moves 50 ahead. Without a solution it stays on the predicted position.
        if (_predictedFire
            && SingleTargetTurret.CalculateAimPosition(aim - origin, TargetVelocity, _projectileData!.MuzzleSpeed, out var seconds))
            aim += TargetVelocity * seconds;
        RotateTo(aim + _targetOffset, origin);
    }

    protected override void OnTargetRemoved(Target.TargetRemoved message)
    {
        // Losing a battleship ends the hunt. For other targets the event restarts the pass, which
        // picks a new one; idle is left out because the global transition would pull the craft out
        // of it.
        if (message.Target is Battleship)
            LoseTarget();
        else if (!IsIn(State.Idle))
            Raise(Event.TargetRemoved);
    }

    protected override void OnBattleshipDied(Health.Died message) => LoseTarget();

    protected override void OnDied(Health.Died message)
    {
        base.OnDied(message);
        LoseTarget();
    }

    protected override void OnStunStarted()
    {
        SetBoosters(false);
        // The firing event that normally ends the wind-up may not come once the launcher is
        // disabled. The trigger is left as it is.
        WindUp.End();
        _projectileLauncher.DisableFire(0);
        Stage.RemoveAllActions(this);
    }

    protected override void OnStunEnded()
    {
        // An egg stays dark after a stun, until Hatch lights its boosters.
        SetBoosters(!IsEgg);
        _projectileLauncher.EnableFire();
        AddFiringAction();
    }

    private void AddFiringAction() => Stage.AddAction<FireProjectile>(this, ActorActionStage.Spawn).Set(_projectileLauncher);

    private void GetReady()
    {
        StartImmunities();
        if (HasShield)
            StartInvisibleShield();
        Finish();
    }

    private void BeginPass()
    {
        // The target is chosen anew on every pass. When none is left this call has already
        // reported the loss, so no offset is picked.
        if (TakeNearestTarget())
            PickTargetOffset(0.5f);
        SetThrottles(forward: 1, turning: 1);
    }

    private void AlignSight()
    {
        RotateToTarget();
        // Both must hold in the same step: a target in line but out of range, or near but off the
        // sight, keeps the craft turning.
        if (SightDistance <= _stat.SightRange.Current
            && SingleTargetTurret.IsTargetInSight(SightPosition, Transform.Up.AsVector2(), _aimPosition, TargetRadius))
            Finish();
    }

    private void OpenFire()
    {
        _accelerationRate = _firingAccelerationRate;
        _projectileLauncher.IsTriggered = true;
    }

    private void BeginBreakAway()
    {
        PickBreakAwayHeading(_breakAwayTurningAngle);
        SetThrottles(forward: 1, turning: _breakAwayAngularAccelerationRate);
        _breakAwayTimer.Start(_breakAwayTime);
    }

    private void BreakAway()
    {
        Turn();
        if (SightDistance > _stat.SightRange.Current * _breakAwayDistanceRate)
            Finish();
    }

    private void FlyOn()
    {
        // Idle has no step of its own to steer with, so a turn still in progress is cancelled
        // here.
        _angularAcceleration = 0;
        SetThrottles(forward: 1, turning: 1);
    }

    private void OnPreparing(ProjectileLauncher.Preparing message)
    {
        // A launcher says the same when it is only enabled again.
        if (_projectileLauncher.IsTriggered)
            WindUp.Begin(_projectileLauncher.PrepareTime);
    }

    private void OnBursted(ProjectileLauncher.Bursted message)
    {
        var handle = Stage.ActorToHandle(this);
        Turret.SpawnProjectile(_projectileData!, message.Position, message.Rotation)
            .Init(_projectileData!, handle, handle, StatCopy.Create(_stat), _skillEffectData);
        _muzzleEffector.Play(message.MuzzleGroupIndex, message.MuzzleIndex);
    }

    private void OnReloaded(ProjectileLauncher.Reloaded message)
    {
        // Cleared here so that one trigger gives one burst; the next comes only when the firing
        // state is entered again.
        _projectileLauncher.IsTriggered = false;
        Raise(Event.Fired);
    }

    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        // A shielded boss asks for its shield at any change of hit points, whatever is left.
        // Another boss heals only below the threshold: at 0.5, a share of 0.49 starts it and
        // exactly 0.5 does not.
        if (HasShield)
            _skillSystem.SetCastGenerateShield(_healDelay, _healAmountRate);
        else if (IsBoss && message.CurrentNormalized < _healActiveRate)
            _skillSystem.SetCastHeal(_healDelay, _healAmountRate);
    }

    private void OnShieldPointChanged(SkillSystem.ShieldPointChanged message)
    {
        if (HasShield && message.CurrentNormalized < _healActiveRate)
            _skillSystem.SetCastGenerateShield(_healDelay, _healAmountRate);
    }
}
