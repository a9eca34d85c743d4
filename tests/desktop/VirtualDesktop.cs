using System;
using System.Diagnostics;
using System.IO;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using Engine;
using Xunit;

namespace Tests;

/// <summary>
/// A screen of its own with a window manager, another program's letter in the corner, and the game. Whoever uses it waits for
/// what shows there or in a file, never for a fixed time: a busy machine only takes longer.
/// </summary>
internal sealed class VirtualDesktop : IDisposable
{
    /// <summary>No other thing has this colour.</summary>
    public static readonly Color32 Letter = new(255, 0, 255, 255);

    private const int Width = 1600, Height = 900;

    /// <summary>For everything, from the build on. An idle machine needs one minute.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(10);

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly string _home;
    private readonly Process _screen;
    private readonly Process _manager;
    private readonly string _name = "";
    private Process? _game;

    public VirtualDesktop(string home)
    {
        _home = home;
        _screen = Start(isHeard: true, "Xvfb", "-displayfd", "1", "-screen", "0", $"{Width}x{Height}x24", "-fbdir", home);
        _name = ":" + _screen.StandardOutput.ReadLine();
        _manager = Start(isHeard: false, "bash", "-c", "exec openbox --startup 'xmessage -bg magenta -geometry +0+0 Good night.' &> /dev/null");
    }

    /// <summary>What the player reads in the terminal.</summary>
    public string Output => File.Exists(OutputFile) ? File.ReadAllText(OutputFile) : "";

    /// <summary>Whether it is so for the window manager: a window that only has the screen's size may lie below a panel.</summary>
    public bool IsFullScreen => Hear("xprop", "-name", "Nimbrel", "_NET_WM_STATE").Contains("_NET_WM_STATE_FULLSCREEN");

    private string OutputFile => Path.Combine(_home, "output");

    /// <summary>Starts the game as a player does, which builds it first where it has changed, and waits for its window.</summary>
    public void Play() => Open("exec ./play --artifacts-path \"$0\"");

    /// <summary>Starts what has been built from a folder that is made for others, and waits for its window.</summary>
    public void PlayPublished() =>
        Open("dotnet publish src/desktop -c Release --no-build --artifacts-path \"$0\" -o ~/game && exec ~/game/Nimbrel");

    /// <param name="what">Named when it doesn't come.</param>
    /// <param name="hasCome">Whether it is there.</param>
    /// <param name="meanwhile">Done again and again until then.</param>
    public void Await(string what, Func<bool> hasCome, Action? meanwhile = null)
    {
        while (!hasCome())
        {
            if (_game is { HasExited: true })
                Assert.Fail($"The game ended with {_game.ExitCode} before there was {what}. It said:\n{Output}");
            if (_clock.Elapsed > Limit)
                Assert.Fail($"After {Limit.TotalMinutes} minutes there still isn't {what}. The game has said:\n{Output}");
            meanwhile?.Invoke();
            Thread.Sleep(200);
        }
    }

    /// <summary>Presses a key or several at once. Whoever has the keyboard gets it.</summary>
    public void Press(string keys) => Start(isHeard: false, "xdotool", "key", keys).WaitForExit();

    /// <summary>Clicks into the game, at a place in reference pixels from its upper left corner.</summary>
    public void Click(Vector2 place)
    {
        place *= (IsFullScreen ? Height : 720) / Camera.ViewSize.Y;
        Do($"mousemove --window %1 {place.X:0} {place.Y:0} click 1");
    }

    /// <summary>Whether there is a pixel of this very colour.</summary>
    public bool Shows(Color32 color, bool onTheLeft = false)
    {
        // The server keeps the picture at the end of this file.
        var file = File.ReadAllBytes(Path.Combine(_home, "Xvfb_screen0"));
        var pixels = MemoryMarshal.Cast<byte, uint>(file.AsSpan(^(Width * Height * 4)..));
        for (var i = 0; i < pixels.Length; i++)
        {
            if ((pixels[i] & 0xFFFFFF) == (color.R << 16 | color.G << 8 | color.B) && !(onTheLeft && i % Width >= Width / 2))
                return true;
        }
        return false;
    }

    /// <summary>Closes the game's window with the desktop's own key.</summary>
    /// <returns>The exit code.</returns>
    public int Close()
    {
        Press("alt+F4");
        var game = _game!;
        Assert.True(game.WaitForExit(Limit), "The game goes on without its window.");
        _game = null;
        return game.ExitCode;
    }

    public void Dispose()
    {
        _game?.Kill(entireProcessTree: true);
        // Killed, the screen would leave its lock behind. The others end with it.
        Signal(_screen.Id, 15);
        _screen.WaitForExit();
        _manager.WaitForExit();
    }

    /// <param name="command">Finds the folder of all that is built in $0.</param>
    /// <param name="here">This file, in the project's folder.</param>
    private void Open(string command, [CallerFilePath] string here = "")
    {
        // A window that opens before the manager is ready may never show.
        Await("a letter", () => Shows(Letter));
        var artifacts = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.."));
        var project = Path.GetFullPath(Path.Combine(here, "../../.."));
        _game = Start(isHeard: false, "bash", "-c", $"exec &> \"$2\"; cd \"$1\"; {command}", artifacts, project, OutputFile);
        Await("a window", () => Do("getwindowname") != "");
    }

    /// <summary>Has a hand do something with the game's window.</summary>
    /// <returns>What it reads there; nothing as long as there is no window.</returns>
    private string Do(string steps) => Hear(["xdotool", .. $"search --onlyvisible --name ^Nimbrel$ {steps}".Split(' ')]);

    private string Hear(params string[] command)
    {
        using var speaker = Start(isHeard: true, command);
        return speaker.StandardOutput.ReadToEnd();
    }

    private Process Start(bool isHeard, params string[] command) => Process.Start(new ProcessStartInfo(command[0], command[1..])
    {
        RedirectStandardOutput = isHeard,
        Environment =
        {
            ["DISPLAY"] = _name,
            ["HOME"] = _home,
            ["XDG_DATA_HOME"] = null,
            // The game plays to the card of this home, not to whoever runs the tests.
            ["PULSE_SERVER"] = _home,
            // The build finds its packages where they are.
            ["DOTNET_CLI_HOME"] = Environment.GetEnvironmentVariable("HOME"),
        },
    })!;

    [DllImport("libc", EntryPoint = "kill")]
    private static extern int Signal(int process, int signal);
}
