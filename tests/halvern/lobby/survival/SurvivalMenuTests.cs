/*
 * Checks the survival menu: its ladder of rewards, the price of a run, and its look after being
 * interrupted. A test sets the player's record, reward level or points first, opens the menu and
 * reads its parts. A run costs 10 points, and the numbers chosen lie just around that price or
 * allow for two runs.
 */
using System;
using System.Globalization;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.LobbyNew.LobbyMenuType;

namespace Tests;

public sealed class SurvivalMenuTests(ServerFixture fixture) : LobbyTest(fixture)
{
    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    private static SurvivalMenu Menu => Lobby._survivalMenu;

    /// <summary>
    /// The reward level counts the rungs already paid, out of eleven: at 2 the third is
    /// highlighted, and at 11 none is left to highlight.
    /// </summary>
    [Theory]
    [InlineData(0, ">oooooooooo")]
    [InlineData(2, "xx>oooooooo")]
    [InlineData(11, "xxxxxxxxxxx")]
    public void The_ladder_marks_what_was_paid_and_what_comes_next(int level, string ladder)
    {
        Player.Survival.RewardLevel = level;
        var culture = Application.PlayerCulture;
        // A dot between thousands shows that the menu writes with the player's culture. It is put
        // back before the first assertion, so that a failed one does not leave it to other tests.
        Application.PlayerCulture = new CultureInfo("") { NumberFormat = { NumberGroupSeparator = "." } };
        OpenAt(Survival);
        Application.PlayerCulture = culture;
        var rows = Menu.SceneObject.FindAll<SurvivalReward>(onlyActive: true);
        Assert.Equal(ladder, string.Concat(rows.Select(row => row._highlight.Active ? '>' : row._value.Alpha < 1 ? 'x' : 'o')));
        Assert.Equal(("01:00:00", "30.000"), (rows[^1]._time.Value, rows[^1]._value.Value));
    }

    [Fact]
    public void Enter_pays_once_for_a_run_and_leaves_for_it()
    {
        // Enough for two runs, so paying twice would show as 0 points instead of 10.
        Own(ap: 20);
        OpenAt(Survival);
        Do(new(InputKind.KeyDown, Key: Key.Enter));
        Menu._startButton.Click();
        PassUntilLeft();

        Assert.Equal(SceneType.Survival, SceneChanger.CurrentScene);
        SignIn();
        Assert.Equal((1, 10), (Player.Survival.PlayCount, Player.ActPoint));
    }

    [Fact]
    public void A_point_that_grows_while_the_player_waits_lights_the_start_button()
    {
        Own(ap: 9);
        OpenAt(Survival);
        // The menu is already open at 9 points and has to notice the tenth by itself.
        Player.ActPoint++;
        Pass(1);
        Assert.Equal((true, 1), (Menu._startButton.IsInteractable, Menu._enter.Alpha));
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void The_start_button_is_lit_and_takes_clicks_only_with_enough_points(int points, bool canStart)
    {
        Own(ap: points);
        OpenAt(Survival);
        Assert.Equal(canStart ? 1 : 0, Menu._enter.Alpha);
        Click(Menu._startButton);
        Assert.Equal(canStart ? 1 : 0, Player.Survival.PlayCount);
    }

    [Fact]
    public void A_start_that_the_server_does_not_take_is_told_and_neither_counted_nor_played()
    {
        OpenAt(Survival);
        AssertRefusedStartChangesNothing(Menu._startButton);
    }

    [Fact]
    public void Left_in_the_middle_of_its_entrance_it_comes_back_whole()
    {
        Player.InitUnlockFlag("Lobby_Survival");
        OpenAt(Survival);
        var whole = Look();
        // Eleven rounds leave at different moments between 0.3 and 2.8 seconds.
        for (var seconds = 0.3f; seconds < 3; seconds += 0.25f)
        {
            Lobby.ToggleMenu(Lobby._prevMainMenu);
            Lobby.ToggleMenu(Menu);
            Pass(seconds);
            PressBack();
            Pass(0.8f);
            Enter(Survival);
            Assert.Equal(whole, Look());
        }

        // LookOf covers only the graphics, so the rings are added with their state, length and
        // radius; a ring without one of these gives an empty place. Dots, ruler and glow are left
        // out of the comparison.
        static string[] Look() =>
        [
            .. LookOf(Menu, graphic => graphic.SceneObject is not ({ Name: "Dot" } or { Name: "Ruler" }) && graphic != Menu._circle1Glow),
            .. Menu.SceneObject.FindAll<RingShape>(onlyActive: true).Select(ring => $"{ring.Renderer.Enabled} {(ring as ArcGauge)?.Length} {(ring as RadarOutline)?.Radius}"),
        ];
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_has_its_place_in_every_language(Language language)
    {
        Speak(language);
        (Player.Survival.BestTime, Player.Survival.LastTime) = (3768, 0);
        OpenAt(Survival);
        // 3768 seconds are 3600 + 2 * 60 + 48, and a time of 0 is written as dashes.
        Assert.Equal(("01:02:48", "--:--:--"), (Menu._bestTime.Value, Menu._lastTime.Value));
        CheckTexts(Menu);
    }
}
