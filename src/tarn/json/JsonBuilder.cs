using System;
using System.Buffers;
using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace Tarn.Json;

/// <summary>Writes values as compact JSON text.</summary>
public sealed class JsonBuilder
{
    private static readonly SearchValues<char> Escaped =
        SearchValues.Create(['"', '\\', '/', .. Enumerable.Range(0, ' ').Select(code => (char)code)]);

    private readonly Stack<JsonValue> _stack = new();
    private readonly StringBuilder _builder = new();

    public string Stringify(JsonValue? value)
    {
        try
        {
            Write(value);
            return _builder.ToString();
        }
        finally
        {
            _stack.Clear();
            _builder.Clear();
        }
    }

    private void Write(JsonValue? value)
    {
        switch (value)
        {
            case null:
                _builder.Append("null");
                break;
            case JsonObject members:
                WriteObject(members);
                break;
            case JsonArray elements:
                WriteArray(elements);
                break;
            case JsonValue.JsonString:
                WriteString(value.AsString);
                break;
            case JsonValue.JsonNumber:
                _builder.Append(double.IsFinite(value.AsNumber) ? value.AsString : "null");
                break;
            case { ValueType: JsonValueType.Boolean }:
                _builder.Append(value.AsString);
                break;
        }
    }

    private void WriteObject(JsonObject members)
    {
        Open(members, '{');
        var separator = "";
        foreach (var (name, value) in members)
        {
            if (JsonValue.IsUndefined(value))
                continue;

            _builder.Append(separator);
            separator = ",";
            WriteString(name);
            _builder.Append(':');
            Write(value);
        }

        Close('}');
    }

    private void WriteArray(JsonArray elements)
    {
        Open(elements, '[');
        for (var i = 0; i < elements.Length; i++)
        {
            if (i > 0)
                _builder.Append(',');

            Write(JsonValue.IsUndefined(elements[i]) ? null : elements[i]);
        }

        Close(']');
    }

    private void Open(JsonValue container, char bracket)
    {
        // Containers equal nothing but themselves.
        if (_stack.Contains(container))
            throw new CircularReferenceException();

        _stack.Push(container);
        _builder.Append(bracket);
    }

    private void Close(char bracket)
    {
        _stack.Pop();
        _builder.Append(bracket);
    }

    private void WriteString(string text)
    {
        _builder.Append('"');
        var rest = text.AsSpan();
        for (var at = rest.IndexOfAny(Escaped); at >= 0; at = rest.IndexOfAny(Escaped))
        {
            _builder.Append(rest[..at]);
            WriteEscaped(rest[at]);
            rest = rest[(at + 1)..];
        }

        _builder.Append(rest).Append('"');
    }

    private void WriteEscaped(char c)
    {
        _builder.Append('\\');
        switch (c)
        {
            case '\b':
                _builder.Append('b');
                break;
            case '\t':
                _builder.Append('t');
                break;
            case '\n':
                _builder.Append('n');
                break;
            case '\f':
                _builder.Append('f');
                break;
            case '\r':
                _builder.Append('r');
                break;
            case < ' ':
                _builder.Append($"u{(int)c:X4}");
                break;
            default:
                _builder.Append(c);
                break;
        }
    }
}
