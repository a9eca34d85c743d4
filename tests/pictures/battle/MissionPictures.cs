using System.Collections.Generic;
using Engine;

namespace Tests.Pictures;

/// <summary>Whole battles, as players see them.</summary>
internal static class MissionPictures
{
    [Picture("Battle/First kill", HasTexts = true, FrameRate = 30, Count = 12, Every = 0.3f)]
    private static IReadOnlyList<SceneObject> FirstKill()
    {
        var battle = Battle.Start(new() { Turrets = ["Std_Vulcan", "Std_Vulcan"], Enemies = ["Cre_Interceptor"], Place = "Background_LanternRoad", Stones = 120 });
        battle.Deploy("Cre_Interceptor", new(600, 400));
        battle.Steer(new(1, 1));
        battle.Play(1.5f);
        return [];
    }
}
