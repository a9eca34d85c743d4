using System;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>
/// A Matriarch's jointed figure and all that she tells with it. Her claws point before a beam, her wings flare before a
/// spread, her eye swells before a ball; she folds before her poison.
/// </summary>
internal sealed class MatriarchBody
{
    private static readonly Pose AtRest = new(Claws: 0, Wings: 0);
    private static readonly Pose Folded = new(Claws: 8, Wings: -48, Size: 0.9f, Haste: 0.2f);
    private static readonly Pose Flared = new(Claws: -16, Wings: 32, Flare: 0.45f, Haste: 0.4f);
    private static readonly Pose Staring = new(Claws: -24, Wings: -16, Eye: 1.7f, Flare: 0.25f);
    private static readonly Pose Dead = new(Claws: -14, Wings: -24, Eye: 0.8f, Light: 0.15f, Haste: 0, Size: 0.96f);

    private readonly CreatureLarge _kind;
    private readonly Swimming _swimming = new() { _beatSeconds = 2.6f };
    private readonly SceneObject _cracks;
    private Pose _from = AtRest;
    private Pose _now = AtRest;

    public MatriarchBody(string model, CreatureLarge kind)
    {
        _kind = kind;
        Figure = EnemyFigure.Creature(
            model, _swimming, "eye", "seams", "tendrils",
            "wing_left", "wing_right", "veins_left", "veins_right", "claw_left", "claw_right", "talon_left", "talon_right");
        foreach (var side in (string[])["_left", "_right"])
        {
            Figure["veins" + side].SetParent(Figure["wing" + side], keepWorld: true);
            Figure["talon" + side].SetParent(Figure["claw" + side], keepWorld: true);
            _swimming._renderers = [.. _swimming._renderers, .. Figure["wing" + side].FindAll<ModelRenderer>()];
        }

        // Not among her lights: they burn on as those go out.
        _cracks = new("Cracks") { Components = [new ModelRenderer { Model = Figure.Shape.Part("cracks") }] };
        Figure.Wear(_cracks);
    }

    public EnemyFigure Figure { get; }

    private bool IsSpread => _kind.CurrentWeapon == CreatureLarge.Weapon.CircularSpread;

    public Animator Poses()
    {
        Transition relax = new("BeamEnd", "Rest");
        var pointing = new Pose(PointingAngle(), Wings: -12, Flare: 0.5f, Haste: 3);
        return new(
            new AnimationState("Arrive", 0, _ => Show(AtRest)) { Next = "Rest" },
            State("Rest", 0.6f, _ => AtRest, new("IsPhaseChange", "Fold"), new("BeamFire", "Point"), new("AttackReadyTrigger", "Ready")),
            State("Point", 0.3f, time => Point(pointing, time), relax),
            State("Ready", 0.6f * CreatureLarge.VolleyPrepareSeconds, _ => Crouch(), relax, new("AttackTrigger", "Volley")),
            State("Volley", 0.35f, Volley, relax),
            State("Fold", 1.2f, time => Folded with { Heat = 1.4f * (1 - Telegraphs.Snap(time / 0.9f)) }, new("PhaseChaging", "Poison"), new("IsPhaseChange", "Rest", Value: false)),
            State("Poison", 0.2f, Fan, new Transition("PhaseChaging", "Rest", Value: false)),
            State("Dying", 0.45f, Die))
        {
            FromAnywhere = [new("DyingTrigger", "Dying")],
        };
    }

    private static float Tremble(float time) => MathF.Sin(time * 46);

    /// <summary>The claws fly open, close on their target and quiver more and more; then the recoil throws her wings forward.</summary>
    private static Pose Point(Pose pointing, float time)
    {
        var fired = time - CreatureLarge.BeamPrepareSeconds;
        if (fired > 0)
            return pointing with { Wings = Maths.Lerp(pointing.Wings, 22, Telegraphs.Snap(fired / 0.25f)) - 10 * fired, Haste = 1 };

        var share = time / CreatureLarge.BeamPrepareSeconds;
        var claws = Maths.Lerp(-18, pointing.Claws, Telegraphs.Snap((time - 0.3f) / 0.6f)) + 0.7f * share * Tremble(time);
        return Pose.Between(AtRest, pointing, share) with { Claws = claws };
    }

    /// <summary>One beat of her wings for each bite of the poison.</summary>
    private static Pose Fan(float time) => Flared with { Wings = 12 + 7 * MathF.Cos(2 * time * MathF.Tau), Flare = 0.3f };

    /// <summary>She rears and writhes, then goes limp as her lights die.</summary>
    private static Pose Die(float time)
    {
        var share = time / CreatureLarge.DyingSeconds;
        var pose = Pose.Between(Flared with { Haste = 4 }, Dead, 1.4f * share);
        var writhing = 7 * (1 - share) * MathF.Sin(time * 11);
        return pose with
        {
            Claws = pose.Claws + writhing,
            Wings = pose.Wings - writhing,
            Size = pose.Size + 0.012f * share * Tremble(time),
            Heat = 1.6f * (1 - Telegraphs.Snap(time / 0.4f)),
            IsCracked = share > 0.4f,
        };
    }

    /// <summary>Half the way to a ball's pose, but the other way before a spread: the wings take a run-up.</summary>
    private Pose Crouch() => IsSpread ? new(Claws: 4, Wings: -26, Flare: 0.15f, Haste: 0.5f) : Pose.Between(AtRest, Staring, 0.5f);

    private Pose Volley(float time) => IsSpread
        ? Flared with { Wings = Flared.Wings + 1.5f * _kind.WindUp.Progress * Tremble(time) }
        : Staring with { Eye = Staring.Eye + 0.1f * MathF.Sin(time * 14) };

    /// <summary>The degrees that bring the tip of a claw onto its beam's base.</summary>
    private float PointingAngle()
    {
        var joint = Figure["claw_right"].Transform.LocalPosition;
        return Maths.Heading((Figure.Shape.TurretBases[1] - joint).AsVector2()) - Maths.Heading((Figure.Shape.Mark("claw") - joint).AsVector2());
    }

    /// <summary>A state that lasts until it is left, and takes over softly from wherever the last one was.</summary>
    private AnimationState State(string name, float blendSeconds, Func<float, Pose> pose, params Transition[] transitions) =>
        new(name, float.PositiveInfinity, time =>
        {
            if (time == 0)
                _from = _now;
            var share = Maths.Clamp01(time / blendSeconds);
            Show(Pose.Between(_from, pose(time), share * share * (3 - 2 * share)));
        })
        {
            Transitions = transitions,
        };

    private void Show(Pose pose)
    {
        _now = pose;
        Turn("claw_left", "claw_right", pose.Claws);
        Turn("wing_left", "wing_right", pose.Wings);
        Figure["eye"].Transform.LocalScale = new(pose.Eye);
        Figure.Root.Transform.LocalScale = new(pose.Size);
        _cracks.Active = pose.IsCracked;

        // Each phase finds her angrier.
        var rage = 0.25f * (_kind.CurrentPhase - 1);
        _swimming.Haste = pose.Haste * (1 + rage);
        (Figure.Lights.Flare, Figure.Lights.Heat, Figure.Lights.Level) = (pose.Flare, pose.Heat, pose.Light * (1 + 0.2f * rage));
    }

    private void Turn(string left, string right, float degrees) =>
        (Figure[left].Transform.LocalAngles, Figure[right].Transform.LocalAngles) = (new(0, 0, -degrees), new(0, 0, degrees));

    // Claws turn inward and wings forward, by degrees. Heat and cracks come at once, without a blend.
    private readonly record struct Pose(
        float Claws, float Wings, float Eye = 1, float Size = 1, float Flare = 0, float Light = 1, float Haste = 1, float Heat = 0, bool IsCracked = false)
    {
        public static Pose Between(Pose from, Pose to, float share)
        {
            return new(
                Mix(from.Claws, to.Claws), Mix(from.Wings, to.Wings), Mix(from.Eye, to.Eye), Mix(from.Size, to.Size),
                Mix(from.Flare, to.Flare), Mix(from.Light, to.Light), Mix(from.Haste, to.Haste), to.Heat, to.IsCracked);

            float Mix(float a, float b) => Maths.Lerp(a, b, Maths.Clamp01(share));
        }
    }
}
