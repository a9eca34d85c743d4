using System;
using Engine;

namespace Halvern;

/// <summary>How hard the engines on and below its object burn: 0 rests, 1 cruises, 2 is a booster.</summary>
public sealed class Thrust : Component
{
    public float Power { get; set; } = 1;
}

/// <summary>Lets an engine's flame follow the nearest <see cref="Thrust"/> above it and flicker; without one it rests.</summary>
public sealed class Flame : Component
{
    private const float Rest = 0.12f;

    /// <summary>How much the length changes, either way.</summary>
    private const float Flicker = 0.15f;

    private Thrust? _thrust;
    private float _power = Rest;
    private float _speed;
    private float _age;

    // Neighbours must not flicker alike.
    protected override void OnCreated() => _age = Dice.Looks.Value * 10;

    protected override void OnEnabled()
    {
        _thrust = SceneObject.FindUpwards<Thrust>();
        _power = Target;
        Burn();
    }

    protected override void OnFrame(float seconds)
    {
        _age += seconds;
        _power = Maths.SmoothDamp(_power, Target, ref _speed, 0.2f, seconds);
        Burn();
    }

    private float Target => MathF.Max(Rest, _thrust?.Power ?? 0);

    private void Burn()
    {
        // Two tones that never meet: uneven, but without a jump from frame to frame.
        var noise = (MathF.Sin(_age * 47) + MathF.Sin(_age * 31.3f)) / 2;
        Transform.LocalScale = new(Maths.Clamp(_power, 0.6f, 1.3f), _power * (1 + Flicker * noise), 1);
    }
}
