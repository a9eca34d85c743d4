/*
 * Checks how missions and chapters are read from their tables. LoadMission loads one mission, A,
 * whose row serves both the rank cases and the test of its lists; the chapter test loads four rows
 * of its own and asks where their missions stand.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Xunit;

namespace Tests;

public sealed class MissionTableTests : TableTest
{
    /// <summary>
    /// Wave3 is missing here, so it is loaded empty and the list of waves stops before w4.
    /// </summary>
    private const string Header = "UniqueID|Rank2_DurabilityRate|Rank3_DurabilityRate|Rank1_Reward|Rank2_Reward|Rank3_Reward|UnlockFlag|Title|Wave1|Wave2|Wave4|BossWaveNumber|BossEnemy";

    /// <summary>
    /// The limits are inclusive: 0.35 already gives rank 2 and 0.7 rank 3. Anything above zero
    /// below them gives 1, and only an empty hull gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.01f, 1)]
    [InlineData(0.35f, 2)]
    [InlineData(0.7f, 3)]
    [InlineData(1, 3)]
    public void The_hull_that_is_left_decides_the_rank(float durabilityRate, int rank) =>
        Assert.Equal(rank, LoadMission().GetRank(durabilityRate));

    [Fact]
    public void A_mission_reads_its_lists_up_to_the_first_gap()
    {
        var mission = LoadMission();

        Assert.Equal(["w1", "w2"], mission.Waves);
        Assert.Equal(["flag", "other"], mission.UnlockFlags);
        Assert.Equal((10, 20, 30), (mission.GetReward(1), mission.GetReward(2), mission.GetReward(3)));
        // Wave number 2 becomes index 1, and empty angle columns mean the full circle.
        Assert.Equal((1, 0f, 360f), (mission.Boss!.WaveIndex, mission.Boss.Angle.Begin, mission.Boss.Angle.End));
        Assert.Equal(("STRING_NOT_FOUND(title)", ""), (mission.Title, mission.Description));
    }

    [Fact]
    public void Chapters_tell_where_a_mission_is()
    {
        var chapters = Load(
            ChapterTable.Instance, "Chapter|IsExtra|Difficulty|Mission1|Mission2", "1|||M1|M2", "2|||M3|", "1||Hard|M4|", "1|True||E1|");

        // The numbers are difficulty, chapter and mission, counted from zero: M3 opens chapter 2
        // and gives 0, 1, 0.
        Assert.Equal(new(0, 0, 1, false), chapters.GetMissionChapterInfo("M2"));
        Assert.Equal(new(0, 1, 0, false), chapters.GetMissionChapterInfo("M3"));
        Assert.Equal(new(1, 0, 0, false), chapters.GetMissionChapterInfo("M4"));
        Assert.Equal(new(0, 0, 0, true), chapters.GetMissionChapterInfo("E1"));
        Assert.Throws<Exception>(() => chapters.GetMissionChapterInfo("M9"));
        // GetChapterData takes the chapter number from the table, counted from 1, so 0 and 3 find
        // nothing.
        Assert.Equal([null, "M1", "M3", null], Enumerable.Range(0, 4).Select(number => chapters.GetChapterData(0, number, false)?.MissionIds[0]));
        Assert.Equal((2, 1, 2, 1), (chapters.MaxChapterNumber(0, false), chapters.MaxChapterNumber(0, true), chapters.MaxChapterDifficulty(false), chapters.MaxChapterDifficulty(true)));
        Assert.Throws<KeyNotFoundException>(() => chapters.GetChapterList(1, true));
    }

    private MissionData LoadMission() =>
        Load(MissionTable.Instance, Header, "A|0.35|0.7|10|20|30|flag, other,|title|w1|w2|w4|2|boss").GetMissionData("A")!;
}
