/*
 * Turns a recipe into a finished sound file. `Record` arranges each layer into notes, plays them
 * one by one onto a tape, runs the layer's `Together` units over it and adds it to the full mix,
 * which then passes through `Mix` and `Master`. All notes share the buffer `_sheet`, so each must
 * be on the tape before the next is played. Times in a recipe are beats; `Arrange` turns them into
 * seconds.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Content.Sounds;

/// <summary>Plays a recipe and records it.</summary>
internal sealed class Studio
{
    private readonly Recipe _recipe;
    private readonly bool _isMusic;
    private readonly int _rate;
    private readonly double _beat;
    private readonly uint _seed;

    /// <summary>Holds one note after the other.</summary>
    private float[] _sheet = [];

    public Studio(Recipe recipe, bool isMusic)
    {
        (_recipe, _isMusic) = (recipe, isMusic);
        _rate = isMusic ? 32000 : 48000;
        _beat = 60 / recipe.Tempo;
        // Computed from the letters of the name, so a recipe gets the same chances at each run,
        // and renaming it changes them. "ab" gives 97 * 31 + 98 = 3105.
        _seed = recipe.Name.Aggregate(0u, (seed, letter) => seed * 31 + letter);
    }

    public SoundFile Record()
    {
        // Arranged once, up front: the length of the tapes depends on the notes of all layers.
        var layers = _recipe.Layers.Select(layer => (Layer: layer, Notes: Arrange(layer))).ToArray();
        // A loop lasts exactly its written beats and needs a `Length`. Otherwise the layer that
        // ends last counts, plus the tails of the mix.
        var seconds = _recipe.Loops
            ? _recipe.Length!.Value * _beat
            : layers.Max(played => EndOf(played.Layer, played.Notes)) + _recipe.Mix.Sum(unit => unit.Tail);

        var (all, tape) = (NewTape(), NewTape());
        foreach (var (layer, notes) in layers)
        {
            // The same tape serves all layers, so the previous one must be wiped.
            tape.Clear();
            foreach (var note in notes)
                tape.Add(Play(layer, note), note.Start, note.Gain, note.Pan);
            // An endless layer needs no filling, as its single note already starts `RunInSeconds`
            // before zero.
            if (_recipe.Loops && !IsEndless(layer))
                tape.FillRunIn();
            // Runs on the sum of all notes. `notes[0]` exists because `Arrange` throws rather than
            // return an empty list.
            tape.Run(layer.Together, notes[0].Seed);
            all.Add(tape);
        }
        all.Run(_recipe.Mix, _seed);
        return new Master(_rate, _isMusic, _recipe.Loops).Finish(all, _recipe.Level)
            ?? throw _recipe.Broken("nothing of it can be heard");

        Tape NewTape() => new(_rate, seconds, _recipe.Loops, _isMusic || _recipe.IsStereo ? 2 : 1);
    }

    /// <summary>The notes of a layer at their times; one without notes is a single long one.</summary>
    private List<Note> Arrange(Layer layer)
    {
        var seed = _seed + 131 * (uint)_recipe.Layers.IndexOf(layer);
        // In beats, and null if neither the layer nor the recipe sets an end.
        var end = layer.For is { } beats ? layer.At + beats : _recipe.Length;
        if (IsEndless(layer))
            return [new(-Tape.RunInSeconds, _recipe.Length!.Value * _beat, 0, 1, layer.Pan, seed)];
        // Without an end the length becomes 0, and `LengthOf` then relies on what the units ring.
        if (layer.Notes is not { } written)
            return [new(layer.At * _beat, Math.Max(0, (end ?? 0) - layer.At) * _beat, 0, 1, layer.Pan, seed)];

        var notes = new List<Note>();
        // Without an end, the written notes get the length of one pass.
        foreach (var (beat, chord) in written.Play(layer.At, end ?? layer.At + written.Beats, ChordAt))
        {
            // Moves on before a chord can be skipped, so the next one draws new chances. The first
            // argument of `Chance` keeps the draws for skipping, gain and pan apart.
            seed += 13;
            if (chord.IsSometimes && Take.Chance(1, seed) < 0.5f)
                continue;
            // Nobody strikes each note alike.
            var gain = (chord.IsAccented ? 1.6f : 1) * (1 - 0.2f * Take.Chance(2, seed));
            var pan = layer.Pan + layer.Spread * (2 * Take.Chance(3, seed) - 1);
            foreach (var pitch in chord.Pitches)
                notes.Add(new(beat * _beat, chord.Beats * _beat, pitch, gain, pan, seed += 3));
        }
        return notes.Count > 0 ? notes : throw layer.Line.Broken("this layer plays no note");
    }

    private bool IsEndless(Layer layer) => _recipe.Loops && layer.Notes is null && layer.For is null;

    /// <summary>
    /// The chords repeat: with 16 beats of them, beat 18 gets what sounds at beat 2. The 0.001
    /// catches beats that rounding left just short of a change. Chords within the chords get an
    /// empty list, which keeps this from calling itself.
    /// </summary>
    private double[] ChordAt(double beat) => _recipe.Chords is { } chords
        ? chords.Play(0, chords.Beats, _ => []).Last(played => played.Beat <= beat % chords.Beats + 0.001).Chord.Pitches
        : [];

    /// <summary>
    /// The result points into `_sheet` and is overwritten by the next call.
    /// </summary>
    private Span<float> Play(Layer layer, Note note)
    {
        var seconds = LengthOf(layer, note);
        if (seconds <= 0)
            throw layer.Line.Broken("this layer has no end: give it a 'decay' or 'for', or the whole sound a 'length'");

        var isEndless = IsEndless(layer);
        var length = (int)Math.Ceiling(seconds * _rate);
        // Grows only when a longer note comes, so it may still hold an older note and must be
        // cleared.
        if (_sheet.Length < length)
            _sheet = new float[length];
        var sound = _sheet.AsSpan(0, length);
        sound.Clear();
        var take = new Take
        {
            Rate = _rate,
            Pitch = note.Pitch,
            Seconds = note.Seconds > 0 ? note.Seconds : seconds,
            Start = isEndless ? note.Start : 0,
            Period = isEndless ? (int)Math.Ceiling(note.Seconds * _rate) : 0,
            Seed = note.Seed,
        };
        foreach (var unit in layer.Single)
            unit.Run(sound, take);
        if (!isEndless)
            Soften(sound);
        return sound;
    }

    /// <summary>
    /// Seconds to compute for one note. A written 0.5 with units that ring 2 and a tail of 1 gives
    /// 3. An endless note starts below zero, so subtracting its start adds the run-in.
    /// </summary>
    private double LengthOf(Layer layer, Note note)
    {
        if (IsEndless(layer))
            return note.Seconds - note.Start;
        var rings = layer.Single.Select(unit => unit.Rings).DefaultIfEmpty().Max();
        return (rings > 0 ? rings : note.Seconds) + layer.Single.Sum(unit => unit.Tail);
    }

    private double EndOf(Layer layer, List<Note> notes) =>
        notes.Max(note => note.Start + LengthOf(layer, note)) + layer.Together.Sum(unit => unit.Tail);

    /// <summary>A sound that is cut off clicks.</summary>
    private void Soften(Span<float> sound)
    {
        // At most 5 milliseconds: 240 samples at 48000, 160 at 32000. The very last sample becomes
        // 0.
        var length = Math.Min(sound.Length, _rate / 200);
        for (var i = 0; i < length; i++)
            sound[^(i + 1)] *= (float)i / length;
    }

    /// <summary>
    /// `Start` and `Seconds` are in seconds; `Pitch` is 0 for a layer without written notes.
    /// </summary>
    private sealed record Note(double Start, double Seconds, double Pitch, float Gain, double Pan, uint Seed);
}
