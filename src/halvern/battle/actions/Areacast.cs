/*
 * Finds the colliders in a box laid along the shot and passes each to Strike of Beamcast, which
 * shows the hit and deals the damage. Set must come before the update.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn;

/// <summary>Strikes every collider in a lane between two points; an actor with two of them is struck twice.</summary>
public sealed class Areacast : Beamcast
{
    private readonly List<Collider> _found = [];
    private float _width;

    public void Set(
        ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 startPosition, Vector2 endPosition,
        float width, uint targetLayerMask, string hitFx, SkillEffectData? data)
    {
        Aim(new(instigatorHandle, causerHandle, stat, data), startPosition, endPosition, targetLayerMask, hitFx);
        _width = width;
    }

    protected override void OnUpdate()
    {
        var way = EndPosition - StartPosition;
        _found.Clear();
        // The box is centred halfway and turned to the shot: from (0, 0) to (0, 10) with width 2,
        // its centre is (0, 5) and its size 2 x 10.
        Physics.FindInBox(StartPosition + way / 2, new(_width, way.Length()), Maths.Heading(way), TargetLayerMask, _found);
        foreach (var collider in _found)
            Strike(collider, collider.Transform.Position.ToXY(), rotation: 0, blamed: collider);
    }
}
