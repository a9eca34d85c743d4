using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Halvern.Ads;
using static Halvern.StringTable;

/// <summary>The home screen: the chosen battleship and the ways from here.</summary>
public sealed class PrevMainMenu : Menu
{
    private const float SupplyCheckInterval = 60;

    internal UnlockFlagButton _survivalMenuButton = null!;
    internal UnlockFlagButton _extraMenuButton = null!;
    internal SceneObject _blocker = null!;
    internal LobbyRewardedAdButton _adsLobbyButton = null!;
    internal Text _battleshipLevel = null!;
    internal Text _battleshipName = null!;
    internal Text _battleshipDescription = null!;
    internal Image _battleshipTier = null!;
    internal Text _chapter = null!;
    internal Text _survivalTime = null!;

    public override void Init() { }

    public override void Show() { }

    public override void OnActive()
    {
        base.OnActive();
        _survivalMenuButton.Set();
        _extraMenuButton.Set();
        _blocker.Active = false;
        ShowPlainBackground();
        ShowBattleship();
        ShowProgress();
        _adsLobbyButton.SceneObject.Active = false;
        this.StartTask(OfferSupplyDrops());
    }

    public override void OnDeactive()
    {
        _blocker.Active = true;
        _adsLobbyButton.AdButtonInactive();
        base.OnDeactive();
    }

    /// <summary>
    /// Whoever looked at other ships and went home flies the own one. That comes before everything below this object is
    /// shown, the ship itself too.
    /// </summary>
    protected override void OnEnabled() => Player.SelectedBattleshipIndex = Player.MainBattleshipIndex;

    private static void ShowPlainBackground()
    {
        var background = BackgroundManager.Instance;
        background.ScanLineStrength = 0;
        background.ScanLineScrollTileAmount = 0;
        background.VignetteIntensity = 0;
        background.InnerBlurIntensity = 0;
        background.OuterBlurIntensity = 0;
    }

    /// <summary>Offers what is left for today. When that is nothing, the server is asked until the next day has brought more.</summary>
    private IEnumerator OfferSupplyDrops()
    {
        while (true)
        {
            if (Player.LobbyAdRemaindCount <= 0)
                ServerManager.Instance.GetCaptain();
            if (Player.LobbyAdRemaindCount > 0 && !_adsLobbyButton.SceneObject.Active)
            {
                _adsLobbyButton.SceneObject.Active = true;
                _adsLobbyButton.ShowButton();
            }
            // The day also ends while the window is minimised.
            var next = Clock.WallNow + SupplyCheckInterval;
            yield return Wait.Until(() => Clock.WallNow >= next);
        }
    }

    private void ShowBattleship()
    {
        var battleship = Player.Battleship;
        _battleshipLevel.Value = $"LV {battleship.Modules[0].UpgradeValue:00}";
        _battleshipName.Value = GetText("BattleshipName_" + battleship.UniqueId);
        _battleshipDescription.Value =
            $"{GetText("BattleshipDescription_" + battleship.UniqueId)} · {GetText("BattleshipModuleAttribute_TurretBase")}: {battleship.Data!.TurretCount}";
        _battleshipTier.Sprite = Resources.Load<Sprite>($"Tiers/{battleship.UpgradeValue}");
    }

    private void ShowProgress()
    {
        // The titles of the three chapters follow their numbers.
        var chapter = Player.Mission.ChapterNumber;
        _chapter.Value = GetText(
            "LobbyMenu_Mission_Chapter", GetText($"Chapter_Story_{chapter:00}"), GetText($"Chapter_Story_{chapter + 3:00}"));
        _survivalTime.Value = GetText("LobbyMenu_Survival_BestTime", TimeTexts.OfSurvival(Player.Survival.BestTime));
    }
}
