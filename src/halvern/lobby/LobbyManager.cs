using System;
using System.Collections;
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using Engine;
using Halvern.Battle.UI;
using R3;
using Tarn;
using Tarn.Logging;

/// <summary>Runs the lobby: opens one menu at a time behind a fade, and shows what the captain owns.</summary>
public sealed partial class LobbyManager : ComponentSingleton<LobbyManager>
{
    internal Rectangle _powerStoneArea = null!;
    internal CountingText _powerStone = null!;
    internal CountingText _tierCash = null!;
    internal Button _battleshipMenuButton = null!;
    internal Button _battleshipUpgradeMenuButton = null!;
    internal Button _turretUpgradeMenuButton = null!;
    internal Button _skillUpgradeMenuButton = null!;
    internal Button _survivalMenuButton = null!;
    internal Button _missionMenuButton = null!;
    internal Button _extraMenuButton = null!;
    internal PrevMainMenu _prevMainMenu = null!;
    internal MainMenu _mainMenu = null!;
    internal UpgradeMenu _battleshipUpgradeMenu = null!;
    internal UpgradeMenu _turretUpgradeMenu = null!;
    internal UpgradeMenu _skillUpgradeMenu = null!;
    internal SurvivalMenu _survivalMenu = null!;
    internal MissionMenu _missionMenu = null!;
    internal MissionMenu _extraMenu = null!;
    internal LevelUpWindow _levelUpWindow = null!;
    internal UnlockWindow _unlockWindow = null!;
    internal OptionWindow _optionWindow = null!;
    internal QuitConfirmWindow _quitConfirmWindow = null!;
    internal AdRewardWindow _adRewardWindow = null!;
    internal SocialWindow _socialWindow = null!;
    internal Button _achievementsButton = null!;
    internal Button _leaderboardButton = null!;
    internal ActPoint _actPoint = null!;
    internal SceneObject _cloudSaveBlocker = null!;

    // No captain has assist bots yet. Where a scene holds their menu, it stays hidden and its button does nothing.
    internal Button? _assistBotUpgradeMenuButton;
    internal UpgradeMenu? _assistBotUpgradeMenu;

    private readonly Dictionary<LobbyMenuType, Menu> _typeToMenu = [];
    private readonly Dictionary<Menu, LobbyMenuType> _menuToType = [];
    private ILogger _logger = null!;
    private Menu? _activeMenu;

    static LobbyManager() => Loop.Resetting += static () => MenuType = LobbyMenuType.PrevMainMenu;

    /// <summary>The menu that was opened last, and with which the lobby starts the next time.</summary>
    public static LobbyMenuType MenuType { get; set; }

    public override bool IsGlobal => false;

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Opens a menu in place of the present one; the promise is kept when its entrance has begun.</summary>
    public Promise<NoValue> ToggleMenu(Menu menu)
    {
        ArgumentNullException.ThrowIfNull(menu);
        if (menu == _activeMenu)
            return Promise.Resolve<NoValue>(this, default);

        MenuType = _menuToType[menu];
        if (_activeMenu is not null)
        {
            _activeMenu.OnDeactive();
            _activeMenu.SceneObject.Active = false;
        }
        return Promise.CreateFromFrameTask(this, ToggleMenuFrameTask(menu));
    }

    /// <summary>Leads back to the home screen, and from there out of the game.</summary>
    public void OnClickBack() => GoBackTo(_prevMainMenu);

    /// <summary>As <see cref="OnClickBack"/>, but the battleships come first.</summary>
    public void OnClickBackInBattleshipUpgradeMenu() => GoBackTo(_mainMenu);

    public void OnClickOption() => OpenOnce(_optionWindow, _optionWindow.Show);

    public void OnClickAchievements() => OpenOnce(_socialWindow, _socialWindow.ShowAchievements);

    public void OnClickLeaderboard() => OpenOnce(_socialWindow, _socialWindow.ShowLeaderboard);

    /// <summary>Starts the whole game anew after this frame.</summary>
    public static IEnumerator RestartFrameTask()
    {
        yield return Wait.EndOfFrame;
        Game.Instance.Release();
        SceneChanger.Load(SceneType.Logo);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!Game.Instance.IsInitialized)
        {
            Scenes.Load(0);
            SceneObject.Active = false;
            return;
        }
        _logger = LogManager.Instance.GetLogger(GetType());
    }

    protected override void OnFirstFrame() => this.StartTask(StartFrameTask());

    private IEnumerator StartFrameTask()
    {
        RegisterMenus();
        // All menus and windows stand open behind the cover, and drawing them would fetch every picture that they have.
        Rendering.LeaveFrameBlack();
        yield return null;

        HideAll();
        PlayMusic();
        this.StartTask(Slide.FromAbove(_powerStoneArea).Play());

        // Points and rewards have grown since the last visit.
        ServerManager.Instance.GetCaptain();
        ShowPurse();
        this.StartTask(OpenFirstMenu());
    }

    private void RegisterMenus()
    {
        Register(LobbyMenuType.PrevMainMenu, _prevMainMenu);
        Register(LobbyMenuType.Main, _mainMenu, _battleshipMenuButton, UISounds.Click);
        Register(LobbyMenuType.BattleshipUpgrade, _battleshipUpgradeMenu, _battleshipUpgradeMenuButton, UISounds.Click);
        Register(LobbyMenuType.TurretUpgrade, _turretUpgradeMenu, _turretUpgradeMenuButton, UISounds.Click);
        Register(LobbyMenuType.SkillUpgrade, _skillUpgradeMenu, _skillUpgradeMenuButton, UISounds.Click);
        Register(LobbyMenuType.Survival, _survivalMenu, _survivalMenuButton, UISounds.OpenMenu);
        Register(LobbyMenuType.Mission, _missionMenu, _missionMenuButton, UISounds.OpenMenu);
        Register(LobbyMenuType.Extra, _extraMenu, _extraMenuButton, UISounds.OpenMenu);
    }

    private void Register(LobbyMenuType type, Menu menu, Button? button = null, string sound = "")
    {
        menu.Init();
        _typeToMenu.Add(type, menu);
        _menuToType.Add(menu, type);
        if (button is not null)
            button.Clicked += () => OnClickMenu(menu, sound);
    }

    private void HideAll()
    {
        foreach (var menu in _typeToMenu.Values)
            menu.SceneObject.Active = false;
        _assistBotUpgradeMenu?.SceneObject.Active = false;

        _optionWindow.Init();
        _quitConfirmWindow.Init();
        foreach (var window in new Component[] { _levelUpWindow, _unlockWindow, _optionWindow, _quitConfirmWindow, _adRewardWindow, _socialWindow })
            window.SceneObject.Active = false;
        _cloudSaveBlocker.Active = false;
    }

    /// <summary>Plays what belongs to the chapter that the player has come to. Without its music the lobby is still a lobby.</summary>
    private void PlayMusic()
    {
        var chapters = Player.CurrentChapters(isExtra: false);
        var path = (Array.Find(chapters, chapter => !chapter.IsCleared) ?? chapters[^1]).Data!.MusicPath;
        if (path == "")
            return;
        if (Resources.Load<AudioClip>(path) is { } clip)
            MusicManager.Instance.Play(clip);
        else
            _logger.Error(GameResources.Missing(path).Message);
    }

    /// <summary>Keeps everything that the player owns up to date.</summary>
    private void ShowPurse()
    {
        this.Watch(static _ => Player.Cash(CashType.OutGamePowerstone)).Subscribe(_powerStone.Show);
        this.Watch(static _ => Player.Cash(CashType.TierUPCash)).Subscribe(_tierCash.Show);
        this.Watch(static _ => Player.ActPoint).Subscribe(_actPoint.Init);

        this.Watch(static _ => SocialHelper.Instance.Authenticated).Subscribe(isSignedIn =>
            _achievementsButton.SceneObject.Active = _leaderboardButton.SceneObject.Active = isSignedIn);
    }

    private IEnumerator OpenFirstMenu()
    {
        yield return Enter(_typeToMenu[MenuType]);
        // Before the cover goes, so that it lies beneath every window that a click can open.
        BackButtonHandler.Instance.Push(OnClickBack);
        yield return FadeScreen.Instance.FadeIn();
    }

    private IEnumerator ToggleMenuFrameTask(Menu menu)
    {
        _activeMenu = menu;
        menu.SceneObject.Active = true;
        menu.OnActive();

        // The first frame of a menu is a long one, which its entrance would skip.
        yield return Clock.MaxFrameSeconds;
        if (_activeMenu == menu)
            menu.Show();
    }

    private void OnClickMenu(Menu menu, string sound)
    {
        if (FadeScreen.Instance.IsFading)
            return;
        UISoundManager.Instance.Play(sound);
        this.StartTask(FadeTo(menu));
    }

    private void GoBackTo(Menu menu)
    {
        if (_activeMenu is null || FadeScreen.Instance.IsFading)
            return;
        UISoundManager.Instance.Play(UISounds.Back);
        if (_activeMenu == menu)
            this.StartTask(PopUps.Play(_quitConfirmWindow, _quitConfirmWindow.Show));
        else
            this.StartTask(FadeTo(menu));
    }

    private IEnumerator FadeTo(Menu menu)
    {
        yield return FadeScreen.Instance.FadeOut();
        yield return Enter(menu);
        yield return FadeScreen.Instance.FadeIn();
    }

    /// <summary>Opens a menu; trouble in it goes to the log and doesn't leave the screen black.</summary>
    private Promise<NoValue> Enter(Menu menu)
    {
        var opened = ToggleMenu(menu);
        opened.Done();
        return opened;
    }

    private void OpenOnce(Component window, Func<Promise<NoValue>> show)
    {
        if (window.SceneObject.Active)
            return;
        UISoundManager.Instance.Play(UISounds.Click);
        this.StartTask(PopUps.Play(window, show));
    }
}
