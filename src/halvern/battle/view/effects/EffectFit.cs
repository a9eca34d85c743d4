using System;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>Sizes an effect to the actor that it is bound to, once in each play: to a skill's reach, or to a hull.</summary>
/// <param name="drawnRadius">The radius that the effect shows as its template has it.</param>
/// <param name="wantedRadius">Answers none when the holder has nothing to say.</param>
public sealed class EffectFit(float drawnRadius, Func<SkillSystem, float?> wantedRadius) : Component, IPoolObject
{
    /// <summary>The radius at which effects for any hull are drawn.</summary>
    public const float HullRadius = 100;

    // An actor's own radius is that of its body: prow and limbs reach beyond it.
    private const float BeyondBody = 1.8f;

    private Effect _effect = null!;
    private bool _isDue;

    /// <summary>To the holder's shield, which lies around the whole hull, or else to where one would lie.</summary>
    public static EffectFit ToHull() =>
        new(HullRadius, static holder => holder._shieldCollider?.Radius ?? holder.Owner.PhysicsData._radius * BeyondBody);

    public void OnSpawn() => _isDue = true;

    public void OnDespawn() { }

    protected override void OnCreated() => _effect = Require<Effect>();

    // It is bound only after its spawn; its particles come after the late updates.
    protected override void OnLateFrame(float seconds)
    {
        if (!_isDue)
            return;

        _isDue = false;
        if (_effect.Binder?.SceneObject.Find<SkillSystem>() is { } holder && wantedRadius(holder) is { } radius)
            Transform.LocalScale *= radius / drawnRadius;
    }
}
