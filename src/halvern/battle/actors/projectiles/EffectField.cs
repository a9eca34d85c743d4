/*
 * Keeps up a standing area that deals a blast in pulses. OnInit starts its life timer and its
 * visible effect; OnEnter sends one pulse at once and starts the repeating timer, and OnLeave
 * stops that timer. The life timer runs apart from the pulses and ends the field through Despawn.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>An area that pulses a blast again and again, from when something enters it until something leaves.</summary>
public sealed class EffectField : Projectile
{
    /// <summary>Seconds between two pulses.</summary>
    internal float _ticTime = 0.5f;
    /// <summary>
    /// Gives each pulse its centre and its target layers. The blast's radius comes from the data,
    /// so resizing this circle doesn't widen it.
    /// </summary>
    internal Circle _modelCollider = null!;

    private readonly EffectSlot _fieldFx = new();
    private readonly ActorTimer _lifeTimer;
    private readonly ActorTimer _fieldTimer;
    private EffectManagement _effectmanagement = null!;

    public EffectField() => (_lifeTimer, _fieldTimer) = (AddTimer(Despawn), AddTimer(FieldEffectActive));

    public void Despawn() => Stage.DespawnImmediate(this);

    /// <summary>One pulse.</summary>
    public void FieldEffectActive() => Stage.AddAction<Explode>(this, ActorActionStage.Hitscan).Set(
        InstigatorHandle, CauserHandle, Stat, _modelCollider.Bounds.Center.AsVector2(), Data.ExplosionRadius, Data.ExplosionFalloff,
        CombatService.CreateTargetLayerMask(_modelCollider, explosion: true), SkillEffectData);

    public override void OnDespawn()
    {
        // The slot holds the effect that OnInit began; left alone, it could go on without the
        // field.
        _fieldFx.Stop();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _effectmanagement = Require<EffectManagement>();
    }

    protected override void OnInit()
    {
        _lifeTimer.Start(Data.LifeTime);
        _fieldFx.Hold(_effectmanagement.Play("Effect_Negative", Transform, EffectBindingType.PosRot));
    }

    protected override void OnEnter(Collider other)
    {
        FieldEffectActive();
        _fieldTimer.Repeat(_ticTime);
    }

    protected override void OnLeave(Collider other) => _fieldTimer.Clear();
}
