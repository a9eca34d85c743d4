/*
 * Collects lines in a shared list while Enabled is set, and drops them otherwise. A camera without
 * a target calls Draw at the end of its picture, and only the main one shows them. Draw leaves the
 * list as it is; Forget empties it, and Reset also switches collecting off.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>Lines over the main camera's picture, for whoever builds the game; they last one frame and touch nothing.</summary>
public static class DebugDraw
{
    internal static readonly List<(Vector3 From, Vector3 To, Color Color)> Lines = [];

    public static bool Enabled { get; set; }

    public static void Line(Vector3 from, Vector3 to, Color color)
    {
        if (Enabled)
            Lines.Add((from, to, color));
    }

    public static void Circle(Vector3 center, float radius, Color color) => Arc(center, radius, 0, 360, color);

    /// <summary>Part of a circle on the plane, from one heading to another.</summary>
    public static void Arc(Vector3 center, float radius, float from, float to, Color color)
    {
        if (!Enabled)
            return;
        // A piece for every full 10 degrees, and at least one: an arc of 95 gets 9 pieces of about
        // 10.6 degrees.
        var pieces = Math.Max(1, (int)(MathF.Abs(to - from) / 10));
        for (var i = 0; i < pieces; i++)
            Line(At(i), At(i + 1), color);

        Vector3 At(int i) => center + new Vector3(Maths.Direction(from + (to - from) * i / pieces) * radius, 0);
    }

    internal static void Reset()
    {
        Enabled = false;
        Lines.Clear();
    }

    internal static void Forget() => Lines.Clear();

    internal static void Draw(DrawList list, Camera camera)
    {
        if (camera != Camera.Main)
            return;
        foreach (var (from, to, color) in Lines)
        {
            // At right angles to both the line and the view, so that the strip faces the camera.
            // Its length of 1 to either side makes lines two world units wide.
            var side = Maths.Normalize(Vector3.Cross(to - from, camera.Transform.Forward));
            list.AddQuads(Material.Default, null, [new(from - side, default, color), new(to - side, default, color), new(to + side, default, color), new(from + side, default, color)]);
        }
    }
}
