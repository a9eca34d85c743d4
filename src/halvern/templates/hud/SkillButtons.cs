/*
 * Builds the two kinds of skill button, one that is clicked and one that is toggled. Once and
 * Toggled each make their control, let Of build everything the kinds share, and then fill the
 * fields that only their kind uses. Of creates the graphics, stores them in the skill and hangs
 * them into the tree through Face and PriceTag. Many parts have no field: they follow the enable
 * picture or one of the two blinds, so changing those graphics changes the plates, frames and
 * lines as well.
 */
using System;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The buttons of skills. Their pictures are bare icons; the plates behind them follow the icons' blinds.</summary>
internal static class SkillButtons
{
    public const float Size = 140;

    private const int Cut = 24;

    public static SceneObject Once()
    {
        // Made before the skill because Face needs the control for the button's object and for the
        // Held group.
        var button = new Button { Looks = Looks() };
        var skill = Of<BattleshipSkillButton>(button);
        skill._button = button;
        return skill.SceneObject;
    }

    public static SceneObject Toggled()
    {
        var toggle = new Toggle { Looks = Looks() };
        var mark = new Image("frames/diamond") { Color = Palette.Text };
        var lamp = new SceneObject("Lamp", Place.TopRight(9, 9, 18, 18), new Image("frames/diamond-line") { Color = Palette.Text })
        {
            Children = [new("Mark", Place.Fill(), mark)],
        };
        // The lamp goes in as an extra, which Face puts below the Held group, so the plate of a
        // held button covers it.
        var skill = Of<BattleshipSKillToggleButton>(toggle, lamp);
        (skill._toggle, skill._toggleActMark) = (toggle, mark);
        return skill.SceneObject;
    }

    /// <summary>All that both kinds have.</summary>
    private static T Of<T>(Control control, params ReadOnlySpan<SceneObject> extras) where T : BattleshipSkillButton, new()
    {
        // Supplies the guide, outline and blocker for the fields, and their objects for the end of
        // the child list, where they lie over the button.
        var opening = new HudButtons.Opening();
        var currencies = HudButtons.Currencies(() => Place.Center(26, 26));
        // These are variables because _info is built inside the initializer below, which can't
        // read the fields of a skill that is still being made.
        var (enable, durationBlind) = (new Image(), new Image());
        var name = new Text("", TextStyles.Caption with { IsBold = true, Spacing = 0 }) { Color = Palette.Text.WithAlpha(0.85f) };
        var cost = new Text("", TextStyles.Number with { Size = 26 }) { Color = Palette.StoneText };
        var skill = new T
        {
            _buttonGuide = opening.Guide,
            _buttonGuideOutline = opening.Outline,
            _blocker = opening.Blocker,
            _buttonImage = new(),
            _disabled = new(),
            _enable = enable,
            _pressed = new(),
            _durationBlind = durationBlind,
            _coolBlind = new() { Material = new() { Color = Color.White.WithAlpha(0.15f) } },
            _coolTimeText = new("", TextStyles.Title with { Spacing = 0 }) { Color = Palette.Text, OutlineColor = Palette.Space, OutlineWidth = 2 },
            _name = name,
            _cost = cost,
            _costIcons = Array.ConvertAll(currencies, icon => icon.Require<Image>()),
            _lock = HudButtons.Lock(Cut, padlock: Place.Bottom(0, 62, 48, 48)),
            _info = new("Info", Place.Fill()) { Children = [new("Name", Place.Bottom(0, 21, 124, 26), name), PriceTag(currencies, cost, enable, durationBlind)] },
        };
        // Returns the component so that the callers can fill in their own fields; they get the
        // root back through SceneObject. As the lock comes before _info, name and price stay
        // readable on a locked button.
        return new SceneObject("Skill", Place.Center(Size, Size), skill)
        {
            Children = [Face(skill, control, extras), skill._lock, skill._info, .. opening.Parts],
        }.Require<T>();
    }

    /// <summary>
    /// The layers go from back to front. While the duration blind shows, the lit picture lies at
    /// the back, Level covers it up to its height with a plate and the dark icon, and the edge
    /// closes the stack. The seconds lie above these, and the Held group covers everything before
    /// it.
    /// </summary>
    private static SceneObject Face(BattleshipSkillButton skill, Control control, ReadOnlySpan<SceneObject> extras) =>
        new("Button", Place.Fill(), skill._buttonImage, control)
        {
            Children =
            [
                Frames.Scan(Cut),
                Frames.ShownWith(skill._durationBlind, new SceneObject("Acting", Place.Fill(), new Image("frames/stone-24"))),
                Frames.ShownWith(skill._coolBlind, CoolPlate(skill._coolBlind)),
                Picture("Disabled", skill._disabled),
                Picture("Enable", skill._enable),
                Picture("Cool", skill._coolBlind),
                Frames.ShownWith(skill._durationBlind, LitPicture(skill._enable), Level(skill._durationBlind), Edge(Palette.Stone)),
                Picture("Seconds", skill._coolTimeText),
                .. extras,
                HudButtons.WhileHeld(
                    control,
                    new SceneObject("Plate", Place.Fill(), new Image("frames/primary-24", Buttons.Bold(Cut, Color.White))),
                    Picture("Pressed", skill._pressed)),
            ],
        };

    private static Looks Looks()
    {
        // Hovering takes over the overlays of the ready look and adds corners, so a change to the
        // ready look carries over. The two Selected looks matter for the toggle.
        var ready = new Look { Sprite = "frames/button-24", Overlays = [Buttons.Halo(Cut, Palette.Holo.WithAlpha(0.8f)), Buttons.Bold(Cut, Palette.Holo)] };
        var hovered = new Look { Sprite = "frames/selected-24", Overlays = [.. ready.Overlays, Buttons.Corners(Cut, Palette.Holo)] };
        return new()
        {
            Normal = ready,
            Hovered = hovered,
            Pressed = hovered,
            Selected = new() { Sprite = "frames/glass-24" },
            SelectedHovered = new() { Sprite = "frames/glass-24", Overlays = [Buttons.Corners(Cut, Palette.StoneText)] },
            Disabled = new() { Sprite = "frames/glass-24", Overlays = [Buttons.Line(Cut, Palette.Line.WithAlpha(0.4f))] },
        };
    }

    // Counted from the bottom, since the level of an acting skill is.
    private static Rectangle PicturePlace() => Place.Bottom(0, 52, 72, 72);

    /// <summary>
    /// The pictures of all states share one place, from 52 to 124 above the bottom, so they cover
    /// each other exactly. The padlock has the same middle, 88: 2 for the inset, 62 for its offset
    /// and half of its 48.
    /// </summary>
    private static SceneObject Picture(string name, Graphic picture) => new(name, PicturePlace(), picture);

    /// <summary>
    /// The enable image already hangs in its own object, so this is a second image that takes its
    /// picture from it.
    /// </summary>
    private static SceneObject LitPicture(Image enable) => new("Lit", PicturePlace(), new Image(), new PictureOf(enable));

    /// <summary>
    /// The plate sets only the kind of filling, clockwise; how far it is filled comes from the
    /// cooling blind.
    /// </summary>
    private static SceneObject CoolPlate(Image blind) => new(
        "Plate", Place.Fill(), new Image("Battle/plate") { Color = Palette.Holo.WithAlpha(0.2f), Mode = ImageMode.FillClockwise }, new FillsWith(blind));

    /// <summary>Cuts plate and dark icon off at one height, which sinks as the skill runs out.</summary>
    private static SceneObject Level(Image blind) => new("Level", Place.Fill(), new ClipArea(), new RisesWith(blind))
    {
        Children =
        [
            new("Plate", Place.Bottom(0, 0, Size, Size), new Image("Battle/plate") { Color = Palette.Stone.WithAlpha(0.85f) }),
            Picture("Duration", blind),
        ],
    };

    private static SceneObject Edge(Color color) => new("Edge", Place.Fill(), new Image("frames/bold-24", Buttons.Halo(Cut, color)) { Color = color });

    /// <summary>Its line takes the colour of the button's.</summary>
    private static SceneObject PriceTag(SceneObject[] currencies, Text cost, Image enable, Image durationBlind) =>
        new("Tag", Place.Bottom(0, -23, 96, 38), new Image("frames/fill-8", Buttons.Line(8, Palette.Line.WithAlpha(0.5f))) { Color = Palette.Space })
        {
            // The tag reaches from 23 below the button to 15 above its bottom, which leaves 6 up
            // to the name. Both lines lie in the same place, and the one for the duration comes
            // later, so it covers the other when both show.
            Children =
            [
                Frames.ShownWith(enable, Frames.Line(8, Palette.Holo)),
                Frames.ShownWith(durationBlind, Frames.Line(8, Palette.Stone)),
                new("Price", Place.Fill(), new HorizontalLayout(4) { Align = Anchor.Center, FitsContent = true })
                {
                    // Both currencies stand before the number. The layout fits its content, so the
                    // row is centred anew when the number changes its width.
                    Children = [.. currencies, new("Cost", Place.Center(0, 0), cost)],
                },
            ],
        };
}
