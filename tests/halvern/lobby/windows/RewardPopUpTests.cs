/*
 * Runs the unlock and special reward cards on their own, without a lobby or a server. Show starts
 * a card and returns a promise, ticks carry the animation to its end, and a tap closes the card
 * and fulfils the promise.
 */
using System;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class RewardPopUpTests : InterfaceTest
{
    public RewardPopUpTests() => StringTable.Instance.Load("");

    [Theory]
    [InlineData("Std_Turret_PlasmaCannon", "Plasma Cannon")]
    [InlineData("Nau_Turret_PlasmaCannon", "Plasma Cannon")]
    [InlineData("Battleship_Dreadnought", "Dreadnought")]
    public void An_unlock_shows_its_item_whichever_ship_it_is_for(string flag, string name)
    {
        var window = Unlock();
        var shown = window.Show(flag);
        // A second Show while the first card is open is fulfilled at once; the first promise waits
        // for the tap.
        Assert.True(window.Show(flag).HasValue);
        Tick(240);
        Assert.Equal((name, 1, 1), (window._name.Value, window._portrait.Alpha, window._nameGroup.Alpha));
        Assert.NotNull(window._portrait.Texture);

        Tap(960, 540);
        Tick(60);
        Assert.True(shown.HasValue);
        Assert.Null(window._portrait.Texture);
    }

    [Fact]
    public void A_missing_portrait_is_logged_and_the_show_goes_on()
    {
        var window = Unlock();
        var shown = window.Show("Std_Turret_Trebuchet");
        Tick(240);
        // The ship prefix Std_ is dropped from the portrait's path, which lets several ships share
        // one picture.
        Assert.Contains(Entries, entry => entry.Kind == LogKind.Error && entry.Text.Contains("UnlockPortraits/Turret_Trebuchet"));
        Tap(960, 540);
        Tick(60);
        Assert.True(shown.HasValue);
        Assert.Throws<ArgumentException>("unlockFlag", () => window.Show(""));
    }

    [Fact]
    public void A_special_reward_tells_the_time_and_what_it_pays()
    {
        var window = RewardCards.Special().Require<SpecialRewardWindow>();
        Add(window.SceneObject);
        // 3660.9996 seconds count as 3661, which is 1 hour, 1 minute and 1 second; cutting off the
        // fraction would show 01:01:00.
        var shown = window.Show(3660.9996f, 1500);
        Assert.Equal(("01:01:01", "+" + 1500.ToString("#,0")), (window._time.Value, window._reward.Value));
        var width = window._topLine.SceneObject.Rectangle.Width;
        Tick(240);
        Assert.Equal((1, 1, width), (window._complete.Alpha, window._reward.Alpha, window._topLine.SceneObject.Rectangle.Width));
        Tap(960, 540);
        Tick(60);
        Assert.True(shown.HasValue);
    }

    private UnlockWindow Unlock()
    {
        var window = RewardCards.Unlock().Require<UnlockWindow>();
        Add(window.SceneObject);
        return window;
    }
}
