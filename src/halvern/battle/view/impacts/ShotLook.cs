using System;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.Actors.Projectiles;

/// <summary>Lets a bullet's picture grow out of the muzzle, and fade as its life ends.</summary>
public sealed class ShotLook : ActorComponent
{
    private const float FadeSeconds = 0.15f;

    internal Transform _picture = null!;

    /// <summary>The picture's scale as it leaves.</summary>
    internal Vector2 _from = new(0.4f);
    internal float _growSeconds = 0.08f;

    /// <summary>Turns by <see cref="_spin"/> degrees a second, if there is one.</summary>
    internal Transform? _spinner;
    internal float _spin;

    private (SpriteRenderer Renderer, Color Color)[] _sprites = [];
    private Bullet _bullet = null!;
    private float _age;

    public override void OnSpawn() => _age = 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        _bullet = Require<Bullet>();
        _sprites = [.. _picture.SceneObject.FindAll<SpriteRenderer>().ConvertAll(sprite => (sprite, sprite.Color))];
    }

    protected override void OnLateFrame(float seconds)
    {
        _picture.LocalScale = new(Vector2.Lerp(_from, Vector2.One, MathF.Min(_age / _growSeconds, 1)), 1);
        _spinner?.LocalAngles = new(0, 0, _spin * _age);
        _age += seconds;
        var left = Maths.Clamp01((_bullet.LifeTime - _age) / FadeSeconds);
        foreach (var (renderer, color) in _sprites)
            renderer.Color = color.WithAlpha(color.A * left);
    }
}
