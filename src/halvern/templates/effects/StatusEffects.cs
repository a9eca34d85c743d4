/*
 * Builds the looks of conditions and gains: slowed, stunned, rooted, jammed, healed, and enhanced
 * in one of three ways. Conditions are Looping and set no end, so they stay until their object is
 * removed; healing and enhancements are one-shots that run out. What sits on a whole actor is
 * drawn in shares of Rim and fitted by EffectFit.ToHull(), while the jam and the enhancements are
 * in plain units and not fitted. Physical and optical enhancement share one builder. The sensor's
 * is drawn at radius 1, so its radii are shares of the range, and only its scale gives it a size.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;

/// <summary>What befalls an actor, for worse or better. Those that can meet both sides wear no side's colour.</summary>
internal static class StatusEffects
{
    /// <summary>
    /// The drawn hull's radius, on which the fitted effects base their radii. It belongs together
    /// with EffectFit.ToHull(): without that component such a part would keep its drawn size on
    /// small and large hulls alike.
    /// </summary>
    private const float Rim = EffectFit.HullRadius;

    /// <summary>Slowed: pressed in from all sides.</summary>
    [Template("Effects/Effect_Negative")]
    private static SceneObject Slow() => new Looping("Effect_Negative")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Ring { Radius = Rim * 0.7f, From = 1.6f, Color = Palette.Prose.WithAlpha(0.5f), Every = 0.7f, Seconds = 0.9f, Fade = Fades.InAndOut },
            new Crown
            {
                Sprite = "chevron-in", Points = 4, Size = new(24, 17), Radius = Rim * 0.85f, From = 1.5f, Heading = 45,
                Color = Palette.Prose, Every = 0.45f, Seconds = 0.9f, Fade = Fades.InAndOut,
            },
        ],
    };

    /// <summary>
    /// The glow has neither Every nor Stays, so it is a single flash of a quarter second when the
    /// stun sets in. The arcs close in from 1.4 of their size, which is 1.19 of the hull's radius,
    /// to 0.85 of it, and then stay; the bolts and sparks come at a steady rate until the object
    /// goes.
    /// </summary>
    [Template("Effects/Stun_Effect")]
    private static SceneObject Stun() => new Looping("Stun_Effect")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Glow { Radius = Rim * 1.2f, Color = Palette.Text.WithAlpha(0.5f), Seconds = 0.25f },
            new Figure { Sprite = "arcs", Radius = Rim * 0.85f, From = 1.4f, Spin = 330, Color = Palette.Text.WithAlpha(0.7f), Stays = true },
            new Bolts { Radius = Rim * 0.7f, From = 0.8f, Sweep = 120, Color = Palette.Line, Rate = 18 },
            new Sparks { Reach = 50, Size = 14, Within = 40, Color = Palette.Text, Rate = 12 },
        ],
    };

    /// <summary>Rooted: held in a Flenarret prism.</summary>
    [Template("Effects/DisableMoveEffect")]
    private static SceneObject Root() => new Looping("DisableMoveEffect")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Figure { Sprite = "cage", Radius = Rim, From = 1.6f, Color = Palette.Flenarret, Stays = true },
            new Figure { Sprite = "cage", Radius = Rim, Color = Color.White.WithAlpha(0.5f), Every = 0.4f, Delay = 0.15f, Seconds = 0.3f },
            new Crown { Points = 6, Size = new(12, 48), Radius = Rim * 1.15f, From = 1.6f, Color = Palette.Flenarret, IsSolid = true, Stays = true },
        ],
    };

    /// <summary>On a gun that is jammed.</summary>
    [Template("Effects/LightningEffect")]
    private static SceneObject Jam() => new Looping("LightningEffect")
    {
        Parts =
        [
            new Glow { Radius = 20, Color = Palette.Danger.WithAlpha(0.8f), IsSolid = true, Every = 0.4f, Seconds = 0.6f },
            new Ring { Radius = 14, From = 2.5f, Color = Palette.Danger, IsSolid = true, Stays = true },
            new Bolts { Radius = 20, From = 0.8f, Sweep = 140, Color = Palette.Danger, Rate = 12 },
            new Sparks { Reach = 24, Size = 7, Color = Palette.DangerText, Rate = 6 },
        ],
    };

    /// <summary>A Creature heals itself.</summary>
    [Template("Effects/Effect_Recovery")]
    private static SceneObject Recovery() => new OneShot("Effect_Recovery")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Glow { Radius = Rim * 1.2f, Color = Palette.Creature.WithAlpha(0.35f), Seconds = 0.9f, Fade = Fades.InAndOut },
            new Ring
            {
                Radius = Rim * 0.3f, From = 3.6f,
                Color = Palette.Creature.WithAlpha(0.7f), Every = 0.2f, Lasts = 0.25f, Seconds = 0.55f, Fade = Fades.InAndOut,
            },
            new Signs
            {
                Sprite = "cross", IsSolid = true, Within = 60, Size = 18, Speed = 36, Cone = 360, IsUpright = true,
                Color = Palette.Creature, Rate = 24, Lasts = 0.4f, Seconds = 0.8f,
            },
        ],
    };

    /// <summary>
    /// The first colour goes to all parts but the thin ring, which takes the pale one.
    /// </summary>
    [Template("Effects/Enhance_Physical_FX")]
    private static SceneObject EnhancePhysical() => Enhancement("Enhance_Physical_FX", Palette.Physical, Palette.PhysicalText);

    /// <summary>
    /// Differs from the physical one in name and colours alone, so a change of shape belongs in
    /// Enhancement.
    /// </summary>
    [Template("Effects/Enhance_Optical_FX")]
    private static SceneObject EnhanceOptical() => Enhancement("Enhance_Optical_FX", Palette.Optical, Palette.OpticalText);

    /// <summary>Of radius 1: it is played at the scale of the new range.</summary>
    [Template("Effects/Enhance_Sensor_FX")]
    private static SceneObject EnhanceSensor() => new OneShot("Enhance_Sensor_FX")
    {
        Parts =
        [
            new Figure { Sprite = "shock", Radius = 1.04f, From = 0.15f, Color = Palette.Stone.WithAlpha(0.6f), Seconds = 0.6f, Fade = Fades.Late },
            new ReachRing { Radius = 1, Color = Palette.Stone, Delay = 0.3f, Seconds = 0.5f, Lasts = 0.8f },
            new Crown
            {
                Sprite = "chevron-in", Points = 12, Size = new(24, 18), Radius = 0.72f, From = 1.35f,
                Color = Palette.StoneText, Delay = 0.45f, Every = 0.2f, Lasts = 0.25f, Seconds = 0.7f, Fade = Fades.InAndOut,
            },
        ],
    };

    /// <summary>
    /// The glow, shock and ring burst at once, and the rest rises towards the nose. A crown of one
    /// point serves to move a single chevron: its circle is centred at y -70 and grows from 0.25 to
    /// 1 of 230, so the chevron climbs from about y -12 to 160. One starts every 0.15 seconds for
    /// 0.35 seconds, which makes three, at 0, 0.15 and 0.3, and the last is gone at 0.9. The speed
    /// lines fly about 96, which is 240 a second for 0.4 seconds.
    /// </summary>
    private static SceneObject Enhancement(string name, Color color, Color pale) => new OneShot(name)
    {
        Parts =
        [
            new Glow { Radius = 150, Color = color.WithAlpha(0.6f), Seconds = 0.6f },
            new Figure { Sprite = "shock", Radius = 140, From = 0.4f, Color = color, Seconds = 0.5f },
            new Ring { Radius = 140, From = 0.4f, Width = 3, Color = pale, Seconds = 0.5f },
            new Signs
            {
                Sprite = "speed-line", Within = 80, Size = 60, Speed = 240, At = new(0, -40),
                Color = color, Rate = 40, Lasts = 0.35f, Seconds = 0.4f,
            },
            new Crown
            {
                Sprite = "chevron", Points = 1, Size = new(60, 45), Radius = 230, At = new(0, -70), Color = color, IsSolid = true,
                Every = 0.15f, Lasts = 0.35f, Seconds = 0.6f, Fade = Fades.Late, Growth = Curve.Linear(0, 0.25f, 1, 1),
            },
        ],
    };
}
