using System;
using System.Numerics;

namespace Engine;

/// <summary>A random generator. The same seed gives the same numbers.</summary>
public sealed class Dice(int seed)
{
    private ulong _state = (uint)seed;

    /// <summary>For whatever only shows: one more flame must not change what <see cref="Chance"/> gives the rules.</summary>
    public static Dice Looks { get; internal set; } = new(0);

    /// <summary>0 to 1, both included.</summary>
    public float Value => (Next() >> 40) / (float)0xFFFFFF;

    /// <summary>A float between two bounds, both included.</summary>
    public float Between(float a, float b) => a + (b - a) * Value;

    /// <summary>A whole number from a, included, to b, excluded; reversed bounds are exchanged, equal ones give a.</summary>
    public int Between(int a, int b)
    {
        if (a > b)
            (a, b) = (b, a);
        var span = (ulong)((long)b - a);
        return span == 0 ? a : (int)(a + (long)((UInt128)Next() * span >> 64));
    }

    /// <summary>An even spread over the disc of radius 1.</summary>
    public Vector2 InDisc()
    {
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Value);
    }

    /// <summary>An even spread over the ball of radius 1.</summary>
    public Vector3 InSphere()
    {
        var z = Between(-1f, 1f);
        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        var ring = MathF.Sqrt(1 - z * z);
        return new Vector3(cos * ring, sin * ring, z) * MathF.Cbrt(Value);
    }

    public Quaternion Rotation()
    {
        var (u, v, w) = (Value, Value * MathF.Tau, Value * MathF.Tau);
        var (a, b) = (MathF.Sqrt(1 - u), MathF.Sqrt(u));
        return new(a * MathF.Sin(v), a * MathF.Cos(v), b * MathF.Sin(w), b * MathF.Cos(w));
    }

    // SplitMix64: tiny, fast, and good with any seed.
    private ulong Next()
    {
        var z = _state += 0x9E3779B97F4A7C15;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return z ^ z >> 31;
    }
}
