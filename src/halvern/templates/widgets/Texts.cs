using Engine;

namespace Halvern.Templates;

/// <summary>
/// Texts on a screen. Each stands at that side of its rectangle by which it is placed, so one that is
/// <see cref="Place.TopRight"/> ends at the right.
/// </summary>
internal static class Texts
{
    public static SceneObject Title(string value, Rectangle place) => Of(value, place, TextStyles.Title, Palette.Text);

    public static SceneObject Heading(string value, Rectangle place) => Of(value, place, TextStyles.Heading, Palette.Text);

    public static SceneObject Body(string value, Rectangle place) => Of(value, place, TextStyles.Body, Palette.Prose, wraps: true);

    public static SceneObject Number(string value, Rectangle place) => Of(value, place, TextStyles.Number, Palette.Text);

    public static SceneObject Of(string value, Rectangle place, TextStyle style, Color color, bool wraps = false) =>
        new(value.Length > 0 ? value : "Text", place, new Text(value, style) { Color = color, Align = place.Pivot, Wraps = wraps });
}
