using System;
using System.Collections;
using System.Collections.Generic;

namespace Tarn.Json;

public sealed class JsonArray : JsonValue, IEnumerable<JsonValue?>
{
    private readonly List<JsonValue?> _list;

    public JsonArray() => _list = [];

    public JsonArray(int capacity) => _list = new(capacity);

    public JsonArray(IEnumerable<JsonValue?> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        _list = [.. source];
    }

    public override JsonArray AsArray => this;

    public override string AsString => "[JsonArray]";

    public override JsonValueType ValueType => JsonValueType.Array;

    public override int Length => _list.Count;

    /// <summary>Setting an element behind the end fills the gap with nulls; setting one before the start does nothing.</summary>
    public override JsonValue? this[int index]
    {
        get => Has(index) ? _list[index] : Undefined;
        set
        {
            if (index < 0)
                return;

            while (_list.Count <= index)
                _list.Add(null);

            _list[index] = value;
        }
    }

    public override void Add(JsonValue? value) => _list.Add(value);

    public override void Remove(int index)
    {
        if (Has(index))
            _list.RemoveAt(index);
    }

    public IEnumerator<JsonValue?> GetEnumerator() => _list.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal bool HasSameElements(JsonArray other)
    {
        if (Length != other.Length)
            return false;

        for (var i = 0; i < Length; i++)
        {
            if (!Equals(_list[i], other._list[i]))
                return false;
        }

        return true;
    }

    private bool Has(int index) => index >= 0 && index < _list.Count;
}
