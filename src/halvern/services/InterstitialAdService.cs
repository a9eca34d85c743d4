using System;
using System.Security.Cryptography;
using System.Text;

namespace Halvern.Ads;

using Engine;
using Tarn;

/// <summary>A full-screen advert of some network.</summary>
public interface IInterstitialAd
{
    event Action Opening;

    event Action Closed;

    void Load();

    void Destroy();
}

/// <summary>Keeps a full-screen advert loaded. The game shows none.</summary>
public sealed class InterstitialAdService : ComponentSingleton<InterstitialAdService>
{
    private IInterstitialAd _interstitial = null!;

    public override bool IsGlobal => true;

    public bool IsInterstitialAdShow { get; private set; }

    /// <summary>Gives an advert for a placement; a desktop has no network to get one from.</summary>
    internal static Func<string, IInterstitialAd> Client { get; set; } = static _ => new NoAd();

    /// <summary>The placement's id in the advert network.</summary>
    internal string AdUnitId { get; set; } = "";

    public void ShowInterstitial() { }

    /// <summary>The MD5 digest of a text in lower-case hexadecimal digits.</summary>
    public static string Md5Sum(string strToEncrypt) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(strToEncrypt)));

    /// <summary>By which the network would know this device as a test device.</summary>
    public static string GetDeviceAdId() => Md5Sum(Settings.Get("uuid", "")).ToUpperInvariant();

    protected override void OnCreated()
    {
        base.OnCreated();
        CreateInterstitialAd();
    }

    private void CreateInterstitialAd()
    {
        _interstitial = Client(AdUnitId);
        _interstitial.Load();
        _interstitial.Opening += HandleAdOpening;
        _interstitial.Closed += HandleAdClosed;
        IsInterstitialAdShow = false;
    }

    private void HandleAdOpening() => IsInterstitialAdShow = true;

    private void HandleAdClosed()
    {
        IsInterstitialAdShow = false;
        _interstitial.Destroy();
        CreateInterstitialAd();
    }

    private sealed class NoAd : IInterstitialAd
    {
        public event Action Opening { add { } remove { } }

        public event Action Closed { add { } remove { } }

        public void Load() { }

        public void Destroy() { }
    }
}
