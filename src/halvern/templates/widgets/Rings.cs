using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>Rings, rulers and arcs, for the world or below a canvas. Each has a material of its own, which holds its colour.</summary>
internal static class Rings
{
    public static SceneObject Outline(string name, Color color, float width, float radius = 0, int segments = 180)
    {
        var material = new Material { Color = color };
        material.SetFloat("_Radius", radius);
        return new(name)
        {
            Components = [new MeshRenderer { Material = material, HasSoftEdges = true }, new RadarOutline { _count = segments, _width = width }],
        };
    }

    /// <summary>Ticks around a circle, each as long as given along the radius.</summary>
    public static SceneObject Ruler(string name, Color color, int count, float radius, float length, float width) => new(name)
    {
        Components =
        [
            RendererOf("frames/tick", color),
            // The picture is clear along both sides, a quarter each, which smooths them.
            new RadarRuler { _count = count, _radius = radius, _size = new(length, 2 * width), _uv0 = 0, _uv1 = 1 },
        ],
    };

    /// <summary>A band, 2 wide or more, along a circle. It starts at an angle from the x axis and runs clockwise for negative degrees.</summary>
    public static SceneObject Arc(string name, Color color, float radius, float width, float degrees, float from = 0, bool hasMarkers = false)
    {
        // Each border is 2 wide; its inner half is white, its outer half clear.
        var band = width - 2;
        var gauge = new ArcGauge
        {
            _borderSize = new(2),
            _centerRectSize = new(2),
            _width = band,
            _radius = radius - band / 2,
            _angle = float.Abs(degrees),
            _invertDirection = degrees < 0,
            _marker = hasMarkers,
            _markerTexelStartPoint = new(8, 0),
            _markerSize = new(12, 8),
        };
        return new(name) { Turned = new(0, 0, from), Components = [RendererOf("frames/arc", color), gauge] };
    }

    private static MeshRenderer RendererOf(string texture, Color color) =>
        new() { Material = new() { Texture = GameResources.Require<Texture>(texture), Color = color } };
}
