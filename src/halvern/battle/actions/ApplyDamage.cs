using System;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Halvern.Battle.ActorComponents;
using Tarn.Processing;

/// <summary>Takes hit points whose amount is settled already.</summary>
public sealed class ApplyDamage : InstantProcess, IAction
{
    private Health _health = null!;
    private Vector3 _hitPosition;
    private float _damage;

    public Actor? Owner { get; set; }

    /// <remarks>Who dealt the hit, and whether it was critical, changes nothing any more.</remarks>
    public void Set(Health health, ActorHandle instigatorHandle, ActorHandle causerHandle, Vector3 hitPosition, float damage, bool isCritical)
    {
        ArgumentNullException.ThrowIfNull(health);
        (_health, _hitPosition, _damage) = (health, hitPosition, Argument.NotNegative(damage));
    }

    protected override void OnUpdate()
    {
        _health.HitPosition = _hitPosition;
        _health.ApplyDamage(_damage);
    }
}
