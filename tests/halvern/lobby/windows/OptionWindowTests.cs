/*
 * Opens the lobby's option window and checks when a choice takes effect: the sound switches store
 * at once, while a language waits until the window is left. The remaining tests sign the
 * game-services profile in and out and settle whether an account's own captain replaces the one on
 * this device. The tests start with OpenOptions and reach the controls through Window.
 */
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

public sealed class OptionWindowTests(ServerFixture fixture) : LobbyTest(fixture)
{
    /// <summary>
    /// Looked up through Lobby at each use, because a change of language replaces the lobby and
    /// with it the window; a stored reference would point at the old one.
    /// </summary>
    private static OptionWindow Window => Lobby._optionWindow;

    [Fact]
    public void Opening_stores_nothing_and_the_switches_store_at_once()
    {
        // One option is stored as off and the other has no entry. The window must show the missing
        // one as on without writing it.
        Options.Instance.MusicEnabled = false;
        Settings.Remove("Options.SfxEnabled");
        OpenOptions();
        Assert.False(Settings.Has("Options.SfxEnabled"));
        Assert.Equal((false, true), (Window._bgmToggle.IsOn, Window._fxToggle.IsOn));
        Assert.Equal((true, false), (Window._bgmToggle.ShownWhenOff!.Active, Window._bgmToggle.ShownWhenOn!.Active));

        Click(Window._bgmToggle);
        Click(Window._fxToggle);
        Assert.Equal((true, false), (Options.Instance.MusicEnabled, Options.Instance.SfxEnabled));

        Do(new(InputKind.KeyDown, Key: Key.Enter));
        Settle();
        Assert.False(Window.SceneObject.Active);
    }

    [Fact]
    public void A_new_language_is_spoken_when_the_window_closes()
    {
        OpenOptions();
        var lobby = Lobby;
        Click(Window._languageLeftButton);
        Assert.Equal("Português", Window._languageText.Value);
        // Two steps to the right from Português pass English and reach Korean; the stored option
        // stays English until the window closes.
        Click(Window._languageRightButton);
        Click(Window._languageRightButton);
        Assert.Equal("한국어", Window._languageText.Value);
        Assert.Equal(Language.English, Options.Instance.Language);

        PressBack();
        Settle(3);
        Assert.NotSame(lobby, Lobby);
        Assert.Equal(Language.Korean, Options.Instance.Language);
        Assert.Equal("설정", Window._title.Value);
        Assert.Equal("스탠더드", Lobby._prevMainMenu._battleshipName.Value);
    }

    /// <summary>
    /// Leaves through the tutorial button without closing the window first, so that way out has to
    /// store the language too.
    /// </summary>
    [Fact]
    public void The_tutorial_speaks_a_language_that_was_just_chosen()
    {
        OpenOptions();
        Click(Window._languageRightButton);
        Click(Window._tutorialButton);
        Settle(3);
        Assert.Equal(("Tutorial", Language.Korean, "설정"), (Scenes.Current.Name, Options.Instance.Language, StringTable.GetText("OptionWindow")));
    }

    [Fact]
    public void Coming_back_to_the_same_language_changes_nothing()
    {
        OpenOptions();
        var lobby = Lobby;
        Click(Window._languageRightButton);
        Click(Window._languageLeftButton);
        PressBack();
        Settle(3);
        Assert.Same(lobby, Lobby);
    }

    [Fact]
    public void The_profile_can_be_signed_out_and_in_again()
    {
        OpenOptions();
        Click(Window._gameServicesButton);
        Assert.False(SocialHelper.Instance.Authenticated);
        Assert.False(Lobby._achievementsButton.SceneObject.Active);
        Assert.Equal((true, false), (Window._gameServicesOff.SceneObject.Active, Window._gameServicesOn.SceneObject.Active));

        // The id is removed so that the last check proves that signing in stores it again.
        Settings.Remove("MarketID");
        Click(Window._gameServicesButton);
        Settle();
        Assert.True(Window._gameServicesOn.SceneObject.Active);
        Assert.Equal(SocialHelper.Instance.UserId, Settings.Get("MarketID", ""));
    }

    [Fact]
    public void Another_account_than_the_profiles_own_is_signed_out_at_once()
    {
        OpenOptions();
        // A stored id that differs from the profile's own makes Reset sign out, yet
        // IsConnectMarket stays true.
        Settings.Set("MarketID", "somebody else");
        Window.Reset(authenticated: true);
        Assert.False(SocialHelper.Instance.Authenticated);
        Assert.True(Settings.Get("IsConnectMarket", false));
        Assert.True(Window._gameServicesOff.SceneObject.Active);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_account_with_a_captain_of_its_own_may_bring_him_or_stay_away(bool brings)
    {
        // The 700 stones are tied to the social account before the device changes. With no
        // MarketID stored, Reset then has to ask by pop-up whether to bring that captain over.
        Own(powerStones: 700);
        Server.Authentication(SocialHelper.Instance.UserId);
        ChangeDevice();
        OpenOptions();
        Click(Window._languageRightButton);
        Settings.Remove("MarketID");
        Window.Reset(authenticated: true);
        Settle();
        var popUp = Window._popUPWindow;
        Assert.True(popUp.SceneObject.ActiveInScene);

        if (brings)
        {
            DebugOptions.Current.SkipIntro = true;
            Click(popUp._okText);
            Settle(10);
        }
        else
        {
            PressBack();
            Settle();
            Assert.Equal((false, true), (popUp.SceneObject.Active, Window.SceneObject.Active));
        }
        // The fallback is the opposite of the expected value, so a missing entry fails the test
        // instead of passing by default.
        Assert.Equal((brings, brings), (SocialHelper.Instance.Authenticated, Settings.Get("IsConnectMarket", !brings)));
        Assert.Equal((brings ? 700 : 0, brings ? Language.Korean : Language.English), (Player.Cash(CashType.OutGamePowerstone), Options.Instance.Language));
    }

    private static void OpenOptions()
    {
        Open();
        Lobby.OnClickOption();
        Settle();
    }
}
