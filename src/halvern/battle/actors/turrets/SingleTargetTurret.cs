/*
 * Drives a turret that deals with one target at a time, through three states: rest, track, and
 * wait after a loss. A timer runs SelectTarget, which takes the nearest threat from the base's
 * Targets and sends TargetFound; the tracker's removal message sends TargetLost. After each
 * physics step OnFrame updates the state machine, which turns the rotator, and in every frame it
 * hands the sight's verdict to the launcher as its trigger. The states use the rotator and clock
 * fetched in OnCreated, so that must run before OnInit starts the machine.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using AimState = Tarn.FsmState<SingleTargetTurret.State, SingleTargetTurret.Event>;

/// <summary>A turret that picks the nearest target, turns to it, and fires while it is on the line of fire.</summary>
public abstract partial class SingleTargetTurret : TargetTrackingTurret
{
    /// <summary>What is this near to its centre can't be aimed at.</summary>
    internal float _minAimRadius = 1;

    /// <summary>It leads a moving target.</summary>
    internal bool _predictedFire = true;

    /// <summary>
    /// Seconds between two searches for a target; OnCreated raises it to at least 0.01, so that the
    /// timer isn't re-armed without a delay.
    /// </summary>
    internal float _selectTargetInterval = 1;

    /// <summary>Seconds on the line of fire before the trigger is pulled.</summary>
    internal float _trackTimeForFire = 0.1f;

    /// <summary>Seconds for which it keeps its direction before it turns back to rest.</summary>
    internal float _waitTimeOnTargetLost = 3;

    private readonly Sight _sight;
    private readonly Fsm<State, Event> _fsm;
    private readonly ActorTimer _selectTargetTimer;
    private TimeHelper _time = null!;
    private TurretRotator _rotator = null!;
    private Circle? _ownerCollider;
    private Transform? _modelTransform;
    private int _lastFixedFrameCount;
    private float _targetLostElapsedTime;

    protected SingleTargetTurret()
    {
        _sight = new(this);
        _selectTargetTimer = AddTimer(SelectTarget);
        _fsm = new(State.Idle)
        {
            new AimState(State.Idle, onUpdate: _ => _rotator.Rotate(TurretStat.RotationSpeed.Current, _time.FixedDeltaTime)),
            new AimState(State.Track, (_, _) => _sight.Start(), _ => UpdateTrack(), (_, _) => _sight.Stop(),
                transitions: [new(Event.TargetLost, State.Wait)]),
            new AimState(State.Wait, (_, state) => EnterWait(state), state => Wait(state, _time.FixedDeltaTime), finishedState: State.Idle),
        };
        // Holds for whichever state it is in, so a waiting turret goes to a new target without
        // finishing its wait.
        _fsm.GlobalTransitions.Add(Event.TargetFound, State.Track);
    }

    public enum State
    {
        Idle,
        Track,
        Wait,
    }

    public enum Event
    {
        TargetFound,
        TargetLost,
    }

    /// <summary>
    /// Null while there is none. A search that finds nothing leaves it as it is; it is cleared when
    /// the tracker drops it or the turret despawns.
    /// </summary>
    public Circle? CurrentTarget { get; private set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        // Steps that passed before this spawn don't count; without this the first frame would take
        // them for a new one.
        _lastFixedFrameCount = _time.FixedFrameCount;
    }

    public override void OnDespawn()
    {
        _fsm.Stop();
        // Left in place, the same target found first in the next life would not count as new, and
        // no TargetFound would be sent.
        CurrentTarget = null;
        _ownerCollider = null;
        _modelTransform = null;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _time = TimeHelper.Instance;
        _rotator = Require<TurretRotator>();
        TargetTracker.OnTargetRemoved.AddListener(OnTargetRemoved);

        _minAimRadius = MathF.Max(_minAimRadius, 0);
        _selectTargetInterval = MathF.Max(_selectTargetInterval, 0.01f);
        _trackTimeForFire = MathF.Max(_trackTimeForFire, 0);
        _waitTimeOnTargetLost = MathF.Max(_waitTimeOnTargetLost, 0);
    }

    protected override void OnInit()
    {
        base.OnInit();
        _ownerCollider = Owner.Find<Circle>();
        _modelTransform = Owner.SceneObject.Descendant("Model")?.Transform;
        _selectTargetTimer.StartForNextUpdate();
        _fsm.Start();
    }

    protected override void OnFrame(float seconds)
    {
        // Targets move in physics steps; a frame without one has nothing new to aim at.
        if (_time.FixedFrameCount > _lastFixedFrameCount)
        {
            Stabilize();
            _fsm.Update();
            _lastFixedFrameCount = _time.FixedFrameCount;
        }
        _sight.Update(seconds);
        TurretProjectileLauncher.IsTriggered = _sight.CanFire;
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (DebugDraw.Enabled)
            DrawDebug();
    }

    protected virtual void DrawDebug()
    {
        DebugDrawUtils.DrawCircle(Transform.Position, Transform.Forward, _minAimRadius, DebugMarks.Green);
        if (CurrentTarget is not null)
            _sight.DrawDebug(CurrentTarget.Bounds.Center);
    }

    /// <summary>Keeps the bases level while the hull banks.</summary>
    private void Stabilize()
    {
        // A model at 20 degrees on Y gives the stabilizer -20, and the two cancel out; X and Z
        // stay as they are. Without a model, or a grandparent of that name, nothing is turned.
        if (_modelTransform is not null && Transform.Parent?.Parent is { SceneObject.Name: "Stabilizer" } stabilizer)
            stabilizer.LocalAngles = stabilizer.LocalAngles with { Y = -_modelTransform.LocalAngles.Y };
    }

    private void UpdateTrack()
    {
        _sight.AimTarget();
        // With no valid aim it holds its direction for this step.
        if (_sight.CanAim)
            _rotator.Rotate(_sight.AimPosition, TurretStat.RotationSpeed.Current, _time.FixedDeltaTime);
    }

    private void EnterWait(AimState state)
    {
        // Cleared before the call below, which checks the limit at once: with a wait time of 0 the
        // state can finish on entry.
        _targetLostElapsedTime = 0;
        Wait(state, 0);
    }

    private void Wait(AimState state, float seconds)
    {
        // The count stands still while the launcher fires, so the turret doesn't turn away during
        // a burst. If 1 second of firing follows the loss, a wait of 3 ends after about 4.
        if (TurretProjectileLauncher.CurrentState == ProjectileLauncherState.Fire)
            return;

        _targetLostElapsedTime += seconds;
        if (_targetLostElapsedTime >= _waitTimeOnTargetLost)
            state.Finish();
    }

    private void SelectTarget()
    {
        if (FindNearestThreat() is { } nearest && nearest != CurrentTarget)
        {
            CurrentTarget = nearest;
            _fsm.Event(Event.TargetFound);
        }
        // Re-armed whether or not a target was found, so that the search goes on.
        _selectTargetTimer.Start(_selectTargetInterval);
    }

    /// <summary>Nearest by surface, so that a giant close by comes before a dwarf whose centre is closer.</summary>
    private Circle? FindNearestThreat()
    {
        Circle? nearest = null;
        var least = float.PositiveInfinity;
        for (var i = 0; i < Targets.Count; i++)
        {
            var bounds = Targets[i].Bounds;
            // A radius of 50 at a distance of 100 gives 50, and beats a radius of 5 at 60, which
            // gives 55.
            var distance = Vector3.Distance(bounds.Center, Transform.Position) - bounds.Extents.X;
            // The threat test comes second, so it is worked out only for a target that would win;
            // on a tie the earlier entry stays.
            if (distance < least && IsThreat(Targets[i]))
                (nearest, least) = (Targets[i], distance);
        }
        return nearest;
    }

    /// <summary>A torpedo is worth a shot only while it can still reach the owner.</summary>
    private bool IsThreat(Circle target)
    {
        if (!TargetTracker.IncludeTorpedo || target.SceneObject.Tag != BattleTags.Torpedo)
            return true;

        var toOwner = (_ownerCollider!.Bounds.Center - target.Bounds.Center).AsVector2();
        return CalculateAimPosition(toOwner, VelocityOf(_ownerCollider) - VelocityOf(target), VelocityOf(target).Length(), out _);
    }

    private void OnTargetRemoved(TargetTracker.TargetRemoved message)
    {
        if (message.Target.Find<Circle>() != CurrentTarget)
            return;

        _fsm.Event(Event.TargetLost);
        CurrentTarget = null;
    }
}
