/*
 * Fires a burst of instant beams along the turret's line of fire. OnPreparing settles range and
 * status effect and starts the warm-up, and OnBursted then uses both for the hit and for the look
 * of the beam. The beams belong to one life: OnInit spawns them and OnDespawn removes them.
 */
namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>An aimed beam: every shot of its burst hits at once, along the line of fire.</summary>
public sealed class LaserCannon : SingleTargetTurret
{
    private MuzzleLasers _lasers = null!;
    private uint _targetLayerMask;

    // Both are settled when a cycle begins, and hold for all its shots.
    private float _currentSightRange;
    private SkillEffectData? _currentSkillEffectData;

    public override void OnDespawn()
    {
        _lasers.Despawn();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The beams' slots are sized from the launcher's muzzle groups, so Spawn in OnInit can
        // fill them anew for each life.
        _lasers = new(TurretProjectileLauncher);
        TurretProjectileLauncher.OnPreparing.AddListener(OnPreparing);
        TurretProjectileLauncher.OnFiring.AddListener(_ => Flash(muzzleGroupIndex: 0, muzzleIndex: 0));
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
    }

    protected override void OnInit()
    {
        base.OnInit();
        _targetLayerMask = CombatService.CreateTargetLayerMask(this, explosion: false);
        _lasers.Spawn(ProjectileData.TemplatePath, ProjectileData.Penetration, _targetLayerMask);
    }

    private void OnPreparing(ProjectileLauncher.Preparing message)
    {
        // One roll decides for the whole burst. A rate of 0.25 passes on a roll of 25 and fails on
        // 26; without an effect there is no roll.
        _currentSkillEffectData = SkillEffectData is { } effect && effect.Rate >= CombatService.RollPercent() / 100f ? effect : null;
        _currentSightRange = TurretStat.SightRange.Current;
        _lasers.Play(_currentSightRange);
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        HitAlongLine(shot, _currentSightRange, _targetLayerMask, _currentSkillEffectData);
        // The special look follows the same roll as the effect, so the two can't disagree within a
        // burst.
        _lasers.Burst(shot, _currentSightRange, isSpecial: _currentSkillEffectData is not null);
    }
}
