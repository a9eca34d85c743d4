/*
 * Builds the result screens of a mission and of a survival. Each method makes its parts first,
 * hands their components to a window object, ties the exits to that window with Bind, and passes
 * all roots to Screen in the order in which they lie above each other. The nested classes Item,
 * RecordMark, Medal and Exits each build a small tree, and keep its Root for the screen and its
 * changing parts for the window. The caller supplies the RestartWindow, which must exist before
 * either screen.
 */
using System;
using System.Linq;
using Engine;
using Halvern.Ads;
using Halvern.Battle.UI;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The reports that end a battle; each is inactive until then. Items and buttons stand in three columns.</summary>
internal static class ResultWindows
{
    /// <summary>
    /// The distance between the middles of two columns. With tiles of 368 it leaves gaps of 24, and
    /// three columns span 2 * 392 + 368 = 1152, the width of the hull's row and of the buttons.
    /// </summary>
    private const float Column = 392;
    private const float ColumnWidth = 368;
    /// <summary>
    /// The length of the gauge itself. The track is 16 longer, and the ends for the markers are
    /// taken from it, so all of them follow this number.
    /// </summary>
    private const float GaugeWidth = 664;

    private static readonly TextStyle ItemTitle = TextStyles.Label with { Size = 22 };
    private static readonly TextStyle ItemValue = TextStyles.HugeNumber with { Size = 50 };
    private static readonly TextStyle MedalCaption = TextStyles.Label with { Size = 22, Spacing = 1 };

    /// <summary>
    /// The texts start empty and are kept by the window. All three backgrounds are built, and the
    /// window holds each in a field of its own.
    /// </summary>
    public static SceneObject Mission(RestartWindow restartWindow)
    {
        var (success, fail, timeOver) = (ResultFrames.Success(), ResultFrames.Fail(), ResultFrames.TimeOver());
        var title = Texts.Of("", Place.Top(0, 66, 1200, 34), TextStyles.Label with { Spacing = 4 }, Color.Hex("#CFEAF5"));
        // The arrays of the window below are taken from this one in the same order, so index 1 is
        // the large medal in the middle for slots, icons, captions and bursts alike.
        Medal[] medals = [new(column: -1, isLarge: false), new(column: 0, isLarge: true), new(column: 1, isLarge: false)];
        var medalRow = new SceneObject("Medals", Place.Top(0, 304, 600, 212)) { Children = [.. medals.Select(medal => medal.Root)] };

        var hullPlate = Frames.Plate(1152, 68);
        var hullIcon = Icons.Of("hull", Place.Left(23, 0, 36, 36), Palette.Hull);
        var hullTitle = Texts.Of("", Place.Left(68, 0, 110, 32), ItemTitle, Palette.Quiet);
        // The slanted line is an overlay of the same picture's shape, so track and border are one
        // image, and the window needs one reference for both.
        var track = new Image("frames/slant", new Overlay("frames/slant-line", Palette.Line.WithAlpha(0.45f))) { Color = Palette.Space };
        var gauge = new Image("Result/gauge") { Mode = ImageMode.FillRight };
        // Two points without size mark the ends of the gauge, at -332 and 332 from its middle.
        // They are children of the track, as the markers are, so positions between them need no
        // conversion.
        var (start, end) = (new SceneObject("Start", Place.Center(-GaugeWidth / 2, 0, 0, 0)), new SceneObject("End", Place.Center(GaugeWidth / 2, 0, 0, 0)));
        // Marker is called twice because each rate needs an object of its own; the same one can't
        // stand at two places.
        SceneObject[] markers = [Marker(), Marker()];
        // The three numbers have no place or size of their own: the layout in the hull's row sets
        // them side by side, aligned right, so they move together as the digits grow.
        var hitPoint = Texts.Of("", Place.Center(0, 0), TextStyles.LargeNumber with { Size = 36 }, Palette.Text);
        var divide = Texts.Of("/", Place.Center(0, 0), TextStyles.Number, Palette.Off);
        var maxHitPoint = Texts.Of("", Place.Center(0, 0), TextStyles.Number, Palette.Quiet);

        var time = new Item(column: -1, "clock", Palette.Holo, Palette.Text);
        var minerals = new Item(column: 0, "adamant", Palette.Reward, Palette.RewardText);
        var stones = new Item(column: 1, "stone", Palette.Stone, Palette.StoneText);
        // The mark belongs to the time, so its column must be that of the clock's tile.
        var record = new RecordMark(column: -1);
        var doubled = Doubled();
        var buttons = new Exits("list");
        // The key is added switched off, so Enter doesn't start another battle as soon as the
        // report is built.
        buttons.Again.Add(new EnterKey { Enabled = false });
        var unlock = RewardCards.Unlock();
        // The card is inactive but part of the screen from the start, so the window can hold its
        // component and needs to build nothing later.
        unlock.Active = false;

        // Each field takes a component from a part made above. Require looks it up at once, so a
        // part must have its component before this point.
        var window = new MissionResultWindow
        {
            _ignoreTimeScale = true,
            _successBackground = success.Require<ResultWindowBackground>(),
            _failBackground = fail.Require<ResultWindowBackground>(),
            _timeOverBackground = timeOver.Require<ResultWindowBackground>(),
            _missionInfo = title.Require<Text>(),
            _clearRankIconGroup = medalRow.Rectangle,
            _clearRankIconBackgrounds = [.. medals.Select(medal => medal.Slot)],
            _clearRankIcons = [.. medals.Select(medal => medal.Won)],
            _clearRankCaptions = [.. medals.Select(medal => medal.Caption)],
            _clearRankEffects = [.. medals.Select(medal => medal.Burst)],
            _hitPointBackground = hullPlate.Require<Image>(),
            _hitPointTitle = hullTitle.Require<Text>(),
            _hpTitle = hullIcon.Require<Image>(),
            _hitPoint = hitPoint.Require<Text>(),
            _divide = divide.Require<Text>(),
            _maxHitPoint = maxHitPoint.Require<Text>(),
            _hitPointGaugeBackground = track,
            _hitPointGauge = gauge,
            _clearRankRateMarkerStart = start.Rectangle,
            _clearRankRateMarkerEnd = end.Rectangle,
            _clearRankRateMarkers = [.. markers.Select(marker => marker.Require<Image>())],
            _timeBackground = time.Background,
            _timeTitle = time.Title,
            _time = time.Value,
            _newRecord = record.Flash,
            _newRecordAdditive = record.Tag,
            _mineralBackground = minerals.Background,
            _mineralTitle = minerals.Title,
            _mineralReward = minerals.Value,
            _rewardBackground = stones.Background,
            _rewardTitle = stones.Title,
            _reward = stones.Value,
            _buttonGroup = buttons.Root.Require<Group>(),
            _mainButtonText = Buttons.LabelOf(buttons.Home),
            _missionButtonText = Buttons.LabelOf(buttons.Menu),
            _againButtonText = Buttons.LabelOf(buttons.Again),
            _missionButton = buttons.Menu.Require<Button>(),
            _againButton = buttons.Again.Require<Button>(),
            _glassLines = buttons.Again.Descendant("Scan")!,
            _restartWindow = restartWindow,
            _unlockWindow = unlock.Require<UnlockWindow>(),
            _rewardButton = doubled.Require<RewardedAdButton>(),
        };
        // The menu button leads to the missions here and to the survival menu in the other report;
        // the rest of the exits are tied alike.
        buttons.Bind(window, window.OnClickMission);
        // The row is 1152 wide. The track runs from 176 to 856, and the numbers take 260 and end
        // 28 from the right, so they begin at 864, 8 after the track.
        var hull = new SceneObject("Hull", Place.Top(0, 528, 1152, 68))
        {
            Children =
            [
                hullPlate,
                hullIcon,
                hullTitle,
                new("Track", Place.Left(176, -3, GaugeWidth + 16, 20), track) { Children = [new("Gauge", Place.Center(GaugeWidth, 14), gauge), start, end, .. markers] },
                new("Numbers", Place.Right(28, 0, 260, 68), new HorizontalLayout(10) { Align = Anchor.Right, FitsContent = true }) { Children = [hitPoint, divide, maxHitPoint] },
            ],
        };
        // The three backgrounds come first and lie lowest; the unlock card comes last and covers
        // the buttons and everything else.
        return Screen(window, success, fail, timeOver, title, medalRow, hull, time.Root, minerals.Root, stones.Root, record.Root, doubled, buttons.Root, unlock);
    }

    /// <summary>
    /// It has one background and no medals or hull. The time stands large in a box of its own, and
    /// the left tile shows the waves instead.
    /// </summary>
    public static SceneObject Survival(RestartWindow restartWindow)
    {
        var frame = ResultFrames.Survival();
        var timePlate = Frames.WindowPlate(720, 168);
        var time = Texts.Of("", Place.Fill(), TextStyles.HugeNumber with { Size = 128, Spacing = 6 }, Color.White);
        var waves = new Item(column: -1, "mission", Palette.Holo, Palette.Text);
        var best = new Item(column: 0, "trophy", Palette.Holo, Palette.Text);
        var stones = new Item(column: 1, "stone", Palette.Stone, Palette.StoneText);
        // The mark stands on the best time, which is the middle tile here, not on the left one as
        // in a mission.
        var record = new RecordMark(column: 0);
        var buttons = new Exits("survival");
        var special = RewardCards.Special();
        special.Active = false;

        var window = new SurvivalResultWindow
        {
            _ignoreTimeScale = true,
            _background = frame.Require<ResultWindowBackground>(),
            _timeBackground = timePlate.Require<Image>(),
            _time = time.Require<Text>(),
            _waveBackground = waves.Background,
            _waveTitle = waves.Title,
            _wave = waves.Value,
            _newRecord = record.Flash,
            _newRecordAdditive = record.Tag,
            _bestTimeBackground = best.Background,
            _bestTimeTitle = best.Title,
            _bestTime = best.Value,
            _rewardBackground = stones.Background,
            _rewardTitle = stones.Title,
            _reward = stones.Value,
            _buttonGroup = buttons.Root.Require<Group>(),
            _mainButtonText = Buttons.LabelOf(buttons.Home),
            _survivalButtonText = Buttons.LabelOf(buttons.Menu),
            _againButtonText = Buttons.LabelOf(buttons.Again),
            _rewardWindow = special.Require<SpecialRewardWindow>(),
            _restartWindow = restartWindow,
        };
        buttons.Bind(window, window.OnClickSurvival);
        // The rulers and the glow become children of the plate, not of the clock, so they follow
        // the plate when its rectangle changes.
        Frames.FadingAlong(Ruler(side: -1), Ruler(side: 1), Frames.Glow(Place.Center(1040, 300), Palette.Holo, 0.2f)).AddToScene(timePlate);
        var clock = new SceneObject("Time", Place.Top(0, 368, 720, 168)) { Children = [timePlate, time] };
        return Screen(window, frame, clock, waves.Root, best.Root, stones.Root, record.Root, buttons.Root, special);
    }

    /// <summary>
    /// The screen is named after the window's actual type, so the two reports get different names
    /// though the parameter is of their base type.
    /// </summary>
    private static SceneObject Screen(ResultWindow window, params SceneObject[] parts) =>
        new(window.GetType().Name, Place.Screen(), new Canvas(ScreenOrder.Result), window) { Active = false, Children = parts };

    /// <summary>
    /// It stands 6 above the middle of the track and is 44 high, so it reaches past the track of 20
    /// on both sides.
    /// </summary>
    private static SceneObject Marker() => new("Marker", Place.Center(0, 6, 16, 44), new Image("Result/marker") { Color = Palette.Quiet });

    /// <summary>The marks beside the time of a survival; they move outward as its box grows.</summary>
    private static SceneObject Ruler(int side) => new("Ruler", side < 0 ? Place.Left(-392, 0, 366, 56) : Place.Right(-392, 0, 366, 56), new Image("Result/ruler"));

    /// <summary>The tag on the stones that says that they are paid twice. The offer that it belongs to is never made.</summary>
    private static SceneObject Doubled()
    {
        // The button and its image fill the tag's rectangle and are there because RewardedAdButton
        // refers to them. The tag is a separate image that can be switched by itself.
        var (tag, center, button) = (new Image("Result/double"), new Image(), new Button());
        // The middle is 392 + 124 = 516 and the width 68, so the tag ends at 550, 26 before the
        // right edge of the tile at 576. It starts at 604, 16 above the tile.
        return new("Doubled", Place.Top(Column + 124, 604, 68, 36), new RewardedAdButton { _button = button, _centerImage = center, _multipleRewardImage = [tag] })
        {
            Children = [new("Offer", Place.Fill(), center, button), new("Tag", Place.Fill(), tag)],
        };
    }

    /// <summary>A tile with an icon, a title and a value.</summary>
    private sealed class Item
    {
        /// <summary>
        /// Column is -1, 0 or 1 and counts from the middle of the screen: -1 puts the middle of the
        /// tile at -392.
        /// </summary>
        public Item(int column, string icon, Color iconColor, Color valueColor)
        {
            var plate = Frames.Plate(ColumnWidth, 148);
            var title = Texts.Of("", Place.Left(45, 0, 280, 34), ItemTitle, Palette.Quiet);
            // The second style is the tighter one, size 20 instead of 22, for titles too long for
            // 280.
            title.Add(new FittingText(ItemTitle, ItemTitle with { Size = 20, Spacing = 1 }));
            var value = Texts.Of("", Place.TopLeft(24, 62, 320, 64), ItemValue, valueColor);
            (Background, Title, Value) = (plate.Require<Image>(), title.Require<Text>(), value.Require<Text>());
            // The tile starts 24 below the hull's row, which ends at 528 + 68 = 596; that is the
            // same gap as between the columns.
            Root = new("Item", Place.Top(column * Column, 620, ColumnWidth, 148))
            {
                Children =
                [
                    plate,
                    new("Title", Place.TopLeft(23, 21, 330, 34)) { Children = [Icons.Of(icon, Place.Left(0, 0, 34, 34), iconColor), title] },
                    value,
                ],
            };
        }

        public SceneObject Root { get; }

        public Image Background { get; }

        public Text Title { get; }

        public Text Value { get; }
    }

    /// <summary>The gold tag on the upper edge of an item, and the flash with which it comes.</summary>
    private sealed class RecordMark
    {
        /// <summary>
        /// Tag and Flash are set by their initializers, which run before this body, so they can be
        /// used here. In column -1 the middle is -392 + 88 = -304, and the mark ends at -234, 26
        /// before the tile's right edge at -208.
        /// </summary>
        public RecordMark(int column) => Root = new("Record", Place.Top(column * Column + 88, 604, 140, 36))
        {
            Children =
            [
                new("Mark", Place.Fill(), Tag)
                {
                    Children = [Frames.Glow(Place.Center(260, 120), Palette.Reward, 0.35f), Frames.Tag(GetText("MissionResult_Record"), Place.Fill(), Palette.Reward)],
                },
                new("Flash", Place.Fill(), Flash)
                {
                    Children = [Frames.Glow(Place.Center(420, 180), Palette.RewardText, 0.9f), Frames.Glow(Place.Center(640, 14), Color.White, 1)],
                },
            ],
        };

        public SceneObject Root { get; }

        /// <summary>
        /// A group, so that the window can change the glow and the tag as one.
        /// </summary>
        public Group Tag { get; } = new();

        /// <summary>
        /// Separate from the tag, so that the flash can fade while the tag stays.
        /// </summary>
        public Group Flash { get; } = new();
    }

    /// <summary>An empty slot with its caption, the medal that fills it and the sparks that it throws.</summary>
    private sealed class Medal
    {
        /// <summary>
        /// Slot, Won and Burst exist before this body runs, from their initializers; the caption is
        /// made here and has to be set before the window reads it.
        /// </summary>
        public Medal(int column, bool isLarge)
        {
            // Width and height of the picture. The glow and the ring are multiples of the width,
            // so they grow with it: a ring of 364.8 for the large medal and 297.6 for a small one.
            var (width, height) = isLarge ? (152, 174) : (124, 142);
            var caption = Texts.Of("", Place.Center(0, -105, 200, 30), MedalCaption, Palette.Quiet);
            Caption = caption.Require<Text>();
            // The root has no size; it is a point from which the medal spreads, 200 apart from its
            // neighbours. The caption is in the slot's group and therefore fades with the slot,
            // not with the medal.
            Root = new("Medal", Place.Center(column * 200, 15, 0, 0))
            {
                Children =
                [
                    new("Slot", Place.Fill(), Slot) { Children = [new("Open", Place.Center(width, height), new Image("Medals/open")), caption] },
                    new("Won", Place.Fill(), Won)
                    {
                        Children =
                        [
                            Frames.Glow(Place.Center(1.9f * width, 1.9f * width), Palette.Reward, 0.5f),
                            new("Medal", Place.Center(width, height), new Image(isLarge ? "Medals/highest" : "Medals/won")),
                        ],
                    },
                    new("Burst", Place.Center(0, 0), Burst) { Children = [new("Ring", Place.Center(0, 0), Ring(2.4f * width))] },
                ],
            };
        }

        public SceneObject Root { get; }

        public Group Slot { get; } = new();

        public Group Won { get; } = new();

        public Text Caption { get; }

        /// <summary>
        /// One burst of 26 sparks in all directions, without a loop. Drag slows them, and they
        /// shrink to a fifth of their size while their colour goes through white to clear.
        /// </summary>
        public ParticleSystem Burst { get; } = new()
        {
            Sprite = GameResources.Require<Sprite>("Effects/spark"),
            Loops = false,
            Duration = 0.1f,
            Bursts = [(0, 26)],
            Cone = 360,
            Radius = 30,
            StartSpeed = 420,
            SpeedSpread = 0.5f,
            Drag = 3,
            StartLifetime = 0.7f,
            LifetimeSpread = 0.3f,
            StartSize = 26,
            SizeSpread = 0.4f,
            SizeOverLife = Curve.Linear(0, 1, 1, 0.2f),
            Color = Palette.RewardText,
            ColorOverLife = new((0.5f, Color.White), (1, Palette.Reward.WithAlpha(0))),
        };

        /// <summary>
        /// A single particle that widens from 0.35 of its size to the whole within 0.45 while it
        /// fades, so for the large medal the ring grows from about 128 to 365.
        /// </summary>
        private static ParticleSystem Ring(float size) => new()
        {
            Sprite = GameResources.Require<Sprite>("Effects/shock"),
            Loops = false,
            Duration = 0.1f,
            Bursts = [(0, 1)],
            StartLifetime = 0.45f,
            StartSize = size,
            SizeOverLife = new(new(0, 0.35f, OutTangent: 1.5f), new(1, 1)),
            ColorOverLife = new((0, Palette.RewardText), (1, Palette.Reward.WithAlpha(0))),
        };
    }

    /// <summary>The three ways out: home, again, and the menu that the battle was started from.</summary>
    private sealed class Exits
    {
        /// <summary>
        /// The icon of the menu is a parameter because the two reports lead to different menus. The
        /// labels stay empty until the window sets them.
        /// </summary>
        public Exits(string menuIcon)
        {
            (Home, Again, Menu) = (Buttons.Glass("", At(-1), icon: "home"), Buttons.Glass("", At(0), icon: "retry"), Buttons.Primary("", At(1), icon: menuIcon));
            Root = new("Buttons", Place.Top(0, 880, 1152, 96), new Group()) { Children = [Home, Again, Menu] };
            // This runs over the children of the root, so each of them must be a button with a
            // label; anything else belongs outside this root.
            foreach (var button in Root.Children)
                Buttons.LabelOf(button).Style = TextStyles.Heading with { Size = 30, Spacing = 1.5f };
        }

        public SceneObject Root { get; }

        public SceneObject Home { get; }

        public SceneObject Again { get; }

        public SceneObject Menu { get; }

        /// <summary>
        /// Binding is a step of its own because the window needs the labels of these buttons when
        /// it is made, and the clicks need the window. It must be called once; a second call would
        /// add the handlers again.
        /// </summary>
        public void Bind(ResultWindow window, Action toMenu)
        {
            Home.Require<Button>().Clicked += window.OnClickMain;
            Again.Require<Button>().Clicked += window.OnClickAgain;
            Menu.Require<Button>().Clicked += toMenu;
        }

        /// <summary>
        /// It uses the same step and width as the tiles, so each button stands exactly below one of
        /// them.
        /// </summary>
        private static Rectangle At(int column) => Place.Center(column * Column, 0, ColumnWidth, 96);
    }
}
