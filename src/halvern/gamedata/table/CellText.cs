using System;
using System.Globalization;
using System.Linq;

namespace Halvern;

using Tarn;

/// <summary>Turns the texts of cells into values; a text that is none throws.</summary>
internal static class CellText
{
    private const NumberStyles Number = NumberStyles.Float | NumberStyles.AllowThousands;

    public static int ToInt32(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    public static float ToSingle(string text)
    {
        var value = float.Parse(text, Number, CultureInfo.InvariantCulture);
        return IsOverflow(value, text) ? throw new OverflowException() : value;
    }

    public static double ToDouble(string text)
    {
        var value = double.Parse(text, Number, CultureInfo.InvariantCulture);
        return IsOverflow(value, text) ? throw new OverflowException() : value;
    }

    public static float[] ToSingles(string text, int count)
    {
        var parts = text.Split(',');
        return parts.Length == count ? Array.ConvertAll(parts, ToSingle) : throw new FormatException();
    }

    public static string ToResourcePath(string text)
    {
        var path = Utils.CombinePath("", text);
        return path.StartsWith('/') || path.Split('/').Contains("..") || !Utils.IsValidPath(path)
            ? throw new FormatException()
            : path;
    }

    // Infinity may be written as a word, but a number must not turn into it.
    private static bool IsOverflow(double value, string text) =>
        double.IsPositiveInfinity(value) && text.AsSpan().ContainsAnyInRange('0', '9');
}
