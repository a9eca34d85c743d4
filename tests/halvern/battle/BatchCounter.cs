using System;
using Engine;

namespace Tests;

/// <summary>Draws nothing, and remembers the most batches that a frame had.</summary>
public sealed class BatchCounter : IGraphics
{
    private readonly HeadlessGraphics _plain = new();

    public int Most { get; private set; }

    public bool IsWatched { get; set; }

    public int GlyphVersion => 0;

    public Glyph FindGlyph(string font, int codePoint, float size) => _plain.FindGlyph(font, codePoint, size);

    public void Forget(int key)
    {
    }

    public void Draw(DrawList frame) => Most = Math.Max(Most, frame.Batches.Length);
}
