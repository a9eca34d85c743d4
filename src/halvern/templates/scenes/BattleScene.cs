using System.Collections.Generic;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;

/// <summary>What every battle's scene holds, whichever way it is played.</summary>
internal static class BattleScene
{
    /// <summary>
    /// Everything stands below the stage, whose controller is created first: it may send whoever starts here without a
    /// game to the title.
    /// </summary>
    /// <param name="controller">The way to play.</param>
    /// <param name="hud">The console, with what the mode adds to it.</param>
    /// <param name="turretWindow">The turret window.</param>
    /// <param name="restart">The one restart window, which the result window shares with the pause window.</param>
    /// <param name="own">Whatever else the mode needs.</param>
    public static IReadOnlyList<SceneObject> Of(StageController controller, SceneObject hud, SceneObject turretWindow, SceneObject restart, params SceneObject[] own)
    {
        var (radar, arcs) = (Radars.Make(), HullArcs.Make());
        var rig = BattleCamera.Rig(radar, arcs);
        var background = Places.Default();
        var loading = Covers.Loading();
        var restartWindow = restart.FindBelow<RestartWindow>()!;
        var pause = BattleDialogs.Pause(restartWindow);
        var stage = new StageManager
        {
            _cameraRig = rig.FindBelow<CameraRig>()!,
            _defaultBackground = background,
            _loadingScreen = loading.Require<LoadingScreen>(),
            _hitPointIndicator = arcs.FindBelow<HitPointIndicator>()!,
            _radar = radar.FindBelow<Radar>()!,
            _hud = hud.FindBelow<BattleHUD>()!,
            _turretManagementWindow = turretWindow.FindBelow<TurretManagementWindow>()!,
            _pauseWindow = pause.FindBelow<PauseWindow>()!,
            _restartWindow = restartWindow,
        };
        return
        [
            // They come first, so that they go last: what ends with the scene still clears its timers and sounds.
            new("Services") { Components = [new TimeHelper(), new TimerManager(), new PoolManager(), new BackButtonHandler()] },
            new("Stage")
            {
                Components = [controller, stage],
                Children = [Covers.Fade(isCovered: false), loading, background, rig, Bars.Make(hud), hud, turretWindow, pause, restart, .. own],
            },
        ];
    }

    public static AudioClip Music(string name) => GameResources.Require<AudioClip>(Constants.MusicRoot + name);
}
