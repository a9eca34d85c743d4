using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn;
using Tarn.Logging;

/// <summary>
/// The game's way to achievements and records. It reports only while a user is signed in, and nothing twice.
/// </summary>
public sealed class SocialHelper : ComponentSingleton<SocialHelper>
{
    // The game's names, and what the platform calls them.
    private static readonly Dictionary<string, string> AchievementIds = new()
    {
        ["Chapter1Clear"] = "Chapter1_Clear",
        ["Chapter2Clear"] = "Chapter2_Clear",
        ["Chapter3Clear"] = "Chapter3_Clear",
        ["Chapter1PerfectClear"] = "Chapter1_P_Clear",
        ["Chapter2PerfectClear"] = "Chapter2_P_Clear",
        ["Chapter3PerfectClear"] = "Chapter3_P_Clear",
        ["SurvivalComplete10Times"] = "Survival_10",
        ["SurvivalComplete50Times"] = "Survival_50",
        ["SurvivalComplete100Times"] = "Survival_100",
        ["SkillUse50Times"] = "Active_Skill_50",
        ["SkillUse100Times"] = "Active_Skill_100",
        ["SkillUse200Times"] = "Active_Skill_200",
        ["EnhanceUse50Times"] = "Enhance_50",
        ["EnhanceUse100Times"] = "Enhance_100",
        ["EnhanceUse300Times"] = "Enhance_300",
    };

    // Achievements for what nothing counts yet.
    private static readonly string[] Uncounted = ["SkillUse", "EnhanceUse"];

    private readonly Dictionary<string, double> _cachedAchievements = [];
    private ILogger _logger = null!;
    private DummySocialPlatform _platform = null!;

    public override bool IsGlobal => true;

    public bool Authenticated => _platform.LocalUser.Authenticated;

    /// <summary>Who is signed in; empty when nobody is. It opens the user's profile, so it is never shown.</summary>
    public string UserId => _platform.LocalUser.Id;

    /// <summary>What the user is called; empty when nobody is signed in.</summary>
    public string UserName => _platform.LocalUser.UserName;

    public Achievements Achievements { get; private set; } = null!;

    public Leaderboards Leaderboards { get; private set; } = null!;

    /// <summary>How far the user is with each achievement that play can reach, in percent, by the game's names.</summary>
    public IEnumerable<KeyValuePair<string, double>> Progress => AchievementIds
        .Where(achievement => !Array.Exists(Uncounted, achievement.Key.StartsWith))
        .Select(achievement => KeyValuePair.Create(achievement.Key, _cachedAchievements.GetValueOrDefault(achievement.Value)));

    public Promise<NoValue> Authenticate()
    {
        _platform.Authenticate();
        return LoadAchievements();
    }

    public void SignOut()
    {
        _platform.SignOut();
        // The next user begins with nothing.
        _cachedAchievements.Clear();
    }

    /// <summary>Takes over what the platform knows of the user.</summary>
    public Promise<NoValue> LoadAchievements()
    {
        var achievements = _platform.LoadAchievements();
        foreach (var achievement in achievements)
            _cachedAchievements[achievement.Id] = Math.Max(achievement.PercentCompleted, _cachedAchievements.GetValueOrDefault(achievement.Id));
        if (achievements.Length > 0)
            _logger.Info("업적 목록 로드.\n" + string.Join('\n', achievements.Select(achievement => $"{achievement.Id}: {achievement.PercentCompleted}")));
        return Promise.Resolve<NoValue>(this, default);
    }

    /// <param name="achievementId">The platform's id.</param>
    /// <param name="progress">In percent; what isn't more than before is passed over.</param>
    public void ReportProgress(string achievementId, double progress)
    {
        progress = Math.Clamp(progress, 0, 100);
        if (!Authenticated || _cachedAchievements.GetValueOrDefault(achievementId) >= progress)
            return;

        var outcome = $"(achievementId: {achievementId}, progress: {progress})";
        if (_platform.ReportProgress(achievementId, progress))
        {
            _cachedAchievements[achievementId] = progress;
            _logger.Info("업적 등록 성공." + outcome);
        }
        else
        {
            _logger.Warn("업적 등록 실패." + outcome);
        }
    }

    public void ReportScore(string leaderboardId, long score)
    {
        if (!Authenticated)
            return;

        var outcome = $"(leaderboardId: {leaderboardId}, score: {score})";
        if (_platform.ReportScore(leaderboardId, score))
            _logger.Info("리더보드 등록 성공." + outcome);
        else
            _logger.Warn("리더보드 등록 실패." + outcome);
    }

    public void ResetAllAchievements()
    {
        DummySocialPlatform.ResetAllAchievements();
        _cachedAchievements.Clear();
    }

    /// <summary>What the player reads about an achievement of the platform; none for one that the game doesn't use.</summary>
    internal static string? GetText(string achievementId) =>
        AchievementIds.FirstOrDefault(achievement => achievement.Value == achievementId).Key is { } name
            ? StringTable.GetText("Achievement_" + name)
            : null;

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _platform = GameTemplates.Make("DummySocialPlatform").Require<DummySocialPlatform>();
        Achievements = new(
            [Standard("Chapter1Clear"), Standard("Chapter2Clear"), Standard("Chapter3Clear")],
            [Standard("Chapter1PerfectClear"), Standard("Chapter2PerfectClear"), Standard("Chapter3PerfectClear")],
            Group("SurvivalComplete", 10, 50, 100),
            Group("SkillUse", 50, 100, 200),
            Group("EnhanceUse", 50, 100, 300));
        Leaderboards = new(new(this, DummySocialPlatform.SurvivalBestTime));
    }

    private StandardAchievement Standard(string name) => new(this, AchievementIds[name]);

    private IncrementalGroupAchievement Group(string name, params int[] counts) =>
        new(this, [.. counts.Select(count => (AchievementIds[$"{name}{count}Times"], count))]);
}
