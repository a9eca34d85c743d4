/*
 * Runs the mission and survival result windows on simulated time and compares what they show with
 * what they were told. A mission test makes its window, reports the outcome with SetSuccess or
 * SetFail, calls Show and lets Pass run the clock before it reads the fields. The best time has to
 * be in place before the window is made, since the window is judged by the value of that moment.
 */
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

public sealed class ResultWindowTests(ServerFixture fixture) : BattleWindowTest(fixture)
{
    /// <summary>
    /// Seconds for Pass, enough for the count and the medals to be over when the checks run.
    /// </summary>
    private const float WholeShow = 14;

    /// <summary>
    /// 349 and 350 stand on either side of the second rank's border. A hull of 0.2 is shown as 1,
    /// not 0, and 5000 is shown as 1,000.
    /// </summary>
    [Theory]
    [InlineData(0.2f, "1", 1)]
    [InlineData(349, "349", 1)]
    [InlineData(350, "350", 2)]
    [InlineData(700, "700", 3)]
    [InlineData(5000, "1,000", 3)]
    public void The_hull_earns_the_medals_and_the_rewards_of_its_rank(float hitPoint, string shown, int rank)
    {
        var (window, reviews) = (MakeResult(), 0);
        // 83.456 seconds are 1 minute and 23.456 seconds; the last digit is cut, not rounded,
        // which gives 01:23.45.
        window.SetSuccess(hitPoint, 83.456f, null);
        window.Show(isShowReiview: true, () => reviews++);
        // A defeat reported while the victory is on show must change nothing, hence the check of
        // the success background below.
        window.SetFail(isTimeOver: true);
        Pass(WholeShow);

        var reward = Player.Mission.Data!.Rewards[rank - 1];
        Assert.Equal(rank, Medals(window));
        Assert.Equal([shown, "01:23.45", $"{reward.Mineral}", $"{reward.Reward:#,0}"], Numbers(window));
        Assert.True(window._successBackground.SceneObject.Active && window._rewardButton._multipleRewardImage[0].Enabled);
        Assert.All(window._clearRankEffects, burst => Assert.True(burst.IsStopped));
        Assert.Equal(1, reviews);
    }

    [Fact]
    public void One_long_frame_in_the_count_loses_no_medal()
    {
        var window = MakeResult();
        window.SetSuccess(720, 60, null);
        window.Show(isShowReiview: false, null);
        while (Medals(window) == 0)
            Tick();
        // A single frame of three seconds jumps over the moments at which the other two medals are
        // due, and both must still be given.
        Tick(1, seconds: 3);
        Pass(3);

        Assert.Equal(3, Medals(window));
    }

    [Theory]
    [InlineData(float.PositiveInfinity, 1)]
    [InlineData(61, 1)]
    [InlineData(60, 0)]
    public void Only_a_shorter_time_is_a_record(float bestTime, float mark)
    {
        Player.Mission.BestTime = bestTime;
        var window = MakeResult();
        // The best time is overwritten once the window exists. If the window read it as late as
        // SetSuccess, the run of 60 would meet a 60 and the record over 61 would be lost.
        Player.Mission.BestTime = 60;
        window.SetSuccess(500, 60, null);
        window.Show(isShowReiview: false, null);
        Pass(WholeShow);

        Assert.Equal((mark, 0), (window._newRecordAdditive.Alpha, window._newRecord.Alpha));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_defeat_counts_nothing_and_Enter_offers_another_try(bool isTimeOver)
    {
        var window = MakeResult();
        window.SetFail(isTimeOver);
        window.Show(isShowReiview: false, () => Assert.Fail("Nobody asked for it."));
        Pass(4);
        Assert.Equal((!isTimeOver, isTimeOver), (window._failBackground.SceneObject.Active, window._timeOverBackground.SceneObject.Active));
        Assert.Equal(["0", "--:--.--", "-", "-"], Numbers(window));
        Assert.Equal(0, Medals(window));

        PressEnter();
        Pass(0.5f);
        Assert.True(window._restartWindow.SceneObject.Active);
        Assert.Equal(SceneType.NONE, Target);
    }

    [Fact]
    public void Unlocks_come_one_at_a_time_and_nothing_leaves_before_the_buttons_stand()
    {
        var window = MakeResult();
        window.SetSuccess(1000, 60, ["Battleship_Nautilus", "Battleship_Dreadnought"]);
        window.Show(isShowReiview: false, null);
        // Click, Enter and Back come while the show still runs, and none of them may leave the
        // window or skip an unlock.
        Mouse.Click(window._mainButtonText);
        PressEnter();
        PressBack();
        Pass(WholeShow);

        foreach (var name in new[] { "Nautilus", "Dreadnought" })
        {
            Pass(3);
            Assert.Equal((name, ShowState.Activating), (window._unlockWindow._name.Value, window._state));
            Mouse.Click(window._mainButtonText);
            // The second click must not count for the next unlock, or Dreadnought would be gone
            // before the loop asks for it.
            Mouse.Click(window._mainButtonText);
        }
        Pass(1);
        PressBack();
        Pass(1);
        Assert.Equal((ShowState.Active, SceneType.NONE), (window._state, Target));
    }

    [Theory]
    [InlineData(true, LobbyMenuType.PrevMainMenu)]
    [InlineData(false, LobbyMenuType.Mission)]
    public void The_buttons_lead_home_or_back_to_the_menu(bool goesHome, LobbyMenuType menu)
    {
        LobbyManager.MenuType = LobbyMenuType.Mission;
        var window = MakeResult();
        window.SetFail(isTimeOver: false);
        window.Show(isShowReiview: false, null);
        Pass(4);
        Mouse.Click(goesHome ? window._mainButtonText : window._missionButtonText);
        // The first click decides; this one, on the other button, comes too late to change the
        // menu.
        Mouse.Click(goesHome ? window._missionButtonText : window._mainButtonText);
        PassUntilLeft();

        Assert.Equal((SceneType.Lobby, menu), (Target, LobbyManager.MenuType));
    }

    /// <summary>
    /// 3725.4 seconds are 1 hour, 2 minutes and 5 seconds. With a best time of 0 the new time is
    /// shown as the best and earns the mark; an equal time earns none.
    /// </summary>
    [Theory]
    [InlineData(0, "01:02:05", 1)]
    [InlineData(3725.4f, "01:02:05", 0)]
    [InlineData(4000, "01:06:40", 0)]
    public void A_survival_shows_its_figures_and_each_of_its_rewards(float bestTime, string best, float mark)
    {
        var window = MakeSurvivalResult(bestTime);
        List<SurvivalRewardData> rewards = [new(1, 60, 500, false), new(2, 120, 900, true)];
        window.Set(3725.4f, waveCount: 0, reward: 37250, rewards);
        window.Show();
        Pass(10);
        Assert.Equal(["01:02:05", "0", best, "37,250"], [window._time.Value, window._wave.Value, window._bestTime.Value, window._reward.Value]);
        Assert.Equal(mark, window._newRecordAdditive.Alpha);

        foreach (var reward in new[] { "+500", "+900" })
        {
            Pass(3);
            Assert.Equal(reward, window._rewardWindow._reward.Value);
            PressBack();
        }
        // The window takes the rewards out of the caller's own list as it shows them.
        Assert.Empty(rewards);
        Pass(1);
        PressEnter();
        PassUntilLeft();
        Assert.Equal(SceneType.Lobby, Target);
    }

    private static int Medals(MissionResultWindow window) => window._clearRankIcons.Count(medal => medal.Alpha > 0);

    private static string[] Numbers(MissionResultWindow window) =>
        [window._hitPoint.Value, window._time.Value, window._mineralReward.Value, window._reward.Value];
}
