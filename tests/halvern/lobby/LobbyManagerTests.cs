/*
 * Drives the whole lobby with clicks, back keys and passing frames, and checks what its windows,
 * menus and counters then show. Except for the countdown theory, the tests load the lobby scene,
 * act, and let frames pass with Settle, since windows, fades and reloads need several frames to
 * finish. A check that stands before a Settle is about the state right after the action, so moving
 * it changes what is tested. The backup tests answer questions through Choose and notices through
 * CloseNotice, strictly in the order in which these appear.
 */
using System;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Tarn;
using Xunit;

namespace Tests;

public sealed class LobbyManagerTests(ServerFixture fixture) : LobbyTest(fixture)
{
    /// <summary>
    /// Field initialisers run before the base constructor, so the window exists even if Platform is
    /// read while the base is being built.
    /// </summary>
    private readonly HeadlessWindow _window = new();

    protected override Platform Platform => new() { DataFolder = Folder, Window = _window };

    [Fact]
    public void The_back_key_asks_at_home_whether_to_leave_and_its_second_press_stays()
    {
        Open();
        Assert.DoesNotContain(Entries, entry => entry.Kind is LogKind.Exception or LogKind.Error);
        Assert.Equal("0", Lobby._powerStone.Require<Text>().Value);

        var quit = Lobby._quitConfirmWindow.SceneObject;
        PressBack();
        Settle();
        Assert.True(quit.ActiveInScene);
        Assert.Equal("Leave the watch?", Lobby._quitConfirmWindow._title.Value);
        PressBack();
        Settle();
        Assert.False(quit.ActiveInScene);
        Assert.Equal("Lobby(New)", Scenes.Current.Name);
    }

    [Fact]
    public void A_window_that_opens_the_moment_the_cover_is_gone_has_the_back_key()
    {
        Scenes.Load("Lobby(New)");
        // Stops on the very first frame without a fade. Settle would run on past that moment,
        // which is the one under test.
        do
            Tick();
        while (FadeScreen.Instance.IsFading);
        Lobby.OnClickOption();
        Settle();
        PressBack();
        Settle();
        Assert.False(Lobby._optionWindow.SceneObject.Active);
    }

    [Fact]
    public void Leaving_ends_the_program_once_the_screen_is_covered()
    {
        Open();
        PressBack();
        Settle();
        Click(Lobby._quitConfirmWindow._quitButtonText);
        // The click only starts the fade, so the program must still be running here and may end
        // only after the frames below.
        Assert.False(_window.HasQuit);
        Settle();
        Assert.True(_window.HasQuit);
    }

    [Fact]
    public void Survival_and_extra_missions_wait_for_their_flags_whatever_ship_is_flown()
    {
        // Ship 2 is flown but only the extra flag is set. The click on survival must therefore
        // leave the menu at home, while the click on extra missions gets through.
        Player.ChooseMainBattleship(2);
        Player.InitUnlockFlag("Extra_Normal");
        Open();
        Click(Lobby._survivalMenuButton);
        Settle();
        Assert.Equal(LobbyMenuType.PrevMainMenu, LobbyManager.MenuType);

        Click(Lobby._extraMenuButton);
        Settle();
        Assert.Equal(LobbyMenuType.Extra, LobbyManager.MenuType);
    }

    [Fact]
    public void The_menu_that_was_open_opens_first_the_next_time()
    {
        Open();
        Click(Lobby._missionMenuButton);
        Settle();
        Assert.Equal(LobbyMenuType.Mission, LobbyManager.MenuType);
        Assert.False(Lobby._prevMainMenu.SceneObject.Active);

        // Loads the scene anew. LobbyManager.MenuType is static and still holds Mission, and that
        // decides which menu comes first.
        Open();
        Assert.True(Lobby._missionMenu._startButton.SceneObject.ActiveInScene);

        PressBack();
        Settle();
        Assert.Equal(LobbyMenuType.PrevMainMenu, LobbyManager.MenuType);
        Assert.True(Lobby._prevMainMenu.SceneObject.Active);
    }

    [Fact]
    public void A_menu_that_was_left_at_once_makes_no_entrance()
    {
        Open();
        // No frame passes between the three calls, so the mission menu is left before its entrance
        // can run. Two seconds later its blocker is still active, while that of the survival menu
        // is gone.
        Lobby.ToggleMenu(Lobby._missionMenu);
        Lobby.ToggleMenu(Lobby._survivalMenu);
        Lobby.ToggleMenu(Lobby._survivalMenu);
        Settle(2);
        Assert.Equal((true, false), (Lobby._missionMenu._blocker.Active, Lobby._survivalMenu._blocker.Active));
    }

    [Fact]
    public void Home_flies_the_own_ship_whatever_was_looked_at()
    {
        Open();
        var node = Lobby.SceneObject.FindBelow<PrevMainLobby>()!.SceneObject;
        // Three rounds, because one wouldn't show models piling up. Ship 2 is selected in the ship
        // menu, and coming home must put the selection back to 0 and leave a single model under
        // the node.
        for (var i = 0; i < 3; i++)
        {
            Click(Lobby._battleshipMenuButton);
            Settle();
            Player.SelectedBattleshipIndex = 2;
            PressBack();
            Settle();
        }
        Assert.Equal(0, Player.SelectedBattleshipIndex);
        Assert.Equal("Standard", Lobby._prevMainMenu._battleshipName.Value);
        Assert.Equal("LV 01", Lobby._prevMainMenu._battleshipLevel.Value);
        Assert.Equal("BattleshipModels/Standard_01", Assert.Single(node.Children).Origin!.Path);
    }

    [Fact]
    public void A_pop_up_is_hidden_however_it_ends()
    {
        Open();
        var window = Lobby._quitConfirmWindow;
        // Covers both ways to fail: a promise that is rejected, and a function that throws before
        // it returns one. Either must hide the window without a frame passing and log one error,
        // which makes the two counted at the end.
        Lobby.StartTask(PopUps.Play(window, () => Promise.Reject<NoValue>(Lobby, new InvalidOperationException("busy"))));
        Assert.False(window.SceneObject.Active);
        Lobby.StartTask(PopUps.Play(window, () => throw new InvalidOperationException("broken")));
        Assert.False(window.SceneObject.Active);
        Assert.Equal(2, TakeErrors().Length);
    }

    /// <summary>
    /// Rounding comes first: 119.6 becomes 120 and splits into 2 minutes and 0 seconds. Split
    /// first, it would give 1 minute and 59.6 seconds, which rounds to 01:60.
    /// </summary>
    [Theory]
    [InlineData(119.6f, "02:00")]
    [InlineData(119.4f, "01:59")]
    [InlineData(90, "01:30")]
    [InlineData(0, "00:00")]
    public void Countdowns_round_before_they_split(float seconds, string shown)
    {
        var text = new Text();
        new Countdown(text, "{0}").Show(seconds);
        Assert.Equal(shown, text.Value);
    }

    /// <summary>
    /// From 91.7 seconds the 1.5 of Settle are taken, which leaves 90.2, shown as 01:30. With 60
    /// seconds away 30.2 remain, shown as 00:30. 25 points are above the maximum of 20, so no
    /// countdown is shown.
    /// </summary>
    [Theory]
    [InlineData(5, 0, "5/20", "01:30")]
    [InlineData(5, 60, "5/20", "00:30")]
    [InlineData(25, 0, "25/20", "00:00")]
    public void Action_points_count_down_only_below_their_maximum_and_in_a_minimised_window_too(int points, int secondsAway, string shown, string countdown)
    {
        Open();
        Player.APRemaindCoolTime = 91.7f;
        Player.ActPoint = points;
        Lobby._actPoint.Enabled = true;
        // A frame of no length that reports time spent minimised, so only SecondsAway can move the
        // countdown here.
        Loop.Tick(0, new() { SecondsAway = secondsAway });
        Settle(1.5f);
        Assert.Equal((shown, countdown), (Lobby._actPoint._text.Value, Lobby._actPoint._coolTimeText.Value));
    }

    [Fact]
    public void Amounts_count_to_their_new_value()
    {
        Open();
        Player.SetCash(CashType.OutGamePowerstone, 2000);
        Tick(10);
        var text = Lobby._powerStone.Require<Text>();
        // Ten frames in, the number must be on its way, neither still 0 nor already 2000.
        // Thousands separators are allowed because the text is written as "#,0".
        Assert.InRange(int.Parse(text.Value, System.Globalization.NumberStyles.AllowThousands), 1, 1999);
        Settle();
        Assert.Equal(2000.ToString("#,0"), text.Value);
    }

    [Fact]
    public void A_backup_brings_the_progress_back()
    {
        Open();
        Own(powerStones: 700);
        // The first answer picks between saving on the right and loading on the left, and the
        // second confirms it.
        Choose(right: true);
        Choose(right: true);
        CloseNotice("Your watch is written down twice.");

        Own(powerStones: 5);
        Choose(right: false);
        Choose(right: true);
        CloseNotice("Good to have you back, Captain.");
        Settle();
        Assert.Equal(700, Player.Cash(CashType.OutGamePowerstone));
    }

    [Fact]
    public void No_backup_window_opens_in_a_lobby_that_is_about_to_load_again()
    {
        Open();
        Choose(right: true);
        Choose(right: true);
        CloseNotice("Your watch is written down twice.");
        Choose(right: false);
        Choose(right: true);

        var lobby = Scenes.Current;
        // Closes the notice directly, because CloseNotice would also settle and run past the
        // frames before the reload.
        NoticeWindow.Instance._modalWindow.OnBack();
        // Tries to open the window on each frame until the scene changes. The limit of 60 frames
        // keeps a reload that never comes from hanging the test, and the last assertion then
        // fails.
        for (var frame = 0; frame < 60 && Scenes.Current == lobby; frame++)
        {
            Lobby.ShowCloudSaveWindow();
            Assert.False(SelectWindow.Instance._isPlaying);
            Tick();
        }
        Assert.NotSame(lobby, Scenes.Current);
    }

    [Fact]
    public void A_restart_takes_an_open_question_with_it()
    {
        Open();
        Choose(right: true);
        // Keeps hold of this very window, so that the checks after the restart look at the
        // question that was open and not at a later instance.
        var question = SelectWindow.Instance;
        Assert.True(question._isPlaying);
        Game.Instance.Restart();
        Settle();
        Assert.Equal((false, false), (question._isPlaying, question._modalWindow.SceneObject.Active));
    }

    [Fact]
    public void A_missing_or_damaged_backup_changes_nothing()
    {
        Open();
        Own(powerStones: 5);
        Choose(right: false);
        Choose(right: true);
        CloseNotice("Save one, and it will wait for you here.");

        // Three bytes replace the backup, so this time a file is found but can't be read. The 5
        // stones must survive both failures.
        CloudSaveHelper.Instance.Save("PlayerData.bin", [1, 2, 3]);
        Choose(right: false);
        Choose(right: true);
        CloseNotice("The backup couldn't be read. Your progress is unchanged.");
        Assert.Equal(5, Player.Cash(CashType.OutGamePowerstone));
    }

    /// <summary>Answers the question that is open, or opens the first one.</summary>
    private void Choose(bool right)
    {
        // Opens the window only if no question is playing, so a second call in a row answers the
        // follow-up question instead of starting over.
        if (!SelectWindow.Instance._isPlaying)
            Lobby.ShowCloudSaveWindow();
        Settle();
        SelectWindow.Instance._modalWindow._additionalButtons[right ? 1 : 0].Click();
        Settle();
    }

    /// <summary>
    /// Checks the message before closing, as the notice must be the expected one for the next step
    /// to make sense. After a restored backup, closing it also sets off the reload of the lobby.
    /// </summary>
    private static void CloseNotice(string message)
    {
        Assert.Equal(message, NoticeWindow.Instance._message.Value);
        NoticeWindow.Instance._modalWindow.OnBack();
        Settle();
    }
}
