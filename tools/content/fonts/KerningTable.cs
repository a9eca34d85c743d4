using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Linq;
using SkiaSharp;

namespace Content.Fonts;

/// <summary>
/// A font's table of pairs that stand closer or wider, in font units. It comes in two shapes, and the library
/// reads only the one that NanumSquare has; Play has the other.
/// </summary>
internal static class KerningTable
{
    private const uint Tag = 0x6B65726E;

    public static IEnumerable<(ushort Left, ushort Right, short Value)> Read(SKTypeface typeface)
    {
        if (!typeface.TryGetTableData(Tag, out var table))
            return [];

        var isOld = Number(table, 0) == 0;
        var (start, header) = isOld ? (4, 6) : (8, 8);
        var parts = new List<(ushort, ushort, short)>();
        for (int count = isOld ? Number(table, 2) : Number(table, 6), i = 0; i < count; i++)
        {
            var length = isOld ? Number(table, start + 2) : (int)BinaryPrimitives.ReadUInt32BigEndian(table.AsSpan(start));
            var format = isOld ? Number(table, start + 4) >> 8 : Number(table, start + 4) & 0xFF;
            var part = table[start..Math.Min(start + length, table.Length)];
            parts.AddRange(format == 0 ? Pairs(part, header) : format == 2 ? Classes(part, header) : []);
            start += length;
        }
        return parts;
    }

    /// <summary>A plain list of pairs.</summary>
    private static IEnumerable<(ushort, ushort, short)> Pairs(byte[] part, int header) =>
        from i in Enumerable.Range(0, Number(part, header))
        let at = header + 8 + 6 * i
        select (Number(part, at), Number(part, at + 2), (short)Number(part, at + 4));

    /// <summary>A matrix: each glyph names its row or column by an offset.</summary>
    private static IEnumerable<(ushort, ushort, short)> Classes(byte[] part, int header) =>
        from row in Offsets(part, Number(part, header + 2))
        where row.Offset >= Number(part, header + 6)
        from column in Offsets(part, Number(part, header + 4))
        let value = (short)Number(part, row.Offset + column.Offset)
        where value != 0
        select (row.Glyph, column.Glyph, value);

    private static IEnumerable<(ushort Glyph, int Offset)> Offsets(byte[] part, int at) =>
        from i in Enumerable.Range(0, Number(part, at + 2))
        select ((ushort)(Number(part, at) + i), (int)Number(part, at + 4 + 2 * i));

    private static ushort Number(byte[] table, int at) => BinaryPrimitives.ReadUInt16BigEndian(table.AsSpan(at));
}
