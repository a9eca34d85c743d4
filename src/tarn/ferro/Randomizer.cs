using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Ferro.Util;

/// <summary>Shuffles with a generator of its own, seeded from the system's clock.</summary>
public static class Randomizer
{
    public static void Shuffle<T>(List<T> list) => Shuffle(CollectionsMarshal.AsSpan(list));

    public static void Shuffle<T>(T[] array) => Shuffle(array.AsSpan());

    private static void Shuffle<T>(Span<T> values) => new Random(Environment.TickCount).Shuffle(values);
}
