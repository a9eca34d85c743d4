using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Advances all animators that are on, after the tweens.</summary>
internal static class Animators
{
    private static readonly List<Animator> Running = [];

    public static void Add(Animator animator) => Running.Add(animator);

    public static void Remove(Animator animator) => Running.Remove(animator);

    public static void Reset() => Running.Clear();

    public static void Run()
    {
        // A clip may call something that hides its own object.
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            if (i < Running.Count)
                Guard.Run(Running[i], Advance);
        }
    }

    private static readonly Action<Animator> Advance = static animator => animator.Advance(Clock.FrameSeconds);
}
