using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn.Collections;

/// <summary>A live view of a collection that its owner goes on changing.</summary>
public sealed class ReadOnlyCollection<T>(ICollection<T> source) : IReadOnlyCollection<T>
{
    public ICollection<T> Items { get; } = source ?? throw new ArgumentNullException(nameof(source));

    public int Count => Items.Count;

    public IEnumerator<T> GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
