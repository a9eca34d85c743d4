/*
 * Offers a check that hands a valid number back, so it fits inside an expression, and throws for
 * one below zero.
 */
using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvern;

/// <summary>Checks on what callers hand over.</summary>
internal static class Argument
{
    public static TNumber NotNegative<TNumber>(TNumber value, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value < TNumber.Zero ? throw new ArgumentOutOfRangeException(name, value, "0보다 작을 수 없습니다.") : value;
}
