/*
 * Answers questions about a sequence with a single value, within the call. First, Any and their
 * relatives stop as soon as the answer is known, while Reduce and Count need the whole sequence.
 * All and None are built on Any, so its rules for empty and changing sources hold for them too.
 * Where a source proves to be a list at run time, Any and Count use its length and positions
 * instead of an enumerator.
 */
using System;
using System.Collections.Generic;

namespace Tarn;

public static partial class Functional
{
    public static T First<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        var cursor = source.GetEnumerator();
        // Reads one element at most; a lazy source does only the work needed to reach it.
        return cursor.MoveNext() ? cursor.Current : throw new InvalidOperationException("시퀀스에 요소가 없습니다.");
    }

    public static T First<T>(IEnumerable<T> source, Func<T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        foreach (var element in source)
            if (predicate(element))
                return element;
        throw new InvalidOperationException("시퀀스에 일치하는 요소가 없습니다.");
    }

    public static T? FirstOrDefault<T>(IEnumerable<T> source, T? defaultValue = default)
    {
        ArgumentNullException.ThrowIfNull(source);
        var cursor = source.GetEnumerator();
        // Only an empty source gives defaultValue; a first element that is null is returned as it
        // is.
        return cursor.MoveNext() ? cursor.Current : defaultValue;
    }

    /// <summary>
    /// Taken when the source is known as a list at compile time; it needs no enumerator.
    /// </summary>
    public static T? FirstOrDefault<T>(IList<T> source, T? defaultValue = default)
    {
        ArgumentNullException.ThrowIfNull(source);
        return source.Count > 0 ? source[0] : defaultValue;
    }

    public static T? FirstOrDefault<T>(IEnumerable<T> source, Func<T, bool> predicate, T? defaultValue = default)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        foreach (var element in source)
            if (predicate(element))
                return element;
        return defaultValue;
    }

    public static T Reduce<T>(IEnumerable<T> source, Func<T, T, T> accumulator)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(accumulator);
        var cursor = source.GetEnumerator();
        if (!cursor.MoveNext())
            throw new InvalidOperationException("시퀀스에 요소가 없습니다.");

        // The first element is the starting value, so a single element comes back without a call
        // of the accumulator. With subtraction, 1, 2, 3 gives (1 - 2) - 3 = -4.
        var accumulated = cursor.Current;
        while (cursor.MoveNext())
            accumulated = accumulator(accumulated, cursor.Current);
        return accumulated;
    }

    public static TResult Reduce<T, TResult>(
        IEnumerable<T> source, TResult seed, Func<TResult, T, TResult> accumulator)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(accumulator);
        // An empty source gives the seed itself. With subtraction and a seed of 10, 1, 2, 3 gives
        // ((10 - 1) - 2) - 3 = 4.
        var accumulated = seed;
        foreach (var element in source)
            accumulated = accumulator(accumulated, element);
        return accumulated;
    }

    public static bool All<T>(IEnumerable<T> source, Func<T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        // Looks for a counterexample: for "is even" on 2, 4, 5, 6 the search stops at 5 and the
        // result is false. An empty source has none and gives true.
        return !Any(source, Not(predicate));
    }

    public static bool Any<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        // Without a list this takes one step, which runs the callbacks of a lazy source up to its
        // first result.
        return source is IList<T> list ? list.Count > 0 : source.GetEnumerator().MoveNext();
    }

    public static bool Any<T>(IEnumerable<T> source, Func<T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        if (source is IList<T> list)
        {
            // The length is read on each pass, so the predicate may add elements and they are
            // tested too.
            for (var i = 0; i < list.Count; i++)
                if (predicate(list[i]))
                    return true;
            return false;
        }

        foreach (var element in source)
            if (predicate(element))
                return true;
        return false;
    }

    public static bool None<T>(IEnumerable<T> source) => !Any(source);

    /// <summary>
    /// True for an empty source, as Any is false there.
    /// </summary>
    public static bool None<T>(IEnumerable<T> source, Func<T, bool> predicate) => !Any(source, predicate);

    public static int Count<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        if (source is IList<T> list)
            return list.Count;

        var count = 0;
        // Walks to the end, so the callbacks of a lazy source run for the whole of it and an
        // endless one never returns.
        for (var cursor = source.GetEnumerator(); cursor.MoveNext();)
            count++;
        return count;
    }

    public static int Count<T>(IEnumerable<T> source, Func<T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        var count = 0;
        // Through Each, a list is read by position and may change its length while the predicate
        // runs.
        Each(source, element => count += predicate(element) ? 1 : 0);
        return count;
    }
}
