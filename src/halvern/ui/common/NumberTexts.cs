using System;
using System.Globalization;
using System.Linq;

namespace Halvern;

using Engine;

internal static class NumberTexts
{
    /// <summary>Digits grouped as the player is used to.</summary>
    public const string Grouped = "#,0";

    /// <summary>For values that a level may raise by less than 1.</summary>
    public const string Fine = "0.#";

    /// <summary>Writes a number without garbage. An interpolated string would box it until its code has been optimised.</summary>
    public static void ShowNumber<T>(this Text text, T number, string format = "0") where T : ISpanFormattable
    {
        Span<char> digits = stackalloc char[32];
        number.TryFormat(digits, out var length, format, Application.PlayerCulture);
        text.Show(digits[..length]);
    }

    [ApplicationLoad]
    private static void MakePlayerCultureReadable() => Application.PlayerCulture = MakeReadable(Application.PlayerCulture);

    /// <summary>Gives numbers plain signs in place of those that the font lacks, such as an Arabic percent sign.</summary>
    internal static CultureInfo MakeReadable(CultureInfo culture)
    {
        culture = (CultureInfo)culture.Clone();
        var (signs, plain) = (culture.NumberFormat, NumberFormatInfo.InvariantInfo);
        signs.NumberGroupSeparator = Choose(signs.NumberGroupSeparator, plain.NumberGroupSeparator);
        signs.NumberDecimalSeparator = Choose(signs.NumberDecimalSeparator, plain.NumberDecimalSeparator);
        signs.PercentSymbol = Choose(signs.PercentSymbol, plain.PercentSymbol);
        signs.NegativeSign = Choose(signs.NegativeSign, plain.NegativeSign);
        return culture;
    }

    /// <summary>A blank becomes the usual one, at which no line breaks: a comma may already stand before the decimals.</summary>
    private static string Choose(string sign, string plain) =>
        sign.All(Font.Default.Has) ? sign : sign.All(char.IsWhiteSpace) ? "\u00A0" : plain;
}
