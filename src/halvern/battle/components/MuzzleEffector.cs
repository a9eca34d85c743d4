/*
 * Spawns one flash effect for each muzzle in Set, restarts the right one in Play, and gives them
 * back on despawn. The flashes of all groups lie in one list, and a second list holds where each
 * group begins. Set only adds to both, so it belongs once in each life, and OnDespawn empties them
 * for the next.
 */
using System;
using System.Collections.Generic;

namespace Halvern.Battle.ActorComponents;

using Tarn.Collections;

/// <summary>Keeps a flash on each muzzle for as long as its actor lives.</summary>
public sealed class MuzzleEffector : ActorComponent
{
    private readonly List<Effect> _effects = [];
    private readonly List<int> _effectStartIndices = [];

    public void Set(IReadOnlyList<MuzzleGroup> muzzleGroups, string? muzzleFxId)
    {
        ArgumentNullException.ThrowIfNull(muzzleGroups);
        if (string.IsNullOrEmpty(muzzleFxId))
            return;

        for (var group = 0; group < muzzleGroups.Count; group++)
        {
            // Groups of 2 and 3 muzzles start at 0 and 2, so muzzle 2 of group 1 plays effect 4.
            _effectStartIndices.Add(_effects.Count);
            var muzzles = muzzleGroups[group].Muzzles;
            for (var i = 0; i < muzzles.Count; i++)
            {
                var effect = EffectManager.Instance.Spawn(muzzleFxId);
                effect.Binder = muzzles[i];
                effect.BindingType = EffectBindingType.PosRot;
                _effects.Add(effect);
            }
        }
    }

    public void Play(int muzzleGroupIndex, int muzzleIndex)
    {
        // Empty when Set was given no effect id; the start indices are then empty too and must not
        // be read.
        if (_effects.Count == 0)
            return;

        // A fast gun's last flash still plays, and would swallow this one with its sound.
        var effect = _effects[_effectStartIndices[muzzleGroupIndex] + muzzleIndex];
        effect.Stop();
        effect.Play();
    }

    public override void OnDespawn()
    {
        foreach (var effect in _effects)
            EffectManager.Instance.DespawnImmediate(effect);
        _effects.Clear();
        _effectStartIndices.Clear();
        base.OnDespawn();
    }
}
