using System;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Content.Sounds;

/// <summary>Repeats what it hears, each time duller and fainter.</summary>
internal sealed class Echo(double time, double feedback, Value level) : Unit
{
    public override double Tail => time * Math.Log(0.001) / Math.Log(Math.Clamp(feedback, 0.01, 0.95));

    public override void Run(Span<float> sound, Take take)
    {
        // The right ear hears it a little later: the echo stands beside the sound.
        var line = new float[Math.Max(1, (int)((time + take.Side * 0.011) * take.Rate))];
        var (dull, place, gain) = (0f, 0, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                gain = take.GainAt(level, i);
            dull += 0.5f * (line[place] - dull);
            line[place] = sound[i] + dull * (float)feedback;
            sound[i] += dull * gain;
            place = place + 1 < line.Length ? place + 1 : 0;
        }
    }
}

/// <summary>A large room: eight echoes that feed each other.</summary>
internal sealed class Reverb(double seconds, Value level) : Unit
{
    private const int Count = 8;

    /// <summary>Moments of all echoes that are kept.</summary>
    private const int Memory = 4096;

    private static readonly double[] Lengths = [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0617, 0.0683, 0.0797];

    // Every second one upside down: the echoes don't pile up at low pitches.
    private static readonly Vector256<float> Signs = Vector256.Create(1f, -1, 1, -1, 1, -1, 1, -1);

    public override double Tail => seconds;

    public override void Run(Span<float> sound, Take take)
    {
        // Walls swallow the highs, so every second sample is enough.
        var rate = take.Rate / 2;
        // Each ear has a room of its own, so that the sound is all around.
        var lengths = Lengths.Select((length, n) => take.Side == 0 ? length : length * (1.07 - 0.02 * n)).ToArray();
        var back = lengths.Select(length => (int)(length * rate)).ToArray();
        var keep = Vector256.Create([.. lengths.Select(length => (float)Math.Pow(0.001, length / seconds))]);
        var damping = Vector256.Create((float)(1 - Math.Exp(-2 * Math.PI * 5200 / rate)));
        var echoes = new Vector256<float>[Memory];
        var (dull, gain, last) = (Vector256<float>.Zero, 0f, 0f);
        for (var i = 0; i + 1 < sound.Length; i += 2)
        {
            if (i % Pace == 0)
                gain = take.GainAt(level, i) * 0.5f;
            var moment = i / 2;
            var heard = Vector256.Create(
                Echo(0), Echo(1), Echo(2), Echo(3), Echo(4), Echo(5), Echo(6), Echo(7));
            dull += damping * (heard - dull);
            heard = dull * keep;
            echoes[moment % Memory] = heard + Vector256.Create((sound[i] + sound[i + 1]) / 2 - Vector256.Sum(heard) * 2 / Count);
            var now = gain * Vector256.Sum(heard * Signs);
            sound[i] += (last + now) / 2;
            sound[i + 1] += now;
            last = now;

            float Echo(int n) => Unsafe.Add(ref Unsafe.As<Vector256<float>, float>(ref echoes[(moment - back[n]) & (Memory - 1)]), n);
        }
    }
}

/// <summary>Adds two copies whose distance keeps changing: one voice becomes several.</summary>
internal sealed class Chorus(double depth) : Unit
{
    private const int Memory = 4096;

    public override void Run(Span<float> sound, Take take)
    {
        var heard = new float[Memory];
        var (near, far) = (0f, 0f);
        var (nearStep, farStep) = (0f, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
            {
                (near, far) = (Distance(i, 0.31, 0.012), Distance(i, 0.47, 0.019));
                (nearStep, farStep) = ((Distance(i + Pace, 0.31, 0.012) - near) / Pace, (Distance(i + Pace, 0.47, 0.019) - far) / Pace);
            }
            heard[i % Memory] = sound[i];
            sound[i] = 0.7f * sound[i] + 0.5f * (Read(i, near) + Read(i, far));
            near += nearStep;
            far += farStep;
        }

        float Distance(int sample, double rate, double seconds) =>
            (float)((seconds + 0.004 * depth * Sine(take.Fit(rate) * take.TimeOf(sample) + 0.25 * take.Side)) * take.Rate);

        float Read(int sample, float back)
        {
            var whole = (int)back;
            var (newer, older) = (heard[(sample - whole) & (Memory - 1)], heard[(sample - whole - 1) & (Memory - 1)]);
            return newer + (older - newer) * (back - whole);
        }
    }
}
