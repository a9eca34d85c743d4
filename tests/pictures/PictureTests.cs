/*
 * Draws the marked pictures and checks three rules of the graphics themselves. The theory passes
 * each chosen picture to Studio.Take, while the facts borrow the graphics through Studio.Lend,
 * which runs them on the studio's thread and throws a failed assertion again on the test's own.
 * Two of the facts judge by the lowest pixel row of a small target.
 */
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

    /// <summary>
    /// Matches any part of a name, whatever its case: "screen/options" selects both "Options" and
    /// "Options off", each in two languages.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string>> Names =>
        Picture.All.Where(picture => picture.Name.Contains(Wanted, StringComparison.OrdinalIgnoreCase)).Select(picture => new TheoryDataRow<string>(picture.Name));

    /// <summary>
    /// Looks the picture up again by name, so two pictures of one name would make Single throw.
    /// Without a folder only a tiny draft is drawn and no file written.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Every_picture_shows_something(string name) =>
        Assert.True(Studio.Take(Picture.All.Single(picture => picture.Name == name), Folder), "The picture is empty.");

    [Fact]
    public void Each_thing_in_a_mixed_batch_shows_its_own_texture() => Studio.Lend(static graphics =>
    {
        Color32[] colors = [.. Enumerable.Range(1, DrawBatch.Slots).Select(i => new Color32((byte)(30 * i), 0, 0, 255))];
        var list = new DrawList();
        list.BeginView(new(Matrix4x4.CreateOrthographicOffCenter(0, colors.Length, 0, 1, -1, 1)));
        foreach (var (x, color) in colors.Index())
            list.AddQuads(Material.Default, Texture.Of(1, 1, [color]), [At(x, 0), At(x, 1), At(x + 1, 1), At(x + 1, 0)]);
        Assert.Equal(1, list.Batches.Length);

        // Two pixels are expected of each colour, which fills the row of 16 when there are 8
        // slots.
        Assert.Equal(colors.SelectMany(color => new[] { color, color }), LowestRow(graphics, list));

        static Vertex At(int x, int y) => new(new(x, y, 0), default, Color.White);
    });

    [Fact]
    public void A_smooth_model_fades_where_it_half_covers_a_pixel_and_hides_what_is_behind() => Studio.Lend(static graphics =>
    {
        var list = new DrawList();
        list.BeginView(new(Matrix4x4.CreateOrthographicOffCenter(0, 16, 0, 9, -1, 1)) { Background = Color.Black });
        // One unit is one pixel here, so the left edge at 4.5 covers half of pixel 4. The green
        // quad lies farther back but is added later, and still must not paint over the lamp.
        var model = RedLamp(new(4.5f, 0), new(12.5f, 4));
        list.AddModel(new(model, Matrix4x4.Identity, Color.White, Glow: 1, Flash: 0, Haze: default, Stroke: default));
        list.AddQuads(Material.Default, null, [Behind(8, 0), Behind(8, 9), Behind(16, 9), Behind(16, 0)]);
        graphics.HasSmoothEdges = true;

        var signs = LowestRow(graphics, list).Select(pixel => (pixel.R, pixel.G) switch { (0, 0) => '.', (100, 0) => '+', (200, 0) => '#', (0, 200) => '-', _ => '?' });
        // Pixel 4 is half of 200 red over black, hence 100 and a plus. Pixels 8 to 11 stay red
        // although the green begins at 8.
        Assert.Equal("....+#######----", string.Concat(signs));

        static Vertex Behind(int x, int y) => new(new(x, y, -0.5f), default, new(0, 200, 0, 255));
    });

    [Fact]
    public void Letters_stay_until_the_frame_that_asked_for_them_is_drawn() => Studio.Lend(static graphics =>
    {
        graphics.Output = new(0, 640, 360);
        var version = graphics.GlyphVersion;
        // Asks for 100 large glyphs without drawing in between. The version has to hold until Draw
        // ends the frame, even with an empty list.
        for (var size = 1000; size < 1100; size++)
            graphics.FindGlyph("Fonts/Play-Bold", 'W', size);
        Assert.Equal(version, graphics.GlyphVersion);

        graphics.Draw(new());
        Assert.NotEqual(version, graphics.GlyphVersion);
    });

    /// <summary>Draws on 16 x 9 pixels.</summary>
    private static unsafe Color32[] LowestRow(Graphics graphics, DrawList list)
    {
        using var film = new PixelTarget(16, 9);
        graphics.Output = new(film.Framebuffer, film.Width, film.Height);
        graphics.Draw(list);
        var row = Raylib_cs.Rlgl.ReadScreenPixels(film.Width, 1);
        // Copies the pixels into a managed array, because the native memory behind the row is
        // freed next.
        Color32[] pixels = [.. new Span<Color32>(row, film.Width)];
        Raylib_cs.Raylib.MemFree(row);
        return pixels;
    }

    /// <summary>A flat rectangle that gives its own light.</summary>
    private static Model RedLamp(Vector2 low, Vector2 high)
    {
        // Two triangles that share the diagonal from low to high, both wound the same way, with no
        // index list.
        Vector3[] corners = [new(low, 0), new(low.X, high.Y, 0), new(high, 0), new(high, 0), new(high.X, low.Y, 0), new(low, 0)];
        return new(new MeshFile(corners, [.. corners.Select(_ => Vector3.UnitZ)], [.. corners.SelectMany(_ => new byte[] { 200, 0, 0, 255 })]));
    }
}
