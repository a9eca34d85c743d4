/*
 * Builds the one-shot effects played where a shot lands. Each method lists its own parts and
 * shares nothing with the others but colours and Back, so the numbers of one hit can change
 * without touching another. A brief Flash marks the spot in each, with glows, sparks or puffs
 * around it. Those that head their sparks Back need the effect to arrive turned along the flight.
 */
using Engine;

namespace Halvern.Templates;

using static Halvern.Templates.EffectColors;

/// <summary>A hit is a thin star, a little light and sparks. A bullet's comes turned as it flew; a beam's comes turned anyhow.</summary>
internal static class Hits
{
    /// <summary>
    /// Degrees from the effect's up axis, which is the way of the shot, so the sparks fly back to
    /// where it came from, spread by their Cone.
    /// </summary>
    private const float Back = 180;

    /// <summary>
    /// Separate from the Amber of Explosions, which is paler; only the physical hit uses this one.
    /// </summary>
    private static readonly Color Amber = Color.Hex("#FFB06A");
    private static readonly Color PaleLime = Color.Hex("#E2FFB0");

    /// <summary>
    /// The parts go out in turn: the flash at 0.07 seconds, the glow at 0.14, the sparks at 0.22.
    /// </summary>
    [Template("Effects/Hit_Physical")]
    private static SceneObject Physical() => new OneShot("Hit_Physical")
    {
        Parts =
        [
            new Glow { Radius = 38, Color = Palette.Physical.WithAlpha(0.8f), Seconds = 0.14f },
            new Sparks { Reach = 44, Heading = Back, Cone = 130, Color = Amber, IsSolid = true, Seconds = 0.22f },
            new Flash { Radius = 24, IsTurnedAnyhow = true, Seconds = 0.07f },
        ],
    };

    /// <summary>
    /// The sparks set no Heading or Cone, so they aren't thrown back as the physical ones are.
    /// </summary>
    [Template("Effects/Hit_Optical")]
    private static SceneObject Optical() => new OneShot("Hit_Optical")
    {
        Parts =
        [
            new Glow { Radius = 38, Color = Palette.Optical.WithAlpha(0.8f), Seconds = 0.14f },
            new Sparks { Reach = 38, Count = 5, Color = Palette.OpticalText, Seconds = 0.2f },
            new Flash { Radius = 30, IsTurnedAnyhow = true, Seconds = 0.08f },
        ],
    };

    /// <summary>
    /// The ball's picture must be named here, since Ball starts with the orange one of a kill. It
    /// is full after a third of its 0.22 seconds, about 0.07. The flash gives no time and so keeps
    /// the 0.1 of its constructor.
    /// </summary>
    [Template("Effects/Hit_Plasma")]
    private static SceneObject Plasma() => new OneShot("Hit_Plasma")
    {
        Parts =
        [
            new Glow { Radius = 70, Color = Palette.Optical, Seconds = 0.28f },
            new Ring { Radius = 48, Color = Palette.OpticalText, Seconds = 0.28f },
            new Sparks { Reach = 64, Count = 9, Heading = Back, Cone = 200, Color = Palette.OpticalText, Seconds = 0.3f },
            new Ball { Radius = 17, Sprite = "explosion-optical", Seconds = 0.22f },
            new Flash { Radius = 44, IsTurnedAnyhow = true },
        ],
    };

    /// <summary>Each lasts until the beam's next shot, so that the star never goes out while it burns.</summary>
    [Template("Effects/Hit_Beam")]
    private static SceneObject Beam() => new OneShot("Hit_Beam")
    {
        Parts =
        [
            new Glow { Radius = 52, Color = Palette.Optical.WithAlpha(0.7f), Seconds = 0.18f },
            new Sparks { Reach = 52, Count = 3, Color = Palette.OpticalText, Seconds = 0.25f },
            new Flash { Radius = 42, IsTurnedAnyhow = true, Seconds = 0.13f },
        ],
    };

    [Template("Effects/Hit_Creature")]
    private static SceneObject Creature() => new OneShot("Hit_Creature")
    {
        Parts =
        [
            new Glow { Radius = 36, Color = Palette.Creature.WithAlpha(0.6f), Seconds = 0.16f },
            new Sparks { Reach = 40, Color = PaleLime, Seconds = 0.22f },
            new Flash { Radius = 24, IsTurnedAnyhow = true, Seconds = 0.08f },
        ],
    };

    /// <summary>
    /// Its flash has twice the radius of the small creature hit's, and its ring runs from 0.3 * 56
    /// = 16.8 out to 56.
    /// </summary>
    [Template("Effects/Hit_Creature_Large")]
    private static SceneObject LargeCreature() => new OneShot("Hit_Creature_Large")
    {
        Parts =
        [
            new Glow { Radius = 80, Color = Palette.Creature.WithAlpha(0.6f), Seconds = 0.24f },
            new Ring { Radius = 56, Color = Palette.Creature.WithAlpha(0.8f), Seconds = 0.26f },
            new Sparks { Reach = 76, Count = 10, Size = 13, Color = PaleLime },
            new Flash { Radius = 48, IsTurnedAnyhow = true, Seconds = 0.12f },
        ],
    };

    /// <summary>
    /// The only flash here without IsTurnedAnyhow, so it keeps the direction of the shot.
    /// </summary>
    [Template("Effects/Hit_Flenarret")]
    private static SceneObject Flenarret() => new OneShot("Hit_Flenarret")
    {
        Parts =
        [
            new Glow { Radius = 40, Color = Palette.Flenarret.WithAlpha(0.9f), Seconds = 0.16f },
            new Sparks { Reach = 46, Heading = Back, Cone = 150, Color = PaleViolet, Seconds = 0.22f },
            new Flash { Radius = 28, Seconds = 0.08f },
        ],
    };

    /// <summary>Poison doesn't strike: it froths on the hull.</summary>
    [Template("Effects/Hit_Cre_PlasmaFlare")]
    private static SceneObject Poison() => new OneShot("Hit_Cre_PlasmaFlare")
    {
        Parts =
        [
            new Puffs { Reach = 24, Within = 16, Size = 54, Color = Palette.Creature.WithAlpha(0.4f), Seconds = 0.5f },
            new Puffs { Reach = 36, Within = 20, Sprite = "spark", Count = 8, Size = 14, Color = PaleLime, Seconds = 0.45f },
            new Flash { Radius = 20, IsTurnedAnyhow = true, Color = PaleLime, Seconds = 0.08f },
        ],
    };
}
