/*
 * Draws a flat cross for debugging from two lines in the XY plane, so it has no depth along Z;
 * each line runs arm units to either side, 2 * arm in all.
 */
using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;

internal static class DebugMarks
{
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Cyan = new(0, 1, 1);
    public static readonly Color Yellow = new(1, 1, 0);
    public static readonly Color Magenta = new(1, 0, 1);

    public static void Cross(Vector3 position, float arm, Color color)
    {
        DebugDraw.Line(position - Vector3.UnitX * arm, position + Vector3.UnitX * arm, color);
        DebugDraw.Line(position - Vector3.UnitY * arm, position + Vector3.UnitY * arm, color);
    }
}
