/*
 * Opens the windows of a battle without playing one, except for InBattle, which starts a real
 * battle and presses a HUD button. Most pictures pass an action to Show, which prepares tables,
 * player, backdrop and a stopped clock before it runs the action. Result wraps Show once more for
 * the mission results, and Restart supplies the restart window that the pause and result windows
 * are built with. Windows are added to the scene directly, so the lists returned are empty.
 * AttributePanels bypasses Show and lays out its widgets itself.
 */
using System;
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Halvern.Templates;

namespace Tests.Pictures;

/// <summary>The windows of a battle, each by itself and with the clock at 0.</summary>
internal static class BattleWindowPictures
{
    /// <summary>
    /// Looked up anew at each use, so it must not be read before Show has made the PlayerManager.
    /// </summary>
    private static PlayerManager Player => PlayerManager.Instance;

    [Picture("BattleWindows/Turrets/First", After = 2.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> FirstTurret() => Show(() => new Dock(stones: 200, tier: 1).Open());

    [Picture("BattleWindows/Turrets/Opening", Count = 16, Every = 0.12f)]
    private static IReadOnlyList<SceneObject> TurretsOpening() => FirstTurret();

    [Picture("BattleWindows/Turrets/Chosen", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Chosen() => Show(() =>
    {
        // Cards and bases count from 0. Card 0 goes to bases 2 and 3 and card 1 to base 0, which
        // leaves base 1 empty for the pointer to rest on while card 3 is chosen.
        var dock = Armed(new(stones: 460, turretLevel: 10), (0, 2), (0, 3), (1, 0));
        Mouse.Click(dock.Cards[3]);
        Mouse.Move(Mouse.CenterOf(dock.Bases[1]));
    });

    [Picture("BattleWindows/Turrets/Dragging", After = 1)]
    private static IReadOnlyList<SceneObject> Dragging() => Show(() =>
    {
        var dock = Armed(new(stones: 400, ship: 1, tier: 6, turretLevel: 10), (0, 2), (0, 3), (3, 8));
        // A press without a release: the card is still held when the pointer reaches base 4, which
        // none of the turrets above has taken.
        Mouse.Press(Mouse.CenterOf(dock.Cards[2]));
        Mouse.Move(Mouse.CenterOf(dock.Bases[4]));
    });

    [Picture("BattleWindows/Turrets/Nautilus", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Nautilus() =>
        Show(() => Armed(new(stones: 300, ship: 2, tier: 6, turretLevel: 10), (1, 0), (0, 1), (0, 2)));

    [Picture("BattleWindows/Turrets/InBattle", After = 2.5f, FrameRate = 30)]
    private static IReadOnlyList<SceneObject> InBattle()
    {
        Battle.Start(new() { Ship = "Nautilus", Stones = 150 }).Press(BattleHUDButtonType.TurretManagement);
        return [];
    }

    [Picture("BattleWindows/Pause", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Pause() => Show(() =>
    {
        // The argument is evaluated first, so the restart window is in the scene and initialised
        // before the pause window is built around it.
        var window = BattleDialogs.Pause(Restart()).AddToScene().Require<PauseWindow>();
        window.Init();
        window.SceneObject.Active = true;
        window.Show();
    });

    [Picture("BattleWindows/Restart/Offered", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> RestartOffered() => Show(() => AskToRestart(points: 20));

    [Picture("BattleWindows/Restart/TooDear", After = 1)]
    private static IReadOnlyList<SceneObject> RestartTooDear() => Show(() => AskToRestart(points: 0));

    [Picture("BattleWindows/Result/Won", After = 13, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Won() => Result(window => window.SetSuccess(620, 252.38f, null));

    [Picture("BattleWindows/Result/Achievement", After = 5, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Achievement()
    {
        // The stored entry is removed before the unlock, so that one left by an earlier run does
        // not turn this into a repeat. Index 2 is the third chapter, counting from 0. All of this
        // comes before Won opens the result window.
        Settings.Remove("DummyAchievements.Chapter3_P_Clear");
        SocialHelper.Instance.Authenticate();
        SocialHelper.Instance.Achievements.ChapterPerfectClear[2].Unlock();
        return Won();
    }

    [Picture("BattleWindows/Result/Counting", Count = 20, Every = 0.2f)]
    private static IReadOnlyList<SceneObject> Counting() => Result(window => window.SetSuccess(1000, 252.38f, null));

    [Picture("BattleWindows/Result/Unlock", After = 15)]
    private static IReadOnlyList<SceneObject> Unlock() => Result(window => window.SetSuccess(1000, 98.2f, ["Battleship_Nautilus"]));

    [Picture("BattleWindows/Result/Failed", After = 3.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Failed() => Result(window => window.SetFail(isTimeOver: false));

    [Picture("BattleWindows/Result/TimeOver", After = 3.5f)]
    private static IReadOnlyList<SceneObject> TimeOver() => Result(window => window.SetFail(isTimeOver: true));

    /// <summary>
    /// Repeats the steps of Result by hand, because the survival window is of another type and
    /// takes its best time in Init and its figures in Set.
    /// </summary>
    [Picture("BattleWindows/Result/Survival", After = 10.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Survival() => Show(() =>
    {
        var window = ResultWindows.Survival(Restart()).AddToScene().Require<SurvivalResultWindow>();
        window.Init(bestTime: 900);
        window.Set(1122, 27, 11220, []);
        window.SceneObject.Active = true;
        window.Show();
    });

    [Picture("BattleWindows/Story/Title", After = 3, HasTexts = true)]
    private static IReadOnlyList<SceneObject> StoryTitle() => Show(() => StoryScreens.Make().AddToScene().Require<StoryScreen>().Show(2));

    [Picture("BattleWindows/Story/Text", After = 8, HasTexts = true)]
    private static IReadOnlyList<SceneObject> StoryText() => StoryTitle();

    [Picture("BattleWindows/BossAlert/Open", After = 1.2f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Alert() => Show(() =>
    {
        // Show has just stopped the clock, and the alert is the one window here that sets it going
        // again.
        Clock.Scale = 1;
        var alert = BossAlerts.Make().AddToScene();
        alert.Active = true;
        // The callback switches the alert's own object off once the alert calls it.
        alert.Require<BossAlert>().Show(() => alert.Active = false);
    });

    [Picture("BattleWindows/BossAlert/Opening", Count = 20, Every = 0.1f, Crop = [360, 160, 1200, 240])]
    private static IReadOnlyList<SceneObject> AlertOpening() => Alert();

    [Picture("Kit/Attributes", After = 2, HasTexts = true)]
    private static IReadOnlyList<SceneObject> AttributePanels()
    {
        var panel = Attributes.UpgradePanel(Place.TopLeft(200, 200, 568, 0));
        SceneObject[] gauges = [Attributes.Gauge(Place.TopLeft(960, 200, 640, 40)), Attributes.Gauge(Place.TopLeft(960, 260, 640, 40))];
        // The widgets join the scene before they are filled, and the gauges are kept in an array
        // so that the loop below can reach them again.
        Space([panel, .. gauges]);
        panel.Require<UpgradeAttributeWindow>().Set(
            [(Name("Damage"), "42", true), (Name("SightRange"), "480", false), (Name("AttackSpeed"), "261", false)],
            [StringTable.GetText("TurretAdditionalAttribute_IncludeTorpedo")]);
        panel.Require<UpgradeAttributeWindow>().Show();
        // Both gauges get 600 as their second figure: 264 is 44 percent of it, and 600 is the
        // whole.
        foreach (var (gauge, value) in new[] { (gauges[0], 264), (gauges[1], 600) })
        {
            gauge.Require<AttributeGauge>().Init(Name("SightRange"));
            gauge.Require<AttributeGauge>().Show(value, 600);
        }
        return [];

        // Builds the key from a prefix, so "Damage" looks up "TurretAttribute_Damage".
        static string Name(string key) => StringTable.GetText("TurretAttribute_" + key);
    }

    /// <summary>
    /// Prepares what a battle window reads and then runs the action that opens it. The order
    /// matters: the player must exist before its default data is loaded, and the action comes last
    /// because it uses both the player and the scene.
    /// </summary>
    private static IReadOnlyList<SceneObject> Show(Action open)
    {
        foreach (var table in GameTables.All)
        {
            // Tables that are loaded already are left alone, so pictures taken in one run can
            // share them.
            if (!table.IsLoaded)
                table.Load("");
        }
        GameTemplates.Make("PlayerManager");
        Player.LoadDefaultPlayerData();
        Space();
        // Stopped before the window opens, so no scaled time passes from its first frame on. An
        // action that needs time sets the scale itself.
        Clock.Scale = 0;
        open();
        return [];
    }

    private static void Space(params SceneObject[] widgets) =>
        new SceneObject("Space", Place.Screen(), new Canvas(), new Image("Backdrops/OuterReef")) { Children = widgets }.AddToScene();

    /// <summary>
    /// Opens a dock and places turrets in it by clicking as a player would, then returns it open
    /// for further mouse moves. The pairs are applied in the order given, as indexes into Cards and
    /// Bases. It uses Player, so it must run inside Show.
    /// </summary>
    private static Dock Armed(Dock dock, params (int Card, int Base)[] turrets)
    {
        Player.Battleship.Modules[0].UpgradeValue = 8;
        dock.Open();
        // Twenty ticks of 0.1 take the dock 2 seconds past its opening before the first click
        // lands.
        for (var i = 0; i < 20; i++)
            Loop.Tick(0.1);
        foreach (var (card, turretBase) in turrets)
        {
            // A turret takes two clicks, the card first and then the base that receives it.
            Mouse.Click(dock.Cards[card]);
            Mouse.Click(dock.Bases[turretBase]);
        }
        return dock;
    }

    private static RestartWindow Restart()
    {
        var window = BattleDialogs.Restart().AddToScene().Require<RestartWindow>();
        window.Init();
        return window;
    }

    /// <summary>
    /// The points are set before the window plays, so that it finds them when it makes its offer;
    /// 20 and 0 give the two pictures. Play only returns the sequence, and the player's task runner
    /// carries it out.
    /// </summary>
    private static void AskToRestart(int points)
    {
        Player.ActPoint = points;
        Player.StartTask(Restart().Play());
    }

    /// <summary>
    /// Shared path of the mission results. The caller's action records success or failure between
    /// Init and Show, so the outcome is in place when the window becomes active.
    /// </summary>
    private static IReadOnlyList<SceneObject> Result(Action<MissionResultWindow> settle) => Show(() =>
    {
        Player.Battleship.UpgradeValue = 3;
        var window = ResultWindows.Mission(Restart()).AddToScene().Require<MissionResultWindow>();
        window.Init(Player.Mission, maxHitPoint: 1000);
        settle(window);
        window.SceneObject.Active = true;
        window.Show(isShowReiview: false, showFn: null);
    });
}
