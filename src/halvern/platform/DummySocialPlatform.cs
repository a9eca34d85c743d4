using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;

namespace Halvern;

using Engine;
using Tarn;

public enum UserState
{
    Online,
    Offline,
}

/// <summary>
/// Game services without a network: the one user of this computer, whose achievements and records are stored settings.
/// An achievement is announced at the bottom of the screen.
/// </summary>
public sealed class DummySocialPlatform : ComponentSingleton<DummySocialPlatform>
{
    /// <summary>The only board.</summary>
    internal const string SurvivalBestTime = "Survival_BestTime";

    public static readonly IReadOnlyDictionary<string, string> AchievementDescriptions = new OrderedDictionary<string, string>
    {
        ["Chapter1_Clear"] = "Clear chapter 1.",
        ["Chapter2_Clear"] = "Clear chapter 2.",
        ["Chapter3_Clear"] = "Clear chapter 3.",
        ["Chapter1_P_Clear"] = "Clear all missions of chapter 1 with rank 3.",
        ["Chapter2_P_Clear"] = "Clear all missions of chapter 2 with rank 3.",
        ["Chapter3_P_Clear"] = "Clear all missions of chapter 3 with rank 3.",
        ["Survival_10"] = "Complete survival 10 times.",
        ["Survival_50"] = "Complete survival 50 times.",
        ["Survival_100"] = "Complete survival 100 times.",
        ["B_Upgrade"] = "Complete all battleship upgrades.",
        ["T_Upgrade"] = "Complete all turret upgrades.",
        ["S_Upgrade"] = "Complete all skill upgrades.",
        ["Active_Skill_10"] = "Use skill 10 times.",
        ["Active_Skill_30"] = "Use skill 30 times.",
        ["Active_Skill_50"] = "Use skill 50 times.",
        ["Active_Skill_100"] = "Use skill 100 times.",
        ["Active_Skill_200"] = "Use skill 200 times.",
        ["Enhance_20"] = "Use enhance 20 times.",
        ["Enhance_50"] = "Use enhance 50 times.",
        ["Enhance_100"] = "Use enhance 100 times.",
        ["Enhance_300"] = "Use enhance 300 times.",
    };

    public static readonly IReadOnlyList<string> AchievementIds = [.. AchievementDescriptions.Keys];

    public static readonly IReadOnlyList<string> LeaderboardIds = [SurvivalBestTime];

    /// <summary>Waits below the screen and comes as far into it.</summary>
    internal Rectangle _achievementNotification = null!;
    internal Text _achievementNotificationDescription = null!;

    private readonly Queue<string> _pendingCompletedAchievements = new();

    public DummySocialPlatform() => LocalUser = new(this);

    public override bool IsGlobal => true;

    public DummyLocalUser LocalUser { get; }

    public static void ResetAllAchievements()
    {
        foreach (var id in AchievementIds)
            Settings.Set(KeyOf(id), 0f);
    }

    public void Authenticate() => LocalUser.Authenticated = true;

    public void SignOut() => LocalUser.Authenticated = false;

    /// <summary>The achievements on which the user has made a start.</summary>
    public DummyAchievement[] LoadAchievements() => LocalUser.Authenticated
        ? [.. AchievementIds.Where(id => PercentOf(id) > 0).Select(id => new DummyAchievement(this, id) { PercentCompleted = PercentOf(id) })]
        : [];

    /// <summary>Answers whether that is more than before.</summary>
    public bool ReportProgress(string achievementId, double progress)
    {
        if (!LocalUser.Authenticated || !AchievementIds.Contains(achievementId) || progress <= PercentOf(achievementId))
            return false;

        Settings.Set(KeyOf(achievementId), (float)Math.Min(progress, 100));
        if (progress >= 100)
            _pendingCompletedAchievements.Enqueue(achievementId);
        return true;
    }

    /// <summary>Answers whether the board has taken note of the score. It keeps the best one.</summary>
    public bool ReportScore(string leaderboardId, long score)
    {
        if (!LocalUser.Authenticated || !LeaderboardIds.Contains(leaderboardId))
            return false;

        var key = "DummyLeaderboards." + leaderboardId;
        if (score > Settings.Get(key, 0))
            Settings.Set(key, (int)Math.Min(score, int.MaxValue));
        return true;
    }

    protected override void OnFirstFrame() => this.StartTask(AnnounceAchievements());

    private IEnumerator AnnounceAchievements()
    {
        var outside = _achievementNotification.Y;
        var notice = _achievementNotification.SceneObject;
        notice.Active = false;
        while (true)
        {
            // A victory is credited before its last dialogue, whose box stands where the notice comes.
            while (_pendingCompletedAchievements.Count == 0 || Scenes.Find<DialoguePlayer>() is not null)
                yield return null;

            notice.Active = true;
            var achievement = _pendingCompletedAchievements.Dequeue();
            _achievementNotificationDescription.Value = SocialHelper.GetText(achievement) ?? AchievementDescriptions[achievement];
            yield return _achievementNotification.SlideToY(-outside, 0.7f).Eased(Ease.ExpoOut).OnRealTime();
            yield return new WaitForUnscaledSeconds(5);
            yield return _achievementNotification.SlideToY(outside, 0.7f).Eased(Ease.ExpoOut).OnRealTime();
            notice.Active = false;
        }
    }

    /// <summary>
    /// The user's id opens the profile that belongs to it. It lies in a file of its own, so that whoever loses the stored
    /// settings still finds the profile again.
    /// </summary>
    private static string ReadOrMakeId()
    {
        var path = Path.Combine(Application.DataFolder, "LocalUser.id");
        try
        {
            if (File.Exists(path) && Guid.TryParse(File.ReadAllText(path), out var known))
                return known.ToString();

            var id = Guid.NewGuid().ToString();
            SafeFile.Write(path, Encoding.ASCII.GetBytes(id));
            return id;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The local profile lasts only until the game ends: {error.Message}");
            return Guid.NewGuid().ToString();
        }
    }

    private static float PercentOf(string achievementId) => Settings.Get(KeyOf(achievementId), 0f);

    private static string KeyOf(string achievementId) => "DummyAchievements." + achievementId;

    public sealed class DummyAchievement(DummySocialPlatform platform, string id)
    {
        public string Id { get; set; } = id;

        public double PercentCompleted
        {
            get;
            set => field = Math.Clamp(value, 0, 100);
        }

        public bool Completed => PercentCompleted >= 100;

        public bool Hidden { get; init; }

        /// <summary>No dates are kept.</summary>
        public DateTime LastReportedDate => DateTime.FromFileTimeUtc(0);

        /// <summary>Answers whether that is more than before.</summary>
        public bool ReportProgress() => platform.ReportProgress(Id, PercentCompleted);
    }

    public sealed class DummyLocalUser(DummySocialPlatform platform)
    {
        private string? _id;

        public bool Authenticated { get; internal set; }

        public string Id => Authenticated ? _id ??= ReadOrMakeId() : "";

        public string UserName => Authenticated ? Environment.UserName : "";

        public IReadOnlyList<DummyLocalUser> Friends => [];

        public Texture Image => Texture.White;

        public bool IsFriend => false;

        public UserState State => UserState.Offline;

        public bool Underage => false;

        public void Authenticate() => platform.Authenticate();

        public void LoadFriends() => throw new NotImplementedException("There are no friends without a network.");
    }
}
