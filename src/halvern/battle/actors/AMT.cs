/*
 * Runs a stationary gun whose durability drains by itself until it dies. OnCreated finds the
 * components and subscribes once, while Init refills health and installs the turret for each use.
 * OnFrame applies the wear, and OnDied removes the turret and switches the object off. A stun
 * blocks the launchers until it ends.
 */
using System.Collections.Generic;

namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Tarn.Collections;

/// <summary>
/// A gun platform that the battleship leaves behind. It wears itself out. It is in no pool: the skill system that made
/// it uses it again.
/// </summary>
public sealed class AMT : Actor
{
    /// <summary>The sight range that the rings show at the sizes which the template gives them.</summary>
    internal const float TemplateSightRange = 235;

    internal ParticleSystem _guideLine = null!;
    internal ParticleSystem _rader = null!;
    internal ParticleSystem _raderGuideLine = null!;

    private Stat _stat = null!;
    private TurretManagement _turretManagement = null!;
    private Health _health = null!;
    private float _reductionPerTic;
    private bool _isFirst = true;

    public void Init(ActiveSkillData data)
    {
        var values = new Dictionary<StatAttributeType, float> { [StatAttributeType.Durability] = data.Durability };
        _stat.Set(new ReadOnlyDictionary<StatAttributeType, float>(values));
        _health.Set(_stat.Durability.Current, _stat.Durability.Current);
        // Despite the name this is a loss per second, as OnFrame multiplies it by seconds: 600
        // durability over 20 seconds gives 30.
        _reductionPerTic = data.Durability / data.AMTDuration;

        var turret = _turretManagement.Install(0, "Turret_AMT", 1);
        turret.AddSkillBonus(data);
        HitPointBarManager.Instance.RegisterTarget(this);
        if (_isFirst)
            SizeRings(turret.TurretStat.SightRange.Base);
    }

    /// <summary>
    /// Infinite damage outweighs any durability left, so this ends on the same path through OnDied
    /// as ordinary wear.
    /// </summary>
    public void KillSelf() => _health.ApplyDamage(float.PositiveInfinity);

    public override void OnDespawn()
    {
        HitPointBarManager.Instance.UnregisterTarget(this);
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        _stat = Require<Stat>();
        _turretManagement = Require<TurretManagement>();
        _health = Require<Health>();
        _health.OnDied.AddListener(OnDied);

        var skillSystem = Require<SkillSystem>();
        // Subscribed here and not in Init, which runs again on reuse and would double the
        // listeners.
        skillSystem.OnEffectSkillStart.AddListener(message => OnStatusChanged(message.Data.SkillType, holds: true));
        skillSystem.OnEffectSkillStop.AddListener(message => OnStatusChanged(message.EffectType, holds: false));
    }

    protected override void OnFrame(float seconds)
    {
        if (seconds > 0)
            _health.ApplyDamage(_reductionPerTic * seconds);
    }

    private void SizeRings(float sightRange)
    {
        // The sizes are multiplied in place, so a second run would scale them again. A sight range
        // of 470 gives 470 / 235 = 2, which doubles the rings once.
        _isFirst = false;
        foreach (var ring in new[] { _guideLine, _rader, _raderGuideLine })
            ring.StartSize *= sightRange / TemplateSightRange;
    }

    private void OnDied(Health.Died message)
    {
        // Empties slot 0, the one that Init fills again on the next use.
        _turretManagement.Uninstall(0);
        EffectManager.Instance.Play("Expl_Fle_Torpedo_100", Transform.Position with { Z = Depths.Explosions }, Transform.Rotation);
        // As a pool would: no stun and no effect may last into its next use.
        SceneObject.Broadcast<IPoolObject>(static part => part.OnDespawn());
        SceneObject.Active = false;
    }

    private void OnStatusChanged(SkillEffectTable.EffectSkillType type, bool holds)
    {
        if (type != SkillEffectTable.EffectSkillType.Stun)
            return;

        foreach (var turret in _turretManagement.Turrets)
        {
            if (turret?.TurretProjectileLauncher is not { } launcher)
                continue;
            // A stun also releases the trigger. Its end only lifts the ban, so the trigger has to
            // be set again elsewhere before it counts as pulled.
            if (holds)
                launcher.IsTriggered = false;
            launcher.IsDisableAttack = holds;
        }
    }
}
