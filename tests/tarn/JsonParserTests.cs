/*
 * Checks a JSON parser, mostly by parsing a text and writing the value out again with JsonBuilder.
 * One strict and one relaxed parser are shared by the tests, so a failed parse must leave nothing
 * behind that disturbs the next. Errors are compared by message, row and column. The last test
 * damages one document at random and holds the strict parser to the verdict and values of
 * System.Text.Json.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Text.Json;
using Tarn;
using Tarn.Json;
using Xunit;

namespace Tests;

public sealed class JsonParserTests
{
    private static readonly JsonParser Strict = new();
    private static readonly JsonParser Relaxed = new(new() { AllowComment = true, AllowTrailingComma = true });

    /// <summary>
    /// Members that are null are dropped, and a repeated name keeps its first place but takes the
    /// last value. Empty or blank text reads as null, -0 is written as 0, and the builder escapes
    /// the slash.
    /// </summary>
    [Theory]
    [InlineData("""{"a":null,"b":1}""", """{"b":1}""")]
    [InlineData("""{"a":1,"b":2,"a":3}""", """{"a":3,"b":2}""")]
    [InlineData("""[null, true,false , {} ]""", """[null,true,false,{}]""")]
    [InlineData("""[0,-0.5E-2,1e3,12,-0]""", """[0,-0.005,1000,12,0]""")]
    [InlineData("\"\\u0041\\u001f\\uD83D\\uDE80\\\"\\\\\\/\\b\\f\\n\\r\\t\"", "\"A\\u001F\U0001F680\\\"\\\\\\/\\b\\f\\n\\r\\t\"")]
    [InlineData(" \r\n\t", "null")]
    [InlineData("", "null")]
    public void Reads_standard_text(string text, string expected) =>
        Assert.Equal(expected, new JsonBuilder().Stringify(Strict.Parse(text)));

    [Theory]
    [InlineData("// only this", "null")]
    [InlineData("[1 /* x **/, // y\r\n 0/**/,]", "[1,0]")]
    [InlineData("""{"a":1,}//""", """{"a":1}""")]
    public void Reads_comments_and_trailing_commas_where_they_are_allowed(string text, string expected)
    {
        Assert.Equal(expected, new JsonBuilder().Stringify(Relaxed.Parse(text)));
        Assert.Throws<SyntaxErrorException>(() => Strict.Parse(text));
    }

    /// <summary>
    /// Rows and columns start at 1. "\r\n" is one line break but "\n\r" is two, which puts the 1 in
    /// row 4. Text that stops early is reported one place past its last character, so "\"ab" gives
    /// column 4. A number out of range is reported at its first character.
    /// </summary>
    [Theory]
    [InlineData("[1,]", "마지막 요소 뒤에 구분자를 기술해서는 안 됩니다.", 1, 3)]
    [InlineData("""{"a":1 , }""", "마지막 멤버 뒤에 구분자를 기술해서는 안 됩니다.", 1, 8)]
    [InlineData("[,]", "유효한 JSON 형식이 아닙니다.", 1, 2)]
    [InlineData("[1 /* x */]", "유효한 JSON 형식이 아닙니다.", 1, 4)]
    [InlineData("1 2", "유효한 JSON 형식이 아닙니다.", 1, 3)]
    [InlineData("{,}", "유효한 객체 형식이 아닙니다.", 1, 2)]
    [InlineData("{\r\n\"a\"\n\r 1}", "예상한 토큰과 일치하지 않습니다.", 4, 2)]
    [InlineData("[trye]", "예상한 토큰과 일치하지 않습니다.", 1, 4)]
    [InlineData("[1\n", "파싱이 종료되지 않았는데 문자열의 끝에 도달했습니다.", 2, 1)]
    [InlineData("\"ab", "파싱이 종료되지 않았는데 문자열의 끝에 도달했습니다.", 1, 4)]
    [InlineData("tru", "파싱이 종료되지 않았는데 문자열의 끝에 도달했습니다.", 1, 4)]
    [InlineData("\"a\tb\"", "유효한 문자가 아닙니다.", 1, 3)]
    [InlineData("\"\\x\"", "유효한 이스케이프 문자가 아닙니다.", 1, 3)]
    [InlineData("\"\\u00g0\"", "유니코드 문자 표시에는 16진수 형식만 쓸 수 있습니다.", 1, 6)]
    [InlineData("01", "유효한 숫자 형식이 아닙니다.", 1, 2)]
    [InlineData("[1.]", "유효한 숫자 형식이 아닙니다.", 1, 4)]
    [InlineData("[-1e999]", "유효한 숫자 범위가 아닙니다.", 1, 2)]
    public void Says_what_is_wrong_and_where(string text, string message, int row, int column)
    {
        var error = Assert.Throws<SyntaxErrorException>(() => Strict.Parse(text));

        Assert.Equal($"{message}\n행: {row}\n열: {column}", error.Message);
        Assert.Equal((text, row, column), (error.Text, error.RowNumber, error.ColumnNumber));
    }

    /// <summary>
    /// Both errors point at the slash in column 4, not at the place where reading gave up.
    /// </summary>
    [Theory]
    [InlineData("[1 /* x", 1, 4)]
    [InlineData("[1 /x", 1, 4)]
    public void An_open_comment_is_reported_where_it_begins(string text, int row, int column)
    {
        var error = Assert.Throws<SyntaxErrorException>(() => Relaxed.Parse(text));
        Assert.Equal($"유효한 주석 형식이 아닙니다.\n행: {row}\n열: {column}", error.Message);
    }

    [Fact]
    public void An_error_far_down_a_text_is_found_at_once()
    {
        var start = Stopwatch.GetTimestamp();
        // Each "\r" ends a line, so the x is on row 200,001. The time limit catches row counting
        // whose cost grows with the square of the length.
        Assert.Equal(200_001, Assert.Throws<SyntaxErrorException>(() => Strict.Parse(new string('\r', 200_000) + "x")).RowNumber);
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 2);
    }

    [Fact]
    public void Nesting_is_limited()
    {
        // Each repetition opens an array and an object, so it adds two levels: 256 passes and 258
        // fails.
        static string Nested(int depth) => string.Concat(Enumerable.Repeat("[{\"a\":", depth / 2)) + "1" + string.Concat(Enumerable.Repeat("}]", depth / 2));

        Assert.NotNull(Strict.Parse(Nested(256)));
        Assert.Throws<SyntaxErrorException>(() => Strict.Parse(Nested(258)));
        // A stack overflow would end the whole test process and could not be caught, so the depth
        // check has to act first.
        Assert.Throws<SyntaxErrorException>(() => Strict.Parse(new string('[', 1_000_000)));
    }

    [Fact]
    public void A_receiver_decides_what_is_kept()
    {
        // Array elements reach the receiver under their index as text, so "1" names the second
        // element of a.
        var value = Strict.Parse("""{"a":[1,2],"b":3}""", (name, value) => name is "b" or "1" ? JsonValue.Undefined : value);

        // An undefined member disappears from its object. An undefined element keeps its place, so
        // that later ones do not move, and is written as null.
        Assert.Equal("""{"a":[1,null]}""", new JsonBuilder().Stringify(value));
        Assert.True(JsonValue.IsUndefined(value!["a"][1]));
    }

    // Damaged copies of one document: whatever the standard reader takes, this one takes alike, and nothing else.
    [Fact]
    public void Takes_exactly_what_the_standard_allows()
    {
        // In this raw string the backslashes belong to the JSON text. In Pieces below they are C#
        // escapes, so real control characters get inserted.
        const string Sample = """ { "id" : "Std_\u00e9\n" , "n" : [ 0, -1.5e+3, 10, true, false, null ], "o": {"": {}, "x\\": []} } """;
        const string Pieces = "{}[]\",:\\ 0123456789.eE+-truefalsn/\t\n\u0001é";
        // The fixed seed repeats the same damage on each run, so a failure can be reproduced.
        var random = new Random(1);
        var taken = 0;
        for (var i = 0; i < 20_000; i++)
        {
            var text = Sample;
            for (var damage = random.Next(1, 4); damage > 0; damage--)
            {
                var at = random.Next(text.Length);
                // Removes no character or one and then inserts one. The text therefore never gets
                // shorter or empty, and the random position stays valid.
                text = text.Remove(at, random.Next(2)).Insert(at, Pieces[random.Next(Pieces.Length)].ToString());
            }

            var expected = ReadStandard(text, out var isValid);
            if (isValid)
            {
                taken++;
                // The text is passed as the message, so a failure shows the damaged document.
                Assert.True(JsonValue.Equals(expected, Strict.Parse(text)), text);
            }
            else
            {
                Assert.Throws<SyntaxErrorException>(() => Strict.Parse(text));
            }
        }

        // Guards the test itself: if nearly all copies were valid or nearly all broken, one branch
        // would hardly be tried.
        Assert.InRange(taken, 1_000, 19_000);
    }

    /// <summary>
    /// The text "null" is valid and also gives null, so the flag is needed to tell it from a
    /// refusal.
    /// </summary>
    private static JsonValue? ReadStandard(string text, out bool isValid)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            isValid = true;
            // Conversion belongs inside the using scope, since elements cannot be read once their
            // document is disposed.
            return Convert(document.RootElement);
        }
        catch (JsonException)
        {
            isValid = false;
            return null;
        }
    }

    /// <summary>
    /// Null members are left out to match what the strict parser does, while nulls in arrays stay.
    /// The last arm is reached only by true and false.
    /// </summary>
    private static JsonValue? Convert(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => new JsonObject(element.EnumerateObject()
            .Where(member => member.Value.ValueKind != JsonValueKind.Null)
            .Select(member => new KeyValuePair<string, JsonValue?>(member.Name, Convert(member.Value)))),
        JsonValueKind.Array => new JsonArray(element.EnumerateArray().Select(Convert)),
        JsonValueKind.String => element.GetString()!,
        JsonValueKind.Number => element.GetDouble(),
        JsonValueKind.Null => null,
        _ => element.GetBoolean(),
    };
}
