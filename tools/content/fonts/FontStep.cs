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

    private static readonly string[] Folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts", "/System/Library/Fonts",
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
    ];

    public override IEnumerable<Job> Plan(string assets)
    {
        var installed = Folders.Where(Directory.Exists).SelectMany(folder => Files(folder, "")).ToLookup(Path.GetFileName);
        foreach (var (name, file) in Fonts)
        {
            var source = installed[file].FirstOrDefault() ?? Substitute(installed.SelectMany(files => files), file);
            yield return new($"Fonts/{name}.ttf", [source], target => target.Write(ReadFont(source)));
            yield return new($"Fonts/{name}{FontMeasures.Ending}", [source], target => Measure(source).Write(target));
        }
    }

    /// <summary>Any font with Korean letters will do; it has Latin ones too.</summary>
    private static string Substitute(IEnumerable<string> installed, string missing) =>
        installed.FirstOrDefault(HasKorean)
        ?? throw new BrokenSource($"the font {missing} is missing, and so is any other with Korean letters. Install the packages fonts-play and fonts-nanum.");

    /// <summary>The game can't read collections, as some systems have them: their first font comes alone.</summary>
    internal static byte[] ReadFont(string path)
    {
        var file = File.ReadAllBytes(path);
        return file.AsSpan().StartsWith("ttcf"u8) ? SingleFont.Write(path) : file;
    }

    private static bool HasKorean(string path)
    {
        if (Path.GetExtension(path).ToLowerInvariant() is not (".ttf" or ".otf" or ".ttc"))
            return false;
        using var typeface = SKTypeface.FromFile(path);
        if (typeface is null)
            return false;
        using var font = new SKFont(typeface);
        return font.ContainsGlyph('한');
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
