using System.Collections.Generic;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Desktop.Window;

/// <summary>The mouse at one moment. Its position counts from the upper left corner of the window.</summary>
internal readonly record struct MouseState(Vector2 Position, bool IsLeftDown, bool IsBackDown);

/// <summary>
/// Hears every step of the mouse as it comes from the X server. The window library keeps only the last one, and so
/// forgets a click that begins and ends while a frame is drawn. Also hears of each key whether Alt was held.
/// </summary>
internal static unsafe class MouseWire
{
    private const int KeyPress = 2, ButtonPress = 4, ButtonRelease = 5, MotionNotify = 6;
    private const uint LeftButton = 1, BackButton = 8, AltIsHeld = 1 << 3, LeftIsHeld = 1 << 8;

    // The decoders that ours stands in front of, by the type of their event.
    private static readonly nint[] Decoders = new nint[MotionNotify + 1];
    private static readonly Queue<MouseState> Steps = [];
    private static MouseState _state;

    /// <summary>Whether the last key went down while Alt was held.</summary>
    public static bool IsKeyWithAlt { get; private set; }

    /// <summary>Begins to listen to the window that has just opened.</summary>
    /// <returns>False where no X server shows it.</returns>
    public static bool TryTap()
    {
        var display = XServer.Connection;
        if (display == 0)
            return false;

        foreach (var type in (int[])[KeyPress, ButtonPress, ButtonRelease, MotionNotify])
            Decoders[type] = SetDecoder(display, type, &Decode);
        return true;
    }

    public static bool TryTake(out MouseState step) => Steps.TryDequeue(out step);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Decode(nint display, MouseEvent* decoded, byte* wire)
    {
        // The highest bit marks an event that another program has sent.
        var type = wire[0] & 0x7F;
        var isKept = ((delegate* unmanaged[Cdecl]<nint, MouseEvent*, byte*, int>)Decoders[type])(display, decoded, wire);
        if (type == KeyPress)
        {
            IsKeyWithAlt = (decoded->State & AltIsHeld) != 0;
            return isKept;
        }

        _state = _state with { Position = new(decoded->X, decoded->Y) };
        // Each event tells what was held before it: the button may have come up while the window was hidden.
        if (_state.IsLeftDown && (decoded->State & LeftIsHeld) == 0)
            Steps.Enqueue(_state = _state with { IsLeftDown = false });
        if (type != MotionNotify && decoded->Button == LeftButton)
            _state = _state with { IsLeftDown = type == ButtonPress };
        else if (type != MotionNotify && decoded->Button == BackButton)
            _state = _state with { IsBackDown = type == ButtonPress };
        Steps.Enqueue(_state);
        return isKept;
    }

    [DllImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static extern nint SetDecoder(nint display, int type, delegate* unmanaged[Cdecl]<nint, MouseEvent*, byte*, int> decoder);

    /// <summary>An XButtonEvent; an XKeyEvent and an XMotionEvent are the same up to its button.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct MouseEvent
    {
        public readonly int Type;
        public readonly nuint Serial;
        public readonly int IsSent;
        public readonly nuint Display, Window, Root, Subwindow, Time;
        public readonly int X, Y, RootX, RootY;
        public readonly uint State, Button;
    }
}
