/*
 * Checks that numbers are written only with signs that the game's font has. One test restarts the
 * loop under a made-up culture and reads the result from Application.PlayerCulture; the other
 * sends all cultures of the machine through NumberTexts.MakeReadable.
 */
using System.Globalization;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class NumberTextTests : EngineTest
{
    private readonly CultureInfo _culture = Application.PlayerCulture;

    /// <summary>
    /// The culture is static and would leak into other tests, so the value read at construction is
    /// put back.
    /// </summary>
    public override void Dispose()
    {
        Application.PlayerCulture = _culture;
        base.Dispose();
    }

    [Theory]
    [InlineData("\u066C", "\u066B", "\u066A\u061C", "1,234.5 -8%")]
    [InlineData("\u202F", ",", "%", "1\u00A0234,5 -8%")]
    [InlineData("\u2019", ".", "%", "1\u2019234.5 -8%")]
    public void The_game_writes_the_players_signs_as_far_as_its_font_has_them(string group, string point, string percent, string expected)
    {
        // A culture made with new can be written to. It must be set before the loop starts again,
        // as start-up is what is tested here.
        Application.PlayerCulture = new("") { NumberFormat = { NumberGroupSeparator = group, NumberDecimalSeparator = point, PercentSymbol = percent } };
        Loop.Stop();
        Loop.Start(Platform, typeof(GameAssembly).Assembly);
        Assert.Equal(expected, string.Format(Application.PlayerCulture, "{0:#,0.0} {1:0%}", 1234.5, -0.08));
    }

    [Fact]
    public void No_culture_has_a_sign_that_vanishes_or_two_that_look_the_same() =>
        Assert.All(CultureInfo.GetCultures(CultureTypes.AllCultures), culture =>
        {
            culture = NumberTexts.MakeReadable(culture);
            Assert.All(string.Format(culture, "{0:#,0.0} {1:0%}", 1234.5, -0.08), letter => Assert.True(Font.Default.Has(letter), $"{(int)letter:X4}"));
            // With equal signs 1234.5 would read like "1,234,5".
            Assert.NotEqual(culture.NumberFormat.NumberGroupSeparator, culture.NumberFormat.NumberDecimalSeparator);
        });
}
