/*
 * Buys, refuses and describes upgrades through the hangar's menus, from the click down to what is
 * there after a new sign-in. A typical test gives the player levels with Earn and money with Own,
 * opens the ships, and goes into a menu with Enter, which returns the menu to act on. The class is
 * also a sound output itself: after Sounds.Reset(this), Confirmations counts the confirm sounds
 * that the menus play.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.LobbyNew.LobbyMenuType;

namespace Tests;

public sealed class UpgradeMenuTests(ServerFixture fixture) : HangarTest(fixture), ISoundOutput
{
    /// <summary>
    /// Set when Open is called, which the tests bring about with Sounds.Reset(this); Confirmations
    /// cannot be read before that.
    /// </summary>
    private VoiceMixer _mixer = null!;

    private static (bool LevelUp, bool Unlock) Cards => (Lobby._levelUpWindow.SceneObject.Active, Lobby._unlockWindow.SceneObject.Active);

    // Nobody listens, so no voice ever ends.
    private int Confirmations => _mixer.Voices.Count(voice => voice.IsTaken && voice.Clip!.Name == UISounds.Confirm);

    bool ISoundOutput.Open(VoiceMixer mixer) => (_mixer = mixer) is not null;

    /// <summary>
    /// The last column is the level after the purchase. Earn brings the ship level to 4, for
    /// example, so one payment must leave it at 5, and neither the repeated click nor the Enter key
    /// may raise it further.
    /// </summary>
    [Theory]
    [InlineData(BattleshipUpgrade, 0, "Tier", 4)]
    [InlineData(BattleshipUpgrade, 1, "Ship level", 5)]
    [InlineData(TurretUpgrade, 1, "Laser Vulcan", 2)]
    [InlineData(SkillUpgrade, 0, "AMT Platform", 2)]
    [InlineData(SkillUpgrade, 5, "Stone Sensor", 2)]
    public void A_level_is_paid_once_and_is_there_after_the_next_sign_in(LobbyMenuType type, int index, string name, int level)
    {
        Earn(ship: 1, level: 4);
        Own(powerStones: 50_000, minerals: 1000);
        OpenShips(ship: 1);
        var menu = Enter(type, index);
        var info = ItemsOf(menu)[index].Info;
        // Worked out before the click, because the cost label may show another price once this
        // level is bought.
        var left = Player.Cash(info.UpgradeCashType) - int.Parse(ItemsOf(menu)[index]._cost.Value);

        Click(menu._upgradeButton);
        Click(menu._upgradeButton);
        Do(new(InputKind.KeyDown, Key: Key.Enter));
        Pass(4);
        var card = Lobby._levelUpWindow;
        Assert.Equal((name, $"{level}", (true, false)), (card._upgradeName.Value, card._level.Value, Cards));
        // This click lands while the card is open: it closes the card and buys nothing, so the
        // level stays.
        Click(menu._upgradeButton);
        Pass(1);
        Assert.Equal(($"0{level}", (false, false)), (ItemsOf(menu)[index]._level.Value, Cards));

        SignIn();
        Player.SelectedBattleshipIndex = 1;
        Assert.Equal((level, left), (menu.Handler.GetUpgradeInfo(index).Info.UpgradeValue, Player.Cash(info.UpgradeCashType)));
    }

    /// <summary>
    /// Both cards open together, and one key press takes away one card: first the level-up card,
    /// then the unlock card behind it. The loop checks the state before each press, and the level
    /// has to stay at 3 throughout, so a press that closes a card must not buy again.
    /// </summary>
    [Theory]
    [InlineData(false, Key.Back)]
    [InlineData(true, Key.Enter)]
    public void What_a_level_hands_out_waits_behind_its_card_and_belongs_to_the_ship(bool isShowShort, Key closes)
    {
        DebugOptions.Current.SkipLevelUpPopUp = isShowShort;
        Earn(ship: 1, level: 2);
        Own(powerStones: 50_000);
        OpenShips(ship: 1);
        var menu = Enter(BattleshipUpgrade, item: 1);
        Click(menu._upgradeButton);
        Pass(isShowShort ? 1 : 4);
        Assert.Equal((1, 1), (Lobby._levelUpWindow._outerCircle3.Circle.Alpha, Lobby._levelUpWindow._level.Transform.LocalScale.X));
        foreach (var open in new[] { (true, true), (false, true), (false, false) })
        {
            Assert.Equal((open, BattleshipUpgrade, 3), (Cards, LobbyManager.MenuType, Player.Battleship.Modules[0].UpgradeValue));
            Do(new(InputKind.KeyDown, Key: closes));
            Do(new(InputKind.KeyUp, Key: closes));
            Pass(2);
        }

        SignIn();
        Assert.True(Player.FindTurrets(1).Single(turret => turret.UniqueId == "Dread_ScatterCannon") is { IsLocked: false, ServerId: > 0 });
    }

    [Fact]
    public void A_new_tier_shows_its_hull_at_once()
    {
        Own(minerals: Player.Battleship.UpgradeCost);
        OpenShips();
        var menu = Enter(BattleshipUpgrade, item: 0);
        Click(menu._upgradeButton);
        Assert.Equal("BattleshipModels/Standard_02", menu.SceneObject.FindBelow<ModelViewer>()!.ModelPath);
        Assert.False(menu._upgradeButton._button.IsInteractable);
    }

    /// <summary>
    /// Two reasons for a refusal. Ten stones are too few for the turret on ship 0, while 100,000
    /// stones do not help on ship 2, which stays locked because levels are earned for ship 0 alone.
    /// </summary>
    [Theory]
    [InlineData(TurretUpgrade, 0, 1, 10, "Still locked, or too little in the hold. One more watch will help.")]
    [InlineData(BattleshipUpgrade, 2, 1, 100_000, "A larger core. Tier 4 adds a shield, tier 5 two turret bases, tier 6 defences.")]
    public void What_is_too_dear_or_of_a_locked_ship_is_not_sold(LobbyMenuType type, int ship, int index, int stones, string line)
    {
        Earn(ship: 0, level: 2);
        Own(stones);
        OpenShips(ship);
        var menu = Enter(type, index);
        var (item, before) = (ItemsOf(menu)[index], Line.Calls.Count);
        Click(menu._upgradeButton);
        // Called directly as well, since a button that is not interactable may swallow the click
        // before the method's own check is reached.
        menu.OnClickUpgrade();

        // Line counts the calls to the server, whereas line is the expected text. An unchanged
        // count means that the refusal is decided without asking the server.
        Assert.Equal((before, stones, (false, false)), (Line.Calls.Count, Stones, Cards));
        Assert.Equal((line, false), (menu._upgradeDescription._text1.Value, menu._upgradeButton._button.IsInteractable));
        if (Player.Battleship.IsLocked)
            Assert.Equal(("Locked", true), (item._status.Value, item._status.SceneObject.Active));
        else
            Assert.Equal(Palette.Danger, item._cost.Color);
    }

    [Fact]
    public void A_stopped_server_says_so_and_nothing_is_celebrated_or_lost()
    {
        Own(powerStones: 50_000);
        OpenShips();
        var menu = Enter(BattleshipUpgrade, item: 1);
        var before = Progress();
        Line.Left = 0;
        Click(menu._upgradeButton);
        Pass(1);
        Assert.Equal(StringTable.GetText("ServerFailure_NoAnswer"), NoticeWindow.Instance._title.Value);
        Assert.Equal((before, (false, false)), (Progress(), Cards));
    }

    /// <summary>
    /// Ship 2 has three turrets. Index 3, chosen on ship 0, does not exist there, so the first item
    /// is selected; index 2 does exist and stays selected although it is locked.
    /// </summary>
    [Fact]
    public void A_selection_is_kept_as_far_as_the_next_ship_has_items()
    {
        Earn(ship: 0, level: 7);
        Earn(ship: 2, level: 2);
        OpenShips();
        var menu = Enter(TurretUpgrade, item: 3);
        Leave(menu);
        PageTo(2);
        Sounds.Reset(this);
        Lobby.ToggleMenu(menu);
        Pass(3.5f);
        Assert.Equal([true, false, false], ItemsOf(menu).Select(item => item.IsOn));
        Assert.Equal(0, Confirmations);

        Leave(menu);
        PageTo(0);
        Leave(Enter(TurretUpgrade, item: 2));
        PageTo(2);
        Enter(TurretUpgrade);
        var locked = ItemsOf(menu)[2];
        Assert.True(locked is { IsOn: true, Info.IsLocked: true });

        // Choosing by hand differs from keeping: item 0 confirms with a sound, while the locked
        // item 2 shows its blocker, stays off and adds no sound. That makes one confirmation.
        Sounds.Reset(this);
        Select(menu, 0);
        Select(menu, 2);
        Assert.Equal((false, true, 1), (locked.IsOn, locked._blocker.Active, Confirmations));
    }

    [Theory]
    [InlineData(BattleshipUpgrade, 0, 1,
        "Turret bases #; Hull #*; Physical defence #*; Optical defence #*; Speed #; Physical damage #.#%*; Optical damage #.#%*; Starting stones #",
        "Hull, both defences and the damage of all turrets rise.")]
    [InlineData(BattleshipUpgrade, 2, 0,
        "Turret bases #; Hull #*; Physical defence #*; Optical defence #*; Speed #*; Physical damage #.#%*; Optical damage #.#%*; "
        + "Core energy #*; Core recharge #*; Core per stone #.#%",
        "A larger core. Tier # adds a shield, tier # two turret bases, tier # defences.")]
    [InlineData(TurretUpgrade, 2, 1,
        "Damage type Optical; Damage #.#*; Penetration #%; Range #; Shots a minute #; Launchers #; Install cost #",
        "Beam Cannon · Damage : #.#")]
    [InlineData(SkillUpgrade, 0, 0,
        "Damage type Fixed; Damage #*; Range #*; Duration #.#s; Cool-down #.#s",
        "Plasma Flare · Damage : #, Range : #")]
    [InlineData(SkillUpgrade, 2, 0,
        "Damage to hull left #.#%*; Range #*; Interval #.#s; Cool-down #.#s; Stays on until you press it again; -#% acceleration while it runs",
        "Static Field · Damage to hull left : #.#%, Range : #")]
    [InlineData(SkillUpgrade, 0, 3,
        "Physical damage # %*; Physical fire rate # %*",
        "Physical · Physical damage : #.# %, Physical fire rate : #.# %")]
    public void Panel_and_line_tell_what_the_next_level_changes(LobbyMenuType type, int ship, int item, string rows, string line)
    {
        Earn(ship, level: 10);
        Own(powerStones: 50_000);
        OpenShips(ship);
        var menu = Enter(type, item);
        Assert.Equal(rows, WithoutNumbers(RowsOf(menu)));
        Assert.Equal(line, WithoutNumbers(menu._upgradeDescription._text1.Value));

        // Each run of digits becomes one #, so 12.5% turns into #.#% and -20% into -#%. The
        // expected texts thus hold wording, order and number format, and survive a change of the
        // game's values.
        static string WithoutNumbers(string text) => Regex.Replace(text, @"\d+", "#");
    }

    [Fact]
    public void No_level_is_sold_whose_change_cannot_be_read()
    {
        foreach (var (i, ship) in Player.Battleships.Index())
        {
            // RowsOf compares tier and level together. One of the two is held still while the
            // other rises, so a reported change must come from the one that rises.
            var level = ship.Modules[0].GetData(1)!;
            Check(ship, (tier, next) => BattleshipUpgradeMenuHandler.RowsOf(tier, level, next, level));
            foreach (var tier in Enumerable.Range(1, ship.MaxValue).Select(tier => ship.GetData(tier)!))
                Check(ship.Modules[0], (level, next) => BattleshipUpgradeMenuHandler.RowsOf(tier, level, tier, next));
            Array.ForEach(Player.FindTurrets(i), turret => Check(turret, TurretUpgradeMenuHandler.BuildAttributes));
            Array.ForEach(Player.FindSkills(i), skill => Check(skill, SkillUpgradeMenuHandler.RowsOf));
            Array.ForEach(ship.Enhances, enhance => Check(enhance, SkillUpgradeMenuHandler.RowsOf));
        }

        static void Check<T>(UpgradeInfo<T> info, Func<T, T, IEnumerable<UpgradeRow>> compare) where T : UpgradeData
        {
            for (var level = 1; level < info.MaxValue; level++)
            {
                var changes = compare(info.GetData(level)!, info.GetData(level + 1)!).Where(row => row.IsChanged).ToArray();
                // A level fails if no row is marked as changed, or if a marked row gives the same
                // value twice, which a buyer could not tell apart.
                Assert.True(changes.Length > 0 && changes.All(row => row.Value != row.NextValue), $"{info.UniqueId}, level {level}: {string.Join(", ", changes)}");
            }
        }
    }

    [Fact]
    public void A_line_that_is_too_long_runs_round()
    {
        OpenShips();
        var line = Enter(BattleshipUpgrade, item: 0)._upgradeDescription;
        var texts = line._textGroup.SceneObject.Rectangle;
        Pass(2);
        Assert.Equal((0, false), (texts.X, line._text2.SceneObject.Active));

        line._scrollSpeed = 1000;
        line.Set(new('W', 80));
        Pass(2.5f);
        Assert.InRange(texts.X, -900, -600);
        Pass(3);
        // One round is the first text's width plus the spacing. After that distance the position
        // has to start again near 0, or it would leave this range.
        Assert.InRange(texts.X, -(line._text1.PreferredWidth + line._textGroup.Spacing), 0);
    }

    [Fact]
    public void Each_menu_has_the_world_to_itself_and_a_drag_turns_its_model()
    {
        Earn(ship: 0, level: 4);
        OpenShips();
        foreach (var type in new[] { BattleshipUpgrade, SkillUpgrade, TurretUpgrade })
        {
            var menu = Enter(type, item: 0);
            // Single does two jobs: it fails if a second perspective camera is active, and it
            // returns the one found, whose pivot holds the model.
            var pivot = Assert.Single(Lobby.SceneObject.FindAll<Camera>(onlyActive: true), camera => camera.IsPerspective).SceneObject.Parent!.Descendant("Pivot")!;
            var model = Assert.Single(pivot.Children).Transform;
            Mouse.Press(new Vector2(800, 500));
            Mouse.Move(new(900, 500));
            Mouse.Release(new(900, 500));
            Pass(1);
            Assert.Equal(type != SkillUpgrade, model.LocalAngles.Y != 0);
            Leave(menu);
        }
    }
}
