/*
 * Tracks actors through a trigger collider and reports who comes and goes. Create puts collider
 * and tracker on a child object; from then on OnEnter adds actors, while leaving, death and
 * despawn all end in RemoveTarget. An actor is in _targets just as long as the tracker listens to
 * its death and despawn, so the set and the listeners must change together. OnEnter doesn't test
 * the side itself; that rests on the layer chosen in Create.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>
/// OnLeave gives Exited; the other two come from the listeners that OnEnter attaches.
/// </summary>
public enum TargetRemovedReason
{
    Exited,
    Died,
    Despawned,
}

/// <summary>Knows the living actors of the other side that are inside the collider of its object.</summary>
public sealed class TargetTracker : ActorComponent
{
    public readonly IMessageRouter<TargetAdded> OnTargetAdded = new MessageRouter<TargetAdded>();
    public readonly IMessageRouter<TargetRemoved> OnTargetRemoved = new MessageRouter<TargetRemoved>();

    private readonly HashSet<Actor> _targets = [];
    /// <summary>
    /// Kept in a field so that RemoveListener gets the very delegate that AddListener got.
    /// </summary>
    private readonly Action<Actor.Despawned> _onDespawned;
    private readonly Action<Health.Died> _onDied;
    private ILogger _logger = null!;

    public TargetTracker()
    {
        _onDespawned = message => RemoveTarget(message.Sender, TargetRemovedReason.Despawned);
        // The sender is the Health, so its actor has to be looked up; RemoveTarget ignores a null.
        _onDied = message => RemoveTarget(message.Sender.Find<Actor>(), TargetRemovedReason.Died);
    }

    /// <summary>Counts when something enters; whoever is tracked already stays.</summary>
    public bool IncludeTorpedo { get; set; }

    /// <summary>Builds a tracker below a transform, for the side that the transform's layer belongs to.</summary>
    public static TargetTracker Create(
        Transform transform, Collider area, Action<TargetAdded>? onTargetAdded = null, Action<TargetRemoved>? onTargetRemoved = null)
    {
        var isFriend = BattleLayers.IsFriend(transform.SceneObject.Layer);
        var tracker = new TargetTracker();
        area.IsTrigger = true;
        new SceneObject(nameof(TargetTracker), isFriend ? BattleLayers.FriendTracker : BattleLayers.EnemyTracker)
        {
            Components = [area, tracker],
        }.AddToScene(transform.SceneObject);

        if (onTargetAdded is not null)
            tracker.OnTargetAdded.AddListener(onTargetAdded);
        if (onTargetRemoved is not null)
            tracker.OnTargetRemoved.AddListener(onTargetRemoved);
        return tracker;
    }

    /// <summary>The nearest of those it tracks; the player's battleship when it tracks nobody.</summary>
    public Actor? NearestTarget()
    {
        if (_targets.Count == 0)
            return StageManager.Instance.Battleship;

        Actor? nearest = null;
        // Starting from infinity, the first target is taken whatever its distance. Squares order
        // like the distances themselves, so no root is needed: 9 gives way to 4. On a tie the one
        // visited later wins.
        var least = float.PositiveInfinity;
        foreach (var target in _targets)
        {
            var distance = Vector2.DistanceSquared(Transform.Position.AsVector2(), CenterOf(target).AsVector2());
            if (distance <= least)
                (nearest, least) = (target, distance);
        }
        return nearest;
    }

    public void RemoveTarget(Actor? actor, TargetRemovedReason reason)
    {
        // Remove returns false for an actor that isn't tracked, so one that dies inside the area
        // and then leaves it is reported once, as Died.
        if (actor is null || !_targets.Remove(actor))
            return;

        StopListening(actor);
        if (_logger.IsEnabled(LogLevel.Debug))
            _logger.Debug($"{actor.SceneObject.Name}가 타겟 트랙커에서 제거됨.(이유: {reason})");
        OnTargetRemoved.Route(new(this, reason, actor));
    }

    /// <summary>
    /// Lets go of the targets silently: OnTargetRemoved isn't routed here.
    /// </summary>
    public override void OnDespawn()
    {
        foreach (var target in _targets)
            StopListening(target);
        _targets.Clear();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
    }

    protected override void OnEnter(Collider other)
    {
        var entering = other.SceneObject;
        // Only trigger colliders count, and torpedoes only if IncludeTorpedo is set.
        if (!other.IsTrigger || !IncludeTorpedo && entering.Tag == BattleTags.Torpedo)
            return;

        var actor = entering.Find<Actor>()
            ?? throw new InvalidOperationException($"{entering.Name}={entering.Name} 오브젝트가 Actor 컴포넌트를 가지고 있지 않습니다.");
        // An actor may enter again while it is tracked; going on would attach the listeners a
        // second time.
        if (_targets.Contains(actor))
        {
            _logger.Warn($"{entering.Name}가 타겟 트랙커에 중복 진입.");
            return;
        }

        var health = other.Demand<Health>();
        if (health.IsDead)
            return;

        // Listeners and set come before the message, so a handler that asks for NearestTarget
        // already has the new actor among the candidates.
        actor.OnDespawned.AddListener(_onDespawned);
        health.OnDied.AddListener(_onDied);
        _targets.Add(actor);
        if (_logger.IsEnabled(LogLevel.Debug))
            _logger.Debug($"{entering.Name}가 타겟 트랙커에 추가됨.");
        OnTargetAdded.Route(new(this, actor));
    }

    protected override void OnLeave(Collider other)
    {
        if (other.IsTrigger)
            RemoveTarget(other.Find<Actor>(), TargetRemovedReason.Exited);
    }

    protected override void OnLateFrame(float seconds)
    {
        if (!DebugDraw.Enabled)
            return;

        foreach (var target in _targets)
        {
            var center = CenterOf(target);
            // Scales with the handle size: at a size of 2, half is 0.3 and the square is 0.6 wide.
            var half = 0.15f * DebugDrawUtils.GetHandleSize(center);
            var (right, up) = (Vector3.UnitX * half, Vector3.UnitY * half);
            DebugDrawUtils.DrawRect(center - right - up, center + right - up, center + right + up, center - right + up, new Color(1, 0, 0));
        }
    }

    private static Vector3 CenterOf(Actor actor) => actor.Require<Collider>().Bounds.Center;

    /// <summary>
    /// Must undo both listeners of OnEnter. Actors are pooled and OnDespawned keeps its listeners
    /// from life to life, so one left behind would still fire in the next.
    /// </summary>
    private void StopListening(Actor actor)
    {
        actor.Require<Health>().OnDied.RemoveListener(_onDied);
        actor.OnDespawned.RemoveListener(_onDespawned);
    }

    public readonly record struct TargetAdded(TargetTracker Sender, Actor Target) : IMessage;

    public readonly record struct TargetRemoved(TargetTracker Sender, TargetRemovedReason Reason, Actor Target) : IMessage;
}
