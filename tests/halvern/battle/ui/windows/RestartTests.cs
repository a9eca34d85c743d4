/*
 * Plays through pausing, quitting and restarting, and checks what a restart costs and counts. Time
 * goes on through Pass, since the base class has stopped the game's clock. A restart window is
 * made first, then Open plays it, and a click or Enter asks for the restart. The tests then
 * compare action points, play counts and the scene asked for, which must all stay as they were
 * when the restart is refused.
 */
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

/// <summary>The pause window and the restart window behind it.</summary>
public sealed class RestartTests : BattleWindowTest
{
    /// <summary>
    /// Each test starts with 20 action points, the number that later assertions subtract from.
    /// </summary>
    public RestartTests(ServerFixture fixture) : base(fixture) => Own(ap: 20);

    [Fact]
    public void Escape_cancels_the_restart_and_then_resumes()
    {
        var restart = MakeRestart();
        var pause = OpenPause(restart);
        Pass(0.5f);
        Click(pause, "Restart");
        // The second click comes while the restart window is already opening. It must not open it
        // twice, so that one press of Back is enough to return to the pause.
        Click(pause, "Restart");
        Pass(0.5f);

        PressBack();
        Pass(1);
        Assert.Equal((true, false), (pause.SceneObject.Active, restart.SceneObject.Active));
        Assert.Equal(1, pause._modalWindow._windowGroup.Alpha);

        PressBack();
        Pass(0.5f);
        Assert.False(pause.SceneObject.Active);
        Assert.Equal(20, Player.ActPoint);
    }

    [Fact]
    public void Quitting_leads_to_the_menu_that_the_battle_came_from()
    {
        // Set to a menu that quitting has to keep.
        LobbyManager.MenuType = LobbyMenuType.Extra;
        var pause = OpenPause(MakeRestart());
        Pass(0.5f);
        Click(pause, "Quit");
        PassUntilLeft();

        Assert.Equal((SceneType.Lobby, LobbyMenuType.Extra), (Target, LobbyManager.MenuType));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_restart_is_paid_and_counted_once_however_often_it_is_pressed(bool isSurvival)
    {
        var restart = Open(MakeRestart(isSurvival));
        var plays = PlayCount(isSurvival);
        Click(restart, "Restart");
        Click(restart, "Restart");
        // Two clicks and Enter make three requests, of which one may count. A survival restart
        // costs 10 and leaves 10 points; a mission costs its own Ap.
        PressEnter();

        Assert.Equal(20 - (isSurvival ? 10 : Player.Mission.Data!.Ap), Player.ActPoint);
        Assert.Equal(plays + 1, PlayCount(isSurvival));
        Assert.True(FadeScreen.Instance.IsFading);
    }

    [Fact]
    public void After_a_first_clear_it_is_the_played_mission_that_starts_again()
    {
        // The window is made while mission 0 is current and must remember it. The next line moves
        // the profile on to mission 1, as a first clear does.
        var restart = MakeRestart();
        Player.Mission.Set(missionIndex: 1);
        Open(restart);
        PressBack();
        Pass(0.5f);
        // Cancelling must not touch the profile; the change back to mission 0 belongs to the
        // restart itself.
        Assert.Equal(1, Player.Mission.MissionIndex);

        Open(restart);
        PressEnter();
        Assert.Equal(0, Player.Mission.MissionIndex);
        Assert.EndsWith($"/{Player.Mission.ServerId}", Line.Calls[^1]);
    }

    [Fact]
    public void An_extra_mission_is_counted_on_its_own_track()
    {
        Player.SetUnlockFlag("Extra_Normal");
        Player.IsPlayerExtra = true;
        Mouse.Click(Open(MakeRestart())._restartButton);

        Assert.Equal((1, 0), (Player.ExtraMission.PlayCount, Player.Mission.PlayCount));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refused_restart_is_not_counted_and_leaves_nothing(bool isSurvival)
    {
        var restart = Open(MakeRestart(isSurvival));
        var plays = PlayCount(isSurvival);
        // Set after the window is open, so that the restart is the request that gets refused.
        Line.Left = 0;
        Mouse.Click(restart._restartButton);
        Pass(1);

        Assert.Equal((plays, 20, SceneType.NONE), (PlayCount(isSurvival), Player.ActPoint, Target));
        Assert.False(FadeScreen.Instance.IsFading);
    }

    [Fact]
    public void The_button_follows_the_points_both_ways()
    {
        var restart = MakeRestart(isSurvival: true);
        // 9 and 10 lie on either side of the price of a survival restart. The 60 seconds keep a
        // new point from arriving during the test.
        foreach (var (points, isOffered) in new[] { (9, false), (10, true) })
        {
            (Player.ActPoint, Player.APRemaindCoolTime) = (points, 60);
            Open(restart);
            Assert.Equal((isOffered, isOffered), (restart._restartButton.Reacts, restart._restartimage.Color == Color.White));
            // Closes the window so that the next round can open the same one with other points.
            Mouse.Click(restart._quitButtonText);
            Pass(0.5f);
        }
    }

    [Fact]
    public void A_point_that_has_grown_since_the_start_wakes_the_button()
    {
        // The server has 20.
        (Player.ActPoint, Player.APRemaindCoolTime) = (9, 2);
        var restart = Open(MakeRestart(isSurvival: true));
        Assert.False(restart._restartButton.Reacts);
        // The tenth point is due after 2 seconds. Open has used 0.5 of them, so it arrives during
        // this wait, and the button must wake without being opened again.
        Pass(2);
        Assert.Equal((true, Color.White), (restart._restartButton.Reacts, restart._restartimage.Color));
    }

    private static int PlayCount(bool isSurvival) => isSurvival ? Player.Survival.PlayCount : Player.Mission.PlayCount;

    /// <summary>Clicks what a player reads.</summary>
    private static void Click(Component window, string word) =>
        Mouse.Click(window.SceneObject.FindAll<Text>().Single(text => text.Value == word));

    private static RestartWindow Open(RestartWindow restart)
    {
        // The task is started and not awaited. The half second lets the window finish opening
        // before it is clicked.
        Player.StartTask(restart.Play());
        Pass(0.5f);
        return restart;
    }
}
