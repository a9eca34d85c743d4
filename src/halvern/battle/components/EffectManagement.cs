using System;
using System.Collections.Generic;

namespace Halvern.Battle.ActorComponents;

using Engine;
using Tarn.ExtensionMethods;

/// <summary>Plays effects that follow its actor, and sees to it that none outlives the actor.</summary>
public sealed class EffectManagement : ActorComponent
{
    private readonly List<Effect> _managedEffects = [];
    private readonly Action<Effect.Stopped> _onEffectStopped;

    public EffectManagement() => _onEffectStopped = OnEffectStopped;

    /// <returns>The effect, which goes back to its pool when it stops: keep it in an <see cref="EffectSlot"/>.</returns>
    public Effect Play(string effectId, Transform binder, EffectBindingType bindingType, float scale = 1)
    {
        ArgumentNullException.ThrowIfNull(binder);
        var effect = EffectManager.Instance.Spawn(effectId);
        effect.Transform.LocalScale *= scale;
        effect.Binder = binder;
        effect.BindingType = bindingType;
        effect.OnStopped.AddListener(_onEffectStopped);
        _managedEffects.Add(effect);
        effect.Play();
        return effect;
    }

    public override void OnDespawn()
    {
        foreach (var effect in _managedEffects)
            GiveBack(effect);
        _managedEffects.Clear();
        base.OnDespawn();
    }

    private void OnEffectStopped(Effect.Stopped message)
    {
        if (_managedEffects.RemoveSwap(message.Sender))
            GiveBack(message.Sender);
    }

    private void GiveBack(Effect effect)
    {
        effect.OnStopped.RemoveListener(_onEffectStopped);
        EffectManager.Instance.DespawnImmediate(effect);
    }
}
