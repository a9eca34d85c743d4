using System;

namespace Halvern.Battle.Actors.Projectiles;

using ActorActions;
using ActorComponents;
using ActorServices;
using Engine;
using Tarn;

/// <summary>An area that pulses a blast again and again, from when something enters it until something leaves.</summary>
public sealed class EffectField : Projectile
{
    /// <summary>Seconds between two pulses.</summary>
    internal float _ticTime = 0.5f;
    internal Circle _modelCollider = null!;

    private readonly EffectSlot _fieldFx = new();
    private readonly Action _despawn;
    private readonly Action _pulse;
    private EffectManagement _effectmanagement = null!;
    private TimerHandle _fieldTimerHandle;
    private TimerHandle _lifeTimer;

    public EffectField() => (_despawn, _pulse) = (Despawn, FieldEffectActive);

    public void Despawn() => StageManager.Instance.DespawnImmediate(this);

    /// <summary>One pulse.</summary>
    public void FieldEffectActive() => StageManager.Instance.AddAction<Explode>(this, ActorActionStage.Hitscan).Set(
        InstigatorHandle, CauserHandle, Stat, _modelCollider.Bounds.Center.ToXY(), Data.ExplosionRadius, Data.ExplosionFalloff,
        CombatService.CreateTargetLayerMask(_modelCollider, explosion: true), SkillEffectData);

    public override void OnDespawn()
    {
        _fieldFx.Stop();
        TimerManager.Instance.ClearTimer(_lifeTimer);
        TimerManager.Instance.ClearTimer(_fieldTimerHandle);
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _effectmanagement = Require<EffectManagement>();
    }

    protected override void OnInit()
    {
        TimerManager.Instance.SetTimer(ref _lifeTimer, _despawn, Data.LifeTime);
        _fieldFx.Hold(_effectmanagement.Play("Effect_Negative", Transform, EffectBindingType.PosRot));
    }

    protected override void OnEnter(Collider other)
    {
        FieldEffectActive();
        TimerManager.Instance.SetRepeatTimer(ref _fieldTimerHandle, _pulse, _ticTime);
    }

    protected override void OnLeave(Collider other) => TimerManager.Instance.ClearTimer(_fieldTimerHandle);
}
