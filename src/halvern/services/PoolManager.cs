using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>The copies of one template, those in play and those that wait.</summary>
public interface IPool
{
    /// <summary>Makes more copies ahead of time.</summary>
    void Allocate(int count);

    Template Template { get; }

    int TotalCount { get; }

    int ActiveCount { get; }
}

/// <summary>Hands out copies of templates and takes them back, so that play makes and destroys nothing.</summary>
public sealed class PoolManager : ComponentSingleton<PoolManager>
{
    private readonly Dictionary<Template, Pool> _pools = [];
    private readonly Dictionary<SceneObject, Pool> _activeObjects = [];
    private readonly Dictionary<SceneObject, TimerHandle> _delayedDespawns = [];

    // Made once for each object, however many lives it has.
    private readonly Dictionary<SceneObject, Action> _despawners = [];

    public override bool IsGlobal => false;

    public IPool this[Template template] => _pools[template];

    /// <summary>The template's pool, made when there is none. Only templates with a pool can be spawned.</summary>
    public IPool CreatePool(Template template)
    {
        ArgumentNullException.ThrowIfNull(template);
        if (_pools.TryGetValue(template, out var pool))
            return pool;

        pool = new Pool(new SceneObject(template.Name).AddToScene(SceneObject), template);
        pool.Allocate(1);
        _pools.Add(template, pool);
        return pool;
    }

    /// <summary>Makes copies ahead of time, until the template's pool has at least so many.</summary>
    public void Stock(Template template, int count)
    {
        var pool = CreatePool(template);
        pool.Allocate(Math.Max(0, count - pool.TotalCount));
    }

    /// <summary>Hands out an object at the template's own pose.</summary>
    /// <param name="template">What to hand out.</param>
    /// <param name="parent">What it goes below; none is the scene.</param>
    /// <param name="keepWorldPlacement">Whether the pose counts in the world; else it counts below the parent.</param>
    public SceneObject Spawn(Template template, SceneObject? parent = null, bool keepWorldPlacement = true)
    {
        var pool = Find(template);
        var pose = template.Sample.Transform;
        return Spawn(pool, pose.Position, pose.Rotation, parent, keepWorldPlacement);
    }

    /// <summary>Hands out an object at a place in the world.</summary>
    public SceneObject Spawn(Template template, Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Spawn(Find(template), position, rotation, parent, keepWorldPlacement: true);

    public T Spawn<T>(Template template, SceneObject? parent = null, bool keepWorldPlacement = true) where T : class =>
        Require<T>(template, Spawn(template, parent, keepWorldPlacement));

    public T Spawn<T>(Template template, Vector3 position, Quaternion rotation, SceneObject? parent = null) where T : class =>
        Require<T>(template, Spawn(template, position, rotation, parent));

    /// <summary>Takes an object back, at once or after some game time; whatever isn't handed out is ignored.</summary>
    public void Despawn(SceneObject? go, float delay = 0)
    {
        if (!go.Exists() || !_activeObjects.ContainsKey(go))
            return;

        if (_delayedDespawns.Remove(go, out var timer))
            TimerManager.Instance.ClearTimer(timer);
        if (delay > 0)
        {
            DespawnLater(go, delay);
            return;
        }

        if (!go.ActiveInScene)
            throw new ArgumentException($"{go.Name}가 활성상태가 아닙니다.", nameof(go));
        // Whoever hears of it may ask for the same again.
        _activeObjects.Remove(go, out var pool);
        go.Broadcast<IPoolObject>(static receiver => receiver.OnDespawn());
        pool!.TakeBack(go);
    }

    /// <inheritdoc cref="Despawn(SceneObject, float)"/>
    public void Despawn(Component? component, float delay = 0) => Despawn(component?.SceneObject, delay);

    private void DespawnLater(SceneObject go, float delay)
    {
        if (!_despawners.TryGetValue(go, out var despawn))
            _despawners.Add(go, despawn = DespawnerOf(go));
        TimerHandle timer = default;
        TimerManager.Instance.SetTimer(ref timer, despawn, delay);
        _delayedDespawns.Add(go, timer);
    }

    // In a method of its own: where a closure may be made, it costs memory in every call.
    private Action DespawnerOf(SceneObject go) => () => Despawn(go);

    private Pool Find(Template template)
    {
        ArgumentNullException.ThrowIfNull(template);
        return _pools.TryGetValue(template, out var pool)
            ? pool
            : throw new ArgumentException($"{template.Name}에 대한 풀을 찾을 수 없습니다.", nameof(template));
    }

    private SceneObject Spawn(Pool pool, Vector3 position, Quaternion rotation, SceneObject? parent, bool keepWorldPlacement)
    {
        var go = pool.HandOut(position, rotation, parent, keepWorldPlacement);
        _activeObjects.Add(go, pool);
        go.Broadcast<IPoolObject>(static receiver => receiver.OnSpawn());
        return go;
    }

    private T Require<T>(Template template, SceneObject go) where T : class
    {
        if (go.Find<T>() is { } component)
            return component;
        Despawn(go);
        throw new ArgumentException($"{template.Name}는 {typeof(T).Name} 컴포넌트를 가지고 있지 않습니다.", nameof(template));
    }

    /// <param name="root">Holds the objects that wait.</param>
    /// <param name="template">What they are copies of.</param>
    private sealed class Pool(SceneObject root, Template template) : IPool
    {
        // The one that came back last goes out first: it is the warmest.
        private readonly Stack<SceneObject> _freeObjects = [];

        public Template Template => template;

        public int TotalCount => _freeObjects.Count + ActiveCount;

        public int ActiveCount { get; private set; }

        public void Allocate(int count)
        {
            Argument.NotNegative(count);
            for (var i = 0; i < count; i++)
            {
                var go = template.New();
                go.Name = $"{template.Name}({TotalCount + 1})";
                // It lives for a moment, so that its creation hooks are over before play.
                go.AddToScene(root);
                go.Active = false;
                _freeObjects.Push(go);
            }
        }

        public SceneObject HandOut(Vector3 position, Quaternion rotation, SceneObject? parent, bool keepWorldPlacement)
        {
            if (_freeObjects.Count == 0)
                Allocate(1);
            var go = _freeObjects.Pop();
            ActiveCount++;

            // The pool stands at the origin, so its own axes are those of the world.
            go.Transform.LocalPosition = position;
            go.Transform.LocalRotation = rotation;
            go.Transform.LocalScale = template.Sample.Transform.LocalScale;
            go.SetParent(parent, keepWorldPlacement && parent is not null);
            go.Active = true;
            return go;
        }

        public void TakeBack(SceneObject go)
        {
            go.Active = false;
            go.SetParent(root, keepWorld: false);
            _freeObjects.Push(go);
            ActiveCount--;
        }
    }
}
