/*
 * Starts missions by name, brings each to the wanted moment and leaves it there to be pictured.
 * Scenes that need turrets skip to the turret stage, install them and resume before they do
 * anything else. Where the moment depends on the mission's own course, PlayUntil waits for a
 * condition, so the scene does not rest on a guessed time.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.UI;

namespace Tests.Pictures;

/// <summary>Whole missions, as players see them.</summary>
internal static class MissionPictures
{
    /// <summary>
    /// Twelve pictures at 0.2 seconds cover 2.2 seconds of the count.
    /// </summary>
    [Picture("Mission/Count-down", HasTexts = true, FrameRate = 30, Count = 12, Every = 0.2f)]
    private static IReadOnlyList<SceneObject> CountDown()
    {
        var battle = Battle.Start(new() { Mission = "Mission_2" });
        battle.SkipToTurrets();
        battle.InstallAndResume(2);
        battle.Play(1.4f);
        return [];
    }

    [Picture("Mission/Fight", HasTexts = true, FrameRate = 30, Count = 9, Every = 0.3f)]
    private static IReadOnlyList<SceneObject> Fight()
    {
        var battle = Battle.Start(new() { Mission = "Mission_16", Level = 5 });
        battle.SkipToFight();
        foreach (var (index, turret) in new[] { "Std_Vulcan", "Std_LaserVulcan", "Std_TorpedoLauncher", "Std_PlasmaCannon" }.Index())
            battle.Install(index, turret);
        battle.Steer(new(1, 1));
        // Waits until three stones lie in the field, and only then sets the purse, so that stones
        // collected on the way do not alter the 340.
        battle.PlayUntil(() => battle.Stage.DeployedPowerstones.Count >= 3);
        battle.Stones = 340;
        battle.Press(BattleHUDButtonType.Enhance);
        // The operator's panel opens in its own time after the purchase; the 1.2 seconds that
        // follow let its line appear.
        battle.PlayUntil(() => battle.Mission._operatingSystem._panel.Active);
        battle.Play(1.2f);
        return [];
    }

    [Picture("Mission/Operator", HasTexts = true, FrameRate = 30, Count = 12, Every = 0.1f, Crop = [16, 860, 640, 200], Columns = 3)]
    private static IReadOnlyList<SceneObject> Operator()
    {
        var battle = Battle.Start(new() { Mission = "Mission_11" });
        battle.SkipToTurrets();
        battle.InstallAndResume();
        // A quarter of the hull goes as the last step, with no play after it, so the series starts
        // before the operator reacts.
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint / 4);
        return [];
    }

    /// <summary>Each line that tells of a purchase has its own picture and colour.</summary>
    [Picture("Mission/Enhancements", HasTexts = true, FrameRate = 30, Crop = [16, 860, 640, 200], Columns = 3)]
    private static IReadOnlyList<SceneObject> Enhancements()
    {
        var battle = Battle.Start(new() { Ship = "Nautilus", Mission = "Mission_11" });
        battle.SkipToTurrets();
        battle.InstallAndResume();
        foreach (var slot in Enumerable.Range(0, 3))
        {
            battle.Stones = 400;
            battle.Press(BattleHUDButtonType.Enhance, slot);
            battle.Play(1.5f);
            Studio.Snap();
            // The panel must close before the next purchase, or the next line would meet one that
            // is still showing.
            battle.PlayUntil(() => !battle.Mission._operatingSystem._panel.Active);
        }
        return [];
    }

    [Picture("Mission/Dialogue", HasTexts = true)]
    private static IReadOnlyList<SceneObject> Dialogue()
    {
        var battle = Battle.Start(new() { Mission = "Mission_3" });
        // The pause serves as the sign that the dialogue has begun.
        battle.PlayUntil(() => TimeHelper.Instance.IsPaused);
        battle.Play(3);
        return [];
    }
}
