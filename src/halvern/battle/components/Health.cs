using System;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

public enum HitPointChangedReason
{
    Damage,
    Heal,
}

/// <summary>An actor's hit points. They outlast a despawn: whoever starts a life sets them.</summary>
public sealed class Health : ActorComponent
{
    /// <summary>Also after a damage or a heal that changed nothing.</summary>
    public readonly IMessageRouter<HitPointChanged> OnHitPointChanged = new MessageRouter<HitPointChanged>();

    public readonly IMessageRouter<Died> OnDied = new MessageRouter<Died>();

    internal float _hitPoint = 1;
    internal float _maxHitPoint = 1;

    public float HitPoint => _hitPoint;

    public float MaxHitPoint => _maxHitPoint;

    public bool IsDead => _hitPoint <= 0;

    /// <summary>Where the latest hit struck, for whoever shows it.</summary>
    public Vector3 HitPosition { get; internal set; }

    /// <summary>Tells nobody, and brings the dead back.</summary>
    public void Set(float hitPoint, float maxHitPoint) =>
        (_hitPoint, _maxHitPoint) = (Argument.AtLeastOne(hitPoint), Argument.AtLeastOne(maxHitPoint));

    /// <returns>The hit points that were taken.</returns>
    public float ApplyDamage(float value)
    {
        CheckAmount(value);
        if (IsDead)
            return 0;

        var left = MathF.Max(_hitPoint - value, 0);
        var taken = -Change(HitPointChangedReason.Damage, left);
        if (left <= 0)
            OnDied.Route(new(this));
        return taken;
    }

    /// <summary>Heals up to the maximum; an indestructible hull comes back to it.</summary>
    /// <returns>The hit points that were gained, or below 0 those that were lost.</returns>
    public float ApplyHeal(float value)
    {
        CheckAmount(value);
        return IsDead ? 0 : Change(HitPointChangedReason.Heal, MathF.Min(_hitPoint + value, _maxHitPoint));
    }

    /// <summary>Heals by a share of the maximum, from 0 to 1.</summary>
    public float ApplyPercentHeal(float value) => ApplyHeal(value * _maxHitPoint);

    /// <summary>Leaves a living actor a single hit point, and tells nobody.</summary>
    public void RemaindOnePoint()
    {
        if (!IsDead)
            _hitPoint = 1;
    }

    private static void CheckAmount(float value)
    {
        if (value < 0)
            throw new ArgumentOutOfRangeException(nameof(value), value, "0보다 크거나 같아야 합니다.");
    }

    private float Change(HitPointChangedReason reason, float hitPoint)
    {
        var before = _hitPoint;
        _hitPoint = hitPoint;
        OnHitPointChanged.Route(new(this, reason, before, hitPoint, _maxHitPoint));
        return hitPoint - before;
    }

    public readonly record struct HitPointChanged(
        Health Sender, HitPointChangedReason Reason, float PrevHitPoint, float CurrentHitPoint, float MaxHitPoint) : IMessage
    {
        public float PrevNormalized => PrevHitPoint / MaxHitPoint;

        public float CurrentNormalized => CurrentHitPoint / MaxHitPoint;
    }

    public readonly record struct Died(Health Sender) : IMessage;
}
