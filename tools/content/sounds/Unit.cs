using System;
using System.Linq;

namespace Content.Sounds;

/// <summary>A line of a recipe at work: it adds to the sound so far, or changes it.</summary>
internal abstract class Unit
{
    /// <summary>Values that change are looked at this often, in samples.</summary>
    protected const int Pace = 32;

    private const int SineSteps = 4096;

    private static readonly float[] SineTable = [.. Enumerable.Range(0, SineSteps + 1).Select(i => MathF.Sin(2 * MathF.PI * i / SineSteps))];

    /// <summary>Seconds in which it dies away by itself, however long the note is held; 0 if it doesn't.</summary>
    public virtual double Rings => 0;

    /// <summary>Seconds that it adds to whatever comes in.</summary>
    public virtual double Tail => 0;

    public abstract void Run(Span<float> sound, Take take);

    /// <summary>A sine whose wave has the length 1, from a table: a single piece of music needs a billion of them.</summary>
    protected static float Sine(double phase)
    {
        var place = (phase - Math.Floor(phase)) * SineSteps;
        var index = (int)place;
        var (from, to) = (SineTable[index], SineTable[index + 1]);
        return from + (to - from) * (float)(place - index);
    }
}
