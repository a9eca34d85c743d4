/*
 * Unlocks one achievement over a plain backdrop to picture its announcement.
 */
using System.Collections.Generic;
using Engine;
using Halvern;

namespace Tests.Pictures;

internal static class SocialPictures
{
    /// <summary>The announcement of an achievement over a screen.</summary>
    [Picture("Achievement", After = 1.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Achievement()
    {
        // Clears the stored unlock first, so that Unlock below meets an achievement not yet
        // gained, even on a repeated run.
        Settings.Remove("DummyAchievements.Chapter3_P_Clear");
        SocialHelper.Instance.Authenticate();
        SocialHelper.Instance.Achievements.ChapterPerfectClear[2].Unlock();
        return [new("Back", Place.Screen(), new Canvas()) { Children = [new("Space", Place.Fill(), new Image("Space/Lobby"))] }];
    }
}
