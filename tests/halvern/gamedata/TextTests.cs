/*
 * Checks the tab-separated source tables themselves, without the game's loader. Rows finds the
 * repository from the path of this source, splits a table into cells and yields a dictionary by
 * column name for each line. The tests compare those rows within a table or across tables. They
 * gather what is wrong into a list and assert that it is empty, so one run names all the faults it
 * found.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Tests;

/// <summary>Reads the plain tables as a translator leaves them and names every cell that the game would show wrongly.</summary>
public sealed partial class TextTests
{
    /// <summary>
    /// These are column names of the String table, so a new language needs both a column and an
    /// entry here.
    /// </summary>
    static readonly string[] Languages = ["Korean", "English", "Spanish", "Portuguese"];

    [Fact]
    public void Every_text_can_be_shown_in_four_languages()
    {
        var faults = new List<string>();
        foreach (var row in Rows("String"))
        {
            var expected = Placeholders(row["English"]);
            foreach (var language in Languages)
            {
                var text = row[language];
                // The first fault that fits wins, and the order matters: the test for empty text
                // must precede text[0], which would throw on it. Coloured words are cut out before
                // the search for '<', so whatever bracket is left belongs to a broken or unknown
                // tag.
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
    /// The other tests put the ids into sets, where a duplicate would vanish unseen.
    /// </summary>
    [Fact]
    public void String_ids_are_unique() =>
        Assert.Empty(Rows("String").GroupBy(row => row["UniqueID"]).Where(rows => rows.Count() > 1).Select(rows => rows.Key));

    [Theory]
    [InlineData("Dialogue", "Rank", "Name", "Text")]
    [InlineData("OperatingString", "OperString")]
    [InlineData("Mission", "Title", "Description", "ClearDescription", "BossName")]
    public void Every_text_that_a_table_names_exists(string table, params string[] columns)
    {
        var known = Rows("String").Select(row => row["UniqueID"]).ToHashSet();
        // An empty cell means that the row names no text, so it is skipped.
        var missing = from row in Rows(table)
                      from column in columns
                      where row[column].Length > 0 && !known.Contains(row[column])
                      select $"{table}, {column}: no text '{row[column]}'";
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_dialogue_of_a_mission_is_written()
    {
        var written = Rows("Dialogue").Select(row => row["UniqueID"]).ToHashSet();
        var missing = Rows("Mission").SelectMany(row => new[] { row["StartDialogue"], row["EndDialogue"] })
            .Where(id => id.Length > 0 && !written.Contains(id));
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_line_of_an_operator_about_a_wave_can_be_heard()
    {
        // Builds keys of mission and wave, such as M1_w1. A situation ws_M1_w1 loses its first
        // three characters and must then be among them. The Mission table needs the columns Wave1
        // to Wave40, or the lookup throws.
        var waves = Rows("Mission").SelectMany(row => Enumerable.Range(1, 40).Select(number => $"{row["UniqueID"]}_{row["Wave" + number]}")).ToHashSet();
        var unheard = Rows("OperatingString").Select(row => row["Situation"])
            .Where(situation => situation.StartsWith("ws_") || situation.StartsWith("we_"))
            .Where(situation => !waves.Contains(situation[3..]));
        Assert.Empty(unheard);
    }

    /// <summary>
    /// Sorting lets a translation move its placeholders: "{1} {0}" equals "{0} {1}". Repeats and
    /// formats still count, so "{0:N0}" differs from "{0}".
    /// </summary>
    static List<string> Placeholders(string text) =>
        [.. Placeholder().Matches(text).Select(match => match.Value).Order()];

    // Korean is drawn in NanumSquare, which has no accented letters; all else in Play, which has no Hangul.
    static string Unprintable(string language, string text) =>
        string.Concat(text.Where(sign => !(sign is >= ' ' and <= '~' or '·' or '×' or '…' or '–' or '°'
            || (language == "Korean" ? sign is >= '가' and <= '힣' : sign is >= '¡' and <= 'ÿ'))).Distinct());

    /// <summary>
    /// Runs lazily, so a malformed line fails the test only when the loop reaches it. Quotes have
    /// no meaning here; a cell is whatever stands between two tabs.
    /// </summary>
    static IEnumerable<Dictionary<string, string>> Rows(string table)
    {
        var lines = File.ReadAllLines(Path.Combine(Repository(), "assets", "tables", table + ".tsv"));
        var header = lines[0].Split('\t');
        for (var i = 1; i < lines.Length; i++)
        {
            var cells = lines[i].Split('\t');
            // Zip would silently drop the surplus cells or columns. Index 1 is the second line of
            // the file, hence i + 1 in the message.
            Assert.True(cells.Length == header.Length, $"{table}, line {i + 1}: {cells.Length} cells under {header.Length} columns");
            yield return header.Zip(cells).ToDictionary(pair => pair.First, pair => pair.Second);
        }
    }

    /// <summary>
    /// The compiler fills in the path of this source. The first step up removes the file name and
    /// the other three leave gamedata, halvern and tests, so moving the file to another depth
    /// breaks it.
    /// </summary>
    static string Repository([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(here, "..", "..", "..", ".."));

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Takes six or eight hex digits and no '&lt;' inside, so a tag nested in a coloured word is
    /// left over and reported.
    /// </summary>
    [GeneratedRegex("<color=#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})>[^<]*</color>")]
    private static partial Regex ColouredWords();
}
