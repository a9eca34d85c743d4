/*
 * Builds the menu for choosing a battleship and connects it to MainMenu, the component that runs
 * it. Make lets the small methods below build the parts, gives the components inside them to the
 * menu's fields, connects the clicks and hangs everything under one root. Dots and values are not
 * placed here but handed over as templates, which are copied into the rows that wait for them. Of
 * the three ways into the upgrade menus the battleship's has no lock, while those for turrets and
 * skills carry a button that knows an open and a locked face.
 */
using System.Linq;
using Engine;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The menu in front of the carousel of battleships.</summary>
internal static class ShipSelection
{
    /// <summary>
    /// With the gap, each way begins 464 after the one before: at 0, 464 and 928, the last ending
    /// at 1376.
    /// </summary>
    private const float WayWidth = 448;
    private const float WayGap = 16;
    /// <summary>
    /// A dot is 52 wide, so the middles of neighbours are 100 apart. The fixed links in Dots, at
    /// -50 and 50, rely on this and on a row of three.
    /// </summary>
    private const float DotGap = 48;

    /// <summary>
    /// Each prefix begins the name of one flag for each locked way; LockedWay adds the rest.
    /// </summary>
    private static readonly string[] FlagPrefixes = ["Std_", "Dread_", "Nau_"];

    public static MainMenu Make(UpgradeMenu battleshipMenu, UpgradeMenu turretMenu, UpgradeMenu skillMenu)
    {
        var (back, title) = (MenuParts.BackButton(), MenuParts.Title());
        var outline = MenuParts.Outline(left: 48, width: 1824);
        var (tier, name, level) = (new Image(), new Image(), ShipTags.LevelNumber());
        var header = Header(tier, name, level);
        var (leftArrow, rightArrow) = (Arrow("left", x: -20), Arrow("right", x: 20));
        var (left, right) = (TouchArea(x: -372, leftArrow), TouchArea(x: 372, rightArrow));
        var (dots, lockPanel, values) = (Dots(), LockPanel(), Values());
        var battleship = BattleshipWay(battleshipMenu);
        var turrets = LockedWay(place: 1, "turret", "Turret", opensAtLevel: 2, turretMenu);
        var skills = LockedWay(place: 2, "skill", "Skill", opensAtLevel: 4, skillMenu);
        // Made here because two owners need the same text: the ready button shows it and the menu
        // writes to it.
        var state = new Text("", TextStyles.Hint with { IsBold = true });
        var ready = ReadyButton(state);
        // Asks the buttons for their scene objects, so each must already sit on its card;
        // LockedWay adds its button before it returns.
        var bottom = MenuParts.BottomRow(battleship.Button.SceneObject, turrets.Button.SceneObject, skills.Button.SceneObject, ready.SceneObject);
        var blocker = Dialogs.Blocker();

        // The tier and name sprites are lists in the order of ShipTags.Tiers and
        // Hulls.Battleships, so a position stands for the same tier or ship as there. The dot list
        // is searched below its root, because it sits on a child of it; the other components are
        // on the objects themselves.
        var menu = new MainMenu
        {
            _outline = outline.Require<Image>(),
            _tileText = title.Require<Text>(),
            _battleshipLevelGroup = header.Require<Group>(),
            _levelText = level,
            _battleshipLevel = tier,
            _battleshipName = name,
            _battleshipTierSprites = ShipTags.Tiers(),
            _battleshipNameSprites = [.. Hulls.Battleships.Select(ship => GameResources.Require<Sprite>("Names/" + ship))],
            _attributeBox = values.Rectangle,
            _lobbyInfoItem = Template.Of(Value),
            _battleshipUpgradeMenuInfo = battleship,
            _turretUpgradeMenuInfo = turrets,
            _skillUpgradeMenuInfo = skills,
            _bottomArea = bottom.Rectangle,
            _dotList = dots.FindBelow<BattleshipDotList>()!,
            _readyButton = ready,
            _battleshipUnlockBlocker = lockPanel.Require<BattleshipUnlockBlocker>(),
            _blocker = blocker,
            _selectedText = state,
            _toLeftButton = leftArrow.Require<Image>(),
            _toRightButton = rightArrow.Require<Image>(),
            _toLeftArea = left.Require<Button>(),
            _toRightArea = right.Require<Button>(),
        };
        // The menu and the dot list refer to each other, so this half can only be set once the
        // menu exists.
        menu._dotList._mainMenu = menu;
        menu._toLeftArea.Clicked += menu.OnClickLeft;
        menu._toRightArea.Clicked += menu.OnClickRight;
        ready.Clicked += menu.OnClickReady;
        back.Require<Button>().Clicked += menu.OnClickBack;
        // A second handler, called after the menu's own. It looks up the manager at the click, so
        // the menu can be built before there is one.
        back.Require<Button>().Clicked += () => LobbyManager.Instance.OnClickBack();

        // Returns the component and not the root; it is the same menu that the handlers above are
        // bound to.
        return new SceneObject("Battleships", Place.Screen(), new Canvas(), menu)
        {
            Children = [back, title, values, outline, header, left, right, dots, lockPanel, bottom, blocker],
        }.Require<MainMenu>();
    }

    private static SceneObject Header(Image tier, Image name, Text level) =>
        new("Header", Place.Top(0, 144, 1200, 96), new Group(), new HorizontalLayout(20) { Align = Anchor.Center })
        {
            // The name has neither picture nor size yet, as ship names differ in width; the layout
            // centres whatever width the three have together.
            Children =
            [
                new("Tier", Place.Center(76, 95), tier),
                new("Name", Place.Center(0, 0), name),
                ShipTags.Level(level, Place.Center(104, 48)),
            ],
        };

    /// <summary>It stops halfway to its place, which is the middle of its touch area.</summary>
    private static SceneObject Arrow(string icon, float x) => Icons.Of(icon, Place.Center(x, 0, 80, 80), Palette.Holo);

    private static SceneObject TouchArea(float x, SceneObject arrow) => Buttons.TouchArea(Place.Center(x, 70, 112, 144), arrow);

    private static SceneObject Dots()
    {
        var (inner, outer, line) = (new Image("Lobby/dot-inner"), new Image("Lobby/dot-outer"), new Image("Lobby/dot-line"));
        var deco = new DotDeco { _innerCircle = inner, _outCircle = outer, _outLineCircle = line };
        // The marker for the chosen dot is given to the list but lies beside it in the tree.
        // Inside the list, the layout would take it for another dot and push the row apart.
        var list = new BattleshipDotList { _dot = Template.Of(Dot), _selectDeco = deco };
        // The rings are 80 wide and a dot is 52, which leaves 14 around the dot on each side.
        return new("Dots", Place.Top(0, 728, 400, 52))
        {
            Children =
            [
                new("Link", Place.Center(-50, 0, 16, 1.5f), new Image(Palette.Line.WithAlpha(0.4f))),
                new("Link", Place.Center(50, 0, 16, 1.5f), new Image(Palette.Line.WithAlpha(0.4f))),
                new("List", Place.Fill(), list, new HorizontalLayout(DotGap) { Align = Anchor.Center }),
                new("Rings", Place.Center(80, 80), deco)
                {
                    Children = [new("Line", Place.Fill(), line), new("Outer", Place.Fill(), outer), new("Inner", Place.Fill(4), inner)],
                },
            ],
        };
    }

    private static SceneObject Dot()
    {
        // Number and padlock share the middle of the dot, so only one can be shown at a time; the
        // Dot component gets both to switch between them.
        var number = Texts.Of("", Place.Center(40, 32), TextStyles.Label with { Size = 22, Spacing = 0 }, Color.White);
        var padlock = Icons.Of("lock", Place.Center(0, 1, 20, 20), Color.White);
        var button = new Button
        {
            Looks = new()
            {
                Normal = new() { Sprite = "Lobby/dot", ContentTint = Palette.Prose },
                Hovered = new() { Sprite = "Lobby/dot", Overlays = [new("frames/diamond-line", Palette.Holo, Outset: 6)] },
                Pressed = new() { Sprite = "frames/diamond", ContentTint = Palette.Ink, Inset = 1.5f },
                Selected = new() { Sprite = "frames/diamond", Tint = Palette.Holo, ContentTint = Palette.Ink },
            },
        };
        return new("Dot", Place.Center(52, 52), new Dot { _text = number.Require<Text>(), _button = button, _lockIcon = padlock.Require<Image>() })
        {
            Children = [new("Button", Place.Fill(), new Image(), button) { Children = [number, padlock] }],
        };
    }

    /// <summary>It lies across the bow of the ship in the middle.</summary>
    private static SceneObject LockPanel()
    {
        // Begins 10 after the padlock: the panel is 424 wide, so the text runs from 66 to 406, and
        // the icon ends at 56.
        var text = Texts.Of("", Place.Center(24, 0, 340, 32), TextStyles.Body, Palette.Text);
        var panel = Frames.Glass(Place.Top(0, 600, 424, 64), 18, Icons.Of("lock", Place.Left(24, 0, 32, 32), Palette.Quiet), text);
        // The group is added while the blocker is still being filled, so it is on the panel before
        // the blocker is.
        panel.Add(new BattleshipUnlockBlocker { _text = text.Require<Text>(), _panel = panel.Add<Group>() });
        return panel;
    }

    /// <summary>
    /// Starts empty. The layout has no gaps, so the widths of the values alone must fill the 1822.
    /// </summary>
    private static SceneObject Values() => new(
        "Values", Place.Top(0, 799, 1822, 88),
        new Image("Lobby/shade") { Color = Color.White.WithAlpha(0.55f) }, new HorizontalLayout(0) { Align = Anchor.Center });

    private static SceneObject Value()
    {
        var title = Texts.Of("", Place.Top(0, 14, 244, 28), TextStyles.Hint, Palette.Quiet);
        var value = Texts.Of("", Place.Top(0, 41, 244, 38), TextStyles.Number with { Size = 30 }, Palette.Text);
        // A seventh of the row, about 260.3. The division has to be in floats: whole numbers would
        // give 260 and leave the seven values 2 short.
        return new("Value", Place.Center(1822f / 7, 88), new LobbyInfoItem { _tile = title.Require<Text>(), _value = value.Require<Text>() })
        {
            Children =
            [
                new("Edge", Place.AlongTop(1.5f), new Image(Palette.Line.WithAlpha(0.35f))),
                new("Divider", Place.Left(-2, 0, 1.5f, 48), new Image(Palette.Line.WithAlpha(0.25f))),
                title,
                value,
            ],
        };
    }

    private static MainMenu.UpgradeMenuInfoNotUnlockFlag BattleshipWay(UpgradeMenu menu)
    {
        var mark = ShipTags.Upgradable(size: 36);
        return new(Way(place: 0, "Battleship", OpenFace("ship"), mark).Require<Button>(), mark, menu);
    }

    private static MainMenu.UpgradeMenuInfo LockedWay(int place, string icon, string kind, int opensAtLevel, UpgradeMenu menu)
    {
        var (open, mark) = (OpenFace(icon), ShipTags.Upgradable(size: 36));
        // The level serves only this hint. The button below is given flags and no level, so
        // whoever changes when a way opens must change the number in Make too.
        var locked = Face("lock", Color.White, GetText("BattleshipSelectMenu_OpensAt", opensAtLevel), Color.White);
        // For the kind "Turret" the first flag is "Std_Lobby_TurretUpgrade". The kind also picks
        // the text of the heading in Way, so it is a key and not a label to reword.
        var padlock = new UnlockFlagButton { _icon = open, _lock = locked, _unlockFlag = [.. FlagPrefixes.Select(ship => $"{ship}Lobby_{kind}Upgrade")] };
        Way(place, kind, open, locked, mark).Add(padlock);
        return new(padlock, mark, menu);
    }

    /// <summary>
    /// The heading ends at 65 and the hint of a Face begins at 68; both start at 112, which is 20
    /// after the icon. A locked way gets two faces in this same spot.
    /// </summary>
    private static SceneObject Way(int place, string kind, params SceneObject[] content) => Buttons.Card(
        kind, Place.Left(place * (WayWidth + WayGap), 0, WayWidth, 120), null,
        [Texts.Of(GetText("BattleshipSelectMenu_" + kind), Place.TopLeft(112, 25, 280, 40), TextStyles.Heading, Color.White), .. content]);

    private static SceneObject OpenFace(string icon) => Face(icon, Palette.Holo, GetText("BattleshipSelectMenu_Upgrade"), Palette.Quiet);

    private static SceneObject Face(string icon, Color light, string hint, Color hintColor) => new("Face", Place.Fill())
    {
        Children = [Icons.Of(icon, Place.Left(36, 0, 56, 56), light), Texts.Of(hint, Place.TopLeft(112, 68, 320, 28), TextStyles.Hint, hintColor)],
    };

    private static Button ReadyButton(Text state)
    {
        var button = MenuParts.MainButton(GetText("BattleshipSelectMenu_Ready"));
        // Moves the words of the button up to make room for the state below them. It counts on a
        // descendant named "Content" and fails without one.
        button.Descendant("Content")!.Rectangle.Y = 12;
        new SceneObject("State", Place.Center(0, -30, 380, 28), state).SetParent(button, keepWorld: false);
        return button.Require<Button>();
    }
}
