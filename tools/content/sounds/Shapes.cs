/*
 * Changes sound that is already in the buffer, in place, so the order in which a recipe lists
 * these units matters. `Studio` runs a layer's `Single` units over each note, and hands `Together`
 * and `Mix` to whole tapes. Units with a moving `Value` mostly read it once every `Pace` samples
 * and keep the result until the next reading. `Rings` and `Tail` are in seconds and decide how
 * long a buffer `Studio` prepares.
 */
using System;

namespace Content.Sounds;

/// <summary>Rises from silence.</summary>
internal sealed class Attack(double seconds) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        // An attack longer than the sound is squeezed into it, so the index stays in range. With
        // 480 samples, sample 240 gets sin(π/4), about 0.71.
        var length = (int)Math.Min(seconds * take.Rate, sound.Length);
        for (var i = 0; i < length; i++)
            sound[i] *= MathF.Sin(MathF.PI / 2 * i / length);
    }
}

/// <summary>Dies away from the beginning on.</summary>
internal sealed class Decay(double seconds) : Unit
{
    /// <summary>
    /// Replaces the written length of a note: `Studio` takes the longest `Rings` of a layer.
    /// </summary>
    public override double Rings => seconds;

    public override void Run(Span<float> sound, Take take)
    {
        // e^-6.9 is about 0.001, so after `seconds` a thousandth of the loudness is left.
        var (gain, fade) = (1.0, Math.Exp(-6.9 / (seconds * take.Rate)));
        for (var i = 0; i < sound.Length; i++, gain *= fade)
            sound[i] *= (float)gain;
    }
}

/// <summary>Dies away after the note was let go.</summary>
internal sealed class Release(double seconds) : Unit
{
    /// <summary>
    /// Added to the length of the note, which leaves room to fade after `take.Seconds`.
    /// </summary>
    public override double Tail => seconds;

    public override void Run(Span<float> sound, Take take)
    {
        var first = (int)(take.Seconds * take.Rate);
        var length = seconds * take.Rate;
        for (var i = first; i < sound.Length; i++)
        {
            // Squared, so halfway through only a quarter is left. Without the lower limit of 0 the
            // square would grow again after the end.
            var left = (float)Math.Max(0, 1 - (i - first) / length);
            sound[i] *= left * left;
        }
    }
}

internal sealed class Volume(Value level) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        if (level.SteadyGain is { } steady)
        {
            foreach (ref var sample in sound)
                sample *= steady;
            return;
        }

        // `next` becomes `gain` when a block begins, also at sample 0. Each block thus starts
        // where the last one ended, and the level moves without steps.
        var (gain, next) = (0f, take.GainAt(level, 0));
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                (gain, next) = (next, take.GainAt(level, i + Pace));
            sound[i] *= gain + (next - gain) * (i % Pace) / Pace;
        }
    }
}

internal enum Band
{
    Low,
    High,
    Middle,
}

/// <summary>Lets only the low, the high or the middle part through.</summary>
internal sealed class Filter(Band band, Value pitch, Value sharpness) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        // A state-variable filter: it stays calm while its pitch moves.
        float damping = 0, a = 0, b = 0, c = 0, first = 0, second = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
            {
                // The tangent grows without bound at half the sample rate, hence the upper limit.
                // At 48000 samples a second the pitch stays between 9.6 and 23520 Hz.
                var g = (float)Math.Tan(Math.PI * Math.Clamp(take.At(pitch, i) / take.Rate, 0.0002, 0.49));
                // The floor prevents a division by zero and keeps damping at 10 or below.
                damping = (float)(1 / Math.Max(0.1, take.At(sharpness, i)));
                a = 1 / (1 + g * (g + damping));
                b = g * a;
                c = g * b;
            }
            var rest = sound[i] - second;
            var middle = MathF.FusedMultiplyAdd(b, rest, a * first);
            var low = MathF.FusedMultiplyAdd(c, rest, MathF.FusedMultiplyAdd(b, first, second));
            // Both memories change only after `middle` and `low` were computed from their old
            // values.
            first = MathF.FusedMultiplyAdd(2, middle, -first);
            second = MathF.FusedMultiplyAdd(2, low, -second);
            // The three bands add up to the input again, so `High` is what the other two leave
            // over.
            sound[i] = band switch
            {
                Band.Low => low,
                Band.High => sound[i] - damping * middle - low,
                _ => damping * middle,
            };
        }
    }
}

/// <summary>Pushes a sound against a soft limit: warm at first, then rough.</summary>
internal sealed class Drive(Value level) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        var gain = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                gain = take.GainAt(level, i);
            // Stays between -1 and 1 however large the gain: 0.5 at gain 4 becomes tanh(2), about
            // 0.96.
            sound[i] = MathF.Tanh(sound[i] * gain);
        }
    }
}

/// <summary>Multiplies with a sine: metallic, out of tune with itself.</summary>
internal sealed class Ring(Value pitch) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        // Phase counts turns. Starting from `take.Start` puts a sound that begins before time zero
        // at the matching place of the wave.
        var (phase, step) = (take.PitchAt(pitch, 0) * take.Start, 0.0);
        for (var i = 0; i < sound.Length; i++, phase += step)
        {
            if (i % Pace == 0)
                step = take.PitchAt(pitch, i) / take.Rate;
            sound[i] *= Sine(phase);
        }
    }
}

/// <summary>Keeps each sample for a while, as a poor transmission does.</summary>
internal sealed class Crush(Value rate) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        // Starts at 1 so that the first sample is taken at once. Keeping the remainder holds the
        // average rate: 18000 out of 48000 keeps samples for 3, 3 and 2 places in turn.
        var (kept, due) = (0f, 1.0);
        for (var i = 0; i < sound.Length; i++)
        {
            if (due >= 1)
                (kept, due) = (sound[i], due - 1);
            due += take.At(rate, i) / take.Rate;
            sound[i] = kept;
        }
    }
}

/// <summary>Turns everything so far round.</summary>
internal sealed class Reverse : Unit
{
    public override void Run(Span<float> sound, Take take) => sound.Reverse();
}
