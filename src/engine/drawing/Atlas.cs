/*
 * Builds one texture out of many and a sprite for each. Pack tries sizes until Arrange finds a
 * place for every picture; Draw then has Copy resample each one into its place and makes the
 * sprites from the same places. Places, pictures and sprites share their indices, so their order
 * must stay the same throughout.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>Many small pictures on one texture, so that they are drawn together.</summary>
/// <param name="Texture">Holds them all.</param>
/// <param name="Sprites">One for each picture, in their order, held in the middle.</param>
public sealed record Atlas(Texture Texture, IReadOnlyList<Sprite> Sprites)
{
    /// <summary>
    /// Texels left clear around each place: Draw starts from zeroed pixels and Copy writes only
    /// inside the places.
    /// </summary>
    private const int Padding = 1;

    /// <summary>Packs pictures of the content or of code. The sides grow from one size to another, then the pictures shrink.</summary>
    public static Atlas Pack(IReadOnlyList<Texture> pictures, int smallest = 512, int largest = 1024)
    {
        // The densest picture decides, cut to a whole number. The appended 1 is the least, and
        // keeps Max from failing on an empty list.
        var density = (int)pictures.Select(picture => picture.Density).Append(1).Max();
        // The scale is worked out from the side just tried, before that grows. By default: 512 at
        // 1, 1024 at 1, then 1024 at 0.95, 0.9025 and so on.
        for (var (side, scale) = (smallest, 1f); ; scale = side < largest ? scale : scale * 0.95f, side = Math.Min(side * 2, largest))
        {
            if (Arrange(pictures, side * density, scale * density) is { } places)
                return Draw(pictures, places, side, density);
        }
    }

    /// <summary>Puts them in rows, the highest first.</summary>
    /// <returns>Their places in texels; none when they don't fit.</returns>
    private static Place[]? Arrange(IReadOnlyList<Texture> pictures, int side, float scale)
    {
        var places = new Place[pictures.Count];
        var (x, y, rowHeight) = (Padding, Padding, 0);
        // Sorts indices rather than pictures, so that each place lands at its picture's own index.
        foreach (var i in Enumerable.Range(0, pictures.Count).OrderByDescending(i => pictures[i].Height))
        {
            var (width, height) = (Texels(pictures[i].Width), Texels(pictures[i].Height));
            // Starts a new row below the highest picture of this one; the right side is worked out
            // first, with the old y and rowHeight.
            if (x + width + Padding > side)
                (x, y, rowHeight) = (Padding, y + rowHeight + Padding, 0);
            // Still too wide in a fresh row, or too low down. In 512 texels the widest that fits
            // is 510, for the padding on both sides.
            if (x + width + Padding > side || y + height + Padding > side)
                return null;
            places[i] = new(x, y, width, height);
            x += width + Padding;
            rowHeight = Math.Max(rowHeight, height);
        }
        return places;

        int Texels(float size) => Math.Max(1, (int)(size * scale));
    }

    private static Atlas Draw(IReadOnlyList<Texture> pictures, Place[] places, int side, int density)
    {
        var texels = side * density;
        var pixels = new byte[texels * texels * 4];
        for (var i = 0; i < places.Length; i++)
            Copy(pictures[i], places[i], pixels, texels);

        var texture = new Texture(texels, texels, pixels, density) { Name = "Atlas" };
        // Areas are fractions of the atlas, but the size is the picture's own, so shrinking costs
        // sharpness and not size on the screen.
        return new(texture, [.. places.Select((place, i) => new Sprite(
            texture,
            new((float)place.X / texels, (float)place.Y / texels, (float)place.Width / texels, (float)place.Height / texels),
            pictures[i].Size) { Name = pictures[i].Name })]);
    }

    private static void Copy(Texture picture, Place place, byte[] target, int targetWidth)
    {
        var source = picture.ReadPixels()
            ?? throw new ArgumentException($"The pixels of '{picture}' are gone: the graphics card has them.");
        var (left, top) = (picture.Area.X * picture.TexelWidth, picture.Area.Y * picture.TexelHeight);
        // Source texels for each new one: 100 drawn into 50 gives steps of 2.
        var (stepX, stepY) = (picture.Area.Width * picture.TexelWidth / place.Width, picture.Area.Height * picture.TexelHeight / place.Height);
        for (var row = 0; row < place.Height; row++)
        {
            for (var column = 0; column < place.Width; column++)
            {
                Average(
                    source, picture.TexelWidth, left + column * stepX, top + row * stepY, stepX, stepY,
                    target.AsSpan(((place.Y + row) * targetWidth + place.X + column) * 4, 4));
            }
        }
    }

    /// <summary>The mean of all texels whose centres a new one covers; one that covers none takes the nearest.</summary>
    private static void Average(byte[] source, int sourceWidth, float x, float y, float width, float height, Span<byte> target)
    {
        // The small addition keeps a rounding error such as 2.9999 from being cut to 2.
        var (firstX, firstY) = ((int)(x + 0.001f), (int)(y + 0.001f));
        // At steps of 1.5 the new texels take source columns 0, then 1 and 2, then 3. At least one
        // is taken, so count is never 0 when a picture is enlarged.
        var (endX, endY) = (Math.Max(firstX + 1, (int)(x + width + 0.001f)), Math.Max(firstY + 1, (int)(y + height + 0.001f)));
        var count = (endX - firstX) * (endY - firstY);
        for (var channel = 0; channel < 4; channel++)
        {
            var sum = 0;
            for (var row = firstY; row < endY; row++)
            {
                for (var column = firstX; column < endX; column++)
                    sum += source[(row * sourceWidth + column) * 4 + channel];
            }
            target[channel] = (byte)(sum / count);
        }
    }

    private readonly record struct Place(int X, int Y, int Width, int Height);
}
