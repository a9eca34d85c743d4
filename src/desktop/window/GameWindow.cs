using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using Desktop.Drawing;
using Engine;
using Raylib_cs;

namespace Desktop.Window;

/// <summary>The game's window. Its shape is the player's choice; the picture in it stays 16:9.</summary>
internal sealed class GameWindow : IWindow, IDisposable
{
    private const uint ErrorSign = 0x10;

    private static readonly string[] SoftwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render"];

    // GLFW's numbers for a system that offers no OpenGL, an old one, or none that fits.
    private static readonly string[] PoorGraphics = ["Error: 65542", "Error: 65543", "Error: 65545"];

    private static bool _isOpening;

    private readonly InputPoll _input;
    private double _frameStart;
    private DateTime _frameDate;
    private double _due;

    public GameWindow(string title, int width, int height, bool isHidden = false)
    {
        HushLibrary();
        // A minimised window would stop the loop, and the game never hear of it.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.HighDpiWindow | (isHidden ? ConfigFlags.HiddenWindow : 0));
        _isOpening = true;
        Raylib.InitWindow(width, height, title);
        _isOpening = false;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetWindowMinSize(640, 360);
        // A desktop that tiles its windows resizes this one while it opens, which the library takes for a dense screen.
        if (!OperatingSystem.IsMacOS())
            Raylib.SetMouseScale(1, 1);
        if (OperatingSystem.IsWindows())
            WorkArea.FitWindow();
        // Escape is the game's back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        _input = new();
        _due = _frameStart = Raylib.GetTime();
        _frameDate = DateTime.UtcNow;
    }

    /// <summary>Whether the processor stands in for a graphics card; known once a window is open.</summary>
    public static bool IsDrawnBySoftware { get; private set; }

    /// <summary>What the last frame took until it was shown.</summary>
    public double BusySeconds { get; private set; }

    public int TargetFrameRate { get; set; } = 60;

    public string SystemLanguage { get; } = NeutralOf(CultureInfo.CurrentUICulture).EnglishName;

    public string PlatformName =>
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    public bool IsClosing { get; private set; }

    /// <summary>Without any pixels while the window is minimised.</summary>
    public Output Output => Raylib.IsWindowMinimized() ? default : new(0, Math.Max(1, Raylib.GetRenderWidth()), Math.Max(1, Raylib.GetRenderHeight()));

    public void OpenLink(string address)
    {
        // The address reaches the system's shell: only web pages and letters may.
        if (Uri.TryCreate(address, UriKind.Absolute, out var link) && link.Scheme is "https" or "http" or "mailto")
            Raylib.OpenURL(link.AbsoluteUri);
        else
            Log.Warning($"'{address}' is no address of a web page or a letter.");
    }

    public void Quit() => IsClosing = true;

    /// <summary>Gives the window a picture of the content, if it is there.</summary>
    public unsafe void SetIcon(string path)
    {
        if (!File.Exists(path) || TextureFile.TryRead(path) is not { } content)
            return;
        fixed (byte* pixels = content.Pixels)
            Raylib.SetWindowIcon(new() { Data = pixels, Width = content.Width, Height = content.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <summary>Shows the picture and waits for the next frame's time, listening to the player all the while.</summary>
    /// <param name="input">What the player did meanwhile.</param>
    /// <returns>Seconds since the last frame. None pass while the window is minimised: not every moment has a pause window.</returns>
    public double FinishFrame(InputFrame input)
    {
        // Where the mouse is only sampled, one poll a frame would lose short clicks, and showing the picture may take long.
        Listen();
        Raylib.SwapScreenBuffer();
        BusySeconds = Raylib.GetTime() - _frameStart;
        // Each frame has its own time, so that waiting a little too long once doesn't move all that follow.
        var length = 1.0 / Math.Clamp(TargetFrameRate, 1, 1000);
        _due = Math.Max(_due + length, _frameStart);
        do
        {
            Listen();
            // The library's own wait spins through so short a time on Windows, where it has already asked for a clock this fine.
            Thread.Sleep(1);
        }
        while (!IsClosing && Raylib.GetTime() < _due);
        _input.HandOver(input);

        var now = Raylib.GetTime();
        var seconds = now - _frameStart;
        _frameStart = now;
        input.SecondsAway = SecondsAsleep(seconds);
        if (!Raylib.IsWindowMinimized())
            return seconds;
        input.SecondsAway += seconds;
        return 0;
    }

    public void Dispose() => Raylib.CloseWindow();

    /// <summary>How long the computer has slept in this frame. Most systems stop the library's clock meanwhile, but never the date.</summary>
    private double SecondsAsleep(double frameSeconds)
    {
        var date = DateTime.UtcNow;
        var seconds = (date - _frameDate).TotalSeconds - frameSeconds;
        _frameDate = date;
        // Less than a second is the system correcting its clock. More than a day makes no difference to anything that grows.
        return seconds < 1 ? 0 : Math.Min(seconds, 24 * 60 * 60);
    }

    private void Listen()
    {
        Raylib.PollInputEvents();
        // The library forgets the close button with its next poll.
        IsClosing |= Raylib.WindowShouldClose();
        _input.Poll();
        if (_input.WasPressed(KeyboardKey.F11))
            ToggleFullScreen();
    }

    private static void ToggleFullScreen()
    {
        if (XServer.TryToggleFullScreen())
            return;
        // The library remembers the size in points and comes back to as many pixels. Only macOS itself counts in points.
        if (!OperatingSystem.IsMacOS())
            Raylib.SetWindowSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Raylib.ToggleBorderlessWindowed();
        // The library keeps it above all windows, even those that the player turns to.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    private static CultureInfo NeutralOf(CultureInfo culture) => culture.IsNeutralCulture || culture.Parent.Name.Length == 0 ? culture : NeutralOf(culture.Parent);

    /// <summary>The library tells a lot about itself; only its warnings matter, and who draws.</summary>
    private static unsafe void HushLibrary()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&Hear);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Hear(int level, sbyte* text, sbyte* arguments)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (_isOpening && (message.Contains("Failed to initialize") || PoorGraphics.Any(message.Contains)))
        {
            // The library goes on without its window and crashes; this is the last moment to speak.
            Tell($"Nimbrel can't open its window: the system has no display, or its graphics lack OpenGL 3.3. ({message})");
            Environment.Exit(1);
        }
        // Accents and brackets reach beyond the height of their font; the atlas has room for them.
        if (message.Contains("bigger than expected font size"))
            return;
        if (level >= (int)TraceLogLevel.Error)
            Log.Error(message);
        else if (level == (int)TraceLogLevel.Warning)
            Log.Warning(message);
        else if (message.Contains("Renderer:"))
            IsDrawnBySoftware = SoftwareRenderers.Any(message.Contains);
    }

    /// <summary>Tells why there is no window. On Windows the game has no console either.</summary>
    private static void Tell(string reason)
    {
        Console.Error.WriteLine(reason);
        if (OperatingSystem.IsWindows())
            _ = ShowMessage(0, reason, "Nimbrel", ErrorSign);
    }

    [DllImport("user32.dll", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int ShowMessage(nint owner, string text, string title, uint kind);
}
