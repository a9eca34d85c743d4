/*
 * Builds three enemies around MiddleSummoner: two creatures through the shared Creature method,
 * and a carrier with a method of its own. Both paths make the muzzles, join them into a launcher,
 * set its timing, and then hand launcher and looks to an EnemyHull whose Make takes the summoner.
 * The looks are callbacks that run later: a wind-up drives the lights, and the creature's state
 * drives its swimming. The egg animation runs apart from these, started by SummonTrigger.
 */
using System;
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>Those who bring the small ones: Creatures lay them in a fan astern, Flenarret launch them in pairs.</summary>
internal static class Summoners
{
    [Template("Enemies/Cre_Summoner")]
    private static SceneObject Brooder() => Creature("Cre_Summoner", "cre_summoner", haste: 2.5f);

    [Template("Enemies/Cre_Summoner_Dash")]
    private static SceneObject Dasher() => Creature("Cre_Summoner_Dash", "cre_summoner_dash", haste: 2.1f);

    [Template("Enemies/Fle_Summoner")]
    private static SceneObject Carrier()
    {
        var figure = EnemyFigure.Flenarret("fle_summoner");
        // Made into an array because the launcher and the hull's children must hold the same
        // objects; a lazy sequence would build new muzzles at each reading.
        SceneObject[] muzzles = [.. figure.Shape.Marks("muzzle").Select(at => Muzzles.At(at))];
        // Chevron also attaches its light to the figure, so it has to run once for each mark. The
        // order of the marks is the order in which the light runs.
        SpriteRenderer[] chevrons = [.. figure.Shape.Marks("chevron").Select(Chevron)];
        var launcher = Muzzles.InTurn(muzzles);
        (launcher.PrepareTime, launcher.BurstInterval) = (0.9f, 0.25f);

        return new EnemyHull("Fle_Summoner", figure)
        {
            Radius = 62,
            ShieldRadius = 100,
            Components = [launcher, new WindUpLook(Show)],
            Children = muzzles,
        }.Make(new MiddleSummoner
        {
            _summonType = MiddleSummoner.SummonType.Flenarret,
            _size = EnemySize.Middle,
            _trackingAccelerationRate = 2.3f,
        });

        // Returns only the renderer, which Show colours later; the object itself goes to the
        // figure. It starts clear, so nothing is seen before a wind-up.
        SpriteRenderer Chevron(Vector3 at)
        {
            var light = Lights.Of("Effects/chevron", Color.Clear);
            figure.Wear(new SceneObject("Chevron") { At = at - new Vector3(0, 0, 18), Scaled = new(0.38f), Components = [light] });
            return light;
        }

        // A light runs forward over the chevrons, three times.
        void Show(WindUp windUp)
        {
            figure.Lights.Flare = 0.3f * windUp.Progress;
            for (var i = 0; i < chevrons.Length; i++)
            {
                // Each chevron lags the one before by 1 / count of a pass, flashes at full and
                // fades until the next pass. With three chevrons at half progress the ages are
                // 1.5, 1.17 and 0.83, so the alphas are 0.5, 0.83 and 0.17. Below zero a chevron
                // has not had its turn and stays dark. Without the cast, the integer division
                // would give 0 and light them together.
                var age = 3 * windUp.Progress - (float)i / chevrons.Length;
                chevrons[i].Color = Color.Lerp(Palette.Flenarret, Color.White, 0.7f).WithAlpha(age > 0 ? 1 - age % 1 : 0);
            }
        }
    }

    /// <param name="id">That of its template.</param>
    /// <param name="model">Its looks.</param>
    /// <param name="haste">The throttle with which it follows its target; at a hover it is slow.</param>
    private static SceneObject Creature(string id, string model, float haste)
    {
        // The figure and the escape look below share this object: changing its Haste there alters
        // the stroke of the figure.
        var swimming = new Swimming { _beatSeconds = 1.4f };
        var figure = EnemyFigure.Creature(model, swimming, "eggs_left", "eggs_right");
        var kind = new MiddleSummoner
        {
            _summonType = MiddleSummoner.SummonType.Creature,
            _size = EnemySize.Middle,
            _trackingAccelerationRate = haste,
        };
        var muzzle = Muzzles.At(figure.Shape.Mark("muzzle"));
        // One muzzle gives three bursts 0.12 seconds apart, without a wind-up of the launcher's
        // own.
        var launcher = Muzzles.Together(muzzle);
        (launcher.PrepareTime, launcher.BurstCount, launcher.BurstInterval) = (0, 3, 0.12f);

        // Haste goes from 1 to 3 while the state is Escape, eased over 0.3 seconds; half way
        // through the fade it is 2.
        return new EnemyHull(id, figure)
        {
            Radius = 56,
            Components =
            [
                launcher,
                Laying(figure["eggs_left"].Transform, figure["eggs_right"].Transform),
                new WindUpLook(windUp => figure.Lights.Flare = 0.35f * windUp.Progress),
                new StateLook(() => kind.CurrentState == MiddleSummoner.State.Escape, fadeSeconds: 0.3f, dash => swimming.Haste = 1 + 2 * dash),
            ],
            Children = [muzzle],
        }.Make(kind);
    }

    /// <summary>The clutches swell and quiver, are spent, and grow again.</summary>
    private static Animator Laying(Transform left, Transform right)
    {
        const float Swelling = MiddleSummoner.LayingSeconds, Full = 1.45f;
        // Begins at Full, where Swell ends, and ends at 1, the size at rest, so the size does not
        // jump between states. Change either end together with its neighbour.
        var spent = new Curve(new(0, Full), new(0.35f, 0.7f), new(2.5f, 1));
        // The quiver is a sine of time squared, so it starts from nothing and quickens: after one
        // second it runs at 90 radians a second, about 14 shakes.
        return new(
            new AnimationState("Rest", 0, _ => Swell(1)),
            new AnimationState("Swell", Swelling, time => Swell(Maths.Lerp(1, Full, time / Swelling) + 0.04f * MathF.Sin(time * time * 45)))
            {
                Next = "Lay",
            },
            new AnimationState("Lay", spent.Duration, time => Swell(spent.Evaluate(time))) { Next = "Rest" })
        {
            // The trigger is heard in any state, so one that comes while the clutches regrow cuts
            // that short and starts the swelling from 1.
            FromAnywhere = [new("SummonTrigger", "Swell")],
        };

        // Height takes 0.6 of the change in width: a size of 1.45 gives a height of 1.27, and 0.7
        // gives 0.82.
        void Swell(float size) => left.LocalScale = right.LocalScale = new(size, Maths.LerpUnclamped(1, size, 0.6f), 1);
    }
}
