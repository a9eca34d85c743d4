/*
 * Holds what allied ships have in common and leaves their conduct to derived classes. OnCreated
 * gathers the components and hooks death and target loss to empty virtual methods. Init then gives
 * each life its turrets, record, stats, health and hit point bar, and ends with OnInit, where the
 * derived ship begins its own work. OnSpawn and OnDespawn pair the registration for damage texts.
 */
using System;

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

    /// <summary>Growth by level, which works as an enemy's does.</summary>
    public static void ApplyBaseAttributeModifiers(Stat stat, IReadOnlyList<(StatAttributeType Key, float Value)>? modifiers, float level) =>
        Enemy.ApplyBaseAttributeModifiers(stat, modifiers, level);

    /// <summary>
    /// Needed for each life; it also puts the ship back on station through IsHold, whatever the
    /// last life left there.
    /// </summary>
    public void Init(WarshipData warshipData, float level, Actor? spawner = null)
    {
        ArgumentNullException.ThrowIfNull(warshipData);
        InstallTurrets(warshipData);
        (Data, Level, IsHold) = (warshipData, level, true);
        WarshipStat.Set(warshipData.Attributes);
        // Reads Durability, so the stats must be set first; the ship starts with full health.
        _health.Set(WarshipStat.Durability.Current, WarshipStat.Durability.Current);

        var name = StringTable.GetText("Warship_" + warshipData.UniqueID);
        HitPointBarManager.Instance.RegisterTarget(this, name, HitPointBarManager.TargetType.Normal, BarWidth, HitPointBarManager.TargetTraits.Nothing);
        OnInit();
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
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
        WarshipStat = Require<Stat>();
        CurrentTarget = Require<Target>();
        WarshipRigidbody = Require<Body>();
        _health.OnDied.AddListener(OnDied);
        CurrentTarget.OnTargetRemoved.AddListener(OnTargetRemoved);
    }

    /// <summary>
    /// Death has no effect by default: a ship that should then leave the battle must see to it in
    /// an override.
    /// </summary>
    protected virtual void OnDied(Health.Died message) { }

    protected virtual void OnTargetRemoved(Target.TargetRemoved message) { }

    protected virtual void OnSpawnerDespawned(Despawned message) { }

    protected abstract void OnInit();

    private void InstallTurrets(WarshipData warshipData)
    {
        var weapons = warshipData.WeaponIDs;
        for (var i = 0; i < weapons.Count; i++)
        {
            // An empty entry is passed over but keeps its number: of three entries with the middle
            // one empty, the others are installed at 0 and 2.
            if (!string.IsNullOrEmpty(weapons[i]))
                TurretManagement.Of(this, warshipData.UniqueID, nameof(warshipData)).Install(i, weapons[i], 1);
        }
    }
}
