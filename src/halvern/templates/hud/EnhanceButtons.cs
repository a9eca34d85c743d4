/*
 * Builds the card of one enhancement as a tree of scene objects with a BattleshipEnhanceButton on
 * its root. Make first creates the graphics that the component has to reach and stores them in its
 * fields; Info and Card then hang the same instances into the tree. Each such graphic therefore
 * has two ends, a field and a place: one that is stored but not hung is never seen, and one that
 * is hung but not stored is out of the component's reach. The HUD wraps Make in a template and
 * receives finished cards from it.
 */
using System;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Looks;
using Halvern.Battle.UI;

/// <summary>The cards of enhancements: the picture on the left, level and price on the right, name, marks and bonuses below.</summary>
internal static class EnhanceButtons
{
    /// <summary>
    /// The HUD sizes its column and the covers of its blocker by these two, so cards and covers
    /// stay equal. The texts below the card lie outside this height.
    /// </summary>
    public const float Width = 216;
    public const float Height = 112;

    private const int Cut = 18;
    /// <summary>
    /// Splits the card: the picture has the left 100, and level and price share the remaining 116
    /// of 216.
    /// </summary>
    private const float PictureWidth = 100;
    private const float Dimmed = 0.55f;

    public static SceneObject Make()
    {
        var opening = new HudButtons.Opening();
        // The delegate runs once for each currency, so every icon asks for a place of its own. It
        // starts 32 left of the cost text and is 28 wide, which leaves a gap of 4 before the
        // number.
        var currencies = HudButtons.Currencies(() => Place.Left(-32, 0, 28, 28));
        var enhance = new BattleshipEnhanceButton
        {
            _buttonGuide = opening.Guide,
            _buttonGuideOutline = opening.Outline,
            _blocker = opening.Blocker,
            _button = new() { Looks = Looks() },
            _disabled = new(),
            _enable = new(),
            _pressed = new(),
            _icons = Array.ConvertAll(currencies, icon => icon.Require<Image>()),
            _cost = new("", TextStyles.Number) { Color = Palette.StoneText, Align = Anchor.Left },
            _maxCount = Texts.Of(StringTable.GetText("BattleHUD_Max"), Place.Center(0, -26, 104, 36), TextStyles.Label, Palette.Reward),
            _lock = HudButtons.Lock(Cut, padlock: Place.Left(24, 0, 48, 48)),
            _infoBackground = new("frames/fade") { Color = Palette.Space.WithAlpha(0.45f) },
            _lv = new(StringTable.GetText("BattleHUD_Level"), TextStyles.Number) { Color = Palette.Text },
            _count = new("", TextStyles.Number) { Color = Palette.Text },
            _name = new("", TextStyles.Label with { Size = 22, Spacing = 1.5f }) { Color = Palette.Text, Align = Anchor.Left },
            _indicator = Template.Of(Indicator).New().Require<BattleshipEnhanceButtonIndicator>(),
            _physicalDamageValue = Bonus("physical", "Damage", Palette.PhysicalText),
            _physicalAttackSpeedValue = Bonus("speed", "Rate", Palette.PhysicalText),
            _opticalDamageValue = Bonus("optical", "Damage", Palette.OpticalText),
            _opticalAttackSpeedValue = Bonus("speed", "Rate", Palette.OpticalText),
            _powerStoneSenserRangeValue = Bonus("sensor", "Range", Palette.StoneText),
            _maxCoreRateValue = Bonus("core", "Core", Palette.Core),
            _generateCoreValue = Bonus("rise", "Recharge", Palette.Core),
        };
        // Info reads the fields filled above, so it can't run inside the initializer. It must also
        // come before the return, which hangs _info into the tree.
        enhance._info = Info(enhance);

        // The tint on the root and the tree in Card get the same two images, so whatever the tint
        // does to them shows on the card.
        var wash = new Image("Battle/wash") { Color = Color.White.WithAlpha(0.22f) };
        var line = new Image("frames/bold-18") { Color = Color.White.WithAlpha(0.9f) };
        // Later children lie on top. The lock thus darkens the card but leaves level and name in
        // Info readable, and the parts of the opening come over all of it.
        return new("Enhance", Place.Center(Width, Height), enhance, new EnhanceTint(wash, line))
        {
            Children = [Card(enhance, wash, line, currencies), enhance._lock, enhance._info, .. opening.Parts],
        };
    }

    private static Looks Looks()
    {
        // Hovering and pressing share one look. What sets a press apart is the Held group in Card.
        var hovered = new Look { Sprite = "frames/selected-18", Overlays = [Buttons.Halo(Cut, Palette.Text), Buttons.Corners(Cut, Palette.Text)] };
        return new()
        {
            Normal = new() { Sprite = "frames/glass-18" },
            Hovered = hovered,
            Pressed = hovered,
            Disabled = new() { Sprite = "frames/glass-18", Overlays = [Buttons.Line(Cut, Palette.Line.WithAlpha(0.35f))] },
        };
    }

    /// <summary>
    /// The pictures for Disabled, Enable and Pressed share one place, so it is their order and
    /// their being shown or hidden that decides which is seen. Held comes last: its plate covers
    /// the picture cell, and the pressed picture lies on that plate. Cost and maximum overlap too,
    /// both 26 off the middle, so they are legible only one at a time.
    /// </summary>
    private static SceneObject Card(BattleshipEnhanceButton enhance, Image wash, Image line, SceneObject[] currencies) =>
        new("Button", Place.Fill(), new Image(), enhance._button)
        {
            Children =
            [
                Frames.Scan(Cut),
                new("Wash", PictureCell(), wash, new Group(), new ShownWith(enhance._enable, least: 0.25f)),
                Frames.ShownWith(enhance._enable, new SceneObject("Line", Place.Fill(), line)),
                Picture("Disabled", enhance._disabled),
                Picture("Enable", enhance._enable),
                new("Price", Place.AlongRight(Width - PictureWidth), new Group(), new ShownWith(enhance._enable, Dimmed))
                {
                    Children =
                    [
                        new("Rule", Place.Center(92, 1), new Image(Palette.Line.WithAlpha(0.35f))),
                        new("Cost", Place.Center(22, -26, 64, 36), enhance._cost) { Children = currencies },
                        enhance._maxCount,
                    ],
                },
                HudButtons.WhileHeld(
                    enhance._button,
                    new SceneObject("Plate", PictureCell(), new Image("Battle/wash") { Color = Palette.Text }),
                    new SceneObject("Line", Place.Fill(), new Image("frames/bold-18")),
                    Picture("Pressed", enhance._pressed)),
            ],
        };

    private static Rectangle PictureCell() => Place.AlongLeft(PictureWidth);

    /// <summary>
    /// 18 + 64 + 18 fills the cell of 100, which centres the picture at 50. The padlock has the
    /// same middle: 2 for the lock's inset, 24 for its offset and half of its 48.
    /// </summary>
    private static SceneObject Picture(string name, Image picture) => new(name, Place.Left(18, 0, 64, 64), picture);

    /// <summary>
    /// Fills the card but reaches below it. Name and marks take 118 to 148, counted from the card's
    /// top, and the bonuses start at 149 with room for three rows of 26, down to 227. The HUD's
    /// column has to keep that much free before the next card.
    /// </summary>
    private static SceneObject Info(BattleshipEnhanceButton enhance) => new("Info", Place.Fill())
    {
        Children =
        [
            new("Background", Place.TopLeft(0, Height + 6, Width, 30), enhance._infoBackground),
            new("Level", Place.TopRight(0, 10, Width - PictureWidth, 40), new Group(), new ShownWith(enhance._enable, Dimmed),
                new HorizontalLayout(8) { Align = Anchor.Center, FitsContent = true })
            {
                Children = [new("Label", Place.Center(0, 0), enhance._lv), new("Count", Place.Center(0, 0), enhance._count)],
            },
            new("Name", Place.TopLeft(2, Height + 6, 122, 30), enhance._name),
            new("Marks", Place.TopRight(2, Height + 6, 88, 30), new HorizontalLayout(3) { Align = Anchor.Right })
            {
                Children = [enhance._indicator.SceneObject],
            },
            new("Bonuses", Place.TopLeft(2, Height + 37, Width, 78), new VerticalLayout())
            {
                Children =
                [
                    enhance._physicalDamageValue.SceneObject,
                    enhance._physicalAttackSpeedValue.SceneObject,
                    enhance._opticalDamageValue.SceneObject,
                    enhance._opticalAttackSpeedValue.SceneObject,
                    enhance._powerStoneSenserRangeValue.SceneObject,
                    enhance._maxCoreRateValue.SceneObject,
                    enhance._generateCoreValue.SceneObject,
                ],
            },
        ],
    };

    private static SceneObject Indicator()
    {
        // Both start disabled, so a new mark shows just its base in the off colour. Flash is the
        // later child and lies over Active.
        var (active, flash) = (new Image { Enabled = false }, new Image { Enabled = false });
        return new("Mark", Place.Center(6, 12), new Image(Palette.Off), new BattleshipEnhanceButtonIndicator { _active = active, _effect = flash })
        {
            Children = [new("Active", Place.Fill(), active), new("Flash", Place.Fill(), flash)],
        };
    }

    /// <summary>
    /// The kind is used twice, as the object's name and as the end of the text key: "Damage" reads
    /// BattleHUD_BonusDamage. Physical and optical rows of one kind therefore share their format
    /// and differ in colour. Icon and value start disabled, so a row is blank until both are
    /// enabled.
    /// </summary>
    private static BattleshipEnhanceButtonValue Bonus(string icon, string kind, Color color)
    {
        var bonus = new BattleshipEnhanceButtonValue
        {
            _icon = new($"icons/{icon}") { Color = color, Enabled = false },
            _value = new("", TextStyles.Caption) { Color = color, Align = Anchor.Left, Enabled = false },
            _format = StringTable.GetText("BattleHUD_Bonus" + kind),
        };
        // Returns the component, but only once it is attached to its object, since Info later asks
        // it for that SceneObject.
        return new SceneObject(kind, Place.Center(Width, 26), new Group(), bonus)
        {
            Children = [new("Icon", Place.Left(0, 0, 20, 20), bonus._icon), new("Value", Place.Left(26, 0, Width - 26, 26), bonus._value)],
        }.Require<BattleshipEnhanceButtonValue>();
    }
}
