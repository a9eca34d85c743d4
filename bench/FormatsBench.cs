/*
 * Races the project's JSON and table readers against .NET's own means on generated texts. Reply
 * and Table build the texts; a pair of Sum or ReadCells and SplitCells boils each reading down to
 * one number. Compare first demands that both numbers agree and only then times the two sides, so
 * a reader cannot win by skipping data.
 */
using System;
using System.Linq;
using System.Text;
using Tarn.Csv;
using Tarn.Json;
using Nodes = System.Text.Json.Nodes;

namespace Bench;

/// <summary>The readers of JSON and of tables against what .NET brings, on the same texts.</summary>
internal static class FormatsBench
{
    public static void Run()
    {
        var parser = new JsonParser();
        var reply = Reply(records: 2_000);
        Compare(
            $"{reply.Length / 1000} KB of JSON, JsonParser", () => Sum(parser.Parse(reply)!["result"].AsArray!),
            "the same, System.Text.Json", () => Sum(Nodes.JsonNode.Parse(reply)!["result"]!.AsArray()));

        var table = Table(rows: 5_000);
        Compare(
            $"{table.Length / 1000} KB of table, CsvReader", () => ReadCells(table),
            "the same, string.Split", () => SplitCells(table));
    }

    private static void Compare(string ourName, Func<double> ours, string theirName, Func<double> theirs)
    {
        // An exact comparison of doubles works here because both sides add the same values in the
        // same order, so they round alike.
        if (ours() != theirs())
            throw new InvalidOperationException($"'{ourName}' and '{theirName}' read different things.");

        var ourTime = Measure.Time(() => ours(), calls: 10);
        var theirTime = Measure.Time(() => theirs(), calls: 10);
        Measure.Print(ourName, ourTime);
        // Above 1 the project's reader is the faster one: 30 ms against 10 ms prints 3.00.
        Measure.Print(theirName, theirTime, FormattableString.Invariant($"{theirTime.Milliseconds / ourTime.Milliseconds:0.00} times as long"));
    }

    /// <summary>
    /// Touches a number, an escaped string and an array element of each record. Record 0 gives 0 +
    /// 10 + 0.0015, the 10 being the length of its name once the escaped quotes are decoded.
    /// </summary>
    private static double Sum(JsonArray records) => records.Sum(
        record => record!["level"].AsNumber + record["name"].Length + record["stats"][1]!.AsNumber);

    private static double Sum(Nodes.JsonArray records) => records.Sum(
        record => record!["level"]!.GetValue<double>() + record["name"]!.GetValue<string>().Length + record["stats"]![1]!.GetValue<double>());

    /// <summary>
    /// Counts the characters of all cells. Row 0 adds 12 + 1 + 1 + 4 + 14 + 0 = 32; the last column
    /// is empty.
    /// </summary>
    private static double ReadCells(string table)
    {
        var reader = CsvReader.Create(table, new('\t'))!;
        var length = 0;
        while (reader.Read())
        {
            for (var i = 0; i < reader.FieldCount; i++)
                length += reader[i].Length;
        }

        return length;
    }

    private static double SplitCells(string table)
    {
        var length = 0;
        // The reader treats the first line as column names, so it is skipped here to get the same
        // total. The final line break would otherwise yield an empty line.
        foreach (var line in table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1))
        {
            foreach (var cell in line.Split('\t'))
                length += cell.Length;
        }

        return length;
    }

    private static string Reply(int records)
    {
        var builder = new StringBuilder("{\"status\":{\"code\":0},\"result\":[");
        for (var i = 0; i < records; i++)
        {
            // The separator goes before each record but the first, so the array has no trailing
            // comma. With two dollar signs, single braces are plain text and double ones are
            // holes.
            builder.Append(i == 0 ? "" : ", ").Append(
                $$"""{"id": {{i}}, "name": "Turret \"{{i}}\"", "uniqueId": "Std_Turret_Vulcan", "level": {{i % 20}}, "isLocked": {{(i % 3 == 0 ? "true" : "false")}}, "stats": [{{i}}.25, 1.5e-3, -7]}""");
        }

        return builder.Append("]}").ToString();
    }

    private static string Table(int rows)
    {
        var builder = new StringBuilder("UniqueID\tLevel\tDamage\tReload\tResource\tComment\n");
        for (var i = 0; i < rows; i++)
            builder.Append($"Std_Vulcan_{i}\t{i % 20}\t{i * 1.5}\t0.25\tTurrets/Vulcan\t\n");

        return builder.ToString();
    }
}
