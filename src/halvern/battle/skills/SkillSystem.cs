/*
 * Receives skill requests by id, hands them to the start and stop methods of the single skills,
 * and supplies the helpers these share for modifiers, effects, sounds and messages. A typical
 * start stores its record, announces itself and adds modifiers; the matching stop empties the
 * field through Take, adds the same values negated and routes a message. OnCreated must have
 * fetched the components and managers before any skill runs. OnSpawn and OnDespawn then frame each
 * life: the first listens for the actor's death, which leads to StopAllSkill, and the second drops
 * what is left without a message.
 */
using System;
using System.Diagnostics.CodeAnalysis;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>
/// Everything that skills put on an actor for a time: status effects, the energy shield, casts, immunities and the
/// active skills. Each subject has a file of its own, which also forgets its state when the actor leaves the battle.
/// </summary>
public sealed partial class SkillSystem : ActorComponent
{
    /// <summary>
    /// Listeners can't count on a start before each stop: the repairs and the AMT platforms route a
    /// stop but no start through OnSkillStarted.
    /// </summary>
    public readonly IMessageRouter<SkillStoped> OnSkillStoped = new MessageRouter<SkillStoped>();
    public readonly IMessageRouter<SkillStart> OnSkillStarted = new MessageRouter<SkillStart>();
    public readonly IMessageRouter<EffectSkillStart> OnEffectSkillStart = new MessageRouter<EffectSkillStart>();
    public readonly IMessageRouter<EffectSkillStop> OnEffectSkillStop = new MessageRouter<EffectSkillStop>();
    public readonly IMessageRouter<ShieldPointChanged> OnShieldPointChanged = new MessageRouter<ShieldPointChanged>();
    public readonly IMessageRouter<SkillCastingStart> OnSkillCastStart = new MessageRouter<SkillCastingStart>();
    public readonly IMessageRouter<SkillCastEnd> OnSkillCastEnd = new MessageRouter<SkillCastEnd>();

    /// <summary>
    /// Kept in a field because RemoveListener needs the same delegate that AddListener was given; a
    /// new lambda would not be equal to it.
    /// </summary>
    private readonly Action<Health.Died> _onDied;
    private Stat _stat = null!;
    private Health _health = null!;
    private EffectManagement _effectManagement = null!;
    private TimerManager _timers = null!;
    private SoundManager _sounds = null!;

    public SkillSystem()
    {
        _onDied = _ => StopAllSkill();
        // Each status carries the method that ends it, so Begin can set the timer without knowing
        // which status it handles. Field initialisers can't refer to instance methods, hence the
        // constructor.
        _slow = new("Effect_Negative", StopDecreaseMovementAcceleration);
        _stun = new("Stun_Effect", StopStun);
        _root = new("DisableMoveEffect", StopDisableMove);
        _shieldCast = new(CompleteShieldCast);
        _healCast = new(CompleteHealCast);
        _stopEnergyShield = StopEnergyShield;
    }

    public readonly record struct SkillStoped(string SkillUniqueId, bool IsCancel) : IMessage;

    public readonly record struct SkillStart(ActiveSkillData Data) : IMessage;

    public readonly record struct EffectSkillStart(SkillEffectData Data) : IMessage;

    public readonly record struct EffectSkillStop(SkillEffectTable.EffectSkillType EffectType) : IMessage;

    public readonly record struct ShieldPointChanged(SkillSystem Sender, float Prev, float CurrentShieldPoint, float MaxShieldPoint) : IMessage
    {
        /// <summary>
        /// A fraction of the maximum, so 30 of 120 points gives 0.25; it needs a MaxShieldPoint
        /// above 0.
        /// </summary>
        public float PrevNormalized => Prev / MaxShieldPoint;

        public float CurrentNormalized => CurrentShieldPoint / MaxShieldPoint;
    }

    public readonly record struct SkillCastingStart(SkillSystem SenderSkillsystem, float CastingTime) : IMessage;

    public readonly record struct SkillCastEnd(SkillSystem SenderSkillsystem) : IMessage;

    /// <summary>Starts the skill that a record names; one without code of its own does nothing.</summary>
    public void StartActSkill(ActiveSkillData data)
    {
        // A new skill needs a case here and one under the same id in StopActSkill, or a stop
        // request for it is silently ignored.
        switch (data.UniqueId)
        {
            case SkillIds.PlasmaFlare: StartPlasmaFlare(data); break;
            case SkillIds.EnergyShield: StartEnergyShield(data); break;
            case SkillIds.HyperBooster: StartBooster(data); break;
            case SkillIds.HyperBeam: StartHyperBeam(data); break;
            case SkillIds.StaticField: StartStaticField(data); break;
            case SkillIds.AcceleratedShield: StartAcceleratedShield(data); break;
            case SkillIds.EmergencyRepairs: StartEmergencyRepairs(data); break;
            case SkillIds.Discharge: StartDischarge(data); break;
            case SkillIds.AMT: SpawnAMT(data); break;
            case SkillIds.EmergencyBooster: StartEmergencyBooster(data); break;
        }
    }

    public void StopActSkill(ActiveSkillData data)
    {
        // Either booster id stops whichever booster runs, and the message names the one that ran.
        // A hyper beam still being cast ignores the request, and for a discharge or a platform the
        // stop is only an announcement.
        switch (data.UniqueId)
        {
            case SkillIds.PlasmaFlare: StopPlasmaFlare(isCancel: false); break;
            case SkillIds.EnergyShield: StopEnergyShield(); break;
            case SkillIds.HyperBooster: StopBooster(); break;
            case SkillIds.HyperBeam: StopHyperBeam(); break;
            case SkillIds.StaticField: StopStaticField(); break;
            case SkillIds.AcceleratedShield: StopAcceleratedShield(); break;
            case SkillIds.EmergencyRepairs: StopEmergencyRepairs(); break;
            case SkillIds.Discharge: StopDischarge(); break;
            case SkillIds.AMT: EndAMT(); break;
            case SkillIds.EmergencyBooster: StopEmergencyBooster(); break;
        }
    }

    /// <summary>For a death or a mission's end. Toggles, repairs under way, a discharge and platforms go on.</summary>
    public void StopAllSkill()
    {
        StopPlasmaFlare(isCancel: true);
        StopHyperBeam();
        StopBooster();
        if (_currentEnergyShieldPoint > 0)
            StopEnergyShield();
        StopAutoRegenerateShield();
        StopCastGenerateShield();
        StopCastHeal();
        StopDecreaseMovementAcceleration();
        // Unlike slow, root and stun, silence has no Status to tell whether it holds, so this
        // routes its stop message and enables the active launchers every time.
        StopDisableAttack();
        StopDisableMove();
        StopStun();
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        // Paired with the removal in OnDespawn; without that, a second life would add the listener
        // again.
        _health.OnDied.AddListener(_onDied);
        SetShieldCollider(false);
    }

    /// <summary>Nothing is announced here. Modifiers and visuals end with the stat and the effect management.</summary>
    public override void OnDespawn()
    {
        _health.OnDied.RemoveListener(_onDied);
        // The fields and the timers in the shared TimerManager outlive a single life. A booster
        // timer left running, for example, could call StopBooster in the next one and cut short a
        // booster started there.
        ForgetStatusEffects();
        ForgetShield();
        ForgetCasts();
        ForgetAreaSkills();
        ForgetSupportSkills();
        ForgetHyperBeam();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _stat = Require<Stat>();
        _health = Require<Health>();
        _effectManagement = Require<EffectManagement>();
        _bodyTopedoCollider = Require<Circle>();
        // Copied once at creation, so later changes to the collider's radius leave this value as
        // the one to return to.
        _bodyColliderOriginRadius = _bodyTopedoCollider.Radius;
        _timers = TimerManager.Instance;
        _sounds = SoundManager.Instance;
    }

    /// <summary>Empties the field that holds a running skill; answers whether one ran.</summary>
    private static bool Take(ref ActiveSkillData? running, [NotNullWhen(true)] out ActiveSkillData? data)
    {
        (data, running) = (running, null);
        // Both right-hand values were read before either variable was written, so data has the old
        // record while the field is already null. A second stop, even one set off by a listener
        // during the first, gets false and can't take the modifiers off twice.
        return data is not null;
    }

    /// <summary>
    /// For ends that are not cancellations; StopPlasmaFlare takes its own isCancel instead.
    /// </summary>
    private void RouteStopped(string skillId) => OnSkillStoped.Route(new(skillId, IsCancel: false));

    /// <summary>
    /// The effect is returned so that a lasting skill can hold it in an EffectSlot and stop it
    /// later; Repair ignores it.
    /// </summary>
    private Effect Show(string effectId) => _effectManagement.Play(effectId, Transform, EffectBindingType.PosRot);

    /// <summary>A sound that follows the actor holds its source until it is stopped, so each use ends the one before.</summary>
    private void Sound(ref SoundHandle handle, string soundId, bool loop)
    {
        // Lets one handle serve successive sounds: the hyper beam's firing loop replaces its ready
        // loop this way.
        _sounds.Stop(handle);
        handle = _sounds.Play(soundId, loop, Transform);
    }

    private void SetThrust(ActiveSkillData data, bool isOn) =>
        SetThrust(data.AdditionalMovementAccelerationRate, data.AdditionalRotationAccelerationRate, isOn);

    /// <summary>
    /// Rates may be negative, which is how SetBrake slows: a slow of 0.3 arrives as -0.3, adds -0.3
    /// when it begins and +0.3 when it ends.
    /// </summary>
    private void SetThrust(float movementRate, float rotationRate, bool isOn)
    {
        SetModifier(StatAttributeType.MovementAcceleration, AttributeModifierType.Rate, movementRate, isOn);
        SetModifier(StatAttributeType.RotationAcceleration, AttributeModifierType.Rate, rotationRate, isOn);
    }

    private void SetDefense(ActiveSkillData data, bool isOn)
    {
        SetModifier(StatAttributeType.OpticalDefense, AttributeModifierType.Rate, data.OpticalDefRate, isOn);
        SetModifier(StatAttributeType.PhysicalDefense, AttributeModifierType.Rate, data.PhysicalDefRate, isOn);
    }

    /// <summary>
    /// Nothing is looked up or removed: switching off adds the opposite, so +0.25 is cancelled by
    /// -0.25. Every switch-on therefore needs exactly one switch-off with the same value, which is
    /// why callers keep the record or rate they started with.
    /// </summary>
    private void SetModifier(StatAttributeType attribute, AttributeModifierType type, float value, bool isOn) =>
        _stat.AddModifier(attribute, type, isOn ? value : -value);
}
