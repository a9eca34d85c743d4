/*
 * Checks how Text measures and breaks its value. Expected widths are not written as numbers but
 * measured with WidthOf on another Text, so the tests don't depend on the exact metrics of the
 * font. Write adds a wrapping text to the screen, while WidthOf measures one that wraps nothing
 * and is in no scene.
 */
using System.Linq;
using Engine;
using Xunit;

namespace Tests;

public class TextLayoutTests : InterfaceTest
{
    private static readonly TextStyle Style = new(20);

    private Text Write(string value, float width, TextStyle? style = null)
    {
        var text = new Text(value, style ?? Style) { Wraps = true };
        Add(new("Text", Place.Center(width, 100), text));
        return text;
    }

    private float WidthOf(string value, TextStyle? style = null) => new Text(value, style ?? Style).PreferredWidth;

    [Fact]
    public void Characters_and_strings_take_turns_in_one_text()
    {
        var text = Write("start", 500);
        Assert.Equal(WidthOf("start"), text.PreferredWidth);
        text.Show("12:05");
        Assert.Equal((WidthOf("12:05"), "12:05"), (text.PreferredWidth, text.Value));
        // The shorter value must leave nothing behind of the longer one shown before it.
        text.Show("7");
        Assert.Equal("7", text.Value);
        text.Value = "the end";
        Assert.Equal(WidthOf("the end"), text.PreferredWidth);
    }

    [Theory]
    [InlineData("one two three", "one two", "one two |three")]
    [InlineData("함선을 강화할 수 있습니다", "함선을 강화할", "함선을 강화할 |수 있습니다")]
    [InlineData("unbreakable", "unbrea", "unbrea|kable")]
    [InlineData("a unbreakable", "unbrea", "a |unbrea|kable")]
    [InlineData("one\ntwo", "one two", "one\n|two")]
    [InlineData("<color=#FF0000>one</color> <color=aqua>two</color> x", "one two", "<color=#FF0000>one</color> <color=aqua>two</color> |x")]
    [InlineData("a < b", "a < b", "a < b")]
    public void Lines_break_at_blanks_and_inside_words_only_where_they_must(string value, string widest, string expected)
    {
        // The width is exactly that of the widest line, so a line that just fits must not break,
        // and the blank at its end must not count.
        var text = Write(value, WidthOf(widest));

        // The length is added as a last start, so that pairs of neighbours cut the value into
        // lines. Blanks, tags and line breaks stay in the pieces.
        var starts = text.LinesOf(value).Select(line => line.First).Append(value.Length).ToArray();
        var lines = starts.Zip(starts.Skip(1), (from, to) => value[from..to]);
        Assert.Equal(expected, string.Join("|", lines));
        // A line of size 20 is 25 high, and there is one line fewer than there are starts.
        Assert.Equal(25 * (starts.Length - 1), text.PreferredHeight);
    }

    [Fact]
    public void Tags_take_no_room_and_Korean_letters_no_spacing()
    {
        var spaced = Style with { Spacing = 10 };

        Assert.Equal(WidthOf("Core 35"), WidthOf("<color=#00FFFF80>Core</color> 35"));
        // Four letters have three gaps of 10 between them.
        Assert.Equal(WidthOf("Core") + 30, WidthOf("Core", spaced), 2f);
        Assert.Equal(WidthOf("함선"), WidthOf("함선", spaced), 2f);
        // Digits are equally wide, so a changing number doesn't jitter.
        Assert.Equal(WidthOf("111"), WidthOf("888"), 2f);
        Assert.Equal(WidthOf("CORE"), WidthOf("core", Style with { IsCapitals = true }));
        Assert.True(WidthOf("Hull", Style with { IsBold = true }) > WidthOf("Hull"));
    }
}
