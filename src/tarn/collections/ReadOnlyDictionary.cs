/*
 * Wraps an IDictionary behind the Tarn read-only interface by forwarding each member to it.
 * Nothing is copied, so later changes to the source show here at once.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Tarn.Collections;

/// <summary>A live view of a dictionary that its owner goes on changing.</summary>
public sealed class ReadOnlyDictionary<TKey, TValue>(IDictionary<TKey, TValue> source)
    : IReadOnlyDictionary<TKey, TValue>
{
    /// <summary>
    /// A null source fails here, at construction, rather than at the first lookup. Whoever holds
    /// this class itself can still write through Items.
    /// </summary>
    public IDictionary<TKey, TValue> Items { get; } = source ?? throw new ArgumentNullException(nameof(source));

    public bool ContainsKey(TKey key) => Items.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => Items.TryGetValue(key, out value);

    public TValue this[TKey key] => Items[key];

    public IEnumerable<TKey> Keys => Items.Keys;

    public IEnumerable<TValue> Values => Items.Values;

    public int Count => Items.Count;

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
