/*
 * Reads the chapters into two dictionaries, story and extra, each from a difficulty to its
 * chapters in order, and indexes the missions by id along the way. OnLoad insists on chapter
 * numbers 1, 2, 3 and so on within each list, so a chapter's position is its number less one,
 * which the lookups rely on. Callers pass chapter numbers from 1, while the stored indexes count
 * from 0.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.Collections;
using Tarn.ExtensionMethods;

public sealed class ChapterData
{
    /// <summary>A <see cref="DifficultyType"/>.</summary>
    public int Difficulty { get; init; }

    /// <summary>The position, from 0, among the chapters of its difficulty and track.</summary>
    public int Index { get; init; }

    public string InactiveThumbnailPath { get; init; } = "";

    public string ActiveThumbnailPath { get; init; } = "";

    public bool HasStoryScreen { get; init; }

    public string MusicPath { get; init; } = "";

    public required IReadOnlyList<string> MissionIds { get; init; }
}

/// <summary>Where a mission is.</summary>
public sealed record MissionChapterInfo(int Difficulty, int ChapterIndex, int MissionIndex, bool IsExtra);

/// <summary>The chapters of both tracks: the story and the extra missions.</summary>
public sealed class ChapterTable : Table<ChapterTable, ChapterTable.FieldType>
{
    private static readonly FieldType[] Missions = NumberedColumns("Mission");

    private Dictionary<int, List<ChapterData>> _dict = [];
    private Dictionary<int, List<ChapterData>> _extraDict = [];
    /// <summary>
    /// One index for both tracks and all difficulties, so a mission id may be used only once in the
    /// whole table.
    /// </summary>
    private Dictionary<string, MissionChapterInfo> _missionChapterInfos = [];

    public enum FieldType
    {
        Chapter,
        IsExtra,
        Difficulty,
        InactiveThumbnail,
        ActiveThumbnail,
        HasStoryScreen,
        Music,
        Mission1,
        Mission2,
        Mission3,
        Mission4,
        Mission5,
        Mission6,
        Mission7,
        Mission8,
        Mission9,
        Mission10,
    }

    /// <summary>
    /// Throws KeyNotFoundException for a difficulty without chapters, and so do GetChapterData and
    /// MaxChapterNumber. The list is the table's own: changing it changes the table.
    /// </summary>
    public List<ChapterData> GetChapterList(int difficulty, bool isExtra) => (isExtra ? _extraDict : _dict)[difficulty];

    /// <summary>Chapters count from 1; none outside.</summary>
    public ChapterData? GetChapterData(int difficulty, int chapNumber, bool isExtra)
    {
        var chapters = GetChapterList(difficulty, isExtra);
        // With three chapters, 1 to 3 give positions 0 to 2, while 0 and 4 give null.
        return chapNumber >= 1 && chapNumber <= chapters.Count ? chapters[chapNumber - 1] : null;
    }

    /// <summary>
    /// Throws for an unknown id; ask HasMission first where that can happen.
    /// </summary>
    public MissionChapterInfo GetMissionChapterInfo(string missionId) =>
        _missionChapterInfos.GetValueOrDefault(missionId) ?? throw new Exception("등록되지 않은 미션ID 입니다.");

    public bool HasMission(string missionId) => _missionChapterInfos.ContainsKey(missionId);

    public int MaxChapterNumber(int difficulty, bool isExtra) => GetChapterList(difficulty, isExtra).Count;

    /// <summary>How many difficulties have chapters.</summary>
    public int MaxChapterDifficulty(bool isExtra) => (isExtra ? _extraDict : _dict).Count;

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        // Rows go straight into the fields, so anything left there would upset the numbering check
        // and make mission ids look used.
        OnUnload();
        while (enumerator.MoveNext())
        {
            var isExtra = enumerator.ParseBoolean(FieldType.IsExtra, false);
            var difficulty = (int)enumerator.ParseEnum(FieldType.Difficulty, DifficultyType.Normal);
            // Each track and difficulty has its own list, made at its first chapter, so their rows
            // may be mixed in the file.
            var chapters = (isExtra ? _extraDict : _dict).GetOrAdd(difficulty, () => []);

            // Results are stored by the number and looked up by the position.
            var number = enumerator.ParseInt32(FieldType.Chapter, 0);
            // After two chapters of a list only 3 is accepted; a gap, a repeat or a list that
            // doesn't begin with 1 fails the load.
            if (number != chapters.Count + 1)
                throw new InvalidFieldException(FieldType.Chapter, number, $"순서대로 {chapters.Count + 1}이어야 합니다.");

            // The new chapter is built before it is added, so both uses of chapters.Count below
            // give its own position.
            chapters.Add(new()
            {
                Difficulty = difficulty,
                Index = chapters.Count,
                InactiveThumbnailPath = enumerator.ParsePath(FieldType.InactiveThumbnail, Constants.ChapterThumbnailRoot),
                ActiveThumbnailPath = enumerator.ParsePath(FieldType.ActiveThumbnail, Constants.ChapterThumbnailRoot),
                HasStoryScreen = enumerator.ParseBoolean(FieldType.HasStoryScreen, false),
                MusicPath = enumerator.ParsePath(FieldType.Music, Constants.MusicRoot),
                MissionIds = RegisterMissions(enumerator, difficulty, chapters.Count, isExtra),
            });
        }
    }

    /// <summary>
    /// Puts new collections in place instead of emptying the old, so a list handed out earlier
    /// keeps its chapters.
    /// </summary>
    protected override void OnUnload() => (_dict, _extraDict, _missionChapterInfos) = ([], [], []);

    private ReadOnlyList<string> RegisterMissions(RecordEnumerator row, int difficulty, int chapterIndex, bool isExtra)
    {
        // Stops at the first empty cell: "M1", "M2", empty, "M4" yields two missions. As no cell
        // before the end is skipped, ids[i] comes from column Missions[i], which the error below
        // names.
        string[] ids = [.. row.ParseStrings(Missions).TakeWhile(id => id != "")];
        if (ids.Length == 0)
            throw new InvalidRecordException("미션 아이디가 한 개 이상 필요합니다.");

        for (var i = 0; i < ids.Length; i++)
            if (!_missionChapterInfos.TryAdd(ids[i], new(difficulty, chapterIndex, i, isExtra)))
                throw new InvalidFieldException(Missions[i], ids[i], "같은 미션 아이디가 사용되었습니다.");

        return new(ids);
    }
}
