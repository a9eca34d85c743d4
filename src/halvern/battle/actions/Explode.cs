/*
 * Gathers the colliders within the outer radius and strikes the actor of each at the edge point
 * nearest the blast, with damage scaled by Strength. Set must come before each run, since
 * OnStopped clears the radius and the attack.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn;
using Tarn.Processing;

/// <summary>A round blast that strikes every body within its outer radius.</summary>
public sealed class Explode : InstantProcess, IAction
{
    private readonly List<Collider> _found = [];
    private Attack _attack;
    private Vector2 _position;
    private IRange _radius = null!;
    private float _falloff;
    private uint _targetLayerMask;

    public Actor? Owner { get; set; }

    public void Set(
        ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 position, IRange radius, float falloff,
        uint targetLayerMask, SkillEffectData? skilldata)
    {
        _falloff = Argument.NotNegative(falloff);
        _attack = new(instigatorHandle, causerHandle, stat, skilldata);
        _position = position;
        _radius = radius;
        _targetLayerMask = targetLayerMask;
    }

    protected override void OnUpdate()
    {
        _found.Clear();
        Physics.FindInCircle(_position, _radius.End, _targetLayerMask, _found);
        foreach (var collider in _found)
        {
            // Needs a circle: a collider of another shape throws and ends the blast for those
            // after it.
            var body = Disc.Of(collider);
            var hit = body.EdgeTowards(_position);
            var target = collider.SceneObject.FindUpwards<Actor>() ?? collider.Demand<Actor>();
            _attack.Scaled(Strength(body, hit)).Strike(target, hit);
        }
    }

    protected override void OnStopped() => (_attack, _radius, _targetLayerMask) = (default, null!, 0);

    /// <summary>Only a body that has the blast inside it gets the falloff, by the way from there to its edge.</summary>
    private float Strength(Disc body, Vector2 hit)
    {
        // From outside, the edge point lies between centre and blast, so the directions oppose and
        // the product is negative; from inside they agree.
        var isInside = Vector2.Dot(Maths.Normalize(hit - body.Center), Maths.Normalize(hit - _position)) > 0;
        // With Begin 2, Length 4 and falloff 0.5, a distance of 4 gives 1 - 2 / 4 * 0.5 = 0.75.
        // Distances below Begin are clamped to 1, and a Length of 0 never reaches the division.
        return isInside && _radius.Length > 0
            ? Maths.Clamp01(1 - (Vector2.Distance(hit, _position) - _radius.Begin) / _radius.Length * _falloff)
            : 1;
    }
}
