/*
 * Builds the survival menu as one tree of scene objects and hands its parts to a SurvivalMenu
 * component. Make first creates the dial, the records, the rewards and the bottom ruler, whose
 * parts it reads from their fields. It copies these references into the menu, so the menu works on
 * the very objects that stand in the tree. The start click is wired last, once the menu exists.
 * Texts and several images start out empty, and the reward row is only a template: the layout
 * fixes places and looks, while the content is left to the components that hold the references.
 */
using System.Linq;
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>The survival menu: a dial of one hour around the start button, between the records and the rewards.</summary>
internal static class SurvivalScreen
{
    // Where the four guides touch the outer ring.
    private const float UpperGuideY = 240;
    /// <summary>
    /// Also sets the height of the shade behind the records: 864 - 240 = 624.
    /// </summary>
    private const float LowerGuideY = 864;
    /// <summary>
    /// Serves as the width of the lower guide too, because that one starts at 0. The upper guide
    /// starts at -160 and is 160 longer, so both end at 703.
    /// </summary>
    private const float LeftGuideEnd = 703;
    private const float RightGuideStart = 1223;

    private static readonly TextStyle BestTime = new(80) { IsBold = true, Spacing = 2 };
    private static readonly TextStyle LastTime = new(52) { IsBold = true, Spacing = 2 };

    public static SceneObject Make()
    {
        // The lambda reads LobbyManager.Instance when the button is clicked, not while the menu is
        // built, so the manager need not exist yet at this point.
        var back = MenuParts.BackButton(() => LobbyManager.Instance.OnClickBack());
        var title = MenuParts.Title();
        var blocker = Dialogs.Blocker();
        var (dial, records, rewards, ruler) = (new SurvivalDial(), new Records(), new Rewards(), new BottomRuler());
        // The objects are shared, not looked up by name: a part that is rebuilt or replaced above
        // must be the same instance that goes into Children, or the menu would change something
        // that is not on the screen.
        var menu = new SurvivalMenu
        {
            _menuTitle = title.Require<Text>(),
            _backButton = back.Rectangle,
            _blocker = blocker,

            _startButton = dial.Start.Require<Button>(),
            _costText = dial.Cost,
            _survivalAP = SurvivalInfo.Ap,
            _enter = dial.Enter,
            _circle1 = dial.Circle1,
            _circle1Glow = dial.Glow,
            _circle1GlowCurve = new(new(0, 0.55f), new(0.5f, 1), new(2, 0.55f)),
            _circle1Rotator = dial.Pointers,
            _circle2 = dial.Circle2,
            _circle3 = dial.Circle3.Require<RadarOutline>(),
            _circle3Guide = dial.Circle3Guide.Require<ArcGauge>(),
            _circle4 = dial.Circle4.Require<ArcGauge>(),
            _circle4LeftGuide1 = dial.LeftBand1.Require<ArcGauge>(),
            _circle4LeftGuide2 = dial.LeftBand2.Require<ArcGauge>(),
            _circle4RightGuide = dial.RightBand.Require<ArcGauge>(),
            _ruler1 = dial.Ruler1,
            _ruler2 = dial.Ruler2,
            _ruler3 = dial.Ruler3.Require<RadarRuler>(),
            _ruler3LeftGuide = dial.LeftGuide.Require<ArcGauge>(),
            _ruler3RightGuide = dial.RightGuide.Require<ArcGauge>(),
            _ruler3GuideArrowGroup = dial.GuideArrows,

            _timeInfoBackground = records.Shade,
            _timeInfoGuide1 = records.UpperGuide,
            _timeInfoGuide1Deco1 = records.Spark1,
            _timeInfoGuide1Deco2 = records.Spark2,
            _timeInfoGuide2 = records.LowerGuide,
            _bestTimeTitle = records.BestTitle,
            _bestTime = records.Best,
            _lastTimeTitle = records.LastTitle,
            _lastTime = records.Last,
            _decoLine = records.Line,
            _decoTextGroup = records.Glyphs,
            _decoTextSprites = [.. Enumerable.Range(1, 9).Select(number => Load($"Survival/glyph_{number}"))],
            _decoDotGroup = records.Dots,

            _rewardTitleLine = rewards.TitleLine.Rectangle,
            _rewardTitleLineDeco = rewards.TitleSpark,
            _rewardTitleBackground = rewards.TitlePanel,
            _rewardTitle = rewards.Title,
            _rewardListLine = rewards.ListLine.Rectangle,
            _rewardListLineDeco = rewards.ListSpark,
            _rewardListBackground = rewards.ListPanel,
            _rewardGroup = rewards.List,
            _rewardTemplate = Template.Of(Reward),

            _bottomLeftArrow = ruler.LeftArrow.Require<Image>(),
            _bottomCenterArrow = ruler.CenterArrow.Require<Image>(),
            _bottomRightArrow = ruler.RightArrow.Require<Image>(),
            _bottomLine = ruler.Line.Rectangle,
            _bottomRuler = ruler.Ticks.Rectangle,
            _bottomGuide = ruler.Guide.Rectangle,
            _bottomGuideLeftDecoDotGroup = ruler.LeftDots,
            _bottomGuideRightDecoDotGroup = ruler.RightDots,
            _bottomDecoDotGroup = ruler.Dots,
        };
        // Has to follow the initializer, since the handler is a method of the finished menu.
        dial.Start.Require<Button>().Clicked += menu.OnClickStart;
        return new("SurvivalMenu", Place.Screen(), new Canvas(), menu)
        {
            Children = [records.Root, dial.Root, rewards.Root, ruler.Root, back, title, blocker],
        };
    }

    /// <summary>
    /// Starts empty and grows to the right from a fixed left edge, so a longer time does not shift
    /// its beginning.
    /// </summary>
    private static Text LeftText(TextStyle style, Color color) => new("", style) { Color = color, Align = Anchor.Left };

    /// <summary>
    /// The icon is tied to the title's Text through ShownWith, so the instance passed in must be
    /// the one the menu holds. The title starts at 56, which leaves 18 after the 38 wide icon.
    /// </summary>
    private static SceneObject Heading(string icon, Color color, float y, Text title) => new("Heading", Place.TopLeft(48, y, 420, 38))
    {
        Children = [Frames.ShownWith(title, Icons.Of(icon, Place.Left(0, 0, 38, 38), color)), new("Title", Place.Fill(56, 0, 0, 0), title)],
    };

    /// <summary>
    /// An image with a colour and no sprite, used to mark the end of a guide or the start of a
    /// reward line.
    /// </summary>
    private static SceneObject Stud(Rectangle place) => new("Stud", place, new Image(Palette.Holo));

    /// <summary>
    /// The height follows from nine glyphs of 24 with eight gaps of 24: 216 + 192 = 408. Another
    /// number of glyphs needs another height.
    /// </summary>
    private static SceneObject GlyphColumn() => new("Glyphs", Place.TopLeft(499, 299, 24, 408), new VerticalLayout(24), new Group { Alpha = 0.65f })
    {
        // Nine images without sprites. Make loads glyph_1 to glyph_9 for the menu, as many as
        // there are images, because the second argument of Range is a count and not an end.
        Children = [.. Enumerable.Range(0, 9).Select(_ => new SceneObject("Glyph", Place.Center(24, 24), new Image()))],
    };

    /// <summary>
    /// Puts a single dot into the grid; the place and the column count are sized for a full field.
    /// A row takes columns * dot + (columns - 1) * gap, which should fit the width of the place.
    /// </summary>
    private static SceneObject DotField(Rectangle place, int columns, float dot, float gap) =>
        new("Dots", place, new GridLayout(new(dot), new(gap)) { Columns = columns }, new Group { Alpha = 0.85f }) { Children = [Template.Of(Dot).New()] };

    /// <summary>Its light goes out; what lies on it stays.</summary>
    private static SceneObject Dot() => new("Dot", Place.Center(0, 0), new Image("frames/square") { Color = Palette.Holo })
    {
        // A faint square of the same size on top of the bright one. Being a separate image, it
        // keeps its own alpha of 0.2 when only the parent's image is changed.
        Children = [new("Unlit", Place.Fill(), new Image("frames/square") { Color = Palette.Holo.WithAlpha(0.2f) })],
    };

    /// <summary>
    /// The stud spans -10 to 0 and the spark -15 to 5, so both are centred on -5, just before the
    /// line. On a screen 1920 wide the line runs from 1223 to 1223 + 201 = 1424, where the heading
    /// panel begins (1920 - 48 - 448).
    /// </summary>
    private static SceneObject RewardLine(Color color, Image spark) => new("Line", Place.Left(0, 0, 201, 2), new Image(color))
    {
        Children = [Stud(Place.Left(-10, 0, 10, 10)), new("Spark", Place.Left(-15, 0, 20, 20), spark)],
    };

    /// <summary>
    /// Serves as the template for the rows of the list, so it holds nothing that belongs to one
    /// reward. SurvivalReward gets the alternative sprites together with the images that show them.
    /// </summary>
    private static SceneObject Reward()
    {
        var background = new Image { Overlays = [Buttons.Line(12, Palette.Line.WithAlpha(0.35f))] };
        // Kept as a scene object rather than an image, so that the sprite and its two overlays can
        // be handled as one. It lies inside the background and takes its size from it.
        var highlight = new SceneObject("Highlight", Place.Fill(), new Image("frames/selected-12", Buttons.Halo(12, Palette.Holo), Buttons.Bold(12, Palette.Holo)));
        var icon = new Image { Color = Palette.Holo };
        var time = LeftText(TextStyles.Number, Palette.Text);
        var arrow = new Image("icons/right") { Color = Palette.Quiet };
        // Aligned right, so that numbers of different length end at the same distance from the
        // stone.
        var value = new Text("", TextStyles.Number) { Color = Palette.StoneText, Align = Anchor.Right };
        var stone = new Image { Color = Palette.Stone };
        var reward = new SurvivalReward
        {
            _backgroundSprite = Load("frames/button-12"),
            _receivedBackgroundSprite = Load("frames/glass-12"),
            _iconSprite = Load("frames/dot"),
            _progressIconSprite = Load("icons/play"),
            _receivedIconSprite = Load("icons/check"),
            _powerStoneSprite = Load("icons/stone"),
            _receivedPowerStoneSprite = Load("Survival/stone-received"),
            _background = background,
            _highlight = highlight,
            _icon = icon,
            _time = time,
            _arrow = arrow,
            _value = value,
            _powerStone = stone,
        };
        // The width is 0 because the list stretches its rows, to 424. There the arrow ends at 226,
        // the value spans 240 to 370 and the stone starts at 378, so nothing overlaps. In a
        // narrower list the parts placed from the right would run into those placed from the left.
        return new("Reward", Place.Center(0, 48), reward)
        {
            Children =
            [
                new("Background", Place.Fill(), background) { Children = [highlight] },
                new("Icon", Place.Left(20, 0, 22, 22), icon),
                new("Time", Place.Left(58, 0, 140, 36), time),
                new("Arrow", Place.Left(208, 0, 18, 18), arrow),
                new("Value", Place.Right(54, 0, 130, 36), value),
                new("Stone", Place.Right(16, 0, 30, 30), stone),
            ],
        };
    }

    /// <summary>
    /// For component fields that hold a Sprite itself; the images built in this class take a path
    /// instead.
    /// </summary>
    private static Sprite Load(string path) => GameResources.Require<Sprite>(path);

    /// <summary>The times on the left of the dial.</summary>
    private sealed class Records
    {
        public readonly SceneObject Root;
        public readonly Image Shade = new("frames/fade") { Color = Palette.Space.WithAlpha(0.45f) };
        public readonly Image UpperGuide = new("Survival/guide") { Color = Palette.Holo };
        public readonly Image LowerGuide = new("Survival/guide") { Color = Palette.Line };
        /// <summary>
        /// The first spark sits on the end of the upper guide, centred on its stud; the second is a
        /// streak of 120 that stops 32 before that end.
        /// </summary>
        public readonly Image Spark1 = new(Palette.Text), Spark2 = new(Palette.Holo);
        public readonly Text BestTitle = LeftText(TextStyles.Label, Palette.RewardText), Best = LeftText(BestTime, Palette.Text);
        public readonly Text LastTitle = LeftText(TextStyles.Label, Palette.Quiet), Last = LeftText(LastTime, Palette.Prose);
        /// <summary>
        /// Takes its colour from a material of its own instead of the image's Color, so a change of
        /// tint has to be made there.
        /// </summary>
        public readonly Image Line = new() { Material = new() { Color = Palette.Line.WithAlpha(0.2f) } };
        public readonly SceneObject Glyphs = GlyphColumn();
        /// <summary>
        /// 23 dots of 7.5 and 22 gaps of 10.5 make 403.5 of the 404 available. Four rows make 30 +
        /// 31.5 = 61.5 of 62.
        /// </summary>
        public readonly SceneObject Dots = DotField(Place.TopLeft(48, 668, 404, 62), columns: 23, dot: 7.5f, gap: 10.5f);

        /// <summary>
        /// Field initializers run before this body, so the parts exist when the tree is put
        /// together. Half of a guide's thickness is taken off its top, which centres the 4 high one
        /// on 240 and the 2 high one on 864.
        /// </summary>
        public Records() => Root = new("Records", Place.Fill())
        {
            Children =
            [
                new("Shade", Place.TopLeft(0, UpperGuideY, 560, LowerGuideY - UpperGuideY), Shade),
                new("Upper guide", Place.TopLeft(-160, UpperGuideY - 2, LeftGuideEnd + 160, 4), UpperGuide)
                {
                    Children =
                    [
                        Stud(Place.Right(-5, 0, 10, 10)),
                        new("Spark", Place.Right(-10, 0, 20, 20), Spark1),
                        new("Spark", Place.Right(32, 0, 120, 8), Spark2),
                    ],
                },
                new("Lower guide", Place.TopLeft(0, LowerGuideY - 1, LeftGuideEnd, 2), LowerGuide)
                {
                    Children = [Frames.FadingAlong(Stud(Place.Right(-4, 0, 8, 8)))],
                },
                Heading("trophy", Palette.Reward, y: 306, BestTitle),
                new("Best time", Place.TopLeft(44, 346, 430, 96), Best),
                new("Line", Place.TopLeft(48, 462, 404, 4), Line)
                {
                    Children = [Frames.ShownWith(Line, new SceneObject("Mark", Place.AlongLeft(60), new Image(Palette.Reward)))],
                },
                Heading("clock", Palette.Quiet, y: 502, LastTitle),
                new("Last time", Place.TopLeft(46, 548, 430, 64), Last),
                Glyphs,
                Dots,
            ],
        };
    }

    /// <summary>The ladder of rewards on the right of the dial.</summary>
    private sealed class Rewards
    {
        public readonly SceneObject Root;
        public readonly Image TitleSpark = new(Palette.Text), ListSpark = new(Palette.Text);
        /// <summary>
        /// Assigned in the constructor, because a field initializer cannot read the sparks, which
        /// are instance fields too.
        /// </summary>
        public readonly SceneObject TitleLine, ListLine;
        public readonly Image TitlePanel = new("frames/glass-12", Buttons.Line(12, Palette.Holo.WithAlpha(0.7f)));
        public readonly Image ListPanel = new("frames/glass-18", Buttons.Line(18, Palette.Line.WithAlpha(0.3f)));
        public readonly Text Title = LeftText(TextStyles.Label with { Size = 28 }, Palette.Text);
        /// <summary>
        /// Rows of 48 with gaps of 8 fill the 608 high list with exactly eleven: 11 * 48 + 10 * 8 =
        /// 608.
        /// </summary>
        public readonly VerticalLayout List = new(8) { Stretches = true };

        public Rewards()
        {
            (TitleLine, ListLine) = (RewardLine(Palette.Holo, TitleSpark), RewardLine(Palette.Line.WithAlpha(0.6f), ListSpark));
            // The lines hang from holders without size, which fix only the point where they start.
            // The heading spans 206 to 274, so its middle meets the upper guide at 240. The list
            // keeps 12 free on all sides of its panel: 448 - 24 = 424 and 632 - 24 = 608.
            Root = new("Rewards", Place.Fill())
            {
                Children =
                [
                    new("Upper guide", Place.TopLeft(RightGuideStart, UpperGuideY, 0, 0)) { Children = [TitleLine] },
                    new("Lower guide", Place.TopLeft(RightGuideStart, LowerGuideY, 0, 0)) { Children = [ListLine] },
                    new("Heading", Place.TopRight(48, 206, 448, 68), TitlePanel) { Children = [new("Title", Place.Fill(24, 0, 24, 0), Title)] },
                    new("Panel", Place.TopRight(48, 286, 448, 632), ListPanel),
                    new("List", Place.TopRight(60, 298, 424, 608), List),
                ],
            };
        }
    }

    /// <summary>The ruler below the dial.</summary>
    private sealed class BottomRuler
    {
        public readonly SceneObject Root;
        /// <summary>
        /// The height is 0.6 of the width, so the outer arrows are 10.8 high and the middle one
        /// 14.4. They start at 62, where the guide below them ends (24 + 38).
        /// </summary>
        public readonly SceneObject LeftArrow = Arrow(x: -420, width: 18), CenterArrow = Arrow(x: 0, width: 24), RightArrow = Arrow(x: 420, width: 18);
        public readonly SceneObject Line = new("Line", Place.Bottom(0, 72, 1860, 2), new Image(Palette.Line.WithAlpha(0.5f)));
        /// <summary>
        /// Starts at 74, directly on top of the line, which takes up 72 to 74. The texture is
        /// repeated rather than stretched over the 1860.
        /// </summary>
        public readonly SceneObject Ticks = new("Ruler", Place.Bottom(0, 74, 1860, 16),
            new RawImage(GameResources.Require<Texture>("Survival/ticks")) { IsTiled = true, Color = Palette.Line.WithAlpha(0.5f) });
        /// <summary>
        /// 14 dots of 5 and 13 gaps of 7 make 161 of 163, and two rows make 17 of 19. The right
        /// field mirrors this one, so change both together.
        /// </summary>
        public readonly SceneObject LeftDots = DotField(Place.Top(-178, 0, 163, 19), columns: 14, dot: 5, gap: 7);
        public readonly SceneObject RightDots = DotField(Place.Top(178, 0, 163, 19), columns: 14, dot: 5, gap: 7);
        /// <summary>
        /// One row that fills the guide exactly: 72 * 4 + 71 * 8 = 856.
        /// </summary>
        public readonly SceneObject Dots = DotField(Place.Bottom(0, 0, 856, 4), columns: 72, dot: 4, gap: 8);
        public readonly SceneObject Guide;

        public BottomRuler()
        {
            // Built before Root, which contains it. The group fades the three dot fields together,
            // on top of the alpha each field's own group has.
            Guide = new("Guide", Place.Bottom(0, 24, 856, 38), new Group { Alpha = 0.6f }) { Children = [LeftDots, RightDots, Dots] };
            Root = new("Bottom area", Place.Bottom(0, 0, 1860, 120), new ClipArea())
            {
                Children = [Line, Ticks, Guide, LeftArrow, CenterArrow, RightArrow],
            };
        }

        /// <summary>It points up at the ruler.</summary>
        private static SceneObject Arrow(float x, float width) =>
            new("Arrow", Place.Bottom(x, 62, width, 0.6f * width), new Image("frames/pointer") { Color = Palette.Holo }) { Scaled = new(1, -1, 1) };
    }
}
