using System.Collections.Generic;
using System.Numerics;

namespace Engine;

public enum Key
{
    /// <summary>Escape, or the back button of a mouse.</summary>
    Back,
    Enter,
    Space,
    Tab,
    Up,
    Down,
    Left,
    Right,
    W,
    A,
    S,
    D,
    E,
    Q,
    Digit1,
    Digit2,
    Digit3,
    Digit4,
    Digit5,
    Digit6,
    Digit7,
    Digit8,
    Digit9,
    Digit0,
    F1,
    F12,
}

public enum InputKind
{
    PointerDown,
    PointerMove,
    PointerUp,
    KeyDown,
    KeyUp,
}

/// <summary>One thing that the player did. Positions are reference pixels, 1920 x 1080 with the origin lower left.</summary>
/// <param name="Pointer">1 is the left mouse button or the first finger.</param>
public readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, int Pointer = 1, Key Key = default);

/// <summary>What happened since the last frame, in its order. One may be filled and handed over again and again.</summary>
public sealed class InputFrame
{
    /// <summary>Nothing happened, and the window has the focus.</summary>
    public static readonly InputFrame None = new();

    public List<InputEvent> Events { get; } = [];

    public bool HasFocus { get; set; } = true;

    /// <summary>Seconds that the game didn't live through, because its window was minimised or the computer slept.</summary>
    public double SecondsAway { get; set; }
}

/// <summary>The keys of this frame.</summary>
public static class Input
{
    private static readonly HashSet<Key> Held = [];
    private static readonly HashSet<Key> Pressed = [];

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool WasPressed(Key key) => Pressed.Contains(key);

    internal static void Reset()
    {
        Held.Clear();
        Pressed.Clear();
    }

    internal static void Take(InputFrame input)
    {
        Pressed.Clear();
        foreach (var happened in input.Events)
        {
            if (happened.Kind == InputKind.KeyDown && Held.Add(happened.Key))
                Pressed.Add(happened.Key);
            else if (happened.Kind == InputKind.KeyUp)
                Held.Remove(happened.Key);
        }
    }
}
