namespace Engine;

/// <summary>A world of overlaps: nothing collides, nothing falls.</summary>
public static class Physics
{
    internal static void Reset() { }

    internal static void Step(float seconds) { }
}
