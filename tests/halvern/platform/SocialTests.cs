/*
 * Checks achievements, leaderboards and the local user of the social service, as played by the
 * dummy platform. Progress counts from Authenticate on and is tied to the signed-in user. The
 * achievement objects report through SocialHelper, and the dummy platform queues a notice for what
 * is completed and shows it when no dialogue is open.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class SocialTests : EngineTest
{
    protected override Platform Platform => new() { DataFolder = Folder };

    private static SocialHelper Social => SocialHelper.Instance;

    [Fact]
    public void Progress_counts_only_upwards_and_only_for_the_user_who_made_it()
    {
        Social.Achievements.ChapterClear[0].Unlock();
        Assert.All(Social.Progress, achievement => Assert.Equal(0, achievement.Value));

        Social.Authenticate();
        // The highest report stands: 50 does not lower 60, and -5 leaves chapter 2 at 0, so it
        // drops out of the list below.
        Social.ReportProgress("Chapter1_Clear", 60);
        Social.ReportProgress("Chapter1_Clear", 50);
        Social.ReportProgress("Chapter2_Clear", -5);
        // 49 steps plus 1 make 50, which completes the achievements for 10 and for 50 at once.
        Social.Achievements.SurvivalCompleteCount.Steps = 49;
        Social.Achievements.SurvivalCompleteCount.Increment(1);
        Assert.Equal(
            [("Chapter1Clear", 60), ("SurvivalComplete10Times", 100), ("SurvivalComplete50Times", 100)],
            Social.Progress.Where(achievement => achievement.Value > 0).Select(achievement => (achievement.Key, achievement.Value)));

        Social.SignOut();
        Assert.All(Social.Progress, achievement => Assert.Equal(0, achievement.Value));
        // The same user signs in again, so the 60 has to come back from where it was kept.
        Social.Authenticate();
        Assert.Equal(60, Social.Progress.First().Value);
    }

    [Fact]
    public void What_is_done_often_counts_from_where_it_stood()
    {
        Social.Authenticate();
        // Reports at completion, not on the way: 1 + 2 = 3 of 4 steps still reads 0, and the
        // fourth step makes it 100.
        var achievement = new IncrementalAchievement(Social, "Chapter1_Clear", totalSteps: 4) { Steps = 1 };
        achievement.Increment(2);
        Assert.Equal(0, Social.Progress.First().Value);
        achievement.Increment(1);
        Assert.Equal(100, Social.Progress.First().Value);
    }

    [Fact]
    public void A_record_is_kept_until_it_is_beaten()
    {
        Social.Authenticate();
        // The middle score is the best, so both the first value below zero and the later, lower
        // one must leave no trace.
        foreach (var score in new[] { -5, 7000, 6000 })
            Social.Leaderboards.SurvivalBestTime.ReportScore(score);
        Assert.Equal(7000, Settings.Get("DummyLeaderboards.Survival_BestTime", 0));
        Assert.DoesNotContain(Entries, entry => entry.Kind == LogKind.Warning);
    }

    [Fact]
    public void Achievements_are_announced_one_after_the_other_when_nobody_speaks()
    {
        Social.Authenticate();
        var notice = DummySocialPlatform.Instance._achievementNotification;
        var dialogue = Conversations.Box().AddToScene();
        dialogue.Active = true;
        // Unlocked twice but announced once: the loop below expects the two chapter texts one
        // after the other.
        Social.Achievements.ChapterClear[0].Unlock();
        Social.Achievements.ChapterClear[0].Unlock();
        Social.Achievements.ChapterPerfectClear[0].Unlock();
        Tick(2);
        Assert.False(notice.SceneObject.Active);

        foreach (var text in new[] { "Achievement_Chapter1Clear", "Achievement_Chapter1PerfectClear" })
        {
            dialogue.Active = false;
            Tick(60 * 3);
            Assert.True(notice is { Y: > 0, SceneObject.Active: true });
            Assert.Contains($"({text})", DummySocialPlatform.Instance._achievementNotificationDescription.Value);

            // Whoever speaks up now keeps the next one waiting.
            dialogue.Active = true;
            Tick(60 * 4);
            Assert.False(notice.SceneObject.Active);
        }
    }

    [Fact]
    public void The_local_user_has_an_id_that_lasts_and_that_nobody_can_guess()
    {
        Assert.Equal("", Social.UserId);
        Social.Authenticate();
        var id = Social.UserId;
        Assert.True(Guid.TryParse(id, out _));

        // Without both objects the next Authenticate has to build them anew, so an equal id must
        // come from storage.
        Social.SceneObject.Destroy();
        DummySocialPlatform.Instance.SceneObject.Destroy();
        Social.Authenticate();
        Assert.Equal((id, Environment.UserName), (Social.UserId, Social.UserName));
        Assert.DoesNotContain(Entries, entry => entry.Text.Contains(id));
    }

    /// <summary>
    /// The first pair is valid, so the error must point at index 1 and at the member that is wrong,
    /// Item1 for the id or Item2 for the count.
    /// </summary>
    [Theory]
    [InlineData("", 10, "achievements[1].Item1")]
    [InlineData("x", 0, "achievements[1].Item2")]
    public void A_wrong_achievement_is_named(string id, int count, string parameter)
    {
        var error = Assert.ThrowsAny<ArgumentException>(() => new IncrementalGroupAchievement(Social, ("a", 1), (id, count)));
        Assert.Equal(parameter, error.ParamName);
    }

    [Fact]
    public void An_achievement_that_only_the_platform_knows_reports_itself_and_is_announced_in_its_words()
    {
        Social.Authenticate();
        var platform = DummySocialPlatform.Instance;
        // 140 is cut to 100 when reported. The second report returns false because it brings no
        // progress.
        var achievement = new DummySocialPlatform.DummyAchievement(platform, "B_Upgrade") { PercentCompleted = 140 };
        Assert.Equal((true, false), (achievement.ReportProgress(), achievement.ReportProgress()));
        Assert.Equal([("B_Upgrade", 100, true)], platform.LoadAchievements().Select(loaded => (loaded.Id, loaded.PercentCompleted, loaded.Completed)));
        Tick(3);
        Assert.Equal("Complete all battleship upgrades.", platform._achievementNotificationDescription.Value);
    }
}
