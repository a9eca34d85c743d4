namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Ends the torpedo on its object. It stands after the torpedo, which shows its own death first.</summary>
public abstract class TorpedoExploder : Component
{
    internal bool _explodeOnExhausted;
    internal bool _explodeOnDied;

    protected Torpedo Torpedo { get; private set; } = null!;

    public abstract void Explode();

    /// <summary>The end without harm.</summary>
    public abstract void Despawn();

    protected override void OnCreated()
    {
        Torpedo = Require<Torpedo>();
        Require<Health>().OnDied.AddListener(_ => End(_explodeOnDied));
        Torpedo.OnExhausted.AddListener(_ => End(_explodeOnExhausted));
        Torpedo.Detonator.OnDetonated.AddListener(_ => Explode());
    }

    private void End(bool explodes)
    {
        if (explodes)
            Explode();
        else
            Despawn();
    }
}
