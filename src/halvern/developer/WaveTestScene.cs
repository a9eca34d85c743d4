/*
 * Builds the battle scene registered as "WaveTest" around a stage controller whose wave and player
 * data are written out here, then adds the interface and the restart dialog.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Tarn;

namespace Halvern.Templates;

using Halvern.Battle.StageControllers;

/// <summary>For trying a wave: change the values here, and start a debug build with the argument "WaveTest".</summary>
internal static class WaveTestScene
{
    [Scene("WaveTest")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var profile = StartingProfile.Data();
        // LobbyFlags holds groups of flags; they are flattened and added to those that the
        // starting profile already has.
        profile.UnlockFlags.AddRange(DebugOptions.LobbyFlags.SelectMany(flags => flags));
        var controller = new WaveTestStageController
        {
            _testPlayerData = profile,
            _battleshipType = WaveTestStageController.BatteshipType.LoneHeron,
            _startingPowerStone = 1000,
            _level = 0,
            _waveId = "",
            _waveData = new(startTime: 0, angle: new Range(0, 360), distance: new Range(1000, 1200), [new("Cre_Interceptor", Count: 8, SpawnDelay: 1)]),
        };
        return BattleScene.Of(controller, Hud.Make(), TurretWindow.Make(), BattleDialogs.Restart());
    }
}
