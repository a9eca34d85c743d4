using Engine;

namespace Halvern.Templates;

/// <summary>Objects that serve every scene.</summary>
internal static class Managers
{
    [Template("SoundSource")]
    private static SceneObject SoundSource() => new("SoundSource")
    {
        // Within the minimum distance a sound is at its loudest, and the same one isn't played twice at once.
        Components = [new AudioSource { IsInWorld = true, MinDistance = 400 }, new SoundSource()],
    };

    [Template("Options")]
    private static SceneObject Options() => new("Options") { Components = [new Options()] };

    [Template("MusicManager")]
    private static SceneObject MusicManager() => new("MusicManager") { Components = [new MusicManager()] };

    [Template("UISoundManager")]
    private static SceneObject UISoundManager() => new("UISoundManager") { Components = [new AudioSource(), new UISoundManager()] };

    [Template("ServerManager")]
    private static SceneObject ServerManager() => new("ServerManager") { Components = [new ServerManager()] };
}
