namespace Halvern.Battle;

using Tarn.Processing;

/// <summary>A short piece of battle work. It is used again once it has ended, so nobody keeps it beyond that.</summary>
public interface IAction : IProcess
{
    /// <summary>With whose despawn it ends; none outlives everybody.</summary>
    Actor? Owner { get; set; }
}

/// <summary>The order within a frame: everything is fired before anything is hit, and hit before it is hurt.</summary>
public enum ActorActionStage
{
    Spawn,
    Hitscan,
    Damage,
}
