namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;

/// <summary>Fires wherever its muzzles point, when its owner pulls the trigger.</summary>
public sealed class OwnerShootTurret : Turret
{
    /// <summary>The pattern turns by the launcher's spread rotation after each pass over a group's muzzles.</summary>
    internal bool _isRotateOnBurst = false;

    private float _currentAngle;
    private int _angleCount;

    public override void OnSpawn()
    {
        base.OnSpawn();
        _currentAngle = 0;
        _angleCount = 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
        TurretProjectileLauncher.OnReloaded.AddListener(ReleaseTrigger);
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        Launch(SpawnProjectile(shot.Position, shot.Rotation + _currentAngle), shot, SkillEffectData);
        if (!_isRotateOnBurst || ++_angleCount < shot.Sender.MuzzleGroups[shot.MuzzleGroupIndex].Muzzles.Count)
            return;

        _angleCount = 0;
        _currentAngle += shot.Sender.SpreadRotation;
    }
}
