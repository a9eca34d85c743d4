/*
 * Builds shields that stand, as Looping effects, and the brief lights of hits, regeneration and
 * recovery, as OneShot ones. Those around a hull draw their circles as multiples of Rim and carry
 * EffectFit.ToHull, which fits them to the holder; the hit on any shield and the forward shield go
 * without it. The two hull shields that light up when struck differ in picture and colours and
 * share RimArc. The forward shield is also an object in the battle, with an outline, a layer and a
 * tag.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;
using static Halvern.Templates.EffectColors;

/// <summary>Shields, and what lights up of them. Those around a hull are drawn at one radius and fitted to their holder's.</summary>
internal static class ShieldEffects
{
    /// <summary>
    /// Circles follow this radius, but the cells, slits and rim arc are placed by plain numbers, 52
    /// and 78. If HullRadius changes, those have to be matched to it by hand.
    /// </summary>
    private const float Rim = EffectFit.HullRadius;

    /// <summary>
    /// The three parts that stay share From and Seconds, so they open as one; a staying figure is
    /// full at half its time, here after 0.25 seconds. The repeated wave lives 0.9 of each 1.4
    /// seconds, which leaves a pause of 0.5. The last ring waits 0.18 seconds, then runs from 0.96
    /// to 1.6 of Rim.
    /// </summary>
    [Template("Effects/Skill_EnergyShield")]
    private static SceneObject EnergyShield() => new Looping("Skill_EnergyShield")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Figure { Sprite = "bubble", Radius = Rim, From = 0.4f, Spin = 12, Color = Palette.Holo.WithAlpha(0.6f), Stays = true, Seconds = 0.5f },
            new Figure { Sprite = "shock", Radius = Rim * 1.04f, From = 0.4f, Color = Palette.Holo.WithAlpha(0.3f), Stays = true, Seconds = 0.5f },
            new Ring { Radius = Rim, From = 0.4f, Color = Palette.Holo, Wash = 0.04f, Stays = true, Seconds = 0.5f },
            new Figure
            {
                Sprite = "shock", Radius = Rim * 1.04f, From = 0.5f,
                Color = Palette.Holo.WithAlpha(0.35f), Every = 1.4f, Seconds = 0.9f, Fade = Fades.InAndOut,
            },
            new Glow { Radius = Rim * 1.5f, Color = Palette.Holo.WithAlpha(0.7f), Seconds = 0.4f },
            new Ring { Radius = Rim * 1.6f, From = 0.6f, Width = 3, Delay = 0.18f, Seconds = 0.4f },
        ],
    };

    /// <summary>Nine cells at the hit, to which its up axis points.</summary>
    [Template("Effects/Nautilus_Shield")]
    private static SceneObject NautilusShield() => new OneShot("Nautilus_Shield")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Ring { Radius = Rim, From = 1, Width = 1.5f, Color = Palette.Holo.WithAlpha(0.25f), Seconds = 0.25f },
            new Figure { Sprite = "shield-cells", Radius = 52, At = new(0, 78), Color = Palette.Holo, Seconds = 0.25f, Fade = Fades.Late },
            RimArc(Color.White),
        ],
    };

    /// <summary>As the Nautilus's, in slits.</summary>
    [Template("Effects/Shield_Fle")]
    private static SceneObject FlenarretShield() => new OneShot("Shield_Fle")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Ring { Radius = Rim, From = 1, Width = 1.5f, Color = Palette.Flenarret.WithAlpha(0.25f), Seconds = 0.25f },
            new Figure { Sprite = "shield-slits", Radius = 52, At = new(0, 78), Color = Palette.Flenarret, Seconds = 0.25f, Fade = Fades.Late },
            RimArc(PaleViolet),
        ],
    };

    /// <summary>Where a shot strikes any shield, turned anyhow.</summary>
    [Template("Effects/Hit_Shield")]
    private static SceneObject Hit() => new OneShot("Hit_Shield")
    {
        Parts =
        [
            new Glow { Radius = 30, Color = Palette.Text.WithAlpha(0.35f), Seconds = 0.2f },
            new Figure { Sprite = "shield-hit", Radius = 42, From = 0.8f, Color = Palette.Text, Seconds = 0.25f },
            new Flash { Radius = 22 },
        ],
    };

    /// <summary>Comes every second, also on a full shield: no more than a breath.</summary>
    [Template("Effects/AutoRegenerateShield")]
    private static SceneObject AutoRegenerate() => new OneShot("AutoRegenerateShield")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Figure
            {
                // It swells from about 0.88 to 1.04 of Rim, and its 0.7 seconds end before the
                // next one comes a second later.
                Sprite = "shock", Radius = Rim * 1.04f, From = 0.85f,
                Color = Palette.Holo.WithAlpha(0.16f), Seconds = 0.7f, Fade = Fades.InAndOut,
            },
        ],
    };

    /// <summary>
    /// The first ring begins at 1.5, so it closes in on the hull. The second starts at 0.33
    /// seconds, just before the first ends at 0.35, so no gap shows between them; it needs From = 1
    /// to stand still, as Ring starts at 0.3. It ends at 0.78, with the bubble at 0.8.
    /// </summary>
    [Template("Effects/Effect_SRecovery")]
    private static SceneObject ShieldRecovery() => new OneShot("Effect_SRecovery")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Figure { Sprite = "bubble", Radius = Rim, Spin = 20, Color = Palette.Flenarret.WithAlpha(0.8f), Seconds = 0.8f, Fade = Fades.InAndOut },
            new Ring { Radius = Rim, From = 1.5f, Color = Palette.Flenarret, Seconds = 0.35f, Fade = Fades.Rising },
            new Ring { Radius = Rim, From = 1, Width = 3, Color = Palette.Flenarret, Delay = 0.33f, Seconds = 0.45f },
        ],
    };

    /// <summary>What an armoured bomber carries before it. It swallows bullets, which know it by its name.</summary>
    [Template("Effects/Fle_FowardShield")]
    private static SceneObject ForwardShield()
    {
        // The outline is a crescent: five points go over the front, and the sixth, at 34, cuts the
        // back in, so the middle is 15 deep. The pulse repeats every 0.5 seconds and lasts as
        // long, so it has no pause, and it shares place and radius with the standing arc to lie
        // right over it.
        SceneObject shield = new Looping("Fle_FowardShield")
        {
            Components = [new Polygon(new(-44, 27), new(-24, 44), new(0, 49), new(24, 44), new(44, 27), new(0, 34))],
            Parts =
            [
                new Glow { Radius = 46, At = new(0, 36), Color = Palette.Flenarret.WithAlpha(0.35f), Stays = true },
                new Figure
                {
                    Sprite = "shield-arc", Radius = 48, From = 0.3f, At = new(0, 37),
                    Color = Palette.Flenarret, IsSolid = true, Stays = true, Count = 2,
                },
                new Figure
                {
                    Sprite = "shield-arc", Radius = 48, At = new(0, 37),
                    Color = Color.White.WithAlpha(0.3f), Every = 0.5f, Seconds = 0.5f, Fade = Fades.InAndOut,
                },
            ],
        };
        (shield.Layer, shield.Tag) = (BattleLayers.EnemyUnit, BattleTags.Shield);
        // By now the object has its layer and tag as well as its name, which is spelt the same in
        // the key.
        return shield;
    }

    /// <summary>
    /// It has the place, radius and time of the cells or slits, so that it lies over them and ends
    /// with them; callers choose only the colour.
    /// </summary>
    private static Figure RimArc(Color color) => new() { Sprite = "shield-rim", Radius = 52, At = new(0, 78), Color = color, Seconds = 0.25f };
}
