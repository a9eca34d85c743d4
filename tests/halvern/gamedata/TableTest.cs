/*
 * Turns short rows written in a test into an enciphered file and has a table load it. The
 * constructor points the resources at the test's folder and stores the key there first. Load then
 * goes through both TryLoad overloads, which fill up the columns, unload the table, encrypt the
 * text and write it before the table reads it.
 */
using System;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using Engine;
using Ferro.Util;
using Halvern;
using Xunit;

namespace Tests;

/// <summary>Gives a test a resource folder of its own for enciphered tables.</summary>
public abstract class TableTest : EngineTest
{
    protected const string Key = "MDEyMzQ1Njc4OWFiY2RlZjAxMjM0NTY3ODlhYmNkZWZmZWRjYmE5ODc2NTQzMjEw";

    protected TableTest()
    {
        Resources.Reset(Folder);
        WriteFile("Key", Encoding.ASCII.GetBytes(Key));
    }

    /// <summary>The game's one table of a name.</summary>
    protected static ITable Table(string name) => (ITable)typeof(ITable).Assembly.GetType($"Halvern.{name}Table")!
        .GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!;

    /// <summary>Loads a table from a few columns with '|' between their cells; all other columns stay empty.</summary>
    protected T Load<T>(T table, string header, params string[] rows) where T : ITable
    {
        Assert.True(TryLoad(table, header, rows), string.Join('\n', Entries.Select(entry => entry.Text)));
        return table;
    }

    /// <summary>
    /// Columns of the nested FieldType enum that the header leaves out are appended with empty
    /// cells, so "UniqueID|Value" and "A|5" still give a full table. A row needs as many cells as
    /// the header, or its values slide under the wrong columns.
    /// </summary>
    protected bool TryLoad(ITable table, string header, params string[] rows)
    {
        var given = header.Split('|');
        var others = Enum.GetNames(table.GetType().GetNestedType("FieldType")!).Except(given).ToArray();
        var lines = rows.Select(row => row.Split('|').Concat(others.Select(_ => ""))).Prepend(given.Concat(others));
        return TryLoad(table, string.Join('\n', lines.Select(cells => string.Join('\t', cells))));
    }

    protected bool TryLoad(ITable table, string text)
    {
        // Instances are static and keep their rows from test to test, and a loaded table refuses a
        // second Load.
        table.Unload();
        WriteTable(table.Name, text);
        return table.Load("");
    }

    protected void WriteTable(string name, string text) => WriteFile(name, new Aes256(Key).EncryptString(text));

    protected void WriteFile(string name, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
        File.WriteAllBytes(PathOf(name), bytes);
    }

    protected string PathOf(string name) => Path.Combine(Folder, "EncryptTables", name + ".bytes");

    /// <summary>The folder of the tables that designers edit.</summary>
    protected static string SourceFolder([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(here, "../../../../assets/tables"));
}
