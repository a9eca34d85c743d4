/*
 * Checks the loading of a table from its file: header, rows, key, cipher, and the log entries for
 * what goes wrong. Each test writes a Cargo file and loads it with a small table of its own, whose
 * rows it then compares. Broken rows and missing files make Load return false, while errors of
 * header, cipher or key are thrown.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TableTests : TableTest
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no loaded state passes from one to the next.
    /// </summary>
    private readonly CargoTable _table = new();

    public override void Dispose()
    {
        // One test switches to German, which must not reach later tests.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        base.Dispose();
    }

    [Fact]
    public void Loads_its_file_whatever_the_order_of_the_columns()
    {
        // Comment isn't a field and is ignored. The second row has a blank weight, which becomes
        // 1, and doubled quotes that stand for one.
        Write("Comment\tWeight\tId\nheavy\t1.5\tiron\n\t\t\"soft \"\"wool\"\"\"\n");
        // German writes decimals with a comma, so 1.5 would be misread if parsing followed the
        // current culture.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");

        Assert.True(_table.Load(""));
        Assert.Equal([("iron", 1.5f), ("soft \"wool\"", 1f)], _table.Rows);
        Assert.Throws<InvalidOperationException>(() => _table.Load(""));

        _table.Unload();
        Assert.Empty(_table.Rows);
        Assert.True(_table.Load(""));
    }

    /// <summary>
    /// Names of columns are matched by case, so "id" doesn't count as Id. In the last case text
    /// follows a closing quote, and the rest of the line is quoted as the value, tab included.
    /// </summary>
    [Theory]
    [InlineData("id\tMass\na\t1", "Id, Weight 필드가 없습니다.")]
    [InlineData("Id\tWeight\na\t1\nb\tx\nc\t2", "3 번 레코드", "필드 이름: Weight", "실제 값은 x입니다.")]
    [InlineData("Id\tWeight\na\t1\nb\nc\t2", "3 번 레코드", "필드 수")]
    [InlineData("Id\tWeight\na\t1\n\"b\"b\t2\nc\t2", "3 번 레코드", "필드 이름: Id", "실제 값은 \"b\"b\t2입니다.")]
    public void A_broken_file_says_where_it_is_broken(string text, params string[] parts)
    {
        Write(text);

        Assert.False(_table.Load(""));
        Assert.False(_table.IsLoaded);
        var entry = Assert.Single(Entries);
        Assert.Equal(LogKind.Error, entry.Kind);
        Assert.All([.. parts, "EncryptTables/Cargo: "], part => Assert.Contains(part, entry.Text));
    }

    [Fact]
    public void A_missing_file_is_reported()
    {
        Assert.False(_table.Load("sub"));
        Assert.Equal("EncryptTables/sub/Cargo: 파일을 찾을 수 없습니다.", Assert.Single(Entries).Text);
    }

    [Fact]
    public void Errors_of_the_header_and_the_cipher_reach_the_caller_and_name_the_table()
    {
        // Two columns that differ only in case are refused as repeated.
        Write("Id\tid");
        Assert.Throws<ArgumentException>(() => _table.Load(""));
        WriteFile("Cargo", new byte[15]);
        Assert.Throws<CryptographicException>(() => _table.Load(""));

        Assert.Equal(2, Entries.Count);
        Assert.All(Entries, entry => Assert.Contains("EncryptTables/Cargo: ", entry.Text));
        Assert.Contains("필드 이름: id", Entries[0].Text);
    }

    [Fact]
    public void Without_its_key_no_table_loads_until_the_key_is_there()
    {
        Write("Id\tWeight\na\t1");
        WriteFile("Key", "c2hvcnQ="u8);
        Assert.Contains("EncryptTables/Key", Assert.Throws<InvalidDataException>(() => _table.Load("")).Message);
        File.Delete(PathOf("Key"));
        Assert.Equal("EncryptTables/Key 파일을 찾을 수 없습니다.", Assert.Throws<FileNotFoundException>(() => _table.Load("")).Message);

        // Neither failure may be remembered: the same table loads once the key is back, without an
        // Unload.
        WriteFile("Key", Encoding.ASCII.GetBytes(Key));
        Assert.True(_table.Load(""));
    }

    [Fact]
    public void A_table_loads_afresh_after_a_failed_load()
    {
        Write("Id\tWeight\na\t1\nb\tx");
        _table.Load("");
        // Row "a" was added before "b" failed. Unload clears it, or it would appear twice below.
        _table.Unload();
        Write("Id\tWeight\na\t1");

        Assert.True(_table.Load(""));
        Assert.Equal([("a", 1f)], _table.Rows);
    }

    private void Write(string text) => WriteTable("Cargo", text);

    private sealed class CargoTable : Table<CargoTable, CargoTable.FieldType>
    {
        /// <summary>
        /// The names of the members are the column names looked for in the header.
        /// </summary>
        public enum FieldType
        {
            Id,
            Weight,
        }

        public List<(string Id, float Weight)> Rows { get; } = [];

        protected override void OnLoad(RecordEnumerator enumerator)
        {
            while (enumerator.MoveNext())
                Rows.Add((enumerator.ParseString(FieldType.Id), enumerator.ParseSingle(FieldType.Weight, 1)));
        }

        protected override void OnUnload() => Rows.Clear();
    }
}
