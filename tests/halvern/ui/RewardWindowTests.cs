/*
 * Checks the life of a reward card: it opens, runs its content, waits for a touch or the back key,
 * closes and settles its promise. AddWindow stops the game clock, so what moves does so on
 * unscaled time. The content routines Write and Break leave their traces in _log or in the
 * promise's error.
 */
using System;
using System.Collections;
using Engine;
using Halvern;
using Halvern.Templates;
using Tarn;
using Xunit;

namespace Tests;

public sealed class RewardWindowTests : InterfaceTest
{
    private string _log = "";

    private RewardWindow AddWindow(bool ignoresPause = true)
    {
        Clock.Scale = 0;
        return Add(Rewards.Card(Frames.Light.Holo, ignoresPause)).Require<RewardWindow>();
    }

    /// <summary>
    /// The full stop comes 0.1 s after the text, so "full." proves that the content ran to its end
    /// and not only began.
    /// </summary>
    private IEnumerator Write(string text)
    {
        _log += text;
        yield return new WaitForUnscaledSeconds(0.1f);
        _log += ".";
    }

    /// <summary>
    /// Throws only after a frame has passed, so the error comes from the running routine and not
    /// from the call. When nested, it has to climb through an outer routine too.
    /// </summary>
    private IEnumerator Break(bool isNested)
    {
        yield return null;
        if (isNested)
            yield return Break(isNested: false);
        throw new InvalidOperationException("no portrait");
    }

    [Fact]
    public void A_card_opens_is_filled_and_closes_on_a_touch_while_the_game_is_paused()
    {
        var window = AddWindow();
        var size = window._window.SceneObject.Rectangle.Size;
        var promise = window.Show(() => Write("full"), () => Write("short"));
        Assert.Equal(size / 2, window._window.SceneObject.Rectangle.Size);
        // A second Show on an open card is done at once and its content never runs, since "other"
        // is missing from the log.
        Assert.True(window.Show(() => Write("other")).HasValue);

        // This touch comes during the opening and must not count: 120 ticks later the promise is
        // still pending.
        Tap(100, 100);
        Tick(120);
        Assert.Equal("full.", _log);
        Assert.Equal(size, window._window.SceneObject.Rectangle.Size);
        Assert.Equal(PromiseState.Pending, promise.State);

        Tap(960, 540);
        Tick(30);
        Assert.True(promise.HasValue);
        Assert.Equal(0, window._canvasGroup.Alpha);
    }

    [Fact]
    public void The_back_key_touches_an_open_card_and_nothing_below_hears_of_it()
    {
        // Pushed before the card is shown, so it lies below it. It hears only the third press,
        // after the card has closed.
        BackButtonHandler.Instance.Push(() => _log += "below");
        var promise = AddWindow().Show(() => Write("full"));
        PressBack();
        Tick(120);
        PressBack();
        Assert.Equal("full.", _log);
        Tick(30);
        Assert.True(promise.HasValue);
        PressBack();
        Assert.Equal("full.below", _log);
    }

    [Fact]
    public void A_card_on_game_time_stands_still_during_a_pause()
    {
        var window = AddWindow(ignoresPause: false);
        window.Show(() => Write("full"));
        Tick(120);
        Assert.Equal("", _log);
    }

    [Theory]
    [InlineData(true, "short.")]
    [InlineData(false, "full.")]
    public void Who_has_shortened_the_show_sees_the_content_at_once(bool hasShortForm, string expected)
    {
        DebugOptions.Current.SkipLevelUpPopUp = true;
        var window = AddWindow();
        window.Show(() => Write("full"), hasShortForm ? () => Write("short") : null);
        // Ten ticks are a sixth of a second, just enough for the 0.1 s of Write, so no opening may
        // come before the content.
        Tick(10);
        Assert.Equal(expected, _log);
        Assert.Equal(ShowState.Active, window._state);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_error_in_the_content_gives_the_touches_back(bool isNested)
    {
        var window = AddWindow();
        var promise = window.Show(() => Break(isNested));
        Tick(120);
        Assert.Equal("no portrait", promise.Error?.Message);
        Assert.False(window._blocker.Active);
    }
}
