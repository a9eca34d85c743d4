using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

/// <summary>An achievement that the player has or has not.</summary>
public sealed class StandardAchievement
{
    private readonly SocialHelper _helper;
    private readonly string _achievementId;

    public StandardAchievement(SocialHelper helper, string achievementId)
    {
        ArgumentNullException.ThrowIfNull(helper);
        if (string.IsNullOrEmpty(achievementId))
            throw new ArgumentException("빈 문자열일 수 없습니다.", nameof(achievementId));
        (_helper, _achievementId) = (helper, achievementId);
    }

    public void Unlock() => _helper.ReportProgress(_achievementId, 100);
}

/// <summary>An achievement for doing the same thing often.</summary>
public sealed class IncrementalAchievement
{
    private readonly StandardAchievement _achievement;
    private readonly int _totalSteps;

    public IncrementalAchievement(SocialHelper helper, string achievementId, int totalSteps)
    {
        _achievement = new(helper, achievementId);
        _totalSteps = Argument.Positive(totalSteps);
    }

    /// <summary>How often it was done so far; setting it reports nothing.</summary>
    public int Steps { get; set; }

    public void Increment(int step)
    {
        Steps += step;
        if (Steps >= _totalSteps)
            _achievement.Unlock();
    }
}

/// <summary>Achievements for doing the same thing often, each from a count of its own.</summary>
public sealed class IncrementalGroupAchievement
{
    private readonly SocialHelper _helper;
    private readonly (string Id, int Count)[] _achievements;

    public IncrementalGroupAchievement(SocialHelper helper, params (string Id, int Count)[] achievements)
    {
        ArgumentNullException.ThrowIfNull(helper);
        for (var i = 0; i < achievements.Length; i++)
        {
            Argument.NotEmpty(achievements[i].Id, $"achievements[{i}].Item1");
            Argument.Positive(achievements[i].Count, $"achievements[{i}].Item2");
        }
        (_helper, _achievements) = (helper, achievements);
    }

    /// <summary>How often it was done so far; setting it reports nothing.</summary>
    public int Steps { get; set; }

    public void Increment(int step)
    {
        Steps += step;
        foreach (var (id, _) in _achievements.Where(achievement => Steps >= achievement.Count))
            _helper.ReportProgress(id, 100);
    }
}

public sealed class Leaderboard(SocialHelper helper, string leaderboardId)
{
    public void ReportScore(long score) => helper.ReportScore(leaderboardId, score);
}

/// <param name="ChapterClear">By chapter, from the first.</param>
/// <param name="ChapterPerfectClear">As <paramref name="ChapterClear"/>, with all stars.</param>
/// <param name="SurvivalCompleteCount">Survival runs.</param>
/// <param name="SkillUseCount">Skills used.</param>
/// <param name="EnhanceUseCount">Enhances bought.</param>
public sealed record Achievements(
    IReadOnlyList<StandardAchievement> ChapterClear,
    IReadOnlyList<StandardAchievement> ChapterPerfectClear,
    IncrementalGroupAchievement SurvivalCompleteCount,
    IncrementalGroupAchievement SkillUseCount,
    IncrementalGroupAchievement EnhanceUseCount);

/// <param name="SurvivalBestTime">In milliseconds.</param>
public sealed record Leaderboards(Leaderboard SurvivalBestTime);
