using System;
using System.Linq;
using Engine;

namespace Content.Sounds;

/// <summary>Makes all sounds equally loud for the ear, up to what their recipes ask for, and cuts off the silence.</summary>
internal sealed class Master(int rate, bool isMusic, bool loops)
{
    /// <summary>Beyond this the peaks are rounded; nothing reaches 1.</summary>
    private const float Knee = 0.7f;
    private const float Ceiling = 0.95f;

    /// <summary>What is fainter at the end isn't kept.</summary>
    private const float Inaudible = 0.0004f;

    /// <returns>None when there is nothing to hear.</returns>
    public SoundFile? Finish(Tape tape, double level)
    {
        // What moves too slowly to be heard only wears out loudspeakers.
        tape.Run([new Filter(Band.High, new(25), new(0.7))], 0);
        var sides = tape.Cut();
        var loudest = Loudest(sides);
        if (loudest < -100)
            return null;

        var gain = (float)Math.Pow(10, (level - loudest) / 20);
        foreach (var side in sides)
        {
            for (var i = 0; i < side.Length; i++)
                side[i] = Round(side[i] * gain);
        }
        if (!loops)
            sides = Trim(sides);

        var samples = new short[sides[0].Length * sides.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)MathF.Round(sides[i % sides.Length][i / sides.Length] * short.MaxValue);
        return new(rate, sides.Length, samples);
    }

    private static float Round(float sample)
    {
        var beyond = MathF.Abs(sample) - Knee;
        return beyond <= 0 ? sample : MathF.CopySign(Knee + (Ceiling - Knee) * MathF.Tanh(beyond / (Ceiling - Knee)), sample);
    }

    /// <summary>The loudness of the loudest moment in decibels, weighted as the ear does.</summary>
    private double Loudest(float[][] sides)
    {
        // The ear takes in a single sound within 0.2 seconds; music is judged by its phrases.
        var window = (int)((isMusic ? 3 : 0.2) * rate);
        var power = Loudness.PowerOf(sides, rate);
        var (sum, most) = (0.0, 0.0);
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i] - (i >= window ? power[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return Loudness.Decibels(most / window);
    }

    private float[][] Trim(float[][] sides)
    {
        var end = sides.Max(side => Array.FindLastIndex(side, sample => MathF.Abs(sample) > Inaudible)) + 1;
        var (rise, fall) = (rate / 2000, Math.Min(end, rate / 50));
        foreach (var side in sides)
        {
            for (var i = 0; i < rise && i < end; i++)
                side[i] *= (float)i / rise;
            for (var i = 0; i < fall; i++)
                side[end - 1 - i] *= (float)i / fall;
        }
        return [.. sides.Select(side => side[..end])];
    }
}
