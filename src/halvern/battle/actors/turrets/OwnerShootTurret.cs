namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;

/// <summary>Fires wherever its muzzles point, when its owner pulls the trigger.</summary>
public sealed class OwnerShootTurret : Turret
{
    /// <summary>The pattern turns by the launcher's spread rotation after each pass over a group's muzzles.</summary>
    internal bool _isRotateOnBurst = false;

    private int _angleCount;

    /// <summary>Degrees by which the pattern has turned away from its muzzles.</summary>
    public float CurrentAngle { get; private set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        CurrentAngle = 0;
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
        Launch(SpawnProjectile(shot.Position, shot.Rotation + CurrentAngle), shot, SkillEffectData);
        if (!_isRotateOnBurst || ++_angleCount < shot.Sender.MuzzleGroups[shot.MuzzleGroupIndex].Muzzles.Count)
            return;

        _angleCount = 0;
        CurrentAngle += shot.Sender.SpreadRotation;
    }
}
