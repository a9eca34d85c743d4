using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>
/// What lies far behind everything: children of a camera, at a distance where one unit is one pixel. Places count
/// from the middle of the view.
/// </summary>
internal static class Skies
{
    /// <summary>The angle from the lower to the upper edge that all cameras of the lobby share.</summary>
    public const float FieldOfView = 31;

    /// <summary>Where a view of that angle is 1080 units high.</summary>
    private const float Distance = 1947;

    /// <summary>Clouds and three layers of stars that pass by.</summary>
    /// <param name="clouds">The picture of the clouds.</param>
    /// <param name="flow">Where the nearest stars go, in pixels a second.</param>
    public static SceneObject Stars(string clouds, Vector2 flow) => new("Sky")
    {
        At = new(0, 0, Distance),
        Children =
        [
            new("Clouds")
            {
                At = new(0, 0, 40),
                Scaled = new(1.12f),
                Components = [Picture(clouds, Color.Hex("#B4BECB")), new Sway(new(40, 14, 0), default, 90)],
            },
            new("Before the clouds") { At = new(0, 0, 10), Children = [Templates.Stars.Layers(flow)] },
        ],
    };

    /// <summary>A picture at a place of the view.</summary>
    public static SceneObject At(float x, float y, string sprite, float scale = 1, Color? color = null, bool adds = false) => new(sprite)
    {
        At = new(x, y, Distance),
        Scaled = new(scale),
        Components = [Picture(sprite, color, adds)],
    };

    /// <summary>A picture that stands on the lower edge of the view.</summary>
    public static SceneObject OnLowerEdge(string sprite, Color color) =>
        At(0, (GameResources.Require<Sprite>(sprite).Size.Y - Camera.ViewSize.Y) / 2, sprite, color: color);

    /// <summary>A dark edge under the widgets; it fades inwards.</summary>
    /// <param name="sprite">"frames/shade" darkens downwards, "frames/fade" to the left.</param>
    /// <param name="x">The middle of it.</param>
    /// <param name="y">The middle of it.</param>
    /// <param name="width">Its width; below 0 it is mirrored.</param>
    /// <param name="height">Its height.</param>
    /// <param name="strength">How dark the edge is.</param>
    public static SceneObject Shade(string sprite, float x, float y, float width, float height, float strength)
    {
        var picture = GameResources.Require<Sprite>(sprite);
        return new("Shade")
        {
            At = new(x, y, Distance - 20),
            Scaled = new(width / picture.Size.X, height / picture.Size.Y, 1),
            Components = [Picture(sprite, Palette.Space.WithAlpha(strength))],
        };
    }

    private static SpriteRenderer Picture(string sprite, Color? color = null, bool adds = false) => new()
    {
        Sprite = GameResources.Require<Sprite>(sprite),
        Color = color ?? Color.White,
        Material = adds ? Material.Additive : Material.Default,
    };
}
