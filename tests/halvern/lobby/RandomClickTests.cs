/*
 * Plays the lobby with random clicks, drags and back keys for two minutes of game time, at three
 * stages of progress. Act makes one move, a random pause follows, and ComeBackFromBattle returns
 * to the lobby if the move led out of it. AssertNothingIsStuck runs after every hundredth step and
 * at the end.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

public sealed class RandomClickTests(ServerFixture fixture) : HangarTest(fixture)
{
    private const float Seconds = 120;

    /// <summary>
    /// The fixed seed repeats the same moves on each run, so a failure can be replayed. An
    /// additional call to the dice shifts all later moves.
    /// </summary>
    private readonly Random _dice = new(1);

    [Theory]
    [InlineData(0, 0, new int[0], false)]
    [InlineData(45, 3, new[] { 10, 5 }, false)]
    [InlineData(90, 8, new[] { 20, 20, 20 }, true)]
    public void Random_clicks_and_back_keys_log_no_error_and_leave_no_menu_stuck(int missions, int extraMissions, int[] shipLevels, bool ownsAll)
    {
        Past.Clear(missions);
        // Clear opens the mission after the cleared ones, so even a count of 0 would open the
        // first extra mission.
        if (extraMissions > 0)
            Past.Clear(extraMissions, isExtra: true);
        foreach (var (ship, level) in shipLevels.Index())
        {
            Earn(ship, level);
            if (ownsAll)
                UpgradeFully(ship);
        }
        Own(powerStones: 2000 * missions, minerals: 10 * missions);
        Open();

        var visited = new HashSet<LobbyMenuType>();
        for (var (left, step) = (Seconds, 1); left > 0; step++)
        {
            Act();
            // The product of two rolls favours short pauses: 0.5 and 0.5 give 0.25 seconds, which
            // is also the mean. That makes roughly 480 steps in 120 seconds.
            var pause = _dice.NextSingle() * _dice.NextSingle();
            Pass(pause);
            left -= pause;
            ComeBackFromBattle();
            visited.Add(LobbyManager.MenuType);
            if (step % 100 == 0)
                AssertNothingIsStuck();
        }

        AssertNothingIsStuck();
        Assert.InRange(visited.Count, 3, 8);
        Assert.DoesNotContain(Entries, entry => entry.Kind is LogKind.Error);
        // Signing in again must not change what the player holds after all the spending.
        var (stones, points) = (Stones, Player.ActPoint);
        SignIn();
        Assert.Equal((stones, points), (Stones, Player.ActPoint));
    }

    private static void UpgradeFully(int ship)
    {
        Player.SelectedBattleshipIndex = ship;
        foreach (var info in (UpgradeInfo[])[Player.Battleship, .. Player.Battleship.Enhances, .. Player.Turrets, .. Player.Skills])
        {
            info.UpgradeFully();
            Assert.True(info.ReachedMaxValue, $"{info}");
        }
    }

    private void Act()
    {
        var controls = ((Component[])[Lobby, SelectWindow.Instance, NoticeWindow.Instance]).SelectMany(owner => owner.SceneObject.FindAll<Control>(onlyActive: true)).ToList();
        var roll = _dice.Next(30);
        // Of 30 rolls, 0 is the back key, 1 a drag, 2 and 3 a click anywhere, and the other 26 hit
        // the centre of an active control, if there is one.
        var at = roll < 4 || controls.Count == 0 ? Anywhere() : Mouse.CenterOf(controls[_dice.Next(controls.Count)]);
        if (roll == 0)
            PressBack();
        if (roll == 0 || LeavesTheGame(Interface.FindAt(at)))
            return;

        Mouse.Press(at);
        // The assignment moves the point itself, so the release below happens at the new place.
        if (roll == 1)
            Mouse.Move(at = Anywhere());
        Mouse.Release(at);
    }

    private Vector2 Anywhere() => new Vector2(_dice.NextSingle(), _dice.NextSingle()) * Camera.ViewSize;

    /// <summary>
    /// Compares the controls above the target, because a click may land on a text inside a button.
    /// These two buttons are left out, as they would end the run.
    /// </summary>
    private static bool LeavesTheGame(SceneObject? target) =>
        target?.FindUpwards<Control>() is { } control
        && (control == Lobby._optionWindow._tutorialButton || Lobby._quitConfirmWindow._quitButtonText.SceneObject.FindUpwards<Control>() == control);

    /// <summary>A start is paid, but its battle isn't played.</summary>
    private static void ComeBackFromBattle()
    {
        while (Scenes.Current.Name != "Lobby(New)")
            Open();
    }

    /// <summary>Left alone, the menu takes clicks, or what lies over it goes with the back key.</summary>
    private void AssertNothingIsStuck()
    {
        // Up to three back keys may clear what lies over the menu. The corner must show a button
        // of the one active menu. If it belongs to a menu but this doesn't hold, the test fails at
        // once, since a back key isn't meant to be the cure.
        for (var presses = 0; presses < 4; presses++)
        {
            Pass(0.3f);
            ComeBackFromBattle();
            Pass(4);
            var menu = Assert.Single(Lobby.SceneObject.FindAll<Menu>(onlyActive: true));
            var corner = Interface.FindAt(new(80, 1008));
            if (corner?.Find<Button>() is not null && corner.FindUpwards<Menu>() == menu)
                return;
            Assert.False(corner?.FindUpwards<Menu>() is not null, $"'{menu.SceneObject}' stays covered by '{corner}'.");
            PressBack();
        }
        Assert.Fail("Something stays over the menu.");
    }
}
