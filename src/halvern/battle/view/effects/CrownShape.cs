/*
 * Draws Count upright copies of Sprite as quads, evenly spaced around a circle of diameter size.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>One picture many times around a particle's rim, its top on the rim. The pictures keep their size while there is room.</summary>
public sealed record CrownShape(Sprite Sprite, int Count, Vector2 Size) : IParticleShape
{
    private const float MostOfRadius = 0.42f;

    public void Draw(DrawList list, Material material, Vector3 center, Vector3 right, Vector3 up, float size, Color color)
    {
        var radius = size / 2;
        // Width and height shrink together once the height exceeds 0.42 of the radius. A 20 by 40
        // picture at size 100 has 21 of height to use, and becomes 10.5 by 21.
        var one = Size * MathF.Min(1, MostOfRadius * radius / Size.Y);
        for (var i = 0; i < Count; i++)
        {
            // Starts at up and turns away from right: a Count of 4 gives up, left, down, right.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Count);
            var (outward, side) = (up * cos - right * sin, (right * cos + up * sin) * (one.X / 2));
            var (top, foot) = (center + outward * radius, center + outward * (radius - one.Y));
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
