/*
 * Builds the AMT, a stationed platform with a single turret mount, from a body, a slowly turning
 * deck and rings that show its sight range. The ring effects are made first, because the AMT
 * component needs their particle systems and the tree needs their objects. They repeat or stay by
 * their own settings, whereas the arrival effects have no interval and play once when the platform
 * appears.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;

/// <summary>What a battleship leaves behind.</summary>
internal static class Platforms
{
    /// <summary>
    /// Sets the physics data and the body's collider; the outline that lies on the unit layer is 4
    /// smaller, so 30.
    /// </summary>
    private const float BodyRadius = 34;

    [Template("SkillObjects/AMT")]
    private static SceneObject Platform()
    {
        // The rings take their radius from the AMT's own constant, so they follow when that is
        // changed.
        const float sight = AMT.TemplateSightRange;
        var guideLine = new ReachRing { Radius = sight, From = 0.1f, Width = 2, Wash = 0, Color = Palette.Holo.WithAlpha(0.3f), Seconds = 1 }.MakeRunning();
        // A sweep sets out every 2.4 seconds and lives 1.4, which leaves a pause of one second.
        // The line below has the same radius, start and timing, and has to keep them to remain the
        // edge of this wash.
        var radar = new Figure { Sprite = "shock", Radius = sight, From = 0.1f, Color = Palette.Holo.WithAlpha(0.12f), Every = 2.4f, Seconds = 1.4f }.MakeRunning();
        var radarLine = new Ring { Radius = sight, From = 0.1f, Width = 1.5f, Color = Palette.Holo.WithAlpha(0.4f), Every = 2.4f, Seconds = 1.4f }.MakeRunning();
        // Stands beside the deck and not on it, or the turret would be carried round by the deck's
        // spin.
        var mount = new SceneObject("Base");
        var root = new Transform();
        return new("AMT", BattleLayers.Friend)
        {
            Transform = root,
            Components =
            [
                new AMT
                {
                    _myPhysicsData = new(Actor.OwnerType.Player, Actor.ObjectType.Ship, root, BodyRadius),
                    _guideLine = guideLine.Require<ParticleSystem>(),
                    _rader = radar.Require<ParticleSystem>(),
                    _raderGuideLine = radarLine.Require<ParticleSystem>(),
                },
                new Body(),
                new Circle(BodyRadius),
                new Stat(),
                new Health(),
                new SkillSystem(),
                new TurretManagement { _bases = [mount.Transform] },
                new EffectManagement(),
            ],
            Children =
            [
                // Below the ship, which may fly over it.
                new("Model") { At = new(0, 0, 30), Children = [Deck(), mount] },
                new("Outline", BattleLayers.FriendUnit) { Components = [new Circle(BodyRadius - 4)] },
                new("Rings") { At = new(0, 0, Depths.Glows), Children = [guideLine, radar, radarLine] },
                new("Arrival")
                {
                    At = new(0, 0, Depths.Explosions),
                    Children =
                    [
                        new Glow { Radius = 80, Color = Palette.Holo, Seconds = 0.5f }.MakeRunning(),
                        new Figure { Sprite = "cage", Radius = 40, From = 2, Color = Palette.Holo, Seconds = 0.5f, Fade = Fades.Late }.MakeRunning(),
                        new Flash { Radius = 56, Seconds = 0.16f }.MakeRunning(),
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// The spin sits on the parent, so the solid model and its glow turn together.
    /// </summary>
    private static SceneObject Deck() => new("Deck")
    {
        Components = [new Spin(14)],
        Children = [TurretModels.Solid("amt"), Lights.Glow(width: 130, Palette.Holo.WithAlpha(0.22f), at: new(0, 0, 20))],
    };
}
