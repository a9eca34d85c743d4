using System;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Lets the lights of a piece of scenery swell and sink, too slowly to catch the eye.</summary>
internal sealed class Breathing : Component
{
    /// <summary>All of one strength.</summary>
    internal required SpriteRenderer[] _lights;

    internal float _period = 4;

    /// <summary>The share by which they change, either way.</summary>
    internal float _swing = 0.2f;

    private float _alpha;
    private float _age;

    // Neighbours must not breathe alike.
    protected override void OnCreated() => (_alpha, _age) = (_lights[0].Color.A, Dice.Looks.Value * _period);

    protected override void OnFrame(float seconds)
    {
        _age += seconds;
        var alpha = _alpha * (1 + _swing * MathF.Sin(_age / _period * MathF.Tau));
        foreach (var light in _lights)
            light.Color = light.Color.WithAlpha(alpha);
    }
}
