/*
 * Builds the scene tree of the turret screen and wires its parts into two components:
 * TurretManagementWindow for the whole screen and TurretInfoWindow for the panel that describes a
 * turret. Make creates the parts as locals, sets them as fields of the window and then places the
 * same instances in the tree, so a part has to appear in both places to be driven and seen. Cards
 * and bases are not in the tree at first: they are handed over as templates built from Card and
 * Base. Names, texts and pictures that depend on the game start empty or inactive.
 */
using System.Linq;
using Engine;
using Halvern.Battle.UI;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The window in which turrets are put on the hull. The tutorial points at its cards, bases and button by their places.</summary>
internal static class TurretWindow
{
    private static readonly TextStyle Name = new(40) { IsBold = true, IsCapitals = true, Spacing = 3, LineHeight = 1.15f };
    private static readonly TextStyle Hint = TextStyles.Body with { Size = 28 };
    private static readonly TextStyle CardName = TextStyles.Label with { Spacing = 1 };
    private static readonly TextStyle Caption = TextStyles.Heading with { Size = 30, Spacing = 2 };

    public static SceneObject Make()
    {
        var (backdrop, blocker, group) = (Backdrop(), Dialogs.Blocker(), new Group());
        var (leftGrid, rightGrid) = (SideGrid(Place.AlongLeft(168), isRight: false), SideGrid(Place.AlongRight(168), isRight: true));
        // A point without size on which the hull is anchored. Its -288 matches the grid in
        // Backdrop, so move both together or the hull leaves the middle of its grid.
        var deck = new SceneObject("Deck", Place.Center(-288, 28, 0, 0));

        // Kept in a local because the window needs this light itself, while the light of the
        // bottom line is only part of the tree.
        var deco = new Image(Palette.Holo);
        var topLine = Edge(Place.Top(0, 14, 1824, 16), isUpper: true, deco);
        var bottomLine = Edge(Place.Bottom(0, 38, 1824, 16), isUpper: false, new(Palette.Holo));
        // Two hairlines of 624 in a width of 1824 leave 576 free in the middle, where the 400 wide
        // kinds icon stands. The icon spans 210 to 250 from the bottom, so its middle is at 230,
        // level with this line.
        var listLine = new SceneObject("List line", Place.Bottom(0, 229, 1824, 2), new Group())
        {
            Children = [Hairline(Place.AlongLeft(624)), Hairline(Place.AlongRight(624))],
        };
        // Three separate objects in the same place, since the window holds the image of each on
        // its own. They are 460 wide on an icon of 400 and so reach 30 past it at either end.
        SceneObject[] arrows = [Arrows(), Arrows(), Arrows()];
        var kinds = new SceneObject("Kinds", Place.Bottom(0, 210, 400, 40), new Image("Battle/kinds")) { Children = arrows };
        // Aligned right here and left in the optical list, so both lists grow outwards from the
        // button. Two cards of 304 with a gap of 16 take 624 of the 776, the length of the
        // hairline above them. The two lists leave 1824 - 2 * 776 = 272 between them: the button's
        // 240 and 16 on either side.
        var physical = new SceneObject("Physical", Place.BottomLeft(48, 74, 776, 132), new HorizontalLayout(16) { Align = Anchor.Right });
        var optical = new SceneObject("Optical", Place.BottomRight(48, 74, 776, 132), new HorizontalLayout(16) { Align = Anchor.Left });

        var button = Buttons.Primary(GetText("TurretWindow_Resume"), Place.Center(240, 80));
        var resumeText = Buttons.LabelOf(button);
        resumeText.Style = Caption;
        // Added to the parent of the resume label, so both labels lie in the same spot of the
        // button. The window holds both objects and has to show one at a time.
        var startText = Texts.Of(GetText("TurretWindow_Start"), Place.Center(0, 0), Caption, Color.White).AddToScene(resumeText.SceneObject.Parent);
        var cover = new Image("frames/fill-18") { Color = Palette.Panel.WithAlpha(0.72f), IsTouchTarget = true };
        // The cover comes after the button and is a touch target, so while it is shown it dims the
        // button and takes the touches meant for it.
        var resume = new SceneObject("Resume", Place.Fill()) { Children = [button, new("Cover", Place.Center(240, 80), cover)] };
        var guide = new Image("frames/fill-18") { Color = Palette.Holo.WithAlpha(0.5f) };
        var outline = new Image("frames/bold-18") { Color = Palette.Holo };
        var row = new SceneObject("Row", Place.Fill())
        {
            Children =
            [
                physical,
                optical,
                new("Button", Place.Bottom(0, 100, 240, 80))
                {
                    Children = [new("Guide", Place.Center(240, 80), guide), new("Outline", Place.Center(240, 80), outline), resume],
                },
            ],
        };

        var titlePlate = Frames.WindowPlate(700, 96);
        // The array is needed: the names are read twice, for the tree and for the window's title
        // images. A bare Select would run ShipName again on the second reading, and the window
        // would hold images that are not in the tree. The order follows Hulls.Battleships, so an
        // index into that list also finds the title.
        var names = Hulls.Battleships.Select(ShipName).ToArray();
        var title = new SceneObject("Names", Place.Fill(), new Group()) { Children = names };
        // Has no picture yet. The window gets the tier pictures in a list that starts with tier 1,
        // so tier n is at index n - 1.
        var tier = new Image();

        // The size has to match that of the panel below, 616 x 664, as the title plate matches the
        // title's 700 x 96.
        var descriptionPlate = Frames.WindowPlate(616, 664);
        var portraitGround = PortraitGround();
        // The info window is made inside Description and fetched from its tree by FindBelow; the
        // null-forgiving mark there relies on Description placing one.
        var description = Description();

        var window = new TurretManagementWindow
        {
            _ignoreTimeScale = true,
            _uiGroup = group,
            _background = backdrop.Require<Group>(),
            _leftGrid = leftGrid.Rectangle,
            _rightGrid = rightGrid.Rectangle,
            _topLine = topLine.Require<Group>(),
            _topLineDeco = deco,
            _turretGroupTopLine = listLine.Require<Group>(),
            _turretGroupBottomLine = bottomLine.Require<Group>(),
            _turretGroupDamagePropertyIcon = kinds.Require<Image>(),
            _arrow1 = arrows[0].Require<Image>(),
            _arrow2 = arrows[1].Require<Image>(),
            _arrow3 = arrows[2].Require<Image>(),
            _resumeButton = resume,
            _resumeButtonResumeText = resumeText.SceneObject,
            _resumeButtonStartText = startText,
            _resumeButtonGuide = guide,
            _resumeButtonGuideOutline = outline,
            _resumeBlocker = cover,
            _titleBackground = titlePlate.Require<Image>(),
            _title = title.Require<Group>(),
            _battleshipTitleSprites = [.. names.Select(name => name.Require<Image>())],
            _battleshipNumberSprites = [.. Enumerable.Range(1, Hulls.Tiers).Select(number => GameResources.Require<Sprite>($"Tiers/{number}"))],
            _battleshipNumber = tier,
            _descriptionBackground = descriptionPlate.Require<Image>(),
            _descriptionGroup = description.Require<Group>(),
            _turretPortraitBackground = portraitGround.Require<Image>(),
            _turretInfoWindow = description.FindBelow<TurretInfoWindow>()!,
            _battleshipMaterial = Effects.Glitch(),
            _battleshipImageAnchor = deck.Rectangle,
            _turretRow = row.Rectangle,
            _physicalTurretButtonGroup = physical.Rectangle,
            _opticalTurretButtonGroup = optical.Rectangle,
            _turretBaseButtonTemplate = Template.Of(Base),
            _turretButtonTemplate = Template.Of(Card),
            _blocker = blocker,
        };
        // Subscribed here because the handler belongs to the window, which can be made only after
        // the button it refers to.
        button.Require<Button>().Clicked += window.OnClickResume;
        // The order of the children is the order of layers: the backdrop lies beneath, and the
        // blocker comes last so that it covers the cards, the bases and the button.
        return new("TurretManagementWindow", Place.Screen(), new Canvas(ScreenOrder.TurretWindow), group, window)
        {
            Children =
            [
                backdrop,
                leftGrid,
                rightGrid,
                topLine,
                listLine,
                bottomLine,
                kinds,
                deck,
                new("Title", Place.TopLeft(48, 40, 700, 96)) { Children = [titlePlate, title, new("Tier", Place.Right(30, 0, 58, 72), tier)] },
                new("Panel", Place.TopRight(48, 160, 616, 664)) { Children = [descriptionPlate, portraitGround, description] },
                row,
                blocker,
            ],
        };
    }

    /// <summary>
    /// As a touch target it takes touches that hit nothing above it, so they do not reach what is
    /// behind the window.
    /// </summary>
    private static SceneObject Backdrop() => new("Backdrop", Place.Fill(), new Group(), new Image("Battle/dock") { IsTouchTarget = true })
    {
        Children = [new("Grid", Place.Center(-288, 0, 1400, 1080), new Image("Battle/grid"))],
    };

    /// <summary>
    /// The mirroring is on the inner picture, not on the outer object, because the window is given
    /// the outer rectangle and can move it without meeting a negative scale.
    /// </summary>
    private static SceneObject SideGrid(Rectangle place, bool isRight) => new("Side grid", place)
    {
        Children = [new("Picture", Place.Fill(), new Image("Battle/side-grid")) { Scaled = new(isRight ? -1 : 1, 1, 1) }],
    };

    /// <summary>A line along the screen with a step in its middle, on which a light stands.</summary>
    private static SceneObject Edge(Rectangle place, bool isUpper, Image light) => new("Edge", place, new Group())
    {
        Children =
        [
            new("Line", Place.Fill(), new Image("Battle/edge"))
            {
                // Flips the picture together with its light, so one drawing serves both edges of
                // the screen. The light sits near the top of the line and thus ends up near the
                // bottom of the upper one. The outer object stays unscaled.
                Scaled = new(1, isUpper ? -1 : 1, 1),
                Children = [new("Light", Place.Top(0, 1, 116, 4), light)],
            },
        ],
    };

    private static SceneObject Hairline(Rectangle place) => Frames.Rule(place, Palette.Line.WithAlpha(0.4f));

    /// <summary>One at each end, pointing at the two lists.</summary>
    private static SceneObject Arrows() => new("Arrows", Place.Center(460, 20), new Image("Battle/arrows"));

    /// <summary>
    /// Takes the size from the picture, so names of different lengths keep their proportions and
    /// share a left edge at 28. The picture has to exist, as its size is read at once. The names
    /// lie on top of one another and start inactive; the window has to switch one on.
    /// </summary>
    private static SceneObject ShipName(string ship)
    {
        var name = new Image($"Names/{ship}");
        return new(ship, Place.Left(28, 0, name.Sprite!.Size.X, name.Sprite.Size.Y), name) { Active = false };
    }

    /// <summary>
    /// Built apart from Description and placed before it, so the portrait is drawn over it and the
    /// window can hold it separately. The portrait is larger, 264 x 210 against 232 x 188, and
    /// stands out 16 above the ground.
    /// </summary>
    private static SceneObject PortraitGround() => new(
        "Portrait ground", Place.TopLeft(24, 24, 232, 188), new Image("frames/fill-18", new Overlay("frames/line-18", Palette.Line.WithAlpha(0.6f))) { Color = Color.Hex("#0A2236") })
    {
        Children = [Frames.FadingAlong(Frames.Scan(18), Frames.Glow(Place.Center(228, 180), Palette.Holo, 0.3f), new("Dial", Place.Center(164, 164), new Image("Rewards/dial")))],
    };

    private static SceneObject Description()
    {
        var (portrait, icon) = (new RawImage(), new Image());
        var name = Texts.Of("", Place.TopLeft(324, 24, 272, 188), Name, Palette.Text, wraps: true);
        name.Require<Text>().Align = Anchor.Left;
        // Offers smaller steps of the same style, 40, 34 and 28, for names that do not fit into
        // 272 x 188. Spacing shrinks along with the size.
        name.Add(new FittingText(Name, Name with { Size = 34, Spacing = 2 }, Name with { Size = 28, Spacing = 1 }));
        var text = Texts.Body("", Place.TopLeft(28, 228, 560, 72));
        var hint = Texts.Of(GetText("TurretWindow_Hint"), Place.TopLeft(284, 24, 308, 188), Hint, Palette.Text, wraps: true);
        hint.Require<Text>().Align = Anchor.Left;
        var sign = Icons.Of("turret", Place.TopLeft(104, 82, 72, 72), Palette.Holo.WithAlpha(0.7f));
        // Both are tied to the name text, which starts empty. The hint spans 284 to 592 across and
        // the name 324 to 596 at the same height, so the two must not be seen together.
        foreach (var guide in new[] { hint, sign })
            guide.Add(new StandsInFor(name.Require<Text>()));
        var rows = Attributes.List("Rows", Place.Fill());
        // Starts without height on the lower edge of the values, while the rows fill the same area
        // from end to end.
        var lines = Attributes.List("Lines", Place.AlongBottom(0));
        var info = new TurretInfoWindow
        {
            _ignoreTimeScale = true,
            _physicalIconSprite = GameResources.Require<Sprite>("icons/physical"),
            _opticalIconSprite = GameResources.Require<Sprite>("icons/optical"),
            _portrait = portrait,
            _portraitMaterial = Effects.Glitch(),
            _damagePropertyIcon = icon,
            _name = name.Require<Text>(),
            _description = text.Require<Text>(),
            _attributeGroup = rows.Require<VerticalLayout>(),
            _attributeTemplate = Template.Of(Attributes.TurretRow),
            _additionalAttributeGroup = lines.Require<VerticalLayout>(),
            _additionalAttributeTemplate = Template.Of(Attributes.BattleLine),
        };
        // The nine lines run from 318 to 318 + 38 * 8 = 622 and enclose eight rows of 38, which is
        // the 304 height of the values. They come before the values and so lie under the text. A
        // change of row height has to be made in both places.
        return new("Description", Place.Fill(), new Group())
        {
            Children =
            [
                new("Portrait", Place.TopLeft(18, 8, 264, 210), portrait),
                new("Kind", Place.TopLeft(274, 98, 40, 40), icon),
                name,
                sign,
                hint,
                text,
                .. Enumerable.Range(0, 9).Select(EmptyRowLine),
                new("Values", Place.TopLeft(24, 320, 568, 304), info) { Children = [rows, lines] },
            ],
        };
    }

    /// <summary>Rules the panel, so that it reads as a table before a turret is selected.</summary>
    private static SceneObject EmptyRowLine(int row) => Frames.Rule(Place.AlongTop(1.5f, y: 318 + 38 * row, margin: 24), Palette.Line.WithAlpha(0.16f));

    private static SceneObject Card()
    {
        var selected = new Image("frames/selected-18", new Overlay("frames/halo-18", Palette.Holo, Outset: 6), new Overlay("frames/bold-18", Palette.Holo));
        var (portrait, disabled) = (new Image(), new Image("frames/fill-18") { Color = Palette.Space });
        var name = Texts.Of("", Place.Fill(134, 72, 8, 22), CardName, Palette.Text);
        name.Require<Text>().Align = Anchor.Left;
        name.Add(new FittingText(CardName, CardName with { Size = 20, Spacing = 0.5f }));
        var cost = Texts.Of("", Place.BottomLeft(168, 24, 64, 40), TextStyles.Number with { Size = 30 }, Palette.StoneText);
        cost.Require<Text>().Align = Anchor.Left;
        // Both signs get the same place, 30 wide at -37, which leaves 7 before the number. As
        // children of the cost they move with it. Their order matters: the first is handed over as
        // the stone sign, the second as the core sign.
        var currencies = HudButtons.Currencies(() => Place.Left(-37, 0, 30, 30));
        foreach (var sign in currencies)
            sign.AddToScene(cost);
        // Stands where the currency signs do: it spans 132 to 164, and a sign 131 to 161, since
        // the cost begins at 168. Lock and sign would cover each other if shown at once.
        var padlock = Icons.Of("lock", Place.BottomLeft(132, 28, 32, 32), Palette.Faint);

        Look rest = new() { Overlays = [new("frames/line-18", Palette.Line.WithAlpha(0.55f))] };
        Look hovered = new() { Overlays = [new("frames/line-18", Palette.Holo), new("frames/corners-18", Palette.Holo, Outset: 4)] };
        // Pressed reuses the hovered look, so the frame does not fall back to rest during a touch.
        var hover = new Button { Looks = new() { Normal = rest, Hovered = hovered, Pressed = hovered } };
        return new("Card", Place.Center(304, 132), new Group(), new Image("frames/glass-18"), hover, new TurretButton
        {
            _ignoreTimeScale = true,
            _selected = selected,
            _portrait = portrait,
            _name = name.Require<Text>(),
            _disabled = disabled,
            _lock = padlock.Require<Image>(),
            _cost = cost.Require<Text>(),
            _stoneSign = currencies[0],
            _coreSign = currencies[1],
            _disabledOpacity = 0.62f,
        })
        {
            // The disabled cover lies over the portrait, name and cost and dims them, while the
            // padlock comes after it and stays bright.
            Children =
            [
                new("Selected", Place.Fill(), selected),
                Frames.Scan(18),
                new("Portrait", Place.Left(-10, 0, 160, 128), portrait),
                name,
                cost,
                new("Disabled", Place.Fill(), disabled),
                padlock,
            ],
        };
    }

    /// <summary>It is touched in a smaller area than its rings: some bases are only 69 apart.</summary>
    private static SceneObject Base()
    {
        var (marker, inner, outer) = (new Image("Battle/base"), new Image("Battle/base-inner"), new Image("Battle/base-outer"));
        // The tint clears the object's own image, which has no picture and serves only as the area
        // to touch; the content tint colours the rings at rest.
        Look rest = new() { Tint = Color.Clear, ContentTint = Palette.Holo };
        Look hovered = new() { Tint = Color.Clear, Overlays = [new("Battle/base-halo", Palette.Holo, Outset: 28)] };
        var button = new Button { Looks = new() { Normal = rest, Hovered = hovered, Pressed = hovered with { Inset = 4 } } };
        // With 64 to touch, bases 69 apart keep 5 between their areas, whereas their 84 wide rings
        // overlap by 15.
        return new("Base", Place.Center(64, 64), new Group(), new Image(), button, new TurretBaseButton
        {
            _ignoreTimeScale = true,
            _innerRotator = inner,
            _outerRotator = outer,
            _background = marker,
            _pointerEnterScale = 1.2f,
            _disabledOpacity = 0.4f,
        })
        {
            // The rings turn in opposite directions at different speeds; the marker between them
            // has a fixed turn and no rotator.
            Children =
            [
                new("Marker", Place.Center(84, 84), marker) { Turned = new(0, 0, -45) },
                new("Inner", Place.Center(84, 84), inner, new Rotator { RotationSpeed = new(0, 0, 30) }),
                new("Outer", Place.Center(84, 84), outer, new Rotator { RotationSpeed = new(0, 0, -20) }),
            ],
        };
    }
}
