using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn.Processing;

/// <summary>Strikes the first body on a line, or every body on it.</summary>
public sealed class Linecast : InstantProcess, IAction
{
    private LineHit[] _hits = new LineHit[32];
    private Attack _attack;
    private Vector2 _startPosition;
    private Vector2 _endPosition;
    private bool _penetration;
    private uint _targetLayerMask;
    private string _hitFxId = "";

    public Actor? Owner { get; set; }

    public void Set(
        ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 startPosition, Vector2 endPosition,
        bool penetration, uint targetLayerMask, string hitFx, SkillEffectData? data)
    {
        _attack = new(instigatorHandle, causerHandle, stat, data);
        (_startPosition, _endPosition) = (startPosition, endPosition);
        _penetration = penetration;
        _targetLayerMask = targetLayerMask;
        _hitFxId = hitFx;
    }

    protected override void OnUpdate()
    {
        var hits = Cast();
        for (var i = 0; i < hits.Length; i++)
        {
            var (collider, point, normal, _) = hits[i];
            if (!HasBody(hits[..i], collider.Body))
                _attack.StrikeWithBeam(collider, point, _hitFxId, MathF.Atan2(normal.Y, normal.X) * Maths.ToDegrees);
        }
    }

    protected override void OnStopped() => Set(default, default, default, default, default, false, 0, "", null);

    private ReadOnlySpan<LineHit> Cast()
    {
        while (true)
        {
            var count = Physics.CastLine(_startPosition, _endPosition, _targetLayerMask, _penetration ? _hits : _hits.AsSpan(0, 1));
            if (count < _hits.Length)
                return _hits.AsSpan(0, count);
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
