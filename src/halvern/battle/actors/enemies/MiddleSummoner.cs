/*
 * Runs an enemy that closes in on its target, hovers there and sends out minions in salvos.
 * GetReady prepares it, then Track and Hover hand over to each other by distance, and a dash leads
 * from Hover through Dash back to Track. Summoning runs beside these states on timers: TrySummon
 * triggers the launcher, at once or by way of LayEggs, each OnBursted asks for one minion, and
 * OnReloaded releases the trigger. SetSumon arms this chain and StopSummoning breaks it off. Hit
 * point and shield messages ask the skill system for healing or a new shield.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;

/// <summary>Hovers at a distance and sends out minions, one for each shot of its launcher.</summary>
public sealed class MiddleSummoner : EnemyBehaviour<MiddleSummoner.State, MiddleSummoner.Event>
{
    /// <summary>How long a Creature labours before its eggs come.</summary>
    public const float LayingSeconds = 0.95f;

    private const int DashBase = 1;
    private const float FanDegrees = 180;

    internal SummonType _summonType;
    internal float _minionSpawnInterval = 5;

    /// <summary>It follows a target that is this far away, until it has made up <see cref="_trackingDistanceOffset"/>.</summary>
    internal float _trackingBeginDistance = 800;

    /// <summary>
    /// The gap keeps Track and Hover from flipping back and forth: with 800 and 200, Track ends at
    /// 600 or nearer, and Hover goes back to it only at 800 or farther.
    /// </summary>
    internal float _trackingDistanceOffset = 200;
    internal float _trackingAccelerationRate = 1.5f;

    // The dash of a creature that has a turret on its second base.
    internal float _escapeActiveDistance = 300;
    internal float _escapeAccelerationRate = 1.8f;
    /// <summary>
    /// Multiplies the tracking distance, not the dash's own: 800 * 1.3 ends a dash at 1040.
    /// </summary>
    internal float _escapeInactiveDistanceRate = 1.3f;
    internal float _escapeCoolTime = 5;
    internal float _escapeTime = 3;

    /// <summary>
    /// For a Creature the share of hit points, for a Flenarret the share of shield, at or below
    /// which recovery is cast.
    /// </summary>
    internal float _healActiveRate = 0.5f;
    internal float _healAmountRate = 0.3f;
    internal float _healDelay = 1;

    private readonly Minions _minions;
    private readonly ActorTimer _minionSpawnTimer;
    private readonly ActorTimer _creatureSpawnTimer;
    private ProjectileLauncher _projectileLauncher = null!;
    private Animator? _animator;
    private Turret? _dashTurret;
    private int _summonedCount;
    /// <summary>
    /// Serves two clocks in turn: in Hover the seconds towards the next dash, in Dash the seconds
    /// of the dash itself. It goes back to 0 at both ends of a dash, and time in Track isn't
    /// counted.
    /// </summary>
    private float _escapeCoolCount;

    public MiddleSummoner() : base(State.Ready, State.Idle, Event.TargetLost)
    {
        _minions = new(this);
        _minionSpawnTimer = AddTimer(TrySummon);
        _creatureSpawnTimer = AddTimer(LayEggs);

        AddState(State.Ready, GetReady, finished: State.Track);
        AddState(State.Track, () => Drive(_trackingAccelerationRate), Track, finished: State.Attack);
        // Only Attack takes the Escape event, so a dash can't begin while it is still closing in.
        AddState(State.Attack, () => Drive(0), Hover, on: [(Event.Escape, State.Escape)], finished: State.Track);
        AddState(State.Escape, BeginDash, Dash, finished: State.Track);
        AddState(State.Idle, () => (_angularAcceleration, Body.AngularVelocity) = (0, 0));
    }

    public enum State
    {
        Idle,
        Ready,
        Attack,
        Track,
        Escape,
    }

    public enum Event
    {
        TargetLost,
        Escape,
    }

    public enum SummonType
    {
        None,
        Creature,
        Flenarret,
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        _escapeCoolCount = 0;
    }

    public override void OnDespawn()
    {
        // Its minions live on, so their listeners go now; otherwise their despawns would still
        // change the count kept for this summoner.
        _minions.Release();
        _dashTurret?.Enabled = true;
        _dashTurret = null;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _animator = SceneObject.FindBelow<Animator>();
        _projectileLauncher = Require<ProjectileLauncher>();
        // The warning ends with the shot itself, whatever time was announced.
        _projectileLauncher.OnFiring.AddListener(_ => WindUp.End());
        _projectileLauncher.OnBursted.AddListener(OnBursted);
        _projectileLauncher.OnReloaded.AddListener(OnReloaded);
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
        _skillSystem.OnShieldPointChanged.AddListener(OnShieldPointChanged);
    }

    /// <summary>
    /// Thrust divided by drag is the speed at which linear drag would cancel the tracking thrust:
    /// 100 * 1.5 / 0.5 gives 300.
    /// </summary>
    protected override void OnLaunch() =>
        LaunchAt(_target.Position, _stat.MovementAcceleration.Current * _trackingAccelerationRate / _drag);

    protected override void RotateToTarget() => RotateTo(PredictedTargetPosition, from: Position);

    protected override void OnTargetRemoved(Target.TargetRemoved message)
    {
        StopSummoning();
        LoseTarget();
    }

    protected override void OnStunStarted()
    {
        // This drops the FireProjectile action too, which is why OnStunEnded calls SetSumon and
        // doesn't just restart the timer.
        Stage.RemoveAllActions(this);
        StopSummoning();
        SetTurretsEnabled(false);
        SetBoosters(false);
        _animator?.Speed = 0;
    }

    protected override void OnStunEnded()
    {
        SetTurretsEnabled(true);
        SetSumon();
        SetBoosters(true);
        _animator?.Speed = 1;
    }

    private void GetReady()
    {
        StartImmunities();
        if (_summonType == SummonType.Flenarret)
            StartInvisibleShield();
        else
            _dashTurret = Require<TurretManagement>().Turrets[DashBase];
        // A Flenarret has none here, and that null also keeps Hover from raising Escape.
        _dashTurret?.Enabled = false;

        _healActiveRate = StatOr(_stat.HealActiveRate, _healActiveRate);
        _healAmountRate = StatOr(_stat.HealAmountRate, _healAmountRate);
        _healDelay = StatOr(_stat.HealDelay, _healDelay);
        SetSumon();
        Finish();
    }

    private void Drive(float throttle)
    {
        _accelerationRate = throttle;
        // The stun test keeps a state change during a stun from relighting the boosters that
        // OnStunStarted put out.
        SetBoosters(throttle > 0 && !IsStunned);
    }

    private void Track()
    {
        RotateToTarget();
        if (TargetDistance <= _trackingBeginDistance - _trackingDistanceOffset)
            Finish();
    }

    private void Hover()
    {
        RotateToTarget();
        _escapeCoolCount += StepSeconds;
        if (_dashTurret is not null && _escapeCoolCount >= _escapeCoolTime && TargetDistance <= _escapeActiveDistance)
            Raise(Event.Escape);
        else if (TargetDistance >= _trackingBeginDistance)
            Finish();
    }

    private void BeginDash()
    {
        (_escapeCoolCount, _angularAcceleration) = (0, 0);
        Drive(_escapeAccelerationRate);
        _dashTurret!.TurretProjectileLauncher.IsTriggered = true;
    }

    private void Dash()
    {
        _escapeCoolCount += StepSeconds;
        if (_escapeCoolCount < _escapeTime && TargetDistance < _trackingBeginDistance * _escapeInactiveDistanceRate)
            return;

        _escapeCoolCount = 0;
        _dashTurret!.TurretProjectileLauncher.IsTriggered = false;
        Finish();
    }

    private void SetSumon()
    {
        Stage.AddAction<FireProjectile>(this, ActorActionStage.Spawn).Set(_projectileLauncher);
        _summonedCount = 0;
        _minionSpawnTimer.Repeat(_minionSpawnInterval);
    }

    private void StopSummoning()
    {
        _minionSpawnTimer.Clear();
        // A Creature may be between its animation and its eggs; without this, LayEggs would pull
        // the trigger again after its release.
        _creatureSpawnTimer.Clear();
        _projectileLauncher.IsTriggered = false;
        _animator?.Rebind();
        WindUp.End();
    }

    private void TrySummon()
    {
        // The limit is checked once for a salvo, not for each shot.
        if (_minions.Count >= Data.MaxMinionCount)
            return;

        if (_summonType == SummonType.Flenarret)
        {
            WindUp.Begin(_projectileLauncher.PrepareTime);
            _projectileLauncher.IsTriggered = true;
        }
        else if (_summonType == SummonType.Creature)
        {
            // The trigger is pulled only after the laying, so the warning covers both waits: 0.95
            // seconds and, say, 0.5 of preparation make 1.45.
            WindUp.Begin(LayingSeconds + _projectileLauncher.PrepareTime);
            _animator?.Trigger("SummonTrigger");
            _creatureSpawnTimer.Start(LayingSeconds);
        }
    }

    private void LayEggs()
    {
        Body.AngularVelocity = 0;
        _projectileLauncher.IsTriggered = true;
    }

    private void OnBursted(ProjectileLauncher.Bursted message)
    {
        // The heading is read anew for each shot. Only a Creature fans its shots out: with a
        // BurstCount of 3 they leave at -60, 0 and 60 degrees from the heading.
        var rotation = Body.Heading + (_summonType == SummonType.Creature ? FanAngle(_summonedCount++) : 0);
        _minions.Summon(message.Muzzle.Position.AsVector2(), rotation, Data.IsSurvival);
    }

    /// <summary>Each egg of a magazine flies down the middle of its own slice of the fan.</summary>
    private float FanAngle(int index) => FanDegrees * ((index + 0.5f) / _projectileLauncher.BurstCount - 0.5f);

    private void OnReloaded(ProjectileLauncher.Reloaded message)
    {
        // The next magazine starts again at the first slice, and the released trigger holds fire
        // until the next summoning.
        _summonedCount = 0;
        _projectileLauncher.IsTriggered = false;
    }

    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        // A Flenarret asks for a shield at every change of hit points, a Creature for healing only
        // when few are left; None does neither.
        if (_summonType == SummonType.Flenarret)
            _skillSystem.SetCastGenerateShield(_healDelay, _healAmountRate);
        else if (_summonType == SummonType.Creature && message.CurrentNormalized <= _healActiveRate)
            _skillSystem.SetCastHeal(_healDelay, _healAmountRate);
    }

    private void OnShieldPointChanged(SkillSystem.ShieldPointChanged message)
    {
        if (_summonType == SummonType.Flenarret && message.CurrentNormalized <= _healActiveRate)
            _skillSystem.SetCastGenerateShield(_healDelay, _healAmountRate);
    }
}
