using System;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine;
using Halvern;
using Halvern.LobbyNew;

namespace Tests.Pilots;

/// <summary>The ways through the lobby, by mouse and back key.</summary>
public sealed class Harbour(Sitting sitting) : Seat
{
    /// <summary>What it takes to look before the next click.</summary>
    private const float Glance = 0.5f;

    private static PlayerManager Player => PlayerManager.Instance;

    private static LobbyManager Lobby => LobbyManager.Instance;

    private static bool IsInLobby => Scenes.Current.Name == "Lobby(New)";

    /// <summary>From the title to the lobby; a new player goes through the tutorial.</summary>
    public void Arrive()
    {
        PlayUntil(() => IsInLobby || Scenes.Current.Name == "Tutorial");
        if (!IsInLobby)
            new Pupil().Finish();
        Settle();
    }

    public Battle Launch(Watch watch)
    {
        Start(watch);
        return Battle.Join();
    }

    public void Start(Watch watch)
    {
        var menu = watch.IsExtra ? Lobby._extraMenu : Lobby._missionMenu;
        WaitForActPoints(watch.Data.Ap);
        Open(menu, watch.IsExtra ? Lobby._extraMenuButton : Lobby._missionMenuButton);
        if (!watch.IsExtra)
        {
            var difficulty = menu._difficultyItems[watch.Difficulty];
            ClickUntil(difficulty._toggle, () => difficulty.IsOn);
            ClickUntil(menu._chapterWheelUp.SceneObject.Parent!.Require<Button>(), () => menu._centerChapter!.Index == watch.Chapter - 1);
        }
        var mission = menu._missionItems[watch.Index];
        ClickUntil(mission._toggle, () => mission.IsOn);
        ClickUntil(menu._startButton, () => !IsInLobby);
    }

    public void StartSurvival()
    {
        WaitForActPoints(SurvivalInfo.Ap);
        Open(Lobby._survivalMenu, Lobby._survivalMenuButton);
        ClickUntil(Lobby._survivalMenu._startButton, () => !IsInLobby);
    }

    /// <summary>Reads the result to its end, and goes back to the lobby.</summary>
    public void Return(Battle battle)
    {
        var result = battle.SkipToResult();
        ClickUntil(result._missionButton, () => IsInLobby);
        Settle();
    }

    public void Choose(int ship)
    {
        var menu = Lobby._mainMenu;
        Open(menu, Lobby._battleshipMenuButton);
        ClickUntil(menu.SceneObject.FindAll<Dot>()[ship], () => Player.SelectedBattleshipIndex == ship);
        ClickUntil(menu._readyButton, () => Player.MainBattleshipIndex == ship);
    }

    /// <summary>Buys the next level of something that the flown ship has.</summary>
    public void Buy(UpgradeInfo info)
    {
        var (menu, way) = info is TurretInfo ? (Lobby._turretUpgradeMenu, Lobby._turretUpgradeMenuButton)
            : info is SkillInfo or BattleshipEnhanceInfo ? (Lobby._skillUpgradeMenu, Lobby._skillUpgradeMenuButton)
            : (Lobby._battleshipUpgradeMenu, Lobby._battleshipUpgradeMenuButton);
        if (!menu.SceneObject.Active)
            Open(Lobby._mainMenu, Lobby._battleshipMenuButton);
        Open(menu, way);

        var (item, level) = (menu.SceneObject.FindAll<UpgradeItem>(onlyActive: true).First(item => item.Info == info), info.UpgradeValue);
        ClickUntil(item._toggle, () => item.IsOn);
        ClickUntil(menu._upgradeButton._button, () => info.UpgradeValue > level);
        foreach (var card in (RewardWindow[])[menu._levelUpWindow._rewardWindow, menu._unlockWindow._rewardWindow])
            ClickUntil(card._button, () => !card.SceneObject.ActiveInScene);
    }

    /// <summary>Goes back until the way to a menu is in sight, and takes it.</summary>
    private void Open(Menu menu, Button way)
    {
        if (menu.SceneObject.Active)
            return;
        for (var steps = 0; !menu.SceneObject.Active && !way.SceneObject.ActiveInScene && steps < 2; steps++)
        {
            PressKey(Key.Back);
            Settle();
        }
        ClickUntil(way, () => menu.SceneObject.Active);
        Settle();
    }

    /// <summary>The player is away until the points are full again.</summary>
    private void WaitForActPoints(int points)
    {
        if (Player.ActPoint >= points)
            return;
        sitting.Rest(TimeSpan.FromMinutes(20));
        // The game asks the server at most once a second.
        PlayUntil(() =>
        {
            ServerManager.Instance.GetCaptain();
            return Player.ActPoint >= points;
        });
    }

    /// <summary>Clicks whenever the thing can be seen, until that has had its effect.</summary>
    private void ClickUntil(Component widget, Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var clicks = 0; !condition(); clicks++)
        {
            if (clicks == 60)
                throw new TimeoutException($"No click on '{widget.SceneObject.Name}' leads to {what}. {this}");
            if (widget.SceneObject.ActiveInScene && !FadeScreen.Instance.IsFading)
                Click(widget);
            Play(Glance);
        }
    }

    /// <summary>Waits until a fade is over and what it has uncovered has come in.</summary>
    private void Settle()
    {
        Play(Glance);
        PlayUntil(() => !FadeScreen.Instance.IsFading);
        Play(4 * Glance);
    }
}
