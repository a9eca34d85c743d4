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

    private Countdown _countdown = null!;

    public bool IsCoolTimeOver() => !_adButtonManager.IsAdsCoolTime;

    protected override void OnCreated() =>
        _countdown = new(_coolTimeText, StringTable.GetText("LobbyMenu_SupplyDrop_Wait"));

    protected override void OnFrame(float seconds)
    {
        var left = PlayerManager.Instance.LobbyADRemaindCoolTime;
        _countdown.Show(left);
        if (_front is not null)
            _front.Fill = 1 - left / (_adButtonManager.CoolTimeMinute * 60);
        _waiting.Active = !IsCoolTimeOver();
        if (IsCoolTimeOver() && !_adButtonManager._rewardButton.Active)
            _adButtonManager.AdButtonActive();
    }
}
