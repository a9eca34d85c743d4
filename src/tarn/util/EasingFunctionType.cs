/*
 * Turns an easing curve chosen as a plain enum value into the function that computes it.
 * GetFunction maps each member to the method of the same name in EasingFunctions and returns it as
 * an EasingFunctionDelegate, which a caller can keep and call again with each new elapsed time. A
 * new curve needs a member, an arm of the switch and a method with the four float parameters of
 * the delegate.
 */
using System;

namespace Tarn;

/// <summary>
/// The members get their numbers from their order, from Linear as 0 to BounceInOut as 30. A member
/// inserted in between renumbers those after it, so a number stored elsewhere would then select
/// another curve.
/// </summary>
public enum EasingFunctionType
{
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    QuintIn,
    QuintOut,
    QuintInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    CircIn,
    CircOut,
    CircInOut,
    /// <summary>
    /// The Back and Elastic curves leave the range between start and end on their way; the other
    /// curves stay within it.
    /// </summary>
    BackIn,
    BackOut,
    BackInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
}

/// <param name="t">The elapsed time.</param>
/// <param name="b">The value at the start.</param>
/// <param name="c">The change from start to end.</param>
/// <param name="d">The duration, in the unit of the elapsed time.</param>
public delegate float EasingFunctionDelegate(float t, float b, float c, float d);

public static class EasingFunctionsExtentions
{
    /// <summary>
    /// A number without a member, such as 31, ends in the ArgumentException rather than in a
    /// default curve. The default value of the enum is 0 and gives Linear.
    /// </summary>
    public static EasingFunctionDelegate GetFunction(this EasingFunctionType type) => type switch
    {
        EasingFunctionType.Linear => EasingFunctions.Linear,
        EasingFunctionType.SineIn => EasingFunctions.SineIn,
        EasingFunctionType.SineOut => EasingFunctions.SineOut,
        EasingFunctionType.SineInOut => EasingFunctions.SineInOut,
        EasingFunctionType.QuadIn => EasingFunctions.QuadIn,
        EasingFunctionType.QuadOut => EasingFunctions.QuadOut,
        EasingFunctionType.QuadInOut => EasingFunctions.QuadInOut,
        EasingFunctionType.CubicIn => EasingFunctions.CubicIn,
        EasingFunctionType.CubicOut => EasingFunctions.CubicOut,
        EasingFunctionType.CubicInOut => EasingFunctions.CubicInOut,
        EasingFunctionType.QuartIn => EasingFunctions.QuartIn,
        EasingFunctionType.QuartOut => EasingFunctions.QuartOut,
        EasingFunctionType.QuartInOut => EasingFunctions.QuartInOut,
        EasingFunctionType.QuintIn => EasingFunctions.QuintIn,
        EasingFunctionType.QuintOut => EasingFunctions.QuintOut,
        EasingFunctionType.QuintInOut => EasingFunctions.QuintInOut,
        EasingFunctionType.ExpoIn => EasingFunctions.ExpoIn,
        EasingFunctionType.ExpoOut => EasingFunctions.ExpoOut,
        EasingFunctionType.ExpoInOut => EasingFunctions.ExpoInOut,
        EasingFunctionType.CircIn => EasingFunctions.CircIn,
        EasingFunctionType.CircOut => EasingFunctions.CircOut,
        EasingFunctionType.CircInOut => EasingFunctions.CircInOut,
        EasingFunctionType.BackIn => EasingFunctions.BackIn,
        EasingFunctionType.BackOut => EasingFunctions.BackOut,
        EasingFunctionType.BackInOut => EasingFunctions.BackInOut,
        EasingFunctionType.ElasticIn => EasingFunctions.ElasticIn,
        EasingFunctionType.ElasticOut => EasingFunctions.ElasticOut,
        EasingFunctionType.ElasticInOut => EasingFunctions.ElasticInOut,
        EasingFunctionType.BounceIn => EasingFunctions.BounceIn,
        EasingFunctionType.BounceOut => EasingFunctions.BounceOut,
        EasingFunctionType.BounceInOut => EasingFunctions.BounceInOut,
        _ => throw new ArgumentException("잘못된 EasingFunctionType값입니다.", nameof(type)),
    };
}
