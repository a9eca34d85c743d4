using System;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Skills and enhancements as the lobby shows them: small scenes, as large as a turret on its stand.</summary>
internal static class SkillModels
{
    private const float ShipScale = 0.17f;

    [Template("SkillModels/EnergyShield")]
    private static SceneObject EnergyShield() => Ship(1, ShieldBubble.Of(Palette.Holo, new(13, 9, 16)));

    [Template("SkillModels/AcceleratedShield")]
    private static SceneObject AcceleratedShield() => Ship(
        1,
        ShieldBubble.Of(Palette.Core, new(12, 8, 15)),
        Lights.OnGround("Lobby/platform-arcs", 30, Palette.Core, new Spin(160)),
        Lights.OnGround("Lobby/platform-arcs", 36, Palette.Holo, new Spin(-110)));

    [Template("SkillModels/HyperBooster")]
    private static SceneObject HyperBooster() => Ship(2, Streaks(Palette.Holo));

    [Template("SkillModels/EmergencyBooster")]
    private static SceneObject EmergencyBooster() => Ship(
        2,
        Ring("Effects/shock", 26, Palette.Holo, 0.7f, 0, new(0, 0, -16)),
        Ring("Effects/shock", 26, Palette.Holo, 0.7f, 0.5f, new(0, 0, -16)));

    [Template("SkillModels/EmergencyRepairs")]
    private static SceneObject EmergencyRepairs() => Ship(0, Rising("icons/plus", Palette.Hull, 3.4f), Rising("Effects/spark", Palette.Hull, 1.2f, 14));

    [Template("SkillModels/PlasmaFlare")]
    private static SceneObject PlasmaFlare() => Ship(
        1, [.. Enumerable.Range(0, 3).Select(i => Ring("Effects/shock", 62, Palette.Optical, 1.8f, i / 3f)), Lights.Glow(34, Palette.Optical.WithAlpha(0.45f))]);

    [Template("SkillModels/StaticField")]
    private static SceneObject StaticField() => Ship(
        1,
        Lights.OnGround("Effects/ring", 38, Palette.Line, new Spin(20)),
        new("Lightning")
        {
            Components =
            [
                new ParticleSystem
                {
                    Sprite = Resources.Load<Sprite>("Effects/lightning"),
                    Radius = 15, Rate = 14, StartLifetime = 0.16f, StartSize = 9, SizeSpread = 0.4f, IsTurnedAnyhow = true, Color = Palette.Line,
                },
            ],
        });

    [Template("SkillModels/HyperBeam")]
    private static SceneObject HyperBeam() => Ship(
        1,
        new("Beam")
        {
            At = new(0, 0.6f, 13),
            Turned = new(90, 0, 0),
            Scaled = new(0.2f, 210, 1),
            Components = [Lights.Of("Effects/beam", Color.White, Facing.Upright)],
        },
        Lights.Glow(12, Palette.Optical.WithAlpha(0.45f), new(0, 0.6f, 13)));

    [Template("SkillModels/AMT")]
    private static SceneObject Platform() => Thing(
        TurretModels.OnStand("beam"), Lights.OnGround("Effects/ring", 46, Palette.Holo), Ring("Effects/ring", 60, Palette.Holo, 2.4f, 0));

    [Template("BattleshipEnhanceModels/PhysicalTurret")]
    private static SceneObject PhysicalTurret() => Thing(TurretModels.OnStand("vulcan"), Rising("icons/up", Palette.Physical, 4));

    [Template("BattleshipEnhanceModels/OpticalTurret")]
    private static SceneObject OpticalTurret() => Thing(TurretModels.OnStand("laser"), Rising("icons/up", Palette.Optical, 4));

    [Template("BattleshipEnhanceModels/PowerStone")]
    private static SceneObject PowerStone() => Thing(
        Stone(new(0, 6, 0), 0.8f), Ring("Effects/ring", 56, Palette.Stone, 2.4f, 0), Ring("Effects/ring", 56, Palette.Stone, 2.4f, 0.5f));

    [Template("BattleshipEnhanceModels/CoreTech")]
    private static SceneObject CoreTech() => Thing(Core(), Rising("Effects/spark", Palette.Core, 1.4f, 16));

    [Template("BattleshipEnhanceModels/CoreTech_OpticalTurret")]
    private static SceneObject CoreTechOpticalTurret() => Thing(
        TurretModels.OnStand("laser"), Around(() => new("Core") { Scaled = new(0.22f), Children = [Core()] }), Rising("icons/up", Palette.Core, 4));

    [Template("BattleshipEnhanceModels/CoreTech_PowerStone")]
    private static SceneObject CoreTechPowerStone() => Thing(Core(), Around(() => Stone(default, 0.32f)));

    private static SceneObject Thing(params SceneObject[] parts) => new("Model") { Children = parts };

    /// <summary>A small battleship in flight, its nose away from the viewer, with what the skill does to it.</summary>
    private static SceneObject Ship(float power, params SceneObject[] effects) => new("Model")
    {
        Children =
        [
            new("Ship")
            {
                Scaled = new(ShipScale),
                Components = [new Thrust { Power = power }],
                Children = [BattleshipModels.Of("Standard", tier: 3)],
            },
            .. effects,
        ],
    };

    private static SceneObject Stone(Vector3 at, float scale) => new("Stone")
    {
        At = at,
        Turned = new(90, 0, 0),
        Scaled = new(scale),
        Components = [new Spin(40)],
        Children = [TurretModels.Solid("stone"), Lights.Glow(44, Palette.Stone.WithAlpha(0.45f))],
    };

    private static SceneObject Core() => new("Core")
    {
        Turned = new(90, 0, 0),
        Children = [TurretModels.Solid("core"), Lights.Glow(40, Palette.Core.WithAlpha(0.45f))],
    };

    /// <summary>Three things that circle round the middle.</summary>
    private static SceneObject Around(Func<SceneObject> make) => new("Around")
    {
        At = new(0, 4, 0),
        Turned = new(90, 0, 0),
        Components = [new Spin(30)],
        Children = [.. Enumerable.Range(0, 3).Select(i => new SceneObject("Place")
        {
            At = new(Maths.Direction(i * 120) * 17, 0),
            Turned = new(-90, 0, 0),
            Children = [make()],
        })],
    };

    private static SceneObject Ring(string sprite, float width, Color color, float period, float start, Vector3 at = default) =>
        new("Ring") { At = at, Children = [Lights.OnGround(sprite, width, color, new Pulse(period, start))] };

    /// <summary>Signs that climb out of the ground and fade.</summary>
    private static SceneObject Rising(string sprite, Color color, float size, float rate = 3) => new("Rising")
    {
        Components =
        [
            new ParticleSystem
            {
                Sprite = Resources.Load<Sprite>(sprite),
                Radius = 13, Rate = rate, StartLifetime = 2, LifetimeSpread = 0.2f, StartSpeed = 8, SpeedSpread = 0.3f,
                StartSize = size, SizeSpread = 0.2f, Color = color,
                ColorOverLife = new((0, Color.Clear), (0.25f, Color.White), (0.6f, Color.White), (1, Color.Clear)),
            },
        ],
    };

    /// <summary>Dust that a fast ship leaves behind.</summary>
    private static SceneObject Streaks(Color color) => new("Streaks")
    {
        At = new(0, 0, 22),
        Turned = new(-90, 0, 0),
        Components =
        [
            new ParticleSystem
            {
                Sprite = Resources.Load<Sprite>("Effects/spark"),
                Radius = 14, Rate = 26, StartLifetime = 0.55f, LifetimeSpread = 0.3f, StartSpeed = 90, SpeedSpread = 0.2f,
                StartSize = 0.5f, Stretch = 0.12f, Color = color,
                ColorOverLife = new((0, Color.Clear), (0.3f, Color.White), (1, Color.Clear)),
            },
        ],
    };
}
