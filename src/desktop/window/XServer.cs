using System;
using System.Runtime.InteropServices;

namespace Desktop.Window;

/// <summary>The X server that shows the window, where one does.</summary>
internal static class XServer
{
    private const int ClientMessage = 33, Toggle = 2, FromProgram = 1, ListOfAtoms = 4, MostAtoms = 1024;
    private const nint ToWindowManager = 1 << 19 | 1 << 20;

    /// <summary>The window's connection to it, or 0.</summary>
    public static nint Connection => OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libGL.so.1", out _) ? CurrentDisplay() : 0;

    /// <summary>
    /// Has the window manager fill the screen with the window that has the keyboard, or undo that. Nobody else can lay a
    /// window over the desktop's panels, and under them again when the player turns to another one.
    /// </summary>
    /// <returns>False where no manager could do so.</returns>
    public static bool TryToggleFullScreen()
    {
        var display = Connection;
        if (display == 0)
            return false;
        var fullScreen = Atom(display, "_NET_WM_STATE_FULLSCREEN");
        if (!ManagerKnows(display, fullScreen))
            return false;

        _ = InputFocus(display, out var window, out _);
        // An XClientMessageEvent: each of its fields takes a whole word.
        nint[] message = [ClientMessage, 0, 0, 0, window, Atom(display, "_NET_WM_STATE"), 32, Toggle, fullScreen, 0, FromProgram, 0];
        return Send(display, RootWindow(display), 0, ToWindowManager, message) != 0;
    }

    private static unsafe bool ManagerKnows(nint display, nint state)
    {
        _ = Property(display, RootWindow(display), Atom(display, "_NET_SUPPORTED"), 0, MostAtoms, 0, ListOfAtoms, out _, out _, out var count, out _, out var known);
        var knows = new ReadOnlySpan<nint>(known, (int)count).Contains(state);
        _ = Free(known);
        return knows;
    }

    [DllImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static extern nint CurrentDisplay();

    [DllImport("libX11.so.6", EntryPoint = "XInternAtom")]
    private static extern nint Atom(nint display, string name, int onlyIfExists = 0);

    [DllImport("libX11.so.6", EntryPoint = "XGetWindowProperty")]
    private static extern unsafe int Property(
        nint display, nint window, nint name, nint start, nint length, int delete, nint type,
        out nint realType, out int format, out nuint count, out nuint bytesLeft, out nint* content);

    [DllImport("libX11.so.6", EntryPoint = "XFree")]
    private static extern unsafe int Free(nint* content);

    [DllImport("libX11.so.6", EntryPoint = "XGetInputFocus")]
    private static extern int InputFocus(nint display, out nint window, out int revertTo);

    [DllImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static extern nint RootWindow(nint display);

    [DllImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static extern int Send(nint display, nint window, int propagate, nint mask, nint[] message);
}
