/*
 * Shows the home menu and the lobby's pop-ups in one language after another and asserts that their
 * texts fit. The language is set before the scene is opened, so the lobby is built with its
 * strings. Home is checked in several states first, then one window after another is played,
 * measured and hidden.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Tarn;
using Xunit;

namespace Tests;

public sealed class LobbyTextTests(ServerFixture fixture) : LobbyTest(fixture)
{
    /// <summary>
    /// Taken from the enum, so a new language is tested without a change here.
    /// </summary>
    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_has_its_place_in_every_language(Language language)
    {
        Speak(language);
        Open();

        Check(Lobby._prevMainMenu);
        foreach (var padlock in Lobby.SceneObject.FindAll<UnlockFlagButton>())
            padlock._unlockFlag = ["", "", ""];
        foreach (var ship in Enumerable.Range(0, 3))
        {
            Player.ChooseMainBattleship(ship);
            Player.LobbyADRemaindCoolTime = ship * 100;
            Lobby._prevMainMenu.OnActive();
            foreach (var padlock in Lobby.SceneObject.FindAll<UnlockFlagButton>())
                padlock.Set();
            Tick(2);
            Check(Lobby._prevMainMenu);
        }

        Check(Lobby._optionWindow, Lobby._optionWindow.Show);
        Check(Lobby._quitConfirmWindow, Lobby._quitConfirmWindow.Show);
        Check(Lobby._socialWindow, Lobby._socialWindow.ShowAchievements);
        Check(Lobby._socialWindow, Lobby._socialWindow.ShowLeaderboard);
        Check(Lobby._adRewardWindow, Lobby._adRewardWindow.Show);
        // Shows the window once per portrait, by the part of the name after the last slash.
        // Without a slash LastIndexOf gives -1, and the whole name is used.
        foreach (var portrait in Resources.LoadAll<Texture>("UnlockPortraits"))
            Check(Lobby._unlockWindow, () => Lobby._unlockWindow.Show(portrait.Name[(portrait.Name.LastIndexOf('/') + 1)..]));
    }

    private static void Check(Component window, Func<Promise<NoValue>> show)
    {
        Lobby.StartTask(PopUps.Play(window, show));
        // Four seconds in 60 long frames, so the window is measured after its entrance.
        Tick(60, 1.0 / 15);
        Check(window);
        window.SceneObject.Active = false;
        Tick();
    }

    private static void Check(Component shown) => Layout.AssertTextsFit(shown.SceneObject, shown.SceneObject.Name);
}
