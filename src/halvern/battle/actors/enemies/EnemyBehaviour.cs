using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Tarn;

/// <summary>
/// What all kinds of enemy share: a state machine that works two throttles and a rudder, the flight that follows from
/// them, and the way to be stunned and to die.
/// </summary>
public abstract class EnemyBehaviour<TState, TEvent> : Enemy
    where TState : struct, Enum
    where TEvent : struct, Enum
{
    /// <summary>What banks in a turn.</summary>
    internal Transform _model = null!;

    /// <summary>Degrees of bank at the base turning speed.</summary>
    internal float _rollingAngle = 15;

    internal ParticleSystem[] _boosters = [];

    protected SkillSystem _skillSystem = null!;
    protected float _drag;
    protected float _angularDrag;

    /// <summary>The throttle: 1 is full, 0 coasts, less brakes.</summary>
    protected float _accelerationRate;

    /// <summary>The share of the rudder that takes effect.</summary>
    protected float _angularAccelerationRate;

    /// <summary>The rudder, as the last steering left it.</summary>
    protected float _angularAcceleration;

    /// <summary>Where within its target it aims, so that a swarm doesn't fly in single file.</summary>
    protected Vector2 _targetOffset;

    protected Vector2 _aimPosition;
    protected float _currentRollingAngle;

    private readonly Fsm<TState, TEvent> _fsm;
    private readonly TState _idle;
    private readonly TEvent _targetLost;
    private TurretManagement? _turretManagement;
    private float _targetRotation;

    /// <param name="start">The state in which each life begins.</param>
    /// <param name="idle">The state without a target, in which stuns count for nothing.</param>
    /// <param name="targetLost">The event that leads there from every other.</param>
    protected EnemyBehaviour(TState start, TState idle, TEvent targetLost)
    {
        (_fsm, _idle, _targetLost) = (new(start), idle, targetLost);
        AddGlobalTransition(targetLost, idle);
    }

    /// <summary>In the pool, the idle one.</summary>
    public TState CurrentState => _fsm.CurrentFsmState?.State ?? _idle;

    protected static float StepSeconds => Clock.StepSeconds;

    protected Body Body => GetPhysicsBody;

    protected Vector2 Position => Transform.Position.AsVector2();

    protected Vector2 Center => _collider.Bounds.Center.AsVector2();

    protected float TargetDistance => Vector2.Distance(Position, _target.Position);

    protected float TargetRadius => _target.Collider!.Radius;

    protected Vector2 TargetVelocity => _target.Collider!.Body?.Velocity ?? default;

    /// <summary>Where the target will be after this step.</summary>
    protected Vector2 PredictedTargetPosition => _target.Position + TargetVelocity * StepSeconds;

    /// <summary>The drag under which full throttle settles at the base speed.</summary>
    protected float BaseDrag => MovementService.CalculateDrag(_stat.MovementSpeed.Base, _stat.MovementAcceleration.Base);

    protected virtual bool IsDropPowerstone => true;

    /// <summary>The kind of modifier by which a stun holds both accelerations at 0.</summary>
    protected virtual AttributeModifierType StunModifierType => AttributeModifierType.Rate;

    public override void OnSpawn()
    {
        base.OnSpawn();
        (_accelerationRate, _angularAccelerationRate, _angularAcceleration) = (1, 1, 0);
        (_targetOffset, _currentRollingAngle) = (default, 0);
        _model.LocalAngles = default;
        SetBoosters(false);
    }

    public override void OnDespawn()
    {
        _fsm.Stop();
        Halt();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _turretManagement = Find<TurretManagement>();
        _skillSystem = Require<SkillSystem>();
        _skillSystem.OnEffectSkillStart.AddListener(OnEffectSkillStarted);
        _skillSystem.OnEffectSkillStop.AddListener(OnEffectSkillStoped);
    }

    protected sealed override void OnInit()
    {
        _angularDrag = MovementService.CalculateDrag(_stat.RotationSpeed.Base, _stat.RotationAcceleration.Base);
        _drag = BaseDrag;
        OnLaunch();
        _fsm.Start();
    }

    /// <summary>The kind's own set-up of a life, right before its machine starts.</summary>
    protected abstract void OnLaunch();

    protected override void OnStep(float seconds)
    {
        if (!_fsm.IsPlaying)
            return;

        if (!IsEgg)
            Roll();
        _fsm.Update();
        if (!IsEgg && _fsm.IsPlaying)
            Move();
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (DebugDraw.Enabled && _fsm.IsPlaying)
            DrawRanges();
    }

    protected virtual void DrawRanges() => DebugDraw.Line(Transform.Position, new(_aimPosition, 0), Color.White);

    protected void DrawRange(float radius) => DebugDraw.Circle(Transform.Position, radius, Color.White);

    // The state machine

    /// <param name="state">Its name.</param>
    /// <param name="enter">Called as it begins.</param>
    /// <param name="update">Called in each physics step.</param>
    /// <param name="exit">Called as it ends, also by a despawn.</param>
    /// <param name="on">Where an event leads from this state only.</param>
    /// <param name="finished">Where <see cref="Finish()"/> leads.</param>
    protected void AddState(
        TState state,
        Action? enter = null,
        Action? update = null,
        Action? exit = null,
        (TEvent Event, TState State)[]? on = null,
        TState? finished = null) =>
        _fsm.Add(new FsmState<TState, TEvent>(
            state,
            (_, _) => enter?.Invoke(),
            _ => update?.Invoke(),
            (_, _) => exit?.Invoke(),
            transitions: on?.Select(each => KeyValuePair.Create(each.Event, each.State)),
            finishedState: finished));

    protected void AddGlobalTransition(TEvent evt, TState state) => _fsm.GlobalTransitions.Add(evt, state);

    protected bool IsIn(TState state) => EqualityComparer<TState>.Default.Equals(CurrentState, state);

    protected void Raise(TEvent evt) => _fsm.Event(evt);

    protected void Finish() => ((FsmState<TState, TEvent>)_fsm.CurrentFsmState!).Finish();

    /// <summary>For timers: finishes a state unless the machine has left it meanwhile.</summary>
    protected void Finish(TState state)
    {
        if (IsIn(state))
            Finish();
    }

    protected void LoseTarget()
    {
        if (!IsIn(_idle))
            Raise(_targetLost);
    }

    protected override void OnTargetRemoved(Target.TargetRemoved message) => LoseTarget();

    // Flight

    protected void SetThrottles(float forward, float turning) => (_accelerationRate, _angularAccelerationRate) = (forward, turning);

    protected void Halt() => (Body.Velocity, Body.AngularVelocity) = (default, 0);

    protected void SetBoosters(bool isOn)
    {
        foreach (var booster in _boosters)
        {
            if (isOn)
                booster.Play();
            else
                booster.Stop();
        }
    }

    /// <param name="share">How much of the target's radius the aim may stray from its centre.</param>
    protected void PickTargetOffset(float share) => _targetOffset = Chance.InDisc() * TargetRadius * share;

    /// <summary>Begins a life facing a point and flying towards it.</summary>
    protected void LaunchAt(Vector2 point, float speed)
    {
        var direction = Maths.Normalize(point - Position);
        Body.Heading = Maths.Heading(direction);
        Body.Velocity = direction * speed;
    }

    protected virtual void Roll()
    {
        _currentRollingAngle = RotationService.Roll(
            _currentRollingAngle, _rollingAngle, Body.AngularVelocity, _stat.RotationSpeed.Base, StepSeconds);
        _model.LocalAngles = new(0, _currentRollingAngle, 0);
    }

    protected virtual void Move()
    {
        var turning = MovementService.CalculateSpeed(
            Body.AngularVelocity, _angularDrag, _angularAcceleration * _angularAccelerationRate, StepSeconds);
        var speed = MovementService.CalculateSpeed(
            Body.Velocity.Length(), _drag, _stat.MovementAcceleration.Current * _accelerationRate, StepSeconds);
        Stage.SetVelocity(Body, turning, GetVelocity(Body.Heading + turning * StepSeconds, speed));
    }

    protected virtual Vector2 GetVelocity(float heading, float speed) => RotationService.GetDirection(heading) * MathF.Max(speed, 0);

    protected virtual void RotateToTarget() => RotateTo(PredictedTargetPosition + _targetOffset, from: Center);

    /// <summary>Steers so that a point lies dead ahead of a place on the hull.</summary>
    protected void RotateTo(Vector2 point, Vector2 from)
    {
        _aimPosition = point;
        Steer(Maths.DeltaAngle(Body.Heading, Maths.Heading(point - from)));
    }

    /// <summary>Sets the rudder for a turn by some degrees, counter-clockwise.</summary>
    protected void Steer(float relativeRotation)
    {
        var turning = RotationService.CalculateAngularVelocity(
            relativeRotation, Body.AngularVelocity, _stat.RotationSpeed.Current, _stat.RotationAcceleration.Current, StepSeconds);
        _angularAcceleration = MovementService.CalculateAcceleration(
            Body.AngularVelocity, turning, _angularDrag, StepSeconds, float.PositiveInfinity);
    }

    /// <summary>Chooses the heading for <see cref="Turn"/>: against the way it was turning, or straight on if it wasn't.</summary>
    protected void PickBreakAwayHeading(IRange turningAngle) =>
        _targetRotation = MathF.Abs(_angularAcceleration) < 0.001f
            ? Body.Heading
            : Body.Heading - Maths.Sign(_angularAcceleration) * turningAngle.GetRandomValue();

    protected void Turn() => Steer(Maths.DeltaAngle(Body.Heading, _targetRotation));

    // Weapons and protection

    /// <summary>The turret on a base that the record must fill.</summary>
    protected Turret TurretOn(int baseIndex) => _turretManagement?.Turrets[baseIndex]
        ?? throw new InvalidOperationException($"'{SceneObject.Name}' needs a turret on base {baseIndex}; its record puts none there.");

    protected ProjectileLauncher LauncherOn(int baseIndex) => TurretOn(baseIndex).TurretProjectileLauncher;

    protected void SetTurretsEnabled(bool isEnabled) => _turretManagement?.SetFireEnabled(isEnabled);

    protected void AddDamageRate(float rate)
    {
        _stat.AddModifier(StatAttributeType.OpticalDamage, AttributeModifierType.Rate, rate);
        _stat.AddModifier(StatAttributeType.PhysicalDamage, AttributeModifierType.Rate, rate);
    }

    protected void StartImmunities()
    {
        for (var i = 0; i < Data.SkillEffect_IDs.Count; i++)
            _skillSystem.StartImmune(SkillEffect(i));
    }

    /// <summary>The status effect that describes its hidden shield, if it has one.</summary>
    protected SkillEffectData? ShieldEffect() => SkillEffect(2);

    protected void StartInvisibleShield() => _skillSystem.StartInvisibleShield(ShieldEffect()
        ?? throw new InvalidOperationException($"'{Data.UniqueId}' needs a shield as the third status effect of its record."));

    /// <summary>A stat's value, or the template's where the record leaves it at 0.</summary>
    protected static float StatOr(IAttribute stat, float fallback) => stat.Current != 0 ? stat.Current : fallback;

    // Stun and death

    /// <summary>The kind's own work at the start of a stun; it has lost all thrust by then.</summary>
    protected abstract void OnStunStarted();

    protected abstract void OnStunEnded();

    protected override void OnDied(Health.Died message)
    {
        _skillSystem.StopCastGenerateShield();
        PlayDestruction();
        if (IsDropPowerstone)
            base.OnDied(message);
        Stage.RemoveAllActions(this);
        Stage.Despawn(this);
    }

    protected virtual void PlayDestruction(Vector3 offset = default)
    {
        if (Data.DestructionFxId != "")
            EffectManager.Instance.Play(Data.DestructionFxId, new Vector3(Center, Depths.Explosions) + offset, Quaternion.Identity);
    }

    private void OnEffectSkillStarted(SkillSystem.EffectSkillStart message)
    {
        if (message.Data.SkillType != SkillEffectTable.EffectSkillType.Stun || IsIn(_idle))
            return;

        IsStunned = true;
        Stall.Begin(_stat, StunModifierType);
        Body.AngularVelocity = 0;
        OnStunStarted();
    }

    private void OnEffectSkillStoped(SkillSystem.EffectSkillStop message)
    {
        if (message.EffectType != SkillEffectTable.EffectSkillType.Stun)
            return;

        IsStunned = false;
        if (IsIn(_idle))
            return;
        Stall.End(_stat, StunModifierType);
        OnStunEnded();
    }
}
