/*
 * Checks the rules that the profile keeps in memory: what an upgrade costs and when it is allowed,
 * which levels, ranks and mission places are accepted, and what a copy shares with its source.
 * Limits and costs come from the game's tables and the purse from the signed-in player, so the
 * tests set the player's cash before they ask a turret. A refused value has to leave the old one
 * in place, which several tests read back after the exception.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Xunit;

namespace Tests;

public sealed class ProgressTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Fact]
    public void The_purse_and_the_tables_decide_what_can_be_upgraded()
    {
        // One stone below the cost and the exact cost are the two sides of the limit.
        var turret = new TurretInfo("Std_Vulcan", 3);
        Player.SetCash(CashType.OutGamePowerstone, turret.NextData!.UpgradeCost - 1);
        Assert.False(turret.Upgradable);
        Player.SetCash(CashType.OutGamePowerstone, turret.NextData.UpgradeCost);
        Assert.True(turret.Upgradable);

        // No amount of cash is enough by itself: this turret can't be upgraded with the fullest
        // purse.
        Player.SetCash(CashType.OutGamePowerstone, int.MaxValue);
        Assert.False(new TurretInfo("Std_PlasmaCannon", 1).Upgradable);

        turret.UpgradeValue = turret.MaxValue;
        // At the top level there is no next row, so the cost is 0. That must not make the upgrade
        // look affordable, although the purse is still full.
        Assert.Equal((true, 0, false, null), (turret.ReachedMaxValue, turret.UpgradeCost, turret.Upgradable, turret.NextData));
        Assert.Throws<ArgumentOutOfRangeException>(() => turret.Upgrade());
        Assert.Equal(turret.MaxValue, turret.UpgradeValue);
    }

    [Fact]
    public void A_record_without_a_level_is_locked_and_costs_nothing()
    {
        // A known id at level 0 and an unknown id at level 1 read the same here. HaveEnoughCash is
        // false even though the cost is 0.
        foreach (var turret in new[] { new TurretInfo("Std_Vulcan", 0), new TurretInfo("Unknown", 1) })
            Assert.Equal((true, 0, false, ""), (turret.IsLocked, turret.UpgradeCost, turret.HaveEnoughCash, turret.ReleaseUnlockFlag));

        // Locked and valid are different things: level 0 is fine for an id in the tables, while an
        // unknown id is invalid at either level.
        Assert.Equal([true, false, false], new[] { new TurretInfo("Std_Vulcan", 0), new("Unknown", 0), new("Unknown", 1) }.Select(turret => turret.IsValid));
        Assert.False(new BattleshipInfo("Standard", 0, 0, [], []).IsValid);
        Assert.False(new BattleshipInfo("Standard", 0, 1, [], [new("Unknown", 1)]).IsValid);
    }

    [Fact]
    public void Levels_out_of_bounds_are_refused()
    {
        var turret = new TurretInfo("Std_Vulcan", 1);
        // The parameter name tells which check has spoken: the constructor's `level` or the
        // setter's `value`.
        Assert.Equal("level", Assert.Throws<ArgumentOutOfRangeException>(() => new TurretInfo("Std_Vulcan", -1)).ParamName);
        Assert.Equal("value", Assert.Throws<ArgumentOutOfRangeException>(() => turret.UpgradeValue = -1).ParamName);
        Assert.Throws<ArgumentOutOfRangeException>(() => turret.UpgradeValue = turret.MaxValue + 1);
        Assert.Equal(1, turret.UpgradeValue);
    }

    [Fact]
    public void A_module_knows_its_ship_by_its_id()
    {
        Assert.Equal([0, 1, 2], Player.Battleships.Select(ship => ship.Modules[0].GetBattleshipIndex));
        // An id that names no ship throws and doesn't fall back on ship 0.
        Assert.Throws<FormatException>(() => new BattleshipModuleInfo("Warship_Level", 1).GetBattleshipIndex);
    }

    [Theory]
    [InlineData(0, 4, 0, "chapterNumber")]
    [InlineData(0, 0, 0, "chapterNumber")]
    [InlineData(0, 1, 10, "missionIndex")]
    [InlineData(0, 1, -1, "missionIndex")]
    public void The_cursor_stays_where_it_is_when_there_is_no_such_mission(int difficulty, int chapter, int mission, string parameter)
    {
        // The cursor starts far from the refused places, at the last mission of difficulty 1. If
        // Set stored the difficulty or chapter before it checked the rest, the comparison below
        // would show it.
        Player.Mission.Set(1, 3, 9);
        Assert.Equal(parameter, Assert.Throws<ArgumentOutOfRangeException>(() => Player.Mission.Set(difficulty, chapter, mission)).ParamName);
        Assert.Equal((1, 3, 9, true), (Player.Difficulty, Player.Mission.ChapterNumber, Player.Mission.MissionIndex, Player.Mission.IsLastMissionOfDifficulty));
    }

    [Fact]
    public void Each_difficulty_keeps_its_place()
    {
        // Each difficulty has a cursor of its own: switching to 0 shows chapter 1, index 0, and
        // going back to 2 finds chapter 3, index 4 again.
        Player.Mission.Set(2, 3, 4);
        Player.Difficulty = 0;
        Assert.Equal((1, 0), (Player.Mission.ChapterNumber, Player.Mission.MissionIndex));
        Player.Difficulty = 2;
        Assert.Equal((3, 4), (Player.Mission.ChapterNumber, Player.Mission.MissionIndex));
        Assert.Throws<ArgumentOutOfRangeException>(() => Player.Difficulty = 3);
        Assert.Throws<KeyNotFoundException>(() => new ChapterInfo(0, 0, false));
    }

    [Fact]
    public void A_chapter_is_cleared_when_all_its_missions_are()
    {
        // All missions but the first are cleared, so a check that looked at the last one alone
        // would already say yes.
        var chapter = new ChapterInfo(0, 1, false);
        foreach (var result in chapter.MissionResults[1..])
            result.ClearCount = 1;
        Assert.False(chapter.IsCleared);
        chapter.MissionResults[0].ClearCount = 1;
        Assert.True(chapter.IsCleared);
        Assert.Throws<ArgumentOutOfRangeException>(() => chapter.MissionResults[0].Rank = 4);
    }

    [Fact]
    public void A_copy_of_the_profile_shares_nothing()
    {
        // Each part of the profile is changed once in the copy; a part held in common would alter
        // Progress. A new part needs a line here and in Progress, or sharing it goes unnoticed.
        var before = Progress();
        var copy = PlayerManager.DeepCopy(Player._playerData);
        copy.SetCash(CashType.TierUPCash, 5);
        copy.UnlockFlags.Add("x");
        copy.Battleship.Enhances[0].UpgradeValue = 2;
        copy.Turrets[0].UpgradeValue = 2;
        copy.Skills[0].UpgradeValue = 2;
        copy.Story.Chapter.MissionResults[0].Rank = 3;
        copy.Extra.MissionIndex = 1;
        copy.Survival.PlayCount = 1;
        copy.Stats.SkillUseCount = 1;
        Assert.Equal(before, Progress());
        Assert.Equal(Player.Battleship.ServerId, copy.Battleship.ServerId);
    }

    [Fact]
    public void A_test_flies_its_own_ship_in_a_fresh_profile()
    {
        var data = PlayerManager.DeepCopy(Player._playerData);
        data.SelectedBattleshipIndex = 1;
        Player.SetTestData(data, 0);
        // The ship comes from the data passed in, but the 20 action points in that data don't: the
        // player has 0.
        Assert.Equal("Dread_Vulcan", Player.Turrets[0].UniqueId);
        Assert.Equal(0, Player.ActPoint);
    }
}
