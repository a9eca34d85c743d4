using System;
using System.Numerics;

namespace Engine;

/// <summary>
/// Flat triangles built in code. Its arrays belong to whoever builds it: they may be rewritten in place at any time,
/// which costs nothing.
/// </summary>
public sealed class Mesh
{
    public Vector3[] Positions { get; set; } = [];

    /// <summary>Where each corner goes when a material has a "_Radius"; may be left out.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>From the texture's upper left corner; may be left out.</summary>
    public Vector2[] Uvs { get; set; } = [];

    /// <summary>White when left out.</summary>
    public Color32[] Colors { get; set; } = [];

    /// <summary>Each three numbers name the corners of a triangle; both its faces are seen.</summary>
    public ushort[] Triangles { get; set; } = [];

    public Bounds Bounds { get; private set; }

    public void RecomputeBounds() => Bounds = Bounds.Around(Positions);
}

/// <summary>Draws a mesh with transparency, in order with sprites.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly int Radius = Material.NumberOf("_Radius");

    // One mesh is drawn at a time.
    private static Vertex[] _corners = [];

    private SoftEdges? _softEdges;

    public Mesh? Mesh { get; set; }

    /// <summary>Gives the outer edges a soft pixel, for flat shapes that no texture smooths. Triangles must share their corners.</summary>
    public bool HasSoftEdges { get; set; }

    protected override Bounds LocalBounds => Mesh?.Bounds ?? default;

    public override void Draw(DrawList list)
    {
        if (Mesh is not { Positions.Length: > 0 } mesh)
            return;
        if (_corners.Length < mesh.Positions.Length)
            _corners = new Vertex[mesh.Positions.Length];

        var toWorld = Transform.ToWorld;
        var radius = mesh.Normals.Length == mesh.Positions.Length ? Material.GetFloat(Radius) : 0;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var position = radius == 0 ? mesh.Positions[i] : mesh.Positions[i] + mesh.Normals[i] * radius;
            _corners[i] = new(
                Vector3.Transform(position, toWorld),
                i < mesh.Uvs.Length ? mesh.Uvs[i] : default,
                i < mesh.Colors.Length ? mesh.Colors[i] : new(255, 255, 255, 255));
        }

        var corners = _corners.AsSpan(0, mesh.Positions.Length);
        if (HasSoftEdges)
            (_softEdges ??= new()).Draw(list, Material, corners, mesh.Triangles);
        list.AddTriangles(Material, null, corners, mesh.Triangles);
    }
}
