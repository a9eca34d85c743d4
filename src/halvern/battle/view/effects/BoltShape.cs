using System;
using System.Numerics;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>A jagged bolt with a white heart that ends on a particle's rim. The way the particle is turned decides its kinks.</summary>
/// <param name="From">The share of the radius at which it begins.</param>
/// <param name="Sweep">The degrees that it goes round on its way.</param>
/// <param name="Source">Where it begins instead, if that answers a place; it then ends in the particle's middle.</param>
public sealed record BoltShape(float From, float Sweep, Func<Vector2?>? Source) : IParticleShape
{
    private const float PieceLength = 22;
    private const float HeartWidth = 3, HaloWidth = 11;

    // Across the line: clear, colour, clear.
    private static readonly ushort[] Band = [0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4];

    public void Draw(DrawList list, Material material, Vector3 center, Vector3 right, Vector3 up, float size, Color color)
    {
        var (middle, heading) = (center.AsVector2(), Maths.Heading(up.AsVector2()));
        var (from, to) = Source?.Invoke() is { } source
            ? (source, middle)
            : (middle + Maths.Direction(heading) * (From * size / 2), middle + Maths.Direction(heading + Sweep) * (size / 2));

        var seed = (int)(heading * 100);
        var length = Vector2.Distance(from, to);
        var pieces = 4 + (int)(length / PieceLength);
        var across = new Vector3(Maths.Direction(Maths.Heading(to - from) + 90), 0);
        var last = new Vector3(from, center.Z);
        for (var i = 1; i <= pieces; i++)
        {
            var share = (float)i / pieces;
            var bow = MathF.Sin(share * MathF.PI) * Noise(seed, 0) * length * 0.12f;
            var kink = i < pieces ? Noise(seed, i) * length / pieces * 0.7f : 0;
            var next = new Vector3(Vector2.Lerp(from, to, share), center.Z) + across * (bow + kink);
            DrawPiece(i, next, HaloWidth, color.WithAlpha(color.A * 0.55f));
            DrawPiece(i, next, HeartWidth, Color.White.WithAlpha(color.A));
            last = next;
        }

        // Both ends of the bolt are pointed.
        void DrawPiece(int number, Vector3 end, float width, Color shade)
        {
            Color32 full = shade, clear = shade.WithAlpha(0);
            var (before, after) = (across * (number > 1 ? width / 2 : 1), across * (number < pieces ? width / 2 : 1));
            list.AddTriangles(material, null,
            [
                new(last - before, default, clear), new(last, default, full), new(last + before, default, clear),
                new(end - after, default, clear), new(end, default, full), new(end + after, default, clear),
            ], Band);
        }
    }

    /// <summary>From -1 to 1, and the same in every frame.</summary>
    private static float Noise(int seed, int joint)
    {
        var bits = (uint)seed * 0x9E3779B1 + (uint)joint * 0x85EBCA77;
        bits = (bits ^ bits >> 15) * 0x2C1B3C6D;
        bits = (bits ^ bits >> 12) * 0x297A2D39;
        return (bits >> 8) / (float)(1 << 23) - 1;
    }
}
