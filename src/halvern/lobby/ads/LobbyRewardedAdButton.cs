namespace Halvern.Ads;

using Engine;
using Halvern.Battle.UI;
using R3;

/// <summary>Hands out free power stones a few times a day, with a pause after each.</summary>
public sealed class LobbyRewardedAdButton : Component
{
    /// <summary>Collects the reward.</summary>
    internal SceneObject _rewardButton = null!;

    /// <summary>Counts down to the next one.</summary>
    internal SceneObject _rewardCoolObject = null!;

    internal Image _powerstoneImage = null!;
    internal Text _powerstoneText = null!;
    internal Text _rewardCountText = null!;
    internal AdRewardWindow _rewardWindow = null!;
    internal int _adCoolTime_Minute = 1;

    public bool IsAdsCoolTime => Player.LobbyADRemaindCoolTime > 0;

    public int CoolTimeMinute => _adCoolTime_Minute;

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Shows what there is to collect, or how long that takes.</summary>
    public void ShowButton()
    {
        _rewardCoolObject.Active = true;
        if (IsAdsCoolTime)
            AdButtonInactive();
        else
            AdButtonActive();
    }

    public void AdButtonActive()
    {
        _rewardButton.Active = RewardedAdService.Instance.IsReady(RewardedAdService.LobbyReward) && Player.LobbyAdRemaindCount > 0;
        _powerstoneImage.Enabled = true;
        _powerstoneText.Value = $"+{Player.AdRewardValue}";
    }

    public void AdButtonInactive()
    {
        _rewardButton.Active = false;
        _powerstoneImage.Enabled = false;
    }

    /// <summary>Collects the reward, if the game server has one.</summary>
    public void ShowRewardAds()
    {
        var server = ServerManager.Instance;
        server.GetCaptain();
        if (IsAdsCoolTime || (int)Player.LobbyAdRemaindCount <= 0)
        {
            SceneChanger.Load(SceneType.Lobby);
            return;
        }

        // Counted first: a reward that is paid but not counted could be taken again.
        var reward = Player.AdRewardValue;
        if (!server.WatchLobbyAd()
            || !server.RewardOfCaptainResource(Player.Cash(CashType.OutGamePowerstone) + reward, Player.Cash(CashType.TierUPCash), Player.ActPoint))
            return;

        this.StartTask(PopUps.Play(_rewardWindow, _rewardWindow.Show));
        ShowButton();
    }

    // A new day may bring more while the button is shown.
    protected override void OnCreated() => this.Watch(static _ => (int)Player.LobbyAdRemaindCount).Subscribe(
        left => _rewardCountText.Value = StringTable.GetText("LobbyMenu_SupplyDrop_Left", left));
}
