using System;
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Actors.Turrets;
using Halvern.Battle.Looks;

/// <summary>What announces a blow: light that gathers, and the dashed edge of its reach.</summary>
internal static class Telegraphs
{
    /// <param name="color">That of the faction.</param>
    /// <param name="core">The radius of the light at the end.</param>
    /// <param name="from">How far out the sparks begin.</param>
    /// <param name="at">Its place.</param>
    public static Gathering Gathering(Color color, float core, float from, Vector3 at = default)
    {
        var sparks = new InwardSparks { Radius = from, Size = 6 + from / 16, Rate = 1, Color = Color.Lerp(color, Color.White, 0.35f) }
            .Make(layer: 0, isLooping: true);
        var light = new SceneObject("Core")
        {
            Active = false,
            Children =
            [
                Lights.Glow(width: 6 * core, color.WithAlpha(0.75f)),
                new("Heart") { At = -Vector3.UnitZ, Scaled = new(3.4f * core / 64), Components = [Lights.Of("Effects/spark", Color.White)] },
            ],
        };
        var gathering = new Gathering { _sparks = sparks.Require<ParticleSystem>(), _core = light, _fullRate = from * 0.7f };
        (gathering._sparks.PlaysAtOnce, gathering._sparks.Rate) = (true, 0);
        _ = new SceneObject("Gathering") { At = at, Components = [gathering], Children = [sparks, light] };
        return gathering;
    }

    /// <summary>A ring under all hulls.</summary>
    public static WarningRing Ring(Color color)
    {
        var ring = new WarningRing { Color = color };
        _ = new SceneObject("Warning") { At = new(0, 0, Depths.Poison), Components = [ring] };
        return ring;
    }

    /// <summary>Parts that an enemy wears, and plays and stops as one.</summary>
    public static ParticleSystem Emitter(string name, params EffectPart[] parts)
    {
        var emitter = new ParticleSystem { PlaysAtOnce = false };
        _ = new SceneObject(name) { Components = [emitter], Children = [.. parts.Select((part, place) => part.Make(place, isLooping: true))] };
        return emitter;
    }

    /// <summary>From 0 to 1 and back, four times a second as a wind-up begins and twelve times as it ends.</summary>
    public static float Blink(WindUp windUp) => 0.5f - 0.5f * MathF.Cos(MathF.Tau * windUp.Elapsed * (4 + 4 * windUp.Progress));

    /// <summary>The part of a course that lies between two shares of it, from 0 to 1.</summary>
    public static float Between(float from, float to, float share) => Maths.Clamp01((share - from) / (to - from));

    /// <summary>From 0 to 1, fast at first; it stays there beyond a share of 1.</summary>
    public static float Snap(float share) => 1 - MathF.Pow(1 - Maths.Clamp01(share), 3);

    [Template("Effects/Prepare_Cre_Beam")]
    private static SceneObject Beam()
    {
        var light = Gathering(Palette.Creature, core: 17, from: 110);
        var lane = new WarningLane { Color = Palette.Creature };
        return new("Prepare_Cre_Beam")
        {
            Components = [new ChargeEffect(Show)],
            Children = [light.SceneObject, new("Lane") { At = new(0, 0, Depths.Poison - Depths.Explosions), Components = [lane] }],
        };

        // It may be fired from outside the view, so the lane comes early.
        void Show(WindUp windUp)
        {
            light.Show(windUp.Progress);
            lane.Show(windUp.Reach, Between(0.4f, 1, windUp.Progress), opacity: Between(0.25f, 0.55f, windUp.Progress));
        }
    }

    [Template("Effects/Prepare_Cre_EnergyBall")]
    private static SceneObject EnergyBall()
    {
        var light = Gathering(Palette.Creature, core: 22, from: 130);
        var ball = new SceneObject("Ball")
        {
            At = new(0, 8, -2),
            Components = [new SpriteRenderer { Sprite = GameResources.Require<Sprite>("Effects/orb-large") }],
        };
        return new("Prepare_Cre_EnergyBall") { Components = [new ChargeEffect(Show)], Children = [light.SceneObject, ball] };

        void Show(WindUp windUp)
        {
            light.Show(windUp.Progress);
            ball.Transform.LocalScale = new(windUp.Progress * (1 + 0.12f * Blink(windUp)));
        }
    }

    [Template("Effects/Prepare_Cre_CircularSpread")]
    private static SceneObject CircularSpread()
    {
        var light = Gathering(Palette.Creature, core: 20, from: 230);
        var rays = new SpreadRays { Color = Palette.Creature };
        ChargeEffect charge = null!;
        charge = new(Show);
        return new("Prepare_Cre_CircularSpread") { Components = [charge, rays], Children = [light.SceneObject] };

        void Show(WindUp windUp)
        {
            light.Show(windUp.Progress);
            rays.Show(charge.Binder?.SceneObject.Find<OwnerShootTurret>(), windUp.Progress, blink: Blink(windUp));
        }
    }
}
