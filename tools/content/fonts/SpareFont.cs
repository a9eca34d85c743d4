using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using SkiaSharp;

namespace Content.Fonts;

/// <summary>An installed font that can stand in for a missing one. Any with Korean letters will do: it has Latin ones too.</summary>
internal sealed record SpareFont(string File, int Weight, bool HasAccents)
{
    /// <summary>The tables "glyf" and "CFF ": the game can't draw from others.</summary>
    private static readonly uint[] Outlines = [0x676C7966, SingleFont.CompactOutlines];

    public static SpareFont[] Among(IEnumerable<string> files) => [.. files.Select(LookAt).OfType<SpareFont>()];

    public static string? Choose(SpareFont[] fonts, bool isBold)
    {
        // Bold is 700 in some families and 600 in others. Halfway, the first one wins, which goes with the first regular one.
        var weight = isBold ? 650 : 400;
        return fonts.MinBy(font => (!font.HasAccents, Math.Abs(font.Weight - weight)))?.File;
    }

    private static SpareFont? LookAt(string file)
    {
        if (Path.GetExtension(file).ToLowerInvariant() is not (".ttf" or ".otf" or ".ttc"))
            return null;
        using var typeface = SKTypeface.FromFile(file);
        // Of a variable font the game draws the first form alone, which may be as thin as a hair.
        if (typeface is null || typeface.FontWeight < 300 || !typeface.TryGetTableTags(out var tables) || !tables.Intersect(Outlines).Any())
            return null;
        using var font = new SKFont(typeface);
        return font.ContainsGlyph('한') ? new(file, typeface.FontWeight, font.ContainsGlyph('ã')) : null;
    }
}
