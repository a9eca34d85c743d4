/*
 * Plays the mission menu and its extra twin in the lobby with clicks and passing time. A test
 * first sets what the player has cleared or owns, then opens the menu, since the menu picks its
 * chapter, difficulty and mission on opening. Row and Wheel boil the screen down to short strings,
 * so one comparison covers all missions or chapters. Tests that start a mission go on until the
 * lobby is left and then look at the player's points and play count.
 */
using System;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.LobbyNew.LobbyMenuType;
using static Halvern.StringTable;

namespace Tests;

public sealed class MissionMenuTests(ServerFixture fixture) : LobbyTest(fixture)
{
    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    /// <summary>
    /// Read anew at each use, so Row and Wheel follow whichever of the two menus is open. Any type
    /// but Extra gives the story menu.
    /// </summary>
    private static MissionMenu Menu => LobbyManager.MenuType == Extra ? Lobby._extraMenu : Lobby._missionMenu;

    /// <summary>The missions as they look: # locked, > chosen, o open, and the stars of a cleared one.</summary>
    private static string Row => string.Concat(Menu._missionItems.Select(item =>
        item._lockIcon.Alpha > 0 ? "#"
        : item._playIcon.Alpha > 0 ? ">"
        : item._resultItem._background.Alpha > 0 ? $"{item._resultItem._ranks.Count(star => star.Alpha > 0)}"
        : "o"));

    /// <summary>The numbers of the chapters that are seen, from the top; the bright one in brackets.</summary>
    private static string Wheel => string.Join(' ',
        from slot in Menu._chapters
        where slot._inactive.Alpha + slot._active.Alpha > 0
        orderby slot._rect.Y descending
        select slot._active.Alpha > 0 ? $"[{slot.Index + 1}]" : $"{slot.Index + 1}");

    /// <summary>
    /// A chapter of the story has ten missions, and the pretended stars run 3, 2, 1 over and over.
    /// With 15 cleared, the second chapter shows missions 11 to 15 as 21321, the 16th as chosen and
    /// four locked. With 90 all are cleared, so the last one is chosen, and its play icon hides its
    /// star.
    /// </summary>
    [Theory]
    [InlineData(Mission, 0, ">#########", "3 [1] 2")]
    [InlineData(Mission, 15, "21321>####", "1 [2] 3")]
    [InlineData(Mission, 90, "132132132>", "2 [3] 1")]
    [InlineData(Extra, 3, "321>####", "[1]")]
    public void It_opens_at_the_players_place_with_everything_open_up_to_the_next_mission(LobbyMenuType type, int cleared, string row, string wheel)
    {
        Past.Pretend(cleared, isExtra: type == Extra);
        OpenAt(type);
        Assert.Equal((row, wheel), (Row, Wheel));
        Assert.Equal(type == Extra ? 0 : 3, Menu.SceneObject.FindAll<DifficultyItem>(onlyActive: true).Count);
        Assert.Equal(type != Extra, Menu._chapterWheelUp.SceneObject.ActiveInScene);
    }

    [Fact]
    public void Locked_missions_and_difficulties_take_no_click()
    {
        Past.Pretend(1);
        OpenAt(Mission);
        // One mission is cleared and the second is next, so index 2 is the first locked one; the
        // second difficulty is locked as well.
        Click(Menu._missionItems[2]._toggle);
        Click(Menu._difficultyItems[1]._toggle);
        Pass(1);
        Assert.Equal(("3>########", 0), (Row, Player.Difficulty));

        // The choice moves back to the cleared mission. The second one stays open without a star,
        // which turns > into o.
        Choose(0);
        Assert.Equal(">o########", Row);
        Assert.Equal("01:23.45", Menu._missionItems[0]._resultItem._bestTime.Value);
    }

    [Fact]
    public void A_place_in_a_locked_difficulty_is_left_for_the_last_open_one()
    {
        Past.Pretend(3);
        // Three cleared missions do not open the second difficulty, so opening the menu has to set
        // the player's own difficulty back to 0 too.
        Player.Difficulty = 1;
        OpenAt(Mission);
        Assert.Equal(("321>######", 0), (Row, Player.Difficulty));
    }

    [Fact]
    public void The_wheel_goes_round_and_only_the_chosen_chapter_can_be_started()
    {
        Past.Pretend(15);
        OpenAt(Mission);
        // The rows build on each other, each starting from the chapter where the last one ended.
        // Chapter 3 is locked and chapter 1 is done, so neither holds the chosen mission and only
        // chapter 2 lets the player start.
        foreach (var (arrow, wheel, row, canStart) in new[]
        {
            (Menu._chapterWheelUp, "2 [3] 1", "##########", false),
            (Menu._chapterWheelUp, "3 [1] 2", "3213213213", false),
            (Menu._chapterWheelDown, "2 [3] 1", "##########", false),
            (Menu._chapterWheelDown, "1 [2] 3", "21321>####", true),
        })
        {
            // The second click falls into the turn.
            Click(arrow);
            // If this click counted, two steps up from chapter 2 would end at chapter 1, but the
            // first row expects chapter 3.
            Click(arrow);
            Pass(1);
            Assert.Equal((wheel, row, canStart), (Wheel, Row, Menu._startButton.IsInteractable));
            Assert.Equal(canStart, Menu._missionTitle.SceneObject.FindUpwards<Group>()!.Alpha == 1);
        }
    }

    [Fact]
    public void Long_frames_let_no_mission_of_a_locked_chapter_be_chosen()
    {
        Past.Pretend(19);
        OpenAt(Mission);
        // With 19 cleared, the tenth mission of chapter 2 is open, while the one that takes its
        // place in chapter 3 is locked. A coarse frame must not leave the toggle open in between.
        Click(Menu._chapterWheelUp);
        for (var frame = 0; frame < 12; frame++)
        {
            Tick(1, 0.2);
            var last = Mouse.CenterOf(Menu._missionItems[9]._toggle);
            // Asks what a click at the centre of the item would hit in this frame, instead of
            // trusting a flag.
            Assert.NotSame(Menu._missionItems[9]._toggle.SceneObject, Interface.FindAt(last));
        }
    }

    [Fact]
    public void Another_difficulty_keeps_the_wheel_and_brings_its_own_place()
    {
        // The first difficulty takes 30 of these, which leaves two cleared in the second, where
        // the menu opens.
        Past.Pretend(32);
        OpenAt(Mission);
        Click(Menu._difficultyItems[0]._toggle);
        Pass(1);
        Assert.Equal(("3 [1] 2", "3213213213", false), (Wheel, Row, Menu._startButton.IsInteractable));

        Click(Menu._difficultyItems[1]._toggle);
        Pass(1);
        Assert.Equal(("32>#######", true, 1), (Row, Menu._startButton.IsInteractable, Player.Difficulty));
    }

    [Fact]
    public void A_description_that_is_set_at_once_ends_the_typing_of_the_last_one()
    {
        Past.Pretend(55);
        OpenAt(Mission);
        Choose(0);
        // Choose waits only 0.3 seconds, so the text must have begun but be at most half typed.
        Assert.InRange(Menu._missionDescription.Value.Length, 1, GetText("Mission_51_ClearDescription").Length / 2);

        Click(Menu._difficultyItems[0]._toggle);
        // Six seconds give the old typing time to write over the new text, should it still be
        // running.
        Pass(6);
        Assert.Equal(GetText("Mission_30_ClearDescription"), Menu._missionDescription.Value);
    }

    /// <summary>
    /// Tags take no step of their own: the four characters a, b, line break and c give four stages,
    /// and a tag still open at a stage is closed for it.
    /// </summary>
    [Fact]
    public void Typing_keeps_every_colour_tag_closed() => Assert.Equal(
        ["a", "a<color=#6FE6FF>b</color>", "a<color=#6FE6FF>b\n</color>", "a<color=#6FE6FF>b\n</color>c"],
        MissionMenu.TypingStages("a<color=#6FE6FF>b\n</color>c"));

    /// <summary>
    /// The timeout can only strike while the test awaits, so the typing runs on another thread; a
    /// loop without end would otherwise block the test itself.
    /// </summary>
    [Fact(Timeout = 10_000)]
    public async Task An_unclosed_tag_is_typed_as_it_stands_without_hanging()
    {
        var text = "<color=#6FE6FF>" + new string(' ', 200);
        Assert.Equal(text, await Task.Run(() => MissionMenu.TypingStages(text).Last(), TestContext.Current.CancellationToken));
    }

    [Theory]
    [InlineData(Mission, "Mission_2")]
    [InlineData(Extra, "Mission_20002")]
    public void Start_pays_once_for_the_chosen_mission_and_leaves_for_it(LobbyMenuType type, string id)
    {
        Player.SetUnlockFlag("Extra_Normal");
        Past.Clear(2, isExtra: type == Extra);
        Own(ap: 12);
        OpenAt(type);
        Choose(1);
        Click(Menu._startButton);
        // This second click comes straight after the first, before any time has passed, and must
        // neither pay nor count again.
        Menu._startButton.Click();
        PassUntilLeft();

        Assert.Equal((SceneType.Mission, type == Extra), (SceneChanger.CurrentScene, Player.IsPlayerExtra));
        // The numbers are compared after signing in, so they are those a new session begins with.
        SignIn();
        var played = type == Extra ? Player.ExtraMission : Player.Mission;
        Assert.Equal((id, 1, 12 - played.Data!.Ap), (played.MissionId, played.PlayCount, Player.ActPoint));
    }

    [Fact]
    public void The_last_point_that_was_missing_grows_while_the_player_waits()
    {
        var price = Player.Mission.Data!.Ap;
        Own(ap: price - 1);
        OpenAt(Mission);
        Own(ap: price);
        // The menu needs a frame to notice the new point, or the click would meet a button that is
        // still off.
        Tick();
        Click(Menu._startButton);
        PassUntilLeft();
        Assert.Equal(0, Player.ActPoint);
    }

    [Fact]
    public void Too_few_points_start_nothing()
    {
        Own(ap: 1);
        OpenAt(Mission);
        Assert.Equal((false, "2"), (Menu._startButton.IsInteractable, Menu._startButtonApText.Value));

        Line.Calls.Clear();
        Click(Menu._startButton);
        // Calling the handler directly goes past the disabled button, so the handler has to check
        // the points as well.
        Menu.OnClickStart();
        Pass(1);
        Assert.Empty(Line.Calls);
        Assert.Equal(("Lobby(New)", 0), (Scenes.Current.Name, Player.Mission.PlayCount));
    }

    [Fact]
    public void A_start_that_the_server_does_not_take_is_told_and_neither_counted_nor_played()
    {
        OpenAt(Mission);
        AssertRefusedStartChangesNothing(Menu._startButton);
    }

    [Fact]
    public void Left_in_the_middle_of_its_entrance_a_turn_or_a_text_it_comes_back_whole()
    {
        Past.Pretend(45);
        OpenAt(Mission);
        var whole = LookOf(Menu, IsStill);
        // Twelve rounds leave the menu at different moments. The remainder shifts the second wait
        // too: after 0.45 seconds it is 0.05, after 1.05 it is 0.25.
        for (var seconds = 0.3f; seconds < 2; seconds += 0.15f)
        {
            Lobby.ToggleMenu(Lobby._prevMainMenu);
            Lobby.ToggleMenu(Lobby._missionMenu);
            Pass(seconds);
            Click(Menu._missionItems[2]._toggle);
            Click(Menu._chapterWheelDown);
            Pass(seconds % 0.4f);
            PressBack();
            Pass(0.8f);
            Enter(Mission);
            Assert.Equal(whole, LookOf(Menu, IsStill));
        }

        // The caret and the two arrows are left out, as their look may differ between two moments
        // of a menu at rest.
        static bool IsStill(Graphic graphic) => graphic.Find<Caret>() is null && graphic != Menu._chapterWheelUp && graphic != Menu._chapterWheelDown;
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_mission_has_room_for_its_texts_and_is_typed_into_the_same_lines(Language language)
    {
        Speak(language);
        Past.Pretend(90);
        OpenAt(Mission);
        CheckTexts(Menu);

        var missions = Player.StoryChapters().Values.Concat(Player.ExtraChapters().Values)
            .SelectMany(track => track).SelectMany(chapter => chapter.Data!.MissionIds).Select(id => MissionTable.Instance.GetMissionData(id)!).ToList();
        Assert.NotEmpty(missions);
        var (title, description) = (Menu._missionTitle, Menu._missionDescription);
        // Each mission is described both as cleared and as not, since Describe is told which and
        // either text needs its room.
        foreach (var (mission, isCleared) in missions.SelectMany(mission => new[] { (mission, false), (mission, true) }))
        {
            Menu.Describe(mission, isCleared, isAnimated: false);
            Tick();
            CheckRoom(title);
            CheckRoom(description);
            CheckRoom(Menu._missionTip);
            Assert.NotNull(Menu._missionDescriptionPortrait.Sprite);

            // The typed text, with its breaks put in beforehand, must fill as many lines as the
            // finished one, or words would jump to another line during typing. No break may fall
            // inside a tag, where it would spoil the markup.
            var lines = description.LinesOf(description.Value).Count;
            var typed = MissionMenu.TypingStages(Menu.WithLineBreaks(description.Value)).Last();
            Assert.Equal(lines, description.LinesOf(typed).Count);
            Assert.DoesNotMatch(@"<[^>]*\n", typed);
        }

        Lobby.ToggleMenu(Lobby._extraMenu);
        Pass(2);
        CheckTexts(Menu);
    }

    /// <summary>
    /// The short wait takes in the click but leaves the description in the middle of its typing,
    /// which one of the tests relies on.
    /// </summary>
    private void Choose(int mission)
    {
        Click(Menu._missionItems[mission]._toggle);
        Pass(0.3f);
    }
}
