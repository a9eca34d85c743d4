using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Halvern.Battle.ActorComponents;
using Tarn.Processing;

/// <summary>Takes hit points whose amount is settled already.</summary>
public sealed class ApplyDamage : InstantProcess, IAction
{
    private Health _health = null!;
    private float _damage;

    public Actor? Owner { get; set; }

    /// <summary>The ship that owns the weapon.</summary>
    public ActorHandle InstigatorHandle { get; private set; }

    /// <summary>What carried the hit: a turret, a bullet, a torpedo.</summary>
    public ActorHandle CauserHandle { get; private set; }

    public Vector3 HitPosition { get; private set; }

    public bool IsCritical { get; private set; }

    public void Set(Health health, ActorHandle instigatorHandle, ActorHandle causerHandle, Vector3 hitPosition, float damage, bool isCritical)
    {
        ArgumentNullException.ThrowIfNull(health);
        (_health, _damage) = (health, Argument.NotNegative(damage));
        (InstigatorHandle, CauserHandle, HitPosition, IsCritical) = (instigatorHandle, causerHandle, hitPosition, isCritical);
    }

    protected override void OnUpdate()
    {
        _health.HitPosition = HitPosition;
        _health.ApplyDamage(_damage);
    }
}
