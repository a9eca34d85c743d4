using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn;

using Tarn.ExtensionMethods;

/// <summary>Hands out its items in random order, each once before any comes again. Adding one starts anew.</summary>
public sealed class ShuffleBag<T>(int capacity, IRandom random) : IEnumerable<T>
{
    private readonly List<T> _bag = new(capacity);

    // The items up to here have not been drawn yet.
    private int _cursor = -1;

    public ShuffleBag()
        : this(0)
    {
    }

    public ShuffleBag(IRandom random)
        : this(0, random)
    {
    }

    public ShuffleBag(int capacity)
        : this(capacity, EngineRandom.Instance)
    {
    }

    public int Count => _bag.Count;

    public int Capacity => _bag.Capacity;

    public void Add(T item)
    {
        _bag.Add(item);
        _cursor = Count - 1;
    }

    public void Add(T item, int quantity)
    {
        if (quantity < 1)
            throw new ArgumentException("추가하려는 요소의 수가 1보다 작습니다", nameof(quantity));

        if (Capacity < Count + quantity)
            _bag.Capacity = Count + quantity;
        for (var i = 0; i < quantity; i++)
            Add(item);
    }

    public T Next()
    {
        if (Count < 1)
            throw new InvalidOperationException("요소가 한 개도 없는 상태에서 호출할 수 없습니다.");

        if (_cursor < 1)
        {
            _cursor = Count - 1;
            return _bag[0];
        }

        _bag.Swap(random.Next(_cursor + 1), _cursor);
        return _bag[_cursor--];
    }

    /// <summary>As many draws as there are items.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        var count = Count;
        for (var i = 0; i < count; i++)
            yield return Next();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
