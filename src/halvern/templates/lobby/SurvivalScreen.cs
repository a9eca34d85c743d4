using System.Linq;
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The survival menu: a dial of one hour around the start button, between the records and the rewards.</summary>
internal static class SurvivalScreen
{
    // Where the four guides touch the outer ring.
    private const float UpperGuideY = 240;
    private const float LowerGuideY = 864;
    private const float LeftGuideEnd = 703;
    private const float RightGuideStart = 1223;

    private static readonly TextStyle BestTime = new(80) { IsBold = true, Spacing = 2 };
    private static readonly TextStyle LastTime = new(52) { IsBold = true, Spacing = 2 };
    private static readonly TextStyle Action = new(40) { IsBold = true, IsCapitals = true, Spacing = 3 };

    private static readonly Looks Hexagon = new()
    {
        Normal = new() { Tint = Palette.Holo.WithAlpha(0.3f), ContentTint = Palette.Ink },
        Hovered = new() { ContentTint = Palette.Ink },
        Pressed = new() { ContentTint = Palette.Ink, Inset = 8 },
        Disabled = new() { Tint = Palette.Line.WithAlpha(0.3f), ContentTint = Palette.Quiet },
    };

    public static SceneObject Make()
    {
        var back = MenuParts.BackButton(() => LobbyManager.Instance.OnClickBack());
        var title = MenuParts.Title();
        var blocker = Dialogs.Blocker();

        // The dial, from the inside out.
        var (enter, glow, pointers) = (new Image("frames/hexagon"), new Image("Survival/glow"), new Image("Survival/pointers"));
        var (ruler1, ruler2) = (new Image("Survival/ruler1"), new Image("Survival/ruler2"));
        var cost = new Text("", TextStyles.LargeNumber);
        var start = StartButton(cost);
        var circle1 = Layer("Circle 1",
            Picture(new("Survival/circle1")),
            Picture(pointers),
            new("Plate", Place.Center(262, 262), new Image("frames/hexagon") { Color = Palette.Panel }),
            new("Enter", Place.Center(262, 262), enter),
            start);
        var circle2 = Layer("Circle 2", Picture(new("Survival/circle2")), Picture(new("Survival/dots")));
        var circle3 = Rings.Outline("Circle 3", Palette.Holo.WithAlpha(0.9f), width: 1.5f, radius: 280);
        var circle3Guide = Rings.Arc("Guide", Palette.Holo, radius: 280, width: 5, degrees: 74, from: 96);
        var circle4 = Band(alpha: 0.13f, degrees: -359.7f, from: 90);
        var (leftBand1, leftBand2) = (Band(alpha: 0.5f, degrees: 62, from: 200), Band(alpha: 0.28f, degrees: 26, from: 150));
        var rightBand = Band(alpha: 0.34f, degrees: -88, from: 24, Rim(radius: 336), Rim(radius: 356));
        var ruler3 = OuterRuler();
        var leftGuide = Rings.Arc("Guide", Palette.Holo, radius: 404, width: 4, degrees: 34);
        var rightGuide = Rings.Arc("Guide", Palette.Holo, radius: 404, width: 4, degrees: -34);
        var guideArrows = Layer("Guide arrows", GuideArrow(degrees: 146), GuideArrow(degrees: 34));
        var dial = new SceneObject("Dial", Place.Center(0, -12, 0, 0))
        {
            Children =
            [
                Picture(glow),
                Picture(ruler1),
                Picture(ruler2),
                Frames.ShownWith(ruler2, Picture(new("Survival/dial"))),
                circle2,
                circle3,
                circle3Guide,
                circle4,
                leftBand1,
                leftBand2,
                rightBand,
                ruler3,
                // The menu turns each by its middle.
                new("Left") { Turned = new(0, 0, -17), Children = [leftGuide] },
                new("Right") { Turned = new(0, 0, 17), Children = [rightGuide] },
                guideArrows,
                circle1,
            ],
        };

        // The records on its left.
        var shade = new Image("frames/fade") { Color = Palette.Space.WithAlpha(0.45f) };
        var (guide1, guide2) = (new Image("Survival/guide") { Color = Palette.Holo }, new Image("Survival/guide") { Color = Palette.Line });
        var (spark1, spark2) = (new Image(Palette.Text), new Image(Palette.Holo));
        var (bestTitle, best) = (LeftText(TextStyles.Label, Palette.RewardText), LeftText(BestTime, Palette.Text));
        var (lastTitle, last) = (LeftText(TextStyles.Label, Palette.Quiet), LeftText(LastTime, Palette.Prose));
        var line = new Image { Material = new() { Color = Palette.Line.WithAlpha(0.2f) } };
        var glyphs = Glyphs();
        var dots = DotField(Place.TopLeft(48, 668, 404, 62), columns: 23, dot: 7.5f, gap: 10.5f);
        var records = new SceneObject("Records", Place.Fill())
        {
            Children =
            [
                new("Shade", Place.TopLeft(0, UpperGuideY, 560, LowerGuideY - UpperGuideY), shade),
                new("Upper guide", Place.TopLeft(-160, UpperGuideY - 2, LeftGuideEnd + 160, 4), guide1)
                {
                    Children = [Stud(Place.Right(-5, 0, 10, 10)), new("Spark", Place.Right(-10, 0, 20, 20), spark1), new("Spark", Place.Right(32, 0, 120, 8), spark2)],
                },
                new("Lower guide", Place.TopLeft(0, LowerGuideY - 1, LeftGuideEnd, 2), guide2) { Children = [Frames.FadingAlong(Stud(Place.Right(-4, 0, 8, 8)))] },
                Heading("trophy", Palette.Reward, y: 306, bestTitle),
                new("Best time", Place.TopLeft(44, 346, 430, 96), best),
                new("Line", Place.TopLeft(48, 462, 404, 4), line) { Children = [Frames.ShownWith(line, new SceneObject("Mark", Place.AlongLeft(60), new Image(Palette.Reward)))] },
                Heading("clock", Palette.Quiet, y: 502, lastTitle),
                new("Last time", Place.TopLeft(46, 548, 430, 64), last),
                glyphs,
                dots,
            ],
        };

        // The rewards on its right.
        var (titleSpark, listSpark) = (new Image(Palette.Text), new Image(Palette.Text));
        var (titleLine, listLine) = (RewardLine(Palette.Holo, titleSpark), RewardLine(Palette.Line.WithAlpha(0.6f), listSpark));
        var titlePanel = new Image("frames/glass-12", Buttons.Line(12, Palette.Holo.WithAlpha(0.7f)));
        var listPanel = new Image("frames/glass-18", Buttons.Line(18, Palette.Line.WithAlpha(0.3f)));
        var rewardTitle = LeftText(TextStyles.Label with { Size = 28 }, Palette.Text);
        var list = new VerticalLayout(8) { Stretches = true };
        var rewards = new SceneObject("Rewards", Place.Fill())
        {
            Children =
            [
                new("Upper guide", Place.TopLeft(RightGuideStart, UpperGuideY, 0, 0)) { Children = [titleLine] },
                new("Lower guide", Place.TopLeft(RightGuideStart, LowerGuideY, 0, 0)) { Children = [listLine] },
                new("Heading", Place.TopRight(48, 206, 448, 68), titlePanel) { Children = [new("Title", Place.Fill(24, 0, 24, 0), rewardTitle)] },
                new("Panel", Place.TopRight(48, 286, 448, 632), listPanel),
                new("List", Place.TopRight(60, 298, 424, 608), list),
            ],
        };

        // The ruler below it.
        var (leftArrow, centerArrow, rightArrow) = (BottomArrow(x: -420, width: 18), BottomArrow(x: 0, width: 24), BottomArrow(x: 420, width: 18));
        var bottomLine = new SceneObject("Line", Place.Bottom(0, 72, 1860, 2), new Image(Palette.Line.WithAlpha(0.5f)));
        var ticks = new RawImage(GameResources.Require<Texture>("Survival/ticks")) { IsTiled = true, Color = Palette.Line.WithAlpha(0.5f) };
        var bottomRuler = new SceneObject("Ruler", Place.Bottom(0, 74, 1860, 16), ticks);
        var leftDots = DotField(Place.Top(-178, 0, 163, 19), columns: 14, dot: 5, gap: 7);
        var rightDots = DotField(Place.Top(178, 0, 163, 19), columns: 14, dot: 5, gap: 7);
        var bottomDots = DotField(Place.Bottom(0, 0, 856, 4), columns: 72, dot: 4, gap: 8);
        var bottomGuide = new SceneObject("Guide", Place.Bottom(0, 24, 856, 38), new Group { Alpha = 0.6f }) { Children = [leftDots, rightDots, bottomDots] };
        var bottomArea = new SceneObject("Bottom area", Place.Bottom(0, 0, 1860, 120), new ClipArea())
        {
            Children = [bottomLine, bottomRuler, bottomGuide, leftArrow, centerArrow, rightArrow],
        };

        var menu = new SurvivalMenu
        {
            _menuTitle = title.Require<Text>(),
            _backButton = back.Rectangle,
            _blocker = blocker,

            _startButton = start.Require<Button>(),
            _costText = cost,
            _survivalAP = SurvivalInfo.Ap,
            _enter = enter,
            _circle1 = circle1,
            _circle1Glow = glow,
            _circle1GlowCurve = new(new(0, 0.55f), new(0.5f, 1), new(2, 0.55f)),
            _circle1Rotator = pointers,
            _circle2 = circle2,
            _circle3 = circle3.Require<RadarOutline>(),
            _circle3Guide = circle3Guide.Require<ArcGauge>(),
            _circle4 = circle4.Require<ArcGauge>(),
            _circle4LeftGuide1 = leftBand1.Require<ArcGauge>(),
            _circle4LeftGuide2 = leftBand2.Require<ArcGauge>(),
            _circle4RightGuide = rightBand.Require<ArcGauge>(),
            _ruler1 = ruler1,
            _ruler2 = ruler2,
            _ruler3 = ruler3.Require<RadarRuler>(),
            _ruler3LeftGuide = leftGuide.Require<ArcGauge>(),
            _ruler3RightGuide = rightGuide.Require<ArcGauge>(),
            _ruler3GuideArrowGroup = guideArrows,

            _timeInfoBackground = shade,
            _timeInfoGuide1 = guide1,
            _timeInfoGuide1Deco1 = spark1,
            _timeInfoGuide1Deco2 = spark2,
            _timeInfoGuide2 = guide2,
            _bestTimeTitle = bestTitle,
            _bestTime = best,
            _lastTimeTitle = lastTitle,
            _lastTime = last,
            _decoLine = line,
            _decoTextGroup = glyphs,
            _decoTextSprites = [.. Enumerable.Range(1, 9).Select(number => Load($"Survival/glyph_{number}"))],
            _decoDotGroup = dots,

            _rewardTitleLine = titleLine.Rectangle,
            _rewardTitleLineDeco = titleSpark,
            _rewardTitleBackground = titlePanel,
            _rewardTitle = rewardTitle,
            _rewardListLine = listLine.Rectangle,
            _rewardListLineDeco = listSpark,
            _rewardListBackground = listPanel,
            _rewardGroup = list,
            _rewardTemplate = Template.Of(Reward),

            _bottomLeftArrow = leftArrow.Require<Image>(),
            _bottomCenterArrow = centerArrow.Require<Image>(),
            _bottomRightArrow = rightArrow.Require<Image>(),
            _bottomLine = bottomLine.Rectangle,
            _bottomRuler = bottomRuler.Rectangle,
            _bottomGuide = bottomGuide.Rectangle,
            _bottomGuideLeftDecoDotGroup = leftDots,
            _bottomGuideRightDecoDotGroup = rightDots,
            _bottomDecoDotGroup = bottomDots,
        };
        start.Require<Button>().Clicked += menu.OnClickStart;
        return new("SurvivalMenu", Place.Screen(), new Canvas(), menu) { Children = [records, dial, rewards, bottomArea, back, title, blocker] };
    }

    private static SceneObject StartButton(Text cost)
    {
        var button = new Button { Looks = Hexagon };
        return new("Start", Place.Center(278, 278), new Image("frames/hexagon-line"), button, new EnterKey())
        {
            Children =
            [
                Icons.Of("survival", Place.Center(0, 58, 46, 46), Color.White),
                new("Label", Place.Center(0, -4, 196, 48), new Text(GetText("SurvivalMenu_Start"), Action), new ShrinksToFit()),
                new("Price", Place.Center(0, -58, 160, 40), new HorizontalLayout(4) { Align = Anchor.Center, FitsContent = true })
                {
                    Children = [MenuParts.PointsIcon(size: 34, button), new("Cost", Place.Center(0, 0), cost)],
                },
            ],
        };
    }

    private static SceneObject Layer(string name, params SceneObject[] parts) => new(name, Place.Fill()) { Children = parts };

    /// <summary>At its own size, in the middle.</summary>
    private static SceneObject Picture(Image image) => new("Picture", Place.Center(image.Sprite!.Size.X, image.Sprite.Size.Y), image);

    private static SceneObject Band(float alpha, float degrees, float from, params SceneObject[] comingAlong) =>
        Holding(Rings.Arc("Band", Palette.Holo.WithAlpha(alpha), radius: 346, width: 16, degrees, from), comingAlong);

    private static SceneObject Rim(float radius) => Rings.Outline("Rim", Palette.Holo.WithAlpha(0.5f), width: 1, radius);

    private static SceneObject OuterRuler() => Holding(
        Rings.Ruler("Ruler 3", Palette.Holo.WithAlpha(0.55f), count: 180, radius: 388, length: 8, width: 1.2f),
        Rings.Ruler("Long ticks", Palette.Holo.WithAlpha(0.55f), count: 36, radius: 381, length: 6, width: 1.2f),
        Rim(radius: 392));

    private static SceneObject Holding(SceneObject ring, params SceneObject[] parts)
    {
        foreach (var part in parts)
            part.SetParent(ring, keepWorld: false);
        return ring;
    }

    private static SceneObject GuideArrow(float degrees)
    {
        var at = Maths.Direction(degrees - 90) * 416;
        return new("Arrow", Place.Center(at.X, at.Y, 16, 14), new Image("frames/pointer") { Color = Palette.Holo }) { Turned = new(0, 0, degrees - 90) };
    }

    private static Text LeftText(TextStyle style, Color color) => new("", style) { Color = color, Align = Anchor.Left };

    private static SceneObject Heading(string icon, Color color, float y, Text title) => new("Heading", Place.TopLeft(48, y, 420, 38))
    {
        Children = [Frames.ShownWith(title, Icons.Of(icon, Place.Left(0, 0, 38, 38), color)), new("Title", Place.Fill(56, 0, 0, 0), title)],
    };

    private static SceneObject Stud(Rectangle place) => new("Stud", place, new Image(Palette.Holo));

    private static SceneObject Glyphs() => new("Glyphs", Place.TopLeft(499, 299, 24, 408), new VerticalLayout(24), new Group { Alpha = 0.65f })
    {
        Children = [.. Enumerable.Range(0, 9).Select(_ => new SceneObject("Glyph", Place.Center(24, 24), new Image()))],
    };

    private static SceneObject DotField(Rectangle place, int columns, float dot, float gap) =>
        new("Dots", place, new GridLayout(new(dot), new(gap)) { Columns = columns }, new Group { Alpha = 0.85f }) { Children = [Template.Of(Dot).New()] };

    /// <summary>Its light goes out; what lies on it stays.</summary>
    private static SceneObject Dot() => new("Dot", Place.Center(0, 0), new Image("frames/square") { Color = Palette.Holo })
    {
        Children = [new("Unlit", Place.Fill(), new Image("frames/square") { Color = Palette.Holo.WithAlpha(0.2f) })],
    };

    private static SceneObject RewardLine(Color color, Image spark) => new("Line", Place.Left(0, 0, 201, 2), new Image(color))
    {
        Children = [Stud(Place.Left(-10, 0, 10, 10)), new("Spark", Place.Left(-15, 0, 20, 20), spark)],
    };

    private static SceneObject Reward()
    {
        var background = new Image { Overlays = [Buttons.Line(12, Palette.Line.WithAlpha(0.35f))] };
        var highlight = new SceneObject("Highlight", Place.Fill(), new Image("frames/selected-12", Buttons.Halo(12, Palette.Holo), Buttons.Bold(12, Palette.Holo)));
        var icon = new Image { Color = Palette.Holo };
        var time = LeftText(TextStyles.Number, Palette.Text);
        var arrow = new Image("icons/right") { Color = Palette.Quiet };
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

    /// <summary>It points up at the ruler.</summary>
    private static SceneObject BottomArrow(float x, float width) =>
        new("Arrow", Place.Bottom(x, 62, width, 0.6f * width), new Image("frames/pointer") { Color = Palette.Holo }) { Scaled = new(1, -1, 1) };

    private static Sprite Load(string path) => GameResources.Require<Sprite>(path);
}
