/*
 * Makes sound by adding to the buffer, so several sources in one layer mix instead of replacing
 * each other. `Studio` clears the buffer before the first unit of a note runs. Pitches are divided
 * by the sample rate to get turns per sample, and moving values are read once per `Pace` samples.
 * Random parts come from the take's seed or the sample index.
 */
using System;
using System.Runtime.Intrinsics;

namespace Content.Sounds;

internal enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,
}

/// <summary>A plain wave, eight samples at a time: pads are made of hundreds of them.</summary>
internal sealed class Oscillator(Wave wave, Value pitch, Value level) : Unit
{
    /// <summary>
    /// Place of each lane within a group of eight; `Add` puts the start of the group on top.
    /// </summary>
    private static readonly Vector256<float> Places = Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7);

    /// <summary>
    /// Works in blocks of `Pace` samples. Only a sine takes its starting phase from the time; the
    /// other waves draw one from the seed and the side.
    /// </summary>
    public override void Run(Span<float> sound, Take take)
    {
        // Waves that begin together would always beat in the same way.
        var phase = wave == Wave.Sine ? take.PitchAt(pitch, 0) * take.Start : Take.Chance(1, take.Seed + (uint)take.Side);
        Span<float> last = stackalloc float[Pace];
        for (var i = 0; i < sound.Length; i += Pace)
        {
            var step = take.PitchAt(pitch, i) / take.Rate;
            var gain = take.GainAt(level, i);
            // `Add` writes a full block, so a shorter rest goes through `last` and only the part
            // that belongs to the sound is copied back.
            if (i + Pace <= sound.Length)
                Add(sound[i..], phase, (float)step, gain);
            else
            {
                sound[i..].CopyTo(last);
                Add(last, phase, (float)step, gain);
                last[..(sound.Length - i)].CopyTo(sound[i..]);
            }
            phase += Pace * step;
            // Keeps the phase below 1, since `Add` turns it into a float, which would lose
            // precision as the number grew.
            phase -= Math.Floor(phase);
        }
    }

    /// <summary>
    /// Needs at least `Pace` samples in `target`, and `Pace` must be a multiple of eight: only the
    /// first lane of each group is checked against the bounds.
    /// </summary>
    private void Add(Span<float> target, double phase, float step, float gain)
    {
        for (var i = 0; i < Pace; i += Vector256<float>.Count)
        {
            var phases = Whole(Vector256.Create((float)phase) + (Places + Vector256.Create((float)i)) * step);
            ref var place = ref target[i];
            (Vector256.LoadUnsafe(ref place) + gain * At(phases, step)).StoreUnsafe(ref place);
        }
    }

    /// <summary>
    /// Expects phases from 0 up to 1. The square is the difference of two saws half a turn apart:
    /// -1 in the first half, 1 in the second. It jumps twice a turn, so it needs two edges of
    /// opposite sign.
    /// </summary>
    private Vector256<float> At(Vector256<float> phase, float step) => wave switch
    {
        Wave.Sine => Vector256.Sin(phase * (2 * MathF.PI)),
        Wave.Triangle => Vector256<float>.One - 4 * Vector256.Abs(phase - Vector256.Create(0.5f)),
        Wave.Saw => 2 * phase - Vector256<float>.One - Edge(phase, step),
        _ => 2 * (phase - Whole(phase + Vector256.Create(0.5f))) - Edge(phase, step) + Edge(Whole(phase + Vector256.Create(0.5f)), step),
    };

    /// <summary>
    /// Also right below zero: -0.25 becomes 0.75.
    /// </summary>
    private static Vector256<float> Whole(Vector256<float> phase) => phase - Vector256.Floor(phase);

    /// <summary>Rounds the jump of a saw; a sharp one would ring at wrong pitches.</summary>
    private static Vector256<float> Edge(Vector256<float> phase, float step)
    {
        // Differs from zero only within one step of the jump. With step 0.01 and phase 0.005,
        // `after` is 0.5 and the result -0.25, which lifts a saw from -0.99 to -0.74.
        var after = Vector256.Max(Vector256<float>.Zero, Vector256<float>.One - phase / step);
        var before = Vector256.Max(Vector256<float>.Zero, Vector256<float>.One - (Vector256<float>.One - phase) / step);
        return before * before - after * after;
    }
}

/// <summary>A sine bent by another one: soft bells, reeds and growls.</summary>
internal sealed class BentSine(Value pitch, Value ratio, Value depth, Value level) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        var (step, bendStep, bend, gain) = (0.0, 0.0, 0f, 0f);
        var phase = take.PitchAt(pitch, 0) * take.Start;
        var bendPhase = phase * take.At(ratio, 0);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
            {
                step = take.PitchAt(pitch, i) / take.Rate;
                // `Fit` gets turns per second, so the step is turned back into a pitch before the
                // ratio is applied.
                bendStep = take.Fit(step * take.Rate * take.At(ratio, i)) / take.Rate;
                (bend, gain) = ((float)(take.At(depth, i) / (2 * Math.PI)), take.GainAt(level, i));
            }
            // `depth` is in radians and was divided by 2π, because phases here are in turns: depth
            // 1 shifts by at most 0.16 turns.
            sound[i] += gain * Sine(phase + bend * Sine(bendPhase));
            phase += step;
            bendPhase += bendStep;
        }
    }
}

internal sealed class Noise(Value level) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        var gain = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                gain = take.GainAt(level, i);
            sound[i] += gain * take.Noise(i);
        }
    }
}

/// <summary>Single clicks at random: crackle, sparks, rain.</summary>
internal sealed class Dust(Value rate, Value level) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        var (chance, gain) = (0.0, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                (chance, gain) = (take.At(rate, i) / take.Rate, take.GainAt(level, i));
            // The noise is brought to 0 to 1 and compared with the chance per sample: 48 clicks a
            // second at 48000 samples give 0.001. The size of a click comes from another noise
            // number; the same one would make all clicks nearly alike.
            if (take.Noise(i, 1) * 0.5 + 0.5 < chance)
                sound[i] += gain * take.Noise(i, 2);
        }
    }
}

/// <summary>Something that was struck: its partials ring out, the high ones first.</summary>
internal sealed class Struck(double[] partials, Value pitch, double seconds, Value level) : Unit
{
    // Partials of a thin glass, a bar of metal, a hollow piece of wood and a bell.
    public static readonly double[] Glass = [1, 2.32, 4.25, 6.63, 9.38];
    public static readonly double[] Metal = [1, 1.52, 2.76, 3.91, 5.4, 7.1, 8.93, 11.2];
    public static readonly double[] Wood = [1, 2.57, 4.95, 7.8];
    public static readonly double[] Bell = [0.5, 1, 1.2, 1.5, 2, 2.67, 3.01, 4.1, 5.43];

    /// <summary>
    /// The strike decides how long the note sounds, not its written length.
    /// </summary>
    public override double Rings => seconds;

    public override void Run(Span<float> sound, Take take)
    {
        // Read once, at the strike; later changes of the level have no effect.
        var gain = take.GainAt(level, 0);
        for (var n = 0; n < partials.Length; n++)
        {
            // Partial 1 rings for `seconds`, partial 4 for `seconds` / 2.8. `Max` keeps partials
            // below 1, as in `Bell`, from outlasting `Rings`.
            var ringing = seconds / (0.4 + 0.6 * Math.Max(1, partials[n]));
            var fade = Math.Exp(-6.9 / (ringing * take.Rate));
            var strength = gain / (1 + 0.8 * n);
            var (phase, step) = (0.0, 0.0);
            for (var i = 0; i < sound.Length && strength > 1e-5; i++, strength *= fade)
            {
                if (i % Pace == 0)
                    step = take.PitchAt(pitch, i) * partials[n] / take.Rate;
                // Above half a turn per sample a sine would fold back to a wrong pitch. A partial
                // that gets this high ends for good, even if the pitch falls later.
                if (step > 0.45)
                    break;
                sound[i] += (float)strength * Sine(phase);
                phase += step;
            }
        }
    }
}
