using System;
using System.Collections.Generic;
using System.Linq;

namespace Content.Sounds;

/// <summary>Names of notes, such as "A4" (440), "F#3" and "Bb2".</summary>
internal static class NoteName
{
    private const string Keys = "C.D.EF.G.A.B";

    public static double? Read(string text)
    {
        var key = text.Length < 2 || text[0] == '.' ? -1 : Keys.IndexOf(text[0]);
        if (key < 0)
            return null;
        var sign = text[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        return int.TryParse(text.AsSpan(sign == 0 ? 1 : 2), out var octave) && octave is >= 0 and <= 9
            ? 440 * Math.Pow(2, (key + sign - 9) / 12.0 + octave - 4)
            : null;
    }
}

/// <summary>Pitches that begin together. None is a rest; 0 is a beat without a pitch.</summary>
internal sealed record Chord(double[] Pitches, double Beats, bool IsSometimes, bool IsAccented);

/// <summary>
/// Notes in a row: "D3+A3+F4:8" is a chord of 8 beats, "-" a rest, "x" a beat without a pitch, "[ A4 B4 ]*3" a repetition.
/// A length holds until the next one. "?" plays a note only now and then, "!" louder. Where the music names its chords,
/// "1" is the lowest note of the present one, "2" the next, and so on up through the octaves; "*" is all of it.
/// </summary>
internal sealed class Notes
{
    private readonly Line _line;
    private readonly Queue<string> _words;
    private readonly List<Note> _notes;
    private double _beats = 1;

    public Notes(Line line)
    {
        _line = line;
        _words = new(line.Rest("notes").SelectMany(Split));
        _notes = ReadUntil(null);
        if (_notes.Count == 0)
            throw line.Broken("there are no notes");
    }

    public double Beats => _notes.Sum(note => note.Beats);

    /// <summary>Plays from one beat to another, over and over if there is time.</summary>
    /// <param name="chordAt">The pitches of the music's chord at a beat.</param>
    public IEnumerable<(double Beat, Chord Chord)> Play(double first, double end, Func<double, double[]> chordAt)
    {
        for (var (beat, i) = (first, 0); beat < end - 0.001; i = (i + 1) % _notes.Count)
        {
            var note = _notes[i];
            yield return (beat, new([.. note.Pitches(chordAt(beat))], Math.Min(note.Beats, end - beat), note.IsSometimes, note.IsAccented));
            beat += note.Beats;
        }
    }

    private static IEnumerable<string> Split(string word) =>
        word.Replace("[", "[ ").Replace("]", " ]").Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(part => part != "|");

    private List<Note> ReadUntil(string? end)
    {
        var notes = new List<Note>();
        while (_words.TryDequeue(out var word))
        {
            if (end is not null && word.StartsWith(end))
                return word.Split('*') is [_, var times] ? [.. Enumerable.Repeat(notes, (int)Math.Clamp(_line.Read(times), 0, 1000)).SelectMany(all => all)] : notes;
            if (word == "[")
                notes.AddRange(ReadUntil("]"));
            else
                notes.Add(ReadNote(word));
        }
        return end is null ? notes : throw _line.Broken($"a '[' lacks its '{end}'");
    }

    private Note ReadNote(string word)
    {
        if (word.Split(':') is [var name, var beats])
        {
            _beats = _line.Read(beats);
            if (_beats <= 0)
                throw _line.Broken($"'{word}' has no length");
            word = name;
        }
        var plain = word.TrimEnd('?', '!');
        return new(Pitches(plain), _beats, word.Contains('?'), word.Contains('!'));
    }

    private Func<double[], IEnumerable<double>> Pitches(string name)
    {
        if (name == "-")
            return _ => [];
        if (name == "x")
            return _ => [0];
        if (name == "*")
            return chord => chord;

        var parts = name.Split('+').Select(part => NoteName.Read(part) is { } pitch
            ? _ => pitch
            : int.TryParse(part, out var place)
                ? (Func<double[], double>)(chord => InChord(chord, place - 1))
                : throw _line.Broken($"'{part}' is no note")).ToArray();
        return chord => parts.Select(part => part(chord));
    }

    private double InChord(double[] chord, int place)
    {
        if (chord.Length == 0)
            throw _line.Broken("places in a chord need a line 'chords' at the top of the music");
        var octave = (int)Math.Floor((double)place / chord.Length);
        return chord[place - octave * chord.Length] * Math.Pow(2, octave);
    }

    private sealed record Note(Func<double[], IEnumerable<double>> Pitches, double Beats, bool IsSometimes, bool IsAccented);
}
