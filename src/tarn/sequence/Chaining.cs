/*
 * Lets the operations of Functional be written as calls in a row on one sequence. The operations
 * hand _source to the Functional method of the same name. Those that give a sequence wrap the
 * result in a new Chaining and leave this one as it was, so Map, Filter or Take only add a step to
 * a pipeline. A call such as Reduce or ToArray then pulls elements through the steps, and a second
 * such call runs the steps and their callbacks again.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn;

/// <summary>A sequence on which the operations of <see cref="Functional"/> are called one after the other.</summary>
public readonly struct Chaining<T> : IEnumerable<T>
{
    /// <summary>
    /// Its static type makes calls bind to the IEnumerable overloads of Functional, whatever the
    /// object is; methods such as Each and Count still find a list by testing the object at run
    /// time. Nothing is copied, so later changes to the source show in the next walk.
    /// </summary>
    private readonly IEnumerable<T> _source;

    public Chaining(IEnumerable<T> source)
    {
        // Fails where the chain is built, while a null mapper or predicate given to Map or Filter
        // shows only when the result is walked.
        ArgumentNullException.ThrowIfNull(source);
        _source = source;
    }

    /// <summary>
    /// A foreach over the chain runs the pending steps here, one element at a time.
    /// </summary>
    public IEnumerator<T> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public Chaining<TResult> Map<TResult>(Func<T, TResult> mapper) => new(Functional.Map(_source, mapper));

    public Chaining<TResult> Map<TResult>(Func<T, int, TResult> mapper) => new(Functional.Map(_source, mapper));

    public Chaining<TResult> FlatMap<TResult>(Func<T, IEnumerable<TResult>> mapper) =>
        new(Functional.FlatMap(_source, mapper));

    public Chaining<TResult> FlatMap<TResult>(Func<T, int, IEnumerable<TResult>> mapper) =>
        new(Functional.FlatMap(_source, mapper));

    /// <summary>
    /// Binds to the Filter for IEnumerable, not the one for IList, so even a list is walked with
    /// foreach: a List&lt;T&gt; that is added to meanwhile throws at the next step.
    /// </summary>
    public Chaining<T> Filter(Func<T, bool> predicate) => new(Functional.Filter(_source, predicate));

    public Chaining<T> Filter(Func<T, int, bool> predicate) => new(Functional.Filter(_source, predicate));

    public Chaining<T> Reject(Func<T, bool> predicate) => new(Functional.Reject(_source, predicate));

    public Chaining<T> Reject(Func<T, int, bool> predicate) => new(Functional.Reject(_source, predicate));

    /// <summary>
    /// Each step works on the result of the one before: from 1, 2, 3, 4, Skip(1).Take(2) gives 2,
    /// 3, but Take(2).Skip(1) gives only 2.
    /// </summary>
    public Chaining<T> Take(int n) => new(Functional.Take(_source, n));

    public Chaining<T> Skip(int n) => new(Functional.Skip(_source, n));

    public Chaining<T> Rest() => new(Functional.Rest(_source));

    public Chaining<T> Concat(IEnumerable<T> other) => new(Functional.Concat(_source, other));

    public Chaining<T> Push(params T[] values) => new(Functional.Push(_source, values));

    public Chaining<T> Push(T value) => new(Functional.Push(_source, value));

    public T First(Func<T, bool> predicate) => Functional.First(_source, predicate);

    public T First() => Functional.First(_source);

    /// <summary>
    /// For a value type T? is plain T here, so a miss among ints gives 0, not null, unless a
    /// defaultValue is passed.
    /// </summary>
    public T? FirstOrDefault(Func<T, bool> predicate, T? defaultValue = default) =>
        Functional.FirstOrDefault(_source, predicate, defaultValue);

    public T? FirstOrDefault(T? defaultValue = default) => Functional.FirstOrDefault(_source, defaultValue);

    public TResult Reduce<TResult>(TResult seed, Func<TResult, T, TResult> accumulator) =>
        Functional.Reduce(_source, seed, accumulator);

    public T Reduce(Func<T, T, T> accumulator) => Functional.Reduce(_source, accumulator);

    public bool All(Func<T, bool> predicate) => Functional.All(_source, predicate);

    public bool Any(Func<T, bool> predicate) => Functional.Any(_source, predicate);

    public bool Any() => Functional.Any(_source);

    public bool None(Func<T, bool> predicate) => Functional.None(_source, predicate);

    public bool None() => Functional.None(_source);

    public int Count() => Functional.Count(_source);

    public int Count(Func<T, bool> predicate) => Functional.Count(_source, predicate);

    public void Each(Action<T, int> action) => Functional.Each(_source, action);

    public void Each(Action<T> action) => Functional.Each(_source, action);

    public T[] ToArray() => Functional.ToArray(_source);

    public TResult[] ToArray<TResult>(Func<T, TResult> mapper) => Functional.ToArray(_source, mapper);

    public List<T> ToList() => Functional.ToList(_source);

    public List<TResult> ToList<TResult>(Func<T, TResult> mapper) => Functional.ToList(_source, mapper);

    public HashSet<T> ToSet() => Functional.ToSet(_source);

    public HashSet<TResult> ToSet<TResult>(Func<T, TResult> mapper) => Functional.ToSet(_source, mapper);

    public Dictionary<TKey, T> ToDictionary<TKey>(
        Func<T, TKey> keyMapper, IEqualityComparer<TKey>? comparer = null)
        where TKey : notnull =>
        Functional.ToDictionary(_source, keyMapper, comparer);

    public Dictionary<TKey, TValue> ToDictionary<TKey, TValue>(
        Func<T, TKey> keyMapper, Func<T, TValue> valueMapper, IEqualityComparer<TKey>? comparer = null)
        where TKey : notnull =>
        Functional.ToDictionary(_source, keyMapper, valueMapper, comparer);

    public string Join(string? delimiter = null) => Functional.Join(_source, delimiter);

    public string Join(string? delimiter, string? prefix, string? suffix) =>
        Functional.Join(_source, delimiter, prefix, suffix);
}
