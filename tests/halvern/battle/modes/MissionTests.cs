/*
 * Plays missions from start to result and checks what each leaves in the profile, on the server
 * and on the screen. Launch starts a battle as the lobby does, through the server, so its outcome
 * is recorded; Battle.Start takes a mission by name and leaves the profile alone. Rewrite,
 * BringTwo and Set change the shared mission and wave tables, so they have to run before the
 * battle reads them, either ahead of the start or in its Prepare step. Line.Left limits how many
 * more server calls get through, and SignIn comes before asserts on what must last beyond the
 * battle.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Tarn.Collections;
using Xunit;
using OperatingSystem = Halvern.Battle.OperatingSystem;
using Range = Tarn.Range;
using static Halvern.Battle.StageControllers.MissionStageController;

namespace Tests;

public sealed class MissionTests : ProfileTest
{
    /// <summary>
    /// Field initializers run before the base constructor, so this window exists even if the base
    /// class asks for Platform while it is being built.
    /// </summary>
    private readonly LinkWindow _window = new();

    public MissionTests(ServerFixture fixture) : base(fixture)
    {
        Game.Instance.Init(restartOnUnhandledException: false);
        SocialHelper.Instance.Authenticate();
    }

    /// <summary>
    /// The copy differs from the base platform in its window alone, so links that the game opens
    /// end up in _window.Links.
    /// </summary>
    protected override Platform Platform => base.Platform with { Window = _window };

    /// <summary>
    /// The cases stop at two moments, with the closing dialogue on the screen and at the result.
    /// Both expect the same record, so the payment has to be complete by the time the dialogue
    /// appears.
    /// </summary>
    [Theory]
    [InlineData(StageState.EndDialogue)]
    [InlineData(StageState.Result)]
    public void A_first_clear_pays_by_its_rank_opens_the_next_mission_and_lasts_from_the_last_dialogue_on(StageState last)
    {
        // Read before the battle, because the win moves Player.Mission on to the next mission:
        // Data would then belong to that one, and the balances would already hold the reward.
        var (data, stones, minerals) = (Player.Mission.Data!, Player.Cash(CashType.OutGamePowerstone), Player.Cash(CashType.TierUPCash));
        var battle = Launch();
        Assert.Equal(StageState.StartStory, battle.Mission.CurrentState);
        battle.SkipToFight();
        // The rank follows from the hull that is left. In these tests a whole hull earns 3, half
        // of it earns 2 and a tenth earns 1.
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint / 2);
        battle.Win();
        // Stops at the first moment the dialogue shows, which is the earlier of the two states
        // under test.
        battle.PlayUntil(() => battle.Mission._dialoguePlayer.SceneObject.Active);
        if (last == StageState.Result)
            battle.SkipToResult();

        Assert.Equal(last, battle.Mission.CurrentState);
        SignIn();
        var results = Player.Mission.Chapter.MissionResults;
        // The first entry is the mission just won. A ServerId above 0 on the second shows that the
        // next mission has been opened on the server too.
        Assert.Equal((2, 1, 2), (results[0].Rank, results[0].ClearCount, Player.TotalMissionRank));
        Assert.True(results[0].BestTime > 10 && results[1].ServerId > 0);
        // Stones are paid at twice the table's reward for the rank, minerals at once the table's.
        // The repeated clear in the next test follows the same factors.
        Assert.Equal(stones + 2 * data.GetReward(2), Player.Cash(CashType.OutGamePowerstone));
        Assert.Equal(minerals + data.GetMineralReward(2), Player.Cash(CashType.TierUPCash));
    }

    [Fact]
    public void Again_after_a_first_clear_plays_the_same_mission_and_a_worse_rank_pays_less_and_changes_no_record()
    {
        var battle = Launch();
        battle.SkipToFight();
        battle.Win();
        var result = battle.SkipToResult();
        // The win has already moved the index from 0 to 1, so the Again button has to bring it
        // back to 0, which the last asserts check.
        Assert.Equal(1, Player.Mission.MissionIndex);

        battle.Click(result._againButton);
        battle.Play(1);
        battle.Click(battle.Stage._restartWindow._restartButton);
        // The finished battle is played on until its scene is gone. Joining sooner would find the
        // old mission still current.
        battle.PlayUntil(() => Scenes.Current.Name != "Mission");
        battle = Battle.Join();
        battle.SkipToFight();
        // Taken in the second battle, so that the first clear's pay is already in the balances and
        // the difference is the second clear's alone.
        var (data, stones, minerals) = (battle.Mission.Data, Player.Cash(CashType.OutGamePowerstone), Player.Cash(CashType.TierUPCash));
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint * 0.9f);
        battle.Win();
        battle.SkipToResult();
        // The second clear earns rank 1, yet the record keeps rank 3 and the total stays 3. The
        // clear count alone goes up, to 2.
        Assert.Equal((0, 3, 2, 3), (Player.Mission.MissionIndex, Player.Mission.Rank, Player.Mission.ClearCount, Player.TotalMissionRank));
        Assert.Equal(
            (stones + 2 * data.GetReward(1), minerals + data.GetMineralReward(1)),
            (Player.Cash(CashType.OutGamePowerstone), Player.Cash(CashType.TierUPCash)));
    }

    [Fact]
    public void A_victory_that_is_left_from_beneath_the_pause_window_leaves_no_trace()
    {
        // The index counts from 0, so 9 is Mission_10, which is rewritten below. The server has to
        // open it before Launch may start it.
        Player.Mission.Set(9);
        Server.OpenNewMission(Player.Mission);
        Rewrite("Mission_10", new() { WaveIndex = 0 });
        var battle = Launch();
        battle.SkipToFight();
        // Taken after the launch, so that what the start itself changes, such as the play count,
        // is part of the baseline.
        var progress = Progress();
        // The order makes the case: the pause window opens first, the enemies die beneath it, and
        // the player quits from it before any result is shown.
        battle.PressKey(Key.Back);
        battle.KillAll();
        battle.Play(1);
        battle.Click(battle.Stage._pauseWindow._quitButtonText);
        battle.PlayUntil(() => Scenes.Current.Name != "Mission");
        Assert.Equal(progress, Progress());
    }

    [Fact]
    public void A_defeat_changes_nothing()
    {
        var battle = Launch();
        // The number of server calls is compared as well as the progress, so a defeat that
        // reported something without changing the profile would fail too.
        var (progress, calls) = (Progress(), Line.Calls.Count);
        battle.SkipToFight();
        battle.Play(5);
        battle.Hull.ApplyDamage(float.MaxValue);
        Assert.True(battle.SkipToResult()._failBackground.SceneObject.ActiveInScene);
        Assert.Equal((progress, calls), (Progress(), Line.Calls.Count));
    }

    [Fact]
    public void A_developers_start_changes_nothing_and_begins_again_for_nothing()
    {
        // Without Launch no play is counted and the server isn't told of a start, which is why the
        // play count must still be 0 at the end.
        var battle = Battle.Start(new() { Mission = "Mission_4" });
        var (progress, calls) = (Progress(), Line.Calls.Count);
        battle.SkipToFight();
        battle.Win();
        Assert.True(battle.SkipToResult()._successBackground.SceneObject.ActiveInScene);
        Assert.Equal((progress, calls, 0), (Progress(), Line.Calls.Count, Player.TotalMissionRank));

        // The scene object is kept instead of its name, so that a restart into another scene of
        // the same name still counts as a change.
        var scene = Scenes.Current;
        battle.Click(battle.Mission._resultWindow._againButton);
        battle.Play(1);
        battle.Click(battle.Stage._restartWindow._restartButton);
        battle.PlayUntil(() => Scenes.Current != scene, limit: 1);
        Assert.Equal("Mission_4", Battle.Join().Mission.Data.UniqueId);
        Assert.Equal((progress, calls, 0), (Progress(), Line.Calls.Count, Player.Mission.PlayCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_victory_leads_home_through_the_missions_cut_scene(bool wins)
    {
        // Both cases get the cut scene, so the outcome of the battle is the one thing that decides
        // whether it is shown.
        Set(Player.Mission.Data!, nameof(MissionData.EndCutScene), "decoscene01");
        var battle = Launch();
        battle.SkipToFight();
        if (wins)
            battle.Mission.Finish(Result.Success);
        else
            battle.Hull.ApplyDamage(float.MaxValue);
        battle.Click(battle.SkipToResult()._mainButtonText);

        // Ends at whichever comes first, the cut scene or the lobby; the assert below then tells
        // which it was. After a win a click has to end the cut scene before the lobby can follow.
        battle.PlayUntil(() => CutSceneController.HasInstance || Scenes.Current.Name == "Lobby(New)", limit: 2);
        Assert.Equal(wins, CutSceneController.HasInstance);
        if (wins)
            CutSceneController.Instance.OnClick();
        battle.PlayUntil(() => Scenes.Current.Name == "Lobby(New)", limit: 2);
    }

    [Fact]
    public void The_clock_runs_and_the_operator_types_without_garbage()
    {
        // With 5 seconds between the two interceptors, the second one's arrival stays out of the
        // measured frames.
        var battle = Battle.Start(new() { Mission = "Mission_1", Prepare = () => BringTwo("M01_W1", spawnDelay: 5) });
        battle.SkipToFight();
        // Gives the operator a line to type while the frames are measured.
        battle.Mission._operatingSystem.AddMessage(OperatingSystem.MessageType.BattleShipDurability80);
        var garbage = new long[30];
        // Each element is changed in place: it takes the negative count before the frame and adds
        // the count after it. With 1000 bytes before and 1024 after, 24 remain for that frame.
        foreach (ref var bytes in garbage.AsSpan())
        {
            bytes = -GC.GetAllocatedBytesForCurrentThread();
            battle.Play();
            bytes += GC.GetAllocatedBytesForCurrentThread();
        }

        // The frames in which a line begins are left out.
        Assert.True(garbage.Count(bytes => bytes > 0) < 10, string.Join(' ', garbage));
        // Accepts 00:00.90 to 00:01.09, so the clock must have run through the measured frames.
        Assert.Matches(@"^00:0(0\.9|1\.0)\d$", battle.Mission._time.Value);
    }

    [Fact]
    public void Without_a_count_down_or_a_wait_for_the_result_nothing_stands_still()
    {
        // The images of the count-down and the wait for the result are taken away after the start
        // but before the fight, since both are read from the running mission.
        var battle = Battle.Start(new() { Mission = "Mission_1" });
        (battle.Mission._startingCount._startingCountImgs, battle.Mission._resultWaitTime) = ([], 0);
        battle.SkipToTurrets();
        battle.InstallAndResume();
        // There is no assert here: the short limits do the checking. The fight has to begin within
        // 0.2 seconds and the result has to follow the sinking within 0.3.
        battle.PlayUntil(() => battle.Mission.CurrentState == StageState.InProgress, limit: 0.2f);
        battle.Hull.ApplyDamage(float.MaxValue);
        battle.PlayUntil(() => battle.Mission.CurrentState == StageState.Result, limit: 0.3f);
    }

    [Fact]
    public void A_wave_ends_after_its_wait_whatever_lives()
    {
        var battle = Battle.Start(new() { Mission = "Mission_1" });
        battle.SkipToFight();
        // The ship loses its turret, so it can't clear the wave, and can't be sunk either. That
        // leaves the wait of 2 seconds to bring on the next wave, and the enemies still alive at
        // the end prove it.
        battle.Ship.Require<TurretManagement>().Uninstall(0);
        DebugOptions.Current.ToggleInvincible();
        battle.Mission._waveEndWaitTime = 2;
        battle.PlayUntil(() => battle.Mission.CurrentWaveIndex == 1, limit: 30);
        Assert.NotEmpty(battle.Enemies);
    }

    [Fact]
    public void No_wave_comes_from_the_places_of_another()
    {
        var battle = Battle.Start(new() { Mission = "Mission_17" });
        // Puts the positions of all waves into one list. A place used twice, even within one wave,
        // makes the distinct count smaller than the length.
        var places = battle.Mission._waveInfos.SelectMany(wave => wave.Select(enemy => enemy.RelativePosition)).ToArray();
        Assert.Equal(places.Length, places.Distinct().Count());
    }

    [Fact]
    public void A_mission_opens_and_closes_with_a_dialogue_of_its_own()
    {
        var battle = Battle.Start(new() { Mission = "Mission_1" });
        AssertHeard(battle.Mission.Data.StartDialogueId);
        battle.SkipToFight();
        battle.Win();
        AssertHeard(battle.Mission.Data.EndDialogueId);

        // The text may still be in the middle of being typed, so what is shown has to be the
        // beginning of the dialogue's first record. Waiting for more than 10 characters matters,
        // because an empty text would be the beginning of anything.
        void AssertHeard(string dialogueId)
        {
            var player = battle.Mission._dialoguePlayer;
            battle.PlayUntil(() => player.SceneObject.Active && player._text.Value.Length > 10);
            Assert.StartsWith(player._text.Value, DialogueTable.Instance.GetDialogueData(dialogueId)!.Records[0].Text);
        }
    }

    [Fact]
    public void A_mission_brings_stones_of_its_own_and_each_wave_a_clock_of_its_own()
    {
        var battle = Battle.Start(new()
        {
            Mission = "Mission_1",
            Prepare = () =>
            {
                // Runs as part of the start, so the battle already finds the 30 stones and the
                // changed first two waves in the tables.
                var data = MissionTable.Instance.GetMissionData("Mission_1")!;
                Set(data, nameof(data.StartingPowerStone), 30);
                foreach (var id in data.Waves.Take(2))
                    BringTwo(id, spawnDelay: 3);
            },
        });
        // The mission's stones come on top of the ship's own and don't replace them.
        Assert.Equal(Player.Battleship.StartingPowerStone + 30, battle.Stones);

        battle.SkipToFight();
        for (var wave = 0; wave < 2; wave++)
        {
            battle.PlayUntil(() => battle.Enemies.Any());
            battle.KillAll();
            // One step lets the killed interceptor go, so that the next search doesn't find it
            // again.
            battle.Play();
            // PlayUntil returns the time that passed. The second interceptor is due 3 seconds
            // after the first in both waves; a clock carried over from the first wave would bring
            // the second wave's too early.
            Assert.Equal(3, battle.PlayUntil(() => battle.Enemies.Any()), 0.2f);
            battle.KillAll();
            battle.PlayUntil(() => battle.Mission.CurrentWaveIndex > wave, limit: 1);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_late_boss_must_die_within_its_time(bool dies)
    {
        // The boss comes 3 seconds into the first wave and has 5 seconds to live. The two cases
        // lie half a second to either side of that: 4.5 is in time, 5.5 is too late.
        var battle = Battle.Start(new() { Mission = "Mission_10", Prepare = () => Rewrite("Mission_10", new() { WaveIndex = 0, StartTime = 3, TimeLimit = 5 }) });
        battle.SkipToFight();
        Assert.Equal(3, battle.PlayUntil(() => battle.Mission.Boss is not null), 0.1f);
        Assert.True(battle.Mission._bossAlert.SceneObject.Active && battle.Mission._countdownTimer.SceneObject.Active);

        var boss = battle.Mission.Boss!;
        // Rewrite gave the mission a boss level of 7, which the boss has to take over.
        Assert.Equal(battle.Mission.Data.BossLevel, boss.Level);
        battle.Play(dies ? 4.5f : 5.5f);
        boss.Require<Health>().ApplyDamage(float.MaxValue);
        battle.Play();
        // By now the boss is dead or its time is up, so the outcome is settled. Sinking the ship
        // afterwards must turn neither the success nor the time-over into a defeat.
        battle.Hull.ApplyDamage(float.MaxValue);
        var result = battle.SkipToResult();
        Assert.True((dies ? result._successBackground : result._timeOverBackground).SceneObject.ActiveInScene);
    }

    [Theory]
    [InlineData(0, "mailto:help@example.org?subject=Nimbrel%20Test%20v")]
    [InlineData(1, "https://example.org/nimbrel")]
    public void The_end_of_a_chapter_opens_the_next_and_asks_for_an_opinion(int answer, string link)
    {
        Player.Mission.Set(9);
        Server.OpenNewMission(Player.Mission);
        // Null keeps the boss's own times and the mission's dialogues, which are clicked through
        // below.
        Rewrite("Mission_10", null);
        var battle = Launch();
        Assert.False(battle.Mission._reviewPrompt.IsOffered);
        // The mission's own prompt isn't offered here, as the line above asserts, so one with both
        // addresses takes its place before the win.
        battle.Mission._reviewPrompt = new("help@example.org", "https://example.org/nimbrel");
        battle.SkipToFight();
        battle.Win();
        battle.PlayUntil(() =>
        {
            // Through the dialogue, and through the card of the ship that was earned.
            battle.Click(new System.Numerics.Vector2(960, 20));
            return SelectWindow.Instance._isPlaying;
        });
        // Two questions come in turn. The first gets the answer under test, the second gets the
        // second button in both cases.
        foreach (var button in new[] { answer, 1 })
        {
            battle.Play(1);
            battle.Click(button == 0 ? SelectWindow.Instance._button1Title : SelectWindow.Instance._button2Title);
            battle.Play(1);
        }

        // Single also checks that the two answers together open one link and not two.
        Assert.StartsWith(link, Assert.Single(_window.Links));
        Assert.Equal((2, 0), (Player.Mission.ChapterNumber, Player.Mission.MissionIndex));
        SignIn();
        Assert.True(Player.ReviewComplete && Player.HasUnlockFlag("Battleship_Dreadnought"));
    }

    [Theory]
    [InlineData(3, "Chapter2Clear Chapter2PerfectClear")]
    [InlineData(2, "Chapter2Clear")]
    [InlineData(0, "")]
    public void A_chapters_achievements_ask_for_all_of_its_missions(int rankOfAnother, string achievements)
    {
        // The second argument is the chapter and the third the index in it, as (0, 3, 9) gives
        // Mission_30 further down. This is the first mission of chapter 2.
        Player.Mission.Set(0, 2, 0);
        Server.OpenNewMission(Player.Mission);
        // The slice holds the same result objects as the chapter, so changing them changes the
        // record. All get rank 3, then one is set apart: rank 2 gives a count of 1, cleared but
        // not perfect, and rank 0 gives a count of 0, not cleared at all.
        var others = Player.Mission.Chapter.MissionResults[1..];
        foreach (var result in others)
            (result.ClearCount, result.Rank) = (1, 3);
        (others[0].ClearCount, others[0].Rank) = (Math.Sign(rankOfAnother), rankOfAnother);
        var battle = Launch();
        battle.SkipToFight();
        // The hull is whole, so this mission earns full rank and the one set apart decides the
        // achievements.
        battle.Mission.Finish(Result.Success);
        battle.SkipToResult();
        Assert.Equal(achievements, string.Join(' ', SocialHelper.Instance.Progress.Where(achievement => achievement.Value == 100).Select(achievement => achievement.Key)));
    }

    [Theory]
    [InlineData("back")]
    [InlineData("focus")]
    [InlineData("clicks")]
    public void No_disturbance_at_any_moment_leaves_a_mission_stuck_or_paid_twice(string disturbance)
    {
        var stones = Player.Cash(CashType.OutGamePowerstone);
        var data = Player.Mission.Data!;
        var battle = Launch();
        var (mission, dice) = (battle.Mission, new Dice(5));
        var pause = battle.Stage._pauseWindow.SceneObject;
        // The condition plays the battle itself. Each round waits, kills the wave, disturbs,
        // waits, makes one sensible move and waits again, so the disturbance falls at changing
        // moments from the opening dialogue to the end.
        battle.PlayUntil(() =>
        {
            battle.Play(dice.Between(0, 0.4f));
            battle.KillAll();
            if (disturbance == "back")
                battle.PressKey(Key.Back);
            else if (disturbance == "focus")
                LoseFocus(battle);
            else
                DoubleClick(battle, battle.Stage.HUD._turretManagementButton);

            // What the player does meanwhile, to get on.
            battle.Play(dice.Between(0, 0.6f));
            // The move depends on what the disturbance left open. Enter answers the pause window,
            // a turret and a base are picked in the turret window, and otherwise a click moves a
            // dialogue on.
            if (pause.Active)
                battle.PressKey(Key.Enter);
            else if (battle.TurretWindow._state == ShowState.Active)
                DoubleClick(battle, battle.TurretWindow.TurretButtons[0], battle.TurretWindow.SceneObject.FindBelow<TurretBaseButton>()!, thenEnter: true);
            else
                battle.Click(new System.Numerics.Vector2(960, 20));
            battle.Play(dice.Between(0, 2f));
            return mission.CurrentState == StageState.Result;
        }, limit: 20);

        battle.SkipToResult();
        // The rank is read from the record because the disturbances may cost hull. A second
        // payment would break the equality whatever the rank.
        Assert.Equal(stones + 2 * data.GetReward(Player.Mission.Chapter.MissionResults[0].Rank), Player.Cash(CashType.OutGamePowerstone));
        battle.Click(mission._resultWindow._missionButton);
        battle.PlayUntil(() => Scenes.Current.Name == "Lobby(New)", limit: 3);
        // Each pause has to be undone by the time the lobby is reached, or time there would stand
        // still or run at a wrong pace.
        Assert.Equal(1, Clock.Scale);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_server_that_stops_in_the_report_is_told_of_and_nothing_is_paid_twice(int calls)
    {
        // The ship takes no damage in this win, hence the reward for rank 3.
        var (stones, reward) = (Player.Cash(CashType.OutGamePowerstone), 2 * Player.Mission.Data!.GetReward(3));
        WinAndLoseTheServerAfter(calls);
        // With no call or one call let through nothing is paid; with two the reward is there once,
        // even though the game has started again since.
        Assert.Equal(calls == 2 ? stones + reward : stones, Player.Cash(CashType.OutGamePowerstone));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_last_mission_opens_the_next_difficulty_only_with_its_clear(int calls)
    {
        Player.Mission.Set(0, 3, 9);
        Server.OpenNewMission(Player.Mission);
        Rewrite("Mission_30", new() { WaveIndex = 0 });
        WinAndLoseTheServerAfter(calls);
        // The player stays on the last mission either way. One call is enough to record the clear,
        // and the flag for the next difficulty comes with it.
        Assert.Equal(("Mission_30", calls == 1), (Player.Mission.MissionId, Player.HasUnlockFlag("Mission_Hard")));
    }

    /// <summary>The server takes a part of the report; then the player reads of it, and the game starts again.</summary>
    private void WinAndLoseTheServerAfter(int calls)
    {
        var battle = Launch();
        battle.SkipToFight();
        battle.Win();
        // Set after the launch, whose own calls would otherwise use up the count.
        Line.Left = calls;
        battle.SkipToResult();
        Assert.True(NoticeWindow.Instance._isPlaying);
        battle.PressKey(Key.Back);
        battle.PlayUntil(() => Scenes.Current.Name == "Logo", limit: 3);
        Assert.Equal(1, Clock.Scale);

        // The line has to work again before the wait, since the login can't succeed without it.
        // The callers then assert on what the new login brought.
        Line.Left = int.MaxValue;
        battle.PlayUntil(() => Server.IsLogin && !Server.HasFailed);
    }

    [Fact]
    public void One_press_of_the_back_key_closes_a_failure_that_came_with_the_player_into_battle()
    {
        // The start passes while the line still works. The next call fails before the scene
        // changes, so the failure is already there when the battle loads.
        Server.StartMission(Player.Mission);
        Line.Left = 0;
        Server.GetCaptain();
        SceneChanger.Load(SceneType.Mission);
        // A plain Seat is enough, as the test does nothing but let time pass and press a key.
        var seat = new Seat();
        seat.Play(3);
        PressBackAndRestart(seat);
    }

    [Fact]
    public void One_press_of_the_back_key_closes_a_failure_that_lies_over_a_reward()
    {
        Player.Mission.Set(9);
        Server.OpenNewMission(Player.Mission);
        // The zero defaults aren't null, so this removes the dialogues and brings the boss at the
        // start of the first wave.
        Rewrite("Mission_10", new());
        var battle = Launch();
        battle.SkipToFight();
        // The report passes; the ship that it brings isn't registered any more.
        Line.Left = 2;
        battle.Win();
        // Waits for the reward to be fully open, so that the key press meets both the failure and
        // the window beneath it.
        battle.PlayUntil(() => battle.Mission._resultWindow._unlockWindow._rewardWindow._state == ShowState.Active);
        PressBackAndRestart(battle);
    }

    /// <summary>
    /// The key is pressed once and the logo has 2 seconds to appear, so a failure that needed a
    /// second press would run into the limit.
    /// </summary>
    private static void PressBackAndRestart(Seat seat)
    {
        seat.PressKey(Key.Back);
        seat.PlayUntil(() => Scenes.Current.Name == "Logo", limit: 2);
    }

    /// <summary>What the lobby's start button does.</summary>
    private static Battle Launch()
    {
        // Raised before the server hears of the start, so StartMission receives the mission with
        // the new count. A refused start fails the test at once.
        Player.Mission.PlayCount++;
        Assert.True(Server.StartMission(Player.Mission));
        SceneChanger.Load(SceneType.Mission);
        return Battle.Join();
    }

    /// <summary>
    /// Plays a moment without focus, so that the game can notice the loss before the focus returns.
    /// </summary>
    private static void LoseFocus(Battle battle)
    {
        battle.HasFocus = false;
        battle.Play(0.1f);
        battle.HasFocus = true;
    }

    /// <summary>
    /// Clicks each widget twice in a row with no time played here in between. OfType drops the
    /// nulls, so leaving out the second widget simply shortens the list.
    /// </summary>
    private static void DoubleClick(Battle battle, Component first, Component? second = null, bool thenEnter = false)
    {
        foreach (var widget in new[] { first, first, second, second }.OfType<Component>())
            battle.Click(widget);
        battle.Play(0.5f);
        if (thenEnter)
            battle.PressKey(Key.Enter);
    }

    /// <summary>Gives a boss mission the Herald, who has no acts to wait for; with other times, it loses its dialogues too, and he gets a level of his own.</summary>
    private static void Rewrite(string missionId, Times? times)
    {
        var data = MissionTable.Instance.GetMissionData(missionId)!;
        // The with expression makes a copy, so the table doesn't change until Set writes it back
        // below. A mission without a boss would throw here.
        var boss = data.Boss! with { EnemyId = "Fle_PrismHerald" };
        Set(data, nameof(data.Boss), times is null ? boss : boss with { WaveIndex = times.WaveIndex, StartTime = times.StartTime, TimeLimit = times.TimeLimit });
        if (times is null)
            return;
        Set(data, nameof(data.BossLevel), 7f);
        Set(data, nameof(data.StartDialogueId), "");
        Set(data, nameof(data.EndDialogueId), "");
    }

    /// <summary>Lets a wave bring two interceptors and nobody else.</summary>
    private static void BringTwo(string waveId, float spawnDelay)
    {
        // The cast reaches the changeable list inside the read-only one, so clearing it changes
        // the wave for everyone who reads the table afterwards.
        var groups = ((ReadOnlyList<WaveSpawnGroupData>)WaveTable.Instance.GetWaveData(waveId)!.SpawnGroups).Items;
        groups.Clear();
        groups.Add(new(0, new Range(0, 0), new Range(1200, 1200), [new("Cre_Interceptor", 2, spawnDelay)]));
    }

    /// <summary>
    /// Writes through reflection, so a wrong property name shows up when the test runs and not when
    /// it compiles. The callers use nameof to rule that out.
    /// </summary>
    private static void Set(MissionData data, string property, object value) => typeof(MissionData).GetProperty(property)!.SetValue(data, value);

    /// <summary>
    /// A test names the times it cares about; the rest are 0, which means the first wave and its
    /// very beginning.
    /// </summary>
    private sealed record Times(int WaveIndex = 0, float StartTime = 0, float TimeLimit = 0);

    /// <summary>
    /// Notes links instead of opening them, and ignores Quit, so the game can't end the test run.
    /// </summary>
    private sealed class LinkWindow : IWindow
    {
        public List<string> Links { get; } = [];

        public int TargetFrameRate { get; set; }

        public string SystemLanguage => "English";

        public string PlatformName => "Test";

        public void OpenLink(string address) => Links.Add(address);

        public void Quit()
        {
        }
    }
}
