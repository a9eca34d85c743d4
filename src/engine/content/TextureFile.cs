using System;
using System.IO;
using System.IO.Compression;
using System.Numerics;

namespace Engine;

/// <summary>A picture as the graphics card takes it: premultiplied RGBA, top row first.</summary>
/// <remarks>Sizes that code reads are in reference pixels; only <see cref="Width"/> and <see cref="Height"/> count texels.</remarks>
public sealed record TextureFile(int Width, int Height, byte[] Pixels)
{
    public const string Ending = ".texture";
    private const string Mark = "TEX3";

    /// <summary>Texels for each reference pixel.</summary>
    public float Density { get; init; } = 1;

    /// <summary>Clear texels around the picture, which keep its edge smooth; 0 for pictures that repeat.</summary>
    public int Margin { get; init; }

    /// <summary>From 0 to 1, from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>What a nine-slice never stretches: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    public Vector2 Size => new Vector2(Width - 2 * Margin, Height - 2 * Margin) / Density;

    /// <param name="path">The file.</param>
    /// <param name="mostBytes">A picture that has more comes without its pixels.</param>
    public static TextureFile Read(string path, int mostBytes = int.MaxValue) => ContentFile.Read(path, Mark, reader =>
    {
        var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
        var bytes = 4 * width * height;
        return new TextureFile(width, height, bytes <= mostBytes ? GC.AllocateUninitializedArray<byte>(bytes) : [])
        {
            Density = reader.ReadSingle(),
            Margin = reader.ReadInt32(),
            Pivot = new(reader.ReadSingle(), reader.ReadSingle()),
            Border = new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()),
        }.Unpack(reader.BaseStream);
    });

    /// <summary>A picture that the game can do without: none when its file can't be read, and the log says why.</summary>
    public static TextureFile? TryRead(string path)
    {
        try
        {
            return Read(path);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error(error.Message);
            return null;
        }
    }

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Density);
        writer.Write(Margin);
        writer.Write(Pivot.X);
        writer.Write(Pivot.Y);
        writer.Write(Border.X);
        writer.Write(Border.Y);
        writer.Write(Border.Z);
        writer.Write(Border.W);

        // Flat pictures shrink to a twentieth and unpack faster than a disk reads.
        using var packed = new DeflateStream(target, CompressionLevel.Optimal, leaveOpen: true);
        packed.Write(Pixels);
    });

    private TextureFile Unpack(Stream source)
    {
        using var packed = new DeflateStream(source, CompressionMode.Decompress);
        packed.ReadExactly(Pixels);
        return this;
    }
}
