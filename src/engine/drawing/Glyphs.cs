namespace Engine;

/// <summary>A letter's picture.</summary>
/// <param name="Texture">Where it lies; none for letters without ink.</param>
/// <param name="Place">In reference units, from the pen's place on the baseline; y goes up.</param>
/// <param name="Area">Its part of the texture: 0 to 1, from the texture's upper left corner down.</param>
public readonly record struct Glyph(Texture? Texture, Rect Place, Rect Area);

/// <summary>
/// Pictures of letters, made at the window's real resolution. Where a letter stands is the text's own affair:
/// measures come from the fonts, so that text is laid out the same with and without a window.
/// </summary>
public static class Glyphs
{
    /// <summary>Changes when letters that were asked for earlier are void: the window has another size, or room ran out.</summary>
    public static int Version => Rendering.Graphics.GlyphVersion;

    /// <param name="font">The font's path, such as "Fonts/Play-Bold".</param>
    /// <param name="codePoint">The letter.</param>
    /// <param name="size">The font size in reference units.</param>
    public static Glyph Find(string font, int codePoint, float size) => Rendering.Graphics.FindGlyph(font, codePoint, size);
}
