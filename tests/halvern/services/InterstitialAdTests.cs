using System;
using System.Collections.Generic;
using Halvern.Ads;
using Xunit;

namespace Tests;

public sealed class InterstitialAdTests : EngineTest
{
    private readonly Func<string, IInterstitialAd> _client = InterstitialAdService.Client;
    private readonly List<Ad> _ads = [];

    public InterstitialAdTests() => InterstitialAdService.Client = _ =>
    {
        _ads.Add(new());
        return _ads[^1];
    };

    public override void Dispose()
    {
        InterstitialAdService.Client = _client;
        base.Dispose();
    }

    [Fact]
    public void One_advert_is_kept_ready_and_none_is_shown()
    {
        InterstitialAdService.Instance.ShowInterstitial();
        InterstitialAdService.Instance.ShowInterstitial();
        Assert.Equal("load", Assert.Single(_ads).Calls);
        Assert.False(InterstitialAdService.Instance.IsInterstitialAdShow);

        _ads[0].Open();
        Assert.True(InterstitialAdService.Instance.IsInterstitialAdShow);
        _ads[0].Close();
        Assert.False(InterstitialAdService.Instance.IsInterstitialAdShow);
        Assert.Equal(["load destroy", "load"], _ads.ConvertAll(ad => ad.Calls));
    }

    [Fact]
    public void A_digest_keeps_its_leading_zeros() =>
        Assert.Equal("0cc175b9c0f1b6a831c399e269772661", InterstitialAdService.Md5Sum("a"));

    private sealed class Ad : IInterstitialAd
    {
        public event Action? Opening;

        public event Action? Closed;

        public string Calls { get; private set; } = "";

        public void Load() => Calls += "load";

        public void Destroy() => Calls += " destroy";

        public void Open() => Opening?.Invoke();

        public void Close() => Closed?.Invoke();
    }
}
