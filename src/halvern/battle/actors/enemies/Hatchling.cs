using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>
/// A small enemy that goes for whatever is nearest. Summoned, it is thrown out as an egg, hatches when it has slowed
/// down, and is worth no stones.
/// </summary>
public abstract class Hatchling<TState, TEvent>(TState start, TState idle, TEvent targetLost)
    : EnemyBehaviour<TState, TEvent>(start, idle, targetLost)
    where TState : struct, Enum
    where TEvent : struct, Enum
{
    private const float TrackerRadius = 4000;

    // Factors on an egg's launching speed, and the drag that only a Flenarret's egg has.
    private const float BackwardThrow = 1.5f;
    private const float ForwardThrow = 1.2f;
    private const float ForwardDrag = 0.8f;

    /// <summary>The egg hatches at this much above the cruising speed.</summary>
    internal float _breakingEggVelocity;

    internal bool _isBreakEggOnSummon;

    private TargetTracker? _tagetTracker;
    private bool _isDropPowerstone;

    // The way the egg flies, whatever way it faces.
    private Vector2 _direction;

    protected override bool IsDropPowerstone => _isDropPowerstone;

    /// <summary>The speed with which it is shot into the battle.</summary>
    protected float LaunchSpeed => _stat.MovementSpeed.Current + _stat.MovementAcceleration.Current * _drag;

    protected float SpawnerSpeed => Spawner!.Require<Body>().Velocity.Length();

    protected override void OnLaunch()
    {
        IsEgg = Spawner is not null;
        _isDropPowerstone = !IsEgg;
        _tagetTracker ??= TargetTracker.Create(Transform, new Circle(TrackerRadius), null, null);
    }

    /// <summary>Creatures lay their eggs astern.</summary>
    protected void ThrowEggBackward(float speed) => ThrowEgg(-RotationService.GetDirection(Body.Heading), speed * BackwardThrow);

    /// <summary>Flenarret launch theirs ahead, and brake them harder.</summary>
    protected void ThrowEggForward(float speed)
    {
        ThrowEgg(RotationService.GetDirection(Body.Heading), speed * ForwardThrow);
        _drag += ForwardDrag;
    }

    /// <summary>On entering the egg's state: whoever has no egg to wait in leaves it at once.</summary>
    protected void SkipEggIfDue()
    {
        if (IsEgg && !_isBreakEggOnSummon)
            return;
        Hatch();
        Finish();
    }

    /// <summary>One step of the egg's state.</summary>
    protected void FlyEgg(float cruisingSpeed)
    {
        if (Coast() > cruisingSpeed + _breakingEggVelocity)
            return;
        Hatch();
        Finish();
    }

    /// <returns>The speed that is left.</returns>
    protected float Coast()
    {
        var speed = MovementService.CalculateSpeed(Body.Velocity.Length(), _drag, 0, StepSeconds);
        Body.Velocity = _direction * speed;
        return speed;
    }

    protected virtual void Hatch() => (IsEgg, _drag) = (false, BaseDrag);

    /// <returns>False when nobody is left to go for; the target is lost then.</returns>
    protected bool TakeNearestTarget()
    {
        _target.Set(_tagetTracker!.NearestTarget());
        if (_target.Actor is null)
            LoseTarget();
        return _target.Actor is not null;
    }

    private void ThrowEgg(Vector2 direction, float speed)
    {
        _direction = direction;
        Body.Velocity = direction * speed;
        Transform.Rotation = Spawner!.Transform.Rotation;
    }
}
