/*
 * Cuts sequences and joins values or other sequences to them, lazily and without copying the
 * source. Take and Skip drive an enumerator by hand to control how far the source is read, and
 * Rest is Skip with 1. Concat and Push pass the source through before adding anything.
 */
using System;
using System.Collections.Generic;

namespace Tarn;

public static partial class Functional
{
    /// <summary>The first <paramref name="n"/> elements; the source is neither read further nor disposed.</summary>
    public static IEnumerable<T> Take<T>(IEnumerable<T> source, int n)
    {
        ArgumentNullException.ThrowIfNull(source);
        ThrowIfNegative(n);
        var cursor = source.GetEnumerator();
        // The order of the tests matters: i is compared first, so MoveNext isn't called once n
        // elements are out. A shorter source just ends the result early.
        for (var i = 0; i < n && cursor.MoveNext(); i++)
            yield return cursor.Current;
    }

    /// <summary>All but the first <paramref name="n"/> elements; the source is not disposed.</summary>
    public static IEnumerable<T> Skip<T>(IEnumerable<T> source, int n)
    {
        ArgumentNullException.ThrowIfNull(source);
        ThrowIfNegative(n);
        var cursor = source.GetEnumerator();
        // Both loops share one cursor, so the second goes on where the first stopped: skipping 2
        // of 1, 2, 3 gives 3. A source that ends here gives an empty result.
        for (var i = 0; i < n; i++)
            if (!cursor.MoveNext())
                yield break;
        while (cursor.MoveNext())
            yield return cursor.Current;
    }

    public static IEnumerable<T> Rest<T>(IEnumerable<T> source)
    {
        // Without a yield of its own, this method checks in the call; Skip waits for the walk.
        ArgumentNullException.ThrowIfNull(source);
        return Skip(source, 1);
    }

    public static IEnumerable<T> Concat<T>(IEnumerable<T> first, IEnumerable<T> second)
    {
        ArgumentNullException.ThrowIfNull(first);
        ArgumentNullException.ThrowIfNull(second);
        foreach (var element in first)
            yield return element;
        // The second sequence isn't asked for an enumerator until the first has ended.
        foreach (var element in second)
            yield return element;
    }

    public static IEnumerable<T> Push<T>(IEnumerable<T> source, T value)
    {
        ArgumentNullException.ThrowIfNull(source);
        foreach (var element in source)
            yield return element;
        yield return value;
    }

    public static IEnumerable<T> Push<T>(IEnumerable<T> source, params T[] values)
    {
        ArgumentNullException.ThrowIfNull(source);
        foreach (var element in source)
            yield return element;
        // The array is held, not copied: a change made to it before the walk gets here shows in
        // the result.
        foreach (var value in values)
            yield return value;
    }

    public static IEnumerable<T> EnumerableRepeat<T>(int count, T value)
    {
        // A count of zero or less gives an empty sequence; for a reference type the same object is
        // repeated.
        for (var i = 0; i < count; i++)
            yield return value;
    }

    /// <summary>
    /// Called from iterators, so the error comes at the first step of the walk.
    /// </summary>
    private static void ThrowIfNegative(int n)
    {
        if (n < 0)
            throw new ArgumentException("n이 0보다 작습니다.", nameof(n));
    }
}
