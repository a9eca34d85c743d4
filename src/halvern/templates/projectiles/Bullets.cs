/*
 * Describes each bullet as a Round and turns it into scene objects in one place. A template method
 * fills in what differs, and returning the Round as a SceneObject runs the conversion operator,
 * which adds the Bullet, the body, the hit circle and the ShotLook with its values for growth and
 * spin. What is seen hangs under one Look object, while the circle sits on the root, so looks and
 * hits can be tuned apart.
 */
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Actors.Projectiles;
using Halvern.Battle.Looks;
using static Shots;

/// <summary>The player's bullets are streaks of light; the enemies' have a dark rim, their colour and a white core.</summary>
internal static class Bullets
{
    /// <summary>
    /// From keeps the full width but a tenth of the length, so the streak stretches out of the
    /// muzzle within 0.05 seconds. The glow's depth of 1 puts it beneath the picture.
    /// </summary>
    [Template("Projectiles/Vulcan_Tracer")]
    private static SceneObject VulcanTracer() => new Round("Vulcan_Tracer", Player)
    {
        Radius = 4,
        Picture = Picture("tracer", scale: 1.1f),
        Behind = [Lights.Glow(width: 30, Palette.Physical.WithAlpha(0.55f), at: new(0, -8, 1))],
        From = new(1, 0.1f),
        GrowSeconds = 0.05f,
    };

    [Template("Projectiles/Laser_Bolt")]
    private static SceneObject LaserBolt() => new Round("Laser_Bolt", Player)
    {
        Radius = 4,
        Picture = Picture("bolt"),
        Behind = [Lights.Glow(width: 34, Palette.Optical.WithAlpha(0.55f), at: new(0, -12, 1))],
        From = new(1, 0.1f),
        GrowSeconds = 0.05f,
    };

    /// <summary>
    /// 540 degrees a second is one and a half turns. The spin is for the ball alone; the tail is
    /// its sibling and keeps its direction.
    /// </summary>
    [Template("Projectiles/Plasma_Ball")]
    private static SceneObject PlasmaBall() => new Round("Plasma_Ball", Player)
    {
        Radius = 10,
        Picture = Picture("plasma"),
        Spin = 540,
        Behind = [Tail(width: 24, length: 90, Palette.Optical)],
        From = new(0.4f, 0.2f),
        GrowSeconds = 0.13f,
    };

    /// <summary>
    /// From and GrowSeconds are left at their defaults: it starts at 0.4 of its size and grows for
    /// 0.08 seconds.
    /// </summary>
    [Template("Projectiles/Cre_Orb")]
    private static SceneObject CreatureOrb() => new Round("Cre_Orb", Enemy) { Radius = 6, Picture = Picture("orb", scale: 1.1f) };

    [Template("Projectiles/Cre_Spore")]
    private static SceneObject CreatureSpore() => new Round("Cre_Spore", Enemy) { Radius = 7, Picture = Picture("spore", scale: 0.9f), Spin = 200 };

    /// <summary>
    /// A single number in From sets both axes, so the ball starts at 0.3 of its size and keeps its
    /// shape as it grows.
    /// </summary>
    [Template("Projectiles/Cre_EnergyBall")]
    private static SceneObject CreatureEnergyBall() => new Round("Cre_EnergyBall", Enemy)
    {
        Radius = 20,
        Picture = Picture("orb-large", scale: 0.85f),
        Spin = 140,
        Behind = [Tail(width: 38, length: 90, Palette.Creature.WithAlpha(0.45f))],
        From = new(0.3f),
        GrowSeconds = 0.2f,
    };

    /// <summary>It comes from no muzzle, so it grows out of nothing.</summary>
    [Template("Projectiles/Cre_Meteor")]
    private static SceneObject CreatureMeteor() => new Round("Cre_Meteor", Enemy)
    {
        Radius = 25,
        Picture = Picture("meteor"),
        Spin = -110,
        Behind = [Tail(width: 54, length: 210, Palette.Creature.WithAlpha(0.55f)), Tail(width: 20, length: 130, Color.White.WithAlpha(0.6f))],
        From = Vector2.Zero,
        GrowSeconds = 0.3f,
    };

    [Template("Projectiles/Fle_Diamond")]
    private static SceneObject FlenarretDiamond() => new Round("Fle_Diamond", Enemy)
    {
        Radius = 5,
        Picture = Picture("diamond", scale: 1.25f),
        Behind = [Lights.Glow(width: 44, Palette.Flenarret.WithAlpha(0.5f), at: new(0, 0, 1))],
    };

    [Template("Projectiles/Fle_Plasma")]
    private static SceneObject FlenarretPlasma() => new Round("Fle_Plasma", Enemy)
    {
        Radius = 12,
        Picture = Picture("prism"),
        Spin = 300,
        Behind = [Tail(width: 22, length: 70, Palette.Flenarret.WithAlpha(0.7f))],
        From = new(0.4f, 0.2f),
        GrowSeconds = 0.14f,
    };

    private sealed record Round(string Name, Actor.OwnerType Side)
    {
        /// <summary>Of what it hits with.</summary>
        public required float Radius { get; init; }

        /// <summary>
        /// The conversion hangs this very object, and those in Behind, below the bullet. Converting
        /// one Round twice would make two bullets share them, so build a new Round for each.
        /// </summary>
        public required SceneObject Picture { get; init; }

        /// <summary>Of the picture, in degrees a second.</summary>
        public float Spin { get; init; }

        public SceneObject[] Behind { get; init; } = [];

        /// <summary>Its scale as it leaves the muzzle.</summary>
        public Vector2 From { get; init; } = new(0.4f);

        public float GrowSeconds { get; init; } = 0.08f;

        public static implicit operator SceneObject(Round round)
        {
            var center = new SceneObject("Look") { At = Depth(round.Side), Children = [.. round.Behind, round.Picture] };
            // The radius goes to both the Bullet and the Circle, which must agree. As the circle
            // is outside Look, the growth of the picture leaves it alone.
            return new(round.Name, Layer(round.Side))
            {
                Components =
                [
                    new Bullet { _myPhysicsData = new(round.Side, Actor.ObjectType.Bullet, center.Transform, round.Radius) },
                    new Body { IsSwept = true },
                    new Circle(round.Radius),
                    new ShotLook
                    {
                        _picture = center.Transform, _from = round.From, _growSeconds = round.GrowSeconds,
                        _spinner = round.Picture.Transform, _spin = round.Spin,
                    },
                ],
                Children = [center],
            };
        }
    }
}
