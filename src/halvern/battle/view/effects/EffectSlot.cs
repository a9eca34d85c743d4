using System;

namespace Halvern.Battle;

/// <summary>
/// Keeps an effect only as long as it plays. A stopped effect goes back to its pool and on to another actor, where a
/// late stop must not reach it.
/// </summary>
public sealed class EffectSlot
{
    private readonly Action<Effect.Stopped> _forget;

    public EffectSlot() => _forget = _ => Forget();

    public Effect? Effect { get; private set; }

    public bool IsPlaying => Effect is not null;

    /// <summary>Keeps a playing effect; the one before plays on, forgotten.</summary>
    public void Hold(Effect effect)
    {
        Forget();
        Effect = effect;
        effect.OnStopped.AddListener(_forget);
    }

    /// <summary>Lets the effect run out, and is empty at once.</summary>
    public void Stop() => Forget()?.Stop();

    public void StopImmediate() => Forget()?.StopImmediate();

    private Effect? Forget()
    {
        var effect = Effect;
        effect?.OnStopped.RemoveListener(_forget);
        Effect = null;
        return effect;
    }
}
