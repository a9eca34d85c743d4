using System;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;

/// <summary>Speeds up straight ahead until its drive is spent.</summary>
public sealed class UnguidedTorpedo : Torpedo
{
    private const float TumbleSeconds = 3.8f;

    /// <summary>Tumbles in flight, if there is one.</summary>
    internal Transform? _model;

    private readonly Action _propulsionEnd;
    private ModelPose _restingPose;
    private TimerHandle _propulsionTimer;

    public UnguidedTorpedo() => _propulsionEnd = BurnOut;

    public override void OnDespawn()
    {
        TimerManager.Instance.ClearTimer(_propulsionTimer);
        _restingPose.Restore();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _restingPose = ModelPose.Of(_model);
    }

    protected override void OnInit()
    {
        base.OnInit();
        Ignite();
        _model?.TurnTo(Chance.Rotation(), TumbleSeconds).Eased(Ease.Linear);
        TimerManager.Instance.SetTimer(ref _propulsionTimer, _propulsionEnd, Data.LifeTime);
    }

    protected override void OnStep(float seconds)
    {
        if (IsPropulsion)
            Fly(Body.AngularVelocity, Body.Heading, NextSpeed(seconds));
    }
}
