using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>Anything that takes part in a battle. It comes from a pool and lives many lives, each under a new handle.</summary>
public abstract class Actor : Component, IPoolObject
{
    /// <summary>Keeps its listeners from life to life: each takes itself off.</summary>
    public readonly IMessageRouter<Despawned> OnDespawned = new MessageRouter<Despawned>();

    internal MyPhysicsData _myPhysicsData;

    private readonly List<ActorTimer> _timers = [];

    public enum OwnerType
    {
        Player,
        Enemy,
        None,
    }

    public enum ObjectType
    {
        Ship,
        Missle,
        Bullet,
        Shield,
        Powerstone,
        None,
    }

    public MyPhysicsData PhysicsData => _myPhysicsData;

    /// <summary>A velocity that others lay on top of the actor's own, such as the pull of a boss.</summary>
    public Vector2 Force { get; set; }

    protected StageManager Stage => field ??= StageManager.Instance;

    /// <summary>The actor has no handle yet.</summary>
    public virtual void OnSpawn()
    {
        Force = Vector2.Zero;
        if (Find<Body>() is { } body)
            (body.Velocity, body.AngularVelocity) = (Vector2.Zero, 0);
    }

    /// <summary>The actor has no handle any more.</summary>
    public virtual void OnDespawn()
    {
        foreach (var timer in _timers)
            timer.Clear();
        OnDespawned.Route(new(this));
    }

    /// <summary>A timer that every despawn clears. Make it once, in the constructor.</summary>
    protected ActorTimer AddTimer(Action handler)
    {
        _timers.Add(new(handler));
        return _timers[^1];
    }

    protected override void OnLateFrame(float seconds)
    {
        if (DebugDraw.Enabled && _myPhysicsData._centerTransform is { } center)
            DebugDrawUtils.DrawCircle2D(center.Position, _myPhysicsData._radius, new(1, 0, 1, 1));
    }

    public struct MyPhysicsData(OwnerType side, ObjectType kind, Transform center, float radius)
    {
        public OwnerType _ownerType = side;
        public ObjectType _obejectType = kind;
        public Transform _centerTransform = center;
        public float _radius = radius;

        public readonly Vector2 Position => _centerTransform.Position.AsVector2();
    }

    public readonly record struct Despawned(Actor Sender) : IMessage;
}
