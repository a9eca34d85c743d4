/*
 * Steers and moves the player's ship and keeps its stats, turrets and effects in step with
 * enhancements and skills. OnCreated fetches the components and subscribes to their events,
 * OnSpawn clears the motion of an earlier use, and Init supplies the records. OnStep does nothing
 * until Init has set the data, and OnDespawn takes it away again. The turret handlers read both
 * the data and the first module, so no turret may be installed before Init has stored them.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Halvern.Battle.UI;
using Tarn;
using static SkillEffectTable;

/// <summary>The player's ship. It never stops: the joystick only chooses where it heads.</summary>
public sealed class Battleship : Actor
{
    private const float HyperBoosterSize = 2.5f;

    internal Transform _model = null!;

    /// <summary>How far it banks, in degrees, when it turns as fast as its hull allows.</summary>
    internal float _rollingAngle = 5;

    internal List<ParticleSystem> _boosters = [];
    internal ParticleSystem[] _leftSideThrusters = [];
    internal ParticleSystem[] _rightSideThrusters = [];

    private Circle _collider = null!;
    private Body _rigidbody2D = null!;
    private Stat _stat = null!;
    private Health _health = null!;
    private TurretManagement _turretManagement = null!;
    private BattleshipSkillManagement _skillManagement = null!;
    private EffectManagement _effectManagement = null!;
    private BattleshipData? _data;
    private BattleshipModuleData? _module;
    private float _drag;
    private float _targetRotation;
    private float _currentRollingAngle;
    /// <summary>
    /// The pull contained in the velocity that the last step set. Despite its name it is added as a
    /// velocity, and the next step subtracts it to find the ship's own speed.
    /// </summary>
    private Vector2 _addedForce;
    /// <summary>
    /// The wish of the previous step, which need not be what the thrusters are showing.
    /// </summary>
    private SideThrusterType _wantedThruster;
    private bool _areBoostersEnlarged;

    /// <summary>
    /// The values match the results of MathF.Sign, which SideThrusterFor casts straight to this
    /// type; renumbering them would break that.
    /// </summary>
    public enum SideThrusterType
    {
        Left = -1,
        None = 0,
        Right = 1,
    }

    /// <summary>The record given to <see cref="Init"/>; only a ship in battle has one.</summary>
    public BattleshipData Data => _data!;

    /// <summary>Without one, the ship keeps to the heading that was asked for last.</summary>
    public BattleshipController? Controller { get; set; }

    public bool IsContinueMove { get; set; }

    public PowerStoneManagement PowerStoneManagement { get; private set; } = null!;

    public IBattleshipHandle BattleshipHandle { get; private set; } = null!;

    public SkillSystem Skillsystem { get; private set; } = null!;

    public BattleshipEnhanceManagement EnhanceManagement { get; private set; } = null!;

    /// <summary>Sets a freshly spawned ship up for its battle. Its level is that of the first module.</summary>
    public void Init(
        BattleshipData battleshipData, BattleshipModuleData[] modules, BattleshipEnhanceData[] enhances, ActiveSkillData[] skills)
    {
        ArgumentNullException.ThrowIfNull(battleshipData);
        _data = battleshipData;
        ArgumentNullException.ThrowIfNull(_data.BaseStat);
        _stat.Set(_data.BaseStat.Attributes);
        ArgumentNullException.ThrowIfNull(_data.TierStat);
        // The list pattern fails on null as well as on an empty array, so both end in this
        // exception.
        _module = modules is [var first, ..]
            ? first
            : throw new ArgumentException($"'{_data.UniqueId}' needs a module: the first one gives the ship its level.", nameof(modules));
        _stat.AddModifiers(_data.TierStat, _data.UpgradeValue, _module.UpgradeValue);
        RequireAll(enhances, nameof(enhances));
        RequireAll(skills, nameof(skills));

        // This has to follow the modifiers above, so that tier and upgrades are part of the
        // durability that becomes the starting health.
        _health.Set(_stat.Durability.Current, _stat.Durability.Current);
        EnhanceManagement.Set(enhances);
        _skillManagement.Set(skills);

        IsContinueMove = true;
        // Worked out once from base values, while OnStep passes the current acceleration. A
        // modifier on acceleration therefore works against an unchanged drag.
        _drag = MovementService.CalculateDrag(_stat.MovementSpeed.Base, _stat.MovementAcceleration.Base);
        // OnStep derives the next speed from the present velocity, so this lets the ship begin at
        // its movement speed instead of gathering it from zero.
        _rigidbody2D.Velocity = Vector2.UnitY * _stat.MovementSpeed.Current;

        BattleshipHandle.Init(_stat, Skillsystem, _turretManagement, _data);
        EnhanceManagement.SetBasePowerstoneRange(_data.BaseStat.PowerStoneSensorRange);
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        // OnStep applies the ship's own drag when it calculates the speed; drag in the physics
        // body would slow it a second time.
        _rigidbody2D.Drag = _rigidbody2D.AngularDrag = 0;
        // A pull left over from an earlier use would be subtracted from a velocity that doesn't
        // contain it.
        _addedForce = Vector2.Zero;
        _targetRotation = _currentRollingAngle = 0;
        _model.SetLocalEulerAnglesY(0);
        StopTurning();
        DamageTextManager.Instance.RegisterTarget(this);
    }

    public override void OnDespawn()
    {
        DamageTextManager.Instance.UnregisterTarget(this);
        EnableSideThruster(SideThrusterType.None);
        // Restores the sizes if the ship goes while the booster skill still runs; otherwise its
        // next use would begin with enlarged flames.
        EnlargeBoosters(false);
        _data = null;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Require<Circle>();
        _rigidbody2D = Require<Body>();
        _stat = Require<Stat>();
        _health = Require<Health>();
        _turretManagement = Require<TurretManagement>();
        _skillManagement = Require<BattleshipSkillManagement>();
        _effectManagement = Require<EffectManagement>();
        EnhanceManagement = Require<BattleshipEnhanceManagement>();
        Skillsystem = Require<SkillSystem>();
        PowerStoneManagement = Require<PowerStoneManagement>();
        BattleshipHandle = Require<IBattleshipHandle>();

        _health.OnDied.AddListener(OnDied);
        _turretManagement.OnTurretInstalled.AddListener(OnTurretInstalled);
        _turretManagement.OnTurretUninstalled.AddListener(OnTurretUninstalled);
        EnhanceManagement.OnEnhanceAdded.AddListener(OnEnhanceAdded);
        EnhanceManagement.OnEnhanceRemoved.AddListener(OnEnhanceRemoved);
        Skillsystem.OnEffectSkillStart.AddListener(OnEffectSkillStarted);
        Skillsystem.OnEffectSkillStop.AddListener(OnEffectSkillStoped);
        Skillsystem.OnSkillStarted.AddListener(OnSkillStarted);
        Skillsystem.OnSkillStoped.AddListener(OnSkillStoped);
    }

    protected override void OnStep(float seconds)
    {
        if (_data is null)
            return;

        // The bank follows the angular velocity of the previous step, because the new one is only
        // set at the end.
        Roll(seconds);
        // A released stick gives zero, which has no heading, so the last target stays and the ship
        // completes its turn.
        if (Controller is { Direction: var direction } && direction != Vector2.Zero)
            _targetRotation = Maths.Heading(direction);

        // The signed rest of the turn in degrees, not a turn to the left: from 350 to 10 it is 20,
        // the short way round.
        var turnLeft = Maths.DeltaAngle(_rigidbody2D.Heading, _targetRotation);
        var angularVelocity = RotationService.CalculateAngularVelocity(
            turnLeft, _rigidbody2D.AngularVelocity, _stat.RotationSpeed.Current, _stat.RotationAcceleration.Current, seconds);
        WantSideThruster(SideThrusterFor(turnLeft, angularVelocity));

        // A pull is no speed of the ship's own: counted as such, it would add up step by step.
        var ownSpeed = (_rigidbody2D.Velocity - _addedForce).Length();
        var speed = MovementService.CalculateSpeed(ownSpeed, _drag, _stat.MovementAcceleration.Current, seconds);
        // Uses the heading that the body will have after this step's turn, so the ship moves where
        // it points.
        var heading = Maths.Direction(_rigidbody2D.Heading + angularVelocity * seconds);
        // Replaced only after the old value has served above. With a velocity of (3, 10) and an
        // old pull of (3, 0), the ship's own speed is 10.
        _addedForce = Force;
        Stage.SetVelocity(_rigidbody2D, angularVelocity, heading * speed + _addedForce);
    }

    private static void RequireAll<T>(T[] records, string name) where T : class
    {
        // A null array and a null element are both refused, but an empty array passes.
        if (records is null || Array.IndexOf(records, null) >= 0)
            throw new ArgumentNullException(name);
    }

    private void Roll(float seconds)
    {
        // Measured against the base rotation speed, so modifiers on the current one don't change
        // what counts as a full bank.
        _currentRollingAngle = RotationService.Roll(
            _currentRollingAngle, _rollingAngle, _rigidbody2D.AngularVelocity, _stat.RotationSpeed.Base, seconds);
        _model.SetLocalEulerAnglesY(_currentRollingAngle);
    }

    /// <summary>The side that speeds the turn up or brakes it; in an even turn, the one that began it.</summary>
    private SideThrusterType SideThrusterFor(float turnLeft, float angularVelocity)
    {
        // Within one degree of the target the thrusters rest, whatever small corrections are still
        // made.
        if (MathF.Abs(turnLeft) < 1)
            return SideThrusterType.None;
        var before = _rigidbody2D.AngularVelocity;
        // The body still has its old angular velocity here. Going from 10 to 14 gives 1, Right;
        // braking from 14 to 10 gives -1, Left; holding 14 falls back on its own sign, Right.
        // Holding 0 gives None.
        return (SideThrusterType)MathF.Sign(Maths.Approximately(angularVelocity, before) ? before : angularVelocity - before);
    }

    // Only a wish that lasts for two steps counts, so that the thrusters don't chatter.
    private void WantSideThruster(SideThrusterType type)
    {
        // A new wish is only remembered at first and the thrusters stay as they are. After Right,
        // a single Left followed by Right, Right changes nothing.
        if (type == _wantedThruster)
            EnableSideThruster(type);
        _wantedThruster = type;
    }

    /// <summary>
    /// Sets both sides on each call, so they can't burn together, and None puts out both.
    /// </summary>
    private void EnableSideThruster(SideThrusterType type)
    {
        foreach (var thruster in _leftSideThrusters)
            thruster.Emits = type == SideThrusterType.Left;
        foreach (var thruster in _rightSideThrusters)
            thruster.Emits = type == SideThrusterType.Right;
    }

    private void StopTurning()
    {
        _rigidbody2D.AngularVelocity = 0;
        // The remembered wish is reset as well, or an old one could count as its first step and
        // light a thruster too early.
        EnableSideThruster(_wantedThruster = SideThrusterType.None);
    }

    private void OnTurretInstalled(TurretManagement.TurretInstalled message)
    {
        var turret = message.Turret;
        foreach (var (attribute, rate) in Data.BaseStat!.TurretAttributes)
            turret.TurretStat.AddModifier(attribute, AttributeModifierType.Rate, rate);
        turret.TurretStat.AddModifiers(Data.TurretTierStat, Data.UpgradeValue, _module!.UpgradeValue);

        // OnEnhanceAdded reaches only turrets already in place, so a newcomer is given the totals
        // gathered so far.
        var totals = EnhanceManagement;
        AddTurretEnhance(turret, totals.PhysicalDamage, totals.PhysicalAttackSpeed, totals.OpticalDamage, totals.OpticalAttackSpeed);
        // The turret's own enhancement must come after the totals. Added before, it would be
        // contained in them and also arrive through OnEnhanceAdded.
        if (!string.IsNullOrEmpty(turret.Data.BattleshipEnhanceId))
            EnhanceManagement.Add(turret.Data.BattleshipEnhanceId, turret.Data.BattleshipEnhanceLevel);
    }

    private void OnTurretUninstalled(TurretManagement.TurretUninstalled message)
    {
        // Takes back the same id and level that the turret brought along, so its bonus doesn't
        // outlast it on the others.
        var data = message.Turret.Data;
        if (!string.IsNullOrEmpty(data.BattleshipEnhanceId))
            EnhanceManagement.Remove(data.BattleshipEnhanceId, data.BattleshipEnhanceLevel);
    }

    private void OnEnhanceAdded(BattleshipEnhanceManagement.EnhanceAdded message)
    {
        // This is the share of one enhancement and not the total, since the turrets already carry
        // the earlier ones.
        var step = message.Data;
        foreach (var turret in InstalledTurrets())
            AddTurretEnhance(turret, step.PhysicalDamage, step.PhysicalAttackSpeed, step.OpticalDamage, step.OpticalAttackSpeed);

        // The first match decides the effect, so a step with both optical and physical damage
        // shows only the optical one.
        if (step.OpticalDamage > 0)
        {
            ShowEnhance("Enhance_Optical_FX");
        }
        else if (step.PhysicalDamage > 0)
        {
            ShowEnhance("Enhance_Physical_FX");
        }
        else if (step.PowerStoneSensorRange > 0)
        {
            // Sized by the range that the management holds now, not by the share of this step.
            ShowEnhance("Enhance_Sensor_FX", size: EnhanceManagement.PowerStoneSensorRange);
        }
        else if (step.MaxCoreEnergy > 0)
        {
            AddCoreTechEnhance(step.GenerateCoreValue, step.MaxCoreEnergy);
            ShowEnhance("Enhance_Physical_FX");
        }
    }

    private void OnEnhanceRemoved(BattleshipEnhanceManagement.EnhanceRemoved message)
    {
        var step = message.Data;
        foreach (var turret in InstalledTurrets())
            RemoveTurretEnhance(turret, step.PhysicalDamage, step.PhysicalAttackSpeed, step.OpticalDamage, step.OpticalAttackSpeed);
    }

    /// <summary>A turret takes only the bonuses of its own kind of damage.</summary>
    private static void AddTurretEnhance(
        Turret turret, float physicalDamage, float physicalAttackSpeed, float opticalDamage, float opticalAttackSpeed)
    {
        var (attribute, damage, attackSpeed) = turret.Data.DamageProperty == DamagePropertyType.Physical
            ? (StatAttributeType.PhysicalDamage, physicalDamage, physicalAttackSpeed)
            : (StatAttributeType.OpticalDamage, opticalDamage, opticalAttackSpeed);
        turret.TurretStat.AddModifier(attribute, AttributeModifierType.Rate, damage);
        turret.TurretStat.AddModifier(StatAttributeType.AttackSpeed, AttributeModifierType.Base, attackSpeed);
    }

    /// <summary>
    /// Removal adds the negative amounts, which relies on modifiers of one type being summed: 0.2
    /// and -0.2 cancel out, whereas factors of 1.2 and 0.8 would leave 0.96.
    /// </summary>
    private static void RemoveTurretEnhance(
        Turret turret, float physicalDamage, float physicalAttackSpeed, float opticalDamage, float opticalAttackSpeed) =>
        AddTurretEnhance(turret, -physicalDamage, -physicalAttackSpeed, -opticalDamage, -opticalAttackSpeed);

    private void AddCoreTechEnhance(float generateCoreValue, float maxCoreRate)
    {
        _stat.AddModifier(StatAttributeType.MaxCoreEnergy, AttributeModifierType.Rate, maxCoreRate);
        _stat.AddModifier(StatAttributeType.GenerateCoreValue, AttributeModifierType.Base, generateCoreValue);
    }

    private void ShowEnhance(string effectId, float size = 1) => _effectManagement.Play(effectId, Transform, EffectBindingType.Pos, size);

    /// <summary>
    /// OfType also drops null entries, so callers needn't check for empty slots.
    /// </summary>
    private IEnumerable<Turret> InstalledTurrets() => _turretManagement.Turrets.OfType<Turret>();

    private void OnEffectSkillStarted(SkillSystem.EffectSkillStart message)
    {
        // A stun silences the turrets and stalls the stats, while a root goes straight to the part
        // below that both share.
        if (message.Data.SkillType is EffectSkillType.Stun)
        {
            _turretManagement.SetFireEnabled(false);
            Stall.Begin(_stat);
        }
        if (message.Data.SkillType is EffectSkillType.Stun or EffectSkillType.Root)
        {
            _boosters.ForEach(static booster => booster.Stop());
            // Clears the spin at once, so the next step calculates its turn from zero.
            StopTurning();
        }
    }

    private void OnEffectSkillStoped(SkillSystem.EffectSkillStop message)
    {
        if (message.EffectType is EffectSkillType.Stun)
        {
            _turretManagement.SetFireEnabled(true);
            Stall.End(_stat);
        }
        if (message.EffectType is EffectSkillType.Stun or EffectSkillType.Root)
            _boosters.ForEach(static booster => booster.Play());
    }

    private void OnSkillStarted(SkillSystem.SkillStart message)
    {
        if (message.Data.UniqueId == SkillIds.HyperBooster)
            EnlargeBoosters(true);
    }

    private void OnSkillStoped(SkillSystem.SkillStoped message)
    {
        if (message.SkillUniqueId == SkillIds.HyperBooster)
            EnlargeBoosters(false);
    }

    private void EnlargeBoosters(bool enlarged)
    {
        // Sizes are multiplied and divided in place, so a repeated call must do nothing. A size of
        // 2 becomes 5 and then 2 again, but two starts in a row would make it 12.5.
        if (enlarged == _areBoostersEnlarged)
            return;
        _areBoostersEnlarged = enlarged;
        foreach (var booster in _boosters)
            booster.StartSize = enlarged ? booster.StartSize * HyperBoosterSize : booster.StartSize / HyperBoosterSize;
    }

    private void OnDied(Health.Died message)
    {
        if (Data.DestructionFxId != "")
            EffectManager.Instance.Play(Data.DestructionFxId, _collider.Bounds.Center with { Z = Depths.TorpedoBlasts }, Quaternion.Identity);
        // Comes last because despawning clears the record from which the effect is read.
        Stage.Despawn(this);
    }
}
