using System;
using System.Numerics;
using Engine;

namespace Halvern;

/// <summary>Turns its object about its own z axis, in degrees a second.</summary>
public sealed class Spin(float speed) : Component
{
    protected override void OnFrame(float seconds) => Transform.Turn(new(0, 0, speed * seconds));
}

/// <summary>Lets its object hover: it sways to either side of its place and leans a little.</summary>
/// <param name="way">How far it goes.</param>
/// <param name="lean">How far it turns, in degrees.</param>
/// <param name="period">Seconds from one side back to the same.</param>
public sealed class Sway(Vector3 way, Vector3 lean, float period) : Component
{
    private Vector3 _start;
    private Vector3 _startAngles;
    private float _age;

    protected override void OnCreated() => (_start, _startAngles) = (Transform.LocalPosition, Transform.LocalAngles);

    protected override void OnFrame(float seconds)
    {
        _age += seconds;
        var turn = _age / period * MathF.Tau;
        Transform.LocalPosition = _start + way * MathF.Sin(turn);
        // Leaning runs late, as if the air had to push first.
        Transform.LocalAngles = _startAngles + lean * MathF.Sin(turn * 0.6f - 1);
    }
}

/// <summary>Lets a flat light grow from nothing to its size and fade, again and again.</summary>
/// <param name="period">Seconds from one to the next.</param>
/// <param name="start">How far the first one is on its way, 0 to 1.</param>
public sealed class Pulse(float period, float start = 0) : Component
{
    private SpriteRenderer _light = null!;
    private Vector3 _size;
    private float _share = start;
    private float _alpha;

    protected override void OnCreated()
    {
        _light = Require<SpriteRenderer>();
        (_size, _alpha) = (Transform.LocalScale, _light.Color.A);
    }

    protected override void OnFrame(float seconds)
    {
        _share = (_share + seconds / period) % 1;
        Transform.LocalScale = _size * (1 - (1 - _share) * (1 - _share));
        _light.Color = _light.Color.WithAlpha(_alpha * (1 - _share));
    }
}
