using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>A family of letters in two weights. A letter that the first face lacks comes from the next one.</summary>
/// <param name="regular">The paths of the faces, such as "Fonts/Play-Regular".</param>
/// <param name="bold">The same faces, bold.</param>
public sealed class Font(string[] regular, string[] bold)
{
    public static readonly Font Default = new(
        ["Fonts/Play-Regular", "Fonts/NanumSquare-Regular"],
        ["Fonts/Play-Bold", "Fonts/NanumSquare-Bold"]);

    // Korean letters fill their squares: a little smaller they sit well beside Latin ones.
    private const float HangulScale = 0.94f;

    // Text stays readable in tests and tools that have no built content.
    private static readonly FontMeasures Missing = new(0.95f, 0.25f, [.. Enumerable.Repeat(0.55f, char.MaxValue)], new Dictionary<int, float>());

    static Font() => Resources.AddKind(FontMeasures.Ending, static (_, file) => FontMeasures.Read(file));

    /// <summary>Whether it can show a letter: one that no face has vanishes.</summary>
    public bool Has(char letter) => Array.Exists(regular, face => MeasuresOf(face).Has(letter));

    internal string[] FacesOf(bool isBold) => isBold ? bold : regular;

    internal static FontMeasures MeasuresOf(string face) => Resources.Load<FontMeasures>(face) ?? Missing;

    internal static float ScaleOf(char letter) => IsHangul(letter) ? HangulScale : 1;

    internal static bool IsHangul(char letter) => letter is >= '\uAC00' and <= '\uD7A3' or >= '\u1100' and <= '\u11FF' or >= '\u3130' and <= '\u318F';
}

/// <summary>How text is set. Styles that are used often stand together in one place and are shared.</summary>
public sealed record TextStyle(float Size)
{
    public Font Font { get; init; } = Font.Default;

    public bool IsBold { get; init; }

    /// <summary>Room added after each letter; Korean ones take none.</summary>
    public float Spacing { get; init; }

    /// <summary>Whether it shows capitals, however the text is written.</summary>
    public bool IsCapitals { get; init; }

    /// <summary>From one baseline to the next, as a multiple of the size.</summary>
    public float LineHeight { get; init; } = 1.25f;
}
