using System;
using System.Collections.Generic;
using System.Linq;

namespace Content.Sounds;

/// <summary>
/// Sound for one ear or both. That of a loop begins with a run-in: what was heard just before it begins again,
/// so that its beginning holds the echoes of its end.
/// </summary>
internal sealed class Tape
{
    public const double RunInSeconds = 6;

    /// <summary>Seconds in which the end of a loop turns into the end of the run-in.</summary>
    private const double SeamSeconds = 0.3;

    private readonly int _rate;
    private readonly int _period;

    /// <param name="rate">Samples a second.</param>
    /// <param name="seconds">How long it is.</param>
    /// <param name="loops">Whether its end flows into its beginning.</param>
    /// <param name="sides">1 or 2.</param>
    public Tape(int rate, double seconds, bool loops, int sides)
    {
        _rate = rate;
        var length = (int)Math.Ceiling(seconds * rate);
        (_period, RunIn) = loops ? (length, RunInSeconds) : (0, 0);
        Sides = [.. Enumerable.Range(0, sides).Select(_ => new float[length + (int)(RunIn * rate)])];
    }

    /// <summary>Seconds before it begins.</summary>
    public double RunIn { get; }

    public float[][] Sides { get; }

    private int RunInLength => (int)(RunIn * _rate);

    public void Clear() => Array.ForEach(Sides, Array.Clear);

    /// <summary>Adds a sound that begins at a time; in a loop, what goes beyond the end goes on at the beginning.</summary>
    public void Add(ReadOnlySpan<float> sound, double time, float gain, double pan)
    {
        var start = (int)Math.Round((time + RunIn) * _rate);
        var angle = (Math.Clamp(pan, -1, 1) + 1) * Math.PI / 4;
        for (var side = 0; side < Sides.Length; side++)
        {
            var target = Sides[side];
            var share = Sides.Length == 1 ? gain : gain * (float)(Math.Sqrt(2) * (side == 0 ? Math.Cos(angle) : Math.Sin(angle)));
            for (int i = 0, place = start; i < sound.Length; i++, place++)
            {
                if (place >= target.Length)
                {
                    if (_period == 0)
                        break;
                    place -= _period;
                }
                target[place] += share * sound[i];
            }
        }
    }

    public void Add(Tape other)
    {
        for (var side = 0; side < Sides.Length; side++)
        {
            var (from, to) = (other.Sides[side], Sides[side]);
            for (var i = 0; i < to.Length; i++)
                to[i] += from[i];
        }
    }

    /// <summary>Lets units work on all that it holds.</summary>
    public void Run(IEnumerable<Unit> units, uint seed)
    {
        foreach (var unit in units)
        {
            for (var side = 0; side < Sides.Length; side++)
            {
                unit.Run(Sides[side], new()
                {
                    Rate = _rate,
                    Seconds = (double)Sides[side].Length / _rate - RunIn,
                    Start = -RunIn,
                    Period = _period,
                    Side = side,
                    Seed = seed,
                });
            }
        }
    }

    /// <summary>Puts the end of a loop before its beginning.</summary>
    public void FillRunIn()
    {
        foreach (var side in Sides)
        {
            for (var i = RunInLength - 1; i >= 0; i--)
                side[i] = side[i + _period];
        }
    }

    /// <summary>Cuts the run-in off a loop, whose end now flows into its beginning.</summary>
    public float[][] Cut() => _period == 0 ? Sides : [.. Sides.Select(side =>
    {
        var seam = (int)Math.Min(SeamSeconds * _rate, _period / 4.0);
        for (var i = 0; i < seam; i++)
        {
            var (end, before) = (side.Length - seam + i, RunInLength - seam + i);
            side[end] += (side[before] - side[end]) * i / seam;
        }
        return side[RunInLength..];
    })];
}
