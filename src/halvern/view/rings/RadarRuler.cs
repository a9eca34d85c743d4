using System.Linq;
using System.Numerics;

namespace Halvern.Battle.UI;

/// <summary>A ring of ticks.</summary>
public sealed class RadarRuler : RingShape
{
    internal int _count = 60;

    /// <summary>Of one tick: along the radius, and across it.</summary>
    internal Vector2 _size = Vector2.One;

    /// <summary>To the middles of the ticks.</summary>
    internal float _radius = 1;

    /// <summary>The rows of the texture at the two long sides of a tick.</summary>
    internal float _uv0 = 1, _uv1 = 1;

    protected override void OnCreated()
    {
        var ticks = Enumerable.Range(0, _count).ToArray();
        var directions = ticks.Select(i => Outwards(360f * i / _count)).ToArray();
        Vector2[] uvs = [new(0, _uv0), new(1, _uv0), new(0, _uv1), new(1, _uv1)];
        Renderer.Mesh = new()
        {
            Positions = [.. directions.SelectMany(Tick)],
            Normals = [.. directions.SelectMany(direction => Enumerable.Repeat(direction, 4))],
            Uvs = [.. ticks.SelectMany(_ => uvs)],
            Triangles = [.. ticks.Select(i => 4 * i).SelectMany(first => Corners(first, first + 1, first + 2, first + 2, first + 1, first + 3))],
        };
        Renderer.Mesh.RecomputeBounds();
    }

    private Vector3[] Tick(Vector3 direction)
    {
        var (inner, outer) = (direction * (_radius - _size.X / 2), direction * (_radius + _size.X / 2));
        var side = Across(direction) * _size.Y / 2;
        return [inner + side, outer + side, inner - side, outer - side];
    }
}
