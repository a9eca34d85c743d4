namespace Halvern.Battle.Actors.Enemies;

using Engine;

/// <summary>
/// The wait before a blow. An enemy only says when it begins and ends; whatever warns the player reads it here,
/// so a warning can be neither longer nor shorter than the truth.
/// </summary>
public sealed class WindUp
{
    private float _since;

    public bool IsRunning { get; private set; }

    public float Seconds { get; private set; }

    /// <summary>How far the blow will reach: the length of a beam, the radius of a blast; 0 when it has no edge.</summary>
    public float Reach { get; private set; }

    public float Elapsed => IsRunning ? Clock.Now - _since : 0;

    /// <summary>From 0 to 1; 0 while none runs.</summary>
    public float Progress => Seconds > 0 ? Maths.Clamp01(Elapsed / Seconds) : 0;

    public void Begin(float seconds, float reach = 0) => (IsRunning, Seconds, Reach, _since) = (true, seconds, reach, Clock.Now);

    /// <summary>The blow falls, or is called off.</summary>
    public void End() => IsRunning = false;
}
