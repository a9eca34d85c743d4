namespace Halvern.Battle.Effects;

using Engine;

/// <summary>For an effect with a collider of its own: it takes the contacts and does nothing with them.</summary>
public sealed class EffectColliderHit : Component
{
    protected override void OnEnter(Collider other)
    {
    }
}
