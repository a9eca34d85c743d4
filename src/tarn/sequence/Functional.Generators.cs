/*
 * Makes chains from nothing or from plain values, and holds small helpers that make or adapt
 * delegates. Construct pushes its values onto the shared empty array, while Range and Repeat wrap
 * iterators that produce values as they are walked. The shorter Range overloads fill in a begin of
 * 0 and a step of 1 and end in EnumerableRange.
 */
using System;
using System.Collections.Generic;

namespace Tarn;

public static partial class Functional
{
    public static Chaining<T> Chain<T>(IEnumerable<T> source) => new(source);

    public static Chaining<T> Empty<T>() => new(EmptyOf<T>.Instance);

    public static Chaining<T> Construct<T>(T value) => Empty<T>().Push(value);

    public static Chaining<T> Construct<T>(params T[] values) => Empty<T>().Push(values);

    public static Chaining<T> Repeat<T>(int count, T value) => new(EnumerableRepeat(count, value));

    /// <summary>
    /// Range(3) gives 0, 1, 2.
    /// </summary>
    public static Chaining<int> Range(int end) => Range(0, end);

    public static Chaining<int> Range(int begin, int end) => Range(begin, end, 1);

    /// <summary>
    /// Whole steps from <paramref name="begin"/>, as many as fit between it and <paramref name="end"/>: the
    /// step alone gives the direction, also when that leads away from the end.
    /// </summary>
    public static Chaining<int> Range(int begin, int end, int step) => new(EnumerableRange(begin, end, step));

    public static void Times(int count, Action<int> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        // A count of zero or less makes no calls.
        for (var i = 0; i < count; i++)
            action(i);
    }

    public static void Times(int count, Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        for (var i = 0; i < count; i++)
            action();
    }

    public static T Identity<T>(T value) => value;

    public static KeyValuePair<TKey, TValue> Pair<TKey, TValue>(TKey key, TValue value) => new(key, value);

    public static Func<T, bool> Not<T>(Func<T, bool> predicate) => element => !predicate(element);

    public static Func<T, int, bool> Not<T>(Func<T, int, bool> predicate) =>
        (element, index) => !predicate(element, index);

    public static Predicate<T> Not<T>(Predicate<T> predicate) => element => !predicate(element);

    public static Func<T> Always<T>(T value) => () => value;

    /// <param name="predicate">Whether the first value comes before the second.</param>
    public static Comparison<T> ToComparison<T>(Func<T, T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(predicate);
        // The second call tells "after" from "equal": with "less than", (1, 2) gives -1, (2, 1)
        // gives 1 and (2, 2) gives 0. The predicate must be false for equal values, or both orders
        // would give -1 and a sort would get contradictory answers.
        return (x, y) => predicate(x, y) ? -1 : predicate(y, x) ? 1 : 0;
    }

    public static IComparer<T> ToComparer<T>(Comparison<T> comparison)
    {
        ArgumentNullException.ThrowIfNull(comparison);
        return Comparer<T>.Create(comparison);
    }

    private static IEnumerable<int> EnumerableRange(int begin, int end, int step)
    {
        // Thrown at the first step of a walk, not by Range; it also keeps zero out of the division
        // below.
        if (step == 0)
            throw new ArgumentException("step은 0일 수 없습니다.", nameof(step));

        // In 64 bits: the smallest integer has no 32-bit opposite.
        var count = unchecked((int)Math.Abs((long)(end - begin) / step));
        // Range(0, 10, 3) has 10 / 3 = 3 whole steps and gives 0, 3, 6. Range(5, 0, 1) has 5 and
        // counts upwards: 5, 6, 7, 8, 9.
        for (var i = 0; i < count; i++)
            yield return unchecked(begin + i * step);
    }

    private static class EmptyOf<T>
    {
        /// <summary>
        /// One array for each T, shared by the Empty calls; with no elements, there is nothing in
        /// it to change.
        /// </summary>
        public static T[] Instance { get; } = [];
    }
}
