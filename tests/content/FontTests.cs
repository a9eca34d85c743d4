using System;
using System.Buffers.Binary;
using System.IO;
using System.Linq;
using Content.Fonts;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class FontTests : FolderTest
{
    [Fact]
    public void Fonts_come_with_their_measures()
    {
        var latin = Read("Play-Bold");
        var korean = Read("NanumSquare-Bold");

        Assert.InRange(latin.Ascent + latin.Descent, 1, 1.5f);
        Assert.True(latin.Has('é') && !latin.Has('함') && korean.Has('함'));
        Assert.Single("0123456789".Select(latin.AdvanceOf).Distinct());
        Assert.True(latin.KerningOf('A', 'V') < 0);
        Assert.True(korean.KerningOf('A', 'V') < 0);
    }

    [Fact]
    public void A_font_from_a_collection_stands_alone()
    {
        var alone = File.ReadAllBytes(PathOf("Play-Bold"));
        byte[] collection = [.. "ttcf"u8, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 16, .. alone];
        for (var i = 0; i < alone[5]; i++)
        {
            // Tables are found from the start of the whole file.
            var offset = collection.AsSpan(16 + 12 + 16 * i + 8);
            BinaryPrimitives.WriteInt32BigEndian(offset, BinaryPrimitives.ReadInt32BigEndian(offset) + 16);
        }

        var path = Path.Combine(Folder, "font.ttf");
        File.WriteAllBytes(path, collection);
        var unpacked = FontStep.ReadFont(path);
        Assert.Equal(alone[..6], unpacked[..6]);
        File.WriteAllBytes(path, unpacked);
        Assert.Equal(Read("Play-Bold").Advances, FontStep.Measure(path).Advances);
    }

    [Fact]
    public void A_missing_font_is_replaced_by_a_readable_one_of_its_weight()
    {
        var (latin, regular, bold) = (PathOf("Play-Regular"), PathOf("NanumSquare-Regular"), PathOf("NanumSquare-Bold"));
        var thin = File.ReadAllBytes(regular);
        var weight = BinaryPrimitives.ReadInt32BigEndian(thin.AsSpan(thin.AsSpan().IndexOf("OS/2"u8) + 8)) + 4;
        BinaryPrimitives.WriteUInt16BigEndian(thin.AsSpan(weight), 100);
        var hair = Path.Combine(Folder, "hair.ttf");
        File.WriteAllBytes(hair, thin);

        var spares = SpareFont.Among([latin, hair, bold, regular]);
        Assert.Equal([regular, bold], [SpareFont.Choose(spares, isBold: false), SpareFont.Choose(spares, isBold: true)]);
        Assert.Empty(SpareFont.Among([latin, hair]));
    }

    private static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "content/Fonts", name + ".ttf");

    private static FontMeasures Read(string name) => FontMeasures.Read(Path.ChangeExtension(PathOf(name), FontMeasures.Ending));
}
