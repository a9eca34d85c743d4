using System;
using System.Numerics;

namespace Engine;

/// <summary>A corner of a triangle: a place, a point of the texture (0 to 1, from its upper left) and a straight colour.</summary>
public record struct Vertex(Vector3 Position, Vector2 Uv, Color32 Color);

/// <summary>Whoever fills a draw list with triangles: renderers in the world, graphics on a canvas.</summary>
public interface IDrawn
{
    void Draw(DrawList list);
}

/// <summary>
/// Triangles in the order in which they are drawn. Neighbours of the same material and texture become one batch.
/// </summary>
public sealed class DrawList
{
    /// <summary>Adds rectangles, four corners each, going round.</summary>
    public void AddQuads(Material material, Texture? texture, ReadOnlySpan<Vertex> corners) => throw new NotImplementedException();

    public void AddTriangles(Material material, Texture? texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> triangles) => throw new NotImplementedException();

    /// <summary>Cuts off what is added from here on outside an upright rectangle of the view; clips nest.</summary>
    public void PushClip(Rect area) => throw new NotImplementedException();

    public void PopClip() => throw new NotImplementedException();
}
