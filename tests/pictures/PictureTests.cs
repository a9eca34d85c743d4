using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Desktop.Drawing;
using Engine;
using Xunit;

namespace Tests.Pictures;

[Trait("Needs", "Window")]
public sealed class PictureTests
{
    // Set by ./test pictures.
    private static readonly string? Folder = Environment.GetEnvironmentVariable("NIMBREL_PICTURES");
    private static readonly string Wanted = Environment.GetEnvironmentVariable("NIMBREL_PICTURE") ?? "";

    public static IEnumerable<TheoryDataRow<string>> Names =>
        Picture.All.Where(picture => picture.Name.Contains(Wanted, StringComparison.OrdinalIgnoreCase)).Select(picture => new TheoryDataRow<string>(picture.Name));

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_picture_shows_something(string name) =>
        Assert.True(Studio.Take(Picture.All.Single(picture => picture.Name == name), Folder), "The picture is empty.");

    [Fact]
    public unsafe void Each_thing_in_a_mixed_batch_shows_its_own_texture() => Studio.Lend(static graphics =>
    {
        Color32[] colors = [.. Enumerable.Range(1, DrawBatch.Slots).Select(i => new Color32((byte)(30 * i), 0, 0, 255))];
        var list = new DrawList();
        list.BeginView(new(Matrix4x4.CreateOrthographicOffCenter(0, colors.Length, 0, 1, -1, 1)));
        foreach (var (x, color) in colors.Index())
            list.AddQuads(Material.Default, Texture.Of(1, 1, [color]), [At(x, 0), At(x, 1), At(x + 1, 1), At(x + 1, 0)]);
        Assert.Equal(1, list.Batches.Length);

        using var film = new PixelTarget(16, 9);
        graphics.Output = new(film.Framebuffer, film.Width, film.Height);
        graphics.Draw(list);
        var row = (Color32*)Raylib_cs.Rlgl.ReadScreenPixels(film.Width, 1);
        Assert.Equal(colors.SelectMany(color => new[] { color, color }), new Span<Color32>(row, film.Width).ToArray());
        Raylib_cs.Raylib.MemFree(row);

        static Vertex At(int x, int y) => new(new(x, y, 0), default, Color.White);
    });

    [Fact]
    public void Letters_stay_until_the_frame_that_asked_for_them_is_drawn() => Studio.Lend(static graphics =>
    {
        graphics.Output = new(0, 640, 360);
        var version = graphics.GlyphVersion;
        for (var size = 1000; size < 1100; size++)
            graphics.FindGlyph("Fonts/Play-Bold", 'W', size);
        Assert.Equal(version, graphics.GlyphVersion);

        graphics.Draw(new());
        Assert.NotEqual(version, graphics.GlyphVersion);
    });
}
