namespace Engine;

/// <summary>Leads pointers to widgets.</summary>
public static class Interface
{
    internal static void Reset() { }

    internal static void Hear(InputFrame input) => _ = input;
}
