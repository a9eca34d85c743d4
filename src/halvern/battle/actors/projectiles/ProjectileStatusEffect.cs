/*
 * Runs a repeating timer on a projectile and does one of two things at each tick. Projectile.Init
 * stores the shot's values and then calls Oninit, which copies them and starts the timer. Tick
 * then either lowers the damage and writes it back to the projectile, or queues a damage-free
 * blast around it. OnDespawn stops the timer.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorServices;
using Range = Tarn.Range;

/// <summary>Works on its projectile all through the flight: weakens it, or spreads its status effect around it.</summary>
public sealed class ProjectileStatusEffect : Component, IPoolObject
{
    private const float PoisonFalloff = 0.5f;

    internal StatusEffectType _statusEffectType;

    /// <summary>Seconds between two ticks.</summary>
    internal float _DamageTicTime = 0.5f;

    /// <summary>The share of the first damage that each tick takes away.</summary>
    internal float _reduceDamageRate;

    internal Range _PosionFieldRange = new();

    private readonly ActorTimer _timer;
    private Projectile _projectile = null!;
    private StatCopy _stat;
    /// <summary>
    /// Fixed amounts worked out from the first damage, so the loss is linear: 100 damage at a rate
    /// of 0.1 goes to 90, then 80, not 81.
    /// </summary>
    private float _reduceOpticalDamagePerTic;
    private float _reducePhysicalDamagePerTic;

    public ProjectileStatusEffect() => _timer = new(Tick);

    public enum StatusEffectType
    {
        None,
        ReduceDamagePerTic,
        PoisonField,
    }

    public StatCopy Stat => _stat;

    /// <summary>The projectile has its values now.</summary>
    public void Oninit()
    {
        _stat = _projectile.Stat;
        _reduceOpticalDamagePerTic = _reduceDamageRate * _stat.OpticalDamage;
        _reducePhysicalDamagePerTic = _reduceDamageRate * _stat.PhysicalDamage;
        // None is the field's default and is refused here before the timer starts, so each
        // template with this component must choose a type.
        if (_statusEffectType is not (StatusEffectType.ReduceDamagePerTic or StatusEffectType.PoisonField))
            throw new InvalidOperationException("투사체 상태이상타입이 잘 못 되었습니다.");
        _timer.Repeat(_DamageTicTime);
    }

    public void OnSpawn()
    {
    }

    /// <summary>
    /// The component is pooled with its projectile; without this the ticks would go on after the
    /// flight.
    /// </summary>
    public void OnDespawn() => _timer.Clear();

    protected override void OnCreated() => _projectile = Require<Projectile>();

    protected override void OnLateFrame(float seconds)
    {
        if (!DebugDraw.Enabled)
            return;

        DebugMarks.Cross(Transform.Position, 10, DebugMarks.Cyan);
        if (_statusEffectType != StatusEffectType.PoisonField)
            return;
        DebugDraw.Circle(Transform.Position, _PosionFieldRange.Begin, DebugMarks.Green);
        DebugDraw.Circle(Transform.Position, _PosionFieldRange.End, DebugMarks.Red);
    }

    private void Tick()
    {
        if (_statusEffectType == StatusEffectType.PoisonField)
            SpreadPosionPerTic();
        else
            ReduceDamagePerTic();
    }

    private void ReduceDamagePerTic()
    {
        _stat.OpticalDamage -= _reduceOpticalDamagePerTic;
        _stat.PhysicalDamage -= _reducePhysicalDamagePerTic;
        // The projectile builds its Attack from Stat on each read, so a hit after this tick
        // carries the lowered damage.
        _projectile.Stat = _stat;
    }

    private void SpreadPosionPerTic()
    {
        (_stat.PhysicalDamage, _stat.OpticalDamage) = (0, 0);
        // The blast gets zero physical and optical damage, but keeps the projectile's skill
        // effect. Null handles mean that neither shooter nor weapon is named as its source.
        StageManager.Instance.AddAction<Explode>(null, ActorActionStage.Hitscan).Set(
            ActorHandle.Null, ActorHandle.Null, _stat, Transform.Position.AsVector2(), _PosionFieldRange, PoisonFalloff,
            CombatService.CreateTargetLayerMask(this, explosion: true), _projectile.SkillEffectData);
    }
}
