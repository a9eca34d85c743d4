using System;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>A round shape that builds its own mesh, for the renderer beside it.</summary>
public abstract class RingShape : Component
{
    public MeshRenderer Renderer => field ??= Require<MeshRenderer>();

    /// <summary>The way outwards at an angle from the x axis.</summary>
    private protected static Vector3 Outwards(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Maths.ToRadians);
        return new(cos, sin, 0);
    }

    /// <summary>A quarter turn on from a direction, counter-clockwise.</summary>
    private protected static Vector3 Across(Vector3 direction) => new(-direction.Y, direction.X, 0);

    private protected static ushort[] Corners(params ReadOnlySpan<int> numbers) => Array.ConvertAll(numbers.ToArray(), number => checked((ushort)number));
}
