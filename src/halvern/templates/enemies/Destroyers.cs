using System;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>The middle-sized enemies that fight with turrets.</summary>
internal static class Destroyers
{
    [Template("Enemies/Cre_Destroyer")]
    private static SceneObject Creature()
    {
        var swimming = new Swimming { _beatSeconds = 1.4f };
        var figure = EnemyFigure.Creature("cre_destroyer", swimming, "claw_left", "claw_right", "cracks");
        var kind = new CreatureMiddleDestoryer
        {
            _size = EnemySize.Middle,
            _rollingAngle = 12,

            // It doesn't follow with its beam, so that a ship can leave the lane.
            _attackAngularAccelerationRate = 0,

            // In both phases it catches every battleship, and fights from where its target is in view.
            _phase2AccelerationRate = 1,
            _phase2TrackingBeginRange = 800,
        };
        var cracks = figure["cracks"];

        return new EnemyHull("Cre_Destroyer", figure)
        {
            Radius = 64,
            Components =
            [
                Poses(figure, kind._attackReadyTime),
                new WindUpLook(Charge) { _sound = "Cre_Destroyer_Charge" },
                new StateLook(() => kind.CurrentState == CreatureMiddleDestoryer.State.ChangePhase, fadeSeconds: 0.5f, Crack),
            ],
        }.Make(kind);

        // The light runs from tail to eye faster and faster.
        void Charge(WindUp windUp)
        {
            figure.Lights.Flare = 0.5f * windUp.Progress;
            swimming.Haste = kind.CurrentState == CreatureMiddleDestoryer.State.Escape ? 3 : 1 + 2.5f * windUp.Progress;
        }

        void Crack(float changing)
        {
            figure.Lights.Heat = 0.6f * changing;
            cracks.Active = kind.CurrentPhase > 1;
        }
    }

    [Template("Enemies/Fle_Destroyer")]
    private static SceneObject Gunship() =>
        Flenarret("Fle_Destroyer", "fle_destroyer", radius: 58, shieldRadius: 106, isStrafing: false);

    [Template("Enemies/Fle_Destroyer_Strafe")]
    private static SceneObject Strafer() =>
        Flenarret("Fle_Destroyer_Strafe", "fle_destroyer_strafe", radius: 74, shieldRadius: 110, isStrafing: true);

    private static SceneObject Flenarret(string id, string model, float radius, float shieldRadius, bool isStrafing) =>
        new EnemyHull(id, EnemyFigure.Flenarret(model)) { Radius = radius, ShieldRadius = shieldRadius }.Make(new FlenarretMiddleDestroyer
        {
            _size = EnemySize.Middle,
            _isExtra = isStrafing,

            // Its cruising speed catches every battleship, so it brakes hard to hold its range. A strafer can't cruise as
            // fast: its sweeps double the speed.
            _firingAccelerationRate = -1,
            _breakAwayAccelerationRate = isStrafing ? 1.5f : 1,

            _shieldGenerateDelay = 5,
            _shieldGenerateAmountRate = 0.25f,
        });

    /// <summary>The claws close around the charge, are flung open by the shot as the body recoils, and come back.</summary>
    private static Animator Poses(EnemyFigure figure, float chargeSeconds)
    {
        const float Closed = 9, Open = -15, Recoil = 12;
        var (left, right) = (figure["claw_left"].Transform, figure["claw_right"].Transform);
        return new(
            new AnimationState("Rest", 0, _ => Pose(claws: 0, back: 0)),
            new AnimationState("Charge", chargeSeconds, time => Pose(Closed * time / chargeSeconds + 0.4f * time * MathF.Sin(time * 50), back: 0))
            {
                Transitions = [new("IsShoot", "Shoot"), new("StunTrigger", "Rest")],
            },
            new AnimationState("Shoot", 0.3f, time => Pose(Maths.Lerp(Closed, Open, Snap(time)), Recoil * Snap(time)))
            {
                Transitions = [new("IsShoot", "Recover", Value: false)],
            },
            new AnimationState("Recover", 0.6f, time => Pose(Open * (1 - Snap(time / 2)), Recoil * (1 - Snap(time / 2)))) { Next = "Rest" })
        {
            FromAnywhere = [new("AttackReadyTrigger", "Charge")],
        };

        static float Snap(float time) => Telegraphs.Snap(time / 0.3f);

        void Pose(float claws, float back)
        {
            (left.LocalAngles, right.LocalAngles) = (new(0, 0, -claws), new(0, 0, claws));
            figure.Root.Transform.LocalPosition = new(0, -back, 0);
        }
    }
}
