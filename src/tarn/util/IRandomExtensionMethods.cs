/*
 * Builds random vectors, picks and shuffles on top of IRandom, so the seed and state of the source
 * passed in decide the results. The number and order of draws are part of that: changing them
 * changes what a given seed produces.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace Tarn;

using Tarn.Collections;
using Tarn.ExtensionMethods;

public enum PlaneType
{
    XY,
    XZ,
    YZ,
}

public static class IRandomExtensionMethods
{
    /// <summary>A vector of the given length on a plane; diagonals are more likely than the axes.</summary>
    public static Vector3 UnitCircle(this IRandom random, PlaneType planeType, float radius = 1)
    {
        var a = random.NextSingle(-1, 1);
        var b = random.NextSingle(-1, 1);
        Vector3 vector = planeType switch
        {
            PlaneType.XY => new(a, b, 0),
            PlaneType.XZ => new(a, 0, b),
            PlaneType.YZ => new(0, a, b),
            _ => throw new ArgumentOutOfRangeException(nameof(planeType), planeType, null),
        };
        return Maths.Normalize(vector) * radius;
    }

    /// <summary>A vector of the given length whose direction points into the box between two corners.</summary>
    public static Vector3 Sphere(this IRandom random, Vector3 minRange, Vector3 maxRange, float radius = 1)
    {
        // The box is measured from the origin, and only its direction counts: when both corners
        // are (1, 0, 0), a radius of 2 gives (2, 0, 0).
        var x = random.NextSingle(minRange.X, maxRange.X);
        var y = random.NextSingle(minRange.Y, maxRange.Y);
        var z = random.NextSingle(minRange.Z, maxRange.Z);
        return Maths.Normalize(new Vector3(x, y, z)) * radius;
    }

    public static T Choice<T>(this IRandom random, IReadOnlyList<T> list)
    {
        ArgumentNullException.ThrowIfNull(list);
        return list[DrawIndex(random, list.Count)];
    }

    /// <summary>
    /// IList and IReadOnlyList don't inherit from each other, so each needs its overload.
    /// </summary>
    public static T Choice<T>(this IRandom random, IList<T> list)
    {
        ArgumentNullException.ThrowIfNull(list);
        return list[DrawIndex(random, list.Count)];
    }

    public static void Shuffle<T>(this IRandom random, IList<T> list)
    {
        // Position i swaps with one from 0 to i, itself included, and is then final. Three items
        // take Next(3) and Next(2); fewer than two take no draw.
        for (var i = list.Count - 1; i > 0; i--)
            list.Swap(i, random.Next(i + 1));
    }

    /// <summary>
    /// Checks the count first, so an empty list throws without using up a draw.
    /// </summary>
    private static int DrawIndex(IRandom random, int count) =>
        count > 0 ? random.Next(count) : throw new InvalidOperationException("시퀀스가 비어있습니다.");
}
