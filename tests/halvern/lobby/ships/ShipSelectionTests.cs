/*
 * Pages through the ships in the lobby and checks what each page shows, allows and marks as
 * affordable. Earn and Own set the player's ships and means before OpenShips shows the page. Shown
 * and Marks then read the open menu at each use, so a test can compare them after every step.
 * Paging alone moves the selected index, while the main ship changes only through the ready button
 * or its key.
 */
using System.Linq;
using Engine;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

public sealed class ShipSelectionTests(ServerFixture fixture) : HangarTest(fixture)
{
    /// <summary>
    /// The text of the lock counts only while the blocker is active; otherwise it is left empty, so
    /// that an old text cannot slip in.
    /// </summary>
    private static (int Ship, string State, bool CanChoose, string Lock) Shown => (
        Player.SelectedBattleshipIndex,
        Ships._selectedText.Value,
        Ships._readyButton.IsInteractable,
        Ships._battleshipUnlockBlocker.SceneObject.Active ? Ships._battleshipUnlockBlocker._text.Value : "");

    private static bool[] Marks =>
    [
        Ships._battleshipUpgradeMenuInfo.UpgradableIcon.Active,
        Ships._turretUpgradeMenuInfo.UpgradableIcon.Active,
        Ships._skillUpgradeMenuInfo.UpgradableIcon.Active,
    ];

    [Fact]
    public void The_arrows_page_through_the_ships_and_stop_at_both_ends()
    {
        Earn(ship: 1, level: 1);
        OpenShips();
        Assert.Equal([false, false, true], Ships.SceneObject.FindAll<Dot>().Select(dot => dot._lockIcon.SceneObject.Active));

        var (main, owned, locked) = ((0, "Selected", false, ""), (1, "Waiting", true, ""), (2, "Lock", false, "Clear chapter 2, mission 8"));
        var (left, right) = (Ships._toLeftArea, Ships._toRightArea);
        // The first and the fourth click push against an end and must change nothing.
        foreach (var (arrow, expected) in new[] { (left, main), (right, owned), (right, locked), (right, locked), (left, owned), (left, main) })
        {
            Click(arrow);
            Pass(0.6f);
            Assert.Equal(expected, Shown);
        }
    }

    [Fact]
    public void Only_ready_changes_the_ship_that_flies()
    {
        Earn(ship: 1, level: 1);
        OpenShips(ship: 1);
        // Going back without pressing ready must return the selection to the main ship, 0.
        Click(Ships.SceneObject.Descendant("back")!);
        Pass(1);
        Assert.Equal((LobbyMenuType.PrevMainMenu, 0), (LobbyManager.MenuType, Player.SelectedBattleshipIndex));

        Enter(LobbyMenuType.Main);
        PageTo(1);
        // The key does the work of the ready button.
        Do(new(InputKind.KeyDown, Key: Key.Enter));
        Assert.Equal((1, "Selected", false, ""), Shown);
        PageTo(2);
        // The third ship is locked, so this click must not replace the choice made before.
        Click(Ships._readyButton);

        SignIn();
        Assert.Equal(1, Player.MainBattleshipIndex);
    }

    [Fact]
    public void A_stopped_server_leaves_the_ship_unchosen()
    {
        Earn(ship: 1, level: 1);
        OpenShips(ship: 1);
        // No further call gets through from here, so the choice cannot be stored and must not show
        // as made.
        Line.Left = 0;
        Click(Ships._readyButton);
        Assert.Equal((true, 0, "Waiting"), (Server.HasFailed, Player.MainBattleshipIndex, Shown.State));
    }

    [Fact]
    public void Values_show_no_noise_of_floats()
    {
        (Player.Battleship.UpgradeValue, Player.Battleship.Modules[0].UpgradeValue) = (3, 8);
        OpenShips();
        var values = Ships.SceneObject.FindAll<LobbyInfoItem>().Select(item => item._value.Value);
        // Exactly seven values: five plain numbers with at most two decimals, then two percentages
        // with one. A value such as 0.30000001 breaks the pattern.
        Assert.Matches(@"^(\d+(\.\d\d?)? ){5}\d+\.\d% \d+\.\d%$", string.Join(' ', values));
    }

    [Fact]
    public void Only_what_the_shown_ship_can_buy_is_marked()
    {
        // Level 4 is enough for both the turret and the skill menu. The second ship stays at level
        // 1, where both are locked, so the same wealth marks only its own upgrade.
        Earn(ship: 0, level: 4);
        Earn(ship: 1, level: 1);
        Own(powerStones: 100_000, minerals: 1000);
        OpenShips();
        Assert.Equal([true, true, true], Marks);

        PageTo(1);
        Assert.Equal([true, false, false], Marks);
        // The turret menu is locked for this ship, so the click must lead nowhere.
        Click(WayTo(LobbyMenuType.TurretUpgrade));
        Pass(1);
        Assert.Equal(LobbyMenuType.Main, LobbyManager.MenuType);

        PageTo(2);
        Assert.Equal([false, false, false], Marks);
    }

    [Theory]
    [InlineData("Turret", 2)]
    [InlineData("Skill", 4)]
    public void A_locked_menu_names_the_level_that_opens_it(string kind, int level)
    {
        OpenShips();
        var padlock = (kind == "Turret" ? Ships._turretUpgradeMenuInfo : Ships._skillUpgradeMenuInfo).Button;
        Assert.Equal($"From ship level {level}", padlock._lock!.FindBelow<Text>(onlyActive: true)!.Value);
        // Compares one flag for each ship, in their order, with the flag that the named level of
        // the ship's first module releases.
        Assert.Equal(padlock._unlockFlag, Player.Battleships.Select(ship => ship.Modules[0].GetData(level)!.ReleaseUnlockFlag));
    }
}
