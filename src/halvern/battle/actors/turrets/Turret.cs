using System;
using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;

/// <summary>A weapon that sits on another actor. Its kinds decide when the trigger is pulled and what a shot is.</summary>
public class Turret : Actor
{
    private MuzzleEffector _muzzleEffector = null!;

    public ProjectileLauncher TurretProjectileLauncher { get; private set; } = null!;

    public Stat TurretStat { get; set; } = null!;

    public TurretData Data { get; private set; } = null!;

    /// <summary>Who carries it.</summary>
    public Actor Owner { get; private set; } = null!;

    /// <summary>Howitzers and multi-torpedo launchers hold their fire while a target is nearer; 0 is no limit.</summary>
    public float MinFireRange { get; set; }

    protected ProjectileData ProjectileData { get; private set; } = null!;

    /// <summary>The status effect that its record names; not every kind passes it on.</summary>
    protected SkillEffectData? SkillEffectData { get; private set; }

    protected ActorHandle InstigatorHandle => Stage.ActorToHandle(Owner);

    protected ActorHandle CauserHandle => Stage.ActorToHandle(this);

    /// <summary>Puts a projectile into the battle at its muzzle speed; the caller initialises it next.</summary>
    public static Projectile SpawnProjectile(ProjectileData projectileData, Vector3 position, float rotation)
    {
        var projectile = StageManager.Instance.Spawn<Projectile>(projectileData.TemplatePath, position, Maths.FromEuler(new(0, 0, rotation)));
        projectile.Require<Body>().Velocity = Maths.Direction(rotation) * projectileData.MuzzleSpeed;
        return projectile;
    }

    public Projectile SpawnProjectile(Vector3 position, float rotation) => SpawnProjectile(ProjectileData, position, rotation);

    /// <summary>Sets it up for one life.</summary>
    public void Init(TurretData turretData, Actor owner)
    {
        ArgumentNullException.ThrowIfNull(turretData);
        if (!owner.Exists())
            throw new ArgumentNullException(nameof(owner));
        ProjectileData = ProjectileTable.Instance.Require(turretData.ProjectileId);

        var launcher = TurretProjectileLauncher;
        launcher.Spread = turretData.Spread;
        launcher.PrepareTime = turretData.PrepareTime;
        launcher.BurstCount = turretData.BurstCount;
        launcher.BurstInterval = turretData.BurstInterval;
        launcher.ReloadTime = turretData.ReloadTime;

        Data = turretData;
        Owner = owner;
        SkillEffectData = SkillEffectTable.Instance.GetSkillEffectData(turretData.SkillEffect_ID);
        MinFireRange = 0;
        TurretStat.Set(turretData.Attributes);
        _muzzleEffector.Set(launcher.MuzzleGroups, ProjectileData.MuzzleFxId);
        Stage.AddAction<FireProjectile>(this, ActorActionStage.Spawn).Set(launcher, TurretStat.AttackSpeed);
        OnInit();
    }

    /// <summary>For kinds whose trigger is pulled by another: each pull is one cycle, unless they never reload.</summary>
    protected static void ReleaseTrigger(ProjectileLauncher.Reloaded message)
    {
        if (message.Sender.ReloadTime > 0)
            message.Sender.IsTriggered = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TurretStat = Require<Stat>();
        TurretProjectileLauncher = Require<ProjectileLauncher>();
        _muzzleEffector = Require<MuzzleEffector>();
    }

    protected virtual void OnInit()
    {
    }

    /// <summary>The standard shot: a projectile from the muzzle, and its flash.</summary>
    protected void Shoot(in ProjectileLauncher.Bursted shot, SkillEffectData? skillEffect = null) =>
        Launch(SpawnProjectile(shot.Position, shot.Rotation), shot, skillEffect);

    /// <summary>The rest of the standard shot, for kinds that place the projectile themselves.</summary>
    protected void Launch(Projectile projectile, in ProjectileLauncher.Bursted shot, SkillEffectData? skillEffect = null)
    {
        projectile.Init(ProjectileData, InstigatorHandle, CauserHandle, StatCopy.Create(TurretStat), skillEffect);
        Flash(shot);
    }

    /// <summary>A hit within this frame, along the muzzle's axis.</summary>
    protected void HitAlongLine(in ProjectileLauncher.Bursted shot, float length, uint targetLayerMask, SkillEffectData? skillEffect)
    {
        var start = shot.Position.AsVector2();
        Stage.AddAction<Linecast>(this, ActorActionStage.Hitscan).Set(
            InstigatorHandle, CauserHandle, StatCopy.Create(TurretStat), start, start + shot.Direction * length,
            ProjectileData.Penetration, targetLayerMask, ProjectileData.HitFxId, skillEffect);
    }

    protected void Flash(in ProjectileLauncher.Bursted shot) => Flash(shot.MuzzleGroupIndex, shot.MuzzleIndex);

    protected void Flash(int muzzleGroupIndex, int muzzleIndex) => _muzzleEffector.Play(muzzleGroupIndex, muzzleIndex);
}
