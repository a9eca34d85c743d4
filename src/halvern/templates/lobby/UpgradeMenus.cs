/*
 * Builds the frame shared by the upgrade menus around a stage that the caller supplies. Make
 * creates the item column, the attribute panel and the bottom row, gives their components to an
 * UpgradeMenu and wires the upgrade button to it. The stage's widgets go onto the same canvas, its
 * scenery goes beside the canvas, and its handler sits on the same object as the menu. The items
 * themselves are not created here: the menu receives an empty toggle group and the template that
 * Item builds.
 */
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>What all upgrade menus have: the column of items, the frame of the stage with its rows, and the bottom row.</summary>
internal static class UpgradeMenus
{
    /// <summary>
    /// With items 112 high, the next one starts 128 further down; five items take 5 * 112 + 4 * 16
    /// = 624.
    /// </summary>
    private const float ItemGap = 16;

    private static readonly TextStyle ItemName = new(28) { IsBold = true, IsCapitals = true, Spacing = 2 };

    /// <param name="title">The id of its title.</param>
    /// <param name="stage">What only this menu has.</param>
    /// <param name="levelUp">Opens after each upgrade.</param>
    /// <param name="unlock">Opens when a level hands something out.</param>
    public static UpgradeMenu Make(string title, UpgradeStages.Parts stage, LevelUpWindow levelUp, UnlockWindow unlock)
    {
        // The manager is looked up at the click, so the menu can be built before it exists.
        var back = MenuParts.BackButton(() => LobbyManager.Instance.OnClickBackInBattleshipUpgradeMenu());
        var heading = MenuParts.Title();
        // Its left edge at 472 is where the wire of a selected item ends; see Selection for the
        // sum.
        var outline = MenuParts.Outline(left: 472, width: 1400);
        var items = new SceneObject("Items", Place.AlongTop(0), new ToggleGroup(), new VerticalLayout(ItemGap));
        // Repeats the left edge and width of the right side in UpgradeStages, 1212 and 636. The
        // descriptions there end at 356, ten above this panel, so these numbers have to move
        // together.
        var attributes = Attributes.UpgradePanel(Place.TopLeft(1212, 366, 636, 32));
        var (description, button) = (Description(), Button());
        // The wells are as wide as the description and the button that lie in them, 1380 and 420.
        // A new width has to be set in both places.
        var bottom = MenuParts.BottomRow(
            Frames.Well(Place.AlongLeft(1380), 18),
            Frames.Well(Place.AlongRight(420), 18),
            description.SceneObject,
            button.SceneObject);
        var blocker = Dialogs.Blocker();

        var menu = new UpgradeMenu
        {
            _outline = outline.Require<Image>(),
            _upgradeAttributes = attributes.Require<UpgradeAttributeWindow>(),
            _upgradeDescription = description,
            _upgradeButton = button,
            _bottomArea = bottom.Rectangle,
            _upgradeItemGroup = items.Require<ToggleGroup>(),
            _upgradeItemTemplate = Template.Of(Item),
            _backButton = back.Rectangle,
            _menuTitle = heading.Require<Text>(),
            _blocker = blocker,
            _levelUpWindow = levelUp,
            _unlockWindow = unlock,
        };
        // Wired only now, because the handler belongs to the menu created above.
        button._button.Clicked += menu.OnClickUpgrade;

        var screen = new SceneObject("Screen", Place.Screen(), new Canvas())
        {
            Children = [back, heading, .. stage.Widgets, outline, Column(items), attributes, bottom, blocker],
        };
        // The id becomes the name of the root object. Scenery stays outside the screen object,
        // since it stands in the world and not on the canvas. A stage without scenery passes an
        // empty array, which adds nothing.
        return new SceneObject(title) { Components = [menu, stage.Handler], Children = [.. stage.Scenery, screen] }.Require<UpgradeMenu>();
    }

    /// <summary>A ruler fills what the items leave free, down to the stage's lower edge.</summary>
    private static SceneObject Column(SceneObject items) =>
        new("Column", Place.TopLeft(32, 112, 456, 776), new ClipArea(), new VerticalLayout(24) { Padding = new(16, 0, 0, 16), FitsContent = true })
        {
            // The layout stacks in this order, so the ruler moves down as the menu adds items.
            Children = [items, new("Ruler", Place.Center(26, 496), new Image("Lobby/ruler"))],
        };

    /// <summary>
    /// Several parts share a place: level and padlock, stone and mineral, price and status. All are
    /// present in the template, and UpgradeItem holds references to the variants, so which one is
    /// seen must be decided there for each item.
    /// </summary>
    private static SceneObject Item()
    {
        var level = new Text("", new TextStyle(40) { IsBold = true }) { Color = Color.White };
        // 26 + 36 + 26 = 88 centres the padlock in the shade on the left.
        var padlock = Icons.Of("lock", Place.Left(26, 0, 36, 36), Color.White);
        var name = new Text("", ItemName) { Color = Color.White, Align = Anchor.Left };
        var cost = new Text("", TextStyles.Number with { Size = 30 }) { Align = Anchor.Left };
        var stone = Icons.Of("stone", Place.Left(-3, 0, 32, 32), Palette.Stone);
        var mineral = Icons.Of("adamant", Place.Left(-3, 0, 32, 32), Palette.Reward);
        var status = new Text("", TextStyles.Body) { Align = Anchor.Left };
        var toggle = new Toggle { Looks = ItemLooks() };
        var (deco, mark, blocker) = (Selection(), ShipTags.Upgradable(size: 32), Dialogs.Blocker());
        // The 400 x 112 set here is what the column and the selection wire are measured against.
        return new("Item", Place.Center(400, 112), new UpgradeItem
        {
            _toggle = toggle,
            _level = level,
            _lock = padlock.Require<Image>(),
            _name = name,
            _cost = cost,
            _status = status,
            _deco = deco.Require<Image>(),
            _upgradableIcon = mark,
            _blocker = blocker,
            _resourceIcon = stone.Require<Image>(),
            _adamantine = mineral.Require<Image>(),
        })
        {
            Children =
            [
                new("Toggle", Place.Fill(), new Image(), toggle)
                {
                    // The name ends at 108 + 242 = 350, which leaves 50 at the right end of the
                    // item; a longer name shrinks instead of running on. The price and the status
                    // both start under it at 108.
                    Children =
                    [
                        Frames.Scan(18),
                        new("Shade", Place.AlongLeft(88), new Image("frames/end-18") { Color = Palette.Holo.WithAlpha(0.1f) }),
                        LevelBox(level),
                        padlock,
                        new("Name", Place.Left(108, 19, 242, 36), name, new ShrinksToFit()),
                        new("Price", Place.Left(108, -22, 270, 36)) { Children = [stone, mineral, new("Cost", Place.Fill(36, 0, 0, 0), cost)] },
                        new("Status", Place.Left(108, -22, 270, 32), status),
                        mark,
                    ],
                },
                deco,
                // Below the toggle it would pass its clicks on to it.
                blocker,
            ],
        };
    }

    /// <summary>
    /// The selected look has no outline of its own, because Selection draws that frame as a
    /// separate object. Only the disabled look tints the content as well.
    /// </summary>
    private static Looks ItemLooks() => new()
    {
        Normal = new() { Sprite = "frames/glass-18", Overlays = [Buttons.Line(18, Palette.Line.WithAlpha(0.5f))] },
        Hovered = new() { Sprite = "frames/button-18", Overlays = [Buttons.Line(18, Palette.Holo), Buttons.Corners(18, Palette.Holo)] },
        Pressed = Buttons.Pressed(18),
        Selected = new() { Sprite = "frames/selected-18" },
        Disabled = new() { Sprite = "frames/glass-18", ContentTint = Palette.Faint, Overlays = [Buttons.Line(18, Palette.Line.WithAlpha(0.3f))] },
    };

    /// <summary>
    /// The caption spans 13 to 37 from the middle and the number -36 to 12, so they stay apart by
    /// one unit. Only the number changes later; the caption is read from the string table when the
    /// item is built.
    /// </summary>
    private static SceneObject LevelBox(Text level) => new("Level", Place.AlongLeft(88))
    {
        Children =
        [
            Texts.Of(GetText("UpgradeMenu_Level"), Place.Center(0, 25, 80, 24), TextStyles.Caption with { IsBold = true, Spacing = 1 }, Palette.Prose),
            new("Number", Place.Center(0, -12, 80, 48), level),
        ],
    };

    /// <summary>The frame of the selected item, wired to the stage.</summary>
    private static SceneObject Selection() => new("Selection", Place.Fill(), new Image("frames/bold-18") { Color = Palette.Holo })
    {
        // Halo, wire and plug reach beyond the item but fade along with the frame. An item starts
        // at 32 + 16 = 48 and ends at 448; the wire's 24 lead to the stage outline at 472, and the
        // plug is centred there.
        Children =
        [
            Frames.FadingAlong(
                new("Halo", Place.Fill(-6), new Image("frames/halo-18") { Color = Palette.Holo }),
                new("Wire", Place.Right(-24, 0, 24, 2), new Image(Palette.Holo)),
                new("Plug", Place.Right(-28, 0, 8, 8), new Image(Palette.Holo))),
        ],
    };

    /// <summary>
    /// Returns the component instead of the object, as Button does, so Make can both store it in
    /// the menu and reach its scene object for the bottom row.
    /// </summary>
    private static UpgradeDescription Description()
    {
        var background = Frames.Plate(1380, 120);
        var heading = Texts.Of(GetText("UpgradeMenu_NextLevel"), Place.TopLeft(32, 26, 600, 28), TextStyles.Label with { Size = 22 }, Palette.Holo);
        var mark = new SceneObject("Mark", Place.Left(0, 0, 4, 60), new Image(Palette.Holo), new Group(), new ShownWith(heading.Require<Text>()));
        var (first, second) = (Line(), Line());
        var texts = new SceneObject("Texts", Place.AlongLeft(1316), new HorizontalLayout(96) { Align = Anchor.Left, FitsContent = true }) { Children = [first, second] };
        // Leaves 32 free on either side of the plate: 1380 - 64 = 1316. The row of texts inside
        // grows with its content, and what does not fit is clipped here.
        var area = new SceneObject("Area", Place.TopLeft(32, 58, 1316, 40), new ClipArea()) { Children = [texts] };
        var description = new UpgradeDescription
        {
            _background = background.Require<Image>(),
            _heading = heading.Require<Text>(),
            _textArea = area.Rectangle,
            _textGroup = texts.Require<HorizontalLayout>(),
            _text1 = first.Require<Text>(),
            _text2 = second.Require<Text>(),
        };
        return new SceneObject("Description", Place.AlongLeft(1380), description) { Children = [background, mark, heading, area] }.Require<UpgradeDescription>();

        // The width starts at 0 and is left to the horizontal layout.
        static SceneObject Line() => Texts.Of("", Place.Left(0, 0, 0, 32), TextStyles.Body, Palette.Text);
    }

    private static UpgradeButton Button()
    {
        var button = MenuParts.MainButton(GetText("UpgradeMenu_Upgrade"));
        var outline = new SceneObject("Outline", Place.Center(420, 120), new Image("frames/line-18") { Color = Palette.Holo });
        // Has the same place as the outline, so the two cover the button exactly and must be
        // resized with it. The blocker comes after all of them.
        var guide = new SceneObject("Guide", Place.Center(420, 120), new Image("frames/fill-18") { Color = Palette.Holo.WithAlpha(0.5f) });
        var blocker = Dialogs.Blocker();
        var component = new UpgradeButton { _button = button.Require<Button>(), _guide = guide.Require<Image>(), _outline = outline.Require<Image>(), _blocker = blocker };
        return new SceneObject("Upgrade", Place.AlongRight(420), component) { Children = [button, guide, outline, blocker] }.Require<UpgradeButton>();
    }
}
