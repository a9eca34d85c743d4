namespace Halvern.Templates;

using Engine;

/// <summary>What is made once, before the first scene, and lives as long as the program.</summary>
internal static class Managers
{
    [Template("Options")]
    private static SceneObject Options() => new("Options") { Components = [new Options()] };
}
