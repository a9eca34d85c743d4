/*
 * Computes the value of a change at an elapsed time from the four arguments alone, with no state.
 * Each curve first asks CheckOutOfRange, which settles the times at and beyond both ends; only
 * between them does the curve divide by d, so a duration of 0 never reaches the division. It then
 * scales a shape that runs from 0 to 1 by c and adds b. An Out shape is its In shape turned
 * around, and an InOut shape joins an In-like half to an Out-like half at b + c / 2. The private
 * helpers at the end hold the parts that several curves share.
 */
using System;

namespace Tarn;

/// <summary>
/// The well-known easing curves: <c>t</c> of <c>d</c> seconds have passed of a change by <c>c</c> that began at
/// <c>b</c>. Before its time a curve gives exactly its start, after it exactly its end.
/// </summary>
public static class EasingFunctions
{
    public const float HalfPI = MathF.PI / 2;
    public const float TwoPI = MathF.PI * 2;

    // How far the Back curves swing past their ends.
    private const float Overshoot = 1.70158f;
    /// <summary>
    /// Overshoot makes Back dip by about 0.1 of the change. BackInOut scales each half by c / 2, so
    /// it needs a dip of about 0.2 there to reach the same 0.1 of the whole; the factor 1.525 gives
    /// that.
    /// </summary>
    private const float InOutOvershoot = Overshoot * 1.525f;

    /// <summary>Whether a time lies outside the curve, and the value there.</summary>
    public static bool CheckOutOfRange(float t, float b, float c, float d, out float retval)
    {
        // With b = 10, c = 5 and d = 2, a time of -1 gives 10, a time of 2 gives 15, and a time of
        // 1 gives 0, which is only a filler because the method then returns false.
        retval = t <= 0 ? b : t < d ? 0 : b + c;
        // Written as a negation so that a NaN time counts as outside too; it gets the end value.
        return !(t > 0 && t < d);
    }

    public static float Linear(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * t / d + b;

    /// <summary>
    /// The cosine falls from 1 to 0 over a quarter turn, so the value rises from b to b + c;
    /// halfway it has covered about 0.29 of c.
    /// </summary>
    public static float SineIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : -c * MathF.Cos(t / d * HalfPI) + c + b;

    public static float SineOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * MathF.Sin(t / d * HalfPI) + b;

    /// <summary>
    /// Half a turn takes the cosine from 1 to -1, a span of 2, which is why c is halved.
    /// </summary>
    public static float SineInOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : -c / 2 * (MathF.Cos(MathF.PI * t / d) - 1) + b;

    public static float QuadIn(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / d;
        return c * u * u + b;
    }

    /// <summary>
    /// The product equals 1 - (1 - u) * (1 - u), so halfway 0.75 of the change is done.
    /// </summary>
    public static float QuadOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / d;
        return -c * u * (u - 2) + b;
    }

    public static float QuadInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        // Here u runs from 0 to 2, so 1 marks the middle of the duration. The other InOut curves
        // that divide by d / 2 and test for u < 1 do the same.
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * u * u + b
            : -c / 2 * ((u - 1) * (u - 3) - 1) + b;
    }

    public static float CubicIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * Cube(t / d) + b;

    /// <summary>
    /// The cube of a negative number is negative, so it climbs from -1 to 0 and adding 1 gives the
    /// shape; halfway it is 0.875.
    /// </summary>
    public static float CubicOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * (Cube(t / d - 1) + 1) + b;

    public static float CubicInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * Cube(u) + b
            : c / 2 * (Cube(u - 2) + 2) + b;
    }

    public static float QuartIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * Fourth(t / d) + b;

    /// <summary>
    /// An even power loses the sign, so this falls from 1 to 0 and must be subtracted from 1,
    /// unlike the cubic and quintic forms.
    /// </summary>
    public static float QuartOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : -c * (Fourth(t / d - 1) - 1) + b;

    public static float QuartInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * Fourth(u) + b
            : -c / 2 * (Fourth(u - 2) - 2) + b;
    }

    public static float QuintIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * Fifth(t / d) + b;

    public static float QuintOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * (Fifth(t / d - 1) + 1) + b;

    public static float QuintInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * Fifth(u) + b
            : c / 2 * (Fifth(u - 2) + 2) + b;
    }

    /// <summary>
    /// The power is still 1/1024 at the start and not 0, so the value steps by about c / 1024 once
    /// time begins; the range check supplies the exact start. ExpoOut has the same step at its end.
    /// </summary>
    public static float ExpoIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * TwoToTen(t / d - 1) + b;

    public static float ExpoOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * (1 - TwoToTen(-t / d)) + b;

    public static float ExpoInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * TwoToTen(u - 1) + b
            : c / 2 * (2 - TwoToTen(1 - u)) + b;
    }

    public static float CircIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : -c * (Circle(t / d) - 1) + b;

    public static float CircOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * Circle(t / d - 1) + b;

    /// <summary>
    /// The second half passes u - 2, which lies between -1 and 0, to keep the root in Circle real.
    /// </summary>
    public static float CircInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? -c / 2 * (Circle(u) - 1) + b
            : c / 2 * (Circle(u - 2) + 1) + b;
    }

    public static float BackIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * Back(t / d, Overshoot) + b;

    /// <summary>
    /// Runs Back from its end to its start and subtracts it from 1, which moves the dip below the
    /// start to a swing past the end.
    /// </summary>
    public static float BackOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c * (1 - Back(1 - t / d, Overshoot)) + b;

    public static float BackInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        var u = t / (d / 2);
        return u < 1
            ? c / 2 * Back(u, InOutOvershoot) + b
            : c / 2 * (2 - Back(2 - u, InOutOvershoot)) + b;
    }

    /// <summary>
    /// The period is 0.3 of the duration. At the end Swing is -1 and the power is 1, so the minus
    /// sign in front makes the curve arrive at b + c.
    /// </summary>
    public static float ElasticIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end)
            ? end
            : -c * TwoToTen(t / d - 1) * Swing(t / d - 1, d, 0.3f * d) + b;

    public static float ElasticOut(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end)
            ? end
            : c * TwoToTen(-t / d) * Swing(t / d, d, 0.3f * d) + c + b;

    public static float ElasticInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        // Shifted to run from -1 to 1, so the swing is strongest at 0 in the middle. There Swing
        // is -1 and both branches give b + c / 2.
        var u = t / (d / 2) - 1;
        var swing = Swing(u, d, 0.3f * 1.5f * d);
        return u < 0
            ? -0.5f * c * TwoToTen(u) * swing + b
            : 0.5f * c * TwoToTen(-u) * swing + c + b;
    }

    /// <summary>
    /// Plays BounceOut backwards in time. It passes 0 as the start because b is added here and
    /// would otherwise be subtracted again.
    /// </summary>
    public static float BounceIn(float t, float b, float c, float d) =>
        CheckOutOfRange(t, b, c, d, out var end) ? end : c - BounceOut(d - t, 0, c, d) + b;

    public static float BounceOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;

        // Four arcs of a ball that falls to 1, each lower and shorter than the one before.
        return (t / d) switch
        {
            < 1 / 2.75f and var u => c * Arc(u, 0) + b,
            < 2 / 2.75f and var u => c * (Arc(u, 1.5f / 2.75f) + 0.75f) + b,
            < 2.5f / 2.75f and var u => c * (Arc(u, 2.25f / 2.75f) + 0.9375f) + b,
            var u => c * (Arc(u, 2.625f / 2.75f) + 0.984375f) + b,
        };
    }

    public static float BounceInOut(float t, float b, float c, float d)
    {
        if (CheckOutOfRange(t, b, c, d, out var end))
            return end;
        // Each half runs a whole bounce at double speed and half height; at d / 2 the second
        // branch starts from 0 and so gives c / 2 + b.
        return t < d / 2
            ? BounceIn(t * 2, 0, c, d) * 0.5f + b
            : BounceOut(t * 2 - d, 0, c, d) * 0.5f + c * 0.5f + b;
    }

    private static float Cube(float u) => u * u * u;

    private static float Fourth(float u) => u * u * u * u;

    private static float Fifth(float u) => u * u * u * u * u;

    /// <summary>
    /// Gives 1/1024 for -1 and 1 for 0.
    /// </summary>
    private static float TwoToTen(float u) => MathF.Pow(2, 10 * u);

    /// <summary>
    /// Needs u from -1 to 1; beyond that the root is NaN.
    /// </summary>
    private static float Circle(float u) => MathF.Sqrt(1 - u * u);

    /// <summary>
    /// Is 0 at 0 and 1 at 1, and negative in between while u is below overshoot / (overshoot + 1).
    /// </summary>
    private static float Back(float u, float overshoot) => u * u * ((overshoot + 1) * u - overshoot);

    /// <summary>
    /// Taking off a quarter period makes the sine -1 at u = 0, where the elastic curves need their
    /// full swing. Duration and period must use the same unit.
    /// </summary>
    private static float Swing(float u, float duration, float period) =>
        MathF.Sin((u * duration - period / 4) * TwoPI / period);

    /// <summary>
    /// The factor is 2.75 squared, so the first arc reaches 1 at u = 1 / 2.75. The second reaches
    /// 0.25 at its edges, and the 0.75 added to it makes 1 again.
    /// </summary>
    private static float Arc(float u, float bottom) => 7.5625f * (u - bottom) * (u - bottom);
}
