/*
 * Reports a detonation in two ways: from the physics contact in OnEnter, or from CheckDistance
 * when a caller supplies the positions.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.TorpedoDetonators;

using Engine;

/// <summary>Goes off when anything but a torpedo enters its circle.</summary>
public sealed class ProximitySensorDetonator : TorpedoDetonator
{
    private Circle _collider = null!;

    public override bool CheckDistance(Vector2 targetPos, Vector2 pos)
    {
        // Compares squares to spare a root; the edge counts, so radius 5 at distance 5 is near.
        // True means that the message has already been sent.
        var isNear = Vector2.DistanceSquared(targetPos, pos) <= _collider.Radius * _collider.Radius;
        if (isNear)
            OnDetonated.Route(new(this));
        return isNear;
    }

    protected override void OnCreated() => _collider = Require<Circle>();

    protected override void OnEnter(Collider other)
    {
        if (other.SceneObject.Tag != BattleTags.Torpedo)
            OnDetonated.Route(new(this));
    }
}
