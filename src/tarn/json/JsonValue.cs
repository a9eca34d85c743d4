/*
 * Models JSON data as one base class with nested classes for the plain kinds, while objects and
 * arrays are subclasses that replace the members which refuse or answer blankly here. Except on
 * Undefined, a read that doesn't fit the kind answers Undefined, NaN or null, whereas a change
 * that doesn't fit throws. GetTypeOf gives the null reference a kind of its own, and the tests
 * from IsTypeOf to IsBoolean rest on it. The == operators ask the virtual Equals or compare by
 * kind, the static Equals looks into containers, and DeepCopy rebuilds containers through their
 * Add methods.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Tarn.Json;

/// <summary>A JSON value. JSON null is a null reference; a member that doesn't exist reads as <see cref="Undefined"/>.</summary>
public abstract class JsonValue
{
    public static readonly JsonValue Undefined = new JsonUndefined();
    public static readonly JsonValue True = new JsonTrue();
    public static readonly JsonValue False = new JsonFalse();

    public abstract string AsString { get; }

    public abstract JsonValueType ValueType { get; }

    public virtual JsonObject? AsObject => null;

    public virtual JsonArray? AsArray => null;

    /// <summary>The number, 1 or 0 for a boolean, NaN for anything else.</summary>
    public virtual double AsNumber => double.NaN;

    /// <summary>
    /// True unless overridden: of the nested classes, Undefined and False answer false, a string
    /// does when it is "", a number when it is 0 or NaN.
    /// </summary>
    public virtual bool AsBoolean => true;

    /// <summary>Number of members, elements or characters.</summary>
    public virtual int Length => 0;

    /// <remarks>Null only where somebody stored it: members that are null in a text are left out when it is read.</remarks>
    [AllowNull]
    public virtual JsonValue this[string propertyName]
    {
        get => Undefined;
        set => throw new NullReferenceException($"A value of the kind {ValueType} has no member '{propertyName}' to set.");
    }

    public virtual JsonValue? this[int index]
    {
        get => Undefined;
        set => throw new NullReferenceException($"A value of the kind {ValueType} has no element {index} to set.");
    }

    public virtual bool HasProperty(string? propertyName) => false;

    /// <summary>
    /// The indexer runs only after HasProperty agreed, so Undefined, whose indexer throws, answers
    /// false here. An absent member is false even when the type asked for is Undefined.
    /// </summary>
    public bool HasProperty(string? propertyName, JsonValueType type) =>
        HasProperty(propertyName) && IsTypeOf(this[propertyName!], type);

    /// <summary>
    /// Copy counts on objects overriding this Add and arrays overriding the one without a name.
    /// </summary>
    public virtual void Add(string propertyName, JsonValue? value) => throw NotSupported();

    public virtual void Add(JsonValue? value) => throw NotSupported();

    public virtual void Remove(string propertyName) => throw NotSupported();

    public virtual void Remove(int index) => throw NotSupported();

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public bool Equals(string? value) => this == value;

    public bool Equals(double value) => this == value;

    /// <summary>
    /// Fits the identity test in Equals; a subclass that compares by content has to replace both.
    /// </summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => AsString;

    public static JsonValueType GetTypeOf(JsonValue? value) => value is null ? JsonValueType.Null : value.ValueType;

    public static bool IsTypeOf(JsonValue? value, JsonValueType valueType) => GetTypeOf(value) == valueType;

    /// <summary>
    /// Undefined and null stay apart: IsUndefined(null) and IsNull(Undefined) are both false.
    /// </summary>
    public static bool IsUndefined(JsonValue? value) => IsTypeOf(value, JsonValueType.Undefined);

    public static bool IsObject([NotNullWhen(true)] JsonValue? value) => IsTypeOf(value, JsonValueType.Object);

    public static bool IsArray([NotNullWhen(true)] JsonValue? value) => IsTypeOf(value, JsonValueType.Array);

    public static bool IsString([NotNullWhen(true)] JsonValue? value) => IsTypeOf(value, JsonValueType.String);

    public static bool IsNumber([NotNullWhen(true)] JsonValue? value) => IsTypeOf(value, JsonValueType.Number);

    public static bool IsBoolean([NotNullWhen(true)] JsonValue? value) => IsTypeOf(value, JsonValueType.Boolean);

    public static bool IsNull([NotNullWhen(false)] JsonValue? value) => value is null;

    /// <summary>Compares what the values hold, whatever the order of members.</summary>
    public static bool Equals(JsonValue? a, JsonValue? b) => (a, b) switch
    {
        (null, null) => true,
        (null, _) or (_, null) => false,
        (JsonObject x, JsonObject y) => x.HasSameMembers(y),
        (JsonArray x, JsonArray y) => x.HasSameElements(y),
        _ => a.Equals((object)b),
    };

    /// <summary>Copies a value with all that it holds; a cycle becomes the same cycle in the copy.</summary>
    /// <param name="receiver">Gets the name or index and the copy of each value, the root's last and without a name, and answers what to keep.</param>
    public static JsonValue? DeepCopy(JsonValue? value, Func<string, JsonValue?, JsonValue?>? receiver = null)
    {
        // Containers on the path are told apart by identity, whatever their Equals says, so two
        // that merely hold the same don't pass for a cycle.
        var copy = Copy(value, receiver, new(ReferenceEqualityComparer.Instance));
        // Parts reach the receiver before what holds them: {"a":[1]} gives ("0", 1), then ("a",
        // [1]), and here ("", the whole copy).
        return receiver is null ? copy : receiver("", copy);
    }

    /// <summary>
    /// A null string throws in the constructor; it doesn't become JSON null.
    /// </summary>
    public static implicit operator JsonValue(string value) => new JsonString(value);

    public static implicit operator JsonValue(double value) => new JsonNumber(value);

    public static implicit operator JsonValue(bool value) => value ? True : False;

    public static bool operator ==(JsonValue? a, JsonValue? b) => ReferenceEquals(a, b) || (a is not null && a.Equals((object?)b));

    public static bool operator !=(JsonValue? a, JsonValue? b) => !(a == b);

    /// <summary>
    /// The kind is tested because other kinds have a text too: the number 1 reads as "1" but
    /// doesn't equal the string "1". A null reference equals a null string.
    /// </summary>
    public static bool operator ==(JsonValue? a, string? b) => a is null ? b is null : a is JsonString && a.AsString == b;

    public static bool operator !=(JsonValue? a, string? b) => !(a == b);

    public static bool operator ==(string? a, JsonValue? b) => b == a;

    public static bool operator !=(string? a, JsonValue? b) => !(b == a);

    /// <summary>
    /// Compares numbers only: True has the AsNumber 1, yet True == 1 is false.
    /// </summary>
    public static bool operator ==(JsonValue? a, double b) => a is JsonNumber && a.AsNumber == b;

    public static bool operator !=(JsonValue? a, double b) => !(a == b);

    public static bool operator ==(double a, JsonValue? b) => b == a;

    public static bool operator !=(double a, JsonValue? b) => !(b == a);

    // The path holds the containers around the value, each with its copy.
    private static JsonValue? Copy(
        JsonValue? value, Func<string, JsonValue?, JsonValue?>? receiver, Dictionary<JsonValue, JsonValue> path)
    {
        // Null and the plain values, which can't change, are shared between source and copy.
        if (value is not (JsonObject or JsonArray))
            return value;

        // Being on the path means that the copying is still inside this container, so the link
        // back gets the copy that is being filled.
        if (path.TryGetValue(value, out var copy))
            return copy;

        // Has to be entered before the parts are copied, or a cycle would recurse without end.
        path[value] = copy = value is JsonObject ? new JsonObject(value.Length) : new JsonArray(value.Length);
        if (value is JsonObject members)
        {
            foreach (var (name, member) in members)
            {
                // The pattern fails for null as well as for Undefined, so both are left out:
                // {"a":1,"b":null} with no receiver becomes {"a":1}. A receiver drops a member by
                // answering either.
                if (CopyPart(name, member) is { ValueType: not JsonValueType.Undefined } kept)
                    copy.Add(name, kept);
            }
        }
        else
        {
            // Elements aren't filtered as members are: each answer goes to Add, null too, so that
            // later elements don't move up.
            for (var i = 0; i < value.Length; i++)
                copy.Add(CopyPart(i.ToString(CultureInfo.InvariantCulture), value[i]));
        }

        // Off the path again, so a container that stands twice side by side, as in [x, x], is
        // copied twice instead of being taken for a cycle.
        path.Remove(value);
        return copy;

        // The receiver gets the part already copied, with its own parts replaced; only a link back
        // in a cycle hands it a container that is still incomplete.
        JsonValue? CopyPart(string name, JsonValue? part)
        {
            var partCopy = Copy(part, receiver, path);
            return receiver is null ? partCopy : receiver(name, partCopy);
        }
    }

    private NotSupportedException NotSupported() => new($"A value of the kind {ValueType} can't be changed so.");

    /// <summary>
    /// Reading from it throws, where other plain kinds answer Undefined. So in value["a"]["b"] a
    /// missing "a" fails at "b", while a missing "b" just reads as Undefined.
    /// </summary>
    public sealed class JsonUndefined : JsonValue
    {
        public override string AsString => "undefined";

        public override JsonValueType ValueType => JsonValueType.Undefined;

        public override bool AsBoolean => false;

        public override JsonValue this[string propertyName]
        {
            get => throw new NullReferenceException($"There is no value to read the member '{propertyName}' of.");
        }

        public override JsonValue? this[int index]
        {
            get => throw new NullReferenceException($"There is no value to read the element {index} of.");
        }

        public override bool Equals(object? other) => other is JsonUndefined;

        public override int GetHashCode() => 0;
    }

    /// <summary>
    /// Equality goes by class, not by instance, so a second JsonTrue equals the shared one. A boxed
    /// true is accepted too, and has the same hash code, 1.
    /// </summary>
    public sealed class JsonTrue : JsonValue
    {
        public override string AsString => "true";

        public override double AsNumber => 1;

        public override JsonValueType ValueType => JsonValueType.Boolean;

        public override bool Equals(object? other) => other is JsonTrue or true;

        public override int GetHashCode() => 1;
    }

    public sealed class JsonFalse : JsonValue
    {
        public override string AsString => "false";

        public override double AsNumber => 0;

        public override bool AsBoolean => false;

        public override JsonValueType ValueType => JsonValueType.Boolean;

        public override bool Equals(object? other) => other is JsonFalse or false;

        /// <summary>
        /// Also the hash code of a boxed false, which Equals accepts. Undefined shares it without
        /// being equal, which is a harmless collision.
        /// </summary>
        public override int GetHashCode() => 0;
    }

    public sealed class JsonString : JsonValue
    {
        private readonly string _value;

        public JsonString(string value)
        {
            ArgumentNullException.ThrowIfNull(value);
            _value = value;
        }

        public override string AsString => _value;

        public override bool AsBoolean => _value.Length > 0;

        /// <summary>
        /// Counts UTF-16 units, so a character outside the basic plane, such as most emoji, counts
        /// as 2.
        /// </summary>
        public override int Length => _value.Length;

        public override JsonValueType ValueType => JsonValueType.String;

        public override bool Equals(object? other) => other is JsonString text && text._value == _value;

        public override int GetHashCode() => _value.GetHashCode();
    }

    /// <summary>
    /// The text is rounded but the number isn't: 0.1 + 0.2 reads as "0.3" and still doesn't equal
    /// 0.3, because Equals compares the doubles. NaN and the infinities fail the size test in
    /// AsString and are written with "R".
    /// </summary>
    public sealed class JsonNumber(double value) : JsonValue
    {
        /// <summary>Above it, 15 digits would round up to more than a double holds.</summary>
        private const double MostWith15Digits = 1.797693134862315E+308;

        /// <summary>Up to 15 digits; minus zero is 0.</summary>
        public override string AsString =>
            value == 0 ? "0" : value.ToString(Math.Abs(value) < MostWith15Digits ? "G15" : "R", CultureInfo.InvariantCulture);

        public override double AsNumber => value;

        public override bool AsBoolean => value != 0 && !double.IsNaN(value);

        public override JsonValueType ValueType => JsonValueType.Number;

        public override bool Equals(object? other) => other is JsonNumber number && number.AsNumber == value;

        public override int GetHashCode() => value.GetHashCode();
    }
}
