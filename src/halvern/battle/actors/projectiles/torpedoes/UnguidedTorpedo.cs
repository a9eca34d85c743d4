/*
 * Flies a torpedo without steering: OnInit lights the drive, sets the model tumbling and starts a
 * timer of Data.LifeTime, OnStep drives the body while IsPropulsion holds, and the timer calls
 * BurnOut.
 */
namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;

/// <summary>Speeds up straight ahead until its drive is spent.</summary>
public sealed class UnguidedTorpedo : Torpedo
{
    private const float TumbleSeconds = 3.8f;

    /// <summary>Tumbles in flight, if there is one.</summary>
    internal Transform? _model;

    private readonly ActorTimer _propulsionTimer;
    private ModelPose _restingPose;

    public UnguidedTorpedo() => _propulsionTimer = AddTimer(BurnOut);

    public override void OnDespawn()
    {
        // The tumble leaves the model turned, so the pose noted in OnCreated is put back here.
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
        _model?.TurnTo(Dice.Looks.Rotation(), TumbleSeconds).Eased(Ease.Linear);
        _propulsionTimer.Start(Data.LifeTime);
    }

    protected override void OnStep(float seconds)
    {
        // Heading and turning rate go back in as they are; only the speed is new.
        if (IsPropulsion)
            Fly(Body.AngularVelocity, Body.Heading, NextSpeed(seconds));
    }
}
