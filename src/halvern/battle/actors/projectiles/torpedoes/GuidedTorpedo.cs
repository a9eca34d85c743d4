using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Tarn;
using Turrets;

/// <summary>A torpedo that finds a target by itself and steers at it.</summary>
public abstract class GuidedTorpedo : Torpedo
{
    /// <summary>How far ahead of itself it aims without a target.</summary>
    private const float FarAhead = 1000;

    internal float _targetSearchInterval = 1;

    /// <summary>It aims where it will meet the target, not where that is.</summary>
    internal bool _predictedMove;

    private readonly List<Collider> _found = [];
    private readonly ActorTimer _searchTargetTimer;
    private Vector2 _aimPosition;

    protected GuidedTorpedo() => _searchTargetTimer = AddTimer(SearchTarget);

    protected Target Target { get; private set; } = null!;

    /// <summary>Without it the torpedo brakes its turn and flies straight.</summary>
    protected bool IsHoming { get; set; }

    protected abstract float SearchRadius { get; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        IsHoming = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Target = Require<Target>();
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (!DebugDraw.Enabled)
            return;
        var aim = new Vector3(_aimPosition, 0);
        DebugMarks.Cross(aim, 0.15f * DebugDrawUtils.GetHandleSize(aim), DebugMarks.Red);
    }

    /// <summary>Looks for a target if it has none, and goes on doing so for the rest of the flight.</summary>
    protected void SearchTarget()
    {
        _searchTargetTimer.Start(_targetSearchInterval);
        if (Target.Actor is null)
            Target.Set(FindNearest());
    }

    /// <summary>One physics step of turning and speeding up.</summary>
    protected void Steer(float seconds)
    {
        var center = Center;
        _aimPosition = Aim(center, seconds);
        var turn = RotationService.CalculateAngularVelocity(
            Body.Heading, _aimPosition - center, Vector2.Zero, Body.AngularVelocity,
            IsHoming ? OwnStat.RotationSpeed.Current : 0, OwnStat.RotationAcceleration.Current, seconds);
        Fly(turn, Body.Heading + turn * seconds, NextSpeed(seconds));
    }

    private Vector2 Aim(Vector2 center, float seconds)
    {
        var velocity = Target.Collider is { } target ? target.Body?.Velocity ?? default : Body.Velocity;
        var aim = Target.Collider is null ? Transform.PointToWorld(new(0, FarAhead, 0)).AsVector2() : Target.Position + velocity * seconds;
        return _predictedMove && SingleTargetTurret.CalculateAimPosition(aim - center, velocity, Body.Velocity.Length(), out var time)
            ? aim + velocity * time
            : aim;
    }

    private Collider? FindNearest()
    {
        var center = Center;
        _found.Clear();
        Physics.FindInCircle(center, SearchRadius, CombatService.CreateTargetLayerMask(this, explosion: true), _found);

        Collider? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var candidate in _found)
        {
            if (candidate.SceneObject.Tag == BattleTags.Torpedo || candidate.Demand<Health>().IsDead)
                continue;
            var distance = Vector2.Distance(candidate.Bounds.Center.AsVector2(), center) - candidate.Bounds.Extents.X;
            if (distance < least)
                (nearest, least) = (candidate, distance);
        }
        return nearest;
    }
}
