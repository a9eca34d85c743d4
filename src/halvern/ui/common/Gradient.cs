/*
 * Mixes a two-colour gradient into the colours that a graphic's vertices already have, in place.
 * ModifyMesh settles the order of the colours, then takes one of two ways: beside an Image, a
 * vertex is tinted by its place between the mesh's ends; otherwise each group of four vertices
 * gets the whole gradient. Both ways finish in Blend.
 */
using System;

namespace Halvern;

using Engine;

public enum GradientBlendingMode
{
    Multiply,
    Add,
}

public enum GradientDirection
{
    Vertical,
    Horizontal,
}

/// <summary>Tints the graphic beside it with two colours: an image over its whole extent, a text letter by letter.</summary>
public sealed class Gradient : MeshEffect
{
    internal GradientBlendingMode _blendingMode;
    internal GradientDirection _direction;

    /// <summary>The upper or the left one.</summary>
    internal Color _topColor = Color.White;

    /// <summary>The lower or the right one.</summary>
    internal Color _bottomColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>Exchanges the two colours.</summary>
    internal bool _invertColor;

    public override void ModifyMesh(Span<Vertex> vertices)
    {
        if (!Enabled || vertices.IsEmpty)
            return;

        var (top, bottom) = _invertColor ? (_bottomColor, _topColor) : (_topColor, _bottomColor);
        if (Find<Image>() is not null)
            TintWhole(vertices, top, bottom);
        else
            TintLetters(vertices, top, bottom);
    }

    private void TintWhole(Span<Vertex> vertices, Color top, Color bottom)
    {
        // Y grows upwards, so the low end is the bottom colour when vertical, but the left one,
        // top, when horizontal.
        var (low, high) = _direction == GradientDirection.Vertical ? (bottom, top) : (top, bottom);
        // The extent comes from the first two and last two vertices alone, so the mesh order must
        // put its extremes there. From 0 to 50, a vertex at 40 gets 0.8 of high.
        var begin = MathF.Min(PlaceOf(vertices[0]), PlaceOf(vertices[^1]));
        var end = MathF.Max(PlaceOf(vertices[1]), PlaceOf(vertices[^2]));
        foreach (ref var vertex in vertices)
            vertex.Color = Blend(vertex.Color, Color.Lerp(low, high, (PlaceOf(vertex) - begin) / (end - begin)));
    }

    private void TintLetters(Span<Vertex> vertices, Color top, Color bottom)
    {
        // The corners of a letter go round from the upper left one.
        var upperRight = _direction == GradientDirection.Vertical ? top : bottom;
        var lowerLeft = _direction == GradientDirection.Vertical ? bottom : top;
        // Vertices after the last full group of four keep their colour.
        for (var i = 0; i + 4 <= vertices.Length; i += 4)
        {
            vertices[i].Color = Blend(vertices[i].Color, top);
            vertices[i + 1].Color = Blend(vertices[i + 1].Color, upperRight);
            vertices[i + 2].Color = Blend(vertices[i + 2].Color, bottom);
            vertices[i + 3].Color = Blend(vertices[i + 3].Color, lowerLeft);
        }
    }

    private float PlaceOf(in Vertex vertex) => _direction == GradientDirection.Vertical ? vertex.Position.Y : vertex.Position.X;

    /// <summary>
    /// Multiplying by white changes nothing; adding sums alpha along with the colours.
    /// </summary>
    private Color32 Blend(Color vertex, Color gradient) => _blendingMode == GradientBlendingMode.Multiply
        ? vertex * gradient
        : Color.FromVector(vertex.ToVector() + gradient.ToVector());
}
