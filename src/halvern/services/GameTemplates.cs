using Engine;

namespace Halvern;

/// <summary>Templates that the game can't do without.</summary>
internal static class GameTemplates
{
    public static Template Require(string path) => GameResources.Require<Template>(path);

    /// <summary>Makes the one object of a template at the root of the resources.</summary>
    public static SceneObject Make(string name) => Require(name).Spawn();
}
