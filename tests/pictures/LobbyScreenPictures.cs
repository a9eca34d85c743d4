/*
 * Pictures the lobby by loading its scene with a faked game server behind it. Each picture method
 * calls Open, which prepares the shared game, server, player and social instances in a set order,
 * loads the scene and, if given an action, returns one object whose Hand component runs it after
 * 1.5 seconds of frames. A picture that acts therefore needs an After above 1.5; the rest is the
 * time its window has to appear.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Halvern;
using Halvern.LobbyNew;

namespace Tests.Pictures;

/// <summary>The lobby as players see it, with each of its windows.</summary>
internal static class LobbyScreenPictures
{
    [Picture("Lobby/Screen/New player", After = 2, HasTexts = true)]
    private static IReadOnlyList<SceneObject> NewPlayer() => Open();

    [Picture("Lobby/Screen/All open", After = 2, HasTexts = true)]
    private static IReadOnlyList<SceneObject> AllOpen() => Open(captain: Veteran);

    [Picture("Lobby/Screen/Below the mouse", After = 2, HasTexts = true)]
    private static IReadOnlyList<SceneObject> BelowTheMouse() => Open(
        lobby =>
        {
            // Calls the pointer handlers directly, so all active buttons are hovered at once
            // without a mouse. The press gets no release, which leaves the battleship button held.
            foreach (var button in lobby.SceneObject.FindAll<Button>(onlyActive: true))
                ((IPointerHover)button).OnPointerEnter(new());
            ((IPointerPress)lobby._battleshipMenuButton).OnPointerDown(new());
        },
        captain: Veteran);

    [Picture("Lobby/Screen/Next drop", After = 2, HasTexts = true)]
    private static IReadOnlyList<SceneObject> NextDrop() => Open(lobby =>
    {
        PlayerManager.Instance.LobbyADRemaindCoolTime = 1500;
        lobby._prevMainMenu._adsLobbyButton.ShowButton();
    });

    [Picture("Lobby/Screen/Options off", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> OptionsOff() => Open(lobby =>
    {
        // Undoes the Authenticate in Open. This and the switches below come before OnClickOption,
        // so that the window opens on the changed state.
        SocialHelper.Instance.SignOut();
        // Needs the namespace, because plain Options means the picture method of that name inside
        // this class.
        Halvern.Options.Instance.MusicEnabled = Halvern.Options.Instance.SfxEnabled = false;
        lobby.OnClickOption();
    });

    [Picture("Lobby/Screen/Options", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Options() => Open(lobby => lobby.OnClickOption());

    [Picture("Lobby/Screen/Quit", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Quit() => Open(lobby => lobby.OnClickBack());

    [Picture("Lobby/Screen/Backup", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Backup() => Open(lobby => lobby.ShowCloudSaveWindow());

    [Picture("Lobby/Screen/Achievements", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Achievements() => Open(lobby => lobby.OnClickAchievements(), Veteran);

    [Picture("Lobby/Screen/Records", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Records() => Open(lobby => lobby.OnClickLeaderboard(), Veteran);

    [Picture("Lobby/Screen/Supply drop", After = 5, HasTexts = true)]
    private static IReadOnlyList<SceneObject> SupplyDrop() => Open(lobby => lobby.StartTask(PopUps.Play(lobby._adRewardWindow, lobby._adRewardWindow.Show)));

    [Picture("Lobby/Screen/Unlock", After = 5, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Unlock() =>
        Open(lobby => lobby.StartTask(PopUps.Play(lobby._unlockWindow, () => lobby._unlockWindow.Show("Battleship_Nautilus"))));

    private static void Veteran(PlayerManager player)
    {
        foreach (var flag in new[] { "Lobby_Survival", "Extra_Normal", "Battleship_Dreadnought" })
            player.InitUnlockFlag(flag);
        player.Battleship.UpgradeValue = 3;
        player.Battleship.Modules[0].UpgradeValue = 14;
        (player.Survival.BestTime, player.Survival.CompleteCount) = (768, 14);
        // Counts 13 missions across chapter borders, with alternating ranks: i = 0 gives 3, i = 1
        // gives 2, i = 12 gives 3.
        foreach (var (mission, i) in player.StoryChapters()[0].SelectMany(chapter => chapter.MissionResults).Take(13).Select((mission, i) => (mission, i)))
            (mission.ClearCount, mission.Rank) = (1, 3 - i % 2);
        player.SetCash(CashType.OutGamePowerstone, 12480);
        player.SetCash(CashType.TierUPCash, 36);
    }

    /// <summary>Opens the lobby without a game server and does something there.</summary>
    public static IReadOnlyList<SceneObject> Open(Action<LobbyManager>? act = null, Action<PlayerManager>? captain = null, int points = 18)
    {
        if (!Game.Instance.IsInitialized)
            Game.Instance.Init(restartOnUnhandledException: false);
        // Has to precede the scene load, so that the lobby's requests are met by Answer with this
        // picture's points.
        ServerManager.Instance._http = new(new Answer(points));
        PlayerManager.Instance.LoadDefaultPlayerData();
        SocialHelper.Instance.Authenticate();
        // Runs after the defaults are loaded, which would otherwise overwrite its changes, and
        // before the scene that displays them.
        captain?.Invoke(PlayerManager.Instance);
        Scenes.Load("Lobby(New)");
        return act is null ? [] : [new("Hand") { Components = [new Hand(act)] }];
    }

    /// <summary>Acts once the lobby has opened.</summary>
    private sealed class Hand(Action<LobbyManager> act) : Component
    {
        private float _left = 1.5f;

        protected override void OnCreated() => SceneObject.Keep();

        protected override void OnFrame(float seconds)
        {
            // The first test makes this happen once: when _left has dropped to zero or below, it
            // is left alone. At 60 frames a second the action comes after about 90 frames, at 20
            // after about 30.
            if (_left > 0 && (_left -= seconds) <= 0)
                act(LobbyManager.Instance);
        }
    }

    /// <summary>What a game server says of a captain.</summary>
    private sealed class Answer(int points) : HttpMessageHandler
    {
        /// <summary>
        /// Four dollar signs are needed because the JSON ends in three braces in a row, which must
        /// stay text. The 272000 milliseconds are 4 minutes 32 seconds.
        /// </summary>
        private string Captain => $$$$"""
            {"status":{"code":200,"internalCode":0,"exception":""},"result":{"captain":{"id":1,
            "resource":{"cash":0,"adamantine":0,"ap":{{{{points}}}} },"tutorialComplete":false,"mainBattleship":0,"reviewComplete":false,
            "extra":{"remainingMillisForAdsWatching":0,"remainingMillisForApReward":272000},"resultAdsUsableCnt":5,"lobbyAdsUsableCnt":3}}}
            """;

        protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancellationToken) =>
            new() { Content = new StringContent(Captain) };

        /// <summary>
        /// Both overrides are there because HttpClient uses Send for synchronous calls and
        /// SendAsync for the others. The task is already complete, so nothing waits.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(Send(request, cancellationToken));
    }
}
