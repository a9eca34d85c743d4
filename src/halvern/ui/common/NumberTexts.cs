using System;

namespace Halvern;

using Engine;

internal static class NumberTexts
{
    /// <summary>Digits grouped as the player is used to.</summary>
    public const string Grouped = "#,0";

    /// <summary>Writes a number without garbage. An interpolated string would box it until its code has been optimised.</summary>
    public static void ShowNumber<T>(this Text text, T number, string format = "0") where T : ISpanFormattable
    {
        Span<char> digits = stackalloc char[32];
        number.TryFormat(digits, out var length, format, Application.PlayerCulture);
        text.Show(digits[..length]);
    }
}
