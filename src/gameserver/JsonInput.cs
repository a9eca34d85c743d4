using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using System.Text.Json;

namespace GameServer;

/// <summary>An object in a request's body. What is missing or out of bounds refuses the request.</summary>
internal readonly struct JsonInput(JsonElement json)
{
    private const int LongestText = 128;
    private const double LastMoment = 1e15;

    public static JsonInput Parse(string body)
    {
        try
        {
            ReadAllTexts(body);
            return new(JsonElement.Parse(body));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw Refusal.Malformed("The body isn't JSON.");
        }
    }

    public bool Has(string name) => json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out _);

    public JsonInput Part(string name) => new(Member(name, JsonValueKind.Object));

    public IEnumerable<JsonInput> List(string name) =>
        Member(name, JsonValueKind.Array).EnumerateArray().Select(item => new JsonInput(item));

    public string Text(string name) => CheckText(Member(name, JsonValueKind.String).GetString(), name);

    public bool Flag(string name) => Member(name, JsonValueKind.True, JsonValueKind.False).GetBoolean();

    /// <summary>A count or an amount; the client may write it with a fraction of zero.</summary>
    public int Whole(string name, int least = 0, int most = int.MaxValue, int? ifAbsent = null) =>
        ifAbsent is { } value && !Has(name) ? value : (int)Whole(name, (double)least, most);

    /// <summary>A moment in milliseconds since 1970.</summary>
    public long Milliseconds(string name) => (long)Whole(name, 0, LastMoment);

    public double Seconds(string name)
    {
        var value = Member(name, JsonValueKind.Number).GetDouble();
        return value >= 0 && double.IsFinite(value) ? value : throw Refusal.Malformed($"\"{name}\" must be a time in seconds.");
    }

    public static string CheckText(string? text, string name) => text is { Length: > 0 and <= LongestText }
        ? text
        : throw Refusal.Malformed($"\"{name}\" must have 1 to {LongestText} characters.");

    /// <summary>Half a surrogate pair passes the parser, and fails only whoever reads it.</summary>
    private static void ReadAllTexts(string body)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(body));
        while (reader.Read())
        {
            if (reader.ValueIsEscaped)
                reader.GetString();
        }
    }

    private double Whole(string name, double least, double most)
    {
        var value = Member(name, JsonValueKind.Number).GetDouble();
        return value >= least && value <= most && value == Math.Truncate(value)
            ? value
            : throw Refusal.Malformed($"\"{name}\" must be a whole number from {least} to {most}.");
    }

    private JsonElement Member(string name, params ReadOnlySpan<JsonValueKind> kinds) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var member) && kinds.Contains(member.ValueKind)
            ? member
            : throw Refusal.Malformed($"\"{name}\" is missing or isn't of the right kind.");
}
