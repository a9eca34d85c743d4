using System;
using System.Buffers;
using System.Globalization;
using System.Linq;
using System.Text;

namespace Tarn.Json;

/// <summary>Reads JSON text. Members that are null are left out, and a blank text reads as null.</summary>
public sealed class JsonParser(JsonParserSettings settings)
{
    // Far deeper than sensible data and far from the end of the stack.
    private const int MaxDepth = 256;

    private static readonly SearchValues<char> StringStops =
        SearchValues.Create(['"', '\\', .. Enumerable.Range(0, ' ').Select(code => (char)code)]);

    private readonly StringBuilder _strBuilder = new();

    private string _text = "";
    private int _at;
    private int _depth;
    private Func<string, JsonValue?, JsonValue?>? _receiver;

    public JsonParser() : this(default)
    {
    }

    private bool IsAtEnd => _at >= _text.Length;

    private char Current => _text[_at];

    /// <param name="receiver">Gets the name or index and the value of each member and element, and answers what to keep.</param>
    public JsonValue? Parse(string text, Func<string, JsonValue?, JsonValue?>? receiver = null)
    {
        ArgumentNullException.ThrowIfNull(text);
        _text = text;
        _at = 0;
        _depth = 0;
        _receiver = receiver;
        try
        {
            Skip();
            if (IsAtEnd)
                return null;

            var value = ReadValue();
            Skip();
            return IsAtEnd ? value : throw Error("유효한 JSON 형식이 아닙니다.");
        }
        finally
        {
            _text = "";
            _receiver = null;
        }
    }

    private JsonValue? ReadValue()
    {
        switch (Current)
        {
            case '"':
                return ReadString();
            case '{':
                return ReadObject();
            case '[':
                return ReadArray();
            case 't':
                ReadLiteral("true");
                return JsonValue.True;
            case 'f':
                ReadLiteral("false");
                return JsonValue.False;
            case 'n':
                ReadLiteral("null");
                return null;
            case '-' or (>= '0' and <= '9'):
                return ReadNumber();
            default:
                throw Error("유효한 JSON 형식이 아닙니다.");
        }
    }

    private JsonObject ReadObject()
    {
        Open();
        var result = new JsonObject();
        var comma = -1;
        while (Current != '}')
        {
            if (Current != '"')
                throw Error("유효한 객체 형식이 아닙니다.");

            var name = ReadString();
            GuardedSkip();
            ReadLiteral(":");
            GuardedSkip();
            var value = Receive(name, ReadValue());
            if (value is { ValueType: not JsonValueType.Undefined })
                result.Add(name, value);

            comma = ReadComma('}');
        }

        Close(comma, "마지막 멤버 뒤에 구분자를 기술해서는 안 됩니다.");
        return result;
    }

    private JsonArray ReadArray()
    {
        Open();
        var result = new JsonArray();
        var comma = -1;
        while (Current != ']')
        {
            var value = ReadValue();
            result.Add(_receiver is null ? value : Receive(result.Length.ToString(CultureInfo.InvariantCulture), value));
            comma = ReadComma(']');
        }

        Close(comma, "마지막 요소 뒤에 구분자를 기술해서는 안 됩니다.");
        return result;
    }

    private JsonValue? Receive(string name, JsonValue? value) => _receiver is null ? value : _receiver(name, value);

    private void Open()
    {
        if (++_depth > MaxDepth)
            throw Error("너무 깊이 중첩되었습니다.");

        _at++;
        GuardedSkip();
    }

    /// <returns>The position of the comma, or -1 where the closing bracket follows at once.</returns>
    private int ReadComma(char close)
    {
        GuardedSkip();
        if (Current == close)
            return -1;

        if (Current != ',')
            throw Error("유효한 JSON 형식이 아닙니다.");

        var comma = _at++;
        GuardedSkip();
        return comma;
    }

    private void Close(int comma, string message)
    {
        if (comma >= 0 && !settings.AllowTrailingComma)
            throw Error(message, comma);

        _depth--;
        _at++;
    }

    private void ReadLiteral(string word)
    {
        foreach (var c in word)
        {
            if (IsAtEnd)
                throw EndOfText();

            if (Current != c)
                throw Error("예상한 토큰과 일치하지 않습니다.");

            _at++;
        }
    }

    private string ReadString()
    {
        _at++;
        var start = _at;
        SkipPlainCharacters();
        if (Current == '"')
            return _text[start.._at++];

        _strBuilder.Clear().Append(_text, start, _at - start);
        while (Current != '"')
        {
            _strBuilder.Append(ReadEscape());
            start = _at;
            SkipPlainCharacters();
            _strBuilder.Append(_text, start, _at - start);
        }

        _at++;
        return _strBuilder.ToString();
    }

    /// <summary>Moves to the next quote, backslash or character that can't stand in a string.</summary>
    private void SkipPlainCharacters()
    {
        var length = _text.AsSpan(_at).IndexOfAny(StringStops);
        if (length < 0)
            throw EndOfText();

        _at += length;
    }

    private char ReadEscape()
    {
        if (Current == '\\')
            GuardedMove();

        var c = Current switch
        {
            < ' ' => throw Error("유효한 문자가 아닙니다."),
            '"' or '\\' or '/' => Current,
            'b' => '\b',
            'f' => '\f',
            'n' => '\n',
            'r' => '\r',
            't' => '\t',
            'u' => ReadCodeUnit(),
            _ => throw Error("유효한 이스케이프 문자가 아닙니다."),
        };
        GuardedMove();
        return c;
    }

    private char ReadCodeUnit()
    {
        var code = 0;
        for (var i = 0; i < 4; i++)
        {
            GuardedMove();
            if (!Utils.IsHexDigit(Current))
                throw Error("유니코드 문자 표시에는 16진수 형식만 쓸 수 있습니다.");

            code = code << 4 | Utils.HexToByte(Current);
        }

        return (char)code;
    }

    private JsonValue ReadNumber()
    {
        var start = _at;
        if (Current == '-')
            GuardedMove();

        if (Current == '0')
            ReadLeadingZero();
        else
            ReadDigits();

        if (!IsAtEnd && Current == '.')
        {
            GuardedMove();
            ReadDigits();
        }

        if (!IsAtEnd && Current is 'e' or 'E')
        {
            GuardedMove();
            if (Current is '+' or '-')
                GuardedMove();

            ReadDigits();
        }

        var value = double.Parse(_text.AsSpan(start, _at - start), NumberStyles.Float, CultureInfo.InvariantCulture);
        return double.IsFinite(value) ? value : throw Error("유효한 숫자 범위가 아닙니다.", start);
    }

    private void ReadLeadingZero()
    {
        _at++;
        if (IsAtEnd || Current is '.' or 'e' or 'E' or ' ' or '\t' or '\r' or '\n' or ',' or '}' or ']')
            return;

        if (Current != '/' || !settings.AllowComment)
            throw Error("유효한 숫자 형식이 아닙니다.");
    }

    private void ReadDigits()
    {
        if (!Utils.IsDigit(Current))
            throw Error("유효한 숫자 형식이 아닙니다.");

        while (!IsAtEnd && Utils.IsDigit(Current))
            _at++;
    }

    /// <summary>Moves over white space and, where they are allowed, comments.</summary>
    private void Skip()
    {
        while (!IsAtEnd)
        {
            if (Current is ' ' or '\t' or '\r' or '\n')
                _at++;
            else if (Current == '/' && settings.AllowComment)
                SkipComment();
            else
                return;
        }
    }

    private void SkipComment()
    {
        var start = _at;
        GuardedMove();
        if (Current == '/')
        {
            var length = _text.AsSpan(_at).IndexOfAny('\r', '\n');
            _at = length < 0 ? _text.Length : _at + length;
            return;
        }

        if (Current != '*')
            throw Error("유효한 주석 형식이 아닙니다.", start);

        GuardedMove();
        do
        {
            _at = _text.IndexOf('*', _at);
            if (_at < 0)
                throw Error("유효한 주석 형식이 아닙니다.", start);

            GuardedMove();
        }
        while (Current != '/');
        _at++;
    }

    private void GuardedMove()
    {
        _at++;
        if (IsAtEnd)
            throw EndOfText();
    }

    private void GuardedSkip()
    {
        Skip();
        if (IsAtEnd)
            throw EndOfText();
    }

    private SyntaxErrorException EndOfText() => Error("파싱이 종료되지 않았는데 문자열의 끝에 도달했습니다.", _text.Length);

    private SyntaxErrorException Error(string message) => Error(message, _at);

    private SyntaxErrorException Error(string message, int at)
    {
        var row = 1;
        var lineStart = 0;
        for (var i = 0; i < at; i++)
        {
            var isLineEnd = _text[i] == '\n' || (_text[i] == '\r' && !_text.AsSpan(i + 1).StartsWith('\n'));
            if (isLineEnd)
            {
                row++;
                lineStart = i + 1;
            }
        }

        return new(message, _text, row, at - lineStart + 1);
    }
}
