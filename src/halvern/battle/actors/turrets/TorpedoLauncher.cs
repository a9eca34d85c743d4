namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;

/// <summary>Aims like a gun; its torpedoes do the rest themselves.</summary>
public class TorpedoLauncher : SingleTargetTurret
{
    protected override void OnCreated()
    {
        base.OnCreated();
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
    }

    /// <summary>The torpedo is spawned, but not yet initialised.</summary>
    protected virtual void OnBursted(ProjectileLauncher.Bursted shot, Projectile torpedo)
    {
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        var torpedo = SpawnProjectile(shot.Position, shot.Rotation);
        OnBursted(shot, torpedo);
        Launch(torpedo, shot);
    }
}
