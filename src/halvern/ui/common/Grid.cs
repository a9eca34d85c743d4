using System;
using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>
/// An endless pattern on the plane of its object: one rectangle that covers the cells which its camera sees. The
/// pattern keeps to the plane while the camera moves.
/// </summary>
public sealed class Grid : Component
{
    internal Camera? _camera;

    /// <summary>The edge of a cell, at least 1.</summary>
    internal float _cellSize = 1;

    /// <summary>How much of the texture a cell shows.</summary>
    internal float _uvScale = 0.1f;

    private readonly Mesh _mesh = new() { Positions = new Vector3[4], Uvs = new Vector2[4], Triangles = [0, 1, 2, 2, 1, 3] };
    private Cells _cells = new(0, 0, 1, 1);

    /// <summary>How far along a ray a plane lies, in lengths of its direction.</summary>
    public static float GetDistance(Vector3 rayOrigin, Vector3 rayNormal, Vector3 planeNormal, float planeDistance) =>
        -(Vector3.Dot(rayOrigin, planeNormal) + planeDistance) / Vector3.Dot(rayNormal, planeNormal);

    protected override void OnCreated()
    {
        Require<MeshRenderer>().Mesh = _mesh;
        Cover(_cells);
    }

    protected override void OnEnabled()
    {
        if (_camera is not null)
            _camera.Drawn += Fit;
    }

    protected override void OnDisabled()
    {
        if (_camera is not null)
            _camera.Drawn -= Fit;
    }

    private void Fit()
    {
        if (_cellSize < 1)
            return;

        Span<Vector3> edges = stackalloc Vector3[16];
        FindEdges(_camera!, edges);
        var (min, max, hits) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity), 0);
        for (var i = 0; i < edges.Length; i += 2)
        {
            var direction = edges[i + 1] - edges[i];
            var distance = GetDistance(edges[i], direction, Transform.Forward, -Vector3.Dot(Transform.Forward, Transform.Position));
            if (!(distance >= 0 && distance <= 1))
                continue;
            var point = Transform.PointToLocal(edges[i] + direction * distance);
            (min, max, hits) = (Vector3.Min(min, point), Vector3.Max(max, point), hits + 1);
        }

        // Seen edge-on, the plane keeps what it had.
        if (hits < 3)
            return;
        var cells = new Cells(Floor(min.X), Floor(min.Y), Floor(max.X) + 1, Floor(max.Y) + 1);
        if (cells != _cells)
            Cover(cells);
    }

    /// <summary>The edges of what a camera sees that can meet a plane, as pairs of ends in the world.</summary>
    private static void FindEdges(Camera camera, Span<Vector3> edges)
    {
        var around = camera.IsPerspective ? camera.Far : camera.Near;
        for (var i = 0; i < 4; i++)
        {
            edges[i * 4] = camera.IsPerspective ? camera.Transform.Position : CornerAt(camera, camera.Near, i);
            edges[i * 4 + 1] = CornerAt(camera, camera.Far, i);
            edges[i * 4 + 2] = CornerAt(camera, around, i);
            edges[i * 4 + 3] = CornerAt(camera, around, i + 1);
        }
    }

    private static Vector3 CornerAt(Camera camera, float distance, int corner)
    {
        var height = camera.IsPerspective ? distance * MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2) : camera.HalfHeight;
        var x = corner % 4 is 1 or 2 ? height : -height;
        var y = corner % 4 is 0 or 1 ? height : -height;
        return camera.Transform.PointToWorld(new(x * camera.Aspect, y, distance));
    }

    private int Floor(float value) => (int)MathF.Floor(value / _cellSize);

    private void Cover(Cells cells)
    {
        _cells = cells;
        for (var i = 0; i < 4; i++)
        {
            var (x, y) = (i % 2 == 0 ? cells.XStart : cells.XEnd, i < 2 ? cells.YEnd : cells.YStart);
            _mesh.Positions[i] = new Vector3(x, y, 0) * _cellSize;
            // Textures count from above.
            _mesh.Uvs[i] = new Vector2(x, -y) * _uvScale;
        }
        _mesh.RecomputeBounds();
    }

    private readonly record struct Cells(int XStart, int YStart, int XEnd, int YEnd);
}
