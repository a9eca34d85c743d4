using System;
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;

namespace Tests;

/// <summary>A player's place before the running game: time passes at its own 30 frames a second, and there are a mouse and keys.</summary>
public class Seat
{
    public const float FrameSeconds = 1f / 30;

    // What went wrong first usually tells why something never happens.
    private static LogEntry? _firstError;

    private readonly InputFrame _input = new();

    static Seat()
    {
        Loop.Resetting += Listen;
        Listen();
    }

    /// <summary>How a frame of the game is run; a bench puts its stopwatch around it.</summary>
    public static Action<double, InputFrame> Tick { get; set; } = Loop.Tick;

    public bool HasFocus
    {
        get => _input.HasFocus;
        set => _input.HasFocus = value;
    }

    /// <summary>Plays for some of the player's seconds, at least one frame.</summary>
    public void Play(float seconds = FrameSeconds)
    {
        for (var frame = 0; frame < Math.Max(1, MathF.Round(seconds / FrameSeconds)); frame++)
        {
            Tick(FrameSeconds, _input);
            _input.Events.Clear();
        }
    }

    /// <returns>The player's seconds that it took.</returns>
    public float PlayUntil(Func<bool> condition, float limit = 60, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var frames = 0;
        for (; !condition(); frames++)
        {
            if (frames * FrameSeconds > limit)
                throw new TimeoutException($"After {limit} s still not {what}. {this}\n{_firstError}");
            Play();
        }
        return frames * FrameSeconds;
    }

    /// <summary>Lets a frame pass in which the player does one thing.</summary>
    public void Do(InputEvent happened)
    {
        _input.Events.Add(happened);
        Play();
    }

    public void Click(Vector2 point)
    {
        Do(new(InputKind.PointerDown, point));
        Do(new(InputKind.PointerUp, point));
    }

    public void Click(Component widget) => Click(Mouse.CenterOf(widget));

    public void PressKey(Key key)
    {
        Do(new(InputKind.KeyDown, Key: key));
        Do(new(InputKind.KeyUp, Key: key));
    }

    public override string ToString() => $"The scene is '{Scenes.Current.Name}'.";

    private static void Listen()
    {
        _firstError = null;
        Log.Written += static entry => _firstError ??= entry.Kind == LogKind.Exception ? entry : null;
    }
}
