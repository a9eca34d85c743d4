using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using EffectSkillType = SkillEffectTable.EffectSkillType;

// What hits inflict. Slow, stun, root and silence can hold at once; a repeat restarts the time and doesn't stack.
public sealed partial class SkillSystem
{
    // So far beyond 1 that no bonus brings the factor back above 0.
    private const float RootRate = 999;

    private readonly Status _slow;
    private readonly Status _stun;
    private readonly Status _root;
    private readonly List<ProjectileLauncher> _launchers = [];
    private float _decreaseMovementAccelerationRate;

    // Those of this whole life; skills lend others for as long as they run.
    private Resistance _lastingResistances;

    [Flags]
    private enum Resistance
    {
        None = 0,
        Stun = 1,
        OneShot = 2,
        Slowdown = 4,
        Silence = 8,
        Root = 16,
        Unstoppable = Slowdown | Root,
        Shielded = Stun | Silence | Unstoppable,
    }

    /// <summary>Inflicts a hit's status effect and offers the hit to the shield.</summary>
    /// <param name="stat">The attacker's values.</param>
    /// <param name="hitPoint">Where it struck, in the world.</param>
    /// <param name="health">This actor's.</param>
    /// <param name="skillEffectData">What the hit carries, if anything.</param>
    /// <param name="fixedDamage">Above 0 for a hit that ignores <paramref name="stat"/>.</param>
    /// <returns>Whether the shield took it, so that the hull takes nothing.</returns>
    public bool ApplySkills(StatCopy stat, Vector2 hitPoint, Health health, SkillEffectData? skillEffectData, float fixedDamage)
    {
        var shieldMultiple = 1f;
        if (skillEffectData is { SkillType: EffectSkillType.One_Shot_Kill })
            StartOneShootOneKill(skillEffectData, health);
        else if (skillEffectData is not null && CheckProbability(skillEffectData.Rate))
            Inflict(skillEffectData, hitPoint, ref shieldMultiple);

        if (!IsEnergyShieldActive)
            return false;

        if (fixedDamage > 0)
            ApplyDamageToEnergyShield(fixedDamage, 1);
        else
            Absorb(stat, hitPoint, shieldMultiple);
        return true;
    }

    /// <summary>Rolls whole per cents: 1 always happens, 0 never.</summary>
    public bool CheckProbability(float probability) => probability >= CombatService.RollPercent() / 100f;

    /// <summary>Takes on a resistance for this life; records of other kinds do nothing.</summary>
    public void StartImmune(SkillEffectData? skillData) => _lastingResistances |= skillData?.SkillType switch
    {
        EffectSkillType.StunImmune => Resistance.Stun,
        EffectSkillType.One_Shot_Kill_Immune => Resistance.OneShot,
        _ => Resistance.None,
    };

    public void StartDecreaseMovementAcceleration(SkillEffectData skillEffectData)
    {
        if (Resists(Resistance.Slowdown) || !Begin(_slow, skillEffectData))
            return;

        _decreaseMovementAccelerationRate = skillEffectData.Value;
        SetBrake(_decreaseMovementAccelerationRate, isOn: true);
        OnEffectSkillStart.Route(new(skillEffectData));
    }

    public void StopDecreaseMovementAcceleration()
    {
        if (!End(_slow))
            return;

        SetBrake(_decreaseMovementAccelerationRate, isOn: false);
        OnEffectSkillStop.Route(new(EffectSkillType.Slowdown));
    }

    public void RemoveDecreaseMovementAcceleration() => StopDecreaseMovementAcceleration();

    /// <summary>What a stun does to engines and guns is up to the owner, which hears of it.</summary>
    public void StartStun(SkillEffectData skillEffectData)
    {
        // Even a stun that is resisted breaks a cast.
        StopCastGenerateShield();
        StopCastHeal();
        if (Resists(Resistance.Stun) && !skillEffectData.IgnoreImune || !Begin(_stun, skillEffectData))
            return;

        OnEffectSkillStart.Route(new(skillEffectData));
        StopPlasmaFlare(isCancel: true);
        StopStaticField();
        StopAcceleratedShield();
    }

    public void StopStun()
    {
        if (End(_stun))
            OnEffectSkillStop.Route(new(EffectSkillType.Stun));
    }

    public void StartDisableMove(SkillEffectData skillEffectData)
    {
        if (Resists(Resistance.Root) || !Begin(_root, skillEffectData))
            return;

        SetBrake(RootRate, isOn: true);
        OnEffectSkillStart.Route(new(skillEffectData));
    }

    public void StopDisableMove()
    {
        if (!End(_root))
            return;

        SetBrake(RootRate, isOn: false);
        OnEffectSkillStop.Route(new(EffectSkillType.Root));
    }

    public void RemoveDisableMove() => StopDisableMove();

    /// <summary>Silences the launcher nearest to the hit, and the one that was nearest before it was met.</summary>
    public void StartDisableAttack(Vector2 hitPoint, SkillEffectData skillEffectData)
    {
        if (Resists(Resistance.Silence))
            return;

        ProjectileLauncher? best = null, second = null;
        var bestDistance = skillEffectData.Range * skillEffectData.Range;
        foreach (var launcher in FindLaunchers())
        {
            var distance = Vector2.DistanceSquared(hitPoint, launcher.Transform.Position.AsVector2());
            if (distance <= bestDistance)
                (second, best, bestDistance) = (best, launcher, distance);
        }
        best?.DisableFire(skillEffectData.Duration);
        second?.DisableFire(skillEffectData.Duration);
    }

    public void StopDisableAttack()
    {
        OnEffectSkillStop.Route(new(EffectSkillType.Silence));
        foreach (var launcher in FindLaunchers())
            launcher.EnableFire();
    }

    /// <summary>Leaves one hit point, which the same hit then takes, unless a shield is in its way.</summary>
    public void StartOneShootOneKill(SkillEffectData skillEffectData, Health health)
    {
        if (!Resists(Resistance.OneShot))
            health.RemaindOnePoint();
    }

    private void Inflict(SkillEffectData effect, Vector2 hitPoint, ref float shieldMultiple)
    {
        switch (effect.SkillType)
        {
            case EffectSkillType.Shield_Add_damage: shieldMultiple = effect.Value; break;
            case EffectSkillType.Slowdown: StartDecreaseMovementAcceleration(effect); break;
            case EffectSkillType.Stun: StartStun(effect); break;
            case EffectSkillType.Root: StartDisableMove(effect); break;
            case EffectSkillType.Silence: StartDisableAttack(hitPoint, effect); break;
            case var type when !Enum.IsDefined(type): throw new InvalidOperationException("SkillType이 없습니다.");
        }
    }

    /// <summary>Asks everything that still grants a resistance, so that whichever ends leaves the others theirs.</summary>
    private bool Resists(Resistance resistance)
    {
        var granted = _lastingResistances;
        if (_booster is not null || _hyperBeam is not null)
            granted |= Resistance.Unstoppable;
        if (IsBubbleUp)
            granted |= Resistance.Shielded;
        return (granted & resistance) != 0;
    }

    private void ShakeOffSlowAndRoot()
    {
        RemoveDecreaseMovementAcceleration();
        RemoveDisableMove();
    }

    private void SetBrake(float rate, bool isOn) => SetThrust(-rate, -rate, isOn);

    private List<ProjectileLauncher> FindLaunchers()
    {
        _launchers.Clear();
        SceneObject.FindAll(_launchers, onlyActive: true);
        return _launchers;
    }

    /// <summary>Starts a status's time anew; answers whether it didn't hold before.</summary>
    private bool Begin(Status status, SkillEffectData data)
    {
        _timers.SetTimer(ref status.Timer, status.Stop, data.Duration);
        if (status.Holds)
            return false;

        status.Holds = true;
        status.Visual.Hold(Show(status.EffectId));
        return true;
    }

    /// <summary>Answers whether the status held.</summary>
    private bool End(Status status)
    {
        if (!status.Holds)
            return false;

        status.Holds = false;
        _timers.ClearTimer(status.Timer);
        status.Visual.Stop();
        return true;
    }

    private void ForgetStatusEffects()
    {
        End(_slow);
        End(_stun);
        End(_root);
        _lastingResistances = Resistance.None;
    }

    private sealed class Status(string effectId, Action stop)
    {
        public readonly string EffectId = effectId;
        public readonly Action Stop = stop;
        public readonly EffectSlot Visual = new();
        public TimerHandle Timer;
        public bool Holds;
    }
}
