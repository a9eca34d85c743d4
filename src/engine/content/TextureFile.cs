using System.IO;
using System.Numerics;

namespace Engine;

/// <summary>A picture as the graphics card takes it: premultiplied RGBA, top row first.</summary>
/// <remarks>Sizes that code reads are in reference pixels; only <see cref="Width"/> and <see cref="Height"/> count texels.</remarks>
public sealed record TextureFile(int Width, int Height, byte[] Pixels)
{
    public const string Ending = ".texture";
    private const string Mark = "TEX1";

    /// <summary>Texels for each reference pixel.</summary>
    public int Density { get; init; } = 1;

    /// <summary>Clear texels around the picture, which keep its edge smooth; 0 for pictures that repeat.</summary>
    public int Margin { get; init; }

    /// <summary>From 0 to 1, from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>What a nine-slice never stretches: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    public Vector2 Size => new Vector2(Width - 2 * Margin, Height - 2 * Margin) / Density;

    public static TextureFile Read(string path) => ContentFile.Read(path, Mark, reader =>
        new TextureFile(reader.ReadInt32(), reader.ReadInt32(), reader.ReadArray<byte>())
        {
            Density = reader.ReadInt32(),
            Margin = reader.ReadInt32(),
            Pivot = new(reader.ReadSingle(), reader.ReadSingle()),
            Border = new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()),
        });

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.Write(Width);
        writer.Write(Height);
        writer.WriteArray(Pixels);
        writer.Write(Density);
        writer.Write(Margin);
        writer.Write(Pivot.X);
        writer.Write(Pivot.Y);
        writer.Write(Border.X);
        writer.Write(Border.Y);
        writer.Write(Border.Z);
        writer.Write(Border.W);
    });
}
