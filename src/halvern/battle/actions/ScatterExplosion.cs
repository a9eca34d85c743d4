using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Halvern.Battle.Actors.Turrets;
using Tarn;
using Tarn.Processing;

/// <summary>After its group's delay, strews explosions over the cone of a scatter shot. They hurt nobody.</summary>
public sealed class ScatterExplosion : Process, IAction
{
    private float _elapsedTime;
    private Vector2 _position;
    private Vector2 _direction;
    private float _angle;
    private float _radius;
    private float _explosionSizePerRadius;
    private string _explosionFxId = "";
    private ScatterExplosionGroup _explosionGroup = null!;

    public Actor? Owner { get; set; }

    /// <remarks>The cone opens counter-clockwise from the direction, which has length 1.</remarks>
    public void Set(
        Vector2 position, Vector2 direction, float angle, float radius, float explosionSizePerRadius, string explosionFxId,
        ScatterExplosionGroup explosionGroup)
    {
        ArgumentNullException.ThrowIfNull(explosionGroup);
        (_position, _direction, _angle, _radius) = (position, direction, angle, radius);
        _explosionSizePerRadius = explosionSizePerRadius;
        _explosionFxId = explosionFxId;
        _explosionGroup = explosionGroup;
    }

    /// <summary>One explosion, so many degrees into the cone and so far from its apex.</summary>
    public void PlayEffect(float angle, float distance, float scale)
    {
        var way = Vector2.Transform(_direction * distance, Matrix3x2.CreateRotation(angle * Maths.ToRadians));
        EffectManager.Instance.Play(_explosionFxId, new(_position + way, Depths.Explosions), Quaternion.Identity, new(scale));
    }

    protected override bool OnUpdate(float deltaTime) => (_elapsedTime += deltaTime) >= _explosionGroup.Delay;

    protected override void OnFinished()
    {
        foreach (var entry in _explosionGroup.Explosions)
        {
            // One in each slice of the cone.
            var count = Math.Max(Maths.Round(_angle / entry.DegreePerExplosion), 1);
            for (var slice = 0; slice < count; slice++)
            {
                var inSlice = (Dice.Looks.Between(-entry.SpreadRate, entry.SpreadRate) + 1) / 2;
                PlayEffect(
                    angle: _angle / count * (slice + inSlice),
                    distance: _radius * entry.DistanceRate.Lerp(Dice.Looks.Value),
                    scale: _radius * _explosionSizePerRadius * entry.SizeRate.Lerp(Dice.Looks.Value));
            }
        }
    }

    protected override void OnStopped() => (_elapsedTime, _explosionFxId, _explosionGroup) = (0, "", null!);
}
