/*
 * Draws single images into a DrawList and measures the triangles that come out. Cover puts the
 * widget's lower left corner at the origin, adds up the triangles' areas and tests one point
 * against them. Since overlapping triangles count twice, a correct sum also shows that the pieces
 * don't overlap.
 */
using System;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public class ImageTests : InterfaceTest
{
    [Theory]
    [InlineData(ImageMode.FillRight, 0.25f, 0.25f, 10, 50)]
    [InlineData(ImageMode.FillUp, 0.25f, 0.25f, 50, 10)]
    [InlineData(ImageMode.FillClockwise, 0.25f, 0.25f, 90, 90)]
    [InlineData(ImageMode.FillCounterClockwise, 0.25f, 0.25f, 10, 90)]
    [InlineData(ImageMode.FillClockwise, 0.6f, 0.5908f, 40, 10)]
    [InlineData(ImageMode.FillClockwise, 7, 1, 10, 90)]
    [InlineData(ImageMode.FillRight, -1, 0, 0, 0)]
    [InlineData(ImageMode.FillUp, float.NaN, 0, 0, 0)]
    public void A_filled_image_covers_its_share_from_where_it_begins(ImageMode mode, float fill, float share, float x, float y)
    {
        // A clockwise fill starts at the top. A share of 0.6 is 216 degrees: the right half gives
        // 5000, and 36 degrees more add 50 * 50 * tan(36) / 2 = 908, hence 0.5908. Shares beyond 0
        // to 1 are clamped, and NaN counts as 0.
        var (area, holds) = Cover(new Image { Mode = mode, Fill = fill }, 100, 100, new(x, y));
        Assert.Equal(share * 100 * 100, area, 1f);
        Assert.Equal(share > 0, holds);
    }

    [Theory]
    [InlineData(100, 60)]
    [InlineData(10, 6)]
    [InlineData(100, 6)]
    [InlineData(-20, 60)]
    public void Borders_shrink_in_a_rectangle_that_is_too_small_for_them(float width, float height)
    {
        // The borders need 24 each way, so a height of 6 must squeeze them; a negative width draws
        // nothing.
        var frame = Sprite.Of(Texture.Of(32, 32, new Color32[32 * 32])) with { Border = new(12, 12, 12, 12) };
        var (area, _) = Cover(new Image(frame), width, height, default);
        Assert.Equal(width > 0 ? width * height : 0, area, 0.1f);
    }

    /// <summary>How much a widget covers, and whether it covers a point counted from its lower left corner.</summary>
    private (float Area, bool Holds) Cover(Image image, float width, float height, Vector2 point)
    {
        Add(new("Image", Place.BottomLeft(0, 0, width, height), image));
        var list = new DrawList();
        list.BeginView(new(Matrix4x4.Identity));
        image.Draw(list);

        var (area, holds) = (0f, false);
        for (var i = 0; i < list.Indices.Length; i += 3)
        {
            var (a, b, c) = (At(i), At(i + 1), At(i + 2));
            area += MathF.Abs(Cross(a, b, c)) / 2;
            // A point is inside when it lies on the same side of all three edges, whichever way
            // the triangle winds. Flat triangles are left out, as they would hold points along
            // their line.
            holds |= Cross(a, b, point) <= 0 && Cross(b, c, point) <= 0 && Cross(c, a, point) <= 0 && Cross(a, b, c) != 0
                || Cross(a, b, point) >= 0 && Cross(b, c, point) >= 0 && Cross(c, a, point) >= 0 && Cross(a, b, c) != 0;
        }
        return (area, holds);

        Vector2 At(int i)
        {
            // Indices count from their batch's first vertex, so using them directly relies on the
            // image fitting into the first batch.
            var position = list.Vertices[list.Indices[i]].Position;
            return new(position.X, position.Y);
        }
    }

    /// <summary>
    /// Twice the signed area of the triangle, positive when a, b, c turn counter-clockwise.
    /// </summary>
    private static float Cross(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
