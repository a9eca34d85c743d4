using System;
using System.IO;
using System.Numerics;

namespace Engine;

/// <summary>A part of a texture with a size of its own.</summary>
/// <param name="Texture">Where the picture lies.</param>
/// <param name="Area">Its part of the texture: 0 to 1, from the texture's upper left corner down.</param>
/// <param name="Size">In reference pixels.</param>
public sealed record Sprite(Texture Texture, Rect Area, Vector2 Size) : IDisposable
{
    /// <summary>In bytes. Larger pictures are unpacked when they are first drawn: many belong to screens that never open.</summary>
    private const int LargestKept = 1 << 20;

    public string Name { get; init; } = "";

    /// <summary>Where it is held: 0 to 1, from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>What a nine-slice never stretches, in reference pixels: left (X), bottom (Y), right (Z), top (W).</summary>
    public Vector4 Border { get; init; }

    /// <summary>Clear space around the area, in reference pixels; drawing it too keeps the edges of turned sprites smooth.</summary>
    public float Margin { get; init; }

    /// <summary>The area with the clear space around it.</summary>
    internal Rect OuterArea { get; init; } = Area;

    /// <summary>The point of the texture at a point of the sprite, given as 0 to 1 from its lower left corner.</summary>
    public Vector2 Uv(float x, float y) => new(Area.X + Area.Width * x, Area.Y + Area.Height * (1 - y));

    /// <summary>Frees the texture; done when the sprite is released.</summary>
    public void Dispose() => Texture.Dispose();

    /// <summary>A whole texture as a sprite.</summary>
    public static Sprite Of(Texture texture) => new(texture, texture.Area, texture.Size) { Name = texture.Name };

    internal static Sprite Read(string path, string file)
    {
        var content = TextureFile.Read(file, LargestKept);
        var texture = new Texture(content.Width, content.Height, content.Pixels is [] ? null : content.Pixels, content.Density, content.Margin)
        {
            Name = path,
            Repeats = content.Margin == 0,
            HasMipmaps = true,
            Source = () => TextureFile.TryRead(file)?.Pixels,
        };
        return new(texture, texture.Area, texture.Size)
        {
            Name = Path.GetFileName(path),
            Pivot = content.Pivot,
            Border = content.Border,
            Margin = content.Margin / content.Density,
            OuterArea = new(0, 0, 1, 1),
        };
    }
}
