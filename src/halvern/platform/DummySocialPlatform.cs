using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>
/// Game services without a network: the one user of this computer, whose achievements and records are stored settings.
/// An achievement is announced at the top of the screen.
/// </summary>
public sealed class DummySocialPlatform : ComponentSingleton<DummySocialPlatform>
{
    /// <summary>The only board.</summary>
    internal const string SurvivalBestTime = "Survival_BestTime";

    /// <summary>Waits above the screen and comes as far into it.</summary>
    internal Rectangle _achievementNotification = null!;
    internal Text _achievementNotificationDescription = null!;

    private readonly Queue<string> _pendingCompletedAchievements = new();

    public override bool IsGlobal => true;

    public DummyLocalUser LocalUser { get; } = new();

    private static Dictionary<string, string>.ValueCollection AchievementIds => SocialHelper.AchievementIds.Values;

    public static void ResetAllAchievements()
    {
        foreach (var id in AchievementIds)
            Settings.Set(KeyOf(id), 0f);
    }

    public void Authenticate() => LocalUser.Authenticated = true;

    public void SignOut() => LocalUser.Authenticated = false;

    /// <summary>The achievements on which the user has made a start, in percent.</summary>
    public IReadOnlyDictionary<string, double> LoadAchievements() => LocalUser.Authenticated
        ? AchievementIds.Select(id => (Id: id, Percent: PercentOf(id))).Where(achievement => achievement.Percent > 0)
            .ToDictionary(achievement => achievement.Id, achievement => (double)achievement.Percent)
        : new();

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

    /// <summary>Answers whether that is a new record.</summary>
    public bool ReportScore(string leaderboardId, long score)
    {
        const string key = "DummyLeaderboards." + SurvivalBestTime;
        if (!LocalUser.Authenticated || leaderboardId != SurvivalBestTime || score <= Settings.Get(key, 0))
            return false;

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
            while (_pendingCompletedAchievements.Count == 0)
                yield return null;

            notice.Active = true;
            while (_pendingCompletedAchievements.TryDequeue(out var achievement))
            {
                _achievementNotificationDescription.Value = SocialHelper.GetText(achievement);
                yield return _achievementNotification.SlideToY(-outside, 0.7f).Eased(Ease.ExpoOut).OnRealTime();
                yield return new WaitForUnscaledSeconds(5);
                yield return _achievementNotification.SlideToY(outside, 0.7f).Eased(Ease.ExpoOut).OnRealTime();
            }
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

    public sealed class DummyLocalUser
    {
        private string? _id;

        public bool Authenticated { get; internal set; }

        public string Id => Authenticated ? _id ??= ReadOrMakeId() : "";

        public string UserName => Authenticated ? Environment.UserName : "";
    }
}
