/*
 * Drives the hull's passive bonuses and its core alarm. Init subscribes to the core energy and to
 * the skill system, and OnDespawn undoes that. Each change of energy may start or cancel the
 * alarm; if the alarm runs out, Discharge starts a skill, and the skill's own start and stop
 * messages switch shield regeneration, core effect and animation. State ties these together: End
 * goes to Warning, then to Activing, and back to End.
 */
namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Gains a shield of its own and then more defence. At every tier, a core that stays low stuns the ship.</summary>
public sealed class Nautilus : HullPassive
{
    public const int ShieldTier = 4;
    public const float PhysicalDefRatePassive = 0.3f;
    public const float OpticalDefRatePassive = 0.3f;

    /// <summary>The share of core energy at or below which the alarm starts.</summary>
    public const float AlarmRate = 0.3f;

    /// <summary>How long the alarm sounds before the discharge.</summary>
    internal float _warningTime = 3;

    internal float _dischargeRate = AlarmRate;

    internal ParticleSystem _coreEffect = null!;
    internal Animator _animator = null!;

    private Stat _stat = null!;
    private SkillSystem _skillSystem = null!;
    private PowerStoneManagement _powerstoneManagement = null!;
    private TimerHandle _warningTimerhandle;
    private TimerHandle _warningSoundTimerhandle;

    public enum DischargeState
    {
        Warning,
        Activing,
        End,
    }

    public DischargeState State { get; private set; } = DischargeState.End;

    public override void Init(Stat stat, SkillSystem skillSystem, TurretManagement turretManagement, BattleshipData data)
    {
        base.Init(stat, skillSystem, turretManagement, data);
        State = DischargeState.End;
        // Init must be matched by one OnDespawn; two in a row would leave each handler registered
        // twice.
        _powerstoneManagement.OnPowerStoneModified.AddListener(OnPowerStoneModify);
        _skillSystem.OnSkillStarted.AddListener(OnSkillStarted);
        _skillSystem.OnSkillStoped.AddListener(OnSkillStoped);
    }

    public override void ActivePassive()
    {
        // The steps add up: tier 4 or 5 has the shield alone, tier 6 and above the shield and both
        // defence rates.
        if (Tier >= ShieldTier)
        {
            _skillSystem.StartInvisibleShield(ActiveSkillData.Shield(SkillIds.EnergyShield, _stat.ShieldDurability.Current, effectUniqueId: ""));
            _skillSystem.StartAutoRegenerateShield();
        }
        if (Tier >= BonusTier)
        {
            _stat.AddModifier(StatAttributeType.PhysicalDefense, AttributeModifierType.Rate, PhysicalDefRatePassive);
            _stat.AddModifier(StatAttributeType.OpticalDefense, AttributeModifierType.Rate, OpticalDefRatePassive);
        }
    }

    public override void OnDespawn()
    {
        EndAlarm(DischargeState.End);
        _powerstoneManagement.OnPowerStoneModified.RemoveListener(OnPowerStoneModify);
        _skillSystem.OnSkillStarted.RemoveListener(OnSkillStarted);
        _skillSystem.OnSkillStoped.RemoveListener(OnSkillStoped);
    }

    protected override void OnCreated()
    {
        _stat = Require<Stat>();
        _skillSystem = Require<SkillSystem>();
        _powerstoneManagement = Require<PowerStoneManagement>();
    }

    private void OnPowerStoneModify(PowerStoneManagement.PowerStoneModified message)
    {
        // With 25 of 100 the share is 0.25 and counts as low; at 40 of 100 a running alarm is
        // called off. In Activing neither branch applies, so energy that changes during the
        // discharge has no effect here.
        var isLow = message.CurrentPowerStone / _stat.MaxCoreEnergy.Current <= _dischargeRate;
        if (isLow && State == DischargeState.End)
            StartAlarm();
        else if (!isLow && State == DischargeState.Warning)
            EndAlarm(DischargeState.End);
    }

    private void StartAlarm()
    {
        State = DischargeState.Warning;
        _warningSoundTimerhandle = UISoundManager.Instance.PlayLoop(UISounds.BossAlarm);
        // The handle is kept so that EndAlarm can cancel the discharge before the time is up.
        TimerManager.Instance.SetTimer(ref _warningTimerhandle, Discharge, _warningTime);
    }

    /// <summary>
    /// Stops sound and timer whatever the state was, since OnDespawn and OnSkillStoped also call it
    /// when no alarm is sounding.
    /// </summary>
    private void EndAlarm(DischargeState next)
    {
        State = next;
        UISoundManager.Instance.StopLoopSound(_warningSoundTimerhandle);
        TimerManager.Instance.ClearTimer(_warningTimerhandle);
    }

    private void Discharge()
    {
        // Leaves Warning before the skill starts, so that energy messages sent meanwhile can
        // neither cancel the alarm nor begin a second one.
        EndAlarm(DischargeState.Activing);
        _skillSystem.StartActSkill(ActiveSkillTable.Instance.GetActiveSkillData(SkillIds.Discharge, 1)!);
    }

    private void OnSkillStarted(SkillSystem.SkillStart message)
    {
        // The message comes for other skills too; only the discharge may touch shield and core.
        if (message.Data.UniqueId != SkillIds.Discharge)
            return;

        _skillSystem.StopAutoRegenerateShield();
        _coreEffect.Stop();
        _animator.Set("IsDischarge", true);
    }

    private void OnSkillStoped(SkillSystem.SkillStoped message)
    {
        if (message.SkillUniqueId != SkillIds.Discharge)
            return;

        // Back to End, from where the next energy message can raise the alarm again if the core is
        // still low.
        EndAlarm(DischargeState.End);
        _skillSystem.StartAutoRegenerateShield();
        _coreEffect.Play();
        _animator.Set("IsDischarge", false);
    }
}
