using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn;
using Tarn.Processing;

/// <summary>Strikes every collider in a lane between two points; an actor with two of them is struck twice.</summary>
public sealed class Areacast : InstantProcess, IAction
{
    private readonly List<Collider> _found = [];
    private Attack _attack;
    private Vector2 _startPosition;
    private Vector2 _endPosition;
    private float _width;
    private uint _targetLayerMask;
    private string _hitFxId = "";

    public Actor? Owner { get; set; }

    public void Set(
        ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, Vector2 startPosition, Vector2 endPosition,
        float width, uint targetLayerMask, string hitFx, SkillEffectData? data)
    {
        _attack = new(instigatorHandle, causerHandle, stat, data);
        (_startPosition, _endPosition) = (startPosition, endPosition);
        _width = width;
        _targetLayerMask = targetLayerMask;
        _hitFxId = hitFx;
    }

    protected override void OnUpdate()
    {
        var way = _endPosition - _startPosition;
        _found.Clear();
        Physics.FindInBox(_startPosition + way / 2, new(_width, way.Length()), Maths.Heading(way), _targetLayerMask, _found);
        foreach (var collider in _found)
            _attack.StrikeWithBeam(collider, collider.Transform.Position.ToXY(), _hitFxId, rotation: 0);
    }
}
