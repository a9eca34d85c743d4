using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.ExtensionMethods;

/// <summary>
/// What the player has reached on one track, the story or the extra missions, and the place where the player is.
/// Each difficulty keeps a place of its own.
/// </summary>
public sealed class MissionTrack(bool isExtra)
{
    private readonly int[] _chapterNumbers = [1, 1, 1];
    private readonly int[] _missionIndices = [0, 0, 0];
    private Dictionary<int, List<ChapterInfo>> _chapters = [];
    private int _difficulty;

    /// <summary>The chapters of each difficulty, in their order.</summary>
    public Dictionary<int, List<ChapterInfo>> Chapters
    {
        get => _chapters;
        set
        {
            ArgumentNullException.ThrowIfNull(value);
            if (value.Count == 0)
                throw new ArgumentException("챕터정보가 없습니다.", nameof(value));
            _chapters = value;
        }
    }

    /// <summary>A <see cref="DifficultyType"/>.</summary>
    public int Difficulty
    {
        get => _difficulty;
        set => _difficulty = Enum.IsDefined((DifficultyType)value)
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "유효한 값이 아닙니다.");
    }

    /// <summary>From 1, within the current difficulty.</summary>
    public int ChapterNumber
    {
        get => _chapterNumbers[_difficulty];
        set => _chapterNumbers[_difficulty] = Argument.InRange(value, 1, _chapters[_difficulty].Count);
    }

    /// <summary>From 0, within the current chapter.</summary>
    public int MissionIndex
    {
        get => _missionIndices[_difficulty];
        set => _missionIndices[_difficulty] = Argument.InRange(value, 0, Chapter.MissionResults.Length - 1);
    }

    public ChapterInfo Chapter => _chapters[_difficulty][ChapterNumber - 1];

    public bool IsValid =>
        _chapters.Values.All(chapters => chapters.All(chapter => chapter.IsValid))
        && _chapterNumbers.All(number => number > 0) && _missionIndices.All(index => index >= 0);

    public void Set(int difficulty, int chapterNumber, int missionIndex)
    {
        Difficulty = difficulty;
        ChapterNumber = chapterNumber;
        MissionIndex = missionIndex;
    }

    /// <summary>Adds the chapters that the game has and the profile lacks.</summary>
    internal void AddMissingChapters()
    {
        var table = ChapterTable.Instance;
        for (var difficulty = 0; difficulty < table.MaxChapterDifficulty(isExtra); difficulty++)
        {
            var chapters = _chapters.GetOrAdd(difficulty, () => []);
            while (chapters.Count < table.MaxChapterNumber(difficulty, isExtra))
                chapters.Add(new(difficulty, chapters.Count + 1, isExtra));
        }
    }

    /// <summary>The missions of each difficulty in the order in which they are played.</summary>
    internal IEnumerable<(string Id, MissionResult Result)[]> Missions() => _chapters.Values.Select(chapters =>
        chapters.SelectMany(chapter => chapter.Data!.MissionIds.Zip(chapter.MissionResults)).ToArray());
}
