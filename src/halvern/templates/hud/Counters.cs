/*
 * Builds three readouts of the HUD, each from images and texts that are made first, handed to a
 * component, and then placed as children beside it. Stones and Core fix their own, nearly equal,
 * positions, while Countdown is placed by its caller. In the first two, the component must exist
 * before the children are listed, because Frames.ShownWith ties backgrounds to its _icon.
 */
using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The stones, the core energy in their place, and a boss's time limit.</summary>
internal static class Counters
{
    public static SceneObject Stones()
    {
        var (left, right) = (Bracket(Place.Center(-86, 0, 24, 78)), Bracket(Place.Center(86, 0, 24, 78)));
        // Mirrors the one bracket picture about its centre, so it stays at 86 and opens to the
        // other side.
        right.Transform.LocalScale = new(-1, 1, 1);
        // The effect of a gain looks for this name below that of the counter.
        var icon = new SceneObject("Icon", Place.Center(-60, 0, 46, 46), new Image("icons/stone") { Color = Palette.StoneText });
        var value = new Text("0", TextStyles.HugeNumber) { Color = Palette.Text };
        // Placed at 340 by 150, it spreads well beyond the counter's 196 by 78. It is additive and
        // faint, so it brightens what is behind and hides nothing.
        var glow = new Image("Effects/glow") { Color = Palette.Stone.WithAlpha(0.22f), Material = Material.Additive };
        var counter = new PowerStoneIndicator
        {
            _leftBracket = left.Require<Image>(),
            _rightBracket = right.Require<Image>(),
            _icon = icon.Require<Image>(),
            _value = value,
        };
        // Shade and glow are tied to the icon, so they come and go with it and need no fields in
        // the counter.
        return new("PowerStoneIndicator", Place.Center(0, 444, 196, 78), counter)
        {
            Children =
            [
                Frames.ShownWith(counter._icon, Shade(Place.Fill(2))),
                Frames.ShownWith(counter._icon, new SceneObject("Glow", Place.Center(340, 150), glow)),
                left,
                right,
                icon,
                new("Value", Place.Center(24, 0, 122, 60), value, new ShrinksToFit()),
            ],
        };
    }

    public static SceneObject Core()
    {
        // The bar's full width comes from the component, so that track, frame and shade match what
        // it treats as full.
        const float Width = CoreEnergyBar.FullWidth;
        // The lit edge of the frame that appears behind the icon.
        var bracket = new SceneObject("Bracket", Place.Center(-140, 10, 3, 52), new Image(Palette.Core));
        var icon = Icons.Of("core", Place.Center(-108, 16, 42, 42), Palette.Core);
        // Starts with "0" and is placed from the bar's lower left corner, since it becomes a child
        // of the bar.
        var value = Texts.Of("0", Place.BottomLeft(64, 23, 112, 52), TextStyles.HugeNumber with { Size = 44 }, Palette.Text);
        // The box runs from 64 to 176 and the maximum starts at 184. Aligned right, the value
        // keeps its gap of 8 to the maximum and grows to the left with more digits.
        value.Require<Text>().Align = Anchor.BottomRight;
        var maximum = Texts.Of("", Place.BottomLeft(184, 26, 99, 34), TextStyles.Number, Palette.Quiet);
        // Only greys and white, so the hue comes from the image itself and the shading still fits
        // when the bar takes its warning or discharge colour.
        var shading = new Gradient { _direction = GradientDirection.Horizontal, _topColor = new(0.6f, 0.65f, 0.7f), _bottomColor = Color.White };

        // Whatever must come and go with the bar hangs on its left end, which stays where it is.
        var bar = new SceneObject("Bar", Place.Left(0, -26, Width, 14), new Image(Palette.Core), shading)
        {
            Children =
            [
                new("Track", Place.Left(0, 0, Width, 14), new Image("Battle/guide") { Color = Palette.Line.WithAlpha(0.45f) }),
                value,
                maximum,
            ],
        };
        // The discharge rate is the Nautilus's own alarm rate, so the bar has no second threshold
        // to keep in step.
        var core = new CoreEnergyBar
        {
            _leftBracket = bracket.Require<Image>(),
            _icon = icon.Require<Image>(),
            _valueBar = bar.Require<Image>(),
            _value = value.Require<Text>(),
            _maxValue = maximum.Require<Text>(),
            _warningColor = Palette.Danger,
            _dischargeColor = Palette.Faint,
            _dischargeRate = Nautilus.AlarmRate,
        };
        // The shade covers the same rectangle as the bar but hangs on the panel, so it follows the
        // icon and not the bar. Frame and shade are listed first, to lie behind the rest.
        return new("CoreEnergyBar", Place.Center(0, 452, Width, 96), core)
        {
            Children = [Frames.ShownWith(core._icon, Frames.Glass(Place.Top(0, 0, Width, 64), 12), Shade(Place.Left(0, -26, Width, 14))), bracket, bar, icon],
        };
    }

    /// <summary>
    /// The parts are laid out from the right edge: time to 144, clock from 148 to 178, streak from
    /// 186 to 373. A place narrower than 373 lets the streak stick out on the left.
    /// </summary>
    public static SceneObject Countdown(Rectangle place)
    {
        var streak = new SceneObject("Streak", Place.Right(186, 0, 187, 23), new Image(Palette.Danger), new Gradient
        {
            _direction = GradientDirection.Horizontal,
            _topColor = Color.White.WithAlpha(0),
            _bottomColor = Color.White.WithAlpha(0.5f),
        });
        var clock = Icons.Of("clock", Place.Right(148, 0, 30, 30), Palette.DangerText);
        // Empty at first, so no time is shown until the countdown writes one.
        var time = Texts.Of("", Place.Right(0, 0, 144, 40), TextStyles.LargeNumber with { Spacing = 0 }, Palette.Text);
        // The field _title holds the clock picture and _titleBackground the streak; both are
        // images, so the only text here is the time.
        var countdown = new CountdownTimer { _time = time.Require<Text>(), _titleBackground = streak.Require<Image>(), _title = clock.Require<Image>() };
        return new("Countdown", place, countdown) { Children = [streak, clock, time] };
    }

    /// <summary>Keeps a number readable while a boss passes behind it.</summary>
    private static SceneObject Shade(Rectangle place) => new("Shade", place, new Image("frames/fill-8") { Color = Palette.Space.WithAlpha(0.55f) });

    private static SceneObject Bracket(Rectangle place) => new("Bracket", place, new Image("frames/bracket") { Color = Palette.Stone });
}
