using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;

namespace Tarn.Csv;

using Tarn.Collections;

/// <summary>Reads delimiter-separated text record by record.</summary>
public sealed class CsvReader
{
    private readonly string _csv;
    private readonly char _delimiter;
    private readonly char _quote;
    private readonly char _escape;
    private readonly List<string> _currentRecord = [];

    private Dictionary<string, int>? _nameToIndex;
    private int _position;

    private CsvReader(string csv, CsvReaderSettings settings)
    {
        _csv = csv;
        _delimiter = settings.Delimiter;
        _quote = settings.Quote;
        _escape = settings.Escape;
        Settings = settings;
        CurrentRecord = new ReadOnlyList<string>(_currentRecord);
    }

    public CsvReaderSettings Settings { get; }

    /// <summary>The header names in column order; null when the text has no header.</summary>
    public IReadOnlyList<string>? FieldNames { get; private set; }

    public int FieldCount { get; private set; }

    /// <summary>A live view of the cells of the record last read.</summary>
    public IReadOnlyList<string> CurrentRecord { get; }

    /// <summary>Number of the record last read, counted from 1 at the start of the text, the header included.</summary>
    public int CurrentRecordIndex { get; private set; }

    public IEqualityComparer<string>? HeaderComparer => Settings.HeaderComparer;

    public bool HasHeader => FieldNames != null;

    public bool EOF => _position >= _csv.Length;

    /// <summary>What is left of the current line: after a failed read, it begins with the field that failed.</summary>
    public string RestOfLine
    {
        get
        {
            var rest = _csv.AsSpan(_position);
            var length = rest.IndexOfAny('\r', '\n');
            return (length < 0 ? rest : rest[..length]).ToString();
        }
    }

    public string this[int index] => _currentRecord[index];

    public string this[string name] => _nameToIndex != null
        ? _currentRecord[_nameToIndex[name]]
        : throw new KeyNotFoundException($"The text has no header, so it has no column '{name}'.");

    /// <summary>Makes a reader that stands behind the header; null when a text without header begins with a broken record.</summary>
    public static CsvReader? Create(string csv, CsvReaderSettings settings)
    {
        ArgumentNullException.ThrowIfNull(csv);
        if (csv.Length == 0)
            throw Unreadable("파싱할 문자열이 없습니다.");

        var reader = new CsvReader(csv, settings);
        if (!settings.HasHeader)
            return reader.TryCountFields() ? reader : null;

        reader.ReadHeader();
        return reader;
    }

    public bool ContainsHeader(string name) => _nameToIndex != null && _nameToIndex.ContainsKey(name);

    /// <summary>Reads the next record; false at the end of the text, and short of it when a record has bad quoting.</summary>
    public bool Read()
    {
        if (EOF)
        {
            _currentRecord.Clear();
            return false;
        }

        CurrentRecordIndex++;
        if (!TryParseRecord())
            return false;

        if (_currentRecord.Count != FieldCount)
            throw new InvalidRecordException("레코드의 필드 수가 기존 레코드와 일치하지 않습니다.", CurrentRecordIndex);

        return true;
    }

    /// <summary>Goes back to the first record behind the header.</summary>
    public void Reset()
    {
        _position = 0;
        CurrentRecordIndex = 0;
        _currentRecord.Clear();
        TrySkipToHeader();
    }

    private void ReadHeader()
    {
        if (!TrySkipToHeader())
            throw Unreadable("헤더로 사용할 레코드 인덱스보다 데이터가 적습니다.");

        List<string> names = [.. _currentRecord];
        if (names.Contains(""))
            throw Unreadable("헤더는 빈 필드를 가질 수 없습니다.");

        _nameToIndex = new(names.Count, Settings.HeaderComparer);
        foreach (var name in names)
        {
            if (!_nameToIndex.TryAdd(name, _nameToIndex.Count))
                throw Unreadable($"헤더에 중복된 이름이 있습니다.\n필드 이름: {name}");
        }

        FieldNames = new ReadOnlyList<string>(names);
        FieldCount = names.Count;
        _currentRecord.Clear();
    }

    private bool TrySkipToHeader()
    {
        for (; CurrentRecordIndex < Settings.HeaderRecordIndex; CurrentRecordIndex++)
        {
            if (EOF || !TryParseRecord())
                return false;
        }

        return true;
    }

    private bool TryCountFields()
    {
        if (!TryParseRecord())
            return false;

        FieldCount = _currentRecord.Count;
        CurrentRecordIndex = Settings.HeaderRecordIndex;
        _currentRecord.Clear();
        _position = 0;
        return true;
    }

    private bool TryParseRecord()
    {
        _currentRecord.Clear();
        bool hasMore;
        do
        {
            if (!TryParseField(out hasMore))
                return false;
        }
        while (hasMore);
        return true;
    }

    private bool TryParseField(out bool hasMore)
    {
        var rest = _csv.AsSpan(_position);
        if (rest.Length > 0 && rest[0] == _quote && _quote != _delimiter)
            return TryParseQuotedField(out hasMore);

        var length = rest.IndexOfAny(_delimiter, '\r', '\n');
        var field = length < 0 ? rest : rest[..length];
        _position += field.Length;
        _currentRecord.Add((Settings.TrimNotQuotedField ? field.Trim() : field).ToString());
        hasMore = PassSeparator();
        return true;
    }

    // A field that fails leaves the position at its opening quote.
    private bool TryParseQuotedField(out bool hasMore)
    {
        hasMore = false;
        var start = _position + 1;
        var end = FindClosingQuote(start);
        if (end < 0)
            return false;

        var next = end + 1;
        while (next < _csv.Length && _csv[next] != _delimiter && IsSpace(_csv[next]))
            next++;

        if (next < _csv.Length && _csv[next] != _delimiter && _csv[next] is not ('\r' or '\n'))
            return false;

        _currentRecord.Add(Unescape(_csv.AsSpan(start, end - start)));
        _position = next;
        hasMore = PassSeparator();
        return true;
    }

    private int FindClosingQuote(int start)
    {
        var at = _csv.IndexOf(_quote, start);
        while (at >= 0)
        {
            var isDoubled = _quote == _escape && at + 1 < _csv.Length && _csv[at + 1] == _quote;
            var isEscaped = _quote != _escape && _csv[at - 1] == _escape;
            if (!isDoubled && !isEscaped)
                break;

            at = _csv.IndexOf(_quote, at + (isDoubled ? 2 : 1));
        }

        return at;
    }

    private string Unescape(ReadOnlySpan<char> text)
    {
        var at = text.IndexOf(_escape);
        if (at < 0)
            return text.ToString();

        var result = new StringBuilder(text.Length);
        for (; at >= 0; at = text.IndexOf(_escape))
        {
            result.Append(text[..at]).Append(_quote);
            text = text[(at + 2)..];
        }

        return result.Append(text).ToString();
    }

    /// <summary>Steps over the delimiter or line end at the position and tells whether a further field follows.</summary>
    private bool PassSeparator()
    {
        if (EOF)
            return false;

        var separator = _csv[_position++];
        if (separator == '\r' && !EOF && _csv[_position] == '\n')
            _position++;

        return separator == _delimiter;
    }

    private static ArgumentException Unreadable(string message) => new(message, "csv");

    private static bool IsSpace(char c) => char.GetUnicodeCategory(c) == UnicodeCategory.SpaceSeparator;
}
