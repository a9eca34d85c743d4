using System;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Lets a flame burn as its booster does: out, cruising or enlarged. In a turn the outer ones burn harder.</summary>
internal sealed class BoosterThrust : Component
{
    /// <summary>What an outermost flame gains for each degree a second.</summary>
    private const float GainInTurns = 0.005f;

    internal required ParticleSystem _booster;

    /// <summary>Where its nozzle lies, from -1 on the far left to 1 on the far right.</summary>
    internal float _side;

    private Thrust _thrust = null!;
    private Body _body = null!;
    private float _cruisingSize;

    protected override void OnCreated()
    {
        _thrust = Require<Thrust>();
        _body = SceneObject.FindUpwards<Body>()!;
        _cruisingSize = _booster.StartSize;
    }

    protected override void OnDisabled() => _thrust.Power = 1;

    protected override void OnFrame(float seconds)
    {
        var power = _booster.IsPlaying ? MathF.Min(_booster.StartSize / _cruisingSize, 2) : 0;
        _thrust.Power = power * (1 + _side * Maths.Clamp(_body.AngularVelocity * GainInTurns, -0.4f, 0.4f));
    }
}
