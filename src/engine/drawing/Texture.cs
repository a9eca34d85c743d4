using System;
using System.Numerics;

namespace Engine;

/// <summary>A picture for the graphics card, which takes it when it is first drawn. Sizes that code reads are reference pixels.</summary>
public class Texture : IDisposable
{
    /// <summary>One white texel: what flat colours are drawn with.</summary>
    public static readonly Texture White = new(1, 1, [255, 255, 255, 255]) { Name = "White", Smooth = false };

    /// <param name="texelWidth">Texels in a row.</param>
    /// <param name="texelHeight">Rows.</param>
    /// <param name="pixels">Premultiplied RGBA, top row first.</param>
    /// <param name="density">Texels for each reference pixel.</param>
    /// <param name="margin">Clear texels on each side, which don't count.</param>
    internal Texture(int texelWidth, int texelHeight, byte[]? pixels, float density = 1, int margin = 0)
    {
        (TexelWidth, TexelHeight, Pixels, Density) = (texelWidth, texelHeight, pixels, density);
        Width = (texelWidth - 2 * margin) / density;
        Height = (texelHeight - 2 * margin) / density;
        var (x, y) = ((float)margin / texelWidth, (float)margin / texelHeight);
        Area = new(x, y, 1 - 2 * x, 1 - 2 * y);
    }

    public string Name { get; init; } = "";

    public float Width { get; }

    public float Height { get; }

    public Vector2 Size => new(Width, Height);

    /// <summary>The part that holds the picture: 0 to 1, from the upper left corner.</summary>
    public Rect Area { get; }

    /// <summary>Whether it goes on beyond its edges.</summary>
    public bool Repeats { get; init; }

    internal int Key { get; } = Rendering.NewKey();

    internal int TexelWidth { get; }

    internal int TexelHeight { get; }

    internal float Density { get; }

    /// <summary>None once the card has them, for large ones of a file, and for pictures that are drawn by cameras.</summary>
    internal byte[]? Pixels { get; set; }

    /// <summary>Reads the pixels anew; none when their file is damaged.</summary>
    internal Func<byte[]?>? Source { get; init; }

    /// <summary>The batch that it was drawn with last, and its slot there.</summary>
    internal int Batch { get; set; }

    internal byte Slot { get; set; }

    internal bool Smooth { get; init; } = true;

    internal bool HasMipmaps { get; init; }

    /// <summary>Letters keep to whole rows of pixels, which makes them sharp.</summary>
    internal bool HoldsLetters { get; init; }

    /// <summary>Makes a texture of straight colours, top row first.</summary>
    public static Texture Of(int width, int height, ReadOnlySpan<Color32> colors)
    {
        if (colors.Length != width * height)
            throw new ArgumentException($"{width} x {height} texels need {width * height} colours, not {colors.Length}.", nameof(colors));

        var pixels = new byte[colors.Length * 4];
        for (var i = 0; i < colors.Length; i++)
        {
            var (r, g, b, a) = colors[i];
            pixels[i * 4] = (byte)(r * a / 255);
            pixels[i * 4 + 1] = (byte)(g * a / 255);
            pixels[i * 4 + 2] = (byte)(b * a / 255);
            pixels[i * 4 + 3] = a;
        }
        return new(width, height, pixels);
    }

    /// <summary>Frees its memory. One that comes from a file is read again if it is drawn after all.</summary>
    public void Dispose()
    {
        Pixels = null;
        Rendering.Graphics.Forget(Key);
    }

    /// <summary>The pixels for whoever needs them now: the card, or another texture. None when they are gone for good.</summary>
    internal byte[]? ReadPixels() => Pixels ?? Source?.Invoke();

    ~Texture() => Rendering.Graphics.Forget(Key);

    public override string ToString() => Name.Length > 0 ? Name : $"{Width} x {Height} texture";
}

/// <summary>
/// A picture that cameras draw. It answers the size that it was made with; the backend gives it as many real pixels
/// as the window needs.
/// </summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height, null)
{
    /// <summary>What the view shows so far: whoever draws it there draws what lies behind.</summary>
    public static readonly RenderTexture Behind = new((int)Camera.ViewSize.X, (int)Camera.ViewSize.Y) { Name = "Behind" };

    /// <summary>Set when nobody needs the old picture any more; the next camera starts from a clear one.</summary>
    internal bool IsDiscarded { get; set; } = true;

    /// <summary>How large this frame shows it, in reference pixels; zero until somebody does.</summary>
    internal Vector2 ShownSize { get; set; }

    public void Discard() => IsDiscarded = true;
}
