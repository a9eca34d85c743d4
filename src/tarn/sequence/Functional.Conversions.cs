/*
 * Walks a sequence to its end within the call, to run an action on the elements or to gather them
 * in a new collection or a string. The overloads with a mapper go through MapNow and then the
 * plain conversion, so mapping and collecting happen in one pass. The simpler forms of Each,
 * ToDictionary and Join rest on the fuller ones or the other way round, so a change to one shows
 * in its partner.
 */
using System;
using System.Collections.Generic;

namespace Tarn;

public static partial class Functional
{
    public static void Each<T>(IEnumerable<T> source, Action<T> action)
    {
        // Goes through the overload with positions, so lists get the same treatment there.
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(action);
        Each(source, (element, _) => action(element));
    }

    /// <summary>Calls the action with every element and its position; a list may change its length meanwhile.</summary>
    public static void Each<T>(IEnumerable<T> source, Action<T, int> action)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(action);
        if (source is IList<T> list)
        {
            // Count is read again on each pass, so elements added by the action are visited too.
            // Removing shifts the rest: if the action removes a from a, b, c at position 0,
            // position 1 then holds c, and b is passed over.
            for (var i = 0; i < list.Count; i++)
                action(list[i], i);
            return;
        }

        var index = 0;
        foreach (var element in source)
            action(element, index++);
    }

    public static T[] ToArray<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        return [.. source];
    }

    public static TResult[] ToArray<T, TResult>(IEnumerable<T> source, Func<T, TResult> mapper) =>
        ToArray(MapNow(source, mapper));

    public static List<T> ToList<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        return [.. source];
    }

    public static List<TResult> ToList<T, TResult>(IEnumerable<T> source, Func<T, TResult> mapper) =>
        ToList(MapNow(source, mapper));

    /// <summary>
    /// Duplicates under the default equality of T are dropped.
    /// </summary>
    public static HashSet<T> ToSet<T>(IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        return [.. source];
    }

    public static HashSet<TResult> ToSet<T, TResult>(IEnumerable<T> source, Func<T, TResult> mapper) =>
        ToSet(MapNow(source, mapper));

    public static Dictionary<TKey, T> ToDictionary<T, TKey>(
        IEnumerable<T> source, Func<T, TKey> keyMapper, IEqualityComparer<TKey>? comparer = null)
        where TKey : notnull =>
        ToDictionary(source, keyMapper, Identity, comparer);

    public static Dictionary<TKey, TValue> ToDictionary<T, TKey, TValue>(
        IEnumerable<T> source,
        Func<T, TKey> keyMapper,
        Func<T, TValue> valueMapper,
        IEqualityComparer<TKey>? comparer = null)
        where TKey : notnull
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(keyMapper);
        ArgumentNullException.ThrowIfNull(valueMapper);
        var dictionary = new Dictionary<TKey, TValue>(comparer);
        // Add throws on a key that is there already, so keys must be unique under the comparer; a
        // null comparer means the default equality.
        foreach (var element in source)
            dictionary.Add(keyMapper(element), valueMapper(element));
        return dictionary;
    }

    public static string Join<T>(IEnumerable<T> source, string? delimiter = null)
    {
        ArgumentNullException.ThrowIfNull(source);
        // A null delimiter or a null element adds no text.
        return string.Join(delimiter, source);
    }

    /// <summary>
    /// Prefix and suffix are added for an empty source too: with "[" and "]" it gives "[]".
    /// </summary>
    public static string Join<T>(IEnumerable<T> source, string? delimiter, string? prefix, string? suffix) =>
        prefix + Join(source, delimiter) + suffix;

    /// <summary>
    /// Not an iterator itself, so the checks run in this call; the mapper still waits until the
    /// conversion walks the result.
    /// </summary>
    private static IEnumerable<TResult> MapNow<T, TResult>(IEnumerable<T> source, Func<T, TResult> mapper)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(mapper);
        return Map(source, mapper);
    }
}
