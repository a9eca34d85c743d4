using System;
using System.Collections.Generic;
using System.Linq;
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
