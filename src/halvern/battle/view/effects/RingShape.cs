using System;
using System.Numerics;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>A ring whose line and dashes keep their size at any radius.</summary>
/// <param name="Width">Of the line.</param>
/// <param name="Wash">How much of the colour fills it, 0 to 1.</param>
/// <param name="IsDashed">Dashes say that it is a true reach.</param>
public sealed record RingShape(float Width, float Wash, bool IsDashed) : IParticleShape
{
    /// <summary>The one pattern of every dashed edge.</summary>
    public const float Dash = 20, Gap = 16;

    // Across the line: clear, colour, colour, clear. The soft rims keep it smooth.
    private static readonly ushort[] Band = [0, 1, 5, 0, 5, 4, 1, 2, 6, 1, 6, 5, 2, 3, 7, 2, 7, 6];
    private static readonly ushort[] Wedge = [0, 1, 2];

    public void Draw(DrawList list, Material material, Vector3 center, Vector3 right, Vector3 up, float size, Color color)
    {
        var radius = size / 2;
        var pieces = IsDashed ? Math.Max(8, (int)(MathF.Tau * radius / (Dash + Gap))) : Math.Clamp((int)(6 * MathF.Sqrt(radius)), 16, 128);
        var drawn = IsDashed ? Dash / (Dash + Gap) : 1;
        Color32 wash = color.WithAlpha(color.A * Wash);
        Span<Vertex> corners = stackalloc Vertex[8];
        var from = Towards(0);
        for (var i = 0; i < pieces; i++)
        {
            var next = Towards(i + 1);
            if (Wash > 0)
                list.AddTriangles(material, null, [new(center, default, wash), new(center + from * radius, default, wash), new(center + next * radius, default, wash)], Wedge);
            Across(corners[..4], center + from * radius, from, color);
            var to = IsDashed ? Towards(i + drawn) : next;
            Across(corners[4..], center + to * radius, to, color);
            list.AddTriangles(material, null, corners, Band);
            from = next;
        }

        Vector3 Towards(float piece)
        {
            var (sin, cos) = MathF.SinCos(piece / pieces * MathF.Tau);
            return right * cos + up * sin;
        }
    }

    private void Across(Span<Vertex> corners, Vector3 middle, Vector3 outward, Color color)
    {
        var (core, rim) = (outward * (Width - 1) / 2, outward * (Width + 1) / 2);
        corners[0] = new(middle - rim, default, color.WithAlpha(0));
        corners[1] = new(middle - core, default, color);
        corners[2] = new(middle + core, default, color);
        corners[3] = new(middle + rim, default, color.WithAlpha(0));
    }
}
