/*
 * Builds four large boss enemies through one shared method. Each template method passes its id,
 * model, radius, variant and extra flag to Matriarch, which makes the CreatureLarge, its body, two
 * poison effects and the hull, and joins them with Make. The CreatureLarge is the shared state:
 * the looks read its phase, its changing state and its poison radius through callbacks that run
 * long after building. The poison effects must be stored in it before the object that carries them
 * is built.
 */
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;
using Variant = Battle.Actors.Enemies.CreatureLarge.Type;

/// <summary>The four Matriarchs. Those with eggs pull, those without slow.</summary>
internal static class Matriarchs
{
    /// <summary>The poison's parts are made at this radius, and scaled to that of the record.</summary>
    private const float DrawnReach = 480;

    /// <summary>How far before her middle her two beams cross: where her target is after the recoil.</summary>
    private const float BeamFocus = 640;

    [Template("Enemies/Cre_YoungMatriarch")]
    private static SceneObject Young() => Matriarch("Cre_YoungMatriarch", "cre_boss_young", radius: 110, Variant.TypeB, isExtra: false);

    /// <summary>
    /// Shares its variant with the young one and differs by the extra flag, the larger radius and
    /// the model.
    /// </summary>
    [Template("Enemies/Cre_GrownMatriarch")]
    private static SceneObject Grown() => Matriarch("Cre_GrownMatriarch", "cre_boss_grown", radius: 205, Variant.TypeB, isExtra: true);

    /// <summary>
    /// The model has no suffix here, so it can't be derived from the id as a rule.
    /// </summary>
    [Template("Enemies/Cre_ReefMatriarch")]
    private static SceneObject Reef() => Matriarch("Cre_ReefMatriarch", "cre_boss", radius: 210, Variant.TypeA, isExtra: false);

    [Template("Enemies/Cre_ElderMatriarch")]
    private static SceneObject Elder() => Matriarch("Cre_ElderMatriarch", "cre_boss_elder", radius: 240, Variant.TypeA, isExtra: true);

    private static SceneObject Matriarch(string id, string model, float radius, Variant variant, bool isExtra)
    {
        // Kept in a local rather than built inside Make, because the body and the callbacks below
        // need this very object.
        var kind = new CreatureLarge
        {
            _type = variant,
            _isExtraBoss = isExtra,
            _isBoss = true,
            _size = EnemySize.Large,
            _dropRadius_Max = 220,
            _rollingAngle = 10,
            // She follows faster than any battleship flies, and glides on for a while: so she stops early.
            _trackingAccelerationRate = 1.9f,
            _trackingBeginDistance = 660,
            // A jerk, then a glide.
            _avoidDragRateCurve = new(new(0, 0.7f, 0, 2), new(0.45f, 1.7f, 2, 2), new(0.8f, 2.4f)),
        };
        var body = new MatriarchBody(model, kind);
        var figure = body.Figure;
        (kind._poisonFieldGuide, kind._poisonFieldEffect) = (PoisonGuide(kind._phaseChangePrepareTime), PoisonField());
        // Takes its children from the two fields set just above; built any earlier, it would find
        // them empty. One parent for both effects lets a single scale fit them together.
        var poison = new SceneObject("Poison")
        {
            At = new(0, 0, Depths.Poison),
            Children = [kind._poisonFieldEffect.SceneObject, kind._poisonFieldGuide.SceneObject],
        };

        // Base turns each turret mark towards the point (0, 640): a mark at (64, 0) heads along
        // (-64, 640), one at x = 0 looks straight ahead. The phase looks have entries for phases 2
        // to 5 only, and their pulse shortens from 2 to 0.7 seconds.
        return new EnemyHull(id, figure)
        {
            Radius = radius,
            Bases = [.. figure.Shape.TurretBases.Select(Base)],
            LastBurstId = "Expl_Creature_Last",
            Components =
            [
                body.Poses(),
                new PhaseLook(
                    () => kind.CurrentPhase,
                    "Cre_Heartbeat",
                    new("Cre_Phase_2", PulseSeconds: 2, figure["seams"]),
                    new("Cre_Phase_3", PulseSeconds: 1.4f, figure["veins_left"], figure["veins_right"]),
                    new("Cre_Phase_4", PulseSeconds: 1, figure["talon_left"], figure["talon_right"]),
                    new("Cre_Phase_5", PulseSeconds: 0.7f, figure["tendrils"])),
                new StateLook(() => kind.IsChangingPhase, fadeSeconds: 1, FitPoison),
            ],
            Children = [poison],
        }.Make(kind);

        void FitPoison(float changing)
        {
            // The parts are drawn for a radius of 480, so a PoisonRadius of 720 gives a scale of
            // 1.5. At 0 the last scale is left as it is.
            if (changing > 0)
                poison.Transform.LocalScale = new(kind.PoisonRadius / DrawnReach);
        }
    }

    /// <summary>The beams leave her claws, to either side of her nose; all else stands on her spine.</summary>
    private static SceneObject Base(Vector3 at) => EnemyHull.Base(at, Maths.Heading(new Vector2(0, BeamFocus) - at.AsVector2()));

    /// <summary>
    /// The rings last the whole preparation. Sparks are emitted until 0.6 seconds before its end
    /// and live 0.6 seconds, so the last ones arrive as it ends: with 3 seconds, emission stops at
    /// 2.4. The time must therefore be longer than 0.6. It is read once, at building, so a later
    /// change to the enemy's prepare time does not reach this guide.
    /// </summary>
    private static ParticleSystem PoisonGuide(float seconds) => Telegraphs.Emitter(
        "Guide",
        new ReachRing { Radius = DrawnReach, Color = Palette.Creature, Seconds = 0.2f, Lasts = seconds },
        new FillingRing { Radius = DrawnReach, Color = Palette.Creature, Seconds = seconds },
        new InwardSparks { Radius = DrawnReach, Size = 16, Color = Palette.Creature, Rate = 40, Lasts = seconds - 0.6f, Seconds = 0.6f });

    /// <summary>
    /// Edge, shock and body share DrawnReach, so that one scale keeps them in step with the real
    /// radius. Puffs begin within 0.7 * 480 = 336, which leaves 144 for their drift and their size.
    /// A shock lasts 0.45 seconds and comes every 0.5, so one is gone before the next begins.
    /// </summary>
    private static ParticleSystem PoisonField() => Telegraphs.Emitter(
        "Field",
        new Figure { Sprite = "poison", Radius = DrawnReach, IsSolid = true, Stays = true, Spin = 360 / 8f, Seconds = 0.4f },
        new Puffs { Within = 0.7f * DrawnReach, Reach = 50, Size = 170, Color = Palette.Creature.WithAlpha(0.1f), Rate = 9, Seconds = 0.9f, Fade = Fades.InAndOut },
        new Figure { Sprite = "shock", Radius = DrawnReach, From = 0.2f, Color = Palette.Creature.WithAlpha(0.3f), Every = 0.5f, Seconds = 0.45f },
        new Ring { Radius = DrawnReach, From = 1, Width = 6, Color = Palette.Creature, Stays = true, Seconds = 0.2f });
}
