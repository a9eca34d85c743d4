using System;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop.Window;

/// <summary>What the taskbar leaves of a Windows screen.</summary>
internal static class WorkArea
{
    private const uint Nearest = 2, KeepOrder = 4, KeepFocus = 16;

    /// <summary>
    /// Makes the window as large as it can be there, if a part of it lies outside. The library forgets its frame: on a small
    /// or dense screen the title would be above the edge, out of reach.
    /// </summary>
    public static unsafe void FitWindow()
    {
        var window = (nint)Raylib.GetWindowHandle();
        var monitor = new Monitor { Bytes = sizeof(Monitor) };
        if (GetWindowRect(window, out var outer) == 0 || GetMonitorInfo(MonitorFromWindow(window, Nearest), ref monitor) == 0)
            return;
        var area = monitor.WorkArea;
        if (outer.Left >= area.Left && outer.Top >= area.Top && outer.Right <= area.Right && outer.Bottom <= area.Bottom)
            return;

        var (frameWidth, frameHeight) = (outer.Width - Raylib.GetRenderWidth(), outer.Height - Raylib.GetRenderHeight());
        var pictureHeight = Math.Min(area.Height - frameHeight, (area.Width - frameWidth) * 9 / 16);
        var (width, height) = (pictureHeight * 16 / 9 + frameWidth, pictureHeight + frameHeight);
        _ = SetWindowPos(window, 0, area.Left + (area.Width - width) / 2, area.Top + (area.Height - height) / 2, width, height, KeepOrder | KeepFocus);
    }

    [DllImport("user32.dll")]
    private static extern int GetWindowRect(nint window, out Box box);

    [DllImport("user32.dll")]
    private static extern nint MonitorFromWindow(nint window, uint otherwise);

    [DllImport("user32.dll", EntryPoint = "GetMonitorInfoW")]
    private static extern int GetMonitorInfo(nint monitor, ref Monitor info);

    [DllImport("user32.dll")]
    private static extern int SetWindowPos(nint window, nint above, int left, int top, int width, int height, uint flags);

    private readonly record struct Box(int Left, int Top, int Right, int Bottom)
    {
        public int Width => Right - Left;

        public int Height => Bottom - Top;
    }

    private struct Monitor
    {
        public int Bytes;
        public Box Screen, WorkArea;
        public uint Flags;
    }
}
