/*
 * Fits a finished hull with particle emitters and hands them back, either directly or inside a
 * tree, so that the ship's components can drive them. Boosters change the hull they are given,
 * adding an emitter beside each flame and components to the flame itself. Side thrusters and
 * wounds leave the hull alone and return new objects for the caller to place. Puffs, smoke and
 * sparks start without emitting, and wait for whoever holds them to switch them on.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Looks;
using static Halvern.Battle.Actors.Battleship;

/// <summary>What a battleship blows out: exhaust, the puffs that turn it, and smoke when it is nearly done for.</summary>
internal static class Engines
{
    private static readonly Color Ember = Color.Hex("#FF5A12");

    /// <summary>Gives each flame of a hull an emitter, which leaves a wake and tells the flame how hard to burn.</summary>
    public static List<ParticleSystem> Boosters(SceneObject hull) =>
        [.. hull.FindAll<Flame>().Zip(hull.Require<ModelRenderer>().Model!.Nozzles, (flame, nozzle) => Booster(hull, flame, nozzle))];

    /// <summary>A pair that turns the ship: one on its own side of the bow, one on the other side of the stern.</summary>
    public static SceneObject SideThrusters(Vector2[] outline, SideThrusterType side) => new($"{side} thrusters")
    {
        Children = [SideThruster(Flank(outline, along: 0.8f), (int)side), SideThruster(Flank(outline, along: 0.15f), -(int)side)],
    };

    /// <summary>Two embers on the deck, with sparks and a trail of smoke.</summary>
    public static SceneObject Wounds(Model hull)
    {
        // Smaller Z is nearer to the viewer, so this lies 10 above the highest point of the hull.
        // The smoke then goes one unit below the large ember and the sparks one above it.
        var deck = hull.Bounds.Min.Z - 10;
        Vector3 large = new(-5, -22, deck), small = new(8, 20, deck);
        SceneObject[] embers = [Lights.Veil(width: 56, Ember, large), Lights.Veil(width: 36, Ember, small)];
        ParticleSystem smoke = Smoke(), sparks = Sparks();
        return new("Wounds")
        {
            Components = [new HullWounds { _embers = [.. embers.Select(glow => glow.Require<SpriteRenderer>())], _emitters = [smoke, sparks] }],
            Children =
            [
                new("Smoke") { At = large + Vector3.UnitZ, Components = [smoke] },
                new("Sparks") { At = large - Vector3.UnitZ, Turned = new(0, 0, 180), Components = [sparks] },
                .. embers,
            ],
        };
    }

    /// <summary>
    /// Flames and nozzles arrive here paired by their order, and pairing ends with the shorter
    /// list, so a flame without a nozzle gets no booster.
    /// </summary>
    private static ParticleSystem Booster(SceneObject hull, Flame flame, Nozzle nozzle)
    {
        // At 30 pieces a second that live 0.8 seconds, about 24 overlap, which is why each can be
        // so faint. They stay where they were blown out, and so draw the wake.
        var booster = new ParticleSystem
        {
            Sprite = GameResources.Require<Sprite>("Effects/glow"),
            Color = Color.Hex("#4FB4F0").WithAlpha(0.14f),
            ColorOverLife = Fades.Even,
            SizeOverLife = Curve.Linear(0, 1, 1, 0.5f),
            Rate = 30,
            StartLifetime = 0.8f,
            StartSize = nozzle.Width * 3,
            StartSpeed = 70,
            Stretch = 0.7f,
            StaysBehind = true,
        };
        // The offset is counted in the hull's own space: 24 towards the stern and 12 below the
        // nozzle. Half a turn makes the emitter blow astern instead of ahead.
        new SceneObject("Booster") { At = nozzle.Position + new Vector3(0, -24, 12), Turned = new(0, 0, 180), Components = [booster] }
            .SetParent(hull, keepWorld: false);
        flame.SceneObject.Add(new Thrust());
        // The side runs from -1 at the left to 1 at the right and is full from 25 units off the
        // middle: a nozzle at X = 10 gives 0.4, one at X = 40 gives 1.
        flame.SceneObject.Add(new BoosterThrust { _booster = booster, _side = Maths.Clamp(nozzle.Position.X / 25, -1, 1) });
        return booster;
    }

    /// <summary>A point on the right side, from the stern (0) to the nose (1).</summary>
    private static Vector2 Flank(Vector2[] outline, float along) => outline[Maths.Round(along * (outline.Length / 2 - 1))];

    /// <summary>
    /// The side is a sign, 1 or -1, taken from the number behind the enum value. It mirrors the
    /// point, which is always given for the right flank, and turns the jet outwards: with 1, a
    /// flank at X = 20 stays there and blows to the right; with -1, it moves to X = -20 and blows
    /// to the left.
    /// </summary>
    private static SceneObject SideThruster(Vector2 flank, int side)
    {
        // Short-lived and quickly braked, so a puff stays close to the hull and ends soon after
        // the emitter is switched off.
        var puffs = new ParticleSystem
        {
            Sprite = GameResources.Require<Sprite>("Effects/glow"),
            Color = Color.Hex("#BFEFFF").WithAlpha(0.8f),
            ColorOverLife = Fades.Even,
            SizeOverLife = Curve.Linear(0, 0.45f, 1, 1.2f),
            Emits = false,
            Rate = 60,
            StartLifetime = 0.22f,
            LifetimeSpread = 0.3f,
            StartSize = 19,
            StartSpeed = 190,
            SpeedSpread = 0.2f,
            Drag = 4,
            Cone = 14,
        };
        return new("Side thruster") { At = new(flank.X * side, flank.Y, 0), Turned = new(0, 0, -90 * side), Components = [puffs] };
    }

    /// <summary>
    /// Drawn with the covering material, since dark soot that only added its light would brighten
    /// what lies below. Some 12 clouds hang in the trail at once: 8 a second for 1.5 seconds.
    /// </summary>
    private static ParticleSystem Smoke() => new()
    {
        Sprite = GameResources.Require<Sprite>("Effects/soot"),
        Material = Material.Default,
        Color = Color.Hex("#56657A").WithAlpha(0.9f),
        ColorOverLife = Fades.Even,
        SizeOverLife = Curve.Linear(0, 0.2f, 1, 1),
        Emits = false,
        Rate = 8,
        StartLifetime = 1.5f,
        StartSize = 70,
        SizeSpread = 0.2f,
        StartSpeed = 14,
        Cone = 360,
        IsTurnedAnyhow = true,
        Spin = 50,
        StaysBehind = true,
    };

    /// <summary>
    /// The wide cone is centred on the stern, because the object that carries the sparks is turned
    /// by half a turn.
    /// </summary>
    private static ParticleSystem Sparks() => new()
    {
        Sprite = GameResources.Require<Sprite>("Effects/streak"),
        Color = Color.Hex("#FFB27A"),
        ColorOverLife = Fades.Even,
        Emits = false,
        Rate = 12,
        StartLifetime = 0.4f,
        StartSize = 6,
        StartSpeed = 110,
        SpeedSpread = 0.5f,
        Cone = 130,
        Stretch = 0.03f,
    };
}
