using System;

namespace Halvern.Ads;

using Tarn;

/// <summary>Knows which rewards can be had. Nobody has to watch anything for them here, so each is ready at any time.</summary>
public sealed class RewardedAdService : ComponentSingleton<RewardedAdService>
{
    /// <summary>The free power stones of the lobby.</summary>
    public const string LobbyReward = "lobbyVideo";

    internal Predicate<string> _isReady = static _ => true;

    public override bool IsGlobal => true;

    public bool IsReady(string reward) => _isReady(reward);
}
