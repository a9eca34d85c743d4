using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class FontTests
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

    private static FontMeasures Read(string name) =>
        FontMeasures.Read(Path.Combine(AppContext.BaseDirectory, "content/Fonts", name + FontMeasures.Ending));
}
