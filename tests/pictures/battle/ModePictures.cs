/*
 * Plays the tutorial through a Pupil, which keeps the lines shown so far and can play on until a
 * given line or condition, and pictures chosen lessons. Survival is played through a Battle
 * instead. In both, Battle.Load comes first, because the Pupil or Battle.Join takes up what it has
 * loaded.
 */
using System.Collections.Generic;
using Engine;

namespace Tests.Pictures;

/// <summary>The tutorial and survival, as players see them.</summary>
internal static class ModePictures
{
    [Picture("Tutorial/Lessons", HasTexts = true, FrameRate = 30)]
    private static IReadOnlyList<SceneObject> Lessons()
    {
        var pupil = StartTutorial();
        // Counts the pictures taken: at 0 the pupil plays until one line is listed, at 1 until
        // there are two. If two lines come within one wait, the next turn goes on at once. The
        // check stands before each turn, so the finishing line gets its picture too.
        for (var shown = 0; !pupil.Lines.Contains("Tutorial_Finish"); shown++)
        {
            pupil.LearnUntil(() => pupil.Lines.Count > shown);
            pupil.Battle.Play(1.1f);
            Studio.Snap();
        }
        return [];
    }

    [Picture("Tutorial/Turret button", FrameRate = 30, Count = 6, Every = 0.2f, Crop = [1600, 600, 320, 340])]
    private static IReadOnlyList<SceneObject> TurretButton() => Lesson("Tutorial_Install_Turret");

    [Picture("Tutorial/Bases")]
    private static IReadOnlyList<SceneObject> Bases() => Lesson("Tutorial_Select_Base");

    [Picture("Tutorial/Flare", FrameRate = 30, Count = 6, Every = 0.15f)]
    private static IReadOnlyList<SceneObject> Flare()
    {
        var pupil = StartTutorial();
        pupil.LearnUntil("Tutorial_Skill_Ready");
        pupil.Battle.Click(pupil.Tutorial._effect);
        pupil.Battle.Play(0.6f);
        return [];
    }

    [Picture("Survival/Boss", HasTexts = true, FrameRate = 30, Count = 9, Every = 0.7f)]
    private static IReadOnlyList<SceneObject> Boss()
    {
        Battle.Load(new() { Tier = 5, Level = 10 }, "Survival");
        var battle = Battle.Join();
        battle.SkipToTurrets();
        battle.InstallAndResume(4);
        // Boss stays null until it has come, so this clears the enemies before it.
        battle.KillUntil(() => battle.Survival.Boss is not null);
        battle.Play(1.5f);
        return [];
    }

    private static IReadOnlyList<SceneObject> Lesson(string line)
    {
        var pupil = StartTutorial();
        pupil.LearnUntil(line);
        pupil.Battle.Play(1.1f);
        return [];
    }

    private static Pupil StartTutorial()
    {
        Battle.Load(new(), "Tutorial");
        // The nested braces set a field on the Tutorial that the Pupil already holds; they assign
        // no new one.
        return new() { Tutorial = { _testMode = true } };
    }
}
