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
}
