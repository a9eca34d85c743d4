/*
 * Builds the ribbons that torpedoes draw behind them and the short bursts that go with beam
 * torpedoes. The templates choose name, colours and, for ribbons, size; Band and Ignition turn
 * these into objects, so a change there reaches both sides.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;
using static Halvern.Templates.EffectColors;

/// <summary>What torpedoes leave behind them.</summary>
internal static class Trails
{
    [Template("Effects/Trail_Torpedo")]
    private static SceneObject Torpedo() =>
        Band("Trail_Torpedo", width: 9, seconds: 0.4f, hot: Fire, cold: Color.Hex("#FFE0CC").WithAlpha(0.45f));

    [Template("Effects/Trail_Flenarret")]
    private static SceneObject Flenarret() =>
        Band("Trail_Flenarret", width: 12, seconds: 0.55f, hot: PaleViolet, cold: Palette.Flenarret.WithAlpha(0.6f));

    [Template("Effects/Cre_BeamTorpedo_Trust")]
    private static SceneObject CreatureIgnition() => Ignition("Cre_BeamTorpedo_Trust", Palette.Creature);

    [Template("Effects/Fle_BeamTorpedo_Trust")]
    private static SceneObject FlenarretIgnition() => Ignition("Fle_BeamTorpedo_Trust", Palette.Flenarret);

    /// <summary>
    /// The ribbon narrows to a fifth along its length, from 9 to 1.8 for the common torpedo. It
    /// turns from hot to cold within the first 0.15, then fades to the cold colour at zero alpha,
    /// which keeps its hue to the end.
    /// </summary>
    private static SceneObject Band(string name, float width, float seconds, Color hot, Color cold) => new(name)
    {
        Components =
        [
            new TrailEffect(),
            new Trail
            {
                Sprite = GameResources.Require<Sprite>("Effects/band"),
                Lifetime = seconds,
                Width = width,
                WidthAlong = Curve.Linear(0, 1, 1, 0.2f),
                ColorAlong = new((0, hot), (0.15f, cold), (1, cold.WithAlpha(0))),
            },
        ],
    };

    /// <summary>
    /// No part sets Seconds, so the timing is left to the parts' own defaults.
    /// </summary>
    private static SceneObject Ignition(string name, Color color) => new OneShot(name)
    {
        Parts =
        [
            new Glow { Radius = 56, Color = color },
            new Ring { Radius = 44, Color = color },
            new Sparks { Reach = 50, Count = 8, Color = color },
            new Flash { Radius = 30 },
        ],
    };
}
