using System;
using System.Linq;

namespace Halvern.Battle.Actors.Warships;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Tarn.Collections;

/// <summary>An allied ship that flies with the battleship and fights with turrets of its own.</summary>
public abstract class SubBattleship : Actor
{
    private const int BarWidth = 120;

    private Health _health = null!;
    private TurretManagement? _turretManagement;

    /// <summary>The record given to Init; none while it waits in its pool.</summary>
    public WarshipData? Data { get; private set; }

    public float Level { get; private set; }

    /// <summary>Whether it keeps its station; else it roams.</summary>
    public bool IsHold { get; set; }

    /// <summary>Whom it steers to.</summary>
    public Target CurrentTarget { get; private set; } = null!;

    public Body WarshipRigidbody { get; private set; } = null!;

    public Transform WarshipTransform => Transform;

    public Stat WarshipStat { get; private set; } = null!;

    /// <summary>Adds growth by level: flat for durability, as a rate for all else.</summary>
    public static void ApplyBaseAttributeModifiers(Stat stat, IReadOnlyList<(StatAttributeType Key, float Value)>? modifiers, float level)
    {
        if (modifiers is null)
            return;
        foreach (var (key, value) in modifiers)
            stat.AddModifier(key, key == StatAttributeType.Durability ? AttributeModifierType.Base : AttributeModifierType.Rate, value * level);
    }

    public void Init(WarshipData warshipData, float level, Actor? spawner = null)
    {
        ArgumentNullException.ThrowIfNull(warshipData);
        InstallTurrets(warshipData);
        (Data, Level, IsHold) = (warshipData, level, true);
        WarshipStat.Set(warshipData.Attributes);
        _health.Set(WarshipStat.Durability.Current, WarshipStat.Durability.Current);

        var name = StringTable.GetText("Warship_" + warshipData.UniqueID);
        HitPointBarManager.Instance.RegisterTarget(this, name, HitPointBarManager.TargetType.Normal, BarWidth, HitPointBarManager.TargetTraits.Nothing);
        OnInit();
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        (WarshipRigidbody.Velocity, WarshipRigidbody.AngularVelocity) = (default, 0);
        DamageTextManager.Instance.RegisterTarget(this);
    }

    public override void OnDespawn()
    {
        DamageTextManager.Instance.UnregisterTarget(this);
        Data = null;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _health = Require<Health>();
        _turretManagement = Find<TurretManagement>();
        WarshipStat = Require<Stat>();
        CurrentTarget = Require<Target>();
        WarshipRigidbody = Require<Body>();
        _health.OnDied.AddListener(OnDied);
        CurrentTarget.OnTargetRemoved.AddListener(OnTargetRemoved);
    }

    protected virtual void OnDied(Health.Died msg) { }

    protected virtual void OnTargetRemoved(Target.TargetRemoved msg) { }

    protected virtual void OnSpawnerDespawned(Despawned msg) { }

    protected abstract void OnInit();

    private void InstallTurrets(WarshipData warshipData)
    {
        var weapons = warshipData.WeaponIDs;
        if (weapons.All(string.IsNullOrEmpty))
            return;
        if (_turretManagement is null)
        {
            throw new ArgumentException(
                $"데이터가 TurretIds 값을 가지고 있지만 액터가 TurretManagement 컴포넌트를 가지고 있지 않습니다.(UniqueID: {warshipData.UniqueID})",
                nameof(warshipData));
        }

        for (var i = 0; i < weapons.Count; i++)
        {
            if (!string.IsNullOrEmpty(weapons[i]))
                _turretManagement.Install(i, weapons[i], 1);
        }
    }
}
