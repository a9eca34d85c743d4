/*
 * Turns skill records into temporary changes of the actor's stats and takes them back when the
 * skill ends. StartActSkill and StopActSkill lead here; the boosters, the accelerated shield and
 * the repairs keep their running record in a nullable field, so null means not running and a stop
 * undoes the very values the start applied. Unless stopped sooner, a booster ends by timer and the
 * repairs' defence by a task, while the accelerated shield lasts until a stop request or a stun.
 * Discharge keeps no record: it stuns its own actor, and its timer only announces the end.
 */
using System.Collections;

namespace Halvern.Battle;

using Engine;

// The skills that change the actor itself: both boosters, the accelerated shield, repairs and the discharge.
public sealed partial class SkillSystem
{
    private readonly EffectSlot _boostParticle = new();
    private readonly EffectSlot _acceleratedShieldEffect = new();
    private ActiveSkillData? _booster;
    private ActiveSkillData? _acceleratedShield;
    private ActiveSkillData? _repairs;
    /// <summary>
    /// Must be set before SetBoost and stay unchanged until StopBooster is done, which reads it to
    /// take off the defence and to announce the right id.
    /// </summary>
    private bool _isEmergencyBooster;
    private bool _isRepairPending;
    private FrameTask? _repairTask;
    private TimerHandle _boosterTimerHandle;
    private TimerHandle _disChargeTimerHandle;
    private SoundHandle _boosterSound;

    /// <summary>While a booster of either kind runs, this only starts its time anew.</summary>
    public void StartBooster(ActiveSkillData data) => Boost(data, isEmergency: false);

    /// <summary>As <see cref="StartBooster"/>, with more defence.</summary>
    public void StartEmergencyBooster(ActiveSkillData data) => Boost(data, isEmergency: true);

    /// <summary>Stops the booster that runs, whichever it is.</summary>
    public void StopBooster()
    {
        if (!Take(ref _booster, out var data))
            return;

        _boostParticle.Stop();
        _sounds.Stop(_boosterSound);
        _timers.ClearTimer(_boosterTimerHandle);
        SetBoost(data, isOn: false);
        RouteStopped(_isEmergencyBooster ? SkillIds.EmergencyBooster : SkillIds.HyperBooster);
    }

    /// <inheritdoc cref="StopBooster"/>
    public void StopEmergencyBooster() => StopBooster();

    public void StartAcceleratedShield(ActiveSkillData data)
    {
        // A repeat is dropped, since a second set of modifiers would outlast the single stop.
        if (_acceleratedShield is not null)
            return;

        _acceleratedShield = data;
        OnSkillStarted.Route(new(data));
        _acceleratedShieldEffect.Hold(Show(data.EffectUniqueId));
        SetAcceleratedShield(data, isOn: true);
    }

    public void StopAcceleratedShield()
    {
        if (!Take(ref _acceleratedShield, out var data))
            return;

        _acceleratedShieldEffect.Stop();
        SetAcceleratedShield(data, isOn: false);
        RouteStopped(SkillIds.AcceleratedShield);
    }

    public void StartEmergencyRepairs(ActiveSkillData data)
    {
        _isRepairPending = true;
        // The cast runs on _plasmaFlareTimerHandle, so whatever sets or clears that timer takes
        // the waiting repair with it; _isRepairPending remembers that one was waiting.
        _timers.SetTimer(ref _plasmaFlareTimerHandle, () => Repair(data), data.CastTime);
    }

    public void StopEmergencyRepairs()
    {
        EndRepairDefense();
        RouteStopped(SkillIds.EmergencyRepairs);
    }

    /// <summary>The actor stuns itself; that stun ends by its own time.</summary>
    public void StartDischarge(ActiveSkillData data)
    {
        OnSkillStarted.Route(new(data));
        if (SkillEffectTable.Instance.GetSkillEffectData(data.SkillEffectUniqueId) is { } stun)
            StartStun(stun);
        // Separate from the stun's own Duration: the end is announced after DurationTime even if
        // the stun was resisted or lasts longer.
        _timers.SetTimer(ref _disChargeTimerHandle, StopDischarge, data.DurationTime);
    }

    public void StopDischarge() => RouteStopped(SkillIds.Discharge);

    private void Boost(ActiveSkillData data, bool isEmergency)
    {
        // Once _booster is set, Resists refuses new slows and roots but doesn't lift those that
        // already hold, so they are ended here.
        ShakeOffSlowAndRoot();
        // A repeat gets this far too. With a hyper booster running, an emergency request resets
        // the time to its own DurationTime but adds no defence, and the stop still announces the
        // hyper booster.
        _timers.SetTimer(ref _boosterTimerHandle, StopBooster, data.DurationTime);
        if (_booster is not null)
            return;

        (_booster, _isEmergencyBooster) = (data, isEmergency);
        OnSkillStarted.Route(new(data));
        SetBoost(data, isOn: true);
        _boostParticle.Hold(Show(data.EffectUniqueId));
        Sound(ref _boosterSound, isEmergency ? "Skill_DashBooster" : "Skill_HyperBooster", loop: true);
    }

    private void SetBoost(ActiveSkillData data, bool isOn)
    {
        SetThrust(data, isOn);
        if (_isEmergencyBooster)
            SetDefense(data, isOn);
    }

    private void SetAcceleratedShield(ActiveSkillData data, bool isOn)
    {
        SetThrust(data, isOn);
        SetModifier(StatAttributeType.ShieldRegen, AttributeModifierType.Base, data.ShieldRegen, isOn);
        // Negated to shorten the period: a ShieldRegenTic of 0.2 adds -0.2 at the start and +0.2
        // at the stop.
        SetModifier(StatAttributeType.ShieldRegenTic, AttributeModifierType.Rate, -data.ShieldRegenTic, isOn);
        // The new period counts at once; but a discharge, whose stun ends this skill, must keep its pause.
        if (_timers.IsTimerExists(_autoRegenerateShield))
            StartAutoRegenerateShield();
    }

    private void Repair(ActiveSkillData data)
    {
        _isRepairPending = false;
        Show(data.EffectUniqueId);
        _health.ApplyPercentHeal(data.RepairDurability);

        // Defence from an earlier repair may still hold. Taking it off first prevents stacking,
        // and stopping its task keeps that from ending the new defence early.
        EndRepairDefense();
        _repairs = data;
        SetDefense(data, isOn: true);
        _repairTask = this.StartTask(EndLater());

        IEnumerator EndLater()
        {
            yield return data.DurationTime;
            StopEmergencyRepairs();
        }
    }

    private void EndRepairDefense()
    {
        _repairTask?.Stop();
        if (Take(ref _repairs, out var data))
            SetDefense(data, isOn: false);
    }

    /// <summary>Their timer is gone; their button must hear of it, or it would wait for ever.</summary>
    private void DropPendingRepairs()
    {
        if (!_isRepairPending)
            return;

        _isRepairPending = false;
        RouteStopped(SkillIds.EmergencyRepairs);
    }

    private void ForgetSupportSkills()
    {
        // Left set, _booster would make the next life resist slow and root and keep Boost from
        // applying anything.
        _booster = _acceleratedShield = _repairs = null;
        _isRepairPending = false;
        _repairTask?.Stop();
        _timers.ClearTimer(_boosterTimerHandle);
        _timers.ClearTimer(_disChargeTimerHandle);
        _sounds.Stop(_boosterSound);
    }
}
