/*
 * Checks how wave and survival tables turn rows of text into spawn data. Tests pass a header and
 * rows to Load, then query the table it returns. The schedule test builds its groups by hand, so
 * WaveEnemyInfo.Build is checked without a table.
 */
using System;
using System.Linq;
using System.Numerics;
using Halvern;
using Tarn.Collections;
using Xunit;

namespace Tests;

using Range = Tarn.Range;

public sealed class WaveTests : TableTest
{
    /// <summary>
    /// An arc that wraps past 0 gets a begin below its end: 350 to 10 becomes -10 to 10. A maximum
    /// of 0 or a blank one counts as 360. The arc from -30 to 30 comes out a full turn lower, still
    /// 60 wide.
    /// </summary>
    [Theory]
    [InlineData("350", "10", -10, 10)]
    [InlineData("20", "0", 20, 360)]
    [InlineData("30", "", 30, 360)]
    [InlineData("0", "360", 0, 360)]
    [InlineData("-30", "30", -390, -330)]
    public void Angles_run_counter_clockwise(string min, string max, float begin, float end)
    {
        var waves = Load(WaveTable.Instance, "UniqueID|MinAngle|MaxAngle", $"A|{min}|{max}");
        var angle = waves.GetWaveData("A")!.SpawnGroups[0].Angle;

        Assert.Equal((begin, end), (angle.Begin, angle.End));
    }

    [Fact]
    public void Groups_stand_in_the_order_of_their_start()
    {
        // The two A rows stand apart and in reverse order of StartTime, so grouping by id and
        // sorting are both needed. Enemy slot 1 is missing, yet slot 2 becomes Enemies[0].
        var waves = Load(WaveTable.Instance, "UniqueID|StartTime|Enemy2_ID|Enemy2_Count", "A|5|x|1", "B|0||", "A|0|y|2");

        Assert.Equal(["y", "x"], waves.GetWaveData("A")!.SpawnGroups.Select(group => group.Enemies[0].EnemyId));
        Assert.Empty(waves.GetWaveData("B")!.SpawnGroups[0].Enemies);
        Assert.Null(waves.GetWaveData("C"));
    }

    [Fact]
    public void A_schedule_is_sorted_by_time_and_keeps_to_its_ranges()
    {
        // Angles of 0 to 0 and distances of 500 to 500 leave no room for chance, so the "exact"
        // enemies can be compared by position.
        var groups = new ReadOnlyList<WaveSpawnGroupData>(
        [
            new(2, new Range(80, 100), new Range(900, 1000), [new("slow", 3, 1.5f)]),
            new(4, new Range(), new Range(500, 500), [new("exact", 2, 0)]),
        ]);

        // The null group must be skipped. The 1 is added to each start, and each enemy waits its
        // delay first: 2 + 1 + 1.5 = 4.5, then 6 and 7.5.
        var schedule = WaveEnemyInfo.Build(new ReadOnlyList<WaveSpawnGroupData>([null!, .. groups]), 1);

        Assert.Equal([4.5f, 5, 5, 6, 7.5f], schedule.Select(enemy => enemy.TimeStamp));
        Assert.All(schedule.Where(enemy => enemy.EnemyId == "exact"), enemy => Assert.Equal(new Vector2(500, 0), enemy.RelativePosition));
        Assert.All(schedule.Where(enemy => enemy.EnemyId == "slow"), enemy =>
        {
            Assert.InRange(enemy.RelativePosition.Length(), 899.9f, 1000.1f);
            // At 80 degrees and distance 1000, X is about 173.6, which gives the limit of 174.
            Assert.InRange(MathF.Abs(enemy.RelativePosition.X), 0, 174);
            Assert.True(enemy.RelativePosition.Y > 0);
        });
        Assert.Throws<ArgumentOutOfRangeException>(() => WaveEnemyInfo.Build(groups, -1));
        Assert.Equal("spawns", Assert.Throws<ArgumentNullException>(() => WaveEnemyInfo.Build(null!, 0)).ParamName);
    }

    [Fact]
    public void Survival_groups_keep_their_order_and_open_with_their_level()
    {
        var groups = Load(
            SurvivalMissionTable.Instance, "GroupID|UniqueID|Select_Index", "G1|W2|0", "G1|W1|5", "G2|W1|3");

        Assert.Equal(["W2", "W1"], groups.SurvivalData["G1"].Keys);
        Assert.Equal((0, 1, -1), (groups.FindGroupIndexByKey("G1"), groups.FindGroupIndexByKey("G2"), groups.FindGroupIndexByKey("G3")));
        // G2 has 3 in its row, so 2 is refused and 3 accepted.
        Assert.Equal((true, false, true), (groups.CompareSelectIndex(0, 0), groups.CompareSelectIndex(1, 2), groups.CompareSelectIndex(1, 3)));
    }

    [Fact]
    public void Survival_rows_are_found_by_their_position()
    {
        var levels = Load(SurvivalLevelTable.Instance, "LevelIndex|BossLevel", "7|1", "8|2");
        // The position counts from 0 and LevelIndex plays no part; rewards below count from 1.
        Assert.Equal([null, 1, 2, null], Enumerable.Range(-1, 4).Select(index => levels.GetSurvivalLevelData(index)?.BossLevel));

        var rewards = Load(SurvivalRewardTable.Instance, "Time", "60", "120");
        Assert.Equal([null, 60, 120, null], Enumerable.Range(0, 4).Select(level => rewards.GetSurvivalRewardData(level)?.Time));

        var bosses = Load(SurvivalBossTable.Instance, "GroupID|BossMusic|BossEnemy|BossMinAngle", "G1|m|x|30");
        Assert.Equal("Musics/m", bosses.GetSuvivalBossData(0).BossData.MusicPath);
        Assert.Equal(330, bosses.GetSuvivalBossData(0).BossData.Angle.Length);
        // Assert.Throws wants exactly Exception, so a derived type would fail here.
        Assert.Throws<Exception>(() => bosses.GetSuvivalBossData(1));
    }
}
