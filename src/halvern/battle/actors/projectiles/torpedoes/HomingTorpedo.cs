/*
 * Runs a flight on four timers that open and close two independent windows, one for homing and one
 * for the drive. OnInit rolls the delays and starts the timers; their callbacks only switch state,
 * which Steer reads at each physics step. When the drive ends, BurnOut tells the exploder.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;
using Tarn;
using Range = Tarn.Range;

/// <summary>Chases the nearest target in its shooter's sight until its drive is spent.</summary>
public class HomingTorpedo : GuidedTorpedo
{
    private const float LevellingSeconds = 3;

    /// <summary>Seconds after the launch; 0 is at once.</summary>
    internal Range _homingStartTime = new();

    /// <summary>Seconds after the launch; 0 is never.</summary>
    internal Range _homingEndTime = new();

    /// <summary>Seconds after the launch; 0 is at once.</summary>
    internal Range _propulsionStartTime = new();

    /// <summary>Leaves the tube upright and levels out, if there is one.</summary>
    internal Transform? _verticalFireModel;

    private readonly ActorTimer _homingTimer;
    private readonly ActorTimer _homingEndTimer;
    private readonly ActorTimer _propulsionTimer;
    private readonly ActorTimer _propulsionEndTimer;
    private ModelPose _restingPose;

    public HomingTorpedo()
    {
        (_homingTimer, _homingEndTimer) = (AddTimer(HomingStart), AddTimer(HomingEnd));
        (_propulsionTimer, _propulsionEndTimer) = (AddTimer(PropulsionStart), AddTimer(PropulsionEnd));
    }

    protected override float SearchRadius => Stat.SightRange;

    public override void OnSpawn()
    {
        base.OnSpawn();
        _verticalFireModel?.TurnTo(new Vector3(180, 0, 0), LevellingSeconds).From(new(90, 0, 0));
    }

    public override void OnDespawn()
    {
        // A flight may end before the levelling tween does; this stops it and puts the model back
        // for the next launch.
        _restingPose.Restore();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _restingPose = ModelPose.Of(_verticalFireModel);
    }

    protected override void OnInit()
    {
        // Comes first because it sets the torpedo's own stats and spawns the trail, which Ignite
        // may play before this method returns.
        base.OnInit();
        SearchTarget();

        var (start, end) = (_homingStartTime.GetRandomValue(), _homingEndTime.GetRandomValue());
        _homingTimer.StartOrRun(start);
        // A start of 0.5 and an end of 2 homes for 1.5 seconds; 2 and 1 throws. Both are random,
        // so the start range should lie wholly below the end range. An end of 0 skips the check.
        if (end > 0 && start >= end)
            throw new InvalidOperationException("호밍 시작 시간이 호밍 정지 시간보다 크면 안됩니다.");
        _homingEndTimer.Start(end);
        _propulsionTimer.StartOrRun(_propulsionStartTime.GetRandomValue());
    }

    protected override void OnStep(float seconds) => Steer(seconds);

    protected virtual void PropulsionStart()
    {
        Ignite();
        // The lifetime counts from ignition, not launch: a delay of 1 and a lifetime of 5 burn out
        // after 6 seconds.
        _propulsionEndTimer.Start(Data.LifeTime);
    }

    private void PropulsionEnd()
    {
        // Released first, since the exploder may end the torpedo inside BurnOut.
        ReleaseTrail();
        BurnOut();
    }

    private void HomingStart() => IsHoming = true;

    private void HomingEnd() => IsHoming = false;
}
