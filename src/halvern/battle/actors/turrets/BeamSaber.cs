/*
 * Fires an unaimed beam that hits along the muzzle's line as each shot leaves. The launcher's
 * messages drive it: OnPreparing settles the range, OnBursted deals the hit and shows it, and the
 * end of the reload releases the trigger. The beams are built once in OnCreated, but spawned in
 * OnInit and despawned with each life.
 */
namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>A beam that points wherever its carrier does, and fires when another pulls its trigger.</summary>
public class BeamSaber : Turret
{
    protected MuzzleLasers Lasers { get; private set; } = null!;

    protected uint TargetLayerMask { get; private set; }

    /// <summary>The length of every shot of the present cycle.</summary>
    protected float CurrentSightRange { get; private set; }

    public override void OnDespawn()
    {
        Lasers.Despawn();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Lasers = new(TurretProjectileLauncher);
        // OnBursted is virtual, so a subclass's override gets the shots through the listener added
        // below.
        TurretProjectileLauncher.OnPreparing.AddListener(OnPreparing);
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
        TurretProjectileLauncher.OnReloaded.AddListener(ReleaseTrigger);
    }

    protected override void OnInit()
    {
        TargetLayerMask = CombatService.CreateTargetLayerMask(this, explosion: false);
        Lasers.Spawn(ProjectileData.TemplatePath, ProjectileData.Penetration, TargetLayerMask);
    }

    protected virtual void OnBursted(ProjectileLauncher.Bursted shot)
    {
        Flash(shot);
        HitAlongLine(shot, CurrentSightRange, TargetLayerMask, SkillEffectData);
        Lasers.Burst(shot, CurrentSightRange);
    }

    private void OnPreparing(ProjectileLauncher.Preparing message)
    {
        // Read once a cycle: a range that changes between two shots of a burst counts from the
        // next cycle on.
        CurrentSightRange = TurretStat.SightRange.Current;
        // With no time to prepare there is no warm-up to show, and the muzzles flash in OnBursted
        // alone.
        if (message.Sender.PrepareTime <= 0)
            return;

        var groups = message.Sender.MuzzleGroups;
        for (var group = 0; group < groups.Count; group++)
        {
            for (var i = 0; i < groups[group].Muzzles.Count; i++)
                Flash(group, i);
        }
    }
}
