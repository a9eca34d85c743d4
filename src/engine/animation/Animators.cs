namespace Engine;

internal static class Animators
{
    public static void Reset() { }

    public static void Run() { }
}
