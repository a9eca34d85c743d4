/*
 * Flies an escort by a state machine that OnStep updates: Ready finds the flagship, Hold keeps the
 * station beside it, Roaming hunts within reach of it, and IsHold switches between the last two.
 * Both flying states call RotateToTarget, which stores the aim and the turning values, and then
 * Move, which makes velocities of them; the order matters, as Move reads what the other stored.
 * OnInit starts the machine for each life, and the loss of the flagship or the ship's own despawn
 * stops it.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Warships;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Tarn;

/// <summary>An escort that keeps its station beside the flagship, or hunts the nearest enemy on a long leash.</summary>
public sealed class VulcanWarship : SubBattleship
{
    /// <summary>Nearer to its station than this, it only creeps.</summary>
    private const float StationRange = 150;

    private const float CreepingRate = 0.1f;

    /// <summary>This far from the flagship it gives up a hunt.</summary>
    internal float _MaxDitanceFromFlagShip = 4000;

    /// <summary>This near to the flagship it begins the next.</summary>
    internal float _MinDitanceFromFlagShip = 150;

    private Fsm<State, Event> _fsm = null!;
    private TargetTracker _targetTracker = null!;
    private Battleship? _flagship;
    private Vector2 _aimPosition;
    private Vector2 _targetOffset;
    /// <summary>
    /// The thrust of the last MoveByForce step, not the ship's whole velocity.
    /// </summary>
    private Vector2 _prevVelocity;
    private float _drag;
    private float _angularDrag;
    private float _angularAcceleration;
    private float _accelerationRate = 1;

    public enum State
    {
        Standby,
        ApproachToTarget,
        Roaming,
        BreakAway,
        Idle,
        Ready,
        SideMove,
        Hold,
    }

    public enum Event
    {
        OverRange,
        ReadyToFire,
        GoBack,
        TargetLost,
        SideMove,
    }

    /// <summary>Its station, from the flagship.</summary>
    public Vector3 RelativePos { get; set; }

    private static float Seconds => Clock.StepSeconds;

    private float Acceleration => WarshipStat.MovementAcceleration.Current * _accelerationRate;

    /// <summary>Steers to some point on an actor, so that several escorts don't fly into each other.</summary>
    public void SetTarget(Actor? target)
    {
        CurrentTarget.Set(target);
        _targetOffset = Chance.InDisc() * (CurrentTarget.Collider?.Radius ?? 0) * 0.5f;
    }

    public void RotateToTarget()
    {
        var (body, stat) = (WarshipRigidbody, WarshipStat);
        _angularDrag = MovementService.CalculateDrag(stat.RotationSpeed.Current, stat.RotationAcceleration.Current);
        var ahead = CurrentTarget.Position + (CurrentTarget.Collider?.Body?.Velocity ?? Vector2.Zero) * Seconds;
        // With the flagship at (1000, 500) moving at (50, 0), a step of 0.02 seconds and a station
        // of (200, 0), it aims at (1201, 500). The station is added as it is, not turned with the
        // flagship's heading.
        _aimPosition = ahead + (_fsm.CurrentFsmState?.State == State.Hold ? RelativePos.AsVector2() : _targetOffset);

        var wanted = RotationService.CalculateAngularVelocity(
            body.Heading, _aimPosition - body.Position, Vector2.Zero,
            body.AngularVelocity, stat.RotationSpeed.Current, stat.RotationAcceleration.Current, Seconds);
        _angularAcceleration = MovementService.CalculateAcceleration(body.AngularVelocity, wanted, _angularDrag, Seconds, float.PositiveInfinity);
    }

    public void Move()
    {
        var (angularVelocity, heading) = Turn();
        // The old velocity counts only by its length, and the new one lies wholly along the
        // heading, so the ship doesn't drift sideways in a turn.
        var speed = MovementService.CalculateSpeed(WarshipRigidbody.Velocity.Length(), _drag, Acceleration, Seconds);
        Stage.SetVelocity(WarshipRigidbody, angularVelocity, heading * speed);
    }

    /// <summary>As <see cref="Move"/>, but its speed is only the thrust of this step and of the last.</summary>
    public void MoveByForce()
    {
        var (angularVelocity, heading) = Turn();
        var thrust = heading * (Acceleration * Seconds);
        Stage.SetVelocity(WarshipRigidbody, angularVelocity, _prevVelocity + thrust);
        _prevVelocity = thrust;
    }

    public override void OnDespawn()
    {
        LeaveFlagship();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _targetTracker = SceneObject.FindBelow<TargetTracker>()!;
        _fsm = new(State.Ready)
        {
            new FsmState<State, Event>(State.Ready, (_, _) => BeginReady(), JoinFlagship, finishedState: State.Hold),
            new FsmState<State, Event>(State.Roaming, (_, _) => BeginRoaming(), Roam, finishedState: State.Hold),
            new FsmState<State, Event>(State.Hold, (_, _) => SetTarget(_flagship), Hold, finishedState: State.Roaming),
        };
    }

    protected override void OnStep(float seconds) => _fsm.Update();

    protected override void OnDied(Health.Died message) => Stage.Despawn(this);

    protected override void OnInit()
    {
        // A thrust kept from the last life would be added to the first MoveByForce of this one.
        _prevVelocity = _aimPosition = Vector2.Zero;
        _fsm.Start();
    }

    /// <summary>
    /// Worked out from the base values when Ready begins, while Acceleration follows the current
    /// ones, so a later change of stats leaves this drag as it is.
    /// </summary>
    private void BeginReady() => _drag = MovementService.CalculateDrag(WarshipStat.MovementSpeed.Base, WarshipStat.MovementAcceleration.Base);

    private void JoinFlagship(FsmState<State, Event> state)
    {
        _flagship = Stage.Battleship;
        if (_flagship is null)
        {
            // Without a flagship there is nothing to escort; the machine is not started again
            // until the next Init.
            _fsm.Stop();
            return;
        }
        _flagship.OnDespawned.AddListener(FlagshipOnDespawned);
        state.Finish();
    }

    private void FlagshipOnDespawned(Despawned message) => LeaveFlagship();

    /// <summary>
    /// May run twice, as when the flagship goes first and this ship after it: the second call finds
    /// no flagship and only stops the machine again.
    /// </summary>
    private void LeaveFlagship()
    {
        _flagship?.OnDespawned.RemoveListener(FlagshipOnDespawned);
        _flagship = null;
        _fsm.Stop();
    }

    private void BeginRoaming()
    {
        SetTarget(_targetTracker.NearestTarget());
        // Hold may have left it at the creeping rate.
        _accelerationRate = 1;
    }

    private void Roam(FsmState<State, Event> state)
    {
        if (IsHold)
            state.Finish();
        if (CurrentTarget.Actor is null)
        {
            SetTarget(_targetTracker.NearestTarget());
            return;
        }

        // The flagship is there, since Ready must have found it before this state can be reached,
        // and losing it stops the machine.
        var distance = Vector2.Distance(_flagship!.Transform.Position.AsVector2(), WarshipRigidbody.Position);
        var isReturning = CurrentTarget.Actor == _flagship;
        // The two limits lie far apart so that it doesn't waver: once 4000 away it flies back
        // until it is within 150, and in between it keeps to what it was doing.
        if (!isReturning && distance >= _MaxDitanceFromFlagShip)
            SetTarget(_flagship);
        else if (isReturning && distance <= _MinDitanceFromFlagShip)
            SetTarget(_targetTracker.NearestTarget());
        RotateToTarget();
        Move();
    }

    private void Hold(FsmState<State, Event> state)
    {
        if (!IsHold)
            state.Finish();
        if (CurrentTarget.Actor is null)
            return;

        // Uses the aim of the last RotateToTarget, as this step's is worked out only below. At a
        // distance of 150 it has its full acceleration, at 149 a tenth.
        _accelerationRate = Vector2.Distance(_aimPosition, WarshipRigidbody.Position) >= StationRange ? 1 : CreepingRate;
        RotateToTarget();
        Move();
    }

    private (float AngularVelocity, Vector2 Heading) Turn()
    {
        var angularVelocity = MovementService.CalculateSpeed(WarshipRigidbody.AngularVelocity, _angularDrag, _angularAcceleration, Seconds);
        // The direction is that for the end of this step: a heading of 90, an angular velocity of
        // 30 and a step of 0.02 seconds give 90.6. The body itself is left to the caller.
        return (angularVelocity, RotationService.GetDirection(WarshipRigidbody.Heading + angularVelocity * Seconds));
    }
}
