/*
 * Builds one boss with five phases, together with the prism and the flashes used when it
 * teleports. The figure, the prism, the FlenarretLarge and the two emitters come first, because
 * the hull's components hold references to them. Two steps have to wait until Make has returned
 * the finished object: fetching its SkillSystem for the flare look, and moving the shield's arc
 * onto the figure.
 */
using System.Linq;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>The Prism Tyrant, and the prism in which it changes.</summary>
internal static class Tyrant
{
    private static readonly Color Pale = Color.Hex("#F3E2FF");

    // Cannons, torpedo tubes, needles, and two broadsides: the left one of each pair, then the right one.
    private static readonly float[] BaseHeadings = [0, 0, 125, -125, 0, 0, 90, -90, 90, -90];

    [Template("Enemies/Fle_PrismTyrant")]
    private static SceneObject PrismTyrant()
    {
        var figure = EnemyFigure.Flenarret("fle_boss", "slits_2", "slits_3", "slits_4", "slits_5");
        // One object with three holders: the enemy has it as its shield effect, Teleporting moves
        // it, and the hull has it as a child. It starts inactive, so it is unseen until one of
        // them shows it.
        var prism = new SceneObject("Prism")
        {
            Active = false,
            At = new(0, 0, Depths.Enemies),
            Components = [new SpriteRenderer { Sprite = GameResources.Require<Sprite>("Effects/prism-shell") }],
        };
        // The arrays go by phase: four durability rates, 0.2 apart, part five phases, and the
        // arrays of five have one entry for each. Another phase needs a longer array in every case
        // and a further entry in the PhaseLook below.
        var kind = new FlenarretLarge
        {
            _isBoss = true,
            _size = EnemySize.Large,
            _dropRadius_Max = 220,
            _shieldEffect = prism,
            _phaseChageDurabilityRate = [0.8f, 0.6f, 0.4f, 0.2f],
            _startShieldAmountRate = [0.1f, 0.1f, 0.1f, 0.1f],
            _minTopedoRange = [300, 300, 300, 300, 300],
            _attackAngularAccelerationRate = [1, 1, 1, 1, 1],

            // Swift on its way back from where it has folded to, slow and near in its fight: it should be seen.
            _trackingBeginDistance = 530,
            _attackMoveAccelerationRate = [0.35f, 0.35f, 0.35f, 0.35f, 0.35f],
        };
        var (closing, slit) = (Closing(), Slit());

        // Declared before the hull because the flare look captures it, though it can only be found
        // afterwards. The callback reads the variable and not a copy, so it sees the later value;
        // it must not run before that is set.
        SkillSystem skills = null!;
        // Zip pairs turret bases and headings by position and stops at the shorter list. The order
        // of the marks in the shape thus decides which weapon faces where, and an eleventh base
        // would be dropped without an error.
        var tyrant = new EnemyHull("Fle_PrismTyrant", figure)
        {
            Radius = 212,
            ShieldRadius = 280,
            Bases = [.. figure.Shape.TurretBases.Zip(BaseHeadings, EnemyHull.Base)],
            Components =
            [
                new PhaseLook(
                    () => kind.CurrentPhase,
                    "Fle_Pulse",
                    new("Fle_Phase_2", PulseSeconds: 2, figure["slits_2"]),
                    new("Fle_Phase_3", PulseSeconds: 1, figure["slits_3"]),
                    new("Fle_Phase_4", PulseSeconds: 2 / 3f, figure["slits_4"]),
                    new("Fle_Phase_5", PulseSeconds: 0.5f, figure["slits_5"])),
                new Teleporting { _hull = figure.Root.Transform, _lights = figure.Lights, _prism = prism.Transform, _closing = closing, _slit = slit },
                new StateLook(() => skills.PlasmaFlare is not null, fadeSeconds: 1, flaring => figure.Lights.Flare = 0.6f * flaring),
            ],
            Children = [prism, new("Flashes") { At = new(0, 0, Depths.Explosions), Children = [closing.SceneObject, slit.SceneObject] }],
        }.Make(kind);
        // Fetched from the finished object, since the component is not among those listed above.
        skills = tyrant.Require<SkillSystem>();

        // The shield's arc folds with the hull.
        figure.Wear(tyrant.FindBelow<ShieldArc>()!.SceneObject);
        return tyrant;
    }

    /// <summary>
    /// The shell starts at 1.5 times its radius, about 548, and closes to 365. The glow lasts 0.05
    /// seconds less, so the shell is the last to be seen.
    /// </summary>
    private static ParticleSystem Closing() => Telegraphs.Emitter(
        "Closing",
        new Figure { Sprite = "prism-shell", Radius = 365, From = 1.5f, Seconds = 0.4f },
        new Glow { Radius = 480, Color = Pale, Seconds = 0.35f });

    /// <summary>What is left where it was.</summary>
    private static ParticleSystem Slit()
    {
        // The delay of half a fold starts the shards a quarter of the way through the slit, which
        // lasts two folds. Both sets are copies of this one and differ only in colour, which makes
        // 18 shards. StaysBehind is set on shards and slit alike: the emitter is a child of the
        // hull, and they would otherwise travel with it.
        var shards = new Shards { Reach = 300, Within = 120, Size = 26, Count = 9, Seconds = 0.9f, Delay = Teleporting.FoldSeconds / 2, StaysBehind = true };
        return Telegraphs.Emitter(
            "Slit",
            new Figure { Sprite = "slit", Radius = 480, Seconds = 2 * Teleporting.FoldSeconds, Fade = Fades.InAndOut, StaysBehind = true },
            shards with { Color = Palette.Flenarret },
            shards with { Color = Pale });
    }
}
