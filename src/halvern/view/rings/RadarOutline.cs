using System.Linq;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>A thin ring. Its radius and its colour live in its material, which it must not share.</summary>
public sealed class RadarOutline : RingShape
{
    private static readonly int RadiusProperty = Material.NumberOf("_Radius");

    /// <summary>Segments.</summary>
    internal int _count = 60;

    internal float _width = 1;

    public float Alpha
    {
        get => Renderer.Material.Color.A;
        set => Renderer.Material.SetColorA(value);
    }

    public float Radius
    {
        get => Renderer.Material.GetFloat(RadiusProperty);
        set => Renderer.Material.SetFloat(RadiusProperty, value);
    }

    // The corners hold only the way across the band; the renderer moves them out along their normals.
    protected override void OnCreated()
    {
        var corners = Enumerable.Range(0, 2 * _count).Select(i => (Normal: Outwards(360f * (i / 2) / _count), Side: i % 2)).ToArray();
        Renderer.Mesh = new()
        {
            Positions = [.. corners.Select(corner => corner.Normal * _width * (corner.Side - 0.5f))],
            Normals = [.. corners.Select(corner => corner.Normal)],
            Uvs = [.. corners.Select(corner => new Vector2(0.5f, corner.Side))],
            Triangles = [.. Enumerable.Range(0, _count).SelectMany(Segment)],
        };
    }

    private ushort[] Segment(int index)
    {
        var (own, next) = (2 * index, 2 * ((index + 1) % _count));
        return Corners(own, next, own + 1, own + 1, next, next + 1);
    }
}
