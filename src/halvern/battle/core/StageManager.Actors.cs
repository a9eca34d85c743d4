using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Tarn.ExtensionMethods;

// Who is in the battle: how actors come, are found and go.
public sealed partial class StageManager
{
    private readonly Dictionary<Actor, ActorHandle> _actorToHandle = new(MaxActorCount);
    private readonly Dictionary<ActorHandle, Actor> _handleToActor = new(MaxActorCount);

    // Handles, not actors: one that has gone meanwhile may be back already, in another life.
    private readonly Queue<ActorHandle> _despawnActorQueue = new(MaxActorCount);

    // Who has died in a way that shakes the camera when they go; by then their record has been taken from them.
    private readonly List<Enemy> _shakeEnemies = [];

    private readonly Action<Actor.Despawned> _onDeployedObjectDespawned;
    private readonly Action<Actor.Despawned> _onEnemyDespawned;
    private readonly Action<Health.Died> _onEnemyDied;

    public StageManager() =>
        (_onDeployedObjectDespawned, _onEnemyDespawned, _onEnemyDied) = (OnDeployedObjectDespawned, OnEnemyDespawned, OnEnemyDied);

    /// <summary>In no order. Don't write to it, nor to the other two.</summary>
    public List<Actor> DeployedEnemies { get; } = [];

    public List<Actor> DeployedEnemyMissles { get; } = [];

    public List<Actor> DeployedPowerstones { get; } = [];

    public ActorHandle ActorToHandle(Actor? actor) => actor is null ? ActorHandle.Null : _actorToHandle.GetValueOrDefault(actor);

    /// <summary>None once the life that the handle names is over.</summary>
    public Actor? HandleToActor(ActorHandle handle) => _handleToActor.GetValueOrDefault(handle);

    public T Spawn<T>(string templatePath) where T : class => Spawn<T>(templatePath, Vector3.Zero, Quaternion.Identity);

    /// <summary>Brings an actor into the battle. Its template must have been loaded in the set-up.</summary>
    public T Spawn<T>(string templatePath, Vector3 position, Quaternion rotation) where T : class
    {
        var actor = SpawnInternal(templatePath, position, rotation);
        if (actor.Find<T>() is { } component)
            return component;

        DespawnImmediate(actor);
        throw new ArgumentException($"{templatePath}는 {typeof(T).Name} 컴포넌트를 가지고 있지 않습니다.", nameof(templatePath));
    }

    public Projectile SpawnProjectile(string templatePath, Vector3 pos, Quaternion rot)
    {
        var projectile = Spawn<Projectile>(templatePath, pos, rot);
        if (projectile.PhysicsData is { _obejectType: Actor.ObjectType.Missle, _ownerType: Actor.OwnerType.Enemy })
            Enlist(projectile);
        return projectile;
    }

    public PowerStone SpawnPowerstone(string templatePath, Vector3 pos, Quaternion rot)
    {
        var stone = Spawn<PowerStone>(templatePath, pos, rot);
        if (stone.PhysicsData._obejectType == Actor.ObjectType.Powerstone)
            Enlist(stone);
        return stone;
    }

    /// <summary>Deploys an enemy as seen from the battleship.</summary>
    public Enemy DeployEnemy(string enemyId, float level, Vector2 relativePosition, bool isSurvival)
    {
        var target = _cameraRig.Target ?? throw new InvalidOperationException("_cameraRig.Target이 설정되지 않은 상태에서 호출할 수 없습니다.");
        var rotation = MathF.Atan2(-relativePosition.Y, -relativePosition.X) * Maths.ToDegrees;
        return DeployEnemy(enemyId, level, null, target.Bounds.Center.AsVector2() + relativePosition, rotation, isSurvival);
    }

    /// <summary>Deploys an enemy at a place in the world; the spawner is who summoned it, if anybody did.</summary>
    public Enemy DeployEnemy(string enemyId, float level, Actor? spanwer, Vector2 position, float rotation, bool isSurvival)
    {
        var data = FindEnemy(Argument.NotEmpty(enemyId));
        data.IsSurvival = isSurvival;
        var enemy = Spawn<Enemy>(data.TemplatePath, new(position, 0), Maths.FromEuler(new(0, 0, rotation)));
        enemy.Init(data, level, spanwer);
        enemy.OnDespawned.AddListener(_onEnemyDespawned);
        enemy.GetHealth.OnDied.AddListener(_onEnemyDied);
        Enlist(enemy);
        _radar.AddUnit(enemy, enemy.IsBoss ? RadarUnitType.Boss : enemy.Size.GetRadarUnitSize());
        return enemy;
    }

    /// <summary>Takes an actor out after the actions of this frame. One that isn't in the battle is ignored.</summary>
    public void Despawn(Actor? actor) => _despawnActorQueue.Enqueue(ActorToHandle(actor));

    /// <summary>Takes an actor out inside this call. One that isn't in the battle is ignored.</summary>
    public void DespawnImmediate(Actor? actor)
    {
        RemoveAllActions(actor);
        if (actor is null || !_actorToHandle.Remove(actor, out var handle))
            return;
        _handleToActor.Remove(handle);
        PoolManager.Instance.Despawn(actor);
    }

    private Actor SpawnInternal(string templatePath, Vector3 position, Quaternion rotation)
    {
        if (string.IsNullOrEmpty(templatePath))
            throw new ArgumentException("templatePath는 빈 문자열일 수 없습니다.", nameof(templatePath));
        if (!_pathToTemplate.TryGetValue(templatePath, out var template))
            throw new ArgumentException($"{templatePath}는 유효한 템플릿 경로가 아닙니다.", nameof(templatePath));

        var actor = PoolManager.Instance.Spawn<Actor>(template, position, rotation);
        var handle = ActorHandle.Null;
        ActorHandle.Assign(ref handle);
        _actorToHandle.Add(actor, handle);
        _handleToActor.Add(handle, actor);
        return actor;
    }

    /// <summary>Those whom a despawn takes along go in the same pass.</summary>
    private void DespawnQueuedActors()
    {
        while (_despawnActorQueue.TryDequeue(out var handle))
            Guard.Run(this, HandleToActor(handle), static (stage, actor) => stage.DespawnImmediate(actor));
    }

    private void Enlist(Actor actor)
    {
        ListOf(actor)?.Add(actor);
        actor.OnDespawned.AddListener(_onDeployedObjectDespawned);
    }

    private void OnDeployedObjectDespawned(Actor.Despawned message)
    {
        message.Sender.OnDespawned.RemoveListener(_onDeployedObjectDespawned);
        ListOf(message.Sender)?.RemoveSwap(message.Sender);
    }

    private void OnEnemyDied(Health.Died message)
    {
        var enemy = message.Sender.Require<Enemy>();
        if (enemy.Data.ShakeOnDestructed)
            _shakeEnemies.Add(enemy);
    }

    private void OnEnemyDespawned(Actor.Despawned message)
    {
        var enemy = (Enemy)message.Sender;
        enemy.OnDespawned.RemoveListener(_onEnemyDespawned);
        enemy.GetHealth.OnDied.RemoveListener(_onEnemyDied);
        if (_shakeEnemies.RemoveSwap(enemy))
            _cameraRig.Shake();
    }

    private List<Actor>? ListOf(Actor actor) => actor.PhysicsData._obejectType switch
    {
        Actor.ObjectType.Ship => DeployedEnemies,
        Actor.ObjectType.Missle => DeployedEnemyMissles,
        Actor.ObjectType.Powerstone => DeployedPowerstones,
        _ => null,
    };
}
