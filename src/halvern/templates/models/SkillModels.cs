/*
 * Builds the lobby's scenes for skills and enhancements from a few stock parts: a ship, a turret
 * on its stand, a stone or a core, with rings, glows and particles round it. Each template method
 * hands its parts to Thing, which puts them under one root, so they share an origin. Y is up and Z
 * runs away from the viewer; what was drawn to face the viewer is tilted by OntoGround to lie
 * flat. Nothing is kept between calls: a template builds new objects whenever it runs.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Skills and enhancements as the lobby shows them: small scenes, as large as a turret on its stand.</summary>
internal static class SkillModels
{
    /// <summary>The same for each battleship: what surrounds one then fits them all.</summary>
    private const float ShipLength = 27.3f;

    /// <summary>
    /// Ship measures the hull and builds the battleship at this one tier; were the two to differ,
    /// the scale would no longer give ShipLength.
    /// </summary>
    private const int ShipTier = 3;
    private const float GlowAlpha = 0.45f;
    /// <summary>
    /// Around lifts its circle by this much. It tilts the circle onto the ground and turns each
    /// place back by the same angle, so what it carries is tilted just as it would be on its own.
    /// </summary>
    private const float OrbitHeight = 4;

    /// <summary>Lays down what is made to face the viewer: its up axis then points away from them.</summary>
    private static readonly Vector3 OntoGround = new(90, 0, 0);

    // Of the small battleship.
    private static readonly Vector3 Ahead = new(0, 0, 22);
    /// <summary>
    /// Shared by the beam and its glow in HyperBeam, so that they stay together when it moves.
    /// </summary>
    private static readonly Vector3 Nose = new(0, 1.2f, 13);
    private static readonly Vector3 Stern = new(0, 0, -16);

    /// <summary>
    /// The bubble comes to 26 by 18 by 32 units, which leaves a ship of 27.3 some room lengthwise.
    /// </summary>
    [Template("SkillModels/EnergyShield")]
    private static SceneObject EnergyShield() => Thing(
        Ship("Standard", thrust: 1),
        ShieldBubble.Of(Palette.Holo, size: new(13, 9, 16)));

    /// <summary>
    /// The two arcs turn against each other because their speeds differ in sign; the wider one is
    /// also the slower.
    /// </summary>
    [Template("SkillModels/AcceleratedShield")]
    private static SceneObject AcceleratedShield() => Thing(
        Ship("Nautilus", thrust: 1),
        ShieldBubble.Of(Palette.Core, size: new(12, 8, 15)),
        Lights.OnGround("Lobby/platform-arcs", width: 30, Palette.Core, new Spin(speed: 160)),
        Lights.OnGround("Lobby/platform-arcs", width: 36, Palette.Holo, new Spin(speed: -110)));

    [Template("SkillModels/HyperBooster")]
    private static SceneObject HyperBooster() => Thing(
        Ship("Standard", thrust: 1.6f),
        Streaks());

    /// <summary>
    /// The two rings start half a round apart, so with 0.7 seconds a round one sets out from the
    /// stern about every 0.35 seconds.
    /// </summary>
    [Template("SkillModels/EmergencyBooster")]
    private static SceneObject EmergencyBooster() => Thing(
        Ship("Dreadnought", thrust: 1.6f),
        Rings("Effects/shock", Palette.Holo, count: 2, width: 26, seconds: 0.7f, at: Stern));

    /// <summary>
    /// Thrust is 0 here, where the other ships have 1 or more. Few large signs and many small
    /// sparks rise together: at a life of about 2 seconds, some 6 and 28 of them at a time.
    /// </summary>
    [Template("SkillModels/EmergencyRepairs")]
    private static SceneObject EmergencyRepairs() => Thing(
        Ship("Nautilus", thrust: 0),
        Rising("icons/plus", Palette.Hull, size: 3.4f, rate: 3),
        Rising("Effects/spark", Palette.Hull, size: 1.2f, rate: 14));

    /// <summary>
    /// Starts of 0, 1/3 and 2/3 spread the three rings evenly over 1.8 seconds, 0.6 apart.
    /// </summary>
    [Template("SkillModels/PlasmaFlare")]
    private static SceneObject PlasmaFlare() => Thing(
        Ship("Standard", thrust: 1),
        Rings("Effects/shock", Palette.Optical, count: 3, width: 46, seconds: 1.8f),
        Lights.Glow(width: 34, Palette.Optical.WithAlpha(GlowAlpha)));

    [Template("SkillModels/StaticField")]
    private static SceneObject StaticField() => Thing(
        Ship("Nautilus", thrust: 1),
        Lights.OnGround("Effects/ring", width: 38, Palette.Line, new Spin(speed: 20)),
        Lightning());

    [Template("SkillModels/HyperBeam")]
    private static SceneObject HyperBeam() => Thing(
        Ship("Dreadnought", thrust: 1),
        Beam(thickness: 0.22f, length: 0.21f),
        Lights.Glow(width: 12, Palette.Optical.WithAlpha(GlowAlpha), at: Nose));

    [Template("SkillModels/AMT")]
    private static SceneObject Platform() => Thing(
        TurretModels.OnStand("beam"),
        Lights.OnGround("Effects/ring", width: 38, Palette.Holo),
        Rings("Effects/ring", Palette.Holo, count: 1, width: 46, seconds: 2.4f));

    [Template("BattleshipEnhanceModels/PhysicalTurret")]
    private static SceneObject PhysicalTurret() => Thing(
        TurretModels.OnStand("vulcan"),
        Arrows(Palette.Physical));

    [Template("BattleshipEnhanceModels/OpticalTurret")]
    private static SceneObject OpticalTurret() => Thing(
        TurretModels.OnStand("laser"),
        Arrows(Palette.Optical));

    /// <summary>
    /// The scale reaches the glow too, as it is a child of the stone: 44 * 0.8 makes it 35.2 units
    /// wide.
    /// </summary>
    [Template("BattleshipEnhanceModels/PowerStone")]
    private static SceneObject PowerStone() => Thing(
        Stone(scale: 0.8f, height: 6),
        Rings("Effects/ring", Palette.Stone, count: 2, width: 46, seconds: 2.4f));

    [Template("BattleshipEnhanceModels/CoreTech")]
    private static SceneObject CoreTech() => Thing(
        Core(),
        Rising("Effects/spark", Palette.Core, size: 1.4f, rate: 16));

    /// <summary>
    /// Around takes a function, not an object, because an object can hang in one place only: the
    /// places at 0, 120 and 240 degrees need a core each. At a scale of 0.22 a core's glow of 40
    /// comes to 8.8.
    /// </summary>
    [Template("BattleshipEnhanceModels/CoreTech_OpticalTurret")]
    private static SceneObject CoreTechOpticalTurret() => Thing(
        TurretModels.OnStand("laser"),
        Around(() => Core(scale: 0.22f), count: 3, radius: 17),
        Arrows(Palette.Core));

    /// <summary>
    /// Two motions add up: a stone spins about itself at 40 while Around carries it round the core
    /// at 30.
    /// </summary>
    [Template("BattleshipEnhanceModels/CoreTech_PowerStone")]
    private static SceneObject CoreTechPowerStone() => Thing(
        Core(),
        Around(() => Stone(scale: 0.32f), count: 3, radius: 17));

    private static SceneObject Thing(params SceneObject[] parts) => new("Model") { Children = parts };

    /// <summary>A small battleship in flight, its nose away from the viewer.</summary>
    private static SceneObject Ship(string name, float thrust) => new("Ship")
    {
        Scaled = new(ShipLength / Hulls.ModelOf(name, ShipTier).Bounds.Size.Y),
        Components = [new Thrust { Power = thrust }],
        Children = [BattleshipModels.Of(name, ShipTier)],
    };

    /// <summary>
    /// The height is for a stone that stands alone; in Around it stays 0, as the circle is lifted
    /// already.
    /// </summary>
    private static SceneObject Stone(float scale, float height = 0) => new("Stone")
    {
        At = new(0, height, 0),
        Turned = OntoGround,
        Scaled = new(scale),
        Components = [new Spin(speed: 40)],
        Children =
        [
            TurretModels.Solid("stone"),
            Lights.Glow(width: 44, Palette.Stone.WithAlpha(GlowAlpha)),
        ],
    };

    private static SceneObject Core(float scale = 1) => new("Core")
    {
        Turned = OntoGround,
        Scaled = new(scale),
        Children =
        [
            TurretModels.Solid("core"),
            Lights.Glow(width: 40, Palette.Core.WithAlpha(GlowAlpha)),
        ],
    };

    /// <summary>Only the tip of a beam, scaled: a whole one would cross the menu.</summary>
    private static SceneObject Beam(float thickness, float length) => new("Beam")
    {
        At = Nose,
        Turned = OntoGround,
        Scaled = new(thickness, length, 1),
        Components = [Lights.Of("Effects/beam-tip", Color.White, Facing.Upright)],
    };

    /// <summary>Things that circle round the middle, a little above the ground.</summary>
    private static SceneObject Around(Func<SceneObject> make, int count, float radius) => new("Around")
    {
        At = new(0, OrbitHeight, 0),
        Turned = OntoGround,
        Components = [new Spin(speed: 30)],
        Children = [.. Enumerable.Range(0, count).Select(i => new SceneObject("Place")
        {
            At = new(Maths.Direction(360f * i / count) * radius, 0),
            Turned = -OntoGround,
            Children = [make()],
        })],
    };

    /// <summary>Rings that spread over the ground one after the other, each for some seconds.</summary>
    private static SceneObject Rings(string sprite, Color color, int count, float width, float seconds, Vector3 at = default) => new("Rings")
    {
        At = at,
        Children = [.. Enumerable.Range(0, count).Select(i => Lights.OnGround(sprite, width, color, new Pulse(seconds, start: (float)i / count)))],
    };

    /// <summary>The sign of every enhanced turret.</summary>
    private static SceneObject Arrows(Color color) => Rising("icons/up", color, size: 4, rate: 3);

    /// <summary>Signs that climb out of the ground and fade.</summary>
    private static SceneObject Rising(string sprite, Color color, float size, float rate) => new("Rising")
    {
        Components =
        [
            new ParticleSystem
            {
                // A sign climbs about 8 * 2 = 16 units. It is clear at birth and at death and
                // shows fully from 25% to 60% of its life, so it neither pops in nor out.
                Sprite = GameResources.Require<Sprite>(sprite),
                Radius = 13, Rate = rate, StartLifetime = 2, LifetimeSpread = 0.2f, StartSpeed = 8, SpeedSpread = 0.3f,
                StartSize = size, SizeSpread = 0.2f, Color = color,
                ColorOverLife = new((0, Color.Clear), (0.25f, Color.White), (0.6f, Color.White), (1, Color.Clear)),
            },
        ],
    };

    private static SceneObject Lightning() => new("Lightning")
    {
        Components =
        [
            new ParticleSystem
            {
                // With 14 a second and a life of 0.16 seconds, about two bolts show at a time,
                // which makes the field flicker. A longer life would need a lower rate to look the
                // same.
                Sprite = GameResources.Require<Sprite>("Effects/lightning"),
                Radius = 15, Rate = 14, StartLifetime = 0.16f, StartSize = 9, SizeSpread = 0.4f, IsTurnedAnyhow = true, Color = Palette.Line,
            },
        ],
    };

    /// <summary>Dust that a fast ship leaves behind.</summary>
    private static SceneObject Streaks() => new("Streaks")
    {
        At = Ahead,
        Turned = -OntoGround,
        Components =
        [
            new ParticleSystem
            {
                // The turn points the stream towards the viewer: from 22 ahead, 90 * 0.55 = 49.5
                // units carry a speck to about -27, past the stern at -16. With less speed or life
                // it would vanish beside the ship.
                Sprite = GameResources.Require<Sprite>("Effects/spark"),
                Radius = 14, Rate = 26, StartLifetime = 0.55f, LifetimeSpread = 0.3f, StartSpeed = 90, SpeedSpread = 0.2f,
                StartSize = 0.5f, Stretch = 0.12f, Color = Palette.Holo,
                ColorOverLife = new((0, Color.Clear), (0.3f, Color.White), (1, Color.Clear)),
            },
        ],
    };
}
