using System;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A straight (not premultiplied) colour of four floats, 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Hex(string text) => Color32.TryRead(text, out var color)
        ? color
        : throw new ArgumentException($"'{text}' is no colour; write #RRGGBB or #RRGGBBAA.", nameof(text));

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float share) =>
        FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), Maths.Clamp01(share)));

    public static Color operator *(Color a, Color b) => FromVector(a.ToVector() * b.ToVector());

    public static Color operator *(Color a, float factor) => FromVector(a.ToVector() * factor);

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color FromVector(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}

/// <summary>Whatever has one colour over all: graphics, sprites, materials.</summary>
public interface IColored
{
    Color Color { get; set; }
}

/// <summary>A straight colour of four bytes, as vertices carry it.</summary>
public record struct Color32(byte R, byte G, byte B, byte A)
{
    // Every corner of a tinted shape goes both ways, so all four channels are worked on at once.
    public static implicit operator Color(Color32 c)
    {
        var bytes = Vector128.CreateScalarUnsafe(Unsafe.BitCast<Color32, uint>(c)).AsByte();
        return Color.FromVector(Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(bytes)).AsInt32()).AsVector4() / 255);
    }

    public static implicit operator Color32(Color c)
    {
        var shares = Vector4.ClampNative(c.ToVector(), Vector4.Zero, Vector4.One);
        var numbers = Vector128.ConvertToInt32Native((shares * 255 + new Vector4(0.5f)).AsVector128());
        var words = Vector128.Narrow(numbers, numbers);
        return Unsafe.BitCast<uint, Color32>(Vector128.Narrow(words, words).AsUInt32().ToScalar());
    }

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryRead(ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;

        if (text.Length == 7)
            value = value << 8 | 0xFF;
        color = new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }
}
