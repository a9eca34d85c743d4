using System;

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
                gain = Gain(take.At(level, i));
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
    private static readonly double[] Lengths = [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0617, 0.0683, 0.0797];

    public override double Tail => seconds;

    public override void Run(Span<float> sound, Take take)
    {
        const int Count = 8;
        var lines = new float[Count][];
        Span<int> places = stackalloc int[Count];
        Span<float> keep = stackalloc float[Count];
        Span<float> dull = stackalloc float[Count];
        Span<float> heard = stackalloc float[Count];
        for (var n = 0; n < Count; n++)
        {
            // Each ear has a room of its own, so that the sound is all around.
            var length = Lengths[n] * (take.Side == 0 ? 1 : 1.07 - 0.02 * n);
            lines[n] = new float[(int)(length * take.Rate)];
            keep[n] = (float)Math.Pow(0.001, length / seconds);
            places[n] = 0;
            dull[n] = 0;
        }

        var gain = 0f;
        var damping = (float)(1 - Math.Exp(-2 * Math.PI * 5200 / take.Rate));
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
                gain = Gain(take.At(level, i)) * 0.5f;
            var sum = 0f;
            for (var n = 0; n < Count; n++)
            {
                dull[n] += damping * (lines[n][places[n]] - dull[n]);
                heard[n] = dull[n] * keep[n];
                sum += heard[n];
            }
            for (var n = 0; n < Count; n++)
            {
                lines[n][places[n]] = sound[i] + heard[n] - sum * 2 / Count;
                if (++places[n] == lines[n].Length)
                    places[n] = 0;
            }
            // Every second one upside down: the echoes don't pile up at low pitches.
            sound[i] += gain * (heard[0] - heard[1] + heard[2] - heard[3] + heard[4] - heard[5] + heard[6] - heard[7]);
        }
    }
}

/// <summary>Adds a copy whose distance keeps changing: one voice becomes several.</summary>
internal sealed class Chorus(double depth) : Unit
{
    public override void Run(Span<float> sound, Take take)
    {
        var line = new float[(int)(0.05 * take.Rate)];
        for (var i = 0; i < sound.Length; i++)
        {
            line[i % line.Length] = sound[i];
            var time = take.TimeOf(i);
            var wet = Read(0.31, 0.012) + Read(0.47, 0.019);
            sound[i] = 0.7f * sound[i] + 0.5f * wet;

            float Read(double rate, double distance)
            {
                var swing = Math.Sin(2 * Math.PI * (take.Fit(rate) * time + 0.25 * take.Side));
                var back = (distance + 0.004 * depth * swing) * take.Rate;
                var whole = (int)back;
                var share = (float)(back - whole);
                var near = line[(i - whole + 2 * line.Length) % line.Length];
                var far = line[(i - whole - 1 + 2 * line.Length) % line.Length];
                return near + (far - near) * share;
            }
        }
    }
}
