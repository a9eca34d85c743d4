using System;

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

    internal float _coolCount;

    private int _coolTime_second;
    private Countdown _countdown = null!;

    public bool IsCoolTimeOver() => _coolCount <= 0;

    protected override void OnCreated() =>
        _countdown = new(_coolTimeText, StringTable.GetText("LobbyMenu_SupplyDrop_Wait"));

    protected override void OnEnabled()
    {
        _coolTime_second = _adButtonManager.CoolTimeMinute * 60;
        _coolCount = PlayerManager.Instance.LobbyADRemaindCoolTime;
        if (IsCoolTimeOver())
            _adButtonManager.AdButtonActive();
    }

    protected override void OnFrame(float seconds)
    {
        _coolCount = MathF.Max(0, _coolCount - Clock.RealFrameSeconds);
        _countdown.Show(_coolCount);
        if (_front is not null)
            _front.Fill = 1 - _coolCount / _coolTime_second;
        _waiting.Active = _coolCount > 0;
        if (_coolCount == 0 && !_adButtonManager._rewardButton.Active)
            _adButtonManager.AdButtonActive();
        PlayerManager.Instance.LobbyADRemaindCoolTime = _coolCount;
    }
}
