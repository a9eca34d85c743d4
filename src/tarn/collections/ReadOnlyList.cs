using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn.Collections;

/// <summary>A live view of a list or an array that its owner goes on changing.</summary>
/// <remarks>Not an <see cref="IList{T}"/>: whoever tests for that one may write.</remarks>
public sealed class ReadOnlyList<T>(IList<T> source) : IReadOnlyList<T>
{
    public IList<T> Items { get; } = source ?? throw new ArgumentNullException(nameof(source));

    public T this[int index] => Items[index];

    public int Count => Items.Count;

    public IEnumerator<T> GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
