using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace Tarn;

/// <summary>Shapes over the picture for whoever builds the game; nothing is drawn unless <see cref="DebugDraw"/> is on.</summary>
public static class DebugDrawUtils
{
    private const int CirclePointCount = 60;

    /// <summary>Used where a call gives no colour.</summary>
    public static Color Color { get; set; } = Color.White;

    public static void DrawLine(Vector3 from, Vector3 to, Color color) => DebugDraw.Line(from, to, color);

    public static void DrawLines(IEnumerable<Vector3> points, Color? color = null)
    {
        Vector3? previous = null;
        foreach (var point in points)
        {
            if (previous is { } from)
                DebugDraw.Line(from, point, color ?? Color);
            previous = point;
        }
    }

    /// <summary>A circle across a direction.</summary>
    public static void DrawCircle(Vector3 position, Vector3 normal, float radius, Color? color = null)
    {
        var matrix = Maths.Matrix(position, Maths.LookRotation(normal, Vector3.UnitY), new(radius));
        DrawLines(Functional.Range(CirclePointCount + 1).Map(GetPoint), color);

        Vector3 GetPoint(int i)
        {
            var (sin, cos) = MathF.SinCos(i % CirclePointCount * MathF.Tau / CirclePointCount);
            return Vector3.Transform(new(sin, cos, 0), matrix);
        }
    }

    public static void DrawCircle2D(Vector3 position, float radius, Color? color = null) =>
        DrawCircle(position, -Vector3.UnitZ, radius, color);

    /// <summary>Part of a circle on the plane, counter-clockwise from a direction on; nothing for an angle of 0 or less.</summary>
    public static void DrawArc2D(Vector3 position, Vector2 from, float angle, float radius, Color? color = null)
    {
        var pieces = (int)MathF.Ceiling(angle / 6);
        if (pieces < 1)
            return;

        var start = Maths.Normalize(from) * radius;
        DrawLines(Functional.Range(pieces + 1).Map(GetPoint), color);

        Vector3 GetPoint(int i)
        {
            var turn = Matrix3x2.CreateRotation(angle / pieces * i * Maths.ToRadians);
            return position + new Vector3(Vector2.Transform(start, turn), 0);
        }
    }

    public static void DrawRect(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, Color? color = null) =>
        DrawLines([p1, p2, p3, p4, p1], color);

    /// <summary>A slim pyramid that points forward.</summary>
    public static void DrawArrow(float size, Vector3 position, Quaternion rotation, Color? color = null)
    {
        var (w, h) = (0.08f * size, 0.12f * size);
        var tip = Place(0, 0, h);
        Vector3[] corners = [Place(-w, w, -h), Place(w, w, -h), Place(w, -w, -h), Place(-w, -w, -h)];
        DrawRect(corners[0], corners[1], corners[2], corners[3], color);
        foreach (var corner in corners)
            DrawLines([corner, tip], color);

        Vector3 Place(float x, float y, float z) => position + Vector3.Transform(new(x, y, z), rotation);
    }

    /// <summary>How large something must be at a place to be 80 pixels wide on the screen.</summary>
    public static float GetHandleSize(Vector3 position)
    {
        if (Camera.Main is not { } camera)
            return 20;

        var pixels = Vector3.Distance(camera.ToScreen(position), camera.ToScreen(position + camera.Transform.Right));
        return 80 / MathF.Max(pixels, 0.0001f);
    }
}

/// <summary>Changes the drawing colour for a while.</summary>
public sealed class DebugDrawColorStack
{
    private readonly Stack<Color> _stack = [];

    public void Push(Color color)
    {
        _stack.Push(DebugDrawUtils.Color);
        DebugDrawUtils.Color = color;
    }

    public void Pop() => DebugDrawUtils.Color = _stack.Pop();
}
