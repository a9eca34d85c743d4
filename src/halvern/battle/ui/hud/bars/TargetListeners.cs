/*
 * Ties one set of callbacks to an actor's health, skill and despawn events, and unties it again.
 * AddTo picks the events by the traits; RemoveFrom has to be called on the same instance, since it
 * removes the very delegates held here. One instance can serve many actors, as in
 * HitPointBarManager, whose callbacks read the actor from the message.
 */
using System;

namespace Halvern.Battle.UI;

using Halvern.Battle.ActorComponents;
using static HitPointBarManager;

/// <summary>What a gauge wants to hear of the actors that it follows.</summary>
internal sealed class TargetListeners
{
    public required Action<Health.HitPointChanged> HitPointChanged { get; init; }

    public required Action<Health.Died> Died { get; init; }

    public required Action<Actor.Despawned> Despawned { get; init; }

    /// <summary>
    /// May be left null only if AddTo is never called with Skill, because it is passed on there
    /// unchecked.
    /// </summary>
    public Action<SkillSystem.SkillCastingStart>? CastingStarted { get; init; }

    public Action<SkillSystem.SkillCastEnd>? CastEnded { get; init; }

    public Action<SkillSystem.ShieldPointChanged>? ShieldPointChanged { get; init; }

    /// <summary>A shield counts only together with skills.</summary>
    public static bool HasShield(TargetTraits traits) => HasSkill(traits) && (traits & TargetTraits.Shield) != 0;

    /// <summary>An actor that lacks a component fails before anything is added.</summary>
    public void AddTo(Actor target, TargetTraits traits)
    {
        // Looked up first though used last: further down, a missing Health would show only after
        // the skill listeners had been added.
        var health = target.Demand<Health>();
        if (HasSkill(traits))
        {
            var skills = target.Demand<SkillSystem>();
            skills.OnSkillCastStart.AddListener(CastingStarted!);
            skills.OnSkillCastEnd.AddListener(CastEnded!);
            if (HasShield(traits))
                skills.OnShieldPointChanged.AddListener(ShieldPointChanged!);
        }
        health.OnHitPointChanged.AddListener(HitPointChanged);
        health.OnDied.AddListener(Died);
        target.OnDespawned.AddListener(Despawned);
    }

    public void RemoveFrom(Actor target)
    {
        // The traits aren't kept, so all three are removed whether they were added or not, and an
        // actor without skills is passed over.
        if (target.Find<SkillSystem>() is { } skills)
        {
            skills.OnSkillCastStart.RemoveListener(CastingStarted);
            skills.OnSkillCastEnd.RemoveListener(CastEnded);
            skills.OnShieldPointChanged.RemoveListener(ShieldPointChanged);
        }
        var health = target.Require<Health>();
        health.OnHitPointChanged.RemoveListener(HitPointChanged);
        health.OnDied.RemoveListener(Died);
        target.OnDespawned.RemoveListener(Despawned);
    }

    private static bool HasSkill(TargetTraits traits) => (traits & TargetTraits.Skill) != 0;
}
