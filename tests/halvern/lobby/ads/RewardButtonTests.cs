/*
 * Follows the supply drop of the home menu through payment, waiting, the last drop of the day and
 * its renewal. Drop is looked up anew on each use, so it belongs to the lobby that is open at that
 * time. The server is real except where Line cuts it off or gives a prepared reply, and time
 * passes only through ticks. The last test builds the small pictures on their own, without a
 * lobby.
 */
using Engine;
using Halvern;
using Halvern.Ads;
using Xunit;

namespace Tests;

public sealed class RewardButtonTests(ServerFixture fixture) : LobbyTest(fixture)
{
    private static LobbyRewardedAdButton Drop => Lobby._prevMainMenu._adsLobbyButton;

    [Fact]
    public void A_supply_drop_is_paid_once_and_then_waited_for()
    {
        Own(powerStones: 40);
        Open();
        Assert.Equal(("+500", "Supply drop · 3 left"), (Drop._powerstoneText.Value, Drop._rewardCountText.Value));

        Click(Drop._rewardButton);
        // Four seconds cover the ad, the payment and the entrance of the window. 40 stones and the
        // 500 of the drop make 540, and the wait of about an hour has already begun to run down.
        Settle(4);
        Assert.Equal(540, Player.Cash(CashType.OutGamePowerstone));
        Assert.True(Lobby._adRewardWindow.SceneObject.ActiveInScene);
        Assert.Equal("+500", Lobby._adRewardWindow._amount.Value);
        Assert.False(Drop._rewardButton.Active);
        Assert.InRange(Player.LobbyADRemaindCoolTime, 3500, 3600);

        // The back key is the touch that closes it, and nothing below hears of it.
        PressBack();
        Settle();
        Assert.False(Lobby._adRewardWindow.SceneObject.Active);
        Assert.False(Lobby._quitConfirmWindow.SceneObject.Active);
    }

    [Fact]
    public void A_drop_whose_payment_fails_is_counted_all_the_same()
    {
        Open();
        Settle();
        Line.Calls.Clear();
        // Limits the calls that still get through, so the payment fails on the way. No stones
        // arrive, yet the count drops from 3 to 2.
        Line.Left = 2;
        Drop.ShowRewardAds();
        Assert.EndsWith("lobby-ads", Line.Calls[^1]);
        Assert.Equal(0, Player.Cash(CashType.OutGamePowerstone));
        Assert.Equal(2, Player.LobbyAdRemaindCount);
    }

    [Fact]
    public void The_countdown_hands_over_to_the_button_as_soon_as_the_reward_is_ready()
    {
        Open();
        var service = RewardedAdService.Instance;
        // Takes the readiness of ads into the test's hands, so that the end of the wait and the
        // arrival of an ad can be told apart.
        service._isReady = _ => false;
        Player.LobbyADRemaindCoolTime = 1.5f;
        Drop.ShowButton();
        // One frame leaves about 1.48 seconds, which are shown as 00:01.
        Tick();
        var countdown = Drop._rewardCoolObject.Require<RewardCoolTime>();
        Assert.True(countdown._waiting.Active);
        Assert.Equal("Next drop in 00:01", countdown._coolTimeText.Value);

        // The wait is over but no ad is ready, so neither the countdown nor the button may show.
        // The button appears one frame after the service reports an ad.
        Settle(2);
        Assert.False(countdown._waiting.Active || Drop._rewardButton.Active);
        service._isReady = _ => true;
        Tick();
        Assert.True(Drop._rewardButton.Active);
    }

    [Fact]
    public void The_wait_goes_on_in_other_menus()
    {
        Open();
        Player.LobbyADRemaindCoolTime = 100;
        Click(Lobby._missionMenuButton!);
        // Ten seconds here and one at home are taken from 100, which leaves about 89, shown as
        // 01:29.
        Settle(10);
        PressBack();
        Settle();
        Assert.Equal("Next drop in 01:29", Drop._rewardCoolObject.Require<RewardCoolTime>()._coolTimeText.Value);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0)]
    [InlineData(false, 60)]
    public void Nothing_is_offered_when_nothing_is_left_until_the_next_day(bool comesHome, int minimisedSeconds)
    {
        Open();
        // Uses up the drops on the server directly, without the button, which is why ShowButton
        // has to be called afterwards.
        while (Player.LobbyAdRemaindCount > 0)
            Server.WatchLobbyAd();
        Drop.ShowButton();
        if (comesHome)
        {
            Click(Lobby._missionMenuButton);
            Settle();
            PressBack();
            Settle();
        }
        // At home the drop stays visible without its button. After a visit to another menu it is
        // hidden as a whole.
        Assert.Equal((!comesHome, false), (Drop.SceneObject.Active, Drop._rewardButton.Active));

        // What the server says after midnight.
        Line.Reply = """
            {"status": {"code": 200}, "result": {"captain": {
                "resource": {"ap": 20}, "resultAdsUsableCnt": 5, "lobbyAdsUsableCnt": 3,
                "extra": {"remainingMillisForAdsWatching": 0, "remainingMillisForApReward": 0}}}}
            """;
        // Time away and time played add up to 61 seconds in all three cases, for example 60 + 1.
        // By then the lobby must have fetched the new counts, even if the drop was hidden.
        Loop.Tick(0, new() { SecondsAway = minimisedSeconds });
        Pass(61 - minimisedSeconds);
        Assert.Equal((true, "Supply drop · 3 left"), (Drop._rewardButton.ActiveInScene, Drop._rewardCountText.Value));
    }

    [Fact]
    public void Small_pictures_blink_fill_and_take_turns()
    {
        Image Picture() => (Image)Spawn(new Image());
        var (flash, loading) = (Spawn(new FlashCenter { _centerImage = Picture() }), Spawn(new LoadingCenter { _centerImage = Picture() }));
        var captions = Spawn(new SelectTextImage { _rewardTextImage = Picture(), _timeRewardTextImage = Picture() });
        var offer = Spawn(new RewardedAdButton { _images = [Picture()], _centerImage = Picture(), _button = Spawn(new Button()), _multipleRewardImage = [Picture()] });
        Assert.Equal((false, true), (captions._rewardTextImage.Enabled, captions._timeRewardTextImage.Enabled));
        Assert.False(offer._images[0].Enabled || offer._centerImage.Enabled || offer._button.Enabled || offer._multipleRewardImage[0].Enabled);
        offer.SetMultipleImages(true);
        Assert.True(offer._multipleRewardImage[0].Enabled);

        // After 31 frames, just over half a second, the flash is off. At 45 frames the loading
        // picture is half full, and 90 frames later it is half full again but in another fill
        // mode, which fits a pass of 90 frames.
        Tick(31);
        Assert.False(flash._centerImage.Enabled);
        Tick(14);
        Assert.Equal(0.5f, loading._centerImage.Fill, 0.02f);
        var direction = loading._centerImage.Mode;
        Tick(45 + 45);
        Assert.Equal(0.5f, loading._centerImage.Fill, 0.03f);
        Assert.NotEqual(direction, loading._centerImage.Mode);
    }
}
