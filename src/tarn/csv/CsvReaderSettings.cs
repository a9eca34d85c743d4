using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Tarn.Csv;

/// <summary>The dialect of a delimiter-separated text.</summary>
public struct CsvReaderSettings
{
    public CsvReaderSettings(char delimiter)
    {
        HeaderRecordIndex = 1;
        HeaderComparer = StringComparer.OrdinalIgnoreCase;
        Delimiter = delimiter;
        Escape = '"';
        Quote = '"';
    }

    /// <summary>Number of the record that holds the header, counted from 1; 0 or less for a text without one.</summary>
    public int HeaderRecordIndex { get; set; }

    /// <summary>Compares header names; null compares them exactly.</summary>
    public IEqualityComparer<string>? HeaderComparer { get; set; }

    public bool TrimNotQuotedField { get; set; }

    public char Delimiter
    {
        readonly get;
        set => field = NoLineEnd(value, "분리자로");
    }

    /// <summary>Inside a quoted field, this character and the one after it stand for one quote.</summary>
    public char Escape
    {
        readonly get;
        set => field = NoLineEnd(value, "이스케이프 문자로");
    }

    public char Quote
    {
        readonly get;
        set => field = NoLineEnd(value, "인용 부호로");
    }

    public readonly bool HasHeader => HeaderRecordIndex > 0;

    private static char NoLineEnd(char value, string role, [CallerMemberName] string name = "") =>
        value is '\n' or '\r' ? throw new ArgumentException($"LF(U+000A)와 CR(U+000D)은 {role} 사용할 수 없습니다.", name) : value;
}
