/*
 * Reads the string table from the source tree and checks each language of each row. Rows splits
 * the file into one dictionary per line, keyed by column. The test collects a message for each
 * faulty text and fails at the end with the whole list.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Tests;

/// <summary>Reads the texts as a translator leaves them and names every one that the game would show wrongly.</summary>
public sealed partial class TextTests
{
    static readonly string[] Languages = ["Korean", "English", "Spanish", "Portuguese"];

    [Fact]
    public void Every_text_can_be_shown_in_four_languages()
    {
        var faults = new List<string>();
        foreach (var row in Rows())
        {
            var expected = Placeholders(row["English"]);
            foreach (var language in Languages)
            {
                var text = row[language];
                // The order counts: the empty text goes first because text[0] would throw on it,
                // and only the first fault of a text is reported.
                var fault = text.Length == 0 ? "is empty"
                    : text.Trim() != text ? "has a blank at its start or end"
                    : text[0] == '"' ? "starts with a quote, which ends the table"
                    : !Placeholders(text).SequenceEqual(expected) ? "has other placeholders than English"
                    : ColouredWords().Replace(text, "").Contains('<') ? "has a tag that is open or no colour like <color=#6FE6FF>"
                    : Unprintable(language, text) is { Length: > 0 } signs ? $"has signs that no font of the game holds: {signs}"
                    : null;
                if (fault != null)
                    faults.Add($"String, '{row["UniqueID"]}', {language}: {fault}");
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>
    /// Sorted, since a translation may change the order. The format must match, so {0:N1} and {0}
    /// differ.
    /// </summary>
    static List<string> Placeholders(string text) =>
        [.. Placeholder().Matches(text).Select(match => match.Value).Order()];

    // Korean is drawn in NanumSquare, which has no accented letters; all else in Play, which has no Hangul.
    static string Unprintable(string language, string text) =>
        string.Concat(text.Where(sign => !(sign is >= ' ' and <= '~' or '·' or '×' or '…' or '–' or '°'
            || (language == "Korean" ? sign is >= '가' and <= '힣' : sign is >= '¡' and <= 'ÿ'))).Distinct());

    static IEnumerable<Dictionary<string, string>> Rows([CallerFilePath] string here = "")
    {
        // The path starts from where this source file was compiled, five steps below the root, so
        // moving it breaks the path.
        var lines = File.ReadAllLines(Path.GetFullPath(Path.Combine(here, "../../../../../assets/tables/String.tsv")));
        var header = lines[0].Split('\t');
        // Zip stops at the shorter side, so a row with too few cells lacks the last columns and
        // reading them throws.
        return lines.Skip(1).Select(line => header.Zip(line.Split('\t')).ToDictionary(pair => pair.First, pair => pair.Second));
    }

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Well-formed tags are cut out first, so any "&lt;" that is left belongs to a broken one, as
    /// in &lt;color=red&gt;.
    /// </summary>
    [GeneratedRegex("<color=#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})>[^<]*</color>")]
    private static partial Regex ColouredWords();
}
