using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>The stars of every sky.</summary>
internal static class Stars
{
    /// <summary>Three layers that fill the view where one unit of their object is a pixel; the farther ones are slower.</summary>
    /// <param name="flow">Where the nearest stars go by themselves, in pixels a second.</param>
    /// <param name="parallax">The share of their camera's way by which the nearest stars fall behind.</param>
    public static SceneObject Layers(Vector2 flow = default, float parallax = 0)
    {
        return new("Stars")
        {
            Components =
            [
                Layer(count: 900, scale: 0.5f, Color.Hex("#9DB8D8").WithAlpha(0.55f), pace: 0.2f),
                Layer(count: 290, scale: 0.7f, Color.Hex("#CFE4F6").WithAlpha(0.75f), pace: 0.5f),
                Layer(count: 76, scale: 1, Color.White.WithAlpha(0.95f), pace: 1),
            ],
        };

        StarField Layer(int count, float scale, Color color, float pace) => new()
        {
            Sprite = GameResources.Require<Sprite>("Space/star"),
            Count = count,
            Scale = scale,
            Color = color,
            Flow = flow * pace,
            Parallax = parallax * pace,
        };
    }
}
