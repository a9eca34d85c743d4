using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static Halvern.StringTable;

/// <summary>Lists what the player has achieved, or the best survival time.</summary>
public sealed class SocialWindow : Component
{
    internal const float RowHeight = 68, RowGap = 8;

    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;

    /// <summary>Grows with the list.</summary>
    internal Rectangle _window = null!;

    /// <summary>The lines of the list; those that aren't needed are hidden.</summary>
    internal Row[] _rows = [];

    private static PlayerManager Player => PlayerManager.Instance;

    public Promise<NoValue> ShowAchievements()
    {
        // The platform hears of an achievement only when it is reached; the profile knows the way there.
        var reported = SocialHelper.Instance.Progress.ToDictionary();
        return Show("SocialWindow_Achievements", Goals().Select(goal =>
        {
            var percent = Math.Clamp(Math.Max(goal.Percent, (int)reported[goal.Name]), 0, 100);
            return new Entry(goal.Icon, $"Achievement_{goal.Name}", $"{percent}%", percent / 100f);
        }));
    }

    /// <summary>The bar is full at the time of the last reward.</summary>
    public Promise<NoValue> ShowLeaderboard()
    {
        var best = Player.Survival.BestTime;
        var time = best > 0 ? TimeTexts.OfSurvival(best) : GetText("Leaderboard_Empty");
        var share = best / SurvivalRewardTable.Instance.SurvivalRewardList[^1].Time;
        return Show("SocialWindow_Leaderboard", [new("survival", "Leaderboard_SurvivalBestTime", time, share)]);
    }

    private static IEnumerable<(string Icon, string Name, int Percent)> Goals()
    {
        int[] chapters = [1, 2, 3], runs = [10, 50, 100];
        return
        [
            .. chapters.Select(number => ("mission", $"Chapter{number}Clear", PercentOf(number, mission => mission.IsCleared))),
            .. chapters.Select(number => ("star", $"Chapter{number}PerfectClear", PercentOf(number, mission => mission.Rank == 3))),
            .. runs.Select(count => ("survival", $"SurvivalComplete{count}Times", 100 * Math.Min(Player.Survival.CompleteCount, count) / count)),
        ];
    }

    /// <summary>Of a chapter's missions, at the difficulty where most of them are done.</summary>
    private static int PercentOf(int chapterNumber, Func<MissionResult, bool> isDone) => Player.StoryChapters().Values
        .Select(chapters => chapters[chapterNumber - 1].MissionResults)
        .Max(missions => 100 * missions.Count(isDone) / missions.Length);

    private Promise<NoValue> Show(string title, IEnumerable<Entry> entries)
    {
        _title.Value = GetText(title);
        var count = 0;
        foreach (var entry in entries)
            _rows[count++].Show(entry);
        for (var i = 0; i < _rows.Length; i++)
            _rows[i].Place.Active = i < count;
        _window.Height = 128 + (RowHeight + RowGap) * count;
        return _modalWindow.Show();
    }

    internal readonly record struct Entry(string Icon, string NameId, string Value, float Share);

    /// <summary>A line of the list. It turns to gold when its bar is full.</summary>
    internal readonly record struct Row(SceneObject Place, Image Icon, Text Name, Text Value, Image Bar)
    {
        public void Show(Entry entry)
        {
            Icon.Sprite = Resources.Load<Sprite>("icons/" + entry.Icon);
            (Name.Value, Value.Value, Bar.Fill) = (GetText(entry.NameId), entry.Value, Maths.Clamp01(entry.Share));
            (Icon.Color, Value.Color) = entry.Share switch
            {
                >= 1 => (Palette.Reward, Palette.RewardText),
                > 0 => (Palette.Holo, Palette.Text),
                _ => (Palette.Quiet, Palette.Quiet),
            };
            Bar.Color = Icon.Color;
        }
    }
}
