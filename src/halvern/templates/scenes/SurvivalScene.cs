/*
 * Builds the survival battle, registered under the name Survival. The clock panel and the count go
 * into the HUD, and a SurvivalStageController then gets the components found in the widgets, along
 * with four pieces of music and five background ids. Without an operator panel, story or dialogue,
 * it passes fewer parts to `BattleScene.Of` than the mission does.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;

internal static class SurvivalScene
{
    [Scene("Survival")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var clock = StageClocks.Survival();
        var count = StartingCounts.Make();
        var hud = Hud.Make(clock.Panel, count);
        var restart = BattleDialogs.Restart(isSurvival: true);
        // The restart dialog has to be made before this, because the result window is given the
        // RestartWindow inside it.
        var result = ResultWindows.Survival(restart.FindBelow<RestartWindow>()!);
        var alert = BossAlerts.Make();
        var controller = new SurvivalStageController
        {
            _startingCount = count.Require<StartingCount>(),
            _stageTitle = clock.Title,
            _time = clock.Time,
            _wave = clock.Wave,
            _countdownTimer = hud.FindBelow<CountdownTimer>()!,
            _bossAlert = alert.FindBelow<BossAlert>()!,
            _resultWindow = result.FindBelow<SurvivalResultWindow>()!,
            _musics = Array.ConvertAll(["Survival", "Battle_BroodReef", "Battle_LanternRoad", "Battle_PrismVault"], BattleScene.Music),
            _resultMusic = BattleScene.Music("Result_Won"),
            _backgroundUniqueIds = ["LanternRoad", "Wreck", "OuterReef", "InnerReef", "VaultRoad"],
            _hideCanvasGroups = Hud.GroupsOf(hud),
        };
        return BattleScene.Of(controller, hud, TurretWindow.Make(), restart, alert, result);
    }
}
