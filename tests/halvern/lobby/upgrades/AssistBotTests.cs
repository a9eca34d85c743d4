/*
 * Tries the menu for upgrading bots and the slots that hold them with data made up here. Replace
 * writes a table into the test's folder and loads it in place of the real one, which must happen
 * before the player's bots are set and the menu is started. AddMenu builds the menu around a
 * turret stage and puts it into the lobby, where the test shows it, buys a level and reads the
 * result. The slots are tested by themselves, without a menu.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Ferro.Util;
using Halvern;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

/// <summary>The game has no bots yet; these tests bring their own.</summary>
public sealed class AssistBotTests(ServerFixture fixture) : HangarTest(fixture)
{
    /// <summary>
    /// Rows of the same bot are its levels in order, and the cost stands at the level it buys: the
    /// second level of the Wasp costs 300. The Wasp's first row leaves its middle effect empty to
    /// show that a gap is passed over.
    /// </summary>
    private const string Bots = """
        UniqueID|UnlockFlag|UpgradeCost|TemplatePath|IconPath|SkillEffect1_ID|SkillEffect2_ID|SkillEffect3_ID
        Wasp||0|TurretModels/Vulcan||Flare_Stun||Fle_Herald_Root
        Wasp||300|TurretModels/BeamCannon||Plasma_ShieldBreak||
        Mole||0|TurretModels/Vulcan||||
        Mole||900|TurretModels/Vulcan||||
        """;

    private const string Texts = """
        UniqueID|Korean|English|Spanish|Portuguese
        AssistBot_Wasp||The wasp||
        AssistBotUpgrade_Wasp||Wasp||
        AssistBot_SkillEffect_Stun||Stun {0:0}||
        AssistBot_SkillEffect_Root||Root {0:0}||
        AssistBot_SkillEffect_Shield_Add_damage||Shield {0:0}||
        UpgradeMenu_Description||{0} rises{1}||
        UpgradeMenu_ReachedMaxLevel||{0} is done||
        UpgradeMenu_NotEnoughResources||Too dear||
        """;

    public override void Dispose()
    {
        // The table is shared through its instance, so these bots would otherwise still be there
        // for later tests.
        AssistBotTable.Instance.Unload();
        base.Dispose();
    }

    [Fact]
    public void A_menu_of_bots_shows_their_effects_and_sells_their_levels()
    {
        Replace(AssistBotTable.Instance, Bots);
        Replace(StringTable.Instance, Texts);
        Open();
        var (menu, handler) = AddMenu();
        // Without a bot there is nothing to select, and the menu says so at once.
        Assert.Throws<ArgumentOutOfRangeException>("index", menu.Init);

        Player._playerData._assistBots = [new("Wasp", 1), new("Mole", 1)];
        Player.SetCash(CashType.OutGamePowerstone, 500);
        // This menu is not one of the lobby's own, so the test takes it through its start by hand.
        menu.Init();
        menu.OnActive();
        menu.Show();
        Pass(3);
        Assert.Equal(("The wasp 01", "TurretModels/Vulcan", "Stun 50; Root 0", "Wasp rises"), Shown());

        Click(menu._upgradeButton);
        Pass(4);
        // Closes what the upgrade has opened, so that the menu itself can be read and clicked
        // again.
        PressBack();
        Pass(1);
        Assert.Equal(("The wasp 02", "TurretModels/BeamCannon", "Shield 150", "Wasp is done"), Shown());
        // 500 - 300 leaves 200, too little for the 900 that the Mole costs next.
        Assert.Equal(200, Stones);

        Select(menu, 1);
        Assert.Equal("Too dear", menu._upgradeDescription._text1.Value);

        (string, string, string, string) Shown() => (
            $"{handler._assistBotName.Value} {handler._assistBotLevel.Value}", handler._modelViewer.ModelPath, RowsOf(menu), menu._upgradeDescription._text1.Value);
    }

    [Fact]
    public void Slots_open_one_after_the_other_once_bots_are_allowed()
    {
        var manager = new LobbyBotSlotManager { _unlockSlots = [Slot(""), Slot("UnlockSlot2"), Slot("UnlockSlot3")] };
        manager.Init();
        manager.PlagUnLock();
        Assert.Equal("open locked locked", Look());

        Player.InitUnlockFlag("Lobby_AssistBotUpgrade");
        // Each call opens at most one more slot, and once all are open a further call changes
        // nothing. Before the flag was set, only the first one opened.
        foreach (var expected in new[] { "open open locked", "open open open", "open open open" })
        {
            manager.PlagUnLock();
            Assert.Equal(expected, Look());
        }

        // A slot must show either its mark or its lock. Any other state, neither of them included,
        // gives a word that no expectation contains.
        string Look() => string.Join(' ', manager._unlockSlots.Select(slot => (slot._equipableIcon.Active, slot._lock!.Active) switch
        {
            (true, false) => "open",
            (false, true) => "locked",
            _ => "both",
        }));

        static UnlockFlagSlot Slot(string flag) => new() { _unlockFlag = flag, _lock = new("Lock"), _equipableIcon = new("Mark") };
    }

    private static (UpgradeMenu, AssistBotUpgradeMenuHandler) AddMenu()
    {
        var stage = LobbyStages.TurretViewer();
        var (viewer, side) = (UpgradeStages.Viewer(stage), UpgradeStages.GearSide(icon: null));
        var handler = new AssistBotUpgradeMenuHandler
        {
            _modelViewer = viewer,
            _titleOutline = side.Outline,
            _titleGroup = side.Title,
            _assistBotName = side.Name,
            _assistBotLevel = side.Level,
            _assistBotDescriptionGroup = side.Details,
            _assistBotDescription = side.Description,
        };
        var menu = UpgradeMenus.Make("Bots", new(handler, [viewer.SceneObject, .. side.Widgets], stage), Lobby._levelUpWindow, Lobby._unlockWindow);
        // With the main menu switched off, the added one has the lobby to itself.
        Lobby._prevMainMenu.SceneObject.Active = false;
        menu.SceneObject.AddToScene(Lobby.SceneObject);
        return (menu, handler);
    }

    /// <summary>Loads a table from the test's own folder; '|' stands between its cells.</summary>
    private void Replace(ITable table, string text)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folder, Constants.EncryptTableRoot));
        // Load expects encrypted text with tabs between the cells, so the readable form is turned
        // into that here.
        File.WriteAllBytes(Path.Combine(folder.FullName, table.Name + ".bytes"), EncrypManager.Instance.AES256.EncryptString(text.Replace('|', '\t')));
        table.Unload();
        // The old table has to go before the new one is loaded, and resources point to the test's
        // folder only for that load. Afterwards they go back to the game's content, where the
        // models are.
        Resources.Reset(Folder);
        Assert.True(table.Load(""));
        Resources.Reset(Platform.ContentFolder);
    }
}
