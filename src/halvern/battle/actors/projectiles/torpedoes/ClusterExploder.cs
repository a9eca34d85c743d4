using System;

namespace Halvern.Battle.Actors.Projectiles.TorpedoExploders;

using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;

/// <summary>Ends its torpedo by firing one burst of smaller projectiles from the launcher beside it, still in flight.</summary>
public class ClusterExploder : TorpedoExploder
{
    private ProjectileLauncher _projectileLauncher = null!;

    public override void Explode()
    {
        _projectileLauncher.IsTriggered = true;
        StageManager.Instance.AddAction<FireProjectile>(Torpedo, ActorActionStage.Spawn).Set(_projectileLauncher);
    }

    /// <summary>A torpedo that is firing stays until its burst is over.</summary>
    public override void Despawn()
    {
        if (_projectileLauncher.CurrentState != ProjectileLauncherState.Fire)
            StageManager.Instance.Despawn(Torpedo);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _projectileLauncher = Require<ProjectileLauncher>();
        _projectileLauncher.OnBursted.AddListener(message => Fire(Torpedo.Data.ClusterProjectileId, message));
        _projectileLauncher.OnReloading.AddListener(_ => Despawn());
    }

    /// <summary>Sees each projectile of the cluster before it is initialised.</summary>
    protected virtual void OnBursted(ProjectileLauncher.Bursted message, Projectile projectile)
    {
    }

    private void Fire(string projectileId, ProjectileLauncher.Bursted message)
    {
        var data = ProjectileTable.Instance.GetProjectileData(projectileId)
            ?? throw new ArgumentException($"{projectileId}는 유효한 ProjectileId 값이 아닙니다.", nameof(projectileId));
        var projectile = Turret.SpawnProjectile(data, message.Position, message.Rotation);
        OnBursted(message, projectile);
        projectile.Init(data, Torpedo.InstigatorHandle, Torpedo.CauserHandle, Torpedo.Stat, skillEffectData: null);
    }
}

/// <summary>A cluster whose projectiles go on after the torpedo's own target.</summary>
public sealed class HomingClusterExploder : ClusterExploder
{
    private Target _target = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _target = Require<Target>();
    }

    protected override void OnBursted(ProjectileLauncher.Bursted message, Projectile projectile) =>
        projectile.Demand<Target>().Set(_target.Actor);
}
