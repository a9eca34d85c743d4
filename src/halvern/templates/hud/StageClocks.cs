/*
 * Builds the clock panel in two variants that differ only in the widths kept for the wave number
 * and the time. Make creates the wave, time and title texts empty and returns them with the panel,
 * so the holder of Parts writes to them later without searching the scene. Only the wave label
 * gets its words here, from the string table.
 */
using Engine;

namespace Halvern.Templates;

/// <summary>The panel that tells wave and time, with the stage's title below it.</summary>
internal static class StageClocks
{
    public static Parts Mission() => Make(waveWidth: 104, timeWidth: 150);

    /// <summary>Its waves have no end, and its clock has hours.</summary>
    public static Parts Survival() => Make(waveWidth: 64, timeWidth: 200);

    private static Parts Make(float waveWidth, float timeWidth)
    {
        var style = TextStyles.Label with { Size = 22 };
        var label = Texts.Of(StringTable.GetText("BattleHUD_Wave"), Place.Left(20, 0, 100, 32), style, Palette.Quiet);
        label.Add(new FittingText(style, style with { Size = 20, Spacing = 0.5f }));
        var wave = Texts.Of("", Place.Right(timeWidth + 84, 0, waveWidth, 40), TextStyles.LargeNumber, Palette.Text);
        var time = Texts.Of("", Place.Right(20, 0, timeWidth, 40), TextStyles.LargeNumber with { Spacing = 0 }, Palette.Text);
        var title = Texts.Of("", Place.TopLeft(2, 74, 480, 26), TextStyles.Label with { Size = 20 }, Palette.Quiet);
        title.Add(new FittingText(TextStyles.Label with { Size = 20 }, TextStyles.Label with { Size = 20, Spacing = 0 }, TextStyles.Caption with { Spacing = 0 }));
        // The width is the sum of the row. From the right, the time, icon and line take timeWidth
        // + 84, then comes the wave, then 124 for the label, which ends at 20 + 100 = 120. Mission
        // gives 208 + 104 + 150 = 462, Survival 472. The title starts at 74, below the panel's
        // height of 64.
        var panel = new SceneObject("Clock", Place.TopRight(1920 - 800, 40, 208 + waveWidth + timeWidth, 64))
        {
            Children =
            [
                Frames.Glass(Place.Fill(), 12,
                    label,
                    wave,
                    new("Line", Place.Right(timeWidth + 68, 0, 1.5f, 36), new Image(Palette.Line.WithAlpha(0.4f))),
                    Icons.Of("clock", Place.Right(timeWidth + 22, 0, 32, 32), Palette.Quiet),
                    time),
                title,
            ],
        };
        return new(panel, title.Require<Text>(), wave.Require<Text>(), time.Require<Text>());
    }

    public readonly record struct Parts(SceneObject Panel, Text Title, Text Wave, Text Time);
}
