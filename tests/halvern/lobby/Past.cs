using System.Linq;
using Halvern;
using Xunit;

namespace Tests;

/// <summary>Gives the profile a past: the first missions of a track are cleared, and the player stands before the next one.</summary>
internal static class Past
{
    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Without a game server.</summary>
    public static void Pretend(int count, bool isExtra = false) => Walk(count, isExtra, server: null);

    /// <summary>On the game server too, with all that the missions unlock.</summary>
    public static void Clear(int count, bool isExtra = false) => Walk(count, isExtra, ServerManager.Instance);

    private static void Walk(int count, bool isExtra, ServerManager? server)
    {
        var mission = isExtra ? Player.ExtraMission : Player.Mission;
        var places =
            from track in isExtra ? Player.ExtraChapters() : Player.StoryChapters()
            from chapter in track.Value.Index()
            from result in chapter.Item.MissionResults.Index()
            select (Difficulty: track.Key, Chapter: chapter.Index + 1, Mission: result.Index);
        foreach (var (index, place) in places.Take(count + 1).Index())
        {
            mission.Set(place.Difficulty, place.Chapter, place.Mission);
            Assert.True(server is null || mission.ServerId > 0 || server.OpenNewMission(mission));
            if (index == count)
                return;

            (mission.ClearCount, mission.Rank, mission.BestTime) = (1, 3 - index % 3, 83.456f + 17.3f * (index % 10));
            if (server is null)
            {
                Player.InitUnlockFlags(mission.Data!.UnlockFlags);
                continue;
            }
            Player.SetUnlockFlags(mission.Data!.UnlockFlags);
            Assert.True(server.EndOfMission(mission, mission.BestTime));
        }
    }
}
