/*
 * Builds the objects of a mission battle and wires them to one MissionStageController. `Of` makes
 * the widgets first, looks up the components inside them for the controller's fields, and passes
 * controller and widgets to `BattleScene.Of`. The order counts: the HUD takes in the clock panel,
 * the count and the operator panel, and the result window needs the restart dialog. `Scene` is the
 * registered entry and calls `Of` with an empty id.
 */
using System.Collections.Generic;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;

internal static class MissionScene
{
    /// <param name="testMissionId">Plays this mission and leaves the profile alone; empty for the one that the player is on.</param>
    public static IReadOnlyList<SceneObject> Of(string testMissionId)
    {
        var clock = StageClocks.Mission();
        var count = StartingCounts.Make();
        var voice = OperatorPanels.Make(Place.BottomLeft(48, 48, OperatorPanels.Width, OperatorPanels.Height));
        var hud = Hud.Make(clock.Panel, count, voice);
        // The length alone decides: "" gives false and any other id true. A null id would throw
        // here, so callers pass "" for a normal mission.
        var restart = BattleDialogs.Restart(isTest: testMissionId.Length > 0);
        var result = ResultWindows.Mission(restart.FindBelow<RestartWindow>()!);
        var (alert, story, dialogue) = (BossAlerts.Make(), StoryScreens.Make(), Conversations.Box());
        var controller = new MissionStageController
        {
            _testMissionId = testMissionId,
            _startingCount = count.Require<StartingCount>(),
            _stageTitle = clock.Title,
            _time = clock.Time,
            _wave = clock.Wave,
            _operatingSystem = voice.Require<OperatingSystem>(),
            _countdownTimer = hud.FindBelow<CountdownTimer>()!,
            _bossAlert = alert.FindBelow<BossAlert>()!,
            _dialoguePlayer = dialogue.Require<DialoguePlayer>(),
            _storyScreen = story.FindBelow<StoryScreen>()!,
            _resultWindow = result.FindBelow<MissionResultWindow>()!,
            _missionSuccessMusic = BattleScene.Music("Result_Won"),
            _missionFailedMusic = BattleScene.Music("Result_Lost"),
            _hideCanvasGroups = Hud.GroupsOf(hud),
        };
        return BattleScene.Of(controller, hud, TurretWindow.Make(), restart, alert, result, story, dialogue);
    }

    [Scene("Mission")]
    private static IReadOnlyList<SceneObject> Scene() => Of("");
}
