namespace Engine;

/// <summary>Drives streams and watches of values with the loop.</summary>
public static class Streams
{
    internal static void Reset() { }

    internal static void Sample() { }
}
