/*
 * Waits out a delay, then strikes the actors whose discs touch a cone. Set stores the shot,
 * OnUpdate counts the time, and OnFinished searches a circle before testing each collider against
 * the cone. OnStopped resets what the next use must not inherit.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Halvern.Battle.Actors.Turrets;
using Tarn.Processing;

/// <summary>After a delay, strikes every body in a cone.</summary>
public sealed class Scatter : Process, IAction
{
    private readonly List<Collider> _found = [];
    private Attack _attack;
    private float _delay;
    private float _elapsedTime;
    private Vector2 _position;
    private Vector2 _direction;
    private float _angle;
    private float _radius;
    private uint _targetLayerMask;

    public Actor? Owner { get; set; }

    /// <remarks>The cone opens counter-clockwise from the direction, by an angle in degrees.</remarks>
    public void Set(
        float delay, ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 position, Vector2 direction,
        float angle, float radius, uint targetLayerMask, SkillEffectData? skillEffectData)
    {
        _delay = delay;
        _attack = new(instigatorHandle, causerHandle, stat, skillEffectData);
        (_position, _direction, _angle, _radius) = (position, direction, angle, radius);
        _targetLayerMask = targetLayerMask;
    }

    /// <summary>
    /// Time is added before the comparison, so a delay of 0 is over on the first update.
    /// </summary>
    protected override bool OnUpdate(float deltaTime) => (_elapsedTime += deltaTime) >= _delay;

    protected override void OnFinished()
    {
        // The list is kept between uses, so the colliders of the last shot must go first.
        _found.Clear();
        Physics.FindInCircle(_position, _radius, _targetLayerMask, _found);
        if (_found.Count == 0)
            return;

        var cone = new SingleTargetTurret.Fan(_position, _direction, _angle, _radius);
        foreach (var collider in _found)
        {
            var body = Disc.Of(collider);
            // The radius goes into the test too, so a target can be struck although its centre
            // lies outside the cone.
            if (cone.IsCollideWithCircle(body.Center, body.Radius))
                _attack.Strike(collider.Demand<Actor>(), body.EdgeTowards(_position));
        }
    }

    protected override void OnStopped() => (_elapsedTime, _attack, _targetLayerMask) = (0, default, 0);
}
