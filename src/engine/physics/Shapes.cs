using System;
using System.Numerics;

namespace Engine;

/// <summary>The geometry behind contacts and queries.</summary>
internal static class Shapes
{
    // Near enough to count as touching, in world units.
    private const float Skin = 0.01f;

    public static bool Overlap(Collider a, Collider b)
    {
        if (a is Circle circle)
            return b.Distance(circle.WorldCenter) <= circle.WorldRadius;
        if (b is Circle other)
            return a.Distance(other.WorldCenter) <= other.WorldRadius;
        return Overlap(a.Corners, b.Corners);
    }

    public static bool Overlap(ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b)
    {
        if (Distance(a, b[0]) <= 0 || Distance(b, a[0]) <= 0)
            return true;
        for (int i = 0, last = a.Length - 1; i < a.Length; last = i++)
        {
            for (int j = 0, before = b.Length - 1; j < b.Length; before = j++)
            {
                if (Cross(a[last], a[i], b[before], b[j], out _))
                    return true;
            }
        }
        return false;
    }

    /// <summary>
    /// When a shape that moves along a line first touches another: 0 at the start of the move, 1 at its end;
    /// above 1 when it doesn't. On its way the mover counts as the circle that fits into it.
    /// </summary>
    public static float FirstTouch(Collider mover, Vector2 move, Collider other)
    {
        var (end, radius) = mover is Circle circle ? (circle.WorldCenter, circle.WorldRadius) : InnerCircle(mover);
        var length = move.Length();
        var start = end - move;
        var gone = 0f;

        // No surface is nearer than its distance, so stepping by the distance never jumps over one.
        for (var steps = 0; steps < 64 && gone <= length; steps++)
        {
            var gap = other.Distance(start + move * (gone / length)) - radius;
            if (gap <= Skin)
                return gone / length;
            gone += gap;
        }
        return float.PositiveInfinity;
    }

    /// <summary>How far a point lies outside an outline; below zero inside.</summary>
    public static float Distance(ReadOnlySpan<Vector2> corners, Vector2 point)
    {
        var nearest = float.PositiveInfinity;
        var isInside = false;
        for (int i = 0, last = corners.Length - 1; i < corners.Length; last = i++)
        {
            var (a, b) = (corners[last], corners[i]);
            var edge = b - a;
            var share = Maths.Clamp01(Vector2.Dot(point - a, edge) / MathF.Max(edge.LengthSquared(), 1e-12f));
            nearest = MathF.Min(nearest, Vector2.DistanceSquared(point, a + edge * share));
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (point.Y - a.Y) / (b.Y - a.Y) * edge.X)
                isInside = !isInside;
        }
        return isInside ? -MathF.Sqrt(nearest) : MathF.Sqrt(nearest);
    }

    /// <summary>Where a line enters a shape, as a share of the line, with the surface's normal there.</summary>
    public static bool Cast(Collider shape, Vector2 from, Vector2 to, out float share, out Vector2 normal)
    {
        if (shape.Distance(from) <= 0)
        {
            share = 0;
            normal = Maths.Normalize(from - to);
            return true;
        }
        return shape is Circle circle
            ? Cast(circle.WorldCenter, circle.WorldRadius, from, to, out share, out normal)
            : Cast(shape.Corners, from, to, out share, out normal);
    }

    private static bool Cast(Vector2 center, float radius, Vector2 from, Vector2 to, out float share, out Vector2 normal)
    {
        (share, normal) = (0, default);
        var line = to - from;
        var offset = from - center;
        var a = line.LengthSquared();
        var b = Vector2.Dot(offset, line);
        var root = b * b - a * (offset.LengthSquared() - radius * radius);
        if (a == 0 || root < 0)
            return false;

        share = (-b - MathF.Sqrt(root)) / a;
        normal = Maths.Normalize(offset + line * share);
        return share is >= 0 and <= 1;
    }

    private static bool Cast(ReadOnlySpan<Vector2> corners, Vector2 from, Vector2 to, out float share, out Vector2 normal)
    {
        (share, normal) = (float.PositiveInfinity, default);
        for (int i = 0, last = corners.Length - 1; i < corners.Length; last = i++)
        {
            if (!Cross(from, to, corners[last], corners[i], out var hit) || hit >= share)
                continue;
            var edge = corners[i] - corners[last];
            var side = Maths.Normalize(new Vector2(edge.Y, -edge.X));
            (share, normal) = (hit, Vector2.Dot(side, to - from) > 0 ? -side : side);
        }
        return share <= 1;
    }

    private static (Vector2 Center, float Radius) InnerCircle(Collider shape)
    {
        var box = shape.Box;
        var center = (box.Min + box.Max) / 2;
        return (center, MathF.Max(-shape.Distance(center), 0));
    }

    private static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d, out float share)
    {
        var (first, second, between) = (b - a, d - c, c - a);
        var turn = first.X * second.Y - first.Y * second.X;
        share = (between.X * second.Y - between.Y * second.X) / turn;
        var other = (between.X * first.Y - between.Y * first.X) / turn;
        return turn != 0 && share is >= 0 and <= 1 && other is >= 0 and <= 1;
    }
}
