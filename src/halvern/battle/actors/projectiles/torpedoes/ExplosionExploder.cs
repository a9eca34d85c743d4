/*
 * Gives a torpedo two endings: Explode queues a blast with the torpedo's values, while Despawn
 * only plays the destruction effect. Both then call LeaveField, which spawns the optional second
 * projectile, and remove the torpedo last, because the earlier steps still read its position,
 * handles and values.
 */
using System;

namespace Halvern.Battle.Actors.Projectiles.TorpedoExploders;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorServices;

/// <summary>Ends its torpedo in a blast. However it ends, it may leave a field behind.</summary>
public sealed class ExplosionExploder : TorpedoExploder
{
    /// <summary>The projectile that stays behind; empty is none.</summary>
    internal string _fieldId = "";

    /// <summary>
    /// Looked up once in OnCreated, so an unknown id throws there and not in mid-battle; null when
    /// no field is wanted.
    /// </summary>
    private ProjectileData? _projectileData;

    public override void Explode()
    {
        // Without an owner, so that it outlives the torpedo.
        StageManager.Instance.AddAction<Explode>(null, ActorActionStage.Hitscan).Set(
            Torpedo.InstigatorHandle, Torpedo.CauserHandle, Torpedo.Stat, Torpedo.Center, Torpedo.Data.ExplosionRadius,
            Torpedo.Data.ExplosionFalloff, CombatService.CreateTargetLayerMask(this, explosion: true), Torpedo.SkillEffectData);
        Torpedo.PlayEffect(Torpedo.Data.ExplosionFxId, Depths.BeamHits);
        LeaveField();
        StageManager.Instance.DespawnImmediate(Torpedo);
    }

    public override void Despawn()
    {
        Torpedo.PlayEffect(Torpedo.Data.DestructionFxId, Depths.Hits);
        LeaveField();
        StageManager.Instance.Despawn(Torpedo);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (_fieldId != "")
            _projectileData = ProjectileTable.Instance.GetProjectileData(_fieldId) ?? throw new InvalidOperationException("존재하지 않는 projectileData 입니다.");
    }

    protected override void OnLateFrame(float seconds)
    {
        if (!DebugDraw.Enabled)
            return;
        DebugDraw.Circle(new(Torpedo.Center, 0), Torpedo.Data.ExplosionRadius.Begin, DebugMarks.Red);
        DebugDraw.Circle(new(Torpedo.Center, 0), Torpedo.Data.ExplosionRadius.End, DebugMarks.Red);
    }

    private void LeaveField()
    {
        if (_projectileData is not { } field)
            return;
        // The field takes over the torpedo's handles, values and skill effect, so its hits are
        // credited to the same shooter. It must be spawned before Init, which sends it on its way.
        Turret.SpawnProjectile(field, Transform.Position, Transform.Heading)
            .Init(field, Torpedo.InstigatorHandle, Torpedo.CauserHandle, Torpedo.Stat, Torpedo.SkillEffectData);
    }
}
