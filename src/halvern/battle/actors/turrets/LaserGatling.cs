/*
 * Fires shots that carry SkillEffectData and moves the barrel along one axis after each. OnBursted
 * only marks the stage; OnLateFrame does the moving, first putting the barrel back at rest and
 * then following the curve from frame to frame. A shot during a recoil starts it over.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>A gun whose shots carry its status effect, and whose barrel kicks with each of them.</summary>
public sealed class LaserGatling : SingleTargetTurret
{
    internal Transform? _barrel;
    internal Axis _barrleAxis = Axis.X;

    /// <summary>The barrel's offset along its axis, over one burst interval from 0 to 1.</summary>
    internal Curve _barrelMovementCurve = new(new(0, 0), new(0.3f, 1), new(1, 0));

    private Vector3 _initialBarrelLocalPosition;
    private BarrelMovementStage _stage;
    private float _elapedTime;

    /// <summary>
    /// The values serve as indexes into a Vector3 in Recoil, so X, Y and Z must stay 0, 1 and 2.
    /// </summary>
    public enum Axis
    {
        X,
        Y,
        Z,
    }

    private enum BarrelMovementStage
    {
        Idle,
        Start,
        Play,
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        Rest(BarrelMovementStage.Idle);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _initialBarrelLocalPosition = _barrel?.LocalPosition ?? default;
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        // Recoil divides by the burst interval, so an interval of zero must not get through.
        if (_barrel is null || TurretProjectileLauncher.BurstInterval <= 0)
            return;

        // The first frame after a shot only resets position and time; its seconds don't count
        // towards the recoil.
        if (_stage == BarrelMovementStage.Start)
            Rest(BarrelMovementStage.Play);
        else if (_stage == BarrelMovementStage.Play)
            Recoil(_barrel, seconds);
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        Shoot(shot, SkillEffectData);
        _stage = BarrelMovementStage.Start;
    }

    private void Recoil(Transform barrel, float seconds)
    {
        _elapedTime += seconds;
        // With an interval of 0.2, an elapsed time of 0.06 gives 0.3, where the default curve
        // peaks at an offset of 1.
        var share = _elapedTime / TurretProjectileLauncher.BurstInterval;
        if (share >= 1)
        {
            Rest(BarrelMovementStage.Idle);
            return;
        }

        // Starts from the resting position each time, so offsets don't add up.
        var position = _initialBarrelLocalPosition;
        position[(int)_barrleAxis] += _barrelMovementCurve.Evaluate(share);
        barrel.LocalPosition = position;
    }

    private void Rest(BarrelMovementStage next)
    {
        _barrel?.LocalPosition = _initialBarrelLocalPosition;
        _elapedTime = 0;
        _stage = next;
    }
}
