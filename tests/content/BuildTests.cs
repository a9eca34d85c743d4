using System.Collections.Generic;
using System.IO;
using System.Linq;
using Content;
using Xunit;

namespace Tests.Content;

public sealed class BuildTests : FolderTest
{
    private readonly List<string> _reports = [];

    [Fact]
    public void Only_what_changed_is_made_again_and_what_lost_its_source_goes()
    {
        var copies = new Copies();
        Write("a", "1");
        Write("b", "1");
        Write("c", "1");
        Assert.True(Run(copies));
        Assert.Equal(3, copies.Made);

        Write("a", "2");
        File.Delete(Path.Combine(Folder, "assets/copies/b.txt"));
        Assert.True(Run(copies));
        Assert.True(Run(copies));

        Assert.Equal(4, copies.Made);
        Assert.Equal("2", File.ReadAllText(Path.Combine(Folder, "content/a.copy")));
        Assert.False(File.Exists(Path.Combine(Folder, "content/b.copy")));
    }

    [Theory]
    [InlineData("a.copy", "")]
    [InlineData("a.copy", "?")]
    [InlineData("built.txt", "821AD5EB2DF38337")]
    [InlineData("built.txt", "821AD5EB2DF383377B6BD0315132CE0D\t")]
    public void What_was_cut_off_or_spoilt_later_is_made_again(string name, string left)
    {
        var copies = new Copies();
        Write("a", "1");
        Assert.True(Run(copies));

        var file = Path.Combine(Folder, "content", name);
        File.WriteAllText(file, left);
        File.SetLastWriteTimeUtc(file, File.GetLastWriteTimeUtc(file).AddSeconds(1));
        Assert.True(Run(copies));
        Assert.Equal((2, "1"), (copies.Made, File.ReadAllText(Path.Combine(Folder, "content/a.copy"))));
    }

    [Fact]
    public void A_broken_source_fails_the_build_until_it_is_mended()
    {
        var copies = new Copies();
        Write("a", "broken");
        Write("b", "1");

        Assert.False(Run(copies));
        Assert.False(Run(copies));
        Assert.All(_reports, report => Assert.EndsWith("a.txt(1): error : too long", report));
        Assert.Equal((2, "1"), (_reports.Count, File.ReadAllText(Path.Combine(Folder, "content/b.copy"))));

        Write("a", "1");
        Assert.True(Run(copies));
        Assert.Equal(2, copies.Made);
    }

    private bool Run(Step step) => new Build(Path.Combine(Folder, "assets"), Path.Combine(Folder, "content")) { Report = _reports.Add }.Run(step);

    private void Write(string name, string text)
    {
        var path = Path.Combine(Folder, "assets/copies", name + ".txt");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var before = File.GetLastWriteTimeUtc(path);
        File.WriteAllText(path, text);
        File.SetLastWriteTimeUtc(path, before.AddSeconds(1));
    }

    private sealed class Copies() : Step("copies")
    {
        public int Made { get; private set; }

        public override IEnumerable<Job> Plan(string assets) =>
            Files(Path.Combine(assets, Name), ".txt").Select(source => new Job(Place(Path.Combine(assets, Name), source, ".copy"), [source], target =>
            {
                var text = File.ReadAllBytes(source);
                if (text.Length > 1)
                    throw new BrokenSource(source, 1, "too long");
                target.Write(text);
                lock (this)
                    Made++;
            }));
    }
}
