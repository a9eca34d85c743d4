/*
 * Holds the bounds of a field and whether it takes whole numbers only, checked once in the
 * constructor and read-only afterwards.
 */
using System;

namespace Tarn;

/// <summary>Tells which values a tuning field may take.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RangeSliderAttribute : Attribute
{
    public readonly float Min;
    public readonly float Max;
    public readonly bool WholeNumbers;

    public RangeSliderAttribute(float min, float max, bool wholeNumbers = false)
    {
        // NaN has to be stopped here, since every comparison with it is false and min > max would
        // let it through. Equal bounds are accepted.
        if (!float.IsFinite(min))
            throw new ArgumentException("유효한 값이 아닙니다.", nameof(min));
        if (!float.IsFinite(max))
            throw new ArgumentException("유효한 값이 아닙니다.", nameof(max));
        if (min > max)
            throw new ArgumentOutOfRangeException(nameof(min), min, "min은 end보다 작거나 같아야 합니다.");

        (Min, Max, WholeNumbers) = (min, max, wholeNumbers);
    }
}
