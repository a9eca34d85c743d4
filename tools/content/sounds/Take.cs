using System;

namespace Content.Sounds;

/// <summary>What is recorded at the moment: one note, or everything of a layer together.</summary>
internal sealed class Take
{
    public required int Rate { get; init; }

    /// <summary>Cycles a second of the note; 0 where there is none.</summary>
    public double Pitch { get; init; }

    /// <summary>How long the note is held.</summary>
    public required double Seconds { get; init; }

    /// <summary>The time of the first sample; below 0 for what runs in before a repeated sound begins.</summary>
    public double Start { get; init; }

    /// <summary>The length of a sound that is repeated, in samples; 0 for others.</summary>
    public int Period { get; init; }

    /// <summary>0 for the left ear, 1 for the right one.</summary>
    public int Side { get; set; }

    /// <summary>Makes its noise differ from that of others.</summary>
    public uint Seed { get; init; }

    public double TimeOf(int sample) => Start + (double)sample / Rate;

    public double At(Value value, int sample) => value.At(Wrap(TimeOf(sample)), Seconds, this);

    /// <summary>What decibels make of a sample.</summary>
    public float GainAt(Value decibels, int sample) => decibels.SteadyGain ?? Value.Gain(At(decibels, sample));

    public double PitchAt(Value value, int sample) => value.PitchAt(Wrap(TimeOf(sample)), Seconds, this);

    /// <summary>The nearest rate of which whole waves fit into a sound that is repeated.</summary>
    public double Fit(double rate) => Period == 0 ? rate : Math.Max(1, Math.Round(rate * Period / Rate)) * Rate / Period;

    /// <summary>Even noise from -1 to 1; a repeated sound repeats its noise too.</summary>
    public float Noise(int sample, uint kind = 0)
    {
        var place = (long)Math.Round(Start * Rate) + sample;
        if (Period > 0)
            place = (place % Period + Period) % Period;
        return Chance((uint)place, Seed + kind * 977 + (uint)Side * 7919) * 2 - 1;
    }

    /// <summary>From 0 to 1; the same for the same numbers.</summary>
    public static float Chance(uint place, uint seed)
    {
        var bits = (place + seed * 0x9E3779B9) * 0x85EBCA6B;
        bits = (bits ^ bits >> 15) * 0xC2B2AE35;
        bits = (bits ^ bits >> 13) * 0x27D4EB2F;
        return (bits ^ bits >> 16) / (float)uint.MaxValue;
    }

    private double Wrap(double time) => Period > 0 && time < 0 ? time + Math.Ceiling(-time * Rate / Period) * Period / Rate : time;
}
