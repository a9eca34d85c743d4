/*
 * Pictures the mission, extra and survival menus of the lobby. Each method chooses a menu, a
 * captain's past and sometimes an action; Open stores the menu in a static property and leaves the
 * rest to LobbyScreenPictures.Open, which loads the scene and runs the action 1.5 seconds later.
 */
using System;
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.LobbyNew;

namespace Tests.Pictures;

/// <summary>The menus from which battles start.</summary>
internal static class MissionMenuPictures
{
    /// <summary>
    /// A step is 1/20 = 0.05 seconds, so After = 2 takes about 40 frames instead of the 120 at the
    /// default rate.
    /// </summary>
    private const int Rate = 20;

    [Picture("Menus/Mission/New player", After = 2, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> NewPlayer() => Open(LobbyMenuType.Mission, _ => { });

    [Picture("Menus/Mission/Half-way", After = 3.2f, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> HalfWay() => Open(LobbyMenuType.Mission, _ => Past.Pretend(15), lobby =>
    {
        lobby._missionMenu._missionItems[3].IsOn = true;
        Hover(lobby._missionMenu._missionItems[1]._toggle);
        // The Button sits on the parent of _chapterWheelUp, so the hover has to go there.
        Hover(lobby._missionMenu._chapterWheelUp.SceneObject.Parent!.Require<Button>());
    });

    [Picture("Menus/Mission/Hell without points", After = 2, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> Hell() => Open(LobbyMenuType.Mission, _ => Past.Pretend(88), points: 1);

    [Picture("Menus/Mission/Chapter ahead", After = 2.6f, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> ChapterAhead() => Turn();

    /// <summary>
    /// Starts just after the click at 1.5 seconds. Six frames, two steps apart, cover the half
    /// second from 1.55 to 2.05.
    /// </summary>
    [Picture("Menus/Mission/Turn", After = 1.55f, FrameRate = Rate, Count = 6, Every = 0.1f)]
    private static IReadOnlyList<SceneObject> Turn() => Open(LobbyMenuType.Mission, _ => Past.Pretend(15), lobby => lobby._missionMenu.OnClickChapterWheelUp());

    /// <summary>
    /// No action here: nine frames from 0.45 to 1.65 seconds catch the menu coming in by itself.
    /// </summary>
    [Picture("Menus/Mission/Entrance", After = 0.45f, FrameRate = Rate, Count = 9, Every = 0.15f)]
    private static IReadOnlyList<SceneObject> Entrance() => Open(LobbyMenuType.Mission, _ => Past.Pretend(15));

    [Picture("Menus/Mission/Extra", After = 2, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> Extra() => Open(LobbyMenuType.Extra, _ => Past.Pretend(3, isExtra: true));

    [Picture("Menus/Survival/Veteran", After = 3.2f, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Survival() =>
        Open(LobbyMenuType.Survival, player => (player.Survival.BestTime, player.Survival.LastTime, player.Survival.RewardLevel) = (768, 501, 6));

    /// <summary>
    /// These 9 points, in place of the default 18, reach the lobby through the faked server's
    /// answer.
    /// </summary>
    [Picture("Menus/Survival/Without points", After = 3.2f, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> FirstRun() => Open(LobbyMenuType.Survival, _ => { }, points: 9);

    [Picture("Menus/Survival/Entrance", After = 0.45f, FrameRate = Rate, Count = 9, Every = 0.25f)]
    private static IReadOnlyList<SceneObject> SurvivalEntrance() => Survival();

    private static void Hover(IPointerHover control) => control.OnPointerEnter(new());

    private static IReadOnlyList<SceneObject> Open(LobbyMenuType menu, Action<PlayerManager> captain, Action<LobbyManager>? act = null, int points = 18)
    {
        // Must be set before the call below, which loads the lobby.
        LobbyManager.MenuType = menu;
        return LobbyScreenPictures.Open(act, captain, points);
    }
}
