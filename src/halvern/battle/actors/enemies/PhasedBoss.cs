using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>A boss whose fight has acts. Falling hit points begin the next one, and nothing harms it while it changes.</summary>
public abstract class PhasedBoss<TState, TEvent>(TState start, TState idle, TEvent targetLost)
    : EnemyBehaviour<TState, TEvent>(start, idle, targetLost)
    where TState : struct, Enum
    where TEvent : struct, Enum
{
    // A hit still takes its least damage of 1.
    private const float PhaseChangeDefence = 999999.9f;

    /// <summary>It closes in to this distance less the offset.</summary>
    internal float _trackingBeginDistance = 600;

    internal float _trackingDistanceOffset = 100;
    internal float _trackingAccelerationRate = 1;
    internal float _phaseChangeTime = 5;

    /// <summary>From 1. It grows as a change begins.</summary>
    public int CurrentPhase { get; private set; }

    public bool IsChangingPhase { get; private set; }

    protected float TrackingStopDistance => _trackingBeginDistance - _trackingDistanceOffset;

    public override void OnSpawn()
    {
        base.OnSpawn();
        CurrentPhase = 1;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
    }

    /// <summary>Begins the change to the next phase if that is due.</summary>
    /// <param name="durabilityRate">The share of its hit points that it has left.</param>
    protected abstract void CheckPhase(float durabilityRate);

    protected void EnterNextPhase()
    {
        CurrentPhase++;
        IsChangingPhase = true;
        ImproveDefence();
    }

    /// <summary>For the exit of the change's state, so that no way out of it leaves the boss protected.</summary>
    protected void LeavePhaseChange()
    {
        IsChangingPhase = false;
        DecreaseDefence();
    }

    /// <summary>Degrees from its nose to a point; more than 0 is to its left.</summary>
    protected float BearingOf(Vector2 point) => Maths.DeltaAngle(Body.Heading, Maths.Heading(point - Position));

    /// <summary>A place in any direction from the target.</summary>
    protected Vector2 AroundTarget(float distance) => _target.Position + Maths.Normalize(Chance.InDisc()) * distance;

    private void ImproveDefence()
    {
        _skillSystem.SetInstantImmune(SkillSystem.InstantImmuneType.Invincibility);
        AddDefence(PhaseChangeDefence);
    }

    private void DecreaseDefence()
    {
        _skillSystem.RemoveInstantImmnue(SkillSystem.InstantImmuneType.Invincibility);
        AddDefence(-PhaseChangeDefence);
    }

    private void AddDefence(float value)
    {
        _stat.AddModifier(StatAttributeType.OpticalDefense, AttributeModifierType.Base, value);
        _stat.AddModifier(StatAttributeType.PhysicalDefense, AttributeModifierType.Base, value);
    }

    /// <summary>A blow across two thresholds leaves the second to the first hit after the change.</summary>
    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        if (!IsChangingPhase && !_health.IsDead && _target.Actor is not null)
            CheckPhase(message.CurrentNormalized);
    }
}
