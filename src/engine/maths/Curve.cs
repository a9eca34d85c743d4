/*
 * Finds values and colours along a line of points: both types search for the pair around the asked
 * place, blend between the two and hold the end ones outside, so points must come in ascending
 * order; nothing sorts them.
 */
using System;

namespace Engine;

/// <summary>
/// Tangents are slopes, value per unit of time: InTangent shapes the stretch before the key,
/// OutTangent the one after.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A smooth line through keys, cubic between them and level outside.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    private readonly CurveKey[] _keys = keys;

    /// <summary>The time of the last key; 0 without keys.</summary>
    public float Duration => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public static Curve Linear(float fromTime, float fromValue, float toTime, float toValue)
    {
        var slope = (toValue - fromValue) / (toTime - fromTime);
        return new(new(fromTime, fromValue, slope, slope), new(toTime, toValue, slope, slope));
    }

    public static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue) =>
        new(new(fromTime, fromValue), new(toTime, toValue));

    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        if (time >= _keys[^1].Time)
            return _keys[^1].Value;

        // At least two keys exist here and time lies before the last, so the search ends; passing
        // keys of equal time keeps the length in Between above 0.
        var next = 1;
        while (_keys[next].Time <= time)
            next++;
        return Between(_keys[next - 1], _keys[next], time);
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var length = to.Time - from.Time;
        var t = (time - from.Time) / length;
        var t2 = t * t;
        var t3 = t2 * t;
        // Slopes are scaled by length because t runs from 0 to 1. With level tangents, t = 0.25
        // goes 0.15625 of the way.
        return (2 * t3 - 3 * t2 + 1) * from.Value
            + (t3 - 2 * t2 + t) * length * from.OutTangent
            + (3 * t2 - 2 * t3) * to.Value
            + (t3 - t2) * length * to.InTangent;
    }
}

/// <summary>Colours along the way from 0 to 1.</summary>
public sealed class ColorRamp(params (float Place, Color Color)[] stops)
{
    public Color Evaluate(float place)
    {
        if (stops.Length == 0)
            return Color.White;

        var next = 0;
        while (next < stops.Length && stops[next].Place < place)
            next++;
        if (next == 0 || next == stops.Length)
            return stops[Math.Min(next, stops.Length - 1)].Color;
        // Here from.Place < place <= to.Place, so the divisor is above 0: between stops at 0.2 and
        // 0.6, place 0.3 gives share 0.25.
        var (from, to) = (stops[next - 1], stops[next]);
        return Color.Lerp(from.Color, to.Color, (place - from.Place) / (to.Place - from.Place));
    }
}
