using System;
using System.Collections.Generic;

namespace Halvern.Battle;

// How enemies mend and protect themselves.
public sealed partial class SkillSystem
{
    private readonly Cast _shieldCast;
    private readonly Cast _healCast;
    private readonly List<InstantImmuneType> _instantImmunes = [];

    public enum InstantImmuneType
    {
        Invincibility,
    }

    /// <summary>After a delay restores a share of the shield as it was raised. Ignored while it runs or in a stun.</summary>
    public void SetCastGenerateShield(float healDelay, float healAmountRate) => Begin(_shieldCast, healDelay, healAmountRate);

    public void StopCastGenerateShield() => End(_shieldCast);

    /// <summary>After a delay restores a share of the maximum hit points. Ignored while it runs or in a stun.</summary>
    public void SetCastHeal(float healDelay, float healAmountRate) => Begin(_healCast, healDelay, healAmountRate);

    public void StopCastHeal() => End(_healCast);

    /// <summary>Grants are counted: two need two removals.</summary>
    public void SetInstantImmune(InstantImmuneType immuneType) => _instantImmunes.Add(immuneType);

    public void RemoveInstantImmnue(InstantImmuneType immuneType) => _instantImmunes.Remove(immuneType);

    public bool HaveInstantImmune(InstantImmuneType immuneType) => _instantImmunes.Contains(immuneType);

    private void CompleteShieldCast()
    {
        Show("Effect_SRecovery");
        RegenerateShield(_originMaxEnergyShieldPoint * _shieldCast.AmountRate, changeMaxRate: 1);
        StopCastGenerateShield();
    }

    private void CompleteHealCast()
    {
        Show("Effect_Recovery");
        _health.ApplyHeal(_health.MaxHitPoint * _healCast.AmountRate);
        StopCastHeal();
    }

    private void Begin(Cast cast, float delay, float amountRate)
    {
        if (cast.IsRunning || _stun.Holds)
            return;

        cast.IsRunning = true;
        cast.AmountRate = amountRate;
        OnSkillCastStart.Route(new(this, delay));
        _timers.SetTimer(ref cast.Timer, cast.Complete, delay);
    }

    private void End(Cast cast)
    {
        if (!cast.IsRunning)
            return;

        Forget(cast);
        OnSkillCastEnd.Route(new(this));
    }

    private void Forget(Cast cast)
    {
        cast.IsRunning = false;
        _timers.ClearTimer(cast.Timer);
    }

    private void ForgetCasts()
    {
        Forget(_shieldCast);
        Forget(_healCast);
        _instantImmunes.Clear();
    }

    private sealed class Cast(Action complete)
    {
        public readonly Action Complete = complete;
        public TimerHandle Timer;
        public float AmountRate;
        public bool IsRunning;
    }
}
