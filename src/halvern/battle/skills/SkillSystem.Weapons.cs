using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Turrets;

// The skills that bring a gun of their own, made on first use: the hyper beam and the AMT platforms.
public sealed partial class SkillSystem
{
    /// <summary>At the nose; needed for the hyper beam.</summary>
    internal Transform? _hyperBeamPos;

    /// <summary>Astern; needed for the platforms.</summary>
    internal Transform? _amtPos;

    // The oldest first.
    private readonly List<AMT> _amts = [];
    private BeamSaber? _hyperBeamTurret;
    private ActiveSkillData? _hyperBeam;
    private TimerHandle _hyperBeamTimerHandle;
    private SoundHandle _hyperBeamSoundHandle;

    public void StartHyperBeam(ActiveSkillData data)
    {
        ShakeOffSlowAndRoot();
        if (_hyperBeam is not null)
            return;

        _hyperBeamTurret ??= MountHyperBeam(data);
        _effectManagement.Play(data.EffectUniqueId, _hyperBeamPos!, EffectBindingType.PosRot);
        Sound(ref _hyperBeamSoundHandle, "Skill_HyperBeam_Ready", loop: true);
        _timers.SetTimer(ref _hyperBeamTimerHandle, () => FireHyperBeam(data), data.CastTime);
    }

    /// <summary>A beam that is still being cast can't be stopped.</summary>
    public void StopHyperBeam()
    {
        if (!Take(ref _hyperBeam, out var data))
            return;

        _sounds.Stop(_hyperBeamSoundHandle);
        _timers.ClearTimer(_hyperBeamTimerHandle);
        SetThrust(data, isOn: false);
        _hyperBeamTurret!.TurretProjectileLauncher.IsTriggered = false;
        RouteStopped(SkillIds.HyperBeam);
    }

    /// <summary>Leaves a platform behind. When as many stand as the skill allows, the oldest gives way.</summary>
    public void SpawnAMT(ActiveSkillData data)
    {
        var amt = _amts.Count < data.MaxInstallCount
            ? GameTemplates.Make("SkillObjects/AMT").Require<AMT>()
            : TakeBackAMT(data.MaxInstallCount);
        amt.Transform.Position = _amtPos!.Position;
        amt.SceneObject.Active = true;
        amt.SceneObject.Broadcast<IPoolObject>(static part => part.OnSpawn());
        amt.Init(data);
        _amts.Add(amt);

        var timer = TimerHandle.Null;
        _timers.SetTimer(ref timer, EndAMT, data.CastTime);
    }

    /// <summary>Ends the skill; its platform stands until it is worn out.</summary>
    public void EndAMT() => RouteStopped(SkillIds.AMT);

    private BeamSaber MountHyperBeam(ActiveSkillData data)
    {
        var mounted = GameTemplates.Require("Turrets/HyperBeam").Spawn(Vector3.Zero, Quaternion.Identity);
        mounted.SetParent(_hyperBeamPos!.SceneObject, keepWorld: false);
        mounted.Broadcast<IPoolObject>(static part => part.OnSpawn());

        var turret = mounted.Require<BeamSaber>();
        turret.Init(TurretTable.Instance.GetTurretData("HyperBeam", 1)!, Owner);
        turret.AddSkillBonus(data);
        return turret;
    }

    private void FireHyperBeam(ActiveSkillData data)
    {
        _hyperBeam = data;
        Sound(ref _hyperBeamSoundHandle, "Skill_HyperBeam", loop: true);
        _hyperBeamTurret!.TurretProjectileLauncher.IsTriggered = true;
        OnSkillStarted.Route(new(data));
        SetThrust(data, isOn: true);
        _timers.SetTimer(ref _hyperBeamTimerHandle, StopHyperBeam, data.DurationTime);
    }

    private AMT TakeBackAMT(int count)
    {
        var index = _amts.FindIndex(0, count, static amt => !amt.SceneObject.Active);
        if (index < 0)
            _amts[index = 0].KillSelf();

        var taken = _amts[index];
        _amts.RemoveAt(index);
        return taken;
    }

    private void ForgetHyperBeam()
    {
        _hyperBeam = null;
        _timers.ClearTimer(_hyperBeamTimerHandle);
        _sounds.Stop(_hyperBeamSoundHandle);
        if (_hyperBeamTurret is not { } turret)
            return;

        // It is in no pool, so nobody else ends it.
        _hyperBeamTurret = null;
        StageManager.Instance.RemoveAllActions(turret);
        turret.SceneObject.Broadcast<IPoolObject>(static part => part.OnDespawn());
        turret.SceneObject.Destroy();
    }
}
