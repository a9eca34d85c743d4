using System;
using System.Collections;

namespace Halvern;

using Engine;

/// <summary>
/// Leads from one scene to the next through a small scene of its own, in which everything old is gone, and plays a cut
/// scene on the way when one is asked for.
/// </summary>
public sealed class SceneChanger : Component
{
    // Only these cross the change.
    private static string _cutScene = "";
    private static SceneType _scene;

    internal SceneObject _camera = null!;
    internal SceneObject _canvas = null!;

    static SceneChanger() => Loop.Resetting += () => (_cutScene, _scene) = ("", SceneType.NONE);

    /// <summary>The target last asked for.</summary>
    public static SceneType CurrentScene => _scene;

    public static void Load(SceneType scene) => Load("", scene);

    /// <param name="cutScene">The scene to play before the target; empty is none.</param>
    /// <param name="scene">The target.</param>
    public static void Load(string cutScene, SceneType scene)
    {
        // What is no target fails here, not after the old scene is gone.
        GetSceneName(scene);
        (_cutScene, _scene) = (cutScene, scene);
        Scenes.Load("SceneChanger");
    }

    public static string GetSceneName(SceneType scene) => scene switch
    {
        SceneType.Logo => "Logo",
        SceneType.Tutorial => "Tutorial",
        SceneType.Lobby => "Lobby(New)",
        SceneType.Mission => "Mission",
        SceneType.Survival => "Survival",
        _ => throw new ArgumentOutOfRangeException(nameof(scene), scene, "유효한 SceneType 값이 아닙니다."),
    };

    protected override void OnCreated()
    {
        if (Game.Instance.IsInitialized)
            return;
        // A restart comes this way, and so does whoever opens this scene by itself: start-up loads what is missing.
        Scenes.Load(0);
        SceneObject.Active = false;
    }

    protected override void OnFirstFrame() => this.StartTask(Change());

    private IEnumerator Change()
    {
        yield return null;
        // Nothing is seen and the old scene is gone: no better moment for this.
        Resources.ReleasePictures();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (_cutScene != "")
        {
            yield return Scenes.LoadAdditive(_cutScene);
            _camera.Active = false;
            _canvas.Active = false;
            yield return CutSceneController.Instance.OnFinished.ToWait();
        }
        Scenes.Load(GetSceneName(_scene));
    }
}
