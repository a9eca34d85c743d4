using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Tarn.Json;

/// <summary>Named values in the order in which their names were first added.</summary>
public sealed class JsonObject : JsonValue, IEnumerable<KeyValuePair<string, JsonValue?>>
{
    private readonly OrderedDictionary<string, JsonValue?> _dict;

    public JsonObject() : this(0)
    {
    }

    public JsonObject(int capacity) => _dict = new(capacity);

    public JsonObject(IEnumerable<KeyValuePair<string, JsonValue?>> source) : this()
    {
        ArgumentNullException.ThrowIfNull(source);
        foreach (var (name, value) in source)
            Add(name, value);
    }

    public IEnumerable<string> Keys => _dict.Keys;

    public IEnumerable<JsonValue?> Values => _dict.Values;

    public override JsonObject AsObject => this;

    public override string AsString => "[JsonObject]";

    public override JsonValueType ValueType => JsonValueType.Object;

    public override int Length => _dict.Count;

    [AllowNull]
    public override JsonValue this[string propertyName]
    {
        get => _dict.TryGetValue(propertyName, out var value) ? value! : Undefined;
        set => _dict[propertyName] = value;
    }

    public override bool HasProperty(string? propertyName) => propertyName != null && _dict.ContainsKey(propertyName);

    /// <summary>Stores a value; one under the same name is replaced in its place.</summary>
    public override void Add(string propertyName, JsonValue? value) => _dict[propertyName] = value;

    public override void Remove(string propertyName) => _dict.Remove(propertyName);

    public IEnumerator<KeyValuePair<string, JsonValue?>> GetEnumerator() => _dict.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal bool HasSameMembers(JsonObject other)
    {
        if (Length != other.Length)
            return false;

        foreach (var (name, value) in _dict)
        {
            if (!other._dict.TryGetValue(name, out var otherValue) || !Equals(value, otherValue))
                return false;
        }

        return true;
    }
}
