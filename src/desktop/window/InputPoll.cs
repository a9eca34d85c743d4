using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.InteropServices;
using Desktop.Drawing;
using Engine;
using Raylib_cs;

namespace Desktop.Window;

/// <summary>Turns what the player does into events of the game, in their order and in reference pixels.</summary>
internal sealed class InputPoll
{
    private const int LeftButton = 1, AltKey = 0x12;

    /// <summary>How soon after the focus comes the click that has fetched the window. Desktops take up to 25 ms.</summary>
    private const double FetchSeconds = 0.1;

    /// <summary>How long further clicks belong to that one: nobody has chosen yet what lies below them.</summary>
    private const double DoubleClickSeconds = 0.5;

    private static readonly (KeyboardKey Theirs, Key Ours)[] Keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter),
        (KeyboardKey.Space, Key.Space), (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down), (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right),
        (KeyboardKey.W, Key.W), (KeyboardKey.A, Key.A), (KeyboardKey.S, Key.S), (KeyboardKey.D, Key.D), (KeyboardKey.E, Key.E), (KeyboardKey.Q, Key.Q),
        (KeyboardKey.One, Key.Digit1), (KeyboardKey.Two, Key.Digit2), (KeyboardKey.Three, Key.Digit3), (KeyboardKey.Four, Key.Digit4),
        (KeyboardKey.Five, Key.Digit5), (KeyboardKey.Six, Key.Digit6), (KeyboardKey.Seven, Key.Digit7), (KeyboardKey.Eight, Key.Digit8),
        (KeyboardKey.Nine, Key.Digit9), (KeyboardKey.Zero, Key.Digit0), (KeyboardKey.F1, Key.F1), (KeyboardKey.F12, Key.F12),
    ];

    private readonly HashSet<KeyboardKey> _pressed = [];
    private readonly HashSet<KeyboardKey> _held = [];
    private readonly Queue<InputEvent> _waiting = [];
    private readonly bool _hearsEveryStep = MouseWire.TryTap();
    private Vector2 _position;
    private bool _isHeld;
    private bool _isDown;
    private bool _isBackDown;
    private bool _hadFocus;
    private bool _isFocused = true;

    // Until then a press fetches the window. Some desktops hand it over ahead of the focus.
    private double _fetchEnd;
    private double _ignoredEnd;
    private bool _isIgnored;

    /// <summary>
    /// Whether the key that has just gone down did so with Alt. The library goes on believing that Alt is held when the
    /// desktop has kept the end of an Alt+Tab to itself.
    /// </summary>
    private bool IsWithAlt => _hearsEveryStep ? MouseWire.IsKeyWithAlt
        : OperatingSystem.IsWindows() ? GetKeyState(AltKey) < 0
        : Raylib.IsKeyDown(KeyboardKey.LeftAlt);

    public void Poll()
    {
        WatchFocus();
        while (MouseWire.TryTake(out var step))
            Follow(step);
        // Some systems give a minimised window no size, and so no places.
        if (!_hearsEveryStep && !Raylib.IsWindowMinimized())
            Follow(new(Raylib.GetMousePosition(), Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.IsMouseButtonDown(MouseButton.Side)));
        PollKeys();
    }

    /// <summary>Whether a key went down before the last poll. It may be up again.</summary>
    public bool WasPressed(KeyboardKey key) => _pressed.Contains(key);

    /// <summary>
    /// Fills a frame with what has happened, up to the first press or the end of a click. The rest waits: however slow the
    /// frames are, the game sees each button held, a quick drag stays a drag, and no window gets two orders at once.
    /// </summary>
    public void HandOver(InputFrame input)
    {
        // Some desktops minimise a full screen with a last word of focus, because the pointer lies over it.
        var hasFocus = Raylib.IsWindowFocused() && !Raylib.IsWindowMinimized();
        // The first frame shown counts as gaining the focus, whatever the system says yet.
        input.HasFocus = hasFocus || !_hadFocus;
        _hadFocus |= hasFocus;

        input.Events.Clear();
        while (_waiting.TryDequeue(out var happened))
        {
            input.Events.Add(happened);
            if (happened.Kind is InputKind.PointerDown or InputKind.PointerUp or InputKind.KeyDown)
                break;
        }
    }

    private void WatchFocus()
    {
        if (Raylib.IsWindowFocused() == _isFocused)
            return;
        _isFocused = !_isFocused;
        _fetchEnd = _isFocused ? Raylib.GetTime() + FetchSeconds : double.PositiveInfinity;
    }

    private void PollKeys()
    {
        // A key may have come up again since the last poll.
        _pressed.Clear();
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            _pressed.Add((KeyboardKey)key);
        foreach (var (theirs, ours) in Keys)
        {
            var isDown = Raylib.IsKeyDown(theirs);
            // With Alt they are meant for the system, as Alt+Enter is for a full screen.
            if ((_pressed.Contains(theirs) || isDown) && _held.Add(theirs) && !IsWithAlt)
                _waiting.Enqueue(new(InputKind.KeyDown, Key: ours));
            if (!isDown && _held.Remove(theirs))
                _waiting.Enqueue(new(InputKind.KeyUp, Key: ours));
        }
    }

    private void Follow(MouseState mouse)
    {
        var position = ToReference(mouse.Position);
        if (position != _position)
        {
            _position = position;
            _waiting.Enqueue(new(InputKind.PointerMove, position, LeftButton));
        }

        if (mouse.IsBackDown != _isBackDown)
        {
            _isBackDown = mouse.IsBackDown;
            _waiting.Enqueue(new(_isBackDown ? InputKind.KeyDown : InputKind.KeyUp, Key: Key.Back));
        }

        if (mouse.IsLeftDown && !_isHeld)
            BeginPress();
        _isHeld = mouse.IsLeftDown;
        // A press in the bars hits nothing either.
        if (mouse.IsLeftDown == _isDown || !_isDown && (_isIgnored || !Camera.View.Contains(position)))
            return;
        _isDown = !_isDown;
        _waiting.Enqueue(new(_isDown ? InputKind.PointerDown : InputKind.PointerUp, position, LeftButton));
    }

    /// <summary>A press that only brings the window to the front is ignored until the button comes up.</summary>
    private void BeginPress()
    {
        var now = Raylib.GetTime();
        if (now < _fetchEnd)
            _ignoredEnd = now + DoubleClickSeconds;
        _fetchEnd = 0;
        _isIgnored = now < _ignoredEnd;
    }

    /// <summary>The system counts from the upper left corner of the whole window.</summary>
    private static Vector2 ToReference(Vector2 position)
    {
        // macOS counts in points, all others in pixels.
        var (width, height) = OperatingSystem.IsMacOS()
            ? (Raylib.GetScreenWidth(), Raylib.GetScreenHeight())
            : (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var view = new Output(0, width, height).View;
        return new Vector2(position.X - view.X, height - position.Y - view.Y) * (Camera.ViewSize.Y / view.Height);
    }

    [DllImport("user32.dll")]
    private static extern short GetKeyState(int key);
}
