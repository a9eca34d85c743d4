/*
 * Checks how a single cell of a table is parsed, for each kind of value a table can ask for. Parse
 * builds a one-row text, moves a record enumerator onto it and calls the method that fits the
 * kind. The theories then compare the value, or the error with its column, raw text and message.
 */
using System;
using System.Collections;
using System.Numerics;
using Halvern;
using Tarn.Collections;
using Tarn.Csv;
using Xunit;

namespace Tests;

using Field = CellTests.OneColumn.FieldType;
using Records = Table<CellTests.OneColumn, CellTests.OneColumn.FieldType>.RecordEnumerator;
using Refused = Table<CellTests.OneColumn, CellTests.OneColumn.FieldType>.InvalidFieldException;

public sealed class CellTests
{
    /// <summary>
    /// A blank cell gives the fallback that Parse passes, such as 7 for int. A comma in a float is
    /// a thousands separator, so "1,5" is 15. Enums take numbers without a name, and "Left,Right"
    /// combines 0 and 1 into Right.
    /// </summary>
    [Theory]
    [InlineData("bool", " False ", false)]
    [InlineData("bool", "", true)]
    [InlineData("int", " 42 ", 42)]
    [InlineData("int", "+42", 42)]
    [InlineData("int", "", 7)]
    [InlineData("float", "1.5e3", 1500f)]
    [InlineData("float", "1,5", 15f)]
    [InlineData("float", "3.4028235E+38", float.MaxValue)]
    [InlineData("float", "-1e39", float.NegativeInfinity)]
    [InlineData("float", "Infinity", float.PositiveInfinity)]
    [InlineData("double", "1e39", 1e39)]
    [InlineData("Side", "Right", Side.Right)]
    [InlineData("Side", "Left,Right", Side.Right)]
    [InlineData("Side", "7", (Side)7)]
    [InlineData("string 배열", "a, b ,,c", new[] { "a", "b", "", "c" })]
    [InlineData("string 배열", "", new string[0])]
    [InlineData("int 배열", "1, 2,3", new[] { 1, 2, 3 })]
    [InlineData("경로", "Ships\\Standard\\Hull", "Ships/Standard/Hull")]
    [InlineData("경로", "", "")]
    public void Reads_a_cell(string kind, string cell, object expected)
    {
        var value = Parse(kind, cell);
        // A string is itself enumerable, so it is kept out and compared as a whole.
        if (expected is IEnumerable and not string)
            Assert.Equal((IEnumerable)expected, (IEnumerable)value);
        else
            Assert.Equal(expected, value);
    }

    /// <summary>
    /// A single space is refused for int, although a blank cell isn't. "1," fails because an int
    /// array can't hold a blank entry, while a string array can. Paths may not start at the root or
    /// climb with "..", with either slash.
    /// </summary>
    [Theory]
    [InlineData("bool", "1", "yes")]
    [InlineData("int", "4.2", "0x10", "2147483648", "1,000", " ")]
    [InlineData("float", "abc", "1e39", "1e400")]
    [InlineData("double", "1e400")]
    [InlineData("Side", "right", "Up")]
    [InlineData("int 배열", "1,x", "1,")]
    [InlineData("Vector2", "1,2,3", "1")]
    [InlineData("경로", "/etc/passwd", "\\etc", "a/../../b", "..\\b")]
    public void Refuses_a_bad_cell_with_its_column_and_text(string kind, params string[] cells) => Assert.All(cells, cell =>
    {
        var error = Assert.Throws<Refused>(() => Parse(kind, cell));
        Assert.Equal(("Value", cell), (error.FieldName, error.ActualValue));
        // The kind is both the key in Parse and the word in the message, so renaming one in the
        // test data breaks this text.
        Assert.Equal($"유효한 {kind} 형식이 아닙니다.\n필드 이름: Value\n실제 값은 {cell}입니다.", error.Message);
    });

    [Fact]
    public void Reads_vectors()
    {
        Assert.Equal(new Vector2(1, 2), Parse("Vector2", "1, 2"));
        Assert.Equal(new Vector3(1, 2.5f, -3), Parse("Vector3", "1,2.5,-3"));
    }

    private static object Parse(string kind, string cell)
    {
        // The separator is a semicolon so that commas stay inside the cell. The second column
        // keeps the line from being empty when the cell is.
        var reader = CsvReader.Create($"Value;Comment\n{cell};", new(';'))!;
        // The list gives the column position for each field: Value is in column 0.
        var record = new Records(reader, new ReadOnlyList<int>([0]));
        Assert.True(record.MoveNext());
        return kind switch
        {
            "bool" => record.ParseBoolean(Field.Value, true),
            "int" => record.ParseInt32(Field.Value, 7),
            "float" => record.ParseSingle(Field.Value, 0),
            "double" => record.ParseDouble(Field.Value, 0),
            "Side" => record.ParseEnum(Field.Value, Side.Left),
            "Vector2" => record.ParseVector2(Field.Value, default),
            "Vector3" => record.ParseVector3(Field.Value, default),
            "string 배열" => record.ParseStringArray(Field.Value),
            "int 배열" => record.ParseInt32Array(Field.Value),
            "경로" => record.ParsePath(Field.Value),
            _ => throw new ArgumentException(kind),
        };
    }

    public enum Side
    {
        Left,
        Right,
    }

    /// <summary>
    /// Lends its type arguments to the enumerator. It is never loaded here, so both overrides are
    /// empty.
    /// </summary>
    public sealed class OneColumn : Table<OneColumn, OneColumn.FieldType>
    {
        public enum FieldType
        {
            Value,
        }

        protected override void OnLoad(RecordEnumerator enumerator)
        {
        }

        protected override void OnUnload()
        {
        }
    }
}
