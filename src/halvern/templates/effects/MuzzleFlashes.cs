/*
 * Builds the one-shot effects played at a weapon's mouth. Parts are placed in the effect's own
 * axes: a positive second value of At lies ahead, a heading of 180 points backwards, and negative
 * headings turn to the right. The flames of the Vulcan and the scatter gun are two flashes of one
 * picture, a small one without a colour of its own inside a large coloured one. The two creature
 * templates differ only in what they pass to Spit; the others list their parts themselves.
 */
using Engine;

namespace Halvern.Templates;

using static Halvern.Templates.EffectColors;

/// <summary>What each weapon shows as it fires; up is the way of the shot. Physical guns spit flame, optical ones light.</summary>
internal static class MuzzleFlashes
{
    /// <summary>
    /// Tints the flames of the three physical guns, and also the Vulcan's cases and the scatter
    /// gun's sparks.
    /// </summary>
    private static readonly Color Flame = Color.Hex("#FFB347");
    private static readonly Color Smoke = Color.Hex("#C9D5E2");

    /// <summary>
    /// Both flashes last 0.06 seconds and follow the same curve down to 0.35 of their size, so the
    /// inner one stays inside the outer: 26 and 14 at first, 9.1 and 4.9 at the end. With unequal
    /// times one would be left without the other.
    /// </summary>
    [Template("Effects/Muzzle_Vulcan")]
    private static SceneObject Vulcan() => new OneShot("Muzzle_Vulcan")
    {
        Parts =
        [
            new Glow { Radius = 22, Color = Palette.Physical.WithAlpha(0.7f), Seconds = 0.08f, At = new(0, 6) },
            new Flash { Sprite = "muzzle", Radius = 26, Color = Flame, IsSolid = true, Seconds = 0.06f },
            new Flash { Sprite = "muzzle", Radius = 14, Seconds = 0.06f },
            // Spent cases, thrown out to the right.
            new Sparks { Count = 1, Reach = 26, Size = 5, Heading = -105, Cone = 30, At = new(2, -9), Color = Flame, StaysBehind = true },
        ],
    };

    /// <summary>
    /// The sparks start 22 ahead and reach 240 in 0.32 seconds, so they go on well after the fan is
    /// gone at 0.13.
    /// </summary>
    [Template("Effects/Muzzle_Scatter")]
    private static SceneObject Scatter() => new OneShot("Muzzle_Scatter")
    {
        Parts =
        [
            new Glow { Radius = 48, Color = Palette.Physical.WithAlpha(0.8f), Seconds = 0.18f, At = new(0, 16) },
            new Flash { Sprite = "muzzle-fan", Radius = 58, Color = Flame, IsSolid = true, Seconds = 0.13f },
            new Flash { Sprite = "muzzle-fan", Radius = 30, Seconds = 0.13f },
            new Sparks { Count = 18, Reach = 240, Size = 13, Cone = 40, At = new(0, 22), Color = Flame, Seconds = 0.32f, StaysBehind = true },
        ],
    };

    /// <summary>
    /// Smoke and flame both leave by the back: each has a heading of 180 and starts 10 or 11 behind
    /// the middle. Turning one means turning the other.
    /// </summary>
    [Template("Effects/Muzzle_Torpedo")]
    private static SceneObject Torpedo() => new OneShot("Muzzle_Torpedo")
    {
        Parts =
        [
            new Puffs { Count = 4, Reach = 30, Size = 26, Heading = 180, Cone = 50, At = new(0, -10), Color = Smoke.WithAlpha(0.45f), StaysBehind = true },
            new Glow { Radius = 22, Color = Palette.Physical.WithAlpha(0.6f), Seconds = 0.16f },
            // The tube is open at both ends.
            new Flash { Sprite = "muzzle", Radius = 20, Heading = 180, At = new(0, -11), Color = Flame, Seconds = 0.14f },
        ],
    };

    [Template("Effects/Muzzle_Laser")]
    private static SceneObject Laser() => new OneShot("Muzzle_Laser")
    {
        Parts =
        [
            new Glow { Radius = 20, Color = Palette.Optical, Seconds = 0.1f },
            new Flash { Radius = 15, Color = Palette.OpticalText, Seconds = 0.08f },
        ],
    };

    /// <summary>
    /// The ring starts 4 ahead of the middle and runs from 0.3 * 28 = 8.4 out to 28. The flash sets
    /// no time and keeps its constructor's 0.1, so it is gone before the rest.
    /// </summary>
    [Template("Effects/Muzzle_Plasma")]
    private static SceneObject Plasma() => new OneShot("Muzzle_Plasma")
    {
        Parts =
        [
            new Glow { Radius = 38, Color = Palette.Optical, Seconds = 0.22f },
            new Ring { Radius = 28, Width = 2.5f, Color = Palette.Holo, Seconds = 0.24f, At = new(0, 4) },
            new Sparks { Count = 5, Reach = 50, Size = 8, Cone = 70, Color = Palette.Holo, Seconds = 0.25f, StaysBehind = true },
            new Flash { Radius = 20 },
        ],
    };

    /// <summary>
    /// The flash is given 0.25 seconds in place of its usual 0.1, so that it lasts nearly as long
    /// as the glow.
    /// </summary>
    [Template("Effects/Muzzle_Beam")]
    private static SceneObject Beam() => new OneShot("Muzzle_Beam")
    {
        Parts =
        [
            new Glow { Radius = 44, Color = Palette.Optical, Seconds = 0.3f },
            new Flash { Radius = 38, Seconds = 0.25f },
        ],
    };

    // Played ten times a second: each flash hands over to the next.
    [Template("Effects/Muzzle_HyperBeam")]
    private static SceneObject HyperBeam() => new OneShot("Muzzle_HyperBeam")
    {
        Parts =
        [
            new Glow { Radius = 90, Color = Palette.Optical.WithAlpha(0.7f), Seconds = 0.22f, Fade = Fades.Even },
            new Ring { Radius = 60, Color = Palette.Holo.WithAlpha(0.5f), Seconds = 0.28f },
            new Sparks { Count = 3, Reach = 130, Size = 14, Cone = 60, Color = Palette.OpticalText },
            new Flash { Radius = 62, Seconds = 0.16f, IsTurnedAnyhow = true },
        ],
    };

    /// <summary>
    /// From a radius of 20 Spit makes a glow that swells from 12 to 20, and drops of size 8 that
    /// reach 26.
    /// </summary>
    [Template("Effects/Muzzle_Creature")]
    private static SceneObject Creature() => Spit("Muzzle_Creature", radius: 20, drops: 2);

    /// <summary>
    /// Only sizes and the number of drops grow with the radius; the times in Spit are fixed, so
    /// this is over as fast as the small one.
    /// </summary>
    [Template("Effects/Muzzle_Creature_Large")]
    private static SceneObject LargeCreature() => Spit("Muzzle_Creature_Large", radius: 54, drops: 6);

    /// <summary>
    /// Sparks and glow share the palette's colour, and the paler flash goes out first, at 0.12
    /// seconds.
    /// </summary>
    [Template("Effects/Muzzle_Flenarret")]
    private static SceneObject Flenarret() => new OneShot("Muzzle_Flenarret")
    {
        Parts =
        [
            new Glow { Radius = 26, Color = Palette.Flenarret, Seconds = 0.16f },
            new Sparks { Count = 2, Reach = 34, Size = 9, Cone = 50, Color = Palette.Flenarret, Seconds = 0.18f },
            new Flash { Radius = 20, Color = PaleViolet, Seconds = 0.12f },
        ],
    };

    /// <summary>Creatures have no edges: a swelling light, and soft drops that nobody takes for shots.</summary>
    private static SceneObject Spit(string name, float radius, int drops) => new OneShot(name)
    {
        Parts =
        [
            new Glow { Radius = radius, From = 0.6f, Color = Palette.Creature.WithAlpha(0.7f), Seconds = 0.22f },
            new Puffs { Sprite = "spark", Count = drops, Reach = 1.3f * radius, Size = 0.4f * radius, Cone = 80, Color = Palette.Creature, Seconds = 0.3f },
            new Glow { Radius = 0.4f * radius, Seconds = 0.12f },
        ],
    };
}
