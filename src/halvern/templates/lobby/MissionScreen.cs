/*
 * Builds the whole screen on which a mission is picked and started, once for the story and once
 * for the extra missions. One method makes the difficulty tabs, the chapter wheel, the arc of
 * missions and the bottom area, then gives their parts to a MissionMenu component, wires the
 * clicks and returns the canvas. Texts and portraits are left blank here for that component. The
 * start button is made before the panels beside it, because they dim according to its price.
 * Several places are worked out from one another on a screen of 1920 x 1080, so the constants have
 * to change together.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The menu of the story's missions, and that of the extra ones.</summary>
internal static class MissionScreen
{
    // The missions stand on an arc between the side bars. Places on it count from the middle of those.
    private const float SideBarX = 688;
    /// <summary>
    /// Keeps the outermost missions 688 - 612 = 76 inside the side bars. With ten missions the step
    /// is 1224 / 9 = 136, just enough for result cards of 128.
    /// </summary>
    private const float ArcHalfWidth = 612;
    /// <summary>
    /// Height of the arc at its middle, above the middle of the side bars.
    /// </summary>
    private const float ArcTop = 140;
    /// <summary>
    /// How far the arc has dropped at its ends. The drop grows with the square of the distance: the
    /// middle is at 140, halfway out at 119, the ends at 56.
    /// </summary>
    private const float ArcHeight = 84;
    /// <summary>
    /// The upper edge of the bottom area, seen from the arc's middle. It lies 48 + 240 = 288 above
    /// the screen's lower edge, so 252 below the screen's middle, and the arc's middle is 48 above
    /// that.
    /// </summary>
    private const float DescriptionTop = -300;
    /// <summary>
    /// Furthest right that a wire may come down. The description panel ends at 256 in the arc's
    /// measure, so the wire arrives 48 before its edge.
    /// </summary>
    private const float LastWireX = 208;

    /// <summary>
    /// One operand has to be a float, as whole numbers would divide to 1.
    /// </summary>
    private static readonly TextStyle Description = TextStyles.Body with { LineHeight = 34 / 24f };

    public static SceneObject Story() => Make("MissionMenu", isExtra: false);

    public static SceneObject Extra() => Make("ExtraMissionMenu", isExtra: true);

    private static SceneObject Make(string name, bool isExtra)
    {
        // The manager is looked up at the click, so it need not exist yet while the menu is built.
        var back = MenuParts.BackButton(() => LobbyManager.Instance.OnClickBack());
        var title = MenuParts.Title();
        var blocker = Dialogs.Blocker();

        // Starts out clear and is handed to each difficulty, which has its own colour for it.
        var filter = new Image(Color.Clear);
        var difficultyLine = new Image(Palette.Line.WithAlpha(0.45f));
        var difficultyGroup = new ToggleGroup();
        SceneObject[] difficulties =
        [
            MissionItems.Difficulty(DifficultyType.Normal, "Unlock_Easy", difficultyGroup, filter, dusk: 0),
            MissionItems.Difficulty(DifficultyType.Hard, "Mission_Hard", difficultyGroup, filter, dusk: 0.12f),
            MissionItems.Difficulty(DifficultyType.Hell, "Mission_Hell", difficultyGroup, filter, dusk: 0.24f),
        ];

        // The wheel has five slots however many chapters there are. They are made in the same
        // place, and the menu gets their rectangles to set them apart.
        MissionMenu.Chapter[] chapters = [.. Enumerable.Range(0, 5).Select(_ => Chapter())];
        var (up, down) = (WheelArrow("up", side: 1), WheelArrow("down", side: -1));
        var wheel = new SceneObject("Wheel", Place.Left(48, -80, 400, 760))
        {
            Children = [new("Chapters", Place.Fill()) { Children = [.. chapters.Select(chapter => chapter._rect.SceneObject)] }, up, down],
        };

        var missionGroup = new ToggleGroup();
        // The arc is made for the longest chapter at normal difficulty, so no chapter of another
        // difficulty may have more missions. The chapter table must be loaded by now and hold at
        // least one such chapter, since the maximum of an empty list throws.
        var missions = ChapterTable.Instance.GetChapterList((int)DifficultyType.Normal, isExtra).Max(chapter => chapter.MissionIds.Count);
        // Spreads the missions evenly from -1 to 1: five of them get -1, -0.5, 0, 0.5 and 1. At
        // least two are needed, because the divisor is one less than their number.
        var places = Enumerable.Range(0, missions).Select(index => OnArc(2f * index / (missions - 1) - 1)).ToArray();
        // The same place goes to the mission and to its wire, which needs it to work out how far
        // down and aside the description lies. Numbers start from 1, indexes from 0.
        var items = places.Select((at, index) => MissionItems.Mission(index + 1, at, missionGroup, Wire(at))).ToArray();
        // Pairs each place with the next one, so there is one connector fewer than missions, and
        // connector i joins missions i and i + 1.
        var connectors = places.Zip(places.Skip(1), MissionItems.Connector).ToArray();
        var (leftBar, rightBar) = (new Image("Missions/side-bar"), new Image("Missions/side-bar"));
        var (leftArrow, rightArrow) = (SideBarArrow(), SideBarArrow());
        // Without a size of its own it acts as a bare origin, from which the bars, missions and
        // connectors are measured. It is centred 212 to the right to leave room for the wheel.
        var arc = new SceneObject("Arc", Place.Center(212, 48, 0, 0), missionGroup)
        {
            Children =
            [
                Frames.ShownWith(leftArrow, new SceneObject("Horizon", Place.Center(0, 204, 1384, 144), new Image("Missions/horizon"))),
                new("Left bar", Place.Center(-SideBarX, 0, 6, 520), leftBar),
                new("Right bar", Place.Center(SideBarX, 0, 6, 520), rightBar),
                AtSideBar(side: -1, leftArrow),
                AtSideBar(side: 1, rightArrow),
                .. connectors,
                .. items,
            ],
        };

        var portrait = new Image { Overlays = [Buttons.Line(18, Palette.Line.WithAlpha(0.5f))] };
        var missionTitle = new Text("", TextStyles.Heading) { Color = Palette.Text, Align = Anchor.Left };
        var description = new Text("", Description) { Color = Palette.Prose, Align = Anchor.TopLeft, Wraps = true };
        var (tipIcon, tip) = (new Image(), new Text("", TextStyles.Sentence) { Align = Anchor.Left });
        var cost = new Text("", TextStyles.LargeNumber with { Size = 38 });
        var (start, price) = StartButton(cost);
        // The tip panel of 96 stands over the start button of 120, both 420 wide at the right end.
        // That leaves 240 - 96 - 120 = 24 between them.
        var bottomArea = new SceneObject("Bottom area", Place.Bottom(0, 48, 1824, 240))
        {
            Children =
            [
                DescriptionPanel(portrait, missionTitle, description, price),
                TipPanel(tipIcon, tip, price),
                new("Row", Place.AlongBottom(120)) { Children = [start] },
            ],
        };

        // The arrays keep the order in which the parts were made, so an index means the same
        // mission or difficulty here and on the screen. The wheel's images are read from the first
        // child of each touch area, which must therefore remain the icon.
        var menu = new MissionMenu
        {
            _isExtra = isExtra,
            _menuTitle = title.Require<Text>(),
            _backButton = back.Rectangle,
            _blocker = blocker,

            _difficultyLine = difficultyLine,
            _difficultyItemGroup = difficultyGroup,
            _difficultyItems = [.. difficulties.Select(item => item.Require<DifficultyItem>())],

            _chapterGroup = wheel.Rectangle,
            _chapters = chapters,
            _chapterWheelUp = up.Children[0].Require<Image>(),
            _chapterWheelDown = down.Children[0].Require<Image>(),

            _leftSideBar = leftBar,
            _rightSideBar = rightBar,
            _leftSideBarArrow = leftArrow,
            _rightSideBarArrow = rightArrow,
            _missionItemGroup = missionGroup,
            _missionItems = [.. items.Select(item => item.Require<MissionItem>())],
            _missionItemConnectors = [.. connectors.Select(connector => connector.Require<Image>())],

            _bottomArea = bottomArea.Rectangle,
            _missionDescriptionPortrait = portrait,
            _missionTitle = missionTitle,
            _missionDescription = description,
            _missionTipIcon = tipIcon,
            _missionTip = tip,
            _missionTipPhysicalIcon = GameResources.Require<Sprite>("icons/physical"),
            _missionTipOpticalIcon = GameResources.Require<Sprite>("icons/optical"),
            _startButton = start.Require<Button>(),
            _startButtonApText = cost,
            _startButtonPrice = price,
        };
        // Subscribed here because the arrows and the start button are made before the menu whose
        // methods they call.
        up.Require<Button>().Clicked += menu.OnClickChapterWheelUp;
        down.Require<Button>().Clicked += menu.OnClickChapterWheelDown;
        start.Require<Button>().Clicked += menu.OnClickStart;
        return new(name, Place.Screen(), new Canvas(), menu)
        {
            Children =
            [
                new("Filter", Place.Fill(), filter),
                back,
                title,
                new("Difficulty line", Place.Top(0, 199, 1806, 2), difficultyLine),
                new("Difficulties", Place.Fill(), difficultyGroup) { Children = difficulties },
                wheel,
                bottomArea,
                arc,
                blocker,
            ],
        };
    }

    /// <summary>
    /// Both faces fill the same slot, so the menu can go from one to the other without moving
    /// anything.
    /// </summary>
    private static MissionMenu.Chapter Chapter()
    {
        var inactive = new Image { Overlays = [Buttons.Line(24, Palette.Line.WithAlpha(0.5f))] };
        var active = new Image { Overlays = [Buttons.Halo(24, Palette.Holo), Buttons.Bold(24, Palette.Holo)] };
        var slot = new SceneObject("Chapter", Place.Center(400, 232))
        {
            Children = [new("Inactive", Place.Fill(), inactive), new("Active", Place.Fill(), active)],
        };
        return new() { _rect = slot.Rectangle, _inactive = inactive, _active = active };
    }

    /// <summary>The arrow pulses and moves; what takes the click stands still.</summary>
    private static SceneObject WheelArrow(string icon, int side) =>
        Buttons.TouchArea(Place.Center(0, side * 334, 160, 96), Icons.Of(icon, Place.Center(0, side * 8, 60, 60), Palette.Holo));

    /// <param name="share">From -1 at its left end to 1 at its right one.</param>
    private static Vector2 OnArc(float share) => new(ArcHalfWidth * share, ArcTop - ArcHeight * share * share);

    private static Image SideBarArrow() => new("Missions/side-arrow") { Color = Palette.Holo };

    /// <summary>
    /// Mirrors the arrow about its bar, so one drawing serves both sides. On the right the scale is
    /// -1 and the offset of 14 turns inwards, to 674; on the left the arrow stands at -674.
    /// </summary>
    private static SceneObject AtSideBar(int side, Image arrow) => new("Side", Place.Center(side * SideBarX, 0, 0, 0))
    {
        Scaled = new(-side, 1, 1),
        Children = [new("Arrow", Place.Center(14, 0, 12, 22), arrow)],
    };

    /// <summary>Down from a mission to the description. Those that stand too far right go round a corner.</summary>
    private static SceneObject Wire(Vector2 from)
    {
        // The wire begins 58 below the mission's middle, just past the face, which reaches 54.4.
        // The last 28 are kept for the stretch after the corner.
        const float Start = 58, Corner = 28;
        // Only missions beyond LastWireX need a way aside. The last one, at (612, 56), gets a
        // length of 356 and goes 404 to the left; one at (0, 140) gets 440 and goes straight down.
        var (length, aside) = (from.Y - DescriptionTop, MathF.Max(0, from.X - LastWireX));
        // Down, across, down again, and a square centred on the panel's edge. For the last mission
        // the first piece runs from 58 to 328, the second goes left, and the third ends at 356.
        // The 2 added to the crossing covers the width of the lines it joins. Without a way aside
        // it shrinks to 2 x 2 and the wire looks straight.
        return new("Wire", Place.Center(0, 0))
        {
            Children =
            [
                Piece(Place.Top(0, Start, 2, length - Start - Corner)),
                Piece(Place.Top(-aside / 2, length - Corner, aside + 2, 2)),
                Piece(Place.Top(-aside, length - Corner, 2, Corner)),
                Piece(Place.Top(-aside, length - 4, 8, 8)),
            ],
        };

        static SceneObject Piece(Rectangle place) => new("Piece", place, new Image(Palette.Holo));
    }

    /// <summary>
    /// Only the content is dimmed through the price, as the group lies inside the glass and not on
    /// it. The portrait ends at 288 and the texts start at 320 and end at 924, which leaves 32 on
    /// either side of them.
    /// </summary>
    private static SceneObject DescriptionPanel(Image portrait, Text title, Text description, SceneObject price) => MissionPanel(
        Place.BottomLeft(424, 0, 956, 240), 24, price,
        Frames.Corners(24, Palette.Holo),
        new("Portrait", Place.Left(16, 0, 272, 208), portrait),
        new("Title", Place.TopLeft(320, 24, 604, 44), title, new ShrinksToFit()),
        new("Description", Place.TopLeft(320, 78, 604, 140), description) { Children = [Caret.Of(12, 22)] });

    /// <summary>
    /// The shade is as wide as the panel is high, and the icon sits in its middle: 20 + 56 + 20 =
    /// 96. The heading is fixed when the panel is built; icon and tip are the menu's to fill.
    /// </summary>
    private static SceneObject TipPanel(Image icon, Text tip, SceneObject price) => MissionPanel(
        Place.TopRight(0, 0, 420, 96), 18, price,
        new("Shade", Place.AlongLeft(96), new Image("frames/end-12") { Color = Palette.Holo.WithAlpha(0.1f) }),
        new("Icon", Place.Left(20, 0, 56, 56), icon),
        Texts.Of(GetText("MissionMenu_Tip"), Place.TopLeft(120, 18, 280, 28), TextStyles.Label with { Size = 20 }, Palette.Quiet),
        new("Tip", Place.TopLeft(120, 46, 280, 36), tip));

    /// <summary>Tells something of the chosen mission. While the start button names no price, none is chosen, and what was told last is dim.</summary>
    private static SceneObject MissionPanel(Rectangle place, int cut, SceneObject price, params SceneObject[] content) =>
        Frames.Glass(place, cut, new SceneObject("Content", Place.Fill(), new Group(), new DimmedWithout(price)) { Children = content });

    /// <summary>
    /// Returns the price along with the button, since the panels and the menu need it too.
    /// </summary>
    private static (SceneObject Button, SceneObject Price) StartButton(Text cost)
    {
        var start = MenuParts.MainButton(GetText("MissionMenu_Start"));
        var button = start.Require<Button>();

        // The kit's locked face is too dark for a cost that must still be read.
        button.Looks = button.Looks with { Disabled = Buttons.Pane(18, Palette.Holo).Disabled! with { ContentTint = Palette.Quiet } };
        // The layout sets the parts side by side and fits the width to them, so a longer cost
        // makes room for itself.
        var price = new SceneObject("Price", Place.Center(0, 48), new HorizontalLayout(8) { Align = Anchor.Center, FitsContent = true })
        {
            // The line is only 2 wide, but its holder takes 30 in the row, which keeps 14 free on
            // each side.
            Children =
            [
                new("Rule", Place.Center(30, 48)) { Children = [new("Line", Place.Center(2, 48), new Image(Color.White.WithAlpha(0.4f)))] },
                MenuParts.PointsIcon(size: 40, button),
                new("Cost", Place.Center(0, 0), cost),
            ],
        };
        // Added afterwards because the button comes already built. It joins the child named
        // "Content" and does not keep its world position, so its place counts from the new parent.
        price.SetParent(start.Descendant("Content"), keepWorld: false);
        return (start, price);
    }
}
