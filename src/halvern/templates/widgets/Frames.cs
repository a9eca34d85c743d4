using System;
using Engine;

namespace Halvern.Templates;

/// <summary>Boxes of glass and lines. Their upper left and lower right corners are cut by 8, 12, 18 or 24.</summary>
internal static class Frames
{
    /// <summary>What a window is about gives it its light.</summary>
    public enum Light
    {
        Holo,
        Stone,
        Reward,

        /// <summary>An operator's sign in battle.</summary>
        Voice,

        /// <summary>What people say in dialogues.</summary>
        Speech,
    }

    /// <summary>A window of the console, with what it holds.</summary>
    public static SceneObject Window(Rectangle place, params ReadOnlySpan<SceneObject> content) => Window(Light.Holo, place, content);

    /// <remarks>It stands open; its <see cref="Unfolding"/> lets it come and go.</remarks>
    public static SceneObject Window(Light light, Rectangle place, params ReadOnlySpan<SceneObject> content)
    {
        var pane = new SceneObject("Pane", Place.Fill(), Pane(light)) { Children = [Scan(24)] };
        var holder = new SceneObject("Content", Place.Fill(), new Group()) { Children = [.. content] };
        var spark = new SceneObject("Spark", Place.Center(14, 14), new Image(ColorOf(light)) { Enabled = false });
        var unfolding = new Unfolding { _pane = pane.Rectangle, _content = holder.Require<Group>(), _spark = spark.Require<Image>() };
        return new("Window", place, unfolding) { Children = [pane, holder, spark] };
    }

    /// <summary>The glass and the frame of a window. It lets little through: there may be texts behind it.</summary>
    public static Image Pane(Light light) =>
        new($"frames/pane-{light.ToString().ToLowerInvariant()}", new Overlay("frames/window-line", ColorOf(light), Outset: 4))
        {
            Mode = ImageMode.Simple,
            Cut = 24,
            IsTouchTarget = true,
        };

    public static Color ColorOf(Light light) => light switch
    {
        Light.Stone => Palette.Stone,
        Light.Reward => Palette.Reward,
        Light.Voice or Light.Speech => Palette.VoiceText,
        _ => Palette.Holo,
    };

    /// <summary>A pane of glass behind a thin line.</summary>
    public static SceneObject Glass(Rectangle place, int cut, params ReadOnlySpan<SceneObject> content) => new(
        "Glass", place, new Image("frames/pane", new Overlay($"frames/line-{cut}", Palette.Line.WithAlpha(0.5f))) { Mode = ImageMode.Simple, Cut = cut })
    {
        Children = [Scan(cut), .. content],
    };

    /// <summary>A box of glass in the middle of its parent, which can grow out of its corners and fades as one.</summary>
    public static SceneObject Plate(float width, float height) =>
        new("Plate", Place.Center(width, height), new Image("frames/glass-18", new Overlay("frames/line-18", Palette.Line.WithAlpha(0.5f))))
        {
            Children = [FadingAlong(Scan(18))],
        };

    /// <summary>As <see cref="Plate"/>, with the frame of a window.</summary>
    public static SceneObject WindowPlate(float width, float height) => new("Plate", Place.Center(width + 8, height + 8), new Image("frames/window"))
    {
        Children = [FadingAlong(new SceneObject("Glass", Place.Fill(4)) { Children = [Scan(24)] })],
    };

    /// <summary>For the children of a picture that must fade with it.</summary>
    public static SceneObject FadingAlong(params SceneObject[] layers) => new("Layers", Place.Fill(), new Group(), new FadeTogether()) { Children = layers };

    /// <summary>Widgets that are seen as long, and as well, as a graphic.</summary>
    public static SceneObject ShownWith(Graphic leader, params ReadOnlySpan<SceneObject> content) =>
        new("Follower", Place.Fill(), new Group(), new ShownWith(leader)) { Children = [.. content] };

    /// <summary>A soft light that is added to what lies behind it.</summary>
    /// <param name="place">Where it ends.</param>
    /// <param name="color">Its colour.</param>
    /// <param name="strength">How bright it is at an alpha of 1.</param>
    public static SceneObject Glow(Rectangle place, Color color, float strength) =>
        new("Glow", place, new Image("Effects/glow") { Color = color, Material = new() { Blend = Blend.Additive, Color = Color.White.WithAlpha(strength) } });

    /// <summary>A dark place sunk into a window.</summary>
    public static SceneObject Well(Rectangle place, int cut, params ReadOnlySpan<SceneObject> content) => new("Well", place, new Image($"frames/fill-{cut}") { Color = new(0.02f, 0.07f, 0.12f, 0.45f) })
    {
        Children = [Line(cut, Palette.Line.WithAlpha(0.4f)), .. content],
    };

    /// <summary>A small filled box that says one thing.</summary>
    public static SceneObject Tag(string value, Rectangle place, Color color) => new("Tag", place, new Image("frames/fill-8") { Color = color })
    {
        Children = [Texts.Of(value, Place.Fill(), TextStyles.Label with { Size = 20 }, Palette.Ink)],
    };

    public static SceneObject Line(int cut, Color color) => new("Line", Place.Fill(), new Image($"frames/line-{cut}") { Color = color });

    /// <summary>The two squares on the uncut corners of a box.</summary>
    public static SceneObject Corners(int cut, Color color) => new("Corners", Place.Fill(-4), new Image($"frames/corners-{cut}") { Color = color });

    /// <summary>The scan lines of everything made of glass. The notice that files are missing opens without them too.</summary>
    public static SceneObject Scan(int cut) =>
        new("Scan", Place.Fill(), new RawImage(Resources.Load<Texture>("frames/scan")) { IsTiled = true, Cut = cut });

    /// <summary>A level line that fades at both ends.</summary>
    public static SceneObject Rule(Rectangle place, Color color) => new("Rule", place, new Image("frames/rule") { Color = color });
}
