using System;
using System.IO;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class ContentFileTests : FolderTest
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

    private void AssertNamed<T>(Action<Stream> write, Func<string, T> read)
    {
        Write(write);
        File.WriteAllBytes(FilePath, File.ReadAllBytes(FilePath)[..^6]);
        Assert.Contains(FilePath, Assert.Throws<InvalidDataException>(() => read(FilePath)).Message);
    }

    private void Write(Action<Stream> write)
    {
        using var file = File.Create(FilePath);
        write(file);
    }
}
