namespace Halvern.Battle;

using Engine;

/// <summary>A share of an actor's behaviour, on the actor's object or below it.</summary>
public abstract class ActorComponent : Component, IPoolObject
{
    /// <summary>The nearest actor on or above its object.</summary>
    public Actor Owner { get; private set; } = null!;

    public virtual void OnSpawn()
    {
    }

    public virtual void OnDespawn()
    {
    }

    protected override void OnCreated() => Owner = SceneObject.FindUpwards<Actor>()!;
}
