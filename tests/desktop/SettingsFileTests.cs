/*
 * Checks that SettingsFile brings values back through the disk: they are read by a new instance on
 * the same path, so nothing kept in memory can help.
 */
using System.IO;
using Desktop;
using Xunit;

namespace Tests;

public sealed class SettingsFileTests : FolderTest
{
    private string FilePath => Path.Combine(Folder, "deeper", "settings.txt");

    [Theory]
    [InlineData("plain")]
    [InlineData("")]
    [InlineData("두 줄\r\nand a\ttab, 100%09")]
    public void A_value_outlives_the_program(string value)
    {
        new SettingsFile(FilePath).Write("a key", value);
        Assert.Equal(value, new SettingsFile(FilePath).Read("a key"));
    }

    [Fact]
    public void A_file_cut_short_keeps_its_whole_lines()
    {
        var settings = new SettingsFile(FilePath);
        settings.Write("uuid", "1234");
        settings.Write("volume", "0.5");
        // Three characters are less than the last entry, so only the volume line loses its end. It
        // must then read as null, not as half a value.
        File.WriteAllText(FilePath, File.ReadAllText(FilePath)[..^3]);

        var again = new SettingsFile(FilePath);
        Assert.Equal(("1234", null), (again.Read("uuid"), again.Read("volume")));
        again.Write("volume", "1");
        Assert.Equal("1234", new SettingsFile(FilePath).Read("uuid"));
    }
}
