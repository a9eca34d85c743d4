/*
 * Checks the easing functions that an enum value hands out through GetFunction. Each takes elapsed
 * time, start value, change and duration, in that order. The tests compare the ends of each curve,
 * the symmetry within each family and one known value halfway, the last two through a helper that
 * fixes start, change and duration.
 */
using System;
using Tarn;
using Xunit;

namespace Tests;

public sealed class EasingTests
{
    private const float Begin = 10;
    /// <summary>
    /// The amount added to the start, not the end value: curves run from 10 to 14.
    /// </summary>
    private const float Change = 4;
    private const float Seconds = 2;

    public static TheoryData<EasingFunctionType> Kinds() => new(Enum.GetValues<EasingFunctionType>());

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Every_curve_begins_and_ends_exactly(EasingFunctionType kind)
    {
        var ease = kind.GetFunction();

        // The enum names must match the method names, and repeated lookups must return the same
        // delegate.
        Assert.Equal(kind.ToString(), ease.Method.Name);
        Assert.Same(ease, kind.GetFunction());
        // Times outside the duration are held at the nearer end, so -1 gives 10 and 9 gives 14.
        Assert.Equal((Begin, Begin), (ease(-1, Begin, Change, Seconds), ease(0, Begin, Change, Seconds)));
        Assert.Equal((14f, 14f), (ease(2, Begin, Change, Seconds), ease(9, Begin, Change, Seconds)));
        // With no duration, time 0 still gives the start and any later time the end.
        Assert.Equal((Begin, 14f), (ease(0, Begin, Change, 0), ease(0.1f, Begin, Change, 0)));
    }

    [Theory]
    [InlineData("Sine")]
    [InlineData("Quad")]
    [InlineData("Cubic")]
    [InlineData("Quart")]
    [InlineData("Quint")]
    [InlineData("Expo")]
    [InlineData("Circ")]
    [InlineData("Back")]
    [InlineData("Elastic")]
    [InlineData("Bounce")]
    public void Out_mirrors_In_and_InOut_mirrors_itself(string family)
    {
        var (into, outOf, both) = (Curve(family + "In"), Curve(family + "Out"), Curve(family + "InOut"));
        // Steps of 0.125 are exact in binary, so Seconds - t adds no rounding error.
        for (var t = 0.125f; t < Seconds; t += 0.125f)
        {
            Assert.Equal(Change, into(t) + outOf(Seconds - t), 1e-4f);
            // InOut is its own mirror around the middle; its first half is the In curve at double
            // speed and half height.
            Assert.Equal(Change, both(t) + both(Seconds - t), 1e-4f);

            // Those two have a swing of their own over the whole.
            if (t < Seconds / 2 && family is not ("Back" or "Elastic"))
                Assert.Equal(into(t * 2) / 2, both(t), 1e-4f);
        }
    }

    /// <summary>
    /// Shares are multiplied by the change, so QuadIn gives 0.25 * 4 = 1. BackIn and ElasticIn are
    /// negative because they dip below the start.
    /// </summary>
    [Theory]
    [InlineData("Linear", 0.5f)]
    [InlineData("SineOut", 0.70710678f)]
    [InlineData("QuadIn", 0.25f)]
    [InlineData("CubicIn", 0.125f)]
    [InlineData("QuartIn", 0.0625f)]
    [InlineData("QuintIn", 0.03125f)]
    [InlineData("ExpoIn", 0.03125f)]
    [InlineData("CircIn", 0.13397460f)]
    [InlineData("BackIn", -0.0876975f)]
    [InlineData("ElasticIn", -0.015625f)]
    [InlineData("BounceOut", 0.765625f)]
    public void Each_family_has_its_own_value_halfway(string curve, float share) =>
        Assert.Equal(share * Change, Curve(curve)(Seconds / 2), 1e-5f);

    [Theory]
    [InlineData(-1)]
    [InlineData(31)]
    public void An_unknown_kind_is_refused(int kind)
    {
        var error = Assert.Throws<ArgumentException>("type", () => ((EasingFunctionType)kind).GetFunction());

        Assert.StartsWith("잘못된 EasingFunctionType값입니다.", error.Message);
    }

    private static Func<float, float> Curve(string name)
    {
        // A misspelt family name throws here instead of skipping a curve.
        var ease = Enum.Parse<EasingFunctionType>(name).GetFunction();
        return t => ease(t, 0, Change, Seconds);
    }
}
