using System.Collections.Generic;
using System.Linq;

namespace Halvern;

/// <summary>What the player has reached in the missions of one chapter, in their order.</summary>
public sealed class ChapterInfo
{
    private readonly int _chapterDifficulty;
    private readonly int _chapterNumber;
    private readonly bool _isExtra;

    /// <param name="difficulty">A <see cref="DifficultyType"/>.</param>
    /// <param name="chapterNumber">From 1.</param>
    /// <param name="isExtra">Whether the chapter belongs to the extra missions.</param>
    public ChapterInfo(int difficulty, int chapterNumber, bool isExtra)
    {
        (_chapterDifficulty, _chapterNumber, _isExtra) = (difficulty, chapterNumber, isExtra);
        MissionResults = [.. Find(difficulty, chapterNumber, isExtra).MissionIds.Select(_ => new MissionResult())];
    }

    public MissionResult[] MissionResults { get; }

    public ChapterData? Data => ChapterTable.Instance.GetChapterData(_chapterDifficulty, _chapterNumber, _isExtra);

    public bool IsCleared => MissionResults.All(result => result.IsCleared);

    public bool IsValid => Data is not null && MissionResults.Length > 0 && MissionResults.All(result => result.IsValid);

    internal static ChapterData Find(int difficulty, int chapterNumber, bool isExtra) =>
        ChapterTable.Instance.GetChapterData(difficulty, chapterNumber, isExtra)
        ?? throw new KeyNotFoundException($"number: {chapterNumber}과 일치하는 Chapter 테이블 레코드가 없습니다.");
}
