using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A line of laid-out text.</summary>
/// <param name="First">The index of its first character in the whole string, tags included.</param>
/// <param name="Height">In reference units.</param>
/// <param name="Width">Without blanks at its end.</param>
public readonly record struct TextLine(int First, float Height, float Width);

/// <summary>A letter in its place.</summary>
/// <param name="Code">The letter.</param>
/// <param name="Face">Which face of the font has it.</param>
/// <param name="X">Where the pen stands, from the start of its line.</param>
/// <param name="Line">The number of its line.</param>
/// <param name="Color">The colour that a tag gives it; none is the text's own.</param>
internal readonly record struct Letter(char Code, byte Face, float X, int Line, Color32? Color);

/// <summary>
/// Sets text: finds each letter's face and place and breaks lines, by the fonts' measures alone. Lines break at blanks,
/// in Korean too; only a word that is wider than the line breaks inside.
/// </summary>
internal sealed class TextLayout
{
    private readonly List<Letter> _letters = [];
    private readonly List<TextLine> _lines = [];
    private readonly Stack<Color32> _colors = new();

    private FontMeasures[] _faces = [];
    private TextStyle _style = null!;
    private float _lineHeight;

    // The line that is being filled.
    private int _lineFirst;
    private int _lineFirstLetter;
    private float _pen;
    private float _inkEnd;

    // The last chance to break it: behind a blank.
    private int _breakFirst;
    private int _breakLetter;
    private float _breakInkEnd;

    public List<Letter> Letters => _letters;

    public List<TextLine> Lines => _lines;

    /// <summary>The widest line.</summary>
    public float Width { get; private set; }

    public float Height => _lines.Count * _lineHeight;

    public void Set(ReadOnlySpan<char> text, TextStyle style, float width)
    {
        Begin(style);
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && ReadTag(text[i..], out var color) is var length and > 0)
            {
                Follow(color);
                i += length - 1;
            }
            else if (text[i] == '\n')
                EndLine(i + 1);
            else if (text[i] != '\r')
                Add(style.IsCapitals ? char.ToUpperInvariant(text[i]) : text[i], i, width);
        }
        EndLine(text.Length);
    }

    private void Begin(TextStyle style)
    {
        _letters.Clear();
        _lines.Clear();
        _colors.Clear();
        var faces = style.Font.FacesOf(style.IsBold);
        if (_faces.Length != faces.Length)
            _faces = new FontMeasures[faces.Length];
        for (var i = 0; i < faces.Length; i++)
            _faces[i] = Font.MeasuresOf(faces[i]);

        _style = style;
        _lineHeight = style.Size * style.LineHeight;
        Width = 0;
        BeginLine(0, 0);
    }

    private void Follow(Color32? color)
    {
        if (color is { } next)
            _colors.Push(next);
        else
            _colors.TryPop(out _);
    }

    private void BeginLine(int first, int firstLetter)
    {
        (_lineFirst, _lineFirstLetter) = (first, firstLetter);
        (_breakFirst, _breakLetter) = (-1, -1);
        (_pen, _inkEnd) = (0, 0);
    }

    private void EndLine(int next)
    {
        _lines.Add(new(_lineFirst, _lineHeight, _inkEnd));
        Width = MathF.Max(Width, _inkEnd);
        BeginLine(next, _letters.Count);
    }

    private void Add(char code, int index, float width)
    {
        var face = FaceOf(code);
        var size = _style.Size * Font.ScaleOf(code);
        if (_letters.Count > _lineFirstLetter && _letters[^1].Face == face)
            _pen += _faces[face].KerningOf(_letters[^1].Code, code) * size;

        var isBlank = code is ' ' or '\u3000';
        var advance = _faces[face].AdvanceOf(code) * size;
        // Widths that were measured before must hold the same text again.
        while (!isBlank && _pen + advance > width + 0.01f && _letters.Count > _lineFirstLetter)
            Break(index);

        _letters.Add(new(code, face, _pen, _lines.Count, _colors.TryPeek(out var color) ? color : null));
        _pen += advance;
        if (!isBlank)
            _inkEnd = _pen;
        _pen += Font.IsHangul(code) ? 0 : _style.Spacing;
        if (isBlank)
            (_breakFirst, _breakLetter, _breakInkEnd) = (index + 1, _letters.Count, _inkEnd);
    }

    /// <summary>Ends the line behind its last blank and takes the begun word along, or else ends it right here.</summary>
    private void Break(int index)
    {
        if (_breakFirst < 0)
        {
            EndLine(index);
            return;
        }

        var (first, letter, inkEnd, pen) = (_breakFirst, _breakLetter, _inkEnd, _pen);
        var start = letter < _letters.Count ? _letters[letter].X : pen;
        _inkEnd = _breakInkEnd;
        EndLine(first);
        (_lineFirstLetter, _pen, _inkEnd) = (letter, pen - start, MathF.Max(inkEnd - start, 0));
        for (var i = letter; i < _letters.Count; i++)
            _letters[i] = _letters[i] with { X = _letters[i].X - start, Line = _lines.Count };
    }

    private byte FaceOf(char code)
    {
        for (var i = 0; i < _faces.Length; i++)
        {
            if (_faces[i].Has(code))
                return (byte)i;
        }
        return 0;
    }

    /// <summary>The length of the tag at the start of a text; 0 when it is plain text.</summary>
    /// <param name="text">The text.</param>
    /// <param name="color">What the letters after it take; none goes back to the colour before.</param>
    public static int ReadTag(ReadOnlySpan<char> text, out Color32? color)
    {
        const string Open = "<color=";
        const string Close = "</color>";
        color = null;
        if (text.StartsWith(Close))
            return Close.Length;

        var end = text.IndexOf('>');
        if (!text.StartsWith(Open) || end < 0 || !TryReadColor(text[Open.Length..end], out var read))
            return 0;
        color = read;
        return end + 1;
    }

    private static bool TryReadColor(ReadOnlySpan<char> name, out Color32 color)
    {
        color = name switch
        {
            "aqua" => new(0, 255, 255, 255),
            "yellow" => new(255, 255, 0, 255),
            _ => default,
        };
        return color != default || Color32.TryRead(name, out color);
    }
}
