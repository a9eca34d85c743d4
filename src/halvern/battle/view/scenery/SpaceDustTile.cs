/*
 * Builds one mesh with four vertices for each speck at creation, then lets Init move and recolour
 * those vertices in place. Init writes into that mesh, so OnCreated must have run first. _count
 * matters only at creation, while _size and _alpha are read anew at each Init.
 */
using System.Linq;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>One square cell of specks, drawn as a single mesh.</summary>
public sealed class SpaceDustTile : Component
{
    private static readonly Vector2[] QuadUvs = [new(0, 1), new(1, 1), new(0, 0), new(1, 0)];
    /// <summary>
    /// The two triangles share the edge between corners 1 and 2, so four vertices do for a quad.
    /// </summary>
    private static readonly int[] QuadTriangles = [0, 1, 2, 2, 1, 3];

    internal int _count = 1;
    internal Range _size = new(5, 10);
    internal Range _alpha = new(0, 1);

    private readonly IRandom _random = EngineRandom.Instance;
    private Mesh _mesh = null!;

    /// <summary>Scatters its specks anew.</summary>
    public void Init(float cellSize)
    {
        for (var first = 0; first < _mesh.Positions.Length; first += 4)
        {
            var center = new Vector2(_random.NextSingle(cellSize), _random.NextSingle(cellSize));
            var size = _size.GetRandomValue(_random);
            var color = new Color32(255, 255, 255, (byte)(_alpha.GetRandomValue(_random) * 255));
            for (var corner = 0; corner < 4; corner++)
            {
                // With a size of 10, corner 0 lies (-5, 5) from the center, so a speck near the
                // edge reaches out of its cell.
                _mesh.Positions[first + corner] = new(center + (QuadUvs[corner] - new Vector2(0.5f)) * size, 0);
                _mesh.Colors[first + corner] = color;
            }
        }
        _mesh.RecomputeBounds();
    }

    protected override void OnCreated()
    {
        var quads = Enumerable.Range(0, _count);
        // Indices have 16 bits, which limits _count to 16,384 specks (65,536 vertices).
        Require<MeshRenderer>().Mesh = _mesh = new()
        {
            Positions = new Vector3[4 * _count],
            Colors = new Color32[4 * _count],
            Uvs = [.. quads.SelectMany(_ => QuadUvs)],
            Triangles = [.. quads.SelectMany(quad => QuadTriangles.Select(corner => (ushort)(4 * quad + corner)))],
        };
    }
}
