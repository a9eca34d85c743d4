/*
 * Reads the rows of the string table into a dictionary from id to text, taking only the column of
 * the language set in the options. GetText then answers from that dictionary through the shared
 * Instance. Because OnLoad picks the column, another language takes effect only when the table is
 * loaded again.
 */
using System;
using System.Collections.Generic;
using System.Globalization;

namespace Halvern;

/// <summary>Every text that players see, in the language of the options.</summary>
public sealed class StringTable : Table<StringTable, StringTable.FieldType>
{
    private Dictionary<string, string> _dict = [];

    public enum FieldType
    {
        UniqueID,
        Korean,
        English,
        Spanish,
        Portuguese,
    }

    /// <summary>Each language's own name.</summary>
    public static Dictionary<Language, string> Languages { get; } = new()
    {
        [Language.Korean] = "한국어",
        [Language.English] = "English",
        [Language.Spanish] = "español",
        [Language.Portuguese] = "Português",
    };

    public static string GetText(string uniqueId)
    {
        ArgumentNullException.ThrowIfNull(uniqueId);
        // An unknown id doesn't throw: "Foo" gives "STRING_NOT_FOUND(Foo)".
        return Instance._dict.TryGetValue(uniqueId, out var text) ? text : $"STRING_NOT_FOUND({uniqueId})";
    }

    /// <summary>A text with values in the places of {0}, {1} and so on.</summary>
    public static string GetText(string uniqueId, params ReadOnlySpan<object?> values) =>
        string.Format(CultureInfo.InvariantCulture, GetText(uniqueId), values);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var column = Options.Instance.Language switch
        {
            Language.Korean => FieldType.Korean,
            Language.Spanish => FieldType.Spanish,
            Language.Portuguese => FieldType.Portuguese,
            _ => FieldType.English,
        };
        var dict = new Dictionary<string, string>();
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(FieldType.UniqueID);
            // A cell holds a line break as a backslash and an "n"; here the two become a real one.
            var text = enumerator.ParseString(column).Replace("\\n", "\n", StringComparison.Ordinal);
            // An empty cell is stored as a marker with its id, which tells a missing translation
            // from a missing id.
            if (!dict.TryAdd(id, text == "" ? $"STRING_EMPTY({id})" : text))
                throw new InvalidFieldException(FieldType.UniqueID, id, "키 값은 중복될 수 없습니다.");
        }

        // Assigned after the last row, so a row that throws leaves the present texts in place.
        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];
}
