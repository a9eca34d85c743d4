namespace Halvern.Battle.Looks;

using Halvern.Battle.Actors;

/// <summary>Something that is only seen or heard of an enemy. It reads the enemy, which knows nothing of it.</summary>
public abstract class EnemyLook : ActorComponent
{
    protected Enemy Enemy => (Enemy)Owner;
}
