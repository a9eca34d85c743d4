using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A rim, one pixel wide, in which a flat shape fades out: half of it is taken from the shape.</summary>
internal sealed class SoftEdges
{
    // Sharp corners would reach out far.
    private const float LongestReach = 3;

    // One shape is drawn at a time.
    private static readonly List<Vertex> Rim = [];
    private static readonly Dictionary<(ushort, ushort), Edge> Unpaired = [];
    private static Vector3[] _outward = [];

    private ushort[] _triangles = [];
    private Edge[] _edges = [];

    /// <summary>Adds the rim and moves the shape's outer corners inwards.</summary>
    public void Draw(DrawList list, Material material, Span<Vertex> corners, ushort[] triangles)
    {
        if (_triangles != triangles)
            (_triangles, _edges) = (triangles, OuterEdges(triangles));
        if (_outward.Length < corners.Length)
            _outward = new Vector3[corners.Length];
        FindOutward(corners, Vector3.Cross(list.View.Right, list.View.Up));
        for (var i = 0; i < corners.Length; i++)
        {
            var reach = Reach(list, corners[i], _outward[i]);
            corners[i].Position -= reach;
            _outward[i] = 2 * reach;
        }

        Rim.Clear();
        foreach (var (from, to, _) in _edges)
        {
            Rim.Add(corners[from]);
            Rim.Add(corners[to]);
            Rim.Add(Faded(corners[to], _outward[to]));
            Rim.Add(Faded(corners[from], _outward[from]));
        }
        list.AddQuads(material, null, CollectionsMarshal.AsSpan(Rim));
    }

    /// <summary>Those that only one triangle has, going round the shape.</summary>
    private static Edge[] OuterEdges(ushort[] triangles)
    {
        Unpaired.Clear();
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            foreach (var edge in (ReadOnlySpan<Edge>)[new(a, b, c), new(b, c, a), new(c, a, b)])
            {
                var ends = (Math.Min(edge.From, edge.To), Math.Max(edge.From, edge.To));
                if (!Unpaired.Remove(ends))
                    Unpaired.Add(ends, edge);
            }
        }
        return [.. Unpaired.Values];
    }

    private void FindOutward(ReadOnlySpan<Vertex> corners, Vector3 facing)
    {
        Array.Clear(_outward, 0, corners.Length);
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

    private static Vertex Faded(in Vertex corner, Vector3 way) =>
        new(corner.Position + way, corner.Uv, corner.Color with { A = 0 });

    private readonly record struct Edge(ushort From, ushort To, ushort Inner);
}
