using Engine;
using Halvern.Battle.UI;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The cards that announce gifts, one at a time.</summary>
internal static class RewardCards
{
    private static readonly TextStyle Gift = new(44) { IsBold = true, IsCapitals = true, Spacing = 4, LineHeight = 1.15f };
    private static readonly TextStyle Goods = new(36) { IsBold = true, IsCapitals = true, Spacing = 3 };
    private static readonly TextStyle Amount = new(72) { IsBold = true, Spacing = 2 };
    private static readonly TextStyle Value = new(40) { IsBold = true, Spacing = 1 };

    public static SceneObject Unlock(UnlockWindow window)
    {
        var name = Texts.Of("", Place.Top(0, 560, 400, 104), Gift, Palette.Text, wraps: true);
        var description = Texts.Body("", Place.Top(0, 676, 340, 130));
        name.Require<Text>().Align = Anchor.Center;
        name.Add(new FittingText(Gift, Gift with { Size = 36, Spacing = 3 }, Gift with { Size = 30, Spacing = 2 }));
        (window._name, window._description, window._portrait) = (name.Require<Text>(), description.Require<Text>(), new());
        return Portrait(window, Frames.Light.Holo, "RewardWindow_Unlock",
            new("Dial", Place.Center(0, 108, 328, 328), new Image("Rewards/dial")), name, description);
    }

    public static SceneObject SupplyDrop(AdRewardWindow window)
    {
        var name = Texts.Of("", Place.Top(0, 600, 374, 45), Goods, Palette.Text);
        var amount = Texts.Of("", Place.Top(0, 640, 420, 90), Amount, Palette.StoneText);
        name.Add(new FittingText(Goods, Goods with { Size = 32, Spacing = 2 }, Goods with { Size = 28, Spacing = 1 }));
        (window._name, window._amount) = (name.Require<Text>(), amount.Require<Text>());
        window._portrait = new(Resources.Load<Texture>("Rewards/supply"));
        return Portrait(window, Frames.Light.Stone, "RewardWindow_SupplyDrop", name, amount);
    }

    public static SceneObject Special(SpecialRewardWindow window)
    {
        var heading = Rewards.Heading(GetText("RewardWindow_Special"), Frames.Light.Reward);
        var (time, stones) = (Row("clock", Palette.Reward, "Time", 500, Palette.RewardText), Row("stone", Palette.Stone, "Stones", 618, Palette.StoneText));
        window._title = heading.Require<Group>();
        window._complete = new();
        window._completeGlow = Light("Effects/glow", Palette.Reward, 0.45f);
        window._completeEffect = Light("Effects/flash", Palette.RewardText);
        window._completeEffectAdditive = Light("frames/rule", Palette.RewardText);
        window._completeAdditive = Light("Rewards/record", Color.White);
        (window._topLine, window._centerLine, window._bottomLine) = (Line(), Line(), Line());
        (window._timeGroup, window._timeIcon, window._time) = PartsOf(time);
        (window._rewardGroup, window._rewardIcon, window._reward) = PartsOf(stones);

        var card = Rewards.Card(Frames.Light.Reward, ignoresPause: true,
            heading,
            new("Glow", Place.Center(0, 168, 460, 460), window._completeGlow),
            new("Emblem", Place.Top(0, 168, 380, 246), window._complete)
            {
                Children =
                [
                    new("Star", Place.Top(0, 0, 380, 234), new Image("Rewards/record")),
                    new("Ribbon", Place.Top(0, 198, 208, 48), new Image("Rewards/ribbon")) { Children = [Texts.Of(GetText("RewardWindow_Special_Complete"), Place.Fill(), TextStyles.Label, Palette.Ink)] },
                ],
            },
            new("Flash", Place.Center(0, 168, 160, 160), window._completeEffect),
            new("Streak", Place.Center(0, 168, 300, 6), window._completeEffectAdditive),
            new("Flare", Place.Top(0, 168, 380, 234), window._completeAdditive),
            new("Top", Place.Top(0, 486, 374, 2), window._topLine),
            time,
            new("Center", Place.Top(0, 604, 374, 2), window._centerLine),
            stones,
            new("Bottom", Place.Top(0, 722, 374, 2), window._bottomLine));
        window._rewardWindow = card.Require<RewardWindow>();
        card.Add(window);
        return card;
    }

    private static SceneObject Portrait(PortraitWindow window, Frames.Light light, string title, params SceneObject[] details)
    {
        var heading = Rewards.Heading(GetText(title), light);
        window._title = heading.Require<Group>();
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

    private static (Rectangle, Image, Text) PartsOf(SceneObject row) =>
        (row.Rectangle, row.Children[0].Require<Image>(), row.Children[1].Require<Text>());

    private static Image Line() => new("frames/rule") { Color = Palette.Reward };

    /// <param name="sprite">The picture.</param>
    /// <param name="color">Its colour.</param>
    /// <param name="strength">How bright it is when it is fully shown.</param>
    private static Image Light(string sprite, Color color, float strength = 1) =>
        new(sprite) { Color = color, Material = new() { Blend = Blend.Additive, Color = Color.White.WithAlpha(strength) } };
}
