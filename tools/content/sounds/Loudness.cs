using System;

namespace Content.Sounds;

/// <summary>How loud something is for the ear; the scale of the recipes' levels.</summary>
internal static class Loudness
{
    /// <summary>The power of each moment, weighted as the ear does.</summary>
    public static double[] PowerOf(float[][] sides, int rate)
    {
        var power = new double[sides[0].Length];
        foreach (var side in sides)
        {
            var (head, low) = (Weight.Head(rate), Weight.Low(rate));
            for (var i = 0; i < side.Length; i++)
            {
                var heard = low.Run(head.Run(side[i]));
                // One side alone is heard from both loudspeakers.
                power[i] += heard * heard * 2 / sides.Length;
            }
        }
        return power;
    }

    public static double Decibels(double meanPower) => 10 * Math.Log10(meanPower + 1e-12) - 0.7;

    /// <summary>The two filters of the usual measure of loudness: the head lifts the highs, the ear misses the lows.</summary>
    private sealed class Weight(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first;
        private double _second;

        public static Weight Head(int rate)
        {
            var (k, q, top) = (Math.Tan(Math.PI * 1681.97 / rate), 0.7072, Math.Pow(10, 4.0 / 20));
            var middle = Math.Pow(top, 0.4997);
            var scale = 1 + k / q + k * k;
            return new((top + middle * k / q + k * k) / scale, 2 * (k * k - top) / scale, (top - middle * k / q + k * k) / scale,
                2 * (k * k - 1) / scale, (1 - k / q + k * k) / scale);
        }

        public static Weight Low(int rate)
        {
            var (k, q) = (Math.Tan(Math.PI * 38.135 / rate), 0.5003);
            var scale = 1 + k / q + k * k;
            return new(1, -2, 1, 2 * (k * k - 1) / scale, (1 - k / q + k * k) / scale);
        }

        public double Run(double input)
        {
            var output = b0 * input + _first;
            _first = b1 * input - a1 * output + _second;
            _second = b2 * input - a2 * output;
            return output;
        }
    }
}
