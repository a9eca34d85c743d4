using System;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Cards that present what the player was given, coloured by the gift.</summary>
internal static class Rewards
{
    private static readonly Vector2 CardSize = new(438, 904);

    /// <summary>A card over the dimmed screen, with the <see cref="RewardWindow"/> that presents it.</summary>
    /// <param name="light">Holo for things, Stone for stones, Reward for records.</param>
    /// <param name="ignoresPause">Whether it is shown while the game stands still.</param>
    /// <param name="content">What the card holds, placed in its 438 x 904.</param>
    public static SceneObject Card(Frames.Light light, bool ignoresPause, params ReadOnlySpan<SceneObject> content)
    {
        var color = Frames.ColorOf(light);
        var background = Dialogs.Background();
        background.Add(new Button { Looks = new() });
        background.Add(new EnterKey());
        var window = new SceneObject("Window", Place.Center(CardSize.X, CardSize.Y), Frames.Pane(light)) { Children = [Frames.Scan(24)] };
        // A touch anywhere closes the card.
        window.Require<Image>().IsTouchTarget = false;
        var deco = new SceneObject("Deco", Place.Center(CardSize.X + 8, CardSize.Y + 8), new Image("frames/window-line") { Color = color });
        var outline = new SceneObject("Outline", Place.Center(256, 48), new Image("frames/line-12") { Color = color });
        var prompt = Texts.Of("", Place.Center(256, 48), TextStyles.Caption with { Size = 22 }, Color.Lerp(color, Palette.Quiet, 0.6f));
        var blocker = Dialogs.Blocker();
        var group = new Group();
        return new("Reward", Place.Fill(), group, new RewardWindow
        {
            _ignoreTimeScale = ignoresPause,
            _canvasGroup = group,
            _button = background.Require<Button>(),
            _background = background.Require<Image>(),
            _window = window.Require<Image>(),
            _windowDeco = deco.Require<Image>(),
            _touchTextOutline = outline.Require<Image>(),
            _touchText = prompt.Require<Text>(),
            _blocker = blocker,
        })
        {
            Children =
            [
                background,
                new("Card", Place.Center(CardSize.X, CardSize.Y))
                {
                    Children = [window, deco, .. content, new("Prompt", Place.Bottom(0, 40, 256, 48)) { Children = [outline, prompt] }],
                },
                blocker,
            ],
        };
    }

    /// <summary>The heading of a card over a line of light.</summary>
    public static SceneObject Heading(string value, Frames.Light light) => new("Heading", Place.Fill(), new Group())
    {
        Children =
        [
            new("Glow", Place.Top(0, 55, 340, 80), new Image("Effects/glow") { Color = Frames.ColorOf(light).WithAlpha(0.35f), Material = Material.Additive }),
            Frames.Rule(Place.Top(0, 94, 358, 3), Frames.ColorOf(light)),
            Texts.Of(value, Place.Top(0, 33, 420, 45), TextStyles.Heading with { Size = 36, Spacing = 4 }, Color.White),
        ],
    };

    /// <summary>One of the two brackets beside a portrait; the right one is mirrored.</summary>
    public static SceneObject Guide(Frames.Light light, bool isRight) => new("Guide", Place.Center(isRight ? 182 : -182, 108, 20, 343))
    {
        Scaled = new(isRight ? -1 : 1, 1, 1),
        Children =
        [
            new("Bracket", Place.Fill(), new Image("frames/guide") { Color = Frames.ColorOf(light) }),
            new("Mark", Place.Left(-12, 0, 6, 32), new Image(Frames.ColorOf(light))),
        ],
    };
}
