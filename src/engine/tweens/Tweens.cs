namespace Engine;

public static class Tweens
{
    internal static void Reset() { }

    internal static void Run() { }
}
