using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Drops a burst of shells around the place where its first target was when the cycle began.</summary>
public sealed class Howitzer : FixedTurret
{
    private const float WalkingStep = 90;

    /// <summary>The radius of the scatter, or how far behind the target the walk begins.</summary>
    internal float _targetOffset = 200;

    /// <summary>Shells scatter at random; else they walk along the target's heading.</summary>
    internal bool _isRandomShoot = true;

    private Vector2 _targetMoveDirection;
    private Vector2 _targetPosition;
    private float _bulletDistance;

    protected override bool IsTargetRequired => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
    }

    protected override void OpenFire()
    {
        base.OpenFire();
        var target = Targets[0].Transform;
        _targetMoveDirection = Maths.Normalize(target.Up.AsVector2() + Chance.InDisc());
        _targetPosition = target.Position.AsVector2();
        _bulletDistance = -_targetOffset;
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        _bulletDistance += WalkingStep;
        var offset = _isRandomShoot ? Chance.InDisc() * _targetOffset : _targetMoveDirection * _bulletDistance;
        Launch(SpawnProjectile(new(_targetPosition + offset, 0), shot.Rotation), shot);
    }
}
