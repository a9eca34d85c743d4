/*
 * Casts a line between two points and strikes each body on it once, even when several of its
 * colliders are hit. Set hands the attack and the line to the base class, then OnUpdate gathers
 * the hits through Cast and lets HasBody drop repeats.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;

/// <summary>Strikes the first body on a line, or every body on it.</summary>
public sealed class Linecast : Beamcast
{
    private LineHit[] _hits = new LineHit[32];
    private bool _penetration;

    public void Set(
        ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 startPosition, Vector2 endPosition,
        bool penetration, uint targetLayerMask, string hitFx, SkillEffectData? data)
    {
        Aim(new(instigatorHandle, causerHandle, stat, data), startPosition, endPosition, targetLayerMask, hitFx);
        _penetration = penetration;
    }

    protected override void OnUpdate()
    {
        var hits = Cast();
        for (var i = 0; i < hits.Length; i++)
        {
            var (collider, point, normal, _) = hits[i];
            // Only the hits before this one are searched, so the first collider found for a body
            // supplies the point and angle.
            if (!HasBody(hits[..i], collider.Body))
                Strike(collider, point, MathF.Atan2(normal.Y, normal.X) * Maths.ToDegrees, blamed: collider.Body ?? (Component)collider);
        }
    }

    private ReadOnlySpan<LineHit> Cast()
    {
        while (true)
        {
            var count = Physics.CastLine(StartPosition, EndPosition, TargetLayerMask, _penetration ? _hits : _hits.AsSpan(0, 1));
            if (count < _hits.Length)
                return _hits.AsSpan(0, count);
            // A full buffer may have cut hits off, so the cast is repeated with more room: 32 hits
            // lead to 64 slots.
            _hits = new LineHit[2 * count];
        }
    }

    private static bool HasBody(ReadOnlySpan<LineHit> hits, Body? body)
    {
        foreach (var hit in hits)
        {
            if (hit.Body == body)
                return true;
        }
        return false;
    }
}
