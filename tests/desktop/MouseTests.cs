using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using Desktop.Window;
using Engine;
using Tests.Pictures;
using Xunit;

namespace Tests;

/// <summary>A real mouse in the real window, which is a third of the view in size. All it does falls into one long frame.</summary>
[Trait("Needs", "Window")]
public sealed class MouseTests
{
    [Fact]
    public void Every_click_and_drag_arrives_in_order_at_its_own_place_and_is_held_for_a_frame() => Studio.Show(static window =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs an X server");
        Settle(window);
        Do($"{To(10, 20)} click 1 {To(600, 300)} click 1 click 8 click 8 {To(100, 100)} mousedown 1 {To(200, 50)} {To(700, 60)} mouseup 1");

        Assert.Equal(
            [
                "PointerMove 30 1020, PointerDown 30 1020",
                "PointerUp 30 1020",
                "PointerMove 1800 180, PointerDown 1800 180",
                "PointerUp 1800 180",
                "KeyDown Back",
                "KeyUp Back, KeyDown Back",
                "KeyUp Back, PointerMove 300 780, PointerDown 300 780",
                "PointerMove 600 930, PointerMove 2100 900, PointerUp 2100 900",
            ],
            FramesOf(window, count: 8));
    });

    [Fact]
    public void A_button_let_go_while_the_window_is_hidden_does_not_stay_held() => Studio.Show(static window =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs an X server");
        Settle(window);
        // Each test expects the pointer to move first, so none begins where another may have left it.
        Do($"{To(20, 20)} mousedown 1");
        Assert.Equal(["PointerMove 60 1020, PointerDown 60 1020"], FramesOf(window, count: 1));
        Do("windowunmap --sync %1 mouseup 1 windowmap --sync %1 windowfocus --sync %1");
        Settle(window);
        Do("click 1");
        Assert.Equal(["PointerUp 60 1020", "PointerDown 60 1020", "PointerUp 60 1020"], FramesOf(window, count: 3));
    });

    [Theory]
    [InlineData(30, "windowfocus --sync %1 click 1 click 1")]
    // Some desktops hand over the click ahead of the focus.
    [InlineData(40, "click 1 click 1")]
    public void A_double_click_that_fetches_the_window_presses_nothing(int x, string fetch) => Studio.Show(window =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs an X server");
        // A window that was hidden comes back without the focus.
        Do("windowunmap --sync %1 windowmap --sync %1");
        Settle(window);
        Do($"{To(x, 20)} {fetch}");
        Assert.Equal([$"PointerMove {3 * x} 1020"], FramesOf(window, count: 1));
        Settle(window);
        Do("click 1");
        Assert.Equal([$"PointerDown {3 * x} 1020", $"PointerUp {3 * x} 1020"], FramesOf(window, count: 2));
    });

    [Fact]
    public void A_key_presses_nothing_while_Alt_is_held() => Studio.Show(static window =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs an X server");
        Do("windowfocus --sync %1 key alt+Return");
        Assert.Equal(["KeyUp Enter"], FramesOf(window, count: 1));
        Do("key Return");
        Assert.Equal(["KeyDown Enter", "KeyUp Enter"], FramesOf(window, count: 2));
    });

    private static string To(int x, int y) => $"mousemove --window %1 {x} {y}";

    /// <summary>Waits until a click no longer counts as one that fetches the window.</summary>
    private static void Settle(GameWindow window)
    {
        var seconds = 0.0;
        while (seconds < 0.6)
            seconds += window.FinishFrame(new());
    }

    private static void Do(string steps)
    {
        // The last step asks the server something, so that all before it have been dealt with.
        var start = new ProcessStartInfo("xdotool", $"search --sync --onlyvisible --name ^Nimbrel$ {steps} getmouselocation") { RedirectStandardOutput = true };
        using var hand = Process.Start(start)!;
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
    }

    private static List<string> FramesOf(GameWindow window, int count)
    {
        var (frames, input) = (new List<string>(), new InputFrame());
        for (var i = 0; i < 600 && frames.Count < count; i++)
        {
            window.FinishFrame(input);
            if (input.Events.Count > 0)
                frames.Add(string.Join(", ", input.Events.Select(Describe)));
        }
        return frames;
    }

    private static string Describe(InputEvent happened) => happened.Kind is InputKind.KeyDown or InputKind.KeyUp
        ? $"{happened.Kind} {happened.Key}"
        : $"{happened.Kind} {happened.Position.X} {happened.Position.Y}";
}
