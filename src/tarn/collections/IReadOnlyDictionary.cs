/*
 * Keyed lookup and enumeration of pairs without members that write; ReadOnlyDictionary implements
 * it by forwarding to an IDictionary.
 */
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Tarn.Collections;

public interface IReadOnlyDictionary<TKey, TValue> : IReadOnlyCollection<KeyValuePair<TKey, TValue>>
{
    bool ContainsKey(TKey key);

    bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value);

    TValue this[TKey key] { get; }

    IEnumerable<TKey> Keys { get; }

    IEnumerable<TValue> Values { get; }
}
