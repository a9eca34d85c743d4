using System;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Light that gathers before it strikes: sparks run inward, faster and faster, into a core that swells.</summary>
public sealed class Gathering : Component
{
    internal ParticleSystem _sparks = null!;
    internal SceneObject _core = null!;

    /// <summary>Sparks a second at the very end.</summary>
    internal float _fullRate = 60;

    /// <param name="share">How much has gathered, up to 1; 0 shows nothing.</param>
    public void Show(float share)
    {
        _sparks.Rate = share > 0 ? _fullRate * Maths.Lerp(0.25f, 1, share) : 0;
        _sparks.StartLifetime = Maths.Lerp(0.5f, 0.18f, share);
        _core.Active = share > 0;
        if (share > 0)
            _core.Transform.LocalScale = new(Maths.Lerp(0.15f, 1, share) * (1 + 0.1f * MathF.Sin(share * share * 50)));
    }
}
