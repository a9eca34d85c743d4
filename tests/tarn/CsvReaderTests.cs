/*
 * Checks a reader that splits delimited text into records, with or without a header. Create takes
 * text and settings and deals with the header, then each Read moves on to the next record, whose
 * fields are in CurrentRecord. Read returns false both at the end and at bad quoting, and EOF
 * tells the two apart.
 */
using System;
using System.Collections.Generic;
using Tarn.Csv;
using Xunit;

namespace Tests;

public sealed class CsvReaderTests
{
    /// <summary>
    /// Records are numbered from 1, so 0 means no header and the first record is data.
    /// </summary>
    private static readonly CsvReaderSettings NoHeader = new('\t') { HeaderRecordIndex = 0 };

    /// <summary>
    /// "\r\n" ends one record, but "\n\r" ends two and leaves an empty one between. Quotes count
    /// only at the very start of a field; inside quotes a doubled quote stands for one.
    /// </summary>
    [Theory]
    [InlineData("a\tb\n", "a|b")]
    [InlineData("a\tb\t\n", "a|b|")]
    [InlineData("a\tb\r\nc\td\re\tf\ng\th", "a|b / c|d / e|f / g|h")]
    [InlineData("a\n\rb", "a /  / b")]
    [InlineData("\"x\ty\nz\"\"w\"\tb", "x\ty\nz\"w|b")]
    [InlineData("\"\"\t\"\"\"\"", "|\"")]
    [InlineData("\"abc\" \u3000\tb", "abc|b")]
    [InlineData("ab\"c\t \"x\"", "ab\"c| \"x\"")]
    public void Splits_text_into_records_of_fields(string text, string expected) =>
        Assert.Equal(expected, string.Join(" / ", Records(CsvReader.Create(text, NoHeader)!)));

    [Theory]
    [InlineData("a\tb\n1\t\"open")]
    [InlineData("a\tb\n1\t\"")]
    [InlineData("a\tb\n1\t\"shut\"x\n3\t4")]
    public void Bad_quoting_stops_the_reader_before_the_end_of_the_text(string text)
    {
        var reader = CsvReader.Create(text, new('\t'))!;

        Assert.False(reader.Read());
        Assert.False(reader.EOF);
        // The header is record 1. The field read before the bad one stays available, and
        // RestOfLine starts at the offending quote.
        Assert.Equal(2, reader.CurrentRecordIndex);
        Assert.Equal(["1"], reader.CurrentRecord);
        Assert.StartsWith("\"", reader.RestOfLine);
    }

    [Fact]
    public void Finds_cells_by_the_names_of_the_header()
    {
        // The blank line counts as record 2, which puts the header at 3 and Ada at 4.
        var reader = CsvReader.Create("made by hand\n\nName\tCost\nAda\t3\n", new('\t') { HeaderRecordIndex = 3 })!;

        Assert.Empty(reader.CurrentRecord);
        Assert.True(reader.Read());
        Assert.Equal((4, "3", "Ada"), (reader.CurrentRecordIndex, reader["cost"], reader[0]));
        Assert.True(reader.ContainsHeader("NAME"));
        Assert.Throws<KeyNotFoundException>(() => reader["Price"]);
        Assert.False(reader.Read());
        Assert.Empty(reader.CurrentRecord);

        // Reset goes back to just after the header, so the next Read gives Ada again.
        reader.Reset();
        Assert.True(reader.Read());
        Assert.Equal("Ada", reader["Name"]);
    }

    [Fact]
    public void A_record_of_another_length_is_refused_with_its_number()
    {
        // The empty third line is a record of its own, with too few fields.
        var reader = CsvReader.Create("a\tb\n1\t2\n\n", new('\t'))!;
        reader.Read();

        var error = Assert.Throws<InvalidRecordException>(() => reader.Read());
        Assert.Equal(3, error.RecordNumber);
        Assert.Equal("레코드의 필드 수가 기존 레코드와 일치하지 않습니다.\n행: 3", error.Message);
    }

    [Theory]
    [InlineData("", "파싱할 문자열이 없습니다.")]
    [InlineData("\"a", "헤더로 사용할 레코드 인덱스보다 데이터가 적습니다.")]
    [InlineData("a\t\n1\t2", "헤더는 빈 필드를 가질 수 없습니다.")]
    [InlineData("Name\tNAME", "헤더에 중복된 이름이 있습니다.\n필드 이름: NAME")]
    public void A_text_without_a_sound_header_is_refused(string text, string message)
    {
        var error = Assert.Throws<ArgumentException>("csv", () => CsvReader.Create(text, new('\t')));
        Assert.StartsWith(message, error.Message);
    }

    [Fact]
    public void The_dialect_decides_about_quotes_and_white_space()
    {
        var settings = NoHeader with { Delimiter = ',', Quote = '\'', Escape = '\\', TrimNotQuotedField = true };

        // Trimming spares quoted fields: ' x' keeps its space while the bare b loses both.
        Assert.Equal(["it's| x", "|b"], Records(CsvReader.Create("'it\\'s',' x'\n'' , b ", settings)!));
        // Without a header, an unreadable first record gives null instead of an exception.
        Assert.Null(CsvReader.Create("'open", settings));
        Assert.Throws<ArgumentException>("Quote", () => settings.Quote = '\r');
    }

    private static IEnumerable<string> Records(CsvReader reader)
    {
        while (reader.Read())
            yield return string.Join("|", reader.CurrentRecord);
    }
}
