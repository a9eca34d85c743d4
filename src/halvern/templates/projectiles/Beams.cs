/*
 * Builds the beams of both sides from one recipe. Beam lays out a start, a line and an end along
 * Y, makes their pictures as Bands, and hands the transforms, renderers and colours to the Laser
 * component on the root. A Band pairs a renderer with its usual and its deadly colour, so that the
 * two lists given to Laser stay in step.
 */
using System.Linq;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Actors.Projectiles;
using static Shots;

/// <summary>A beam aims with a thin line, then throbs with each shot. A width of 1 is 44 pixels.</summary>
internal static class Beams
{
    /// <summary>Shots come every 0.1 seconds: the beam narrows between two, and after the last it closes.</summary>
    private static readonly Curve Throb = new(new(0, 1), new(0.1f, 0.72f, -4, -4), new(0.18f, 0, -12));

    /// <summary>
    /// Its thin line takes 0.8 seconds to prepare, four times as long as the other beams here. A
    /// width of 0.7 is 30.8 pixels.
    /// </summary>
    [Template("Projectiles/Beam_Cannon")]
    private static SceneObject BeamCannon() => Beam("Beam_Cannon", Player, "beam", Palette.Optical, width: 0.7f, prepareSeconds: 0.8f);

    [Template("Projectiles/AMT_Beam")]
    private static SceneObject AmtBeam() => Beam("AMT_Beam", Player, "beam", Palette.Optical, width: 0.5f, prepareSeconds: 0.2f);

    [Template("Projectiles/Hyper_Beam")]
    private static SceneObject HyperBeam() => Beam("Hyper_Beam", Player, "beam", Palette.Optical, width: 2.6f, prepareSeconds: 0.2f);

    [Template("Projectiles/Cre_Beam")]
    private static SceneObject CreatureBeam() => Beam("Cre_Beam", Enemy, "beam-creature", Palette.Creature, width: 0.8f, prepareSeconds: 0.2f);

    [Template("Projectiles/Cre_Large_Beam")]
    private static SceneObject LargeCreatureBeam() =>
        Beam("Cre_Large_Beam", Enemy, "beam-creature", Palette.Creature, width: 1.1f, prepareSeconds: 0.2f);

    private static SceneObject Beam(string name, Actor.OwnerType side, string sprite, Color light, float width, float prepareSeconds)
    {
        const float Neck = 22;

        // A shot that kills outright swaps the picture for a golden one.
        Band[] line = [new(sprite, Color.White, Color.Clear), new("beam-gold", Color.Clear, Color.White)];
        // Neck and tip get Bands of their own, since a renderer can sit on one object only.
        Band[] neck = [.. line.Select(band => band.Tip())];
        Band[] tip = [.. line.Select(band => band.Tip())];
        // The glow has no golden twin: this one renderer changes its colour, where the other
        // pictures come in pairs of which one is clear.
        Band glow = new("glow", light.WithAlpha(0.8f), Palette.Reward);
        // Laser's renderers and deadly colours are both drawn from this list, so the same index
        // means the same picture in both.
        Band[] all = [.. line, .. neck, .. tip, glow];

        // The neck's Y scale is -22 / 50 = -0.44: the minus flips it, so that it points back to
        // the muzzle and its wide end meets the line, which begins at Neck as well.
        var start = new SceneObject("Start")
        {
            Children =
            [
                new("Glow") { At = new(0, Neck / 2, 1), Scaled = new(0.4f), Components = [glow.Renderer] },
                new("Neck") { At = new(0, Neck, 0), Scaled = new(1, -Neck / 50, 1), Components = [.. neck.Select(band => band.Renderer)] },
            ],
        };
        var middle = new SceneObject("Line") { At = new(0, Neck, 0), Components = [.. line.Select(band => band.Renderer)] };
        var end = new SceneObject("End") { Children = [new("Tip") { Scaled = new(1, 0.6f, 1), Components = [.. tip.Select(band => band.Renderer)] }] };
        var look = new SceneObject("Look") { At = Depth(side), Children = [start, middle, end] };
        return new(name, Layer(side))
        {
            Components =
            [
                new Laser
                {
                    _myPhysicsData = new(side, Actor.ObjectType.Bullet, look.Transform, radius: 0),
                    _width = width,
                    _prepareWidthCurve = Curve.EaseInOut(0, 0.04f, prepareSeconds, 0.2f),
                    _burstWidthCurve = Throb,
                    _startPoint = start.Transform,
                    _line = middle.Transform,
                    _endPoint = end.Transform,
                    _spriteRenderer = [.. all.Select(band => band.Renderer)],
                    _spriteOneShootOneKillColor = [.. all.Select(band => band.Deadly)],
                },
            ],
            Children = [look],
        };
    }

    private sealed class Band(string sprite, Color usual, Color deadly)
    {
        /// <summary>
        /// Made once for a Band, not at each read: the scene and Laser's list must hold the same
        /// renderer.
        /// </summary>
        public SpriteRenderer Renderer { get; } = new() { Sprite = GameResources.Require<Sprite>($"Effects/{sprite}"), Color = usual };

        public Color Deadly => deadly;

        /// <summary>The same running to a point.</summary>
        public Band Tip() => new($"{sprite}-tip", usual, deadly);
    }
}
