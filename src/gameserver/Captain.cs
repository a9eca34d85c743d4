using System;
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>A captain's purse, action points and flags, as they stand at the time of one request.</summary>
internal sealed record Captain(int Id, string Token, DateTimeOffset Now)
{
    private const int FullAp = 20;
    private const long ApInterval = 60_000, AdPause = 60 * 60_000;

    public int Cash { get; set; }
    public int Adamantine { get; set; }

    public int Ap
    {
        get;
        set
        {
            // The next point begins to grow with the first that is missing.
            if (field >= FullAp)
                ApSince = Time;
            field = value;
        }
    }

    /// <summary>When the current action point began to grow, in milliseconds since 1970.</summary>
    public long ApSince { get; set; }

    /// <summary>The action points that the client last took over; the totals that it sends build on them.</summary>
    public int ApReported { get; set; }

    public bool TutorialComplete { get; set; }
    public bool ReviewComplete { get; set; }
    public int MainBattleship { get; set; }
    public int LobbyAds { get; set; }
    public long NextLobbyAdAt { get; set; }
    public int ResultAds { get; set; }

    /// <summary>The number of the day for which the adverts are counted.</summary>
    public int AdDay { get; set; }

    /// <summary>Now, in milliseconds since 1970.</summary>
    public long Time => Now.ToUnixTimeMilliseconds();

    /// <summary>Grants what time alone has brought since the last visit.</summary>
    public void CatchUp()
    {
        // After a clock was put back, nothing takes longer than usual.
        ApSince = Math.Min(ApSince, Time);
        NextLobbyAdAt = Math.Min(NextLobbyAdAt, Time + AdPause);
        if (Ap < FullAp)
        {
            var grown = (Time - ApSince) / ApInterval;
            Ap = (int)Math.Min(Ap + grown, FullAp);
            ApSince += grown * ApInterval;
        }

        // An earlier day than the last one isn't a new one.
        var today = DateOnly.FromDateTime(Now.DateTime).DayNumber;
        if (today > AdDay)
            (LobbyAds, ResultAds) = (3, 5);
        AdDay = today;
    }

    public void Pay(int cash = 0, int adamantine = 0, int ap = 0)
    {
        if (cash > Cash || adamantine > Adamantine || ap > Ap)
            throw Refusal.TooDear("The captain can't afford this.");

        Cash -= cash;
        Adamantine -= adamantine;
        Ap -= ap;
    }

    public void Earn(int cash) => Cash = (int)Math.Min((long)Cash + cash, int.MaxValue);

    /// <summary>Takes over the client's total, plus the points that have grown since the client last heard of them.</summary>
    public void TakeApTotal(int total) => Ap = (int)Math.Clamp((long)Ap + total - ApReported, 0, int.MaxValue);

    public void WatchLobbyAd()
    {
        LobbyAds = Math.Max(0, LobbyAds - 1);
        NextLobbyAdAt = Time + AdPause;
    }

    public void WatchResultAd() => ResultAds = Math.Max(0, ResultAds - 1);

    public JsonObject Reply() => new() { ["captain"] = ToJson() };

    /// <summary>For the replies from which the client takes its action points.</summary>
    public JsonObject ReportAp()
    {
        ApReported = Ap;
        return ToJson();
    }

    public JsonObject ToJson() => new()
    {
        ["id"] = Id,
        ["resource"] = new JsonObject { ["cash"] = Cash, ["adamantine"] = Adamantine, ["ap"] = Ap },
        ["tutorialComplete"] = TutorialComplete,
        ["mainBattleship"] = MainBattleship,
        ["reviewComplete"] = ReviewComplete,
        ["extra"] = new JsonObject
        {
            ["remainingMillisForAdsWatching"] = Math.Max(0, NextLobbyAdAt - Time),
            ["remainingMillisForApReward"] = Ap < FullAp ? ApSince + ApInterval - Time : 0,
        },
        ["resultAdsUsableCnt"] = ResultAds,
        ["lobbyAdsUsableCnt"] = LobbyAds,
    };
}
