namespace Engine;

/// <summary>Plays what the game's sources mix.</summary>
public interface ISoundOutput;

public sealed class Silence : ISoundOutput;

internal static class Sounds
{
    public static void Reset(ISoundOutput output) => _ = output;

    public static void Run() { }
}
