using System.Collections.Generic;
using System.IO;
using System.Text;
using Content;
using Content.Tables;
using Ferro.Util;
using Xunit;

namespace Tests.Content;

public sealed class TableTests : FolderTest
{
    private readonly List<string> _reports = [];

    private string Target => Path.Combine(Folder, "content");

    public TableTests() => Directory.CreateDirectory(Path.Combine(Folder, "assets/tables"));

    [Fact]
    public void Tables_are_enciphered_under_a_key_that_later_builds_keep()
    {
        Write("Id\tName\n1\t이름\n");
        Assert.True(Build());
        var key = Read("Key");
        Assert.True(Build());

        Assert.Equal(64, key.Length);
        Assert.Equal(key, Read("Key"));
        Assert.Equal("Id\tName\n1\t이름\n", Decipher());

        File.Delete(PathOf("Key"));
        Assert.True(Build());
        Assert.NotEqual(key, Read("Key"));
        Assert.Equal("Id\tName\n1\t이름\n", Decipher());
    }

    [Theory]
    [InlineData("\uFEFFId\tName\n1\ta")]
    [InlineData("Id\tid\n1\ta")]
    [InlineData("Id\tName\n1\n")]
    [InlineData("Id\tName\n1\t\"a\n")]
    public void A_table_that_could_not_be_loaded_fails_the_build(string text)
    {
        Write(text);
        Assert.False(Build());
        Assert.Matches(@"Cargo\.tsv\(\d\): error : [ -~]+$", Assert.Single(_reports));
    }

    private bool Build() => new Build(Path.Combine(Folder, "assets"), Target) { Report = _reports.Add }.Run(new TableStep(Target));

    private void Write(string text) => File.WriteAllText(Path.Combine(Folder, "assets/tables/Cargo.tsv"), text, new UTF8Encoding(false));

    private string Decipher() => new Aes256(Read("Key")).DecryptStringFromFile(PathOf("Cargo"));

    private string Read(string name) => File.ReadAllText(PathOf(name));

    private string PathOf(string name) => Path.Combine(Target, "EncryptTables", name + ".bytes");
}
