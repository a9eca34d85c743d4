/*
 * Checks modal windows, the shared notice and the shared choice: who may open, what closes them
 * and when their promises settle. Tests show a window, call Settle to let it open, close it by
 * tap, click or back key, and call Settle again before they look at the promise. Input during the
 * opening isn't taken, so the first Settle matters wherever a window is to be closed.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Templates;
using Tarn;
using Xunit;

namespace Tests;

public sealed class WindowTests : InterfaceTest
{
    public WindowTests()
    {
        NoticeWindow.Init();
        SelectWindow.Init();
    }

    /// <summary>
    /// An empty scene under a name of its own, so that a test can change scenes with a window open.
    /// </summary>
    [Scene("WindowTests")]
    private static IReadOnlyList<SceneObject> Scene() => [];

    private static NoticeWindow Notice => NoticeWindow.Instance;

    private static SelectWindow Choice => SelectWindow.Instance;

    /// <summary>Long enough for any opening or closing.</summary>
    private static void Settle() => Tick(30);

    private ModalWindow Modal()
    {
        var button = Buttons.Primary("OK", Place.BottomRight(32, 32, 256, 56));
        // The button is passed twice: the frame shows it, and the dialog gets it as the one that
        // closes it.
        return Add(Dialogs.Modal(Frames.Window(Place.Center(592, 250), button), button)).Require<ModalWindow>();
    }

    [Fact]
    public void A_notice_stays_until_its_button_is_clicked_even_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        var promise = Notice.Show("Saved");
        // An open notice refuses a second Show with an error and keeps its message.
        Assert.True(Notice.Show("Again").HasError);
        Assert.Equal("Saved", Notice._message.Value);

        // Half way the blocker takes the click.
        Tick(5);
        Tap(1080, 469);
        Settle();
        Assert.Equal(PromiseState.Pending, promise.State);

        Tap(1080, 469);
        Settle();
        Assert.True(promise.HasValue);
        Assert.False(Notice._modalWindow.SceneObject.Active);
        Assert.False(Notice.Show("Next").HasError);
    }

    [Fact]
    public void A_notice_that_comes_too_early_waits_for_the_one_before()
    {
        Notice.Show("First");
        var second = Notice.ShowNext("Second");
        Settle();
        Assert.Equal("First", Notice._message.Value);

        PressBack();
        Settle();
        Assert.Equal("Second", Notice._message.Value);
        Assert.Equal(PromiseState.Pending, second.State);
        // The second notice needs its own time to open, or the back key would go unheard.
        Settle();
        PressBack();
        Settle();
        Assert.True(second.HasValue);
    }

    [Fact]
    public void A_window_whose_scene_has_changed_can_still_be_closed()
    {
        var promise = Notice.Show("No answer");
        Settle();
        // The window must outlive the scene in which it was shown, since its promise is still to
        // be kept.
        Scenes.Load("WindowTests");
        Settle();

        Notice._modalWindow._button.Click();
        Settle();
        Assert.True(promise.HasValue);
    }

    [Fact]
    public void Windows_may_close_out_of_turn()
    {
        var (lower, upper) = (Modal(), Modal());
        var (first, second) = (lower.Show(), upper.Show());
        Settle();

        // The lower window goes first. The back key must then find the upper one, not the entry of
        // a window that has gone.
        lower._button.Click();
        Settle();
        Assert.True(first.HasValue);
        Assert.Equal(PromiseState.Pending, second.State);

        PressBack();
        Settle();
        Assert.True(second.HasValue);
    }

    [Fact]
    public void The_back_key_closes_only_a_window_that_is_open()
    {
        var window = Modal();
        var promise = window.Show();
        // Pressed while the window is still opening, so it has no effect and the window ends up
        // active.
        PressBack();
        Settle();
        Assert.Equal(ShowState.Active, window._state);

        // An inactive window must not take the back key: its promise is still pending when it
        // returns.
        window.SceneObject.Active = false;
        PressBack();
        window.SceneObject.Active = true;
        Assert.Equal(PromiseState.Pending, promise.State);
        Assert.Equal(PromiseState.Pending, window.Show().State);
    }

    /// <summary>
    /// Both clicks fall into the same frame and only the first counts. A negative index stands for
    /// the back key, which chooses nothing but still fulfils the promise.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "left")]
    [InlineData(1, 0, "right")]
    [InlineData(-1, -1, "")]
    public void The_first_choice_counts_and_runs_after_the_window_has_closed(int first, int second, string expected)
    {
        var chosen = "";
        var promise = Choice.Show("", "Which?", ("Left", () => chosen += "left"), ("Right", () => chosen += "right"));
        Settle();
        if (first < 0)
            PressBack();
        foreach (var index in new[] { first, second }.Where(index => index >= 0))
            Choice._modalWindow._additionalButtons[index].Click();
        // The action hasn't run yet, as it waits until the window has closed.
        Assert.Equal("", chosen);

        Settle();
        Assert.Equal(expected, chosen);
        Assert.True(promise.HasValue);
    }

    [Fact]
    public void An_error_of_the_chosen_action_reaches_the_caller()
    {
        var promise = Choice.Show("", "Which?", ("Left", () => throw new InvalidOperationException("broken")), ("Right", null));
        Settle();
        Choice._modalWindow._additionalButtons[0].Click();
        Settle();
        Assert.Equal("broken", promise.Error?.Message);
        // The failure must not leave the window marked as playing.
        Assert.False(Choice._isPlaying);
    }
}
