using System;
using System.Buffers.Binary;
using System.IO;
using System.Linq;
using SkiaSharp;

namespace Content.Fonts;

/// <summary>Writes a font into a file of its own, table by table.</summary>
internal static class SingleFont
{
    /// <summary>The table "CFF ".</summary>
    internal const uint CompactOutlines = 0x43464620;

    public static byte[] Write(string path)
    {
        using var typeface = SKTypeface.FromFile(path);
        var tags = typeface.GetTableTags();
        var font = new MemoryStream();

        // The outlines are of one kind or the other, which the first number tells. Checksums and search helps may be zero.
        Write(font, tags.Contains(CompactOutlines) ? 0x4F54544Fu : 0x00010000u, (uint)tags.Length << 16, 0);
        var start = 12 + 16 * tags.Length;
        foreach (var tag in tags)
        {
            var size = typeface.GetTableSize(tag);
            Write(font, tag, 0, (uint)start, (uint)size);
            start += size + 3 & ~3;
        }
        foreach (var tag in tags)
        {
            font.Write(typeface.GetTableData(tag));
            font.Write(new byte[-font.Length & 3]);
        }
        return font.ToArray();
    }

    private static void Write(Stream font, params ReadOnlySpan<uint> numbers)
    {
        Span<byte> bytes = stackalloc byte[4];
        foreach (var number in numbers)
        {
            BinaryPrimitives.WriteUInt32BigEndian(bytes, number);
            font.Write(bytes);
        }
    }
}
