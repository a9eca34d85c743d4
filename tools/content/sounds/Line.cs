/*
 * Hands out the words of one line from left to right. The readers share one position, so the order
 * of the calls is the order of the words in the file, and End comes last to refuse what is left
 * over.
 */
using System.Globalization;

namespace Content.Sounds;

/// <summary>One line of a recipe: a word, then what it needs, read one after the other.</summary>
internal sealed class Line(string path, int number, string[] words)
{
    /// <summary>
    /// Starts behind the word that names the line.
    /// </summary>
    private int _next = 1;

    public string Path => path;

    public string Word => words[0];

    public bool HasMore => _next < words.Length;

    public string Text(string what) => HasMore ? words[_next++] : throw Broken($"'{Word}' lacks {what}");

    public string[] Rest(string what)
    {
        var first = Text(what);
        var rest = words[_next..];
        _next = words.Length;
        return [first, .. rest];
    }

    public double Number(string what) => Read(Text(what));

    public double Positive(string what) => Number(what) is > 0 and var number ? number : throw Broken($"{what} must be above 0 for '{Word}'");

    /// <summary>
    /// With nothing left the default is returned and the position stays, so only words at the end
    /// can be left out.
    /// </summary>
    public double Number(double without) => HasMore ? Read(words[_next++]) : without;

    public Value Value(string what) => Sounds.Value.Read(Text(what), this, isPitch: false);

    public Value Value(double without) => HasMore ? Sounds.Value.Read(words[_next++], this, isPitch: false) : new(without);

    public Value Pitch(string what) => Sounds.Value.Read(Text(what), this, isPitch: true);

    /// <summary>
    /// Reads a text already taken, without moving on; infinity and NaN are refused.
    /// </summary>
    public double Read(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && double.IsFinite(value)
            ? value
            : throw Broken($"'{text}' is no number");

    public void End()
    {
        if (HasMore)
            throw Broken($"'{words[_next]}' is too much for '{Word}'");
    }

    public BrokenSource Broken(string reason) => new(path, number, reason);
}
