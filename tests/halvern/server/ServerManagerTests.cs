/*
 * Checks how ServerManager builds addresses, reads replies and behaves once a request has failed.
 * The tests steer the line from the base class: it can answer in the server's place, go dead, or
 * count the requests that pass. A failure sets HasFailed, which blocks further requests until the
 * player closes the notice and the game starts again. The remaining tests use the real server for
 * the captain, the adverts and linked accounts.
 */
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class ServerManagerTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Fact]
    public void Values_cannot_change_the_address()
    {
        // The value holds the characters that separate parts of an address. They must come out as
        // %26, %3D and %2F, so that it stays one parameter.
        var url = Server.BuildUrl(ServerManager.MethodUrlType.GET_Login, "999", new(":uuid", "a&b=c/../d"), new(":marketInfo", "x"));
        Assert.EndsWith("//api/v1/login?deviceId=a%26b%3Dc%2F..%2Fd&deviceType=x&timestamp=999", url);
    }

    [Theory]
    [InlineData("""{"code":401,"internalCode":21,"exception":"x"}""", "Already linked", "This profile has another captain. The game will restart.")]
    [InlineData("""{"code":401,"internalCode":"21","exception":"x"}""", "Already linked", "This profile has another captain. The game will restart.")]
    [InlineData("""{"code":401,"internalCode":7,"exception":"x"}""", "", "x")]
    [InlineData("""{"code":500,"internalCode":5,"exception":"x"}""", "The harbour said no. The game will restart.",
        "실패 : PUT_WatchLobbyAD\n에러 코드 : 500\n인터널 코드 : 5\n예외 메세지 : x")]
    [InlineData("""{"code":500,"internalCode":6,"exception":"x"}""", "The save folder can't be written to. Check its free space and permissions.",
        "실패 : PUT_WatchLobbyAD\n에러 코드 : 500\n인터널 코드 : 6\n예외 메세지 : x")]
    [InlineData("""{"code":"200","internalCode":0,"exception":""}""", "The harbour said no. The game will restart.",
        "실패 : PUT_WatchLobbyAD\n에러 코드 : 0\n인터널 코드 : 0\n예외 메세지 : ")]
    public void A_refusal_is_told_before_the_game_starts_again(string status, string title, string message)
    {
        // An internal code is understood as a number or as text, but a `code` given as text counts
        // as 0, so even "200" is a refusal.
        Line.Reply = $"{{\"status\":{status},\"result\":{{}}}}";
        Spawn(new Asker());
        Tick(60);
        Assert.Equal((title, message), (NoticeWindow.Instance._title.Value, NoticeWindow.Instance._message.Value));
        Assert.Equal((0, true), (Clock.Scale, Server.HasFailed));

        NoticeWindow.Instance._modalWindow.OnBack();
        // The reply is still a refusal, so the loop stops at the first frame without a failure,
        // before another request can bring one back.
        for (var i = 0; i < 60 && Server.HasFailed; i++)
            Tick();
        Assert.Equal((1, false, false), (Clock.Scale, Server.HasFailed, Server.IsLogin));
    }

    [Theory]
    [InlineData("<html>Sign in to the hotel network</html>")]
    [InlineData("[]")]
    [InlineData("")]
    public void A_reply_of_somebody_else_is_a_failure(string reply)
    {
        // An empty array is valid JSON but no object with a status, so parsing alone doesn't make
        // a reply acceptable.
        Line.Reply = reply;
        Assert.False(Server.WatchLobbyAd());
        Assert.True(Server.HasFailed);
    }

    [Fact]
    public void Nobody_is_asked_after_a_failure()
    {
        Line.Left = 0;
        Server.WatchLobbyAd();
        (Line.Left, var calls) = (int.MaxValue, Line.Calls.Count);
        // The line works again here, so a request would be counted. The false comes from the
        // earlier failure alone.
        Assert.False(Server.WatchLobbyAd());
        Assert.Equal(calls, Line.Calls.Count);
    }

    [Fact]
    public void The_captain_is_asked_for_once_a_second()
    {
        Line.Calls.Clear();
        // The test asks in each of 90 frames, yet only two requests may leave; the calls in
        // between must not reach the line.
        for (var i = 0; i < 90; i++)
        {
            Server.GetCaptain();
            Tick();
        }
        Assert.Equal(2, Line.Calls.Count);
    }

    [Fact]
    public void A_watched_advert_leaves_one_less_of_its_kind()
    {
        var (results, lobby) = (Player.ResultAdRemaindCount, Player.LobbyAdRemaindCount);
        Assert.True(Server.WatchResultAd());
        Assert.Equal((results - 1, lobby), (Player.ResultAdRemaindCount, Player.LobbyAdRemaindCount));
        Assert.True(Server.WatchLobbyAd());
        Assert.Equal((results - 1, lobby - 1), (Player.ResultAdRemaindCount, Player.LobbyAdRemaindCount));
    }

    [Fact]
    public void An_account_belongs_to_one_captain()
    {
        // The server outlives the single test, so a new account id keeps this one clear of
        // accounts that are already linked.
        var uid = System.Guid.NewGuid().ToString();
        Assert.Equal(ServerManager.AuthenticationType.at_200, Server.Authentication(uid));
        Own(powerStones: 123);

        // Another device's own captain can't have the account, but it can sign in with it.
        ChangeDevice();
        // ChangeDevice stored an id that is no GUID; the sign-in must have replaced it with a
        // proper one.
        Assert.True(System.Guid.TryParse(Settings.Get("uuid", ""), out _));
        Assert.Equal(0, Player.Cash(CashType.OutGamePowerstone));
        Assert.Equal(ServerManager.AuthenticationType.at_401, Server.Authentication(uid));
        // This 401 is an answer to the question and not a failure, unlike the 401 that
        // WatchLobbyAd meets above, so the sign-in below can still go out.
        Assert.False(Server.HasFailed);

        Settings.Set("MarketID", uid);
        Assert.True(Player.SignIn().HasValue);
        Assert.Equal(123, Player.Cash(CashType.OutGamePowerstone));
    }

    /// <summary>A scene asks until it is gone.</summary>
    private sealed class Asker : Component
    {
        protected override void OnLateFrame(float seconds) => Assert.False(Server.WatchLobbyAd());
    }
}
