using System;
using Engine;

namespace Tarn;

/// <summary>Holds a frame task for some of the player's seconds, which a pause doesn't stop, from now on.</summary>
public sealed class WaitForUnscaledSeconds(float time) : WaitObject
{
    private readonly float _time = Clock.RealNow + MathF.Max(0, time);

    public override bool KeepWaiting => Clock.RealNow < _time;
}
