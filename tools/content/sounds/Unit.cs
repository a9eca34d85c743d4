using System;

namespace Content.Sounds;

/// <summary>A line of a recipe at work: it adds to the sound so far, or changes it.</summary>
internal abstract class Unit
{
    /// <summary>Values that change are looked at this often, in samples.</summary>
    protected const int Pace = 16;

    /// <summary>Seconds in which it dies away by itself, however long the note is held; 0 if it doesn't.</summary>
    public virtual double Rings => 0;

    /// <summary>Seconds that it adds to whatever comes in.</summary>
    public virtual double Tail => 0;

    public abstract void Run(Span<float> sound, Take take);

    protected static float Gain(double decibels) => (float)Math.Pow(10, decibels / 20);
}
