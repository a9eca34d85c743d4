using System;
using System.IO;
using System.Numerics;
using Content;
using Content.Images;
using Xunit;

namespace Tests.Content;

public sealed class ImageTests : FolderTest
{
    private string FilePath => Path.Combine(Folder, "file");

    [Fact]
    public void A_picture_becomes_premultiplied_texels_with_a_clear_edge()
    {
        var texture = Read("""
            <svg xmlns="http://www.w3.org/2000/svg" width="4" height="3" data-border="1 0" data-pivot="0.5 0">
              <path d="M-9-9h99v99h-99z" fill="#f00" fill-opacity=".5"/>
            </svg>
            """).Draw();

        Assert.Equal((10, 8, 2, 1), (texture.Width, texture.Height, texture.Density, texture.Margin));
        Assert.Equal(new Vector2(4, 3), texture.Size);
        Assert.Equal(new Vector4(1, 0, 1, 0), texture.Border);
        Assert.Equal(new Vector2(0.5f, 0), texture.Pivot);
        Assert.Equal(0, texture.Pixels[3]);
        var inner = texture.Pixels.AsSpan(4 * (texture.Width + 1), 4);
        Assert.InRange(inner[0], 127, 128);
        Assert.Equal(inner[0], inner[3]);
    }

    [Theory]
    [InlineData("<text>Hi</text>", "<text>")]
    [InlineData("<path d=\"M0 0q\"/>", "the path 'M0 0q'")]
    [InlineData("<path d=\"M0 0h9\" fill=\"url(#sky)\"/>", "'sky'")]
    [InlineData("<use href=\"#sky\"/>", "'#sky'")]
    [InlineData("<path d=\"M0 0h9\" fill=\"#12\"/>", "'#12' is no colour")]
    [InlineData("<path d=\"M0 0h9\">", "end tag")]
    public void A_broken_picture_names_file_line_and_reason(string element, string reason)
    {
        var error = Assert.Throws<BrokenSource>(() => Read($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"4\" height=\"3\">\n{element}</svg>"));

        Assert.StartsWith($"{FilePath}(2): error : ", error.Message);
        Assert.Contains(reason, error.Message);
    }

    private SvgPicture Read(string text)
    {
        File.WriteAllText(FilePath, text);
        return SvgPicture.Read(FilePath);
    }
}
