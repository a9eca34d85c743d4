using System;
using Tarn.Json;
using Xunit;

namespace Tests;

public sealed class JsonValueTests
{
    [Theory]
    [InlineData(0.1, "0.1")]
    [InlineData(1e15, "1E+15")]
    [InlineData(123456789012345, "123456789012345")]
    [InlineData(1e-5, "1E-05")]
    [InlineData(0.0001, "0.0001")]
    [InlineData(0.1 + 0.2, "0.3")]
    [InlineData(-0.5, "-0.5")]
    [InlineData(-0.0, "0")]
    [InlineData(1.5e21, "1.5E+21")]
    [InlineData(double.MaxValue, "1.7976931348623157E+308")]
    public void Numbers_are_written_with_15_digits(double number, string expected) =>
        Assert.Equal(expected, ((JsonValue)number).AsString);

    [Fact]
    public void What_is_missing_reads_as_undefined_once()
    {
        var missing = new JsonObject { { "Code", 1 } }["code"];

        Assert.Same(JsonValue.Undefined, missing);
        Assert.Equal(("undefined", double.NaN, false), (missing.AsString, missing.AsNumber, missing.AsBoolean));
        Assert.Throws<NullReferenceException>(() => missing["id"]);
        Assert.Throws<NotSupportedException>(() => missing.Add("id", 1));
        Assert.Throws<NullReferenceException>(() => JsonValue.True["id"] = 1);
    }

    [Fact]
    public void Members_keep_the_place_of_their_first_value()
    {
        var value = new JsonObject { { "a", 1 }, { "b", 2 }, { "a", "x" } };

        Assert.Equal(["a", "b"], value.Keys);
        Assert.True(value["a"] == "x" && value["b"] == 2 && value["a"] != "b");
        Assert.True(value.HasProperty("a", JsonValueType.String));
        value["b"] = null;
        Assert.True(value.HasProperty("b", JsonValueType.Null));
    }

    [Fact]
    public void Arrays_grow_where_they_are_set()
    {
        var value = new JsonArray { 1, 2 };
        value.Remove(5);
        value[4] = "x";
        value[-1] = "y";

        Assert.Equal("[1,2,null,null,\"x\"]", new JsonBuilder().Stringify(value));
        Assert.True(JsonValue.IsUndefined(value[5]));
    }

    [Fact]
    public void Containers_are_equal_by_identity_and_by_what_they_hold()
    {
        JsonObject a = new() { { "x", 1 }, { "y", new JsonArray { true, null } } };
        JsonObject b = new() { { "y", new JsonArray { true, null } }, { "x", 1 } };

        Assert.False(a == b);
        Assert.True(JsonValue.Equals(a, b));
        b["y"][1] = JsonValue.Undefined;
        Assert.False(JsonValue.Equals(a, b));
        Assert.True(JsonValue.True.Equals(true) && JsonValue.True != JsonValue.False);
        Assert.False((JsonValue)double.NaN == double.NaN);
    }

    [Fact]
    public void A_copy_shares_nothing_that_can_change()
    {
        var value = new JsonObject { { "list", new JsonArray { 1 } }, { "nothing", null } };
        value["self"] = value;

        var copy = JsonValue.DeepCopy(value)!;
        value["list"][0] = 2;

        Assert.Same(copy, copy["self"]);
        Assert.True(copy["list"][0] == 1);
        Assert.False(copy.HasProperty("nothing"));
    }

    [Fact]
    public void Writes_compact_text_that_can_be_read_back()
    {
        var builder = new JsonBuilder();
        var shared = new JsonObject { { "gone", JsonValue.Undefined } };
        var value = new JsonArray { "a\"b/\n\u0001é", shared, shared, JsonValue.Undefined, double.NaN, null, false };

        var text = builder.Stringify(value);

        Assert.Equal("[\"a\\\"b\\/\\n\\u0001é\",{},{},null,null,null,false]", text);
        Assert.Equal(text, builder.Stringify(new JsonParser().Parse(text)));
        value.Add(value);
        Assert.Throws<CircularReferenceException>(() => builder.Stringify(value));
        Assert.Equal("", builder.Stringify(JsonValue.Undefined));
    }
}
