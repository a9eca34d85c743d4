/*
 * Builds the four reward cards of the lobby as trees of scene objects and ties each to the window
 * component that drives it. Unlock and SupplyDrop make a window with their own texts and portrait,
 * then pass it to Portrait, which fills the fields both need, assembles the card and adds the
 * window to it. Special and LevelUp do all of that themselves. In each case the window holds the
 * very objects that hang in the tree, so a part that is made anew for one side only leaves the
 * window changing something that is not on the card.
 */
using System.Linq;
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The cards that announce gifts, one at a time.</summary>
internal static class RewardCards
{
    private static readonly TextStyle Gift = new(44) { IsBold = true, IsCapitals = true, Spacing = 4, LineHeight = 1.15f };
    private static readonly TextStyle Goods = new(36) { IsBold = true, IsCapitals = true, Spacing = 3 };
    private static readonly TextStyle Amount = new(72) { IsBold = true, Spacing = 2 };
    private static readonly TextStyle Value = new(40) { IsBold = true, Spacing = 1 };

    public static SceneObject Unlock()
    {
        var name = GiftName(top: 560);
        // Begins 12 below the name, whose box runs from 560 to 664.
        var description = Texts.Body("", Place.Top(0, 676, 340, 130));
        // The portrait has no picture yet, but the Image must exist: Portrait sets its material
        // and would fail on null.
        var window = new UnlockWindow { _name = name.Require<Text>(), _description = description.Require<Text>(), _portrait = new() };
        return Portrait(window, Frames.Light.Holo, "RewardWindow_Unlock",
            new("Dial", Place.Center(0, 108, 328, 328), new Image("Rewards/dial")), name, description);
    }

    public static SceneObject SupplyDrop()
    {
        var name = Texts.Of("", Place.Top(0, 600, 374, 45), Goods, Palette.Text);
        var amount = Texts.Of("", Place.Top(0, 640, 420, 90), Amount, Palette.StoneText);
        // The sizes step down from 36 to 32 and 28. The first is the style the text was made with,
        // so a change of one has to reach the other.
        name.Add(new FittingText(Goods, Goods with { Size = 32, Spacing = 2 }, Goods with { Size = 28, Spacing = 1 }));
        var window = new AdRewardWindow
        {
            _name = name.Require<Text>(),
            _amount = amount.Require<Text>(),
            _portrait = new(GameResources.Require<Texture>("Rewards/supply")),
        };
        return Portrait(window, Frames.Light.Stone, "RewardWindow_SupplyDrop", name, amount);
    }

    public static SceneObject Special()
    {
        var heading = Rewards.Heading(GetText("RewardWindow_Special"), Frames.Light.Reward);
        // Each row is 92 high and has 12 free on both sides: the line at 486 is 2 high and ends at
        // 488, the time runs from 500 to 592, and the next line is at 604. The second row repeats
        // this 118 lower, so the rows and the three lines must move together.
        var (time, stones) = (Row("clock", Palette.Reward, "Time", 500, Palette.RewardText), Row("stone", Palette.Stone, "Stones", 618, Palette.StoneText));
        var (timeParts, stoneParts) = (PartsOf(time), PartsOf(stones));
        var emblem = new Group();
        // The strength goes into the colour of the material and not into that of the image. A
        // window can therefore run the alpha of the image up to 1 and the glow still stops at
        // 0.45.
        var (glow, flash) = (Light("Effects/glow", Palette.Reward, 0.45f), Light("Effects/flash", Palette.RewardText));
        var (streak, flare) = (Light("frames/rule", Palette.RewardText), Light("Rewards/record", Color.White));
        var (top, center, bottom) = (Line(), Line(), Line());

        // The flare repeats the picture, size and place of the star inside the emblem (168 + 0
        // from the top, 380 by 234), so it lights up exactly that shape. Move or resize both
        // together.
        var card = Rewards.Card(Frames.Light.Reward, ignoresPause: true,
            heading,
            new("Glow", Place.Center(0, 168, 460, 460), glow),
            new("Emblem", Place.Top(0, 168, 380, 246), emblem)
            {
                Children =
                [
                    new("Star", Place.Top(0, 0, 380, 234), new Image("Rewards/record")),
                    new("Ribbon", Place.Top(0, 198, 208, 48), new Image("Rewards/ribbon")) { Children = [Texts.Of(GetText("RewardWindow_Special_Complete"), Place.Fill(), TextStyles.Label, Palette.Ink)] },
                ],
            },
            new("Flash", Place.Center(0, 168, 160, 160), flash),
            new("Streak", Place.Center(0, 168, 300, 6), streak),
            new("Flare", Place.Top(0, 168, 380, 234), flare),
            new("Top", Place.Top(0, 486, 374, 2), top),
            time,
            new("Center", Place.Top(0, 604, 374, 2), center),
            stones,
            new("Bottom", Place.Top(0, 722, 374, 2), bottom));
        // Comes after the card because the RewardWindow it refers to is found on the finished
        // card. The rectangles of the rows are handed over beside their icons and values, so a row
        // can be changed as a whole or in parts.
        card.Add(new SpecialRewardWindow
        {
            _rewardWindow = card.Require<RewardWindow>(),
            _title = heading.Require<Group>(),
            _complete = emblem,
            _completeGlow = glow,
            _completeEffect = flash,
            _completeEffectAdditive = streak,
            _completeAdditive = flare,
            _topLine = top,
            _centerLine = center,
            _bottomLine = bottom,
            _timeGroup = time.Rectangle,
            _timeIcon = timeParts.Icon,
            _time = timeParts.Value,
            _rewardGroup = stones.Rectangle,
            _rewardIcon = stoneParts.Icon,
            _reward = stoneParts.Value,
        });
        return card;
    }

    public static SceneObject LevelUp()
    {
        var heading = TextStyles.Heading with { Size = 36, Spacing = 4 };
        var title = new Text(GetText("LevelUpWindow_Title"), heading) { Color = Color.White };
        // Takes its words, style and place from the title, so the additive copy covers it letter
        // for letter. Any difference would show as a double image.
        var echo = new Text(title.Value, heading) { Color = Palette.Holo, Material = Material.Additive };
        var (titleGlow, flash, streak) = (Light("Effects/glow", Palette.Holo, 0.35f), Light("Effects/glow", Palette.Holo), Light("frames/rule", Color.White));
        var (glow, diamonds, frame) = (Light("Effects/glow", Palette.Holo, 0.5f), new Image("LevelUp/diamonds"), new Image("LevelUp/frame"));
        var caption = new Text(GetText("LevelUpWindow_Level"), TextStyles.Label with { Size = 20 }) { Color = Palette.Holo };
        var level = new Text("", new TextStyle(104) { IsBold = true }) { Color = Color.White };
        var name = GiftName(top: 592);
        // The order counts twice: the window below takes 0 to 2 as the inner circles and 3 to 5 as
        // the outer ones, and the dial adds the rings in the same order, each circle followed by
        // its additive copy, which makes twelve objects.
        LevelUpWindow.Ring[] rings = [Ring("inner1"), Ring("inner2"), Ring("inner3"), Ring("outer1"), Ring("outer2"), Ring("outer3")];

        // The dial has no size of its own: it is a single point 82 from the middle, and the rings,
        // diamonds and texts count their places from it. Moving that point moves them all and
        // keeps them concentric.
        var card = Rewards.Card(Frames.Light.Holo, ignoresPause: false,
            new("Title glow", Place.Center(0, 357, 340, 80), titleGlow) { Children = [Frames.FadingAlong(Frames.Rule(Place.Center(358, 3), Palette.Holo))] },
            new("Flash", Place.Center(0, 396, 420, 140), flash),
            new("Streak", Place.Center(0, 357, 200, 6), streak),
            new("Title", Place.Center(0, 396, 420, 45), title),
            new("Echo", Place.Center(0, 396, 420, 45), echo),
            new("Dial", Place.Center(0, 82, 0, 0))
            {
                Children =
                [
                    new("Glow", Place.Center(400, 400), glow),
                    .. rings.SelectMany(ring => new[] { AtOwnSize(ring.Circle), AtOwnSize(ring.Additive) }),
                    AtOwnSize(diamonds),
                    new("Frame", Place.Center(0, 46, 114, 34), frame),
                    new("Caption", Place.Center(1, 46, 100, 24), caption),
                    new("Level", Place.Center(0, -22, 180, 104), level),
                ],
            },
            name);

        // The card of an unlock may lie right behind this one: a second pane keeps its words out.
        var pane = Frames.Pane(Frames.Light.Holo);
        // The pane only hides what lies behind it, so it must not catch touches.
        pane.IsTouchTarget = false;
        var backing = Frames.FadingAlong(new SceneObject("Pane", Place.Fill(), pane));
        // Without keeping its world place, the pane takes its Fill from the new parent and so gets
        // the size of the window.
        backing.SetParent(card.Descendant("Card/Window"), keepWorld: false);
        backing.MoveToFront();

        // The curves belong together. A circle grows from 0.5 to 1.05 at 0.2 and settles at 1 at
        // 0.3; over the same 0.3 its own alpha rises from 0 to 1 while that of the additive copy
        // falls from 1 to 0, so the white flash gives way to the ring. The glow lasts longer and
        // is gone at 2.
        card.Add(new LevelUpWindow
        {
            _rewardWindow = card.Require<RewardWindow>(),
            _titleEffect = flash,
            _titleEffectAdditive = streak,
            _title = title,
            _titleGlow = titleGlow,
            _titleAdditive = echo,
            _upgradeName = name.Require<Text>(),
            _levelTitle = caption,
            _levelDeco = frame,
            _level = level,
            _innerCircle1 = rings[0],
            _innerCircle2 = rings[1],
            _innerCircle3 = rings[2],
            _outerCircle1 = rings[3],
            _outerCircle2 = rings[4],
            _outerCircle3 = rings[5],
            _innerCircleGlow = glow,
            _outerCircleRotator = diamonds,
            _innerCircleGlowAlphaCurve = new(new(0, 0), new(0.4f, 1), new(1.2f, 0.7f), new(2, 0)),
            _circleScaleCurve = new(new(0, 0.5f, OutTangent: 4), new(0.2f, 1.05f), new(0.3f, 1)),
            _circleAlphaCurve = Curve.EaseInOut(0, 0, 0.3f, 1),
            _circleAdditiveAlphaCurve = Curve.EaseInOut(0, 1, 0.3f, 0),
        });
        return card;

        // Both images load the same sprite, so AtOwnSize gives them the same size and they cover
        // each other.
        static LevelUpWindow.Ring Ring(string name) => new(new("LevelUp/" + name), Light("LevelUp/" + name, Color.White));

        // Reads the size from the sprite, so the image must have been made with one; an Image
        // without a picture fails here.
        static SceneObject AtOwnSize(Image image) => new("Circle", Place.Center(image.Sprite!.Size.X, image.Sprite.Size.Y), image);
    }

    /// <summary>
    /// The smaller styles are copies of Gift and keep its capitals, weight and line height; only
    /// size and spacing shrink.
    /// </summary>
    private static SceneObject GiftName(float top) => new(
        "Name", Place.Top(0, top, 400, 104), new Text("", Gift) { Color = Palette.Text, Wraps = true },
        new FittingText(Gift, Gift with { Size = 36, Spacing = 3 }, Gift with { Size = 30, Spacing = 2 }));

    /// <summary>
    /// The caller must have set the portrait and its own texts. The other fields are filled here,
    /// and the window joins the card last, when none of the shared ones is missing.
    /// </summary>
    private static SceneObject Portrait(PortraitWindow window, Frames.Light light, string title, params SceneObject[] details)
    {
        var heading = Rewards.Heading(GetText(title), light);
        window._title = heading.Require<Group>();
        // This one group lies over the glow and all details of the caller, so fading it takes the
        // dial of an unlock or the amount of a supply drop along with the name. The guides and the
        // portrait stay outside it.
        window._nameGroup = new();
        window._portrait.Material = Effects.Glitch();
        (window._guideLeft, window._guideRight) = (new(), new());
        var guides = new SceneObject("Guides", Place.Center(0, 108, 100, 343))
        {
            Children = [Guide(light, isRight: false, window._guideLeft), Guide(light, isRight: true, window._guideRight)],
        };
        window._guideGroup = guides.Rectangle;

        var card = Rewards.Card(light, ignoresPause: true,
            heading,
            new("Details", Place.Fill(), window._nameGroup)
            {
                Children = [new("Glow", Place.Center(0, 108, 480, 480), Light("Effects/glow", Frames.ColorOf(light).WithAlpha(0.35f))), .. details],
            },
            guides,
            new("Portrait", Place.Center(0, 108, 374, 340), window._portrait));
        // Can only be set now, since the RewardWindow comes with the card that Rewards.Card
        // returns.
        window._rewardWindow = card.Require<RewardWindow>();
        card.Add(window);
        return card;
    }

    /// <summary>A guide that counts its place from its side of the group: so both begin in the middle.</summary>
    private static SceneObject Guide(Frames.Light light, bool isRight, Group group)
    {
        var guide = Rewards.Guide(light, isRight);
        var place = guide.Rectangle;
        place.AnchorMin = place.AnchorMax = isRight ? Anchor.Right : Anchor.Left;
        // Counted from the side of the group: at a width of 100 the sides are at -50 and 50, which
        // puts the guides at -182 and 182. Widening the group to 200 drives both outwards by 50,
        // so the window needs to change only one rectangle.
        place.AnchoredPosition = new(isRight ? 132 : -132, 0);
        guide.Add(group);
        return guide;
    }

    /// <summary>What a record says: a sign, a label and a value.</summary>
    private static SceneObject Row(string sign, Color light, string label, float y, Color color) => new("Row", Place.Top(0, y, 374, 92))
    {
        Children =
        [
            Icons.Of(sign, Place.Left(10, 0, 44, 44), light),
            Texts.Of("", Place.Right(7, 0, 200, 50), Value, color),
            Texts.Of(GetText("RewardWindow_Special_" + label), Place.Left(72, 0, 130, 32), TextStyles.Body, Palette.Quiet),
        ],
    };

    /// <summary>
    /// Goes by position: Row puts the icon first, the value second and the label last. Were value
    /// and label swapped there, this would still find a Text, and the window would write over the
    /// label.
    /// </summary>
    private static (Image Icon, Text Value) PartsOf(SceneObject row) => (row.Children[0].Require<Image>(), row.Children[1].Require<Text>());

    private static Image Line() => new("frames/rule") { Color = Palette.Reward };

    /// <param name="sprite">The picture.</param>
    /// <param name="color">Its colour.</param>
    /// <param name="strength">How bright it is when it is fully shown.</param>
    private static Image Light(string sprite, Color color, float strength = 1) =>
        new(sprite) { Color = color, Material = new() { Blend = Blend.Additive, Color = Color.White.WithAlpha(strength) } };
}
