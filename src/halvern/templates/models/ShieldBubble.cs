/*
 * Cuts an icosahedron into 80 panes, gives each three bright strips round a nearly clear middle,
 * and keeps the result as one mesh. Panes yields the triangles on a sphere of radius 1, MakeBall
 * turns them into corners, colours and indices, and Of wraps the shared mesh in an object with its
 * own colour and size.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>A faceted ball of light around a ship: clear panes with bright edges.</summary>
internal static class ShieldBubble
{
    private static readonly Mesh Ball = MakeBall();

    /// <summary>
    /// The ball has radius 1, so the size gives half extents: 13 makes it 26 wide.
    /// </summary>
    public static SceneObject Of(Color color, Vector3 size) => new("Shield")
    {
        Scaled = size,
        Components = [new MeshRenderer { Mesh = Ball, Material = new(Material.Additive) { Color = color } }],
    };

    private static Mesh MakeBall()
    {
        var corners = new List<Vector3>();
        var colors = new List<Color32>();
        foreach (var (a, b, c) in Panes())
        {
            // Each pane is clear in its middle.
            var middle = (a + b + c) / 3;
            foreach (var (from, to) in new[] { (a, b), (b, c), (c, a) })
            {
                // The indices below count on this order: 0 and 1 on the rim, 2 and 3 drawn 12%
                // inwards, 4 the middle.
                corners.AddRange([from, to, Vector3.Lerp(to, middle, 0.12f), Vector3.Lerp(from, middle, 0.12f), middle]);
                colors.AddRange([Alpha(0.4f), Alpha(0.4f), Alpha(0.09f), Alpha(0.09f), Alpha(0.05f)]);
            }
        }

        // Five corners and nine indices an edge: 80 panes give 1200 corners and 2160 indices, well
        // within ushort.
        var mesh = new Mesh { Positions = [.. corners], Colors = [.. colors], Triangles = new ushort[corners.Count / 5 * 9] };
        for (var i = 0; i < corners.Count / 5; i++)
        {
            ReadOnlySpan<int> edge = [0, 1, 2, 0, 2, 3, 3, 2, 4];
            for (var corner = 0; corner < 9; corner++)
                mesh.Triangles[i * 9 + corner] = (ushort)(i * 5 + edge[corner]);
        }
        mesh.RecomputeBounds();
        return mesh;

        static Color32 Alpha(float alpha) => Color.White.WithAlpha(alpha);
    }

    /// <summary>The twenty faces of an icosahedron, each cut in four.</summary>
    private static IEnumerable<(Vector3 A, Vector3 B, Vector3 C)> Panes()
    {
        var top = Vector3.UnitY;
        for (var i = 0; i < 5; i++)
        {
            // The lower ring is turned by half a fifth, 36 degrees, so the triangles between the
            // rings zigzag.
            var (upper, nextUpper) = (On(i, 1), On(i + 1, 1));
            var (lower, nextLower) = (On(i + 0.5f, -1), On(i + 1.5f, -1));
            foreach (var (a, b, c) in new[] { (top, upper, nextUpper), (upper, lower, nextUpper), (nextUpper, lower, nextLower), (-top, nextLower, lower) })
            {
                // Midpoints are pushed out to the sphere; left on the flat face, the cut would add
                // no roundness.
                var (ab, bc, ca) = (Vector3.Normalize(a + b), Vector3.Normalize(b + c), Vector3.Normalize(c + a));
                yield return (a, ab, ca);
                yield return (ab, b, bc);
                yield return (ca, bc, c);
                yield return (ab, bc, ca);
            }
        }

        static Vector3 On(float fifth, int side)
        {
            var (sin, cos) = MathF.SinCos(fifth * MathF.Tau / 5);
            return Vector3.Normalize(new(sin, side * 0.5f, cos));
        }
    }
}
