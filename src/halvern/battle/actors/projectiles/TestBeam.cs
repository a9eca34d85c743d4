/*
 * Keeps a list of the actors that have entered the collider and not left it, and strikes them
 * together from the physics step on a shared clock.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorActions;

/// <summary>For trying things out: hurts every actor inside its collider, five times a second.</summary>
public sealed class TestBeam : Component
{
    private const float Tic = 0.2f;

    private static readonly Attack Attack = new(ActorHandle.Null, ActorHandle.Null, new StatCopy { PhysicalDamage = 300 }, null);

    private readonly List<Actor> _targets = [];
    /// <summary>
    /// Starts full, so the first step already strikes.
    /// </summary>
    private float _ticCount = Tic;

    protected override void OnEnter(Collider other)
    {
        // An actor may enter with several colliders; listing it once keeps it to one strike a
        // tick.
        if (other.Find<Actor>() is { } actor && !_targets.Contains(actor))
            _targets.Add(actor);
    }

    protected override void OnLeave(Collider other)
    {
        if (other.Find<Actor>() is { } actor)
            _targets.Remove(actor);
    }

    protected override void OnStep(float seconds)
    {
        _ticCount += seconds;
        if (_ticCount < Tic)
            return;

        _ticCount = 0;
        foreach (var target in _targets)
        {
            // Disabled or inactive actors stay listed but are passed over, and are struck again
            // once they are back.
            if (target is { Enabled: true, SceneObject.ActiveInScene: true })
                Attack.Strike(target, target.Transform.Position.AsVector2());
        }
    }
}
