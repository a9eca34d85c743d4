/*
 * Guards for parameters: each returns the value unchanged, so a check can stand inside an
 * assignment, or throws. The compiler fills in the name from the caller's own expression, so
 * callers pass the value alone.
 */
using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvern;

/// <summary>Checks on what callers hand over; each gives its value back.</summary>
internal static class Argument
{
    public static TNumber NotNegative<TNumber>(TNumber value, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value < TNumber.Zero ? throw new ArgumentOutOfRangeException(name, value, "0보다 작을 수 없습니다.") : value;

    /// <summary>
    /// For whole numbers this equals AtLeastOne, but 0.5 passes here and fails there.
    /// </summary>
    public static TNumber Positive<TNumber>(TNumber value, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value <= TNumber.Zero ? throw new ArgumentOutOfRangeException(name, value, "0보다 커야 합니다.") : value;

    public static TNumber AtLeastOne<TNumber>(TNumber value, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value < TNumber.One ? throw new ArgumentOutOfRangeException(name, value, "1보다 작을 수 없습니다.") : value;

    /// <summary>Both ends belong to the range.</summary>
    public static TNumber InRange<TNumber>(TNumber value, TNumber least, TNumber most, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value < least || value > most ? throw new ArgumentOutOfRangeException(name, value, "유효한 범위가 아닙니다.") : value;

    /// <summary>
    /// Null and "" both throw ArgumentException; a string of blanks passes. The result is not
    /// nullable, so callers need no further null check.
    /// </summary>
    public static string NotEmpty(string? value, [CallerArgumentExpression(nameof(value))] string name = "") =>
        string.IsNullOrEmpty(value) ? throw new ArgumentException("빈 문자열일 수 없습니다.", name) : value;
}
