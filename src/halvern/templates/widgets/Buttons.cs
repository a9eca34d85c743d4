/*
 * Assembles buttons from an empty image, a Button or Toggle with a set of looks, and children for
 * scan lines and content. The public builders choose the looks through Pane or Filled and mostly
 * leave the assembly to Of or Card. Each look names the sprite, overlays and content tint of one
 * state, so the image itself gets no sprite here. Sprites and overlays are chosen by the cut of
 * the corners, which must be the same in all layers of a button.
 */
using System;
using Engine;

namespace Halvern.Templates;

/// <summary>
/// Buttons in all their states. A screen has one primary button; all others are glass. Labels and icons take their
/// colour from the state.
/// </summary>
internal static class Buttons
{
    /// <summary>The one bright thing of a screen.</summary>
    /// <remarks>The Enter key presses it.</remarks>
    public static SceneObject Primary(string label, Rectangle place, Action? clicked = null, string? icon = null)
    {
        // The halo shows at 0.75 even at rest, where a reward button has none. CutOf goes by
        // height: 56 gives a cut of 12, 65 gives 18.
        var button = Of(label, icon, place, clicked, Filled("primary", CutOf(place), Palette.Holo, halo: 0.75f));
        // Two primary buttons on one screen would both carry this component.
        button.Add(new EnterKey());
        return button;
    }

    /// <summary>
    /// The scan lines go in as a child below the content, so they don't cover the label.
    /// </summary>
    public static SceneObject Glass(string label, Rectangle place, Action? clicked = null, string? icon = null) =>
        Of(label, icon, place, clicked, Pane(CutOf(place), Palette.Holo), Frames.Scan(CutOf(place)));

    /// <summary>Takes a reward.</summary>
    public static SceneObject Reward(string label, Rectangle place, Action? clicked = null, string? icon = null) =>
        Of(label, icon, place, clicked, Filled("reward", CutOf(place), Palette.Reward, halo: 0));

    /// <summary>A small glass button that shows only an icon.</summary>
    public static SceneObject Icon(string icon, Rectangle place, Action? clicked = null) => new(icon, place, new Image(), new Button(clicked) { Looks = Pane(CutOf(place), Palette.Holo) })
    {
        Children = [Frames.Scan(CutOf(place)), Content(IconFor(icon, place))],
    };

    /// <summary>As <see cref="Icon"/>, but it stays lit while it is on.</summary>
    public static SceneObject IconToggle(string icon, Rectangle place)
    {
        var (cut, looks) = (CutOf(place), Pane(CutOf(place), Palette.Holo));
        // Pane sets no look for a toggle that is both on and hovered. This one is the selected
        // look with corners added, so the mouse still gets an answer while the toggle is on.
        looks = looks with { SelectedHovered = looks.Selected! with { Overlays = [.. looks.Selected.Overlays!, Corners(cut, Palette.Holo)] } };
        return new(icon, place, new Image(), new Toggle { Looks = looks }) { Children = [Frames.Scan(cut), Content(IconFor(icon, place))] };
    }

    /// <summary>A still place that takes the clicks for an arrow that moves and fades. It shows itself only to the mouse.</summary>
    public static SceneObject TouchArea(Rectangle place, SceneObject arrow)
    {
        // The cut is fixed at 18 here, whatever the height of the place.
        var looks = Pane(18, Palette.Holo);
        // Keeps the sprite but clears its tint and has no overlays, so neither glass nor line is
        // seen.
        var unseen = new Look { Sprite = looks.Normal.Sprite, Tint = Color.Clear };
        // Hovered and pressed keep the looks of Pane, which is how the area appears under the
        // mouse. Disabled, it stays unseen but dims the arrow.
        looks = looks with { Normal = unseen, Disabled = unseen with { ContentTint = Palette.Off.WithAlpha(0.5f) } };
        return new("Touch area", place, new Image(), new Button { Looks = looks }) { Children = [arrow] };
    }

    /// <summary>A large glass button that holds whatever it is given. Locked, it stays readable.</summary>
    public static SceneObject Card(string name, Rectangle place, Action? clicked, params ReadOnlySpan<SceneObject> content) =>
        Card(name, place, clicked, Palette.Holo, [Line(18, Palette.Line.WithAlpha(0.5f))], content);

    /// <summary>A card that offers something for power stones, or power stones themselves.</summary>
    public static SceneObject StoneCard(string name, Rectangle place, Action? clicked, params ReadOnlySpan<SceneObject> content) =>
        Card(name, place, clicked, Palette.Stone, [new("frames/accent-18", Palette.Stone, Outset: 4)], content);

    /// <summary>
    /// Both kinds of card end here. The given lines must fit a cut of 18, since the sprites and
    /// scan lines are fixed to it.
    /// </summary>
    private static SceneObject Card(string name, Rectangle place, Action? clicked, Color light, Overlay[] lines, ReadOnlySpan<SceneObject> content)
    {
        var looks = Pane(18, light);
        // The lines replace the overlay at rest and go beneath those of the hovered look, so a
        // card keeps its own frame under the mouse. Disabled content gets Faint instead of the Off
        // of other glass buttons. Pressed and selected stay as Pane made them.
        looks = looks with
        {
            Normal = looks.Normal with { Sprite = "frames/glass-18", Overlays = lines },
            Hovered = looks.Hovered! with { Overlays = [.. lines, .. looks.Hovered.Overlays!] },
            Disabled = looks.Disabled! with { ContentTint = Palette.Faint },
        };
        return new(name, place, new Image(), new Button(clicked) { Looks = looks }) { Children = [Frames.Scan(18), .. content] };
    }

    /// <summary>The label of a button that was made here.</summary>
    public static Text LabelOf(SceneObject button) => button.Descendant("Content/Label")!.Require<Text>();

    /// <summary>
    /// The names "Content" and "Label" form the path that LabelOf searches, so they must change
    /// together. Only buttons made here have that label; icon buttons, toggles and cards don't,
    /// unless a card's content brings one.
    /// </summary>
    private static SceneObject Of(string label, string? icon, Rectangle place, Action? clicked, Looks looks, params ReadOnlySpan<SceneObject> below)
    {
        // The label has no size of its own; the layout of the content gives it room.
        var text = new SceneObject("Label", Place.Center(0, 0), new Text(label, TextStyles.Label));
        // An empty label would leave the object without a name, so it is called "Button" then.
        return new(label.Length > 0 ? label : "Button", place, new Image(), new Button(clicked) { Looks = looks })
        {
            Children = [.. below, icon is null ? Content(text) : Content(IconFor(icon, place), text)],
        };
    }

    /// <summary>
    /// Centres an icon and a label as one group, 12 apart; a lone widget is simply centred.
    /// </summary>
    private static SceneObject Content(params SceneObject[] widgets) =>
        new("Content", Place.Fill(), new HorizontalLayout(12) { Align = Anchor.Center, FitsContent = true }) { Children = widgets };

    private static SceneObject IconFor(string name, Rectangle button)
    {
        // A button 56 high gets an icon of 34.72; from about 58.1 on, the limit of 36 holds. The
        // height must be a fixed one, not that of stretched anchors.
        var size = MathF.Min(36, button.SizeDelta.Y * 0.62f);
        // White lets the content tint of the state come through unchanged.
        return Icons.Of(name, Place.Center(size, size), Color.White);
    }

    /// <summary>Large boxes lose more of their corners.</summary>
    private static int CutOf(Rectangle place) => place.SizeDelta.Y <= 64 ? 12 : 18;

    /// <summary>
    /// The line has 0.7 of its alpha at rest and gains full strength and corners when hovered. The
    /// disabled line takes the common line colour, not the given one, so disabled buttons look
    /// alike whatever their light.
    /// </summary>
    public static Looks Pane(int cut, Color line) => new()
    {
        Normal = new() { Sprite = $"frames/button-{cut}", ContentTint = Palette.Text, Overlays = [Line(cut, line.WithAlpha(0.7f))] },
        Hovered = new() { Sprite = $"frames/button-{cut}", ContentTint = Palette.Text, Overlays = [Line(cut, line), Corners(cut, line)] },
        Pressed = Pressed(cut),
        Selected = new() { Sprite = $"frames/selected-{cut}", ContentTint = Palette.Text, Overlays = [Halo(cut, line), Bold(cut, line)] },
        Disabled = new() { Sprite = $"frames/glass-{cut}", ContentTint = Palette.Off, Overlays = [Line(cut, Palette.Line.WithAlpha(0.3f))] },
    };

    /// <summary>
    /// Content is dark in every state, as the box behind it is filled. The halo strength counts
    /// only at rest: hovering swaps the halo for a white line and corners, and selecting brings it
    /// at full strength. The disabled sprite doesn't depend on the kind.
    /// </summary>
    private static Looks Filled(string kind, int cut, Color light, float halo) => new()
    {
        Normal = new() { Sprite = $"frames/{kind}-{cut}", ContentTint = Palette.Ink, Overlays = [Halo(cut, light.WithAlpha(halo))] },
        Hovered = new() { Sprite = $"frames/{kind}-{cut}", ContentTint = Palette.Ink, Overlays = [Line(cut, Color.White), Corners(cut, light)] },
        Pressed = Pressed(cut),
        Selected = new() { Sprite = $"frames/{kind}-{cut}", ContentTint = Palette.Ink, Overlays = [Halo(cut, light), Bold(cut, Color.White)] },
        Disabled = new() { Sprite = $"frames/off-{cut}", ContentTint = Palette.Ink },
    };

    /// <summary>
    /// Shared by glass and filled buttons and free of their colour, so all of them look the same
    /// while pressed. It is the only look here with an inset.
    /// </summary>
    public static Look Pressed(int cut) => new()
    {
        Sprite = $"frames/pressed-{cut}",
        ContentTint = Palette.Ink,
        Overlays = [Line(cut, Color.White)],
        Inset = 1.5f,
    };

    public static Overlay Line(int cut, Color color) => new($"frames/line-{cut}", color);

    public static Overlay Bold(int cut, Color color) => new($"frames/bold-{cut}", color);

    /// <summary>
    /// Reaches 4 beyond the box, as the corners made by Frames do.
    /// </summary>
    public static Overlay Corners(int cut, Color color) => new($"frames/corners-{cut}", color, Outset: 4);

    /// <summary>
    /// Reaches further out than the corners; an alpha of 0 keeps the overlay but hides it, as on
    /// reward buttons at rest.
    /// </summary>
    public static Overlay Halo(int cut, Color color) => new($"frames/halo-{cut}", color, Outset: 6);
}
