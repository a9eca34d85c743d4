using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>Letters drawn at the window's real resolution, kept side by side on a few textures.</summary>
internal sealed unsafe class GlyphAtlas(CardMemory memory, string folder)
{
    private const int PageSize = 1024;
    private const int MostPages = 6;

    // The boldest Korean font that systems bring along is thin beside the Latin one: its strokes grow by this share of the size.
    private const string ThinBold = "Fonts/NanumSquare-Bold";
    private const float Thickening = 0.034f;

    private readonly Dictionary<(string Font, int CodePoint, float Size), Glyph> _glyphs = [];
    private readonly Dictionary<string, FontFile?> _fonts = [];
    private readonly List<Engine.Texture> _pages = [];
    private float _scale = 1;
    private int _x;
    private int _y = PageSize;
    private int _rowHeight;

    public int Version { get; private set; }

    /// <summary>Real pixels for each reference pixel; another number makes all letters void.</summary>
    public float Scale
    {
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            Clear();
        }
    }

    public Glyph Find(string font, int codePoint, float size)
    {
        var key = (font, codePoint, size);
        if (!_glyphs.TryGetValue(key, out var glyph))
            _glyphs[key] = glyph = Make(font, codePoint, size);
        return glyph;
    }

    /// <summary>Begins anew when there are too many pages. Only between two frames: within one, texts stand on them already.</summary>
    public void TidyUp()
    {
        if (_pages.Count > MostPages)
            Clear();
    }

    private void Clear()
    {
        _glyphs.Clear();
        _pages.ForEach(page => page.Dispose());
        _pages.Clear();
        (_x, _y, _rowHeight) = (0, PageSize, 0);
        Version++;
    }

    private Glyph Make(string name, int codePoint, float size)
    {
        if (FontOf(name) is not { } font || !(size > 0))
            return default;

        // The rasteriser wants whole pixels from ascent to descent.
        var height = Math.Clamp((int)MathF.Round(size * _scale * font.LineHeight), 1, PageSize / 2);
        GlyphInfo* info;
        fixed (byte* data = font.Data)
            info = Raylib.LoadFontData(data, font.Data.Length, height, &codePoint, 1, FontType.Default);
        if (info is null)
            return default;

        var glyph = Place(*info, height * font.Ascent / font.LineHeight, name == ThinBold ? size * _scale * Thickening : 0);
        Raylib.UnloadFontData(info, 1);
        return glyph;
    }

    private Glyph Place(in GlyphInfo info, float baseline, float thickening)
    {
        var image = info.Image;
        if (image.Data is null || image.Width <= 0 || image.Height <= 0)
            return default;

        // A clear pixel all around keeps the edges smooth between whole pixels.
        var grown = (int)MathF.Ceiling(thickening);
        var (width, height) = (image.Width + 2 + grown, image.Height + 2 + grown);
        var (x, y) = Reserve(width, height);
        var page = _pages[^1];
        var pixels = new byte[width * height * 2];
        for (var row = 0; row < image.Height; row++)
        {
            for (var column = 0; column < image.Width; column++)
            {
                // Premultiplied white: brightness and opacity are one.
                var at = ((row + 1) * width + column + 1) * 2;
                pixels[at] = pixels[at + 1] = ((byte*)image.Data)[row * image.Width + column];
            }
        }
        Smear(pixels, step: 2, thickening);
        // Level strokes stand closer together.
        Smear(pixels, step: 2 * width, 0.6f * thickening);
        fixed (byte* first = pixels)
            Rlgl.UpdateTexture(memory.TextureOf(page), x, y, width, height, PixelFormat.UncompressedGrayAlpha, first);

        // The rasteriser cuts the baseline's place down to a whole pixel.
        var top = (int)baseline - info.OffsetY + 1;
        return new(page,
            new((info.OffsetX - 1) / _scale, (top - height) / _scale, width / _scale, height / _scale),
            new((float)x / PageSize, (float)y / PageSize, (float)width / PageSize, (float)height / PageSize));
    }

    /// <summary>Widens all strokes in one direction, also by parts of a pixel. The picture must have room there.</summary>
    private static void Smear(byte[] picture, int step, float pixels)
    {
        for (; pixels > 0; pixels--)
        {
            for (var at = picture.Length - 1; at >= step; at--)
                picture[at] += (byte)(MathF.Min(pixels, 1) * Math.Max(0, picture[at - step] - picture[at]));
        }
    }

    /// <summary>Letters fill the pages in rows.</summary>
    private (int X, int Y) Reserve(int width, int height)
    {
        if (_x + width > PageSize)
            (_x, _y, _rowHeight) = (0, _y + _rowHeight, 0);
        if (_y + height > PageSize)
        {
            _pages.Add(memory.AddLetterPage(PageSize));
            (_x, _y, _rowHeight) = (0, 0, 0);
        }

        var place = (_x, _y);
        _x += width;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }

    private FontFile? FontOf(string name)
    {
        if (_fonts.TryGetValue(name, out var font))
            return font;
        var path = Path.Combine(folder, name + ".ttf");
        if (File.Exists(path))
            font = FontFile.Read(path);
        else
            Log.Error($"The font '{name}' is missing; its text stays invisible. Build the content again.");
        _fonts.Add(name, font);
        return font;
    }

    /// <summary>What the rasteriser goes by; the measures for layout may come from another table of the font.</summary>
    /// <param name="Data">The whole file.</param>
    /// <param name="Ascent">From the baseline up, as a share of the font size.</param>
    /// <param name="LineHeight">From the lowest to the highest point, as a share of the font size.</param>
    private sealed record FontFile(byte[] Data, float Ascent, float LineHeight)
    {
        public static FontFile Read(string path)
        {
            var data = File.ReadAllBytes(path);
            var unitsPerSize = (float)BinaryPrimitives.ReadUInt16BigEndian(Table(data, "head"u8)[18..]);
            var lines = Table(data, "hhea"u8);
            var ascent = BinaryPrimitives.ReadInt16BigEndian(lines[4..]) / unitsPerSize;
            return new(data, ascent, ascent - BinaryPrimitives.ReadInt16BigEndian(lines[6..]) / unitsPerSize);
        }

        private static ReadOnlySpan<byte> Table(ReadOnlySpan<byte> data, ReadOnlySpan<byte> tag)
        {
            for (var i = 0; i < BinaryPrimitives.ReadUInt16BigEndian(data[4..]); i++)
            {
                var entry = data.Slice(12 + i * 16, 16);
                if (entry.StartsWith(tag))
                    return data[BinaryPrimitives.ReadInt32BigEndian(entry[8..])..];
            }
            throw new InvalidDataException($"A font lacks its table '{System.Text.Encoding.ASCII.GetString(tag)}'.");
        }
    }
}
