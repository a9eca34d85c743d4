using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using SkiaSharp;

namespace Content.Fonts;

/// <summary>Copies of the installed fonts, each with its measures beside it.</summary>
public sealed class FontStep() : Step("fonts")
{
    /// <summary>The game's name for each font, and the installed file that holds it.</summary>
    private static readonly (string Name, string File)[] Fonts =
    [
        ("Play-Regular", "Play-Regular.ttf"),
        ("Play-Bold", "Play-Bold.ttf"),
        ("NanumSquare-Regular", "NanumSquareR.ttf"),
        ("NanumSquare-Bold", "NanumSquareB.ttf"),
    ];

    private static readonly string OwnData = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);

    private static readonly string[] Folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts", "/System/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        // What one user has installed alone, on Linux and on Windows.
        Path.Combine(OwnData, "fonts"), Path.Combine(OwnData, "Microsoft/Windows/Fonts"),
    ];

    public override IEnumerable<Job> Plan(string assets)
    {
        // Folders that only others may read are left out, and links may lead in a circle.
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, MaxRecursionDepth = 8, AttributesToSkip = 0 };
        var installed = Folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere).Order(StringComparer.Ordinal)).ToLookup(Path.GetFileName);
        var spares = new Lazy<SpareFont[]>(() => SpareFont.Among(installed.SelectMany(files => files)));
        foreach (var (name, file) in Fonts)
        {
            var source = installed[file].FirstOrDefault() ?? SpareFont.Choose(spares.Value, isBold: name.EndsWith("Bold"))
                ?? throw new BrokenSource($"the font {file} is missing, and so is any other with Korean letters and a fixed weight. Install Play and NanumSquare; Debian has them as fonts-play and fonts-nanum.");
            yield return new($"Fonts/{name}.ttf", [source], target => target.Write(ReadFont(source)));
            yield return new($"Fonts/{name}{FontMeasures.Ending}", [source], target => Measure(source).Write(target));
        }
    }

    /// <summary>The game can't read collections, as some systems have them: their first font comes alone.</summary>
    internal static byte[] ReadFont(string path)
    {
        var file = File.ReadAllBytes(path);
        return file.AsSpan().StartsWith("ttcf"u8) ? SingleFont.Write(path) : file;
    }

    internal static FontMeasures Measure(string path)
    {
        using var typeface = SKTypeface.FromFile(path);
        using var font = new SKFont(typeface, typeface.UnitsPerEm) { LinearMetrics = true, Hinting = SKFontHinting.None };
        var unit = 1f / typeface.UnitsPerEm;

        var glyphs = Enumerable.Range(0, char.MaxValue).Select(character => font.GetGlyph(character)).ToArray();
        var widths = font.GetGlyphWidths(glyphs);
        var advances = glyphs.Select((glyph, character) => glyph == 0 ? float.NaN : widths[character] * unit).ToArray();

        var characters = Enumerable.Range(0, glyphs.Length).Where(character => glyphs[character] != 0).ToLookup(character => glyphs[character], character => (char)character);
        // Digits keep their equal widths, or counting numbers would tremble.
        var kerning =
            from pair in KerningTable.Read(typeface)
            from left in characters[pair.Left]
            from right in characters[pair.Right]
            where !char.IsAsciiDigit(left) || !char.IsAsciiDigit(right)
            select (Pair: FontMeasures.Pair(left, right), Value: pair.Value * unit);

        return new(-font.Metrics.Ascent * unit, font.Metrics.Descent * unit, advances,
            kerning.ToDictionary(entry => entry.Pair, entry => entry.Value));
    }
}
