/*
 * Checks the loading that tables share, with a small table of its own and files held in memory.
 * The constructor replaces the static hooks of TableSource, so a path is looked up in a
 * dictionary, the cipher is the one that Write encrypts with, and errors land in a list. A test
 * calls Write, then Load, and looks at the rows, the log or the exception.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Security.Cryptography;
using Ferro.Util;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TableTests : IDisposable
{
    private readonly Aes256 _cipher = new(Convert.ToBase64String(new byte[48]));
    private readonly Dictionary<string, byte[]> _files = [];
    private readonly List<string> _log = [];
    private readonly CargoTable _table = new();

    public TableTests()
    {
        // A path that was never written gives null, which is how the test of the missing file gets
        // its case.
        TableSource.Load = path => _files.GetValueOrDefault(path);
        TableSource.Cipher = () => _cipher;
        TableSource.LogError = message => _log.Add(message.ToString()!);
    }

    /// <summary>
    /// The culture is set for the running thread, so German number rules could otherwise reach a
    /// later test.
    /// </summary>
    public void Dispose() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Fact]
    public void Loads_its_file_whatever_the_order_of_the_columns()
    {
        // Comment is no member of FieldType and is passed over. The second row has no weight and
        // gets the default 1, and its doubled quotes shrink to single ones. German rules would
        // read 1.5 as 15.
        Write("Comment\tWeight\tId\nheavy\t1.5\tiron\n\t\t\"soft \"\"wool\"\"\"\n");
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");

        Assert.True(_table.Load(""));
        Assert.Equal([("iron", 1.5f), ("soft \"wool\"", 1f)], _table.Rows);
        Assert.Throws<InvalidOperationException>(() => _table.Load(""));

        _table.Unload();
        Assert.Empty(_table.Rows);
        Assert.True(_table.Load(""));
    }

    /// <summary>
    /// The header counts as record 1, so the row of b is record 3. In the last case text follows
    /// the closing quote, and the reported value runs on over the tab to the end of the line. The
    /// good row c adds no second message.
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
        var message = Assert.Single(_log);
        Assert.All([.. parts, "EncryptTables/Cargo: "], part => Assert.Contains(part, message));
    }

    [Fact]
    public void A_missing_file_is_reported()
    {
        Assert.False(_table.Load("sub"));
        Assert.Equal(["EncryptTables/sub/Cargo: 파일을 찾을 수 없습니다."], _log);
    }

    [Fact]
    public void Errors_of_the_cipher_and_the_header_reach_the_caller_and_name_the_table()
    {
        // Unlike a bad cell, these failures throw, but only after the log has its line. The second
        // Load runs without an Unload, so a throw must not leave the table marked as loaded.
        // Fifteen bytes fall short of one 16-byte AES block.
        Write("Id\tid");
        Assert.Throws<ArgumentException>(() => _table.Load(""));
        _files["EncryptTables/Cargo"] = new byte[15];
        Assert.Throws<CryptographicException>(() => _table.Load(""));

        Assert.Equal(2, _log.Count);
        Assert.All(_log, message => Assert.Contains("EncryptTables/Cargo: ", message));
        Assert.Contains("필드 이름: id", _log[0]);
    }

    [Fact]
    public void A_table_loads_afresh_after_a_failed_load()
    {
        // Row a can already be in Rows when x fails to parse. Expecting a single a afterwards
        // shows that nothing of the failed load stays behind.
        Write("Id\tWeight\na\t1\nb\tx");
        _table.Load("");
        _table.Unload();
        Write("Id\tWeight\na\t1");

        Assert.True(_table.Load(""));
        Assert.Equal([("a", 1f)], _table.Rows);
    }

    private void Write(string text) => _files["EncryptTables/Cargo"] = _cipher.EncryptString(text);

    private sealed class CargoTable : Table<CargoTable, CargoTable.FieldType>
    {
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
