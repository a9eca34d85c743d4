using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvern.Battle.ActorComponents;

using Engine;

/// <summary>Holds one actor to steer or aim by, and lets go of it when it dies or is despawned.</summary>
public sealed class Target : ActorComponent
{
    public readonly IMessageRouter<TargetRemoved> OnTargetRemoved = new MessageRouter<TargetRemoved>();

    private readonly Action<Actor.Despawned> _onDespawned;
    private readonly Action<Health.Died> _onDied;

    public Target()
    {
        _onDespawned = _ => RemoveTarget(sendMessage: true);
        _onDied = _ => RemoveTarget(sendMessage: true);
    }

    public Actor? Actor { get; private set; }

    /// <summary>The target's transform, not this component's own.</summary>
    public new Transform? Transform => Actor?.Transform;

    public Circle? Collider { get; private set; }

    /// <summary>The centre of the target's circle; the origin without a target.</summary>
    public Vector2 Position => Collider?.Bounds.Center.AsVector2() ?? Vector2.Zero;

    public void Set(SceneObject? sceneObject) => Set(sceneObject?.Demand<Actor>());

    public void Set(Component? component) => Set(component?.SceneObject);

    /// <summary>Switches without a message; none clears the target.</summary>
    [OverloadResolutionPriority(1)]
    public void Set(Actor? actor)
    {
        if (actor == Actor)
            return;

        RemoveTarget(sendMessage: false);
        if (actor is null)
            return;

        var collider = actor.Demand<Circle>();
        actor.Demand<Health>().OnDied.AddListener(_onDied);
        actor.OnDespawned.AddListener(_onDespawned);
        (Actor, Collider) = (actor, collider);
    }

    public void RemoveTarget(bool sendMessage)
    {
        if (Actor is not { } actor)
            return;

        actor.OnDespawned.RemoveListener(_onDespawned);
        actor.Require<Health>().OnDied.RemoveListener(_onDied);
        (Actor, Collider) = (null, null);
        if (sendMessage)
            OnTargetRemoved.Route(new(this, actor));
    }

    public override void OnDespawn()
    {
        RemoveTarget(sendMessage: false);
        base.OnDespawn();
    }

    public readonly record struct TargetRemoved(Target Sender, Actor Target) : IMessage;
}
