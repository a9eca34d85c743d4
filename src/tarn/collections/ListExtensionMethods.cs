using System;
using System.Collections.Generic;

namespace Tarn.ExtensionMethods;

using Tarn.Collections;

public static class ListExtensionMethods
{
    public static void Swap<T>(this IList<T> list, int x, int y)
    {
        if (x != y)
            (list[x], list[y]) = (list[y], list[x]);
    }

    /// <summary>Removes in constant time by moving the last element into the gap, so the order is lost.</summary>
    public static void RemoveAtSwap<T>(this IList<T> list, int index)
    {
        if (index < 0 || index >= list.Count)
            throw new ArgumentOutOfRangeException(nameof(index), index, "유효한 범위가 아닙니다.");

        var last = list.Count - 1;
        list.Swap(index, last);
        list.RemoveAt(last);
    }

    /// <inheritdoc cref="RemoveAtSwap{T}"/>
    /// <returns>Whether the item was found.</returns>
    public static bool RemoveSwap<T>(this IList<T> list, T item)
    {
        var index = list.IndexOf(item);
        if (index < 0)
            return false;

        list.RemoveAtSwap(index);
        return true;
    }

    public static int IndexOf<T>(this IReadOnlyList<T> list, T item)
    {
        for (var i = 0; i < list.Count; i++)
            if (EqualityComparer<T>.Default.Equals(list[i], item))
                return i;
        return -1;
    }
}
