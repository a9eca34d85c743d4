using System;
using System.Collections.Generic;
using System.Globalization;
using System.Numerics;
using Tarn;
using Tarn.ExtensionMethods;
using Xunit;

namespace Tests;

public sealed class UtilsTests
{
    [Theory]
    [InlineData("EncryptTables/Wave", "EncryptTables/", "", "Wave")]
    [InlineData("a/b/c", "a", "b", "c")]
    [InlineData("Sprites/Ship", "", "Sprites\\Ship")]
    [InlineData("/b", "a", "/b")]
    [InlineData("")]
    public void Joins_paths(string expected, params string[] parts)
    {
        Assert.Equal(expected, Utils.CombinePath(parts));
        if (parts.Length == 3)
            Assert.Equal(expected, Utils.CombinePath(parts[0], parts[1], parts[2]));
    }

    [Fact]
    public void Refuses_paths_that_no_file_can_have()
    {
        Assert.Throws<ArgumentNullException>("path2", () => Utils.CombinePath("a", null!));
        Assert.Throws<ArgumentException>(() => Utils.CombinePath("a", "b\0"));
    }

    [Fact]
    public void Reads_lists_whole_or_not_at_all()
    {
        Assert.True(Utils.TryParseIntArray(" 1, 2,,3 ", out var numbers));
        Assert.Equal([1, 2, 3], numbers);
        Assert.False(Utils.TryParseIntArray("1,x", out numbers));
        Assert.Null(numbers);
        Assert.False(Utils.TryParseIntArray(",,", out _));
        Assert.False(Utils.TryParseVector2("1,2,3", out _));
    }

    [Fact]
    public void Reads_numbers_alike_in_every_culture()
    {
        var culture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            Assert.True(Utils.TryParseVector2("1.5, -2", out var vector));
            Assert.Equal(new Vector2(1.5f, -2), vector);
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void Reads_and_writes_bytes_as_hex()
    {
        Assert.True(Utils.TryParseBytes("0aFF", out var bytes));
        Assert.Equal([0x0A, 0xFF], bytes);
        Assert.Equal("0AFF", Utils.StringifyBytes(bytes));
        Assert.Equal("", Utils.StringifyBytes(null));
        Assert.False(Utils.TryParseBytes("abc", out _));
        Assert.False(Utils.TryParseBytes("0g", out _));
        Assert.Throws<ArgumentException>("c", () => Utils.HexToByte('g'));
    }

    [Theory]
    [InlineData(190, -170)]
    [InlineData(-180, 180)]
    [InlineData(540, 180)]
    [InlineData(-190, 170)]
    [InlineData(360, 0)]
    public void Folds_angles(float degree, float expected) => Assert.Equal(expected, Utils.NormalizeAngle(degree));

    [Theory]
    [InlineData(4, 4, 4)]
    [InlineData(1000, 512, 1024)]
    [InlineData(65535, 32768, 65536)]
    public void Finds_the_powers_of_two_around_a_value(int value, int floor, int ceiling) =>
        Assert.Equal((floor, ceiling), (Utils.FloorClosestPowerOfTwo(value), Utils.CeilClosestPowerOfTwo(value)));

    [Fact]
    public void A_check_logs_only_what_failed()
    {
        var log = new List<object>();
        var failed = Utils.Failed(log.Add);

        Assert.False(failed(true, "fine"));
        Assert.True(failed(false, "broken"));
        Assert.Equal(["broken"], log);
    }

    [Fact]
    public void Formats_when_the_text_is_asked_for()
    {
        var german = new CultureInfo("de-DE");
        var parts = new List<int>();
        var message = "{0:0.0} of {1}".FormatWith(german, 1.5f, new Later(parts));
        parts.Add(7);

        Assert.Equal("1,5 of 1", message.ToString());
        Assert.Throws<FormatException>(() => "{1}".FormatWith("alone").ToString());
    }

    private sealed class Later(List<int> parts)
    {
        public override string ToString() => parts.Count.ToString();
    }
}
