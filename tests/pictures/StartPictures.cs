/*
 * Pictures the title, built from the roots of TitleScene, and the introduction, loaded as a scene.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern.Templates;

namespace Tests.Pictures;

/// <summary>The first minute of every player.</summary>
internal static class StartPictures
{
    /// <summary>
    /// Leaves out two roots and adds Raised, which starts the animation in their absence.
    /// </summary>
    [Picture("Start/Title", HasTexts = true, After = 3.6f)]
    private static IReadOnlyList<SceneObject> Title() => [.. TitleScene.Scene().Where(root => root.Name is not ("InitGame" or "Curtain")), Raised()];

    [Picture("Start/TitleMoves", HasTexts = true, After = 0.1f, Count = 16, Every = 0.2f)]
    private static IReadOnlyList<SceneObject> TitleMoves() => Title();

    /// <summary>
    /// Five frames, four seconds apart, reach from 2 to 18 seconds.
    /// </summary>
    [Picture("Start/Introduction", HasTexts = true, After = 2, Count = 5, Every = 4)]
    private static IReadOnlyList<SceneObject> Introduction()
    {
        Scenes.Load("decoscene01");
        return [];
    }

    /// <summary>Starts the title's animation, as the start-up does when everything is loaded.</summary>
    private static SceneObject Raised() => new("Raised") { Components = [new Player()] };

    private sealed class Player : Component
    {
        /// <summary>
        /// Waits for the first frame, by which time the title's roots are in the scene and Find can
        /// meet the Animator.
        /// </summary>
        protected override void OnFirstFrame() => Scenes.Find<Animator>()!.Play("Logo Title");
    }
}
