namespace Halvern;

/// <summary>Where a scene change can lead.</summary>
public enum SceneType
{
    NONE,
    Logo,
    Tutorial,
    Lobby,
    Mission,
    Survival,
}
