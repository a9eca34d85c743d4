using System.Linq;
using Halvern;

namespace Tests;

/// <summary>Gives the profile a past.</summary>
internal static class Career
{
    /// <summary>Clears the first missions of a track, with all that they unlock, and stands before the next one.</summary>
    public static void Clear(int count, bool isExtra = false)
    {
        var player = PlayerManager.Instance;
        var cursor = isExtra ? player.ExtraMission : player.Mission;
        var places =
            from track in isExtra ? player.ExtraChapters() : player.StoryChapters()
            from chapter in track.Value.Index()
            from mission in chapter.Item.MissionResults.Index()
            select (Difficulty: track.Key, Chapter: chapter.Index + 1, Mission: mission.Index);
        foreach (var (index, place) in places.Take(count + 1).Index())
        {
            cursor.Set(place.Difficulty, place.Chapter, place.Mission);
            if (index == count)
                return;
            (cursor.ClearCount, cursor.Rank, cursor.BestTime) = (1, 3 - index % 3, 83.456f + 17.3f * (index % 10));
            player.InitUnlockFlags([.. cursor.Data!.UnlockFlags]);
        }
    }
}
