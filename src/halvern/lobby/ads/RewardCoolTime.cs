namespace Halvern.Ads;

using Engine;
using Halvern.LobbyNew;

/// <summary>Counts down to the next reward of the lobby.</summary>
public sealed class RewardCoolTime : Component
{
    internal LobbyRewardedAdButton _adButtonManager = null!;
    internal Text _coolTimeText = null!;

    /// <summary>What is seen while there is something to wait for.</summary>
    internal SceneObject _waiting = null!;

    /// <summary>Fills while the time passes.</summary>
    internal Image? _front;

    private Countdown _next = null!;
    private Countdown _last = null!;

    public bool IsCoolTimeOver() => !_adButtonManager.IsAdsCoolTime;

    protected override void OnCreated()
    {
        _next = new(_coolTimeText, StringTable.GetText("LobbyMenu_SupplyDrop_Wait"));
        _last = new(_coolTimeText, StringTable.GetText("LobbyMenu_SupplyDrop_Last"));
    }

    protected override void OnFrame(float seconds)
    {
        var left = PlayerManager.Instance.LobbyADRemaindCoolTime;
        // The pause after the day's last reward leads to no other.
        (PlayerManager.Instance.LobbyAdRemaindCount > 0 ? _next : _last).Show(left);
        if (_front is not null)
            _front.Fill = 1 - left / (_adButtonManager.CoolTimeMinute * 60);
        _waiting.Active = !IsCoolTimeOver();
        if (IsCoolTimeOver() && !_adButtonManager._rewardButton.Active)
            _adButtonManager.AdButtonActive();
    }
}
