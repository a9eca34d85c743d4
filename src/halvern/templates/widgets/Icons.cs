using Engine;

namespace Halvern.Templates;

/// <summary>Icons, by the names of the pictures in "icons". Each has one colour.</summary>
internal static class Icons
{
    public static SceneObject Of(string name, Rectangle place) => Of(name, place, Palette.Text);

    public static SceneObject Of(string name, Rectangle place, Color color) => new(name, place, new Image($"icons/{name}") { Color = color });

    /// <summary>The sign of a window, with its own light behind it.</summary>
    public static SceneObject Sign(string name, Rectangle place)
    {
        var glow = new Image("Effects/glow") { Material = Material.Additive };
        var icon = new Image();
        return new("Sign", place, new Sign(name) { _icon = icon, _glow = glow })
        {
            Children = [new("Glow", Place.Fill(-48), glow), new("Icon", Place.Fill(), icon)],
        };
    }
}
