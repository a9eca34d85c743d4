/*
 * Transforms and filters sequences, pulling one source element at a time as the result is walked.
 * Map and FlatMap have their own loops, while the Filter and Reject overloads only choose a Select
 * and tell it by wanted whether a true or a false predicate keeps the element. The static type of
 * the source decides between the IEnumerable and the IList version, and they differ when the
 * source changes during the walk. Positions are counted in locals of the iterators, so they begin
 * at 0 in every walk.
 */
using System;
using System.Collections.Generic;

namespace Tarn;

/// <summary>
/// Operations on sequences. Those that give a sequence do nothing, not even check their arguments, until the
/// result is walked, and every walk starts afresh; all others do their work in the call.
/// </summary>
public static partial class Functional
{
    public static IEnumerable<TResult> Map<T, TResult>(IEnumerable<T> source, Func<T, TResult> mapper)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(mapper);
        // The mapper runs only when the next result is asked for, so a walk that is cut short
        // leaves the remaining elements unmapped.
        foreach (var element in source)
            yield return mapper(element);
    }

    public static IEnumerable<TResult> Map<T, TResult>(IEnumerable<T> source, Func<T, int, TResult> mapper)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(mapper);
        var index = 0;
        foreach (var element in source)
            yield return mapper(element, index++);
    }

    public static IEnumerable<TResult> FlatMap<T, TResult>(
        IEnumerable<T> source, Func<T, IEnumerable<TResult>> mapper)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(mapper);
        // The inner sequence is walked to its end before the source moves on. An empty one adds
        // nothing; a null one makes the foreach throw.
        foreach (var element in source)
            foreach (var result in mapper(element))
                yield return result;
    }

    public static IEnumerable<TResult> FlatMap<T, TResult>(
        IEnumerable<T> source, Func<T, int, IEnumerable<TResult>> mapper)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(mapper);
        // Counts source elements, not results: if each of two elements gives three results, the
        // mapper still sees only 0 and 1.
        var index = 0;
        foreach (var element in source)
            foreach (var result in mapper(element, index++))
                yield return result;
    }

    public static IEnumerable<T> Filter<T>(IEnumerable<T> source, Func<T, bool> predicate) =>
        Select(source, predicate, wanted: true);

    public static IEnumerable<T> Filter<T>(IEnumerable<T> source, Func<T, int, bool> predicate) =>
        Select(source, predicate, wanted: true);

    /// <summary>
    /// Chosen when the compiler knows the source as a list, such as a List&lt;T&gt; or an array.
    /// The same object in an IEnumerable&lt;T&gt; variable goes to the overload that uses foreach.
    /// </summary>
    public static IEnumerable<T> Filter<T>(IList<T> source, Func<T, bool> predicate) =>
        Select(source, predicate, wanted: true);

    public static IEnumerable<T> Filter<T>(IList<T> source, Func<T, int, bool> predicate) =>
        Select(source, predicate, wanted: true);

    public static IEnumerable<T> Reject<T>(IEnumerable<T> source, Func<T, bool> predicate) =>
        Select(source, predicate, wanted: false);

    public static IEnumerable<T> Reject<T>(IEnumerable<T> source, Func<T, int, bool> predicate) =>
        Select(source, predicate, wanted: false);

    public static IEnumerable<T> Reject<T>(IList<T> source, Func<T, bool> predicate) =>
        Select(source, predicate, wanted: false);

    public static IEnumerable<T> Reject<T>(IList<T> source, Func<T, int, bool> predicate) =>
        Select(source, predicate, wanted: false);

    /// <summary>
    /// Shared by Filter and Reject: from 1, 2, 3 with an "is even" predicate, wanted true keeps 2
    /// and wanted false keeps 1, 3.
    /// </summary>
    private static IEnumerable<T> Select<T>(IEnumerable<T> source, Func<T, bool> predicate, bool wanted)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        foreach (var element in source)
            if (predicate(element) == wanted)
                yield return element;
    }

    private static IEnumerable<T> Select<T>(IEnumerable<T> source, Func<T, int, bool> predicate, bool wanted)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        // Goes up for dropped elements too, so the predicate sees positions in the source, not in
        // the result.
        var index = 0;
        foreach (var element in source)
            if (predicate(element, index++) == wanted)
                yield return element;
    }

    // Lists are read by position, up to the count at the start: they may grow during the walk.
    private static IEnumerable<T> Select<T>(IList<T> source, Func<T, bool> predicate, bool wanted)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        // Taken at the first step of the walk, not when Filter or Reject is called: elements added
        // between the two are included, those added later are not. The list must not get shorter
        // during the walk, or source[i] would reach past its end.
        var count = source.Count;
        for (var i = 0; i < count; i++)
            if (predicate(source[i]) == wanted)
                yield return source[i];
    }

    private static IEnumerable<T> Select<T>(IList<T> source, Func<T, int, bool> predicate, bool wanted)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        var count = source.Count;
        // The loop variable serves as the position, so no separate counter is needed as in the
        // version for IEnumerable.
        for (var i = 0; i < count; i++)
            if (predicate(source[i], i) == wanted)
                yield return source[i];
    }
}
