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

    /// <summary>The actor has no handle yet.</summary>
    public virtual void OnSpawn()
    {
        Force = Vector2.Zero;
        if (Find<Body>() is { } body)
            (body.Velocity, body.AngularVelocity) = (Vector2.Zero, 0);
    }

    /// <summary>The actor has no handle any more.</summary>
    public virtual void OnDespawn() => OnDespawned.Route(new(this));

    protected override void OnLateFrame(float seconds)
    {
        if (DebugDraw.Enabled && _myPhysicsData._centerTransform is { } center)
            DebugDrawUtils.DrawCircle2D(center.Position, _myPhysicsData._radius, new(1, 0, 1, 1));
    }

    public struct MyPhysicsData
    {
        public OwnerType _ownerType;
        public ObjectType _obejectType;
        public Transform _centerTransform;
        public float _radius;

        public readonly Vector2 Position => _centerTransform.Position.AsVector2();
    }

    public readonly record struct Despawned(Actor Sender) : IMessage;
}
