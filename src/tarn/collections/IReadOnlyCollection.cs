/*
 * Adds a count to a sequence, without members that change it.
 */
using System.Collections.Generic;

namespace Tarn.Collections;

public interface IReadOnlyCollection<T> : IEnumerable<T>
{
    int Count { get; }
}
