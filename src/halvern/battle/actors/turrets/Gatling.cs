/*
 * Fires a plain shot for each burst message and turns the barrels to match the launcher's state.
 * The shots don't wait for the barrels: OnLateFrame only reads the trigger, state and prepare
 * time, and NextBarrelSpeed turns them into a speed that carries over from frame to frame.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>A gun whose barrels spin up while it prepares, and run down after the burst.</summary>
public sealed class Gatling : SingleTargetTurret
{
    /// <summary>Each spins about its own z axis.</summary>
    internal Transform[] _barrels = [];

    /// <summary>Degrees a second.</summary>
    internal float _barrelRotationSpeed;

    private Quaternion[] _initialBarrelLocalRotations = [];
    private float _currentBarrelRotationSpeed;

    public override void OnSpawn()
    {
        base.OnSpawn();
        // Needs the rotations that OnCreated noted, one for each barrel in the same order; a new
        // life starts from them at a standstill.
        for (var i = 0; i < _barrels.Length; i++)
            _barrels[i].LocalRotation = _initialBarrelLocalRotations[i];
        _currentBarrelRotationSpeed = 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _initialBarrelLocalRotations = Array.ConvertAll(_barrels, barrel => barrel.LocalRotation);
        TurretProjectileLauncher.OnBursted.AddListener(shot => Shoot(shot));
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (_barrelRotationSpeed <= 0 || seconds <= 0)
            return;

        _currentBarrelRotationSpeed = NextBarrelSpeed(seconds);
        foreach (var barrel in _barrels)
            barrel.Turn(new(0, 0, _currentBarrelRotationSpeed * seconds));
    }

    private float NextBarrelSpeed(float seconds)
    {
        var launcher = TurretProjectileLauncher;
        // The Fire state counts too, so the barrels keep their speed through a burst whose trigger
        // is already released.
        var isFiring = launcher.IsTriggered || launcher.CurrentState == ProjectileLauncherState.Fire;
        // Without a prepare time there is nothing to spread the spin-up over: the barrels jump to
        // full speed, and only the run-down is gradual.
        if (launcher.PrepareTime <= 0)
            return isFiring ? _barrelRotationSpeed : MovementService.CalculateSpeed(_currentBarrelRotationSpeed, drag: 1, acceleration: 0, seconds);

        // A top speed of 720 and a prepare time of 1.5 give an acceleration of 480. The drag is
        // worked out from the same pair, and acts alone once firing ends.
        var acceleration = _barrelRotationSpeed / launcher.PrepareTime;
        var drag = MovementService.CalculateDrag(_barrelRotationSpeed, acceleration);
        return MovementService.CalculateSpeed(_currentBarrelRotationSpeed, drag, isFiring ? acceleration : 0, seconds);
    }
}
