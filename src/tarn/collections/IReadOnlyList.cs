/*
 * Adds reading by position to a counted sequence, without a setter.
 */
namespace Tarn.Collections;

public interface IReadOnlyList<T> : IReadOnlyCollection<T>
{
    T this[int index] { get; }
}
