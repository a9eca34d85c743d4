using System;
using System.IO;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class ContentFileTests : EngineTest
{
    private string FilePath => Path.Combine(Folder, "file");

    [Fact]
    public void A_texture_reads_as_it_was_written()
    {
        var texture = new TextureFile(2, 1, [1, 2, 3, 4, 5, 6, 7, 8]) { Density = 0.5f, Pivot = Vector2.UnitY, Border = new(1, 2, 3, 4) };
        Write(texture.Write);

        var read = TextureFile.Read(FilePath);

        Assert.Equal(texture.Pixels, read.Pixels);
        Assert.Equal(texture, read with { Pixels = texture.Pixels });
    }

    [Fact]
    public void A_damaged_file_is_named()
    {
        var mesh = new MeshFile([Vector3.One], [Vector3.One], [1, 2, 3, 4]) { Nozzles = [new(Vector3.One, 5)], Parts = [new("gun", Vector3.UnitX, [0])] };
        var texture = new TextureFile(64, 64, new byte[64 * 64 * 4]);

        AssertNamed(mesh.Write, MeshFile.Read);
        AssertNamed(texture.Write, path => TextureFile.Read(path));
        AssertNamed(mesh.Write, SoundFile.Read);
    }

    [Fact]
    public void A_large_picture_that_is_damaged_shows_nothing_and_says_so()
    {
        WriteCutOff(new TextureFile(1000, 1000, new byte[4_000_000]).Write);
        Assert.Null(Sprite.Read("Torn", FilePath).Texture.ReadPixels());
        Assert.Contains(FilePath, Assert.Single(Entries).Text);
    }

    private void AssertNamed<T>(Action<Stream> write, Func<string, T> read)
    {
        WriteCutOff(write);
        Assert.Contains(FilePath, Assert.Throws<InvalidDataException>(() => read(FilePath)).Message);
    }

    private void WriteCutOff(Action<Stream> write)
    {
        Write(write);
        File.WriteAllBytes(FilePath, File.ReadAllBytes(FilePath)[..^6]);
    }

    private void Write(Action<Stream> write)
    {
        using var file = File.Create(FilePath);
        write(file);
    }
}
