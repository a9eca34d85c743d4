using System;
using System.Numerics;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>One picture many times around a particle's rim, its top on the rim. The pictures keep their size at any radius.</summary>
public sealed record CrownShape(Sprite Sprite, int Count, Vector2 Size) : IParticleShape
{
    public void Draw(DrawList list, Material material, Vector3 center, Vector3 right, Vector3 up, float size, Color color)
    {
        var (radius, length) = (size / 2, MathF.Min(Size.Y, size / 2));
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Count);
            var (outward, side) = (up * cos - right * sin, (right * cos + up * sin) * (Size.X / 2));
            var (top, foot) = (center + outward * radius, center + outward * (radius - length));
            list.AddQuads(material, Sprite.Texture,
            [
                new(foot - side, Sprite.Uv(0, 0), color),
                new(top - side, Sprite.Uv(0, 1), color),
                new(top + side, Sprite.Uv(1, 1), color),
                new(foot + side, Sprite.Uv(1, 0), color),
            ]);
        }
    }
}
