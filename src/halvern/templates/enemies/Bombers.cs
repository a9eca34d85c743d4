/*
 * Builds the five ramming enemies. Each template makes a figure and a SuicideBomber with its
 * timings, and hands both to Bomber, which adds the sensor, the detonator, the egg and the warning
 * ring. During a wind-up, WindUpLook calls Warn, which draws the ring and then runs the template's
 * own callback; the callbacks reach lights, plates and sparks through captured locals. The first
 * bomber passes no callback and lights itself by its state instead.
 */
using System;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Actors.Projectiles.TorpedoDetonators;
using Halvern.Battle.Looks;
using static Halvern.Battle.Actors.Enemies.SuicideBomber;

/// <summary>
/// The five that ram. Each gives a warning, and all but the first show how far their blast will reach. A ship needs two
/// seconds to turn out of a blast, so they light their fuses far off and come to rest where it is heading.
/// </summary>
internal static class Bombers
{
    /// <summary>Bursts on touch; its warning is that it spins and brightens from the boost on.</summary>
    [Template("Enemies/Cre_Bomber_A")]
    private static SceneObject Jelly()
    {
        var figure = EnemyFigure.Creature("cre_bomber", new() { _beatSeconds = 0.5f, _tendrils = 0.2f });
        var kind = new SuicideBomber { _suicideType = SuicideType.TypeA };
        // Stands in for the wind-up callback that this one lacks. The share rises to 1 within 0.8
        // seconds of entering either state; at half, Flare is 0.325 and Heat 0.15.
        figure.Looks.Add(new StateLook(() => kind.CurrentState is State.Boost or State.DelayExplode, fadeSeconds: 0.8f, share =>
            (figure.Lights.Flare, figure.Lights.Heat) = (0.65f * share, 0.3f * share)));
        // With null for show no WindUpLook is added, so Warn never runs and the ring is never told
        // to show a reach. The sensor of 40 is also far smaller than the 400 or 440 of the others.
        return Bomber("Cre_Bomber_A", figure, kind, radius: 20, sensor: 40, show: null);
    }

    /// <summary>
    /// The scale curve runs in seconds and its last key, 2.1, matches _waitingDuration; change them
    /// together. It swells in three pulses, to 1.7, 2.05 and 2.3, with a small dip after each.
    /// </summary>
    [Template("Enemies/Cre_Bomber_B")]
    private static SceneObject Darter()
    {
        // Kept in a local because the callback speeds up its beat: Haste goes from 1 through 2 at
        // half progress to 3.
        var swimming = new Swimming { _beatSeconds = 0.5f };
        var figure = EnemyFigure.Creature("cre_bomber_b", swimming);
        figure.AddBooster(figure.Shape.Nozzles[0], hasFlame: false);
        var kind = new SuicideBomber
        {
            _suicideType = SuicideType.TypeB,
            _rotateOnBoosting = false,
            _waitingDuration = 2.1f,
            _waitingAccelationRate = -3.1f,
            _runawayDuration = 0.4f,
            _runawayAccelationRate = 5.2f,
            _scaleCurve = new(
                new(0, 1, 0, 1.3f), new(0.65f, 1.7f), new(1, 1.55f), new(1.35f, 2.05f),
                new(1.65f, 1.9f), new(1.95f, 2.3f), new(2.1f, 2.1f)),
        };
        return Bomber("Cre_Bomber_B", figure, kind, radius: 22, sensor: 440, windUp =>
        {
            figure.Lights.Flare = Telegraphs.Blink(windUp);
            // Follows the state and not the progress, so it has to be set back to 0 outside the
            // dash.
            figure.Lights.Heat = kind.CurrentState == State.Runaway ? 0.8f : 0;
            swimming.Haste = 1 + 2 * windUp.Progress;
        });
    }

    [Template("Enemies/Cre_Bomber_C")]
    private static SceneObject Shellback()
    {
        var figure = EnemyFigure.Creature("cre_bomber_c", new() { _beatSeconds = 0.5f, _lobes = 0.1f }, "plates_left", "plates_right");
        var (left, right) = (figure["plates_left"].Transform, figure["plates_right"].Transform);
        var seam = new SceneObject("Seam") { At = new(0, 2, -16), Components = [Lights.Of("Effects/spark", Color.White)] };
        var sparks = Telegraphs.Gathering(Palette.Creature, core: 0, from: 62, new(0, 0, -18));
        figure.Wear(seam, sparks.SceneObject);

        return Bomber("Cre_Bomber_C", figure, Hardening(EnemyType.Creature, throttle: -1.7f), radius: 24, sensor: 440, windUp =>
        {
            // Two steps, one after the other: the plates are shut at 0.15 of the progress, and the
            // glow starts at 0.3 and is full at 1. At 0.65 the plates have long closed and the
            // glow is at half. The plates move 4 towards each other.
            var (shut, glow) = (Telegraphs.Between(0, 0.15f, windUp.Progress), Telegraphs.Between(0.3f, 1, windUp.Progress));
            (left.LocalPosition, right.LocalPosition) = (new(4 * shut, 0, -3 * shut), new(-4 * shut, 0, -3 * shut));
            (figure.Lights.Flare, figure.Lights.Heat) = (glow, glow);
            seam.Transform.LocalScale = new(0.12f * glow, 0.9f, 1);
            sparks.Show(glow);
        });
    }

    [Template("Enemies/Cre_Bomber_D")]
    private static SceneObject Star()
    {
        // Shared by the Bristle state, the fuse and the last key of the scale curve, so that all
        // three end together.
        const float Delay = 2.2f;
        var figure = EnemyFigure.Creature("cre_bomber_d", new() { _beatSeconds = 0.5f, _lobes = 0.08f, _tendrils = 0.06f });
        var star = figure["body"].Transform;
        // At 150 degrees a second for 2.4 seconds the whirl makes exactly one turn, so the loop
        // closes without a jump. A new speed or length must keep the product at 360. Bristle sets
        // no angle.
        var animator = new Animator(
            new AnimationState("Whirl", 2.4f, time => star.LocalAngles = new(0, 0, -150 * time))
            {
                Loops = true,
                Transitions = [new("ExplosionTrigger", "Bristle")],
            },
            new AnimationState("Bristle", Delay));
        var kind = new SuicideBomber
        {
            _suicideType = SuicideType.TypeD,
            _rotateOnBoosting = false,
            _animator = animator,
            _typeDExplodeDelay = Delay,
            _decelerationRate = 2,
            _scaleCurve = new(new(0, 1, 0, 0.4f), new(Delay, 2.5f, 1)),
        };
        // While it is stunned, the animator is slowed to a stop within 0.1 seconds and later runs
        // on from where it stood.
        figure.Looks.AddRange([animator, new StateLook(() => kind.IsStunned, fadeSeconds: 0.1f, frozen => animator.Speed = 1 - frozen)]);
        return Bomber("Cre_Bomber_D", figure, kind, radius: 26, sensor: 400, windUp => figure.Lights.Flare = Telegraphs.Blink(windUp));
    }

    [Template("Enemies/Fle_Bomber")]
    private static SceneObject Caltrop()
    {
        var figure = EnemyFigure.Flenarret("fle_bomber");
        var sparks = Telegraphs.Gathering(Palette.Flenarret, core: 9, from: 56, new(0, 0, -18));
        figure.Wear(sparks.SceneObject);
        return Bomber("Fle_Bomber", figure, Hardening(EnemyType.Flenarret, throttle: -1.9f), radius: 22, sensor: 440, windUp =>
        {
            (figure.Lights.Flare, figure.Lights.Heat) = (Telegraphs.Blink(windUp), windUp.Progress);
            sparks.Show(windUp.Progress);
        });
    }

    /// <summary>
    /// Makes a new bomber with each call, as each hull needs its own. Only the side and the
    /// throttle differ between the two users.
    /// </summary>
    private static SuicideBomber Hardening(EnemyType faction, float throttle) => new()
    {
        _enemyType = faction,
        _suicideType = SuicideType.TypeC,
        _rotateOnBoosting = false,
        _typeCExplodeDelay = 2.1f,
        _typeCExplodeTrackingAccelerationRate = throttle,
        _improvedOpticalDefence = 3000,
        _improvedPhysicalDefense = 3000,
    };

    private static SceneObject Bomber(string id, EnemyFigure figure, SuicideBomber kind, float radius, float sensor, Action<WindUp>? show)
    {
        var ring = Telegraphs.Ring(figure.Color);
        // One detonator serves both the bomber and the sensor child below, so it must be set
        // before the children are built from it.
        kind._detonator = new ProximitySensorDetonator();
        return new EnemyHull(id, figure)
        {
            Radius = radius,
            Components = show is null ? [] : [new WindUpLook(Warn) { _sound = "Bomber_Fuse" }],
            Children =
            [
                new("Sensor", BattleLayers.EnemyTracker) { Components = [new Circle(sensor), kind._detonator] },
                kind._enemyType == EnemyType.Creature ? Eggs.Shell(figure) : Eggs.Folded(figure),
                ring.SceneObject,
            ],
        }.Make(kind);

        void Warn(WindUp windUp)
        {
            // The ring fades in over the first 0.1 of the elapsed time, up to 0.8, and does not
            // pop up; at 0.05 it is at 0.4. Warn is handed out only if show was given, so show is
            // not null here.
            ring.Show(windUp.Reach, windUp.Progress, opacity: 0.8f * Telegraphs.Between(0, 0.1f, windUp.Elapsed));
            show(windUp);
        }
    }
}
