/*
 * Pictures the hangar in a running lobby: the choice of ships, the upgrade menus and the pop-ups
 * over them. Open does the common work: it sets the menu, starts the lobby with a prepared player
 * and then selects the ship. The captain callback prepares the player, and act works the lobby,
 * for instance by selecting an item or hovering a control. SkillModels and ShipModels instead
 * advance the time themselves and call Studio.Snap for each model. State lives in the shared
 * LobbyManager and PlayerManager, so Open must run before their instances are used.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Halvern.Templates;

namespace Tests.Pictures;

/// <summary>The choice of battleships and the upgrade menus.</summary>
internal static class HangarPictures
{
    /// <summary>
    /// Frames per second, shared by the attributes and by the ticks in Open and Pass, so that time
    /// advances in equal steps in both.
    /// </summary>
    private const int Rate = 20;

    /// <summary>
    /// The empty captain leaves the player as created; without it Open would fall back on Veteran.
    /// </summary>
    [Picture("Hangar/Ships/New player", After = 2.2f, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> NewPlayer() => Open(LobbyMenuType.Main, ship: 0, captain: _ => { });

    [Picture("Hangar/Ships/Waiting", After = 2.2f, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Waiting() => Open(LobbyMenuType.Main, ship: 1, lobby => Hover(lobby._mainMenu._toRightArea));

    /// <summary>
    /// Veteran unlocks the Dreadnought but not the Nautilus, which is ship 2, so this ship is still
    /// locked.
    /// </summary>
    [Picture("Hangar/Ships/Locked", After = 2.2f, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> LockedShip() => Open(LobbyMenuType.Main, ship: 2);

    /// <summary>It fits between its name and its number.</summary>
    [Picture("Hangar/Ships/Largest", After = 2.2f, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> LargestShip() => Open(LobbyMenuType.Main, ship: 1, captain: player =>
    {
        // Veteran sets this ship to 3, so the 6 must come after it.
        Veteran(player);
        player.Battleships[1].UpgradeValue = 6;
    });

    /// <summary>
    /// Nine shots from 0.4 to 2.0 seconds follow the way in and end before 2.2, when the other ship
    /// pictures are taken.
    /// </summary>
    [Picture("Hangar/Ships/Entrance", After = 0.4f, FrameRate = Rate, Count = 9, Every = 0.2f)]
    private static IReadOnlyList<SceneObject> ShipsEntrance() => Open(LobbyMenuType.Main, ship: 0);

    [Picture("Hangar/Upgrade/Level", After = 3, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Level() => Open(LobbyMenuType.BattleshipUpgrade, ship: 0, lobby => Select(lobby._battleshipUpgradeMenu, 1));

    [Picture("Hangar/Upgrade/Last tier", After = 3, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> LastTier() => Open(LobbyMenuType.BattleshipUpgrade, ship: 2, captain: player =>
    {
        // This captain takes the place of Veteran, which would leave the ship locked, so the flag
        // is set here.
        player.InitUnlockFlag("Battleship_Nautilus");
        player.Battleships[2].UpgradeValue = 6;
    });

    [Picture("Hangar/Upgrade/Turned", After = 3, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> Turned() => Open(
        LobbyMenuType.BattleshipUpgrade, ship: 1,
        lobby => lobby._battleshipUpgradeMenu.SceneObject.FindBelow<ModelViewer>()!.OnDrag(new() { Delta = new(80, 0) }),
        captain: player =>
        {
            // Veteran also sets the tier and both sums, so the three lines after it must stay
            // below it to replace its values.
            Veteran(player);
            player.Battleships[1].UpgradeValue = 6;
            player.SetCash(CashType.OutGamePowerstone, 999_999_999);
            player.SetCash(CashType.TierUPCash, 9_999_999);
        });

    [Picture("Hangar/Upgrade/Locked ship", After = 3, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> LockedUpgrade() => Open(LobbyMenuType.BattleshipUpgrade, ship: 1, captain: _ => { });

    [Picture("Hangar/Upgrade/Turret", After = 3, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Turret() => Open(LobbyMenuType.TurretUpgrade, ship: 0, lobby =>
    {
        Select(lobby._turretUpgradeMenu, 2);
        Hover(lobby._turretUpgradeMenu._upgradeItemGroup.Members[1]);
    });

    [Picture("Hangar/Upgrade/Skill", After = 3, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Skill() => Open(LobbyMenuType.SkillUpgrade, ship: 1);

    [Picture("Hangar/Upgrade/Enhancement", After = 3, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> Enhancement() => Open(LobbyMenuType.SkillUpgrade, ship: 0, lobby => Select(lobby._skillUpgradeMenu, 3), captain: _ => { });

    /// <summary>None may reach out of the stage, which ends just inside these frames.</summary>
    [Picture("Hangar/Upgrade/Skill models", FrameRate = Rate, Crop = [400, 128, 860, 760], Columns = 5)]
    private static IReadOnlyList<SceneObject> SkillModels()
    {
        // The result is dropped: this method ticks the scene and snaps it by itself, and so
        // returns an empty list at the end.
        Open(LobbyMenuType.SkillUpgrade, ship: 0);
        Pass(seconds: 2);
        var menu = LobbyManager.Instance._skillUpgradeMenu;
        // Pairs of a ship and its number of items: 6 + 3 + 6 makes 15 pictures, three rows of
        // five. A number may not exceed the members of the menu, as Select uses it as an index.
        foreach (var (ship, items) in new[] { (0, 6), (1, 3), (2, 6) })
        {
            // The ship must be chosen before RefreshItems, so that the menu is refreshed for the
            // new one.
            PlayerManager.Instance.SelectedBattleshipIndex = ship;
            menu.RefreshItems();
            for (var item = 0; item < items; item++)
            {
                // Between the selection and the picture pass 1.4 seconds, or 28 ticks, in which
                // the new model can appear.
                Select(menu, item);
                Pass(seconds: 1.4f);
                Studio.Snap();
            }
        }
        return [];
    }

    /// <summary>A row for each ship, a column for each tier.</summary>
    [Picture("Hangar/Upgrade/Ship models", FrameRate = Rate, Crop = [400, 128, 860, 760], Columns = 6)]
    private static IReadOnlyList<SceneObject> ShipModels()
    {
        Open(LobbyMenuType.BattleshipUpgrade, ship: 0);
        Pass(seconds: 3);
        var viewer = LobbyManager.Instance._battleshipUpgradeMenu.SceneObject.FindBelow<ModelViewer>()!;
        // The tier changes fastest, so six tiers fill a row and the next ship starts a new one.
        // The 0 before the tier is fixed, which suits tiers of one digit: Nautilus at tier 3 gives
        // BattleshipModels/Nautilus_03.
        foreach (var path in from ship in Hulls.Battleships from tier in Enumerable.Range(1, Hulls.Tiers) select $"BattleshipModels/{ship}_0{tier}")
        {
            viewer.Load(path);
            Studio.Snap();
        }
        return [];
    }

    /// <summary>
    /// Twelve shots from 0.5 to 2.7 seconds end before the 3 seconds at which the other upgrade
    /// menus are pictured.
    /// </summary>
    [Picture("Hangar/Upgrade/Entrance", After = 0.5f, FrameRate = Rate, Count = 12, Every = 0.2f)]
    private static IReadOnlyList<SceneObject> UpgradeEntrance() => Open(LobbyMenuType.TurretUpgrade, ship: 0);

    [Picture("Hangar/Level up/Card", After = 4.8f, FrameRate = Rate, HasTexts = true)]
    private static IReadOnlyList<SceneObject> LevelUp() => Open(LobbyMenuType.TurretUpgrade, ship: 0, Celebrate);

    [Picture("Hangar/Level up/Over an unlock", After = 4.8f, FrameRate = Rate)]
    private static IReadOnlyList<SceneObject> OverAnUnlock() => Open(LobbyMenuType.BattleshipUpgrade, ship: 0, lobby =>
    {
        // The unlock pop-up is started before Celebrate, so that the level-up card finds it
        // already there.
        lobby.StartTask(PopUps.Play(lobby._unlockWindow, () => lobby._unlockWindow.Show("Std_Turret_PlasmaCannon")));
        Celebrate(lobby);
    });

    /// <summary>
    /// The same scene as the card, but shot from 2.3 to 3.7 seconds, while the card alone is taken
    /// at 4.8.
    /// </summary>
    [Picture("Hangar/Level up/Show", After = 2.3f, FrameRate = Rate, Count = 8, Every = 0.2f, Crop = [480, 920])]
    private static IReadOnlyList<SceneObject> LevelUpShow() => LevelUp();

    private static void Celebrate(LobbyManager lobby) =>
        lobby.StartTask(PopUps.Play(lobby._levelUpWindow, () => lobby._levelUpWindow.Show(StringTable.GetText("TurretUpgrade_PlasmaCannon"), 8)));

    /// <summary>
    /// Switches the member on directly, without a pointer. The item counts from 0 in the order of
    /// the group's members.
    /// </summary>
    private static void Select(UpgradeMenu menu, int item) => menu._upgradeItemGroup.Members[item].IsOn = true;

    private static void Pass(float seconds)
    {
        // A part of a frame counts as a whole one: 1.4 seconds make 28 ticks, and 0.12 would make
        // 3.
        for (var frame = 0; frame < seconds * Rate; frame++)
            Loop.Tick(1.0 / Rate);
    }

    private static void Hover(IPointerHover control) => control.OnPointerEnter(new());

    /// <summary>
    /// A null captain means Veteran, so a bare player needs an empty callback. The menu type is
    /// static and is set before the lobby opens; the ship is set last, after one tick, or the home
    /// screen would replace it.
    /// </summary>
    private static IReadOnlyList<SceneObject> Open(LobbyMenuType menu, int ship, Action<LobbyManager>? act = null, Action<PlayerManager>? captain = null)
    {
        LobbyManager.MenuType = menu;
        var hands = LobbyScreenPictures.Open(act, captain ?? Veteran);

        // The home screen selects the main ship as the scene loads.
        Loop.Tick(1.0 / Rate);
        PlayerManager.Instance.SelectedBattleshipIndex = ship;
        return hands;
    }

    /// <summary>
    /// The usual player of these pictures, with two ships, raised turrets and some cash. Ship 2 is
    /// left as it was.
    /// </summary>
    private static void Veteran(PlayerManager player)
    {
        player.InitUnlockFlag("Battleship_Dreadnought");
        // The level goes to the first module and also picks the unlock flags, so that the flags
        // match the level shown.
        foreach (var (ship, level) in new[] { (0, 6), (1, 8) })
        {
            player.Battleships[ship].UpgradeValue = 3;
            player.Battleships[ship].Modules[0].UpgradeValue = level;
            player.InitUnlockFlags(BattleshipModuleTable.Instance.GetUnlockFlags(ship, level));
        }
        // Zip ends with the shorter side: three levels reach at most three turrets, and a fourth
        // would keep its own.
        foreach (var (turret, level) in player.FindTurrets(0).Zip([10, 6, 4]))
            turret.UpgradeValue = level;
        player.SetCash(CashType.OutGamePowerstone, 12480);
        player.SetCash(CashType.TierUPCash, 36);
    }
}
