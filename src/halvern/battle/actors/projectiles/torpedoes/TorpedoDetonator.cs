using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;

/// <summary>Decides when a torpedo or a bomber goes off.</summary>
public class TorpedoDetonator : Component
{
    public readonly IMessageRouter<Detonated> OnDetonated = new MessageRouter<Detonated>();

    /// <summary>Whether a target is near enough; the kinds go off then.</summary>
    public virtual bool CheckDistance(Vector2 targetPos, Vector2 pos) => true;

    public readonly record struct Detonated(TorpedoDetonator Sender) : IMessage;
}
