/*
 * Plays survival runs and checks their pay, the order of groups and bosses, and how a run ends.
 * Most tests first change the survival tables through OpenOnly or Rewrite and then call Launch,
 * which starts a run as the lobby does and skips to the fight; MeetHerald goes on to the first
 * boss. The changes have to come before the run starts, because the controller picks its groups
 * from those tables. KillUntil then carries a run forward to the state under test.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.StageControllers;
using Xunit;
using static Halvern.Battle.StageControllers.SurvivalStageController;

namespace Tests;

public sealed class SurvivalTests : ProfileTest
{
    public SurvivalTests(ServerFixture fixture) : base(fixture)
    {
        Game.Instance.Init(restartOnUnhandledException: false);
        SocialHelper.Instance.Authenticate();
    }

    /// <summary>
    /// This is the table's own list and no copy, so OpenOnly can change the game by writing to it.
    /// The same holds for Bosses.
    /// </summary>
    private static List<int> OpeningLevels => Hidden<List<int>>(SurvivalMissionTable.Instance, "_selectIdexList");

    private static List<SurvivalBossData> Bosses => Hidden<List<SurvivalBossData>>(SurvivalBossTable.Instance, "_list");

    [Fact]
    public void A_run_pays_for_its_seconds_and_each_reward_that_may_be_paid_and_all_of_it_lasts()
    {
        var rewards = SurvivalRewardTable.Instance.SurvivalRewardList;
        rewards.Clear();
        // Each whole second pays 10 stones. The first run lasts 4.9 seconds and earns 40, plus 100
        // and 2000 for passing 1 and 2 seconds. The second earns 30 and the repeatable 100, but
        // not the 2000 again. The reward at 60 seconds is out of reach for both.
        rewards.AddRange([new(1, 1, 100, Repeatable: true), new(2, 2, 2000, Repeatable: false), new(3, 60, 30000, Repeatable: true)]);
        foreach (var (seconds, paid) in new[] { (4.9f, 40 + 100 + 2000), (3.5f, 30 + 100) })
        {
            var stones = Player.Cash(CashType.OutGamePowerstone);
            var battle = Launch();
            battle.Play(seconds);
            battle.Hull.ApplyDamage(float.MaxValue);
            // The result window follows the sinking after 2 seconds.
            Assert.Equal(2, battle.PlayUntil(() => battle.Survival._resultWindow.SceneObject.Active), 0.15f);
            Assert.True(TimeHelper.Instance.IsPaused);

            SignIn();
            Assert.Equal(stones + paid, Player.Cash(CashType.OutGamePowerstone));
            Assert.Equal(seconds, Player.Survival.LastTime, 0.05f);
        }
        Assert.Equal((2, 2), (Player.Survival.CompleteCount, Player.Survival.RewardLevel));
        // The shorter second run sets LastTime but leaves the best time at 4.9.
        Assert.Equal(4.9f, Player.Survival.BestTime, 0.05f);
        // The leaderboard counts in thousandths of a second, so 4.9 seconds is about 4900.
        Assert.InRange(Settings.Get("DummyLeaderboards." + DummySocialPlatform.SurvivalBestTime, 0), 4850, 4950);
    }

    [Fact]
    public void Every_group_comes_with_its_boss_when_its_level_is_reached_and_never_twice_in_a_row()
    {
        var battle = Launch();
        DebugOptions.Current.ToggleInvincible();
        var played = new List<int>();
        // Goes on until each group has been seen and more groups have been played than there are
        // levels, so that the last level is also met again.
        while (played.Distinct().Count() < Bosses.Count || played.Count <= SurvivalLevelTable.Instance.MaxLevel)
        {
            var group = battle.Survival.CurrentGroupIndex;
            // Past the end of the table the last level stays in force.
            var level = SurvivalLevelTable.Instance.GetSurvivalLevelData(Math.Min(played.Count, SurvivalLevelTable.Instance.MaxLevel - 1))!;
            // A group may come once the level has reached its opening level, and it mustn't be the
            // one just played.
            Assert.True(OpeningLevels[group] <= level.LevelIndex && (played.Count == 0 || played[^1] != group));
            Assert.Equal(level.EnemyLevel, battle.Stage.MissionLevel);
            played.Add(group);

            TimeHelper.Instance.TimeScale = 8;
            // The pattern passes over a dead boss, who may still be the one left from the group
            // before.
            battle.KillUntil(() => battle.Survival.Boss is { GetHealth.IsDead: false });
            var boss = battle.Survival.Boss!;
            Assert.Equal((Bosses[group].BossData.EnemyId, level.BossLevel), (boss.Data.UniqueId, boss.Level));
            battle.KillUntil(() => battle.Survival.CurrentState == StageState.WaitingChange);
        }
        Assert.Equal($"{played.Count}", battle.Survival._wave.Value);
    }

    [Fact]
    public void A_boss_comes_with_the_last_wave_of_its_group()
    {
        // Gives each group a second wave equal to its first, so that "last wave" and "first wave"
        // are no longer the same.
        foreach (var waves in SurvivalMissionTable.Instance.SurvivalData.Values)
            waves["Again"] = waves.Values.First();
        var battle = Launch();
        battle.KillUntil(() => battle.Survival.CurrentWaveIndex == 1);
        Assert.Null(battle.Survival.Boss);
        battle.KillUntil(() => battle.Survival.Boss is not null);
        // The label counts from 1, the index from 0.
        Assert.Equal((1, "2"), (battle.Survival.CurrentWaveIndex, battle.Survival._wave.Value));
    }

    /// <summary>Where nobody sinks it, the boss's time ends the run.</summary>
    [Fact]
    public void Not_even_the_fastest_ship_can_fly_straight_on_for_ever()
    {
        var blades = SurvivalMissionTable.Instance.FindGroupIndexByKey("Blades");
        Battle.Load(new() { Ship = "Nautilus", Tier = 6, Prepare = () => OpenOnly(blades) }, "Survival");
        var battle = Battle.Join();
        battle.SkipToFight();
        DebugOptions.Current.ToggleInvincible();
        // Nobody can sink the ship and its guns may not reach the boss, so the run has to end by
        // the boss's time, between 3 and 7 minutes in.
        Assert.InRange(battle.PlayUntil(() => battle.Survival.CurrentState == StageState.WaitingResult, limit: 7 * 60), 3 * 60, 7 * 60);
    }

    [Theory]
    [InlineData("ship, boss")]
    [InlineData("boss, ship")]
    [InlineData("boss, wait, ship")]
    public void A_death_beside_the_bosses_settles_the_run_and_starts_no_group(string deaths)
    {
        var battle = MeetHerald();
        var boss = battle.Survival.Boss!.Require<Health>();
        // Plays the deaths in the order given. The pause of 3.5 seconds lets the ship sink some
        // time after the boss instead of in the same moment.
        foreach (var who in deaths.Split(", "))
        {
            if (who == "wait")
                battle.Play(3.5f);
            else
                (who == "boss" ? boss : battle.Hull).ApplyDamage(float.MaxValue);
        }
        battle.PlayUntil(() => battle.Survival._resultWindow._state == ShowState.Active);
        // In each order the run counts once, the label stays at the first group, and the result
        // shows no group completed.
        Assert.Equal(("1", "0", 1), (battle.Survival._wave.Value, battle.Survival._resultWindow._wave.Value, Player.Survival.CompleteCount));
    }

    [Fact]
    public void A_boss_that_outlasts_its_time_ends_the_run_and_can_sink_the_ship_no_more()
    {
        // The boss comes after half a second and has 2 seconds, so the run must stop 2 seconds
        // after he appears.
        var battle = MeetHerald(boss => boss with { StartTime = 0.5f, TimeLimit = 2 });
        Assert.Equal(2, battle.PlayUntil(() => battle.Survival.CurrentState == StageState.WaitingResult), 0.15f);
        // The run is settled by now, so even this blow must leave the ship alive.
        battle.Hull.ApplyDamage(1e9f);
        battle.KillUntil(() => battle.Survival._resultWindow.SceneObject.Active);
        Assert.Equal((false, 1), (battle.Hull.IsDead, Player.Survival.CompleteCount));
    }

    [Fact]
    public void A_group_can_outlast_its_boss_and_pays_its_bonus_when_it_ends()
    {
        var battle = MeetHerald();
        // Switched off, so that the boss's death no longer ends the group and the enemies left
        // have to be beaten first.
        battle.Survival._isChangeOnBossDie = false;
        battle.Survival.Boss!.Require<Health>().ApplyDamage(float.MaxValue);
        battle.Play(1);
        Assert.Equal(StageState.InProgress, battle.Survival.CurrentState);

        var gain = 0;
        // Other changes of the stones are reported here as well, so the greatest gain is kept,
        // which has to be the bonus.
        battle.Ship.PowerStoneManagement.OnPowerStoneModified.AddListener(msg => gain = Math.Max(gain, msg.Modified));
        battle.KillUntil(() => battle.Survival.CurrentState == StageState.WaitingChange);
        Assert.Equal(SurvivalLevelTable.Instance.GetSurvivalLevelData(1)!.BonusPowerstone, gain);

        var time = battle.Survival._time.Value;
        // The run's clock has to stand still between groups, so 3 seconds later it shows the same
        // text.
        battle.Play(3);
        Assert.Matches(@"^00:0\d:\d\d\.\d\d$", time);
        Assert.Equal(time, battle.Survival._time.Value);
    }

    [Fact]
    public void The_only_open_group_is_played_again_and_a_boss_too_late_for_its_group_stays_away()
    {
        OpenOnly(group: 1);
        // At 35 seconds the boss is due after the group has already been beaten, so he must not
        // appear, and the group must still end.
        Rewrite(boss => boss with { StartTime = 35 });
        var battle = Launch();
        battle.KillUntil(() => battle.Survival.CurrentState == StageState.WaitingChange);
        // Long enough for the change of groups to pass. With one group open, the same one has to
        // start again.
        battle.Play(15);
        Assert.Equal((1, StageState.InProgress, null), (battle.Survival.CurrentGroupIndex, battle.Survival.CurrentState, battle.Survival.Boss));
    }

    [Theory]
    [InlineData("", "level 1")]
    [InlineData("Nobody", "groupId: Nobody")]
    public void A_run_without_a_first_group_fails_with_the_reason(string testGroupId, string reason)
    {
        // No index is -1, so this closes all the groups.
        OpenOnly(group: -1);
        Scenes.Load("Survival");
        Tick();
        // The id has to be in place after the controller exists but before the next ticks, in
        // which it looks for its first group.
        Scenes.Find<SurvivalStageController>()!._testGroupId = testGroupId;
        Tick(3);
        Assert.Contains(reason, Assert.Single(TakeErrors()).Text);
    }

    /// <summary>What the lobby's start button does, and then all up to the first wave.</summary>
    private static Battle Launch()
    {
        Own(Player.Cash(CashType.OutGamePowerstone));
        // Counted before the server is told, so the run it receives already has the new count.
        Player.Survival.PlayCount++;
        Assert.True(Server.StartSurvivalMission(Player.Survival, SurvivalInfo.Ap));
        SceneChanger.Load(SceneType.Survival);
        var battle = Battle.Join();
        battle.SkipToFight();
        return battle;
    }

    /// <summary>Plays up to the Herald, who has no acts to wait for.</summary>
    private static Battle MeetHerald(Func<BossData, BossData>? change = null)
    {
        // The Herald's id is set after the caller's change, so no change can bring another boss.
        Rewrite(boss => (change?.Invoke(boss) ?? boss) with { EnemyId = "Fle_PrismHerald" });
        var battle = Launch();
        battle.KillUntil(() => battle.Survival.Boss is not null);
        return battle;
    }

    private static void Rewrite(Func<BossData, BossData> change)
    {
        // Goes by index because the entries are replaced by changed copies, which a foreach
        // doesn't allow.
        for (var i = 0; i < Bosses.Count; i++)
            Bosses[i] = Bosses[i] with { BossData = change(Bosses[i].BossData) };
    }

    private static void OpenOnly(int group)
    {
        // Level 0 opens a group from the start; int.MaxValue lies beyond any level that a run
        // reaches.
        for (var i = 0; i < OpeningLevels.Count; i++)
            OpeningLevels[i] = i == group ? 0 : int.MaxValue;
    }

    /// <summary>
    /// Reads a private field by its name, so renaming that field breaks the tests when they run and
    /// not when they compile.
    /// </summary>
    private static T Hidden<T>(object table, string field) =>
        (T)table.GetType().GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(table)!;
}
