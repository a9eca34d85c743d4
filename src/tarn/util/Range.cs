using System;
using Engine;

namespace Tarn;

public interface IRange
{
    float Begin { get; }

    float End { get; }

    float Length { get; }
}

/// <summary>The numbers from one to another, both included.</summary>
public sealed class Range : IRange
{
    private float _begin;
    private float _end;

    public Range()
    {
    }

    public Range(float begin, float end) => Set(begin, end);

    public float Begin => _begin;

    public float End => _end;

    public float Length => _end - _begin;

    public void Set(float begin, float end)
    {
        if (begin > end)
            throw new ArgumentOutOfRangeException(nameof(begin), begin, "begin은 end보다 작거나 같아야 합니다.");

        (_begin, _end) = (begin, end);
    }
}

public static class IRangeExtensionMethods
{
    public static bool Contains(this IRange range, float value)
    {
        ArgumentNullException.ThrowIfNull(range);
        return range.Begin <= value && value <= range.End;
    }

    public static float Lerp(this IRange range, float t) => Maths.Lerp(range.Begin, range.End, t);

    public static float LerpUnclamped(this IRange range, float t) => Maths.LerpUnclamped(range.Begin, range.End, t);

    /// <summary>Takes both ends as headings and goes the shorter way.</summary>
    public static float LerpAngle(this IRange range, float t) => Maths.LerpAngle(range.Begin, range.End, t);

    /// <param name="range">Where the value lies; a range of no length takes no draw.</param>
    /// <param name="random">The engine's generator when left out.</param>
    public static float GetRandomValue(this IRange range, IRandom? random = null)
    {
        ArgumentNullException.ThrowIfNull(range);
        return Maths.Approximately(range.Length, 0)
            ? range.Begin
            : (random ?? EngineRandom.Instance).NextSingle(range.Begin, range.End);
    }
}
