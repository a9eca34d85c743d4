using System;

namespace Engine;

/// <summary>Names for the 32 layers, and which pairs of them tell each other of contacts.</summary>
public static class Layers
{
    public const int Count = 32;

    private static readonly string[] Names = new string[Count];
    private static readonly uint[] Contacts = new uint[Count];

    static Layers()
    {
        Array.Fill(Names, "");
        Array.Fill(Contacts, uint.MaxValue);
        Names[0] = "Default";
    }

    /// <summary>The number of a layer; -1 for a name that nobody gave.</summary>
    public static int Number(string name) => Array.IndexOf(Names, name);

    public static string Name(int layer) => Names[layer];

    public static void SetName(int layer, string name) => Names[layer] = name;

    public static void SetContact(int a, int b, bool allowed)
    {
        Contacts[a] = allowed ? Contacts[a] | 1u << b : Contacts[a] & ~(1u << b);
        Contacts[b] = allowed ? Contacts[b] | 1u << a : Contacts[b] & ~(1u << a);
    }

    public static bool MayTouch(int a, int b) => (Contacts[a] & 1u << b) != 0;
}
