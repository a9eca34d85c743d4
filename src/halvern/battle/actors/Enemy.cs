/*
 * Runs the life of a hostile actor that is pooled and used again. OnCreated finds the components
 * and adds the listeners that last as long as the object; OnSpawn clears the flags of the previous
 * life, and Init then fills in record, level, stats, health, target and hit-point bar before it
 * hands over to the subclass through OnInit. OnDespawn takes back what Init hung on the battleship
 * and the spawner. Subclasses steer the rest through the virtual handlers, of which OnDied drops
 * the power stones by default.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.UI;
using Tarn.Collections;

/// <summary>The number counts too: a hit-point bar is that many times as wide as a small one.</summary>
public enum EnemySize
{
    /// <summary>
    /// Counting starts at 1 because RegisterHitPointBar multiplies by the number; a size of 0 would
    /// give a bar without width.
    /// </summary>
    Small = 1,
    Middle,
    Large,
}

/// <summary>Turns a record and a level into a hostile actor. How it flies and fights is up to its kind.</summary>
public abstract class Enemy : Actor
{
    private const int BarWidth = 60;
    private const int BossBarWidth = 90;

    internal float _dropRadius_Min = 20;
    internal float _dropRadius_Max = 80;
    internal EnemySize _size = EnemySize.Small;
    internal bool _isBoss;

    protected Circle _collider = null!;
    protected Stat _stat = null!;
    protected Health _health = null!;
    protected Target _target = null!;
    protected ProjectileData? _projectileData;

    private readonly Action<Health.Died> _onBattleshipDied;
    private readonly Action<Despawned> _onSpawnerDespawned;
    private Health? _battleshipHealth;

    /// <summary>
    /// Made once per object, so that every life hands the same two delegates to AddListener and
    /// RemoveListener and allocates no new ones.
    /// </summary>
    protected Enemy() => (_onBattleshipDied, _onSpawnerDespawned) = (OnBattleshipDied, OnSpawnerDespawned);

    /// <summary>The record of this life; none in the pool.</summary>
    public EnemyData Data { get; private set; } = null!;

    public float Level { get; private set; }

    /// <summary>Who summoned it, for as long as that one is in the battle.</summary>
    public Actor? Spawner { get; private set; }

    public bool IsBoss => _isBoss;

    public EnemySize Size => _size;

    public Health GetHealth => _health;

    public Body GetPhysicsBody { get; private set; } = null!;

    /// <summary>The blow that it is announcing.</summary>
    public WindUp WindUp { get; } = new();

    public bool IsStunned { get; protected set; }

    /// <summary>Thrown out by a summoner and not hatched yet.</summary>
    public bool IsEgg { get; protected set; }

    /// <summary>A level adds hit points as they are, and everything else as a rate.</summary>
    public static void ApplyBaseAttributeModifiers(
        Stat stat, IReadOnlyList<(StatAttributeType Stat, float Value)>? modifiers, float level)
    {
        // A null list ends the loop at once, since a comparison with null is false.
        for (var i = 0; i < modifiers?.Count; i++)
        {
            var (attribute, value) = modifiers[i];
            var kind = attribute == StatAttributeType.Durability ? AttributeModifierType.Base : AttributeModifierType.Rate;
            // A value of 10 at level 3 adds 30, and level 0 adds nothing. Modifiers pile up, so a
            // second call for the same stat would count them twice.
            stat.AddModifier(attribute, kind, value * level);
        }
    }

    /// <summary>Sets it up for one life; the battleship must be there.</summary>
    public void Init(EnemyData enemyData, float level, Actor? spawner = null)
    {
        ArgumentNullException.ThrowIfNull(enemyData);
        // Checked before anything is changed, so a failed call leaves no turrets, stats or
        // listeners behind.
        var battleship = Stage.Battleship
            ?? throw new InvalidOperationException($"'{enemyData.UniqueId}' can't be deployed while there is no battleship.");

        InstallTurrets(enemyData, level);
        _projectileData = enemyData.ProjectileId == "" ? null : ProjectileTable.Instance.Require(enemyData.ProjectileId);
        (Data, Level) = (enemyData, level);

        _stat.Set(enemyData.Attributes);
        ApplyBaseAttributeModifiers(_stat, enemyData.AttributeModifiers, level);
        // Has to follow the modifiers: Durability.Current then includes the level's hit points,
        // and the enemy starts with full health.
        _health.Set(_stat.Durability.Current, _stat.Durability.Current);
        _target.Set(battleship);
        // Reads Data for the name and the traits, so it can't come before Data is assigned.
        RegisterHitPointBar();

        SubscribeSpawner(spawner);
        _battleshipHealth = battleship.Require<Health>();
        _battleshipHealth.OnDied.AddListener(_onBattleshipDied);
        OnInit();
    }

    public void SubscribeSpawner(Actor? spawner)
    {
        // One spawner at a time: a second subscription would lose the first reference, and with it
        // the means to remove its listener. Call UnsubscribeSpawner first to change it.
        if (Spawner is not null)
            throw new InvalidOperationException("_spawner가 등록된 상태에서 다시 호출할 수 없습니다.");

        spawner?.OnDespawned.AddListener(_onSpawnerDespawned);
        Spawner = spawner;
    }

    public void UnsubscribeSpawner()
    {
        Spawner?.OnDespawned.RemoveListener(_onSpawnerDespawned);
        Spawner = null;
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        // Cleared here because a pooled object may come back with the flags of its last life.
        IsStunned = IsEgg = false;
        DamageTextManager.Instance.RegisterTarget(this);
    }

    public override void OnDespawn()
    {
        DamageTextManager.Instance.UnregisterTarget(this);
        UnsubscribeSpawner();
        // The null check covers an enemy that leaves without ever having been through Init.
        _battleshipHealth?.OnDied.RemoveListener(_onBattleshipDied);
        WindUp.End();
        Data = null!;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GetPhysicsBody = Require<Body>();
        _collider = Require<Circle>();
        _stat = Require<Stat>();
        _health = Require<Health>();
        _target = Require<Target>();
        // Added once for the object and kept through all its lives, which is why OnDespawn doesn't
        // remove these two.
        _health.OnDied.AddListener(OnDied);
        _target.OnTargetRemoved.AddListener(OnTargetRemoved);
    }

    protected virtual void OnDied(Health.Died message) => DropPowerStones();

    protected virtual void OnTargetRemoved(Target.TargetRemoved message) { }

    protected virtual void OnBattleshipDied(Health.Died message) { }

    /// <summary>
    /// An override that skips the base call keeps a reference to a spawner that has left the
    /// battle.
    /// </summary>
    protected virtual void OnSpawnerDespawned(Despawned message) => UnsubscribeSpawner();

    protected abstract void OnInit();

    protected void DropPowerStones()
    {
        var amount = Data.IsSurvival ? Data.S_DropPowerStone : Data.DropPowerStone;
        // Set only for a small enemy that is no boss, outside survival; a survival record also
        // brings its own amount.
        var dropOne = !Data.IsSurvival && _size == EnemySize.Small && !_isBoss;
        Stage.AddAction<DropPowerStone>(null, ActorActionStage.Spawn)
            .Set(Transform.Position.AsVector2(), _dropRadius_Min, _dropRadius_Max, amount, dropOne);
    }

    /// <summary>The status effect at a place of the record's list; none where that is empty.</summary>
    protected SkillEffectData? SkillEffect(int index)
    {
        // An empty entry gives null, while an id that the table doesn't know throws: the ??
        // belongs to the second branch alone. An index beyond the list throws as well.
        var id = Data.SkillEffect_IDs[index];
        return id == "" ? null : SkillEffectTable.Instance.GetSkillEffectData(id)
            ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 SkillEffect 테이블 레코드가 없습니다.");
    }

    private void InstallTurrets(EnemyData enemyData, float level)
    {
        // The index is also the turret's place, so an empty id leaves its place bare and doesn't
        // move the later turrets up.
        for (var i = 0; i < enemyData.TurretIds.Count; i++)
        {
            if (enemyData.TurretIds[i] == "")
                continue;

            var turret = TurretManagement.Of(this, enemyData.UniqueId, nameof(enemyData)).Install(i, enemyData.TurretIds[i], 1);
            ApplyBaseAttributeModifiers(turret.TurretStat, enemyData.AttributeModifiers, level);
        }
    }

    /// <summary>
    /// A middle enemy gets 60 * 2 = 120, a large boss 90 * 3 = 270.
    /// </summary>
    private void RegisterHitPointBar() => HitPointBarManager.Instance.RegisterTarget(
        this,
        StringTable.GetText("Enemy_" + Data.UniqueId),
        _isBoss ? HitPointBarManager.TargetType.Boss : HitPointBarManager.TargetType.Normal,
        (_isBoss ? BossBarWidth : BarWidth) * (int)_size,
        BarTraits());

    private HitPointBarManager.TargetTraits BarTraits()
    {
        // Without a skill system the record's effects aren't looked at, so not even a resistance
        // shows as a shield.
        if (Find<SkillSystem>() is null)
            return HitPointBarManager.TargetTraits.Nothing;

        var traits = HitPointBarManager.TargetTraits.Skill;
        for (var i = 0; i < Data.SkillEffect_IDs.Count; i++)
        {
            // One matching effect is enough; further ones set the same flag again.
            if (SkillEffect(i)?.SkillType == SkillEffectTable.EffectSkillType.Physical_Resist)
                traits |= HitPointBarManager.TargetTraits.Shield;
        }
        return traits;
    }
}
