/*
 * Builds one-shot explosions, each under the key in its attribute. Deaths of hulls go through
 * Kill, which takes its colours from a Remains and scales its parts from one radius; Satellites,
 * Blades, Star and Finale join the same list for some victims. Bursts that hurt go through Blast,
 * which is sized by its reach and starts without a delay. What follows the white moment counts its
 * delay from White, so the builders keep in step when that changes. The bombers' family yields a
 * factory for each reach, and a scene is made only when its factory is called.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Halvern.Templates;

using static Halvern.Templates.EffectColors;

/// <summary>White first, then colour, then shards. Orange is a kill; lime or violet hurts, as far as it is drawn.</summary>
internal static class Explosions
{
    /// <summary>For so long the dead hull is seen all white, before its ball covers it.</summary>
    private const float White = 0.04f;

    /// <summary>
    /// Shared by Kill, by the wave of Finale and by the sparks of the two bursts that list their
    /// own parts.
    /// </summary>
    private static readonly Color Amber = Color.Hex("#FFC482");

    /// <summary>
    /// Light tints only the first glow in Kill; Dark and Pale each colour about half of the shards.
    /// </summary>
    private static readonly Remains Flesh = new(Light: Color.Hex("#D8F0C0"), Pale: Color.Hex("#D98FA0"), Dark: Color.Hex("#94466C"));
    private static readonly Remains Crystal = new(Light: Palette.Flenarret, Pale: Color.Hex("#E4DCFF"), Dark: Color.Hex("#8F7FC4"));
    /// <summary>
    /// Its Pale also colours the shards of Expl_Torpedo_Shot, so a change here shows there too.
    /// </summary>
    private static readonly Remains Steel = new(Light: Palette.Holo, Pale: Color.Hex("#DCE8F2"), Dark: Color.Hex("#5F87B0"));

    /// <summary>
    /// Kill alone: the ball ends after 0.04 + 0.35 = 0.39 seconds, the shards after 0.04 + 1.4 *
    /// 0.35 = 0.53.
    /// </summary>
    [Template("Effects/Expl_Creature_Small")]
    private static SceneObject SmallCreature() => new OneShot("Expl_Creature_Small") { Parts = Kill(Flesh, radius: 26, seconds: 0.35f, shards: 9) };

    /// <summary>
    /// A distance of 46 puts the small balls' middles just outside the main ball's radius of 44.
    /// They start at 0.10, 0.16 and 0.22 seconds, and the last ends at about 0.65, almost together
    /// with the main ball at 0.64.
    /// </summary>
    [Template("Effects/Expl_Creature_Middle")]
    private static SceneObject MiddleCreature() => new OneShot("Expl_Creature_Middle")
    {
        Parts =
        [
            .. Kill(Flesh, radius: 44, seconds: 0.6f, shards: 14),
            .. Satellites(count: 3, distance: 46, radius: 20),
        ],
    };

    /// <summary>One of the many bursts that walk over a dying Matriarch.</summary>
    [Template("Effects/Expl_Creature_Boss")]
    private static SceneObject CreatureBoss() => new OneShot("Expl_Creature_Boss") { Parts = Kill(Flesh, radius: 62, seconds: 0.7f, shards: 10) };

    /// <summary>
    /// The ring of Kill ends at 3 * 124 = 372, so the wave of Finale, at 520, still runs out beyond
    /// it.
    /// </summary>
    [Template("Effects/Expl_Creature_Last")]
    private static SceneObject LastOfCreatureBoss() => new OneShot("Expl_Creature_Last")
    {
        Parts = [.. Kill(Flesh, radius: 124, seconds: 1, shards: 26), .. Finale(reach: 520)],
    };

    [Template("Effects/Expl_Flenarret_Small")]
    private static SceneObject SmallFlenarret() => new OneShot("Expl_Flenarret_Small")
    {
        Parts = [.. Kill(Crystal, radius: 26, seconds: 0.35f, shards: 9), Star(radius: 60)],
    };

    /// <summary>
    /// The blades set out 57.5 from the middle, half of the length, with a reach of 1.2 * 115 =
    /// 138. They end at 0.84 seconds, shortly before the shards at 0.88.
    /// </summary>
    [Template("Effects/Expl_Flenarret_Middle")]
    private static SceneObject MiddleFlenarret() => new OneShot("Expl_Flenarret_Middle")
    {
        Parts = [.. Kill(Crystal, radius: 44, seconds: 0.6f, shards: 14), .. Blades(length: 115, seconds: 0.8f), Star(radius: 130)],
    };

    /// <summary>
    /// The fifth small ball has a radius of 56 * 0.68 = 38 and starts at 0.34 seconds; it lives for
    /// 0.67 and so ends at 1.01, just inside the main ball's 1.04. A sixth would outlast it. The
    /// blades go last, at 1.54.
    /// </summary>
    [Template("Effects/Expl_Flenarret_Boss")]
    private static SceneObject FlenarretBoss() => new OneShot("Expl_Flenarret_Boss")
    {
        Parts =
        [
            .. Kill(Crystal, radius: 124, seconds: 1, shards: 26),
            .. Satellites(count: 5, distance: 140, radius: 56),
            .. Blades(length: 260, seconds: 1.5f),
            Star(radius: 420),
            .. Finale(reach: 520),
        ],
    };

    /// <summary>
    /// Distance and radius are both 72, so the four small balls sit on the rim of the main one.
    /// </summary>
    [Template("Effects/Expl_Battleship")]
    private static SceneObject Battleship() => new OneShot("Expl_Battleship")
    {
        Parts =
        [
            .. Kill(Steel, radius: 72, seconds: 0.9f, shards: 26),
            .. Satellites(count: 4, distance: 72, radius: 32),
            Star(radius: 220),
            .. Finale(reach: 380),
        ],
    };

    /// <summary>One for each bomber's reach.</summary>
    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> CreatureBombers() =>
        new[] { 120, 140, 160, 180 }.Select(reach => ($"Effects/Expl_Bomber_Creature_{reach}", (Func<SceneObject>)(() => CreatureBomber(reach))));

    /// <summary>
    /// The wave runs from 0.4 * 150 = 60 out to 150 in 0.8 * 0.5 = 0.4 seconds, and 150 / 8 is cut
    /// to 18 sparks.
    /// </summary>
    [Template("Effects/Expl_Bomber_Flenarret")]
    private static SceneObject FlenarretBomber() =>
        new OneShot("Expl_Bomber_Flenarret") { Parts = Blast("explosion-flenarret", Palette.Flenarret, ball: 62, reach: 150, seconds: 0.5f) };

    [Template("Effects/Expl_Torpedo")]
    private static SceneObject Torpedo() => new OneShot("Expl_Torpedo") { Parts = Blast("explosion", Fire, ball: 30, reach: 90, seconds: 0.35f) };

    /// <summary>
    /// The reach of 100 stands in the key, in the name and in the call, each written by hand, so
    /// the three change together.
    /// </summary>
    [Template("Effects/Expl_Fle_Torpedo_100")]
    private static SceneObject FlenarretTorpedo() =>
        new OneShot("Expl_Fle_Torpedo_100") { Parts = Blast("explosion-flenarret", Palette.Flenarret, ball: 40, reach: 100, seconds: 0.4f) };

    /// <summary>Small, and faint enough to be played twice at once.</summary>
    [Template("Effects/Expl_Torpedo_Shot")]
    private static SceneObject ShotTorpedo() => new OneShot("Expl_Torpedo_Shot")
    {
        Parts =
        [
            new Glow { Radius = 44, Color = Fire.WithAlpha(0.4f) },
            new Sparks { Reach = 42, Count = 4, Color = Amber, IsSolid = true },
            new Shards { Reach = 38, Count = 3, Size = 8, Color = Steel.Pale, Seconds = 0.4f },
            new Ball { Radius = 14, Seconds = 0.26f },
        ],
    };

    /// <summary>One pellet of a scatter shot, 20 in radius before the cannon scales it.</summary>
    [Template("Effects/Expl_Scatter")]
    private static SceneObject Scatter() => new OneShot("Expl_Scatter")
    {
        Parts =
        [
            new Glow { Radius = 50, Color = Palette.Physical.WithAlpha(0.5f), Seconds = 0.26f },
            new Sparks { Reach = 44, Count = 4, Color = Amber, IsSolid = true, Seconds = 0.26f },
            new Ball { Radius = 20, Seconds = 0.24f },
            new Flash { Radius = 34, IsTurnedAnyhow = true, Seconds = 0.06f },
        ],
    };

    /// <summary>
    /// The name follows the reach just as the family's key does, and the ball grows with it, from
    /// 50.4 at 120 to 75.6 at 180. The bare reach may follow a named argument only because both
    /// stand in their declared places; in another order the call doesn't compile.
    /// </summary>
    private static SceneObject CreatureBomber(int reach) =>
        new OneShot($"Expl_Bomber_Creature_{reach}") { Parts = Blast("explosion-creature", Palette.Creature, ball: 0.42f * reach, reach, seconds: 0.5f) };

    /// <summary>A hull's end: the ball, sparks, one faint ring, and shards that spin out to three radii.</summary>
    private static EffectPart[] Kill(Remains remains, float radius, float seconds, int shards)
    {
        // A pattern for both groups of shards, which set their own Count and Color. Integer
        // division gives the dark group the smaller half: 9 shards make 4 dark and 5 pale, and the
        // subtraction keeps the sum at 9. The radius is a float, so the size isn't cut: 9 + 26 / 7
        // is about 12.7.
        var shard = new Shards { Reach = 2.7f * radius, Within = radius / 2, Size = 9 + radius / 7, Seconds = 1.4f * seconds, Delay = White };
        return
        [
            new Glow { Radius = 3 * radius, Color = remains.Light.WithAlpha(0.6f), Seconds = 3 * White },
            new Glow { Radius = 3 * radius, From = 0.7f, Color = Fire.WithAlpha(0.85f), Seconds = 1.1f * seconds, Delay = White, Fade = Fades.Even },
            new Ring { Radius = 3 * radius, Color = Amber.WithAlpha(0.45f), Seconds = 1.2f * seconds, Delay = White },
            new Sparks { Reach = 2.6f * radius, Count = shards + 5, Size = 8 + radius / 12, Color = Amber, IsSolid = true, Seconds = seconds, Delay = White },
            shard with { Count = shards / 2, Color = remains.Dark },
            shard with { Count = shards - shards / 2, Color = remains.Pale },
            new Ball { Radius = radius, Seconds = seconds, Delay = White },
            new Glow { Radius = 1.3f * radius, Color = Amber, Seconds = seconds / 2, Delay = White },
        ];
    }

    /// <summary>Smaller balls around a large one, one after the other.</summary>
    private static EffectPart[] Satellites(int count, float distance, float radius) =>
    [
        .. Enumerable.Range(0, count).Select(i => new Ball
        {
            // The golden angle never lines them up.
            At = Maths.Direction(40 + 137.5f * i) * distance,
            Radius = radius * (1 - 0.08f * i),
            Seconds = 0.3f + radius / 150,
            Delay = White + 0.06f * (i + 1),
        }),
    ];

    /// <summary>A Flenarret's four blades part: the long ones ahead, the short ones astern.</summary>
    private static EffectPart[] Blades(float length, float seconds) =>
    [
        .. new[] { (Heading: 50f, Size: 1f), (Heading: -50f, Size: 1f), (Heading: 130f, Size: 0.65f), (Heading: -130f, Size: 0.65f) }.Select(blade => new Shards
        {
            Sprite = "blade", Count = 1, Size = length * blade.Size, Reach = 1.2f * length, Seconds = seconds, Delay = White,
            At = Maths.Direction(blade.Heading) * length / 2, Heading = blade.Heading, Cone = 20, IsTurnedAnyhow = false, Spin = 70,
        }),
    ];

    /// <summary>
    /// It has no delay, so it begins in the white moment. A larger one lives longer: 0.115 seconds
    /// at 60, 0.205 at 420. The initializer runs after Flash's constructor, so this picture and
    /// time replace the ones set there.
    /// </summary>
    private static Flash Star(float radius) => new() { Radius = radius, Sprite = "star", Seconds = 0.1f + radius / 4000 };

    /// <summary>A wide wave, and the whole screen a little white.</summary>
    private static EffectPart[] Finale(float reach) =>
    [
        new Ring { Radius = reach, From = 0.1f, Width = 5, Color = Amber.WithAlpha(0.8f), Seconds = 0.9f, Delay = White },
        new Figure { Radius = 3000, Sprite = "disc", IsSolid = true, Color = Color.White.WithAlpha(0.3f), Seconds = 0.15f, Fade = Fades.Late },
    ];

    /// <summary>A burst that hurts: its wave ends at its reach.</summary>
    private static EffectPart[] Blast(string sprite, Color color, float ball, float reach, float seconds) =>
    [
        new Glow { Radius = 1.2f * reach, Color = color.WithAlpha(0.7f), Seconds = seconds },
        new Figure { Radius = reach, From = 0.4f, Sprite = "shock", Color = color.WithAlpha(0.7f), Seconds = 0.8f * seconds },
        new Ring { Radius = reach, From = 0.4f, Width = reach / 60, Color = color.WithAlpha(0.8f), Seconds = 0.8f * seconds, Fade = Fades.Late },
        new Sparks { Reach = reach, Count = (int)(reach / 8), Size = 12, Color = Color.Lerp(color, Color.White, 0.55f), Seconds = seconds },
        new Ball { Radius = ball, Sprite = sprite, Seconds = seconds },
        new Glow { Radius = 1.6f * ball, Color = color, Seconds = 0.8f * seconds, Fade = Fades.Even },
        Star(radius: 0.8f * reach) with { IsTurnedAnyhow = true },
    ];

    /// <summary>The colours of what dies: of its last light, and of its shards.</summary>
    private readonly record struct Remains(Color Light, Color Pale, Color Dark);
}
