using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>
/// A string in a widget's rectangle. It may hold the tags <c>&lt;color=aqua&gt;</c>, <c>&lt;color=#RRGGBB&gt;</c> and
/// <c>&lt;/color&gt;</c>. Nothing is cut off when it is too long.
/// </summary>
public sealed class Text : Graphic, ISized
{
    private static readonly TextLayout Scratch = new();

    private readonly TextLayout _layout = new();
    private string? _value;

    // What it shows while it has no string.
    private char[] _characters = [];
    private int _length;

    private TextStyle _style;
    private Vector2 _align = Anchor.Center;
    private bool _wraps;
    private Color _outlineColor = Color.Black;
    private float _outlineWidth;

    // What the layout was made for; NaN when it must be made again.
    private float _layoutWidth = float.NaN;
    private float _preferredWidth = float.NaN;
    private int _glyphVersion;
    private float _firstBaseline;

    public Text(string value, TextStyle style) => (_value, _style) = (value, style);

    public Text(string value = "", float size = 24) : this(value, new TextStyle(size)) { }

    public string Value
    {
        get => _value ??= new(Characters);
        set
        {
            if (!Characters.SequenceEqual(value))
                ForgetLayout();
            _value = value ?? "";
        }
    }

    public TextStyle Style
    {
        get => _style;
        set => ChangeLayout(ref _style, value);
    }

    /// <summary>Where the text stands in the rectangle, a point of <see cref="Anchor"/>.</summary>
    public Vector2 Align
    {
        get => _align;
        set => Change(ref _align, value);
    }

    /// <summary>Whether lines end at the rectangle's edge.</summary>
    public bool Wraps
    {
        get => _wraps;
        set => ChangeLayout(ref _wraps, value);
    }

    public Color OutlineColor
    {
        get => _outlineColor;
        set => Change(ref _outlineColor, value);
    }

    /// <summary>0 is no outline.</summary>
    public float OutlineWidth
    {
        get => _outlineWidth;
        set => Change(ref _outlineWidth, value);
    }

    /// <summary>The width that holds the text without a line breaking.</summary>
    public float PreferredWidth
    {
        get
        {
            if (!float.IsNaN(_preferredWidth))
                return _preferredWidth;
            Scratch.Set(Characters, _style, float.PositiveInfinity);
            return _preferredWidth = Scratch.Width;
        }
    }

    /// <summary>The height of all lines at the present width.</summary>
    public float PreferredHeight
    {
        get
        {
            LayOut(Rectangle.Width);
            return _layout.Height;
        }
    }

    /// <summary>A text that wraps takes the width that it gets.</summary>
    public Vector2 PreferredSize => new(_wraps ? 0 : PreferredWidth, PreferredHeight);

    /// <summary>Where the next letter would stand: at the middle of its line, in the widget's own units.</summary>
    public Vector2 End
    {
        get
        {
            LayOut(Rectangle.Width);
            var (rect, line) = (Rectangle.Rect, _layout.Lines[^1]);
            return new(
                rect.X + (rect.Width - line.Width) * _align.X + line.Width,
                rect.Y + (rect.Height - _layout.Height) * _align.Y + line.Height / 2);
        }
    }

    private protected override bool IsOutdated => _glyphVersion != Glyphs.Version;

    private ReadOnlySpan<char> Characters => _value is null ? _characters.AsSpan(0, _length) : _value;

    /// <summary>Sets <see cref="Value"/> without making a string, for clocks and counters.</summary>
    public void Show(ReadOnlySpan<char> text)
    {
        if (Characters.SequenceEqual(text))
            return;
        if (_characters.Length < text.Length)
            _characters = new char[Math.Max(16, text.Length * 2)];
        text.CopyTo(_characters);
        (_value, _length) = (null, text.Length);
        ForgetLayout();
    }

    /// <summary>The lines that another string would have here, wrapped at the rectangle's edge.</summary>
    public IReadOnlyList<TextLine> LinesOf(string text)
    {
        var layout = new TextLayout();
        layout.Set(text, _style, Rectangle.Width);
        return layout.Lines;
    }

    private protected override void Build(QuadMesh mesh, Rect rect, Color32 color)
    {
        _glyphVersion = Glyphs.Version;
        LayOut(rect.Width);
        var ink = Font.MeasuresOf(_style.Font.FacesOf(_style.IsBold)[0]);
        _firstBaseline = rect.Max.Y - (rect.Height - _layout.Height) * (1 - _align.Y)
            - (_style.Size * _style.LineHeight + (ink.Ascent - ink.Descent) * _style.Size) / 2;
        if (_outlineWidth > 0)
        {
            var outline = (Color32)(_outlineColor * new Color(1, 1, 1, Alpha));
            for (var turn = 0; turn < 8; turn++)
                AddLetters(mesh, rect, outline, Maths.Direction(turn * 45) * _outlineWidth, isOutline: true);
        }
        AddLetters(mesh, rect, color, Vector2.Zero, isOutline: false);
    }

    private void AddLetters(QuadMesh mesh, Rect rect, Color32 color, Vector2 offset, bool isOutline)
    {
        var faces = _style.Font.FacesOf(_style.IsBold);
        foreach (var letter in _layout.Letters)
        {
            var glyph = Glyphs.Find(faces[letter.Face], letter.Code, _style.Size * Font.ScaleOf(letter.Code));
            if (glyph.Texture is null)
                continue;
            var start = rect.X + (rect.Width - _layout.Lines[letter.Line].Width) * _align.X;
            var pen = offset + new Vector2(start + letter.X, _firstBaseline - letter.Line * _style.Size * _style.LineHeight);
            AddLetter(mesh, glyph, pen, isOutline || letter.Color is null ? color : Tagged(letter.Color.Value, color));
        }
    }

    /// <summary>A tag's colour replaces the text's own, but fades with it.</summary>
    private static Color32 Tagged(Color32 tag, Color32 color) => tag with { A = (byte)(tag.A * color.A / 255) };

    private static void AddLetter(QuadMesh mesh, in Glyph glyph, Vector2 pen, Color32 color)
    {
        var (min, max) = (pen + glyph.Place.Min, pen + glyph.Place.Max);
        var (uvMin, uvMax) = (glyph.Area.Min, glyph.Area.Max);
        mesh.Add(
            glyph.Texture,
            new(new(min.X, max.Y, 0), uvMin, color),
            new(new(max, 0), new(uvMax.X, uvMin.Y), color),
            new(new(max.X, min.Y, 0), uvMax, color),
            new(new(min, 0), new(uvMin.X, uvMax.Y), color));
    }

    private void LayOut(float rectangleWidth)
    {
        var width = _wraps ? rectangleWidth : float.PositiveInfinity;
        if (width == _layoutWidth)
            return;
        _layout.Set(Characters, _style, width);
        _layoutWidth = width;
    }

    private void ChangeLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ForgetLayout();
    }

    private void ForgetLayout()
    {
        Rebuild();
        (_layoutWidth, _preferredWidth) = (float.NaN, float.NaN);
        LayoutChanges.Mark(SceneObject?.Parent);
    }
}
