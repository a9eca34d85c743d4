using System;

namespace Halvern;

/// <summary>The mission that the player is on: a cursor over the profile's own place on one track.</summary>
public sealed class MissionInfo
{
    private readonly PlayerData _playerData;

    public MissionInfo(PlayerData data, bool isExtra)
    {
        ArgumentNullException.ThrowIfNull(data);
        (_playerData, IsExtra) = (data, isExtra);
        Set(Difficulty, ChapterNumber, MissionIndex);
    }

    /// <summary>Which track the cursor follows.</summary>
    public bool IsExtra { get; set; }

    public int Difficulty => Track.Difficulty;

    /// <summary>From 1.</summary>
    public int ChapterNumber => Track.ChapterNumber;

    /// <summary>From 0.</summary>
    public int MissionIndex => Track.MissionIndex;

    public ChapterInfo Chapter => Track.Chapter;

    public int ServerId => Result.ServerId;

    public int PlayCount
    {
        get => Result.PlayCount;
        set => Result.PlayCount = value;
    }

    public int ClearCount
    {
        get => Result.ClearCount;
        set => Result.ClearCount = value;
    }

    public int Rank
    {
        get => Result.Rank;
        set => Result.Rank = value;
    }

    public float BestTime
    {
        get => Result.BestTime;
        set => Result.BestTime = value;
    }

    public bool IsLastMissionOfDifficulty =>
        ChapterNumber == ChapterTable.Instance.MaxChapterNumber(Difficulty, IsExtra)
        && MissionIndex + 1 == Chapter.MissionResults.Length;

    /// <summary>None when the mission table lacks the mission.</summary>
    public MissionData? Data => MissionTable.Instance.GetMissionData(MissionId);

    internal string MissionId => ChapterInfo.Find(Difficulty, ChapterNumber, IsExtra).MissionIds[MissionIndex];

    internal MissionResult Result => Chapter.MissionResults[MissionIndex];

    private MissionTrack Track => _playerData.Track(IsExtra);

    /// <summary>Moves the cursor; a place that doesn't exist leaves it where it is.</summary>
    public void Set(int difficulty, int chapterNumber, int missionIndex)
    {
        Argument.InRange(chapterNumber, 1, Track.Chapters[difficulty].Count);
        Argument.InRange(missionIndex, 0, ChapterInfo.Find(difficulty, chapterNumber, IsExtra).MissionIds.Count - 1);

        Track.Set(difficulty, chapterNumber, missionIndex);
    }

    /// <summary>Moves within the current chapter.</summary>
    public void Set(int missionIndex) => Track.MissionIndex = Argument.InRange(missionIndex, 0, Chapter.MissionResults.Length - 1);
}
