/*
 * Adds a beam weapon to the homing flight. OnInit spawns the visible beams and queues the firing
 * action, and PropulsionStart pulls the trigger. The launcher then answers with messages:
 * preparing shows the warm-up, and each burst queues a line cast for the harm and shows the shot.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Turrets;

/// <summary>A homing torpedo that fires beams from the launcher beside it, from when its drive starts until it is gone.</summary>
public sealed class HaveLauncherTorpedo : HomingTorpedo
{
    /// <summary>The beam, among the projectiles' templates; its first letters choose the faction's jet.</summary>
    internal string _larserTemplate = "Cre_Large_Beam";
    internal float _beamLength = 100;

    private ProjectileLauncher _projectileLauncher = null!;
    private MuzzleLasers _lasers = null!;
    private string _beamPath = "";
    private uint _targetLayerMask;

    /// <summary>
    /// "Cre_Large_Beam" gives "Cre_BeamTorpedo_Trust"; a template with neither prefix gives an
    /// empty id, and PropulsionStart then plays no jet.
    /// </summary>
    private string ThrustFxId =>
        _larserTemplate.StartsWith("Cre", StringComparison.Ordinal) ? "Cre_BeamTorpedo_Trust"
        : _larserTemplate.StartsWith("Fle", StringComparison.Ordinal) ? "Fle_BeamTorpedo_Trust"
        : "";

    public override void OnDespawn()
    {
        // The launcher is reused with the torpedo; a trigger left on would let the next flight
        // fire before its drive starts.
        _projectileLauncher.IsTriggered = false;
        _lasers.Despawn();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _projectileLauncher = Require<ProjectileLauncher>();
        // The lambda reads _lasers only when the message comes, so it may be added before the
        // field is set below.
        _projectileLauncher.OnPreparing.AddListener(_ => _lasers.Play(_beamLength));
        _projectileLauncher.OnBursted.AddListener(OnBursted);
        _lasers = new(_projectileLauncher);
        _beamPath = Constants.ProjectileRoot + _larserTemplate;
        _targetLayerMask = CombatService.CreateTargetLayerMask(this, explosion: false);
    }

    protected override void OnInit()
    {
        // Must come before base.OnInit, which starts the drive at once when its delay is 0 and so
        // may pull the trigger inside that call.
        _lasers.Spawn(_beamPath, Data.Penetration, _targetLayerMask);
        Stage.AddAction<FireProjectile>(this, ActorActionStage.Spawn).Set(_projectileLauncher);
        base.OnInit();
    }

    protected override void PropulsionStart()
    {
        if (ThrustFxId != "")
            EffectManager.Instance.Play(ThrustFxId, Transform.Position, Quaternion.Identity);
        _projectileLauncher.IsTriggered = true;
        base.PropulsionStart();
    }

    private void OnBursted(ProjectileLauncher.Bursted message)
    {
        var (self, start) = (Stage.ActorToHandle(this), message.Position.AsVector2());
        // The torpedo names itself as both instigator and causer, though the damage values are
        // still the shooter's. The cast and the drawn beam share _beamLength, so they reach
        // equally far.
        Stage.AddAction<Linecast>(this, ActorActionStage.Hitscan).Set(
            self, self, Stat, start, start + message.Direction * _beamLength, Data.Penetration, _targetLayerMask, Data.HitFxId, data: null);
        _lasers.Burst(message, _beamLength);
    }
}
