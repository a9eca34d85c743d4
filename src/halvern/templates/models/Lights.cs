using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Flat pictures that add their light to what is there.</summary>
internal static class Lights
{
    public static SpriteRenderer Of(string sprite, Color color, Facing facing = Facing.Fixed) => new()
    {
        Sprite = GameResources.Require<Sprite>(sprite),
        Material = Material.Additive,
        Color = color,
        Facing = facing,
    };

    /// <summary>A soft light, so many units wide, that always looks at the viewer.</summary>
    public static SceneObject Glow(float width, Color color, Vector3 at = default) => new("Glow")
    {
        At = at,
        Scaled = new(width / GameResources.Require<Sprite>("Effects/glow").Size.X),
        Components = [Of("Effects/glow", color, Facing.Viewer)],
    };

    /// <summary>As <see cref="Glow"/>, but it covers instead of adding: it keeps its colour on whatever lies below.</summary>
    public static SceneObject Veil(float width, Color color, Vector3 at = default)
    {
        var glow = Glow(width, color, at);
        glow.Require<SpriteRenderer>().Material = Material.Default;
        return glow;
    }

    /// <summary>A light that lies on the ground, so many units wide.</summary>
    public static SceneObject OnGround(string sprite, float width, Color color, params Component[] motion) => new(sprite)
    {
        Turned = new(90, 0, 0),
        Scaled = new(width / GameResources.Require<Sprite>(sprite).Size.X),
        Components = [Of(sprite, color), .. motion],
    };
}
