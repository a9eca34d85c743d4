using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A rim, one pixel wide, in which a flat shape fades out: half of it is taken from the shape.</summary>
internal sealed class SoftEdges
{
    // Sharp corners would reach out far.
    private const float LongestReach = 3;

    private readonly List<Vertex> _rim = [];
    private ushort[] _triangles = [];
    private Edge[] _edges = [];
    private Vector3[] _outward = [];

    /// <summary>Adds the rim and moves the shape's outer corners inwards.</summary>
    public void Draw(DrawList list, Material material, Span<Vertex> corners, ushort[] triangles)
    {
        if (_triangles != triangles)
            (_triangles, _edges) = (triangles, OuterEdges(triangles));
        if (_outward.Length < corners.Length)
            _outward = new Vector3[corners.Length];
        FindOutward(corners, Vector3.Cross(list.View.Right, list.View.Up));

        _rim.Clear();
        foreach (var (from, to, _) in _edges)
        {
            var (reachFrom, reachTo) = (Reach(list, corners[from], _outward[from]), Reach(list, corners[to], _outward[to]));
            _rim.Add(Moved(corners[from], -reachFrom));
            _rim.Add(Moved(corners[to], -reachTo));
            _rim.Add(Faded(corners[to], reachTo));
            _rim.Add(Faded(corners[from], reachFrom));
        }
        for (var i = 0; i < _edges.Length; i++)
            (corners[_edges[i].From], corners[_edges[i].To]) = (_rim[4 * i], _rim[4 * i + 1]);
        list.AddQuads(material, null, CollectionsMarshal.AsSpan(_rim));
    }

    /// <summary>Those that only one triangle has, going round the shape.</summary>
    private static Edge[] OuterEdges(ushort[] triangles)
    {
        var edges = new List<Edge>();
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            edges.AddRange([new(a, b, c), new(b, c, a), new(c, a, b)]);
        }
        return [.. edges.GroupBy(edge => (Math.Min(edge.From, edge.To), Math.Max(edge.From, edge.To))).Where(same => same.Count() == 1).Select(same => same.First())];
    }

    private void FindOutward(ReadOnlySpan<Vertex> corners, Vector3 facing)
    {
        Array.Clear(_outward);
        foreach (var (from, to, inner) in _edges)
        {
            var side = Maths.Normalize(Vector3.Cross(corners[to].Position - corners[from].Position, facing));
            if (Vector3.Dot(side, corners[inner].Position - corners[from].Position) > 0)
                side = -side;
            _outward[from] += side;
            _outward[to] += side;
        }
    }

    /// <summary>Half a pixel outwards, measured across the edges: two edges meet in each corner.</summary>
    private static Vector3 Reach(DrawList list, in Vertex corner, Vector3 sides)
    {
        var length = sides.LengthSquared();
        return length < 0.01f ? default : sides * (MathF.Min(2 / length, LongestReach) * list.UnitsPerPixel(corner.Position) / 2);
    }

    private static Vertex Moved(in Vertex corner, Vector3 way) => corner with { Position = corner.Position + way };

    private static Vertex Faded(in Vertex corner, Vector3 way) =>
        new(corner.Position + way, corner.Uv, corner.Color with { A = 0 });

    private readonly record struct Edge(ushort From, ushort To, ushort Inner);
}
