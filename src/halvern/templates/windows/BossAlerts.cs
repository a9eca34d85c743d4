using System;
using System.Linq;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The warning of a boss; it is inactive until one comes. Its tint lies under the HUD, its banner above.</summary>
internal static class BossAlerts
{
    private const float Scale = 2;
    private const float WidestWord = 520;

    private static readonly TextStyle Letter = new(80) { IsBold = true, IsCapitals = true };

    public static SceneObject Make()
    {
        var tint = new Image("Battle/alarm") { Alpha = 0 };
        // Dark, so that the open banner doesn't glare; a little lighter than its glass, because it begins as a dot.
        var flash = new Image(Color.Hex("#7A182A")) { Mode = ImageMode.Simple, Cut = 12 };
        var (left, right) = (Template.Of(LeftArrow).New(), Template.Of(RightArrow).New());
        var warning = StringTable.GetText("BossAlert_Warning");
        // Unlit letters lie below the lit ones, so that the word can be read between two waves.
        var (word, unlit) = (Word(warning, Color.Hex("#FFF0F0")), Word(warning, Palette.Danger.WithAlpha(0.7f)));
        var mask = new SceneObject("Mask", Place.Center(0, 260, 460, 58), new ClipArea())
        {
            Scaled = new(Scale),
            Children =
            [
                new("Banner", Place.Center(460, 58), new Image("Battle/banner")),
                new("Arrows", Place.Fill()) { Children = [left, right] },
                unlit,
                word,
                new("Flash", Place.Center(457, 55), flash),
            ],
        };
        return new("BossAlert")
        {
            Active = false,
            Components =
            [
                new BossAlert
                {
                    _background = tint,
                    _mask = mask.Rectangle,
                    _maskImage = flash,
                    _leftArrow = left.Require<Image>(),
                    _rightArrow = right.Require<Image>(),
                    _arrowPositionCurve = new(new(0, 0, OutTangent: 1.5f), new(1, 1, InTangent: 0.5f)),
                    _arrowAlphaCurve = new(new(0, 0, OutTangent: 2), new(0.55f, 1), new(1, 0, InTangent: -3)),
                    _warningText = [.. word.FindAll<Text>()],
                },
            ],
            Children =
            [
                new("Tint", Place.Screen(), new Canvas(ScreenOrder.BossTint), tint)
                {
                    Children =
                    [
                        Frames.FadingAlong(
                            Frames.Glow(Place.Center(0, 260, 1520, 340), Palette.Danger, 0.34f),
                            Frames.Rule(Place.Center(0, 334, 1700, 3), Palette.Danger),
                            Frames.Rule(Place.Center(0, 186, 1700, 3), Palette.Danger)),
                    ],
                },
                new("Warning", Place.Screen(), new Canvas(ScreenOrder.BossAlert)) { Children = [mask] },
            ],
        };
    }

    /// <summary>Set at the size at which it is seen, so that its letters stay sharp.</summary>
    private static SceneObject Word(string text, Color color)
    {
        var line = new HorizontalLayout(14) { Align = Anchor.Center, FitsContent = true };
        var word = new SceneObject("Word", Place.Center(WidestWord, 100), line)
        {
            Children = [.. text.Select(letter => Texts.Of($"{letter}", Place.Center(0, 0), Letter, color))],
        };
        word.Transform.LocalScale = new(MathF.Min(1, WidestWord / line.PreferredSize.X) / Scale);
        return word;
    }

    private static SceneObject LeftArrow() => Arrow(side: -1);

    private static SceneObject RightArrow() => Arrow(side: 1);

    private static SceneObject Arrow(int side) =>
        new("Arrow", Place.Center(side * 216, 0, 17, 28), new Image("Battle/chevron") { Color = Palette.Danger }) { Scaled = new(-side, 1, 1) };
}
