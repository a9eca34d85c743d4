using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;
using Halvern.Battle.ActorServices;
using Tarn;
using Range = Tarn.Range;

/// <summary>Tumbles to a halt and arms itself; when a target comes near, it runs at it.</summary>
public sealed class MineTopedo : GuidedTorpedo
{
    internal Transform _model = null!;

    /// <summary>The share of its speed that it loses in a second, over the seconds of its flight.</summary>
    internal Curve _accelerationDragCurve = new();

    internal Range _dragRandomFactor = new(0.5f, 1.5f);
    internal float _homingSensorRange = 100;

    /// <summary>How long its run lasts.</summary>
    internal Range _homingTime = new(2, 3);

    /// <summary>Seconds until it is armed.</summary>
    internal Range _activeDelay = new(2, 2.5f);

    // First the time for which it waits, then that of its run.
    private readonly ActorTimer _lifeTimer;

    private readonly ActorTimer _activeDelayTimer;
    private ModelPose _restingPose;
    private bool _isActive;
    private float _currentRandomFactor;
    private float _elipsedTime;

    public MineTopedo()
    {
        _targetSearchInterval = 0.5f;
        _lifeTimer = AddTimer(BurnOut);
        _activeDelayTimer = AddTimer(() => _isActive = true);
    }

    protected override float SearchRadius => _homingSensorRange;

    public override void OnSpawn()
    {
        base.OnSpawn();
        _isActive = false;
        _elipsedTime = 0;
        _currentRandomFactor = _dragRandomFactor.GetRandomValue();
    }

    public override void OnDespawn()
    {
        _restingPose.Restore();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _restingPose = ModelPose.Of(_model);
    }

    protected override void OnStep(float seconds)
    {
        if (_isActive && !IsHoming)
            DetectingTarget();
        if (IsPropulsion)
            Steer(seconds);
        if (!IsHoming)
            Drift(seconds);
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        DebugDraw.Circle(Transform.Position, _homingSensorRange, DebugMarks.Red);
    }

    private void Drift(float seconds)
    {
        if (_elipsedTime == 0)
            BeginDrift();
        _elipsedTime += seconds;

        var speed = Body.Velocity.Length();
        var drag = speed * _accelerationDragCurve.Evaluate(_elipsedTime) * _currentRandomFactor;
        Fly(angularVelocity: 0, Body.Heading, RotationService.CalculateSpeed(speed, 0, drag, seconds));
    }

    private void BeginDrift()
    {
        var delay = _activeDelay.GetRandomValue();
        _lifeTimer.Start(Data.LifeTime);
        _activeDelayTimer.Start(delay);

        // It lies still just before it is armed.
        _model.LocalAngles = Vector3.Zero;
        _model.TurnBy(new(Dice.Looks.Between(760f, 1360f), Dice.Looks.Between(-180f, 180f), 0), delay - 0.05f);
        SearchTarget();
    }

    private void DetectingTarget()
    {
        if (Target.Actor is null || Vector2.Distance(Body.Position, Target.Position) > _homingSensorRange)
            return;

        IsHoming = true;
        _model.TurnTo(new Vector3(90, 0, 0), seconds: 1).From(Vector3.Zero);
        Ignite();
        _lifeTimer.Start(_homingTime.GetRandomValue());
    }
}
