/*
 * Builds what is seen of the active skills: the flares, the static field, the boosters, the beam's
 * cast, the repairs and the shield, and the marks that a flare or the field leaves on what it
 * strikes. Template methods carry their resource path in the attribute and are not called from
 * within the class; the name given to the object repeats the path's last part. The flares and the
 * beam are one-shots that one constant cuts in two: the charge is timed to be over at the cast
 * length, and the burst takes that length as its Delay. Lasting skills are Looping instead and set
 * no end. Ignition, ClosingNeedles and Corona build parts that would otherwise be written twice.
 */
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Effects;
using Halvern.Battle.Looks;
using static Halvern.Templates.EffectColors;

/// <summary>The active skills. Their casts last as long as the skill table says; their rings are its true reach.</summary>
internal static class SkillEffects
{
    // The skill table's seconds, which are the same at every level.
    public const float FlareCast = 0.8f, TyrantCast = 1.5f, BeamCast = 1.2f;
    /// <summary>
    /// Both the interval and the lifetime of the field's inner ring. As the two are one value, a
    /// new ring starts just as the last one reaches the rim; set apart, rings would overlap or
    /// leave a gap.
    /// </summary>
    public const float FieldTick = 1;
    /// <summary>
    /// The plates and the small crosses are timed back from this. The crosses are sent out for 5.2
    /// seconds and live 0.8, so the last of them go out at about 6; the plates last 5.7.
    /// </summary>
    public const float RepairSeconds = 6;

    /// <summary>Lies under all hulls, though bound effects stand above it.</summary>
    private const float UnderHull = Depths.Glows - Depths.Explosions;

    // As drawn; each is fitted to its caster's.
    private const float FlareReach = 346, TyrantReach = 420, FieldReach = 288;
    /// <summary>
    /// The hull's radius as drawn. The shield gives its radii as shares of it and pairs them with
    /// EffectFit.ToHull(), so a part that is meant to follow the hull's size needs both.
    /// </summary>
    private const float Rim = EffectFit.HullRadius;

    /// <summary>
    /// Where the engines burn, in the ship's own space: the nose is towards positive y, so this
    /// lies 88 behind the middle, and a Heading of 180 points aft. The emergency booster's needles
    /// are set off further aft from here, to y -173 and -138.
    /// </summary>
    private static readonly Vector2 Stern = new(0, -88);

    /// <summary>
    /// The first five parts are the charge and must be over at 0.8 seconds, when the burst begins.
    /// The inward sparks are therefore sent out for only 0.4 seconds, as they need another 0.4 to
    /// fall in, and the bolts start at 0.35 and last 0.45. The burst's parts take FlareCast as
    /// their Delay, so a new cast length moves them all; the last of them, the sparks, are out at
    /// about 1.4. EffectFit gets the drawn reach of 346 and the holder's real one, or null where
    /// the holder has no flare, so radii belong in shares of FlareReach if they are to mark the
    /// reach.
    /// </summary>
    [Template("Effects/Skill_PlasmaFlare")]
    private static SceneObject PlasmaFlare() => new OneShot("Skill_PlasmaFlare")
    {
        Components = [new EffectFit(FlareReach, holder => holder.PlasmaFlare?.SightRange)],
        Parts =
        [
            new ReachRing { Radius = FlareReach, Color = Palette.OpticalText, Lasts = FlareCast },
            new FillingRing { Radius = FlareReach, Color = Palette.Optical, Seconds = FlareCast },
            new Glow { Radius = 170, From = 0.2f, Color = Palette.Optical.WithAlpha(0.8f), Seconds = FlareCast, Fade = Fades.Rising, Behind = UnderHull },
            new InwardSparks { Radius = 250, Size = 14, Color = Palette.OpticalText, Rate = 90, Lasts = FlareCast - 0.4f, Seconds = 0.4f },
            new Bolts { Radius = 105, From = 0.15f, Sweep = 30, Color = Palette.Optical, Rate = 26, Delay = 0.35f, Lasts = FlareCast - 0.35f },

            new Glow { Radius = FlareReach * 1.1f, Color = Palette.Optical, Delay = FlareCast, Seconds = 0.5f, Behind = UnderHull },
            new Figure { Sprite = "shock", Radius = FlareReach * 1.05f, From = 0.93f, Color = Palette.Optical, Delay = FlareCast, Seconds = 0.55f },
            new Figure { Sprite = "shock", Radius = FlareReach, From = 0.35f, Color = Palette.OpticalText, Delay = FlareCast, Seconds = 0.3f },
            new Ring { Radius = FlareReach, From = 1, Width = 6, Wash = 0.14f, Delay = FlareCast, Seconds = 0.45f, Fade = Fades.Quick },
            new Ring { Radius = FlareReach, From = 0.1f, Width = 3, Color = Palette.OpticalText, Delay = FlareCast + 0.06f, Seconds = 0.45f },
            new Crown
            {
                Points = 24, Size = new(7, 150), Radius = FlareReach, From = 0.7f,
                Color = Palette.OpticalText, Delay = FlareCast, Seconds = 0.32f,
            },
            new Bolts { Radius = FlareReach, From = 0.2f, Color = Palette.Optical, Count = 9, Delay = FlareCast, Seconds = 0.2f },
            new Sparks { Reach = FlareReach * 0.8f, Size = 16, Count = 40, Color = Palette.OpticalText, Delay = FlareCast, Seconds = 0.6f },
            new Flash { Radius = 190, Delay = FlareCast, Seconds = 0.14f, Behind = UnderHull },
        ],
    };

    /// <summary>
    /// Reads the same PlasmaFlare range as the other flare, but is drawn at 420 and charges for 1.5
    /// seconds. Needles and corona are each laid down twice, a broad coloured crown and then a
    /// narrow pale one as its bright core. Each pair comes from one helper, so that the two layers
    /// keep the same points, timing and growth and stay on top of each other; change those in the
    /// helper and not on one layer.
    /// </summary>
    [Template("Effects/Skill_Fle_PlasmaFlare")]
    private static SceneObject TyrantFlare() => new OneShot("Skill_Fle_PlasmaFlare")
    {
        Components = [new EffectFit(TyrantReach, holder => holder.PlasmaFlare?.SightRange)],
        Parts =
        [
            new ReachRing { Radius = TyrantReach, Color = Palette.Flenarret, Lasts = TyrantCast },
            new FillingRing { Radius = TyrantReach, Color = Palette.Flenarret, Seconds = TyrantCast, Wash = 0.14f },
            ClosingNeedles(Palette.Flenarret, size: new(18, 84)),
            ClosingNeedles(PaleViolet, size: new(7, 84)),
            new Glow { Radius = 150, From = 0.2f, Color = Palette.Flenarret, Seconds = TyrantCast, Fade = Fades.Rising },

            new Figure { Sprite = "shock", Radius = TyrantReach * 1.05f, Color = PaleViolet, Delay = TyrantCast, Seconds = 0.6f },
            new Ring { Radius = TyrantReach, From = 1, Color = Palette.Flenarret, Wash = 0.2f, Delay = TyrantCast, Seconds = 0.6f },
            Corona(Palette.Flenarret, size: new(24, 190)),
            Corona(Color.White, size: new(7, 180)),
            new Ring { Radius = TyrantReach, From = 1, Width = 5, Delay = TyrantCast, Seconds = 0.5f },
            new Flash { Radius = 340, Color = PaleViolet, Delay = TyrantCast, Seconds = 0.16f, Behind = UnderHull },
        ],
    };

    /// <summary>On whoever a flare strikes, of either side.</summary>
    [Template("Effects/Expl_PlasmaFlare")]
    private static SceneObject FlareHit() => new OneShot("Expl_PlasmaFlare")
    {
        Parts =
        [
            new Glow { Radius = 60, Color = Palette.Text.WithAlpha(0.6f) },
            new Ring { Radius = 46, Color = Palette.Text, Seconds = 0.35f },
            new Sparks { Reach = 56, Count = 9, Color = Palette.Text },
            new Flash { Radius = 50, IsTurnedAnyhow = true, Seconds = 0.16f },
        ],
    };

    /// <summary>
    /// Parts that have Stays, Every or Rate go on for as long as the object lives, so nothing here
    /// knows the skill's duration. The inner ring grows from 0.2 to 1 of its radius within a tick,
    /// from about 58 to 288. Of the two sets of bolts, one starts at 0.97 of the reach and so
    /// crackles along the rim, while the fainter and rarer one starts at 0.08 and crosses the
    /// field.
    /// </summary>
    [Template("Effects/Skill_StaticField")]
    private static SceneObject StaticField() => new Looping("Skill_StaticField")
    {
        Components = [new EffectFit(FieldReach, holder => holder.StaticField?.SightRange)],
        Parts =
        [
            new Figure { Sprite = "shock", Radius = FieldReach * 1.04f, From = 0.3f, Color = Palette.Core.WithAlpha(0.16f), Stays = true, Seconds = 0.5f },
            new ReachRing { Radius = FieldReach, From = 0.3f, Color = Palette.Core.WithAlpha(0.8f), Wash = 0.04f, Seconds = 0.5f, Spin = 10 },
            // It meets the rim with every tick.
            new Ring
            {
                Radius = FieldReach, Color = Palette.Core.WithAlpha(0.45f), Every = FieldTick,
                Seconds = FieldTick, Fade = Fades.Rising, Growth = Curve.Linear(0, 0.2f, 1, 1),
            },
            new Bolts { Radius = FieldReach, From = 0.97f, Sweep = 24, Color = Palette.Core, Rate = 16, Delay = 0.2f, Seconds = 0.22f },
            new Bolts { Radius = FieldReach, From = 0.08f, Sweep = 12, Color = Palette.Core.WithAlpha(0.55f), Rate = 7, Delay = 0.2f, Seconds = 0.22f },
            new Glow { Radius = 120, Color = Palette.Core.WithAlpha(0.3f), Stays = true, Behind = UnderHull },
        ],
    };

    /// <summary>
    /// The first bolts take their start from BattleshipPlace, which is handed over as a method and
    /// not as a position, so the place is looked up when the effect asks for it. With one burst
    /// every 0.08 seconds for 0.1 seconds there is time for two, at 0 and at 0.08. The other parts
    /// need no source and stay around the struck actor.
    /// </summary>
    [Template("Effects/Hit_StaticField")]
    private static SceneObject StaticFieldHit() => new OneShot("Hit_StaticField")
    {
        Parts =
        [
            new Glow { Radius = 40, Color = Palette.Core.WithAlpha(0.7f) },
            new Bolts { Radius = 30, Source = BattleshipPlace, Color = Palette.Core, Every = 0.08f, Lasts = 0.1f, Seconds = 0.2f },
            new Bolts { Radius = 32, Color = Palette.Core, Count = 3, Seconds = 0.25f },
            new Flash { Radius = 26, IsTurnedAnyhow = true },
        ],
    };

    /// <summary>
    /// Ignition's parts have no Every, Rate or Stays, so they mark the start once, while the glow
    /// and the speed lines go on until the object is removed. The lines start around y 130, ahead
    /// of the ship, and head aft: 620 a second for 0.4 seconds is 248, which carries them to about
    /// y -118, just past the stern.
    /// </summary>
    [Template("Effects/Skill_HyperBooster")]
    private static SceneObject HyperBooster() => new Looping("Skill_HyperBooster")
    {
        Parts =
        [
            .. Ignition(),
            new Glow { Radius = 85, At = Stern, Color = Palette.Optical.WithAlpha(0.5f), Stays = true, Behind = UnderHull },
            new Signs
            {
                Sprite = "speed-line", Within = 190, Size = 130, Speed = 620, At = new(0, 130), Heading = 180,
                Color = Palette.Holo.WithAlpha(0.55f), Rate = 42, Seconds = 0.4f, Behind = UnderHull,
            },
        ],
    };

    /// <summary>Braced behind a bow wave, and driven by one blast after the other.</summary>
    [Template("Effects/Skill_EmergencyBooster")]
    private static SceneObject EmergencyBooster() => new Looping("Skill_EmergencyBooster")
    {
        Parts =
        [
            .. Ignition(),
            new Glow { Radius = 95, At = Stern, Color = Palette.Optical.WithAlpha(0.55f), Stays = true, Behind = UnderHull },
            new Figure
            {
                Sprite = "needle", Radius = 130, At = Stern - new Vector2(0, 85),
                Color = Palette.Optical.WithAlpha(0.8f), Stays = true, Behind = UnderHull,
            },
            new Figure
            {
                Sprite = "needle", Radius = 80, From = 0.8f, At = Stern - new Vector2(0, 50),
                Every = 0.08f, Seconds = 0.16f, Behind = UnderHull,
            },
            new Figure
            {
                Sprite = "shock", Radius = 70, From = 0.25f, At = Stern,
                Color = Palette.Holo, Every = 0.16f, Seconds = 0.6f, StaysBehind = true, Behind = UnderHull,
            },
            new Figure { Sprite = "bow-wave", Radius = 100, From = 0.7f, At = new(0, 52), Color = Palette.Holo, Stays = true },
            new Sparks { Reach = 130, Size = 14, Cone = 12, At = new(0, 126), Heading = 148, Color = Palette.Holo, Rate = 22 },
            new Sparks { Reach = 130, Size = 14, Cone = 12, At = new(0, 126), Heading = -148, Color = Palette.Holo, Rate = 22 },
        ],
    };

    /// <summary>The cast, at the nose; the beam itself is its turret's.</summary>
    [Template("Effects/Skill_HyperBeam")]
    private static SceneObject HyperBeam() => new OneShot("Skill_HyperBeam")
    {
        Children =
        [
            new("Lane")
            {
                // The lane is a child and not an effect part, so it has no Behind to set; the same
                // offset goes into its z instead, to keep it under the hulls. It is given
                // BeamCast, the length that the charge parts below are timed to, so lane and
                // charge stay in step.
                At = new(0, 0, UnderHull),
                Components = [new WarningLane { Color = Palette.OpticalText, Width = 64 }, new HyperBeamLane(BeamCast)],
            },
        ],
        Parts =
        [
            new Glow { Radius = 110, From = 0.1f, Color = Palette.Optical, Seconds = BeamCast, Fade = Fades.Rising },
            new InwardSparks { Radius = 150, Size = 13, Color = Palette.OpticalText, Rate = 60, Lasts = BeamCast - 0.45f, Seconds = 0.45f },
            new Ring { Radius = 16, From = 7, Color = Palette.OpticalText, Every = 0.28f, Lasts = 0.85f, Seconds = 0.35f, Fade = Fades.Rising },
            new Bolts { Radius = 58, Color = Palette.Optical, Rate = 30, Delay = 0.5f, Lasts = BeamCast - 0.5f },
            new Figure { Sprite = "spark", Radius = 52, Seconds = BeamCast, Fade = Fades.Rising, Growth = Curve.Linear(0, 0.1f, 1, 1) },

            new Figure { Sprite = "shock", Radius = 170, From = 0.2f, Color = Palette.OpticalText, Delay = BeamCast, Seconds = 0.4f },
            new Sparks { Reach = 220, Size = 16, Cone = 80, Count = 18, Color = Palette.OpticalText, Delay = BeamCast, Seconds = 0.45f },
            new Flash { Radius = 150, Delay = BeamCast, Seconds = 0.18f },
        ],
    };

    /// <summary>The mending, and then a ring of plates for as long as the defence is raised.</summary>
    [Template("Effects/Skill_EmergencyRepairs")]
    private static SceneObject EmergencyRepairs() => new OneShot("Skill_EmergencyRepairs")
    {
        Parts =
        [
            new Glow { Radius = 190, Color = Palette.Hull.WithAlpha(0.8f), Seconds = 0.8f, Behind = UnderHull },
            new Figure { Sprite = "shock", Radius = 170, From = 0.3f, Color = Palette.Hull, Seconds = 0.55f },
            new Signs
            {
                Sprite = "cross", IsSolid = true, Within = 70, Size = 20, Speed = 70, Cone = 360, IsUpright = true,
                Color = Palette.Hull, Count = 12, Seconds = 0.9f,
            },
            new Figure
            {
                Sprite = "plates", Radius = 108, From = 1.5f, Spin = 24,
                Color = Palette.Hull.WithAlpha(0.6f), Stays = true, Seconds = 0.6f, Lasts = RepairSeconds - 0.3f,
            },
            new Signs
            {
                Sprite = "cross", IsSolid = true, Within = 62, Size = 13, Speed = 22, Cone = 360, IsUpright = true,
                Color = Palette.Hull, Rate = 5, Lasts = RepairSeconds - 0.8f, Seconds = 0.8f,
            },
        ],
    };

    /// <summary>
    /// The bubble opens from 0.6 of its size while both sets of arcs close in from 1.6, all within
    /// the same half second, so they settle together at the rim. The arcs turn at different speeds,
    /// 200 and 130, and so keep shifting against each other. Rings leave the middle every 0.45
    /// seconds but live 0.6, so the next is already under way before the last is gone.
    /// </summary>
    [Template("Effects/Skill_AcceleratedShield")]
    private static SceneObject AcceleratedShield() => new Looping("Skill_AcceleratedShield")
    {
        Components = [EffectFit.ToHull()],
        Parts =
        [
            new Figure { Sprite = "bubble", Radius = Rim, From = 0.6f, Spin = -14, Color = Palette.Core.WithAlpha(0.35f), Stays = true, Seconds = 0.5f },
            new Figure { Sprite = "arcs", Radius = Rim * 1.01f, From = 1.6f, Spin = 200, Color = Palette.Core, Stays = true, Seconds = 0.5f },
            new Figure
            {
                Sprite = "arcs", Radius = Rim * 0.9f, From = 1.6f, Spin = 130, Heading = 60,
                Color = Palette.Holo.WithAlpha(0.6f), Stays = true, Seconds = 0.5f,
            },
            // The core feeds the shield.
            new Ring { Radius = Rim, From = 0.1f, Color = Palette.Core.WithAlpha(0.5f), Every = 0.45f, Seconds = 0.6f },
        ],
    };

    /// <summary>
    /// The kick that both boosters open with, spread into their own parts. Each call builds new
    /// parts, so the two effects share none. The shock has StaysBehind set, which leaves it where
    /// the engines were lit while the ship pulls away; the sparks leave aft in a cone of 70
    /// degrees.
    /// </summary>
    private static EffectPart[] Ignition() =>
    [
        new Figure { Sprite = "shock", Radius = 170, From = 0.15f, At = Stern, Color = Palette.Holo, Seconds = 0.5f, StaysBehind = true },
        new Sparks { Reach = 170, Size = 15, Cone = 70, Count = 16, At = Stern, Heading = 180, Color = Palette.Holo, Seconds = 0.45f },
        new Flash { Radius = 95, At = Stern, Seconds = 0.16f },
    ];

    /// <summary>
    /// Needles that close on the caster during the Tyrant's charge. Growth falls from 0.93 to 0.22,
    /// which on a reach of 420 is from about 391 to 92. The end tangent of -1.3 is steeper than the
    /// average slope of -0.71, so they are still gaining speed when they arrive. They start without
    /// a Delay and take the whole cast, so they end at the moment the corona breaks out.
    /// </summary>
    private static Crown ClosingNeedles(Color color, Vector2 size) => new()
    {
        Points = 12,
        Size = size,
        Radius = TyrantReach,
        Color = color,
        IsSolid = true,
        Seconds = TyrantCast,
        Fade = Fades.Rising,
        Growth = new(new(0, 0.93f), new(1, 0.22f, InTangent: -1.3f)),
    };

    /// <summary>
    /// The Tyrant's burst, which starts when the cast is over. Its radius is 462, a tenth beyond
    /// the drawn reach. Growth goes from 0.8 to 1 in the first 0.15 of its half second, that is in
    /// 0.075 seconds; the start tangent of 3 is well above the average slope of 1.33, so it leaps
    /// out and then eases. The rest of the time is left to the fade.
    /// </summary>
    private static Crown Corona(Color color, Vector2 size) => new()
    {
        Points = 36,
        Size = size,
        Radius = TyrantReach * 1.1f,
        Color = color,
        IsSolid = true,
        Delay = TyrantCast,
        Seconds = 0.5f,
        Fade = Fades.Late,
        Growth = new(new(0, 0.8f, OutTangent: 3), new(0.15f, 1)),
    };

    /// <summary>
    /// The ship's place at the moment of the call, without its depth. HasInstance is asked first,
    /// so Instance is not touched where no stage exists, and the question mark after Battleship
    /// ends the whole chain if there is no ship. Both cases give null, which means that there is no
    /// source, and not the point (0, 0).
    /// </summary>
    private static Vector2? BattleshipPlace() => StageManager.HasInstance ? StageManager.Instance.Battleship?.Transform.Position.AsVector2() : null;
}
