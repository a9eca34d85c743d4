/*
 * Adds lookups with a fallback, and a few ways to write, to dictionaries. Each lookup goes through
 * TryGetValue, so a key that is present with a null value counts as found and its null is returned
 * instead of the fallback. The GetOrAdd methods store what they fall back to, while the
 * GetOrDefault methods leave the dictionary as it was. The inner using makes IReadOnlyDictionary
 * mean the Tarn interface, ahead of the System one.
 */
using System;
using System.Collections.Generic;

namespace Tarn.ExtensionMethods;

using Tarn.Collections;

public static class DictionaryExtensionMethods
{
    public static void Add<TKey, TValue>(this IDictionary<TKey, TValue> dict, KeyValuePair<TKey, TValue> pair) =>
        dict.Add(pair.Key, pair.Value);

    /// <summary>
    /// Both values are read before either is written, so no temporary is needed, and equal keys
    /// just write the same value back.
    /// </summary>
    public static void Swap<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey x, TKey y) =>
        (dict[x], dict[y]) = (dict[y], dict[x]);

    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key, TValue value)
    {
        if (dict.TryGetValue(key, out var found))
            return found;

        dict.Add(key, value);
        return value;
    }

    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key, Func<TValue> value)
    {
        if (dict.TryGetValue(key, out var found))
            return found;

        // Runs only for a missing key and before the Add, so if it throws, nothing is stored.
        var made = value();
        dict.Add(key, made);
        return made;
    }

    public static TValue? GetOrDefault<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dict, TKey key) =>
        dict.TryGetValue(key, out var found) ? found : default;

    public static TValue GetOrDefault<TKey, TValue>(
        this IReadOnlyDictionary<TKey, TValue> dict, TKey key, TValue defaultValue) =>
        dict.TryGetValue(key, out var found) ? found : defaultValue;

    /// <summary>
    /// The delegate is called only when the key is missing, which spares the cost of an expensive
    /// fallback.
    /// </summary>
    public static TValue GetOrDefault<TKey, TValue>(
        this IReadOnlyDictionary<TKey, TValue> dict, TKey key, Func<TValue> defaultValue) =>
        dict.TryGetValue(key, out var found) ? found : defaultValue();

    public static TValue? GetOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key) =>
        dict.TryGetValue(key, out var found) ? found : default;

    public static TValue GetOrDefault<TKey, TValue>(
        this IDictionary<TKey, TValue> dict, TKey key, TValue defaultValue) =>
        dict.TryGetValue(key, out var found) ? found : defaultValue;

    public static TValue GetOrDefault<TKey, TValue>(
        this IDictionary<TKey, TValue> dict, TKey key, Func<TValue> defaultValue) =>
        dict.TryGetValue(key, out var found) ? found : defaultValue();
}
