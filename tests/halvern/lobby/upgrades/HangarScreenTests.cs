/*
 * Plays the lobby's hangar menus the way a hasty player would and checks what remains on screen
 * and on the server. The tests set up ships, money or a language, open the lobby, and then
 * alternate input with Pass, which lets time go by so that movements can run. LookAfterEntrance
 * and Holdings turn the state of a menu and of the player into strings, so that two moments can be
 * compared with one Assert.Equal.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.LobbyNew.LobbyMenuType;

namespace Tests;

public sealed class HangarScreenTests(ServerFixture fixture) : HangarTest(fixture)
{
    private static readonly LobbyMenuType[] UpgradeMenus = [BattleshipUpgrade, TurretUpgrade, SkillUpgrade];

    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    [Theory]
    [InlineData(Main)]
    [InlineData(BattleshipUpgrade)]
    [InlineData(TurretUpgrade)]
    [InlineData(SkillUpgrade)]
    public void A_menu_that_was_left_in_the_middle_of_a_move_comes_back_whole(LobbyMenuType type)
    {
        Earn(ship: 0, level: 4);
        Open();
        Menu menu = type == Main ? Ships : MenuOf(type);
        // The undisturbed look is taken first. LookAfterEntrance ends at home, so each round of
        // the loop starts from the same menu.
        var whole = LookAfterEntrance(menu);

        // Fifteen rounds interrupt the entrance at different moments: after 0.4 seconds, 0.55, and
        // so on up to 2.5.
        for (var seconds = 0.4f; seconds < 2.6f; seconds += 0.15f)
        {
            Lobby.ToggleMenu(menu);
            Pass(seconds);
            Click(Ships._toRightArea);
            PressBack();
            Pass(1);
            Assert.Equal(whole, LookAfterEntrance(menu));
        }
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_has_its_place_in_every_language(Language language)
    {
        Speak(language);
        OpenShips();
        foreach (var ship in new[] { 0, 1, 2 })
        {
            PageTo(ship);
            CheckTexts(Ships);
        }

        // The last levels but one have the most rows and lines, and still a price.
        Player.SetCash(CashType.OutGamePowerstone, 999_999);
        foreach (var ship in new[] { 0, 1, 2 })
        {
            // The lines below work through Player.Battleship, which follows this index, so the
            // selection has to come first.
            Player.SelectedBattleshipIndex = ship;
            Player.Battleship.UpgradeValue = Player.Battleship.MaxValue;
            Player.InitUnlockFlag(Player.Battleship.Data!.UnlockFlagId);
            Player.InitUnlockFlags(BattleshipModuleTable.Instance.GetUnlockFlags(ship, 20));
            foreach (var gear in (UpgradeInfo[])[.. Player.Turrets, .. Player.Skills, .. Player.Battleship.Enhances, .. Player.Battleship.Modules])
                gear.UpgradeValue = gear.MaxValue - 1;
            foreach (var type in UpgradeMenus)
                CheckEveryItem(MenuOf(type));
        }
    }

    [Fact]
    public void Random_clicks_leave_no_menu_stuck_and_the_server_in_step()
    {
        Earn(ship: 0, level: 4);
        Earn(ship: 1, level: 1);
        Own(powerStones: 30_000, minerals: 200);
        Open();
        // The fixed seed repeats the same rolls in each run, so a failure can be played again.
        var dice = new Random(1);
        for (var step = 0; step < 600; step++)
        {
            var controls = Lobby.SceneObject.Descendant("Hangar")!.FindAll<Control>(onlyActive: true);
            if (controls.Count == 0)
                Click(WayTo(Main));
            else if (dice.Next(25) == 0)
                PressBack();
            else
                Click(controls[dice.Next(controls.Count)]);
            Pass(dice.NextSingle());
        }
        for (var presses = 0; presses < 4 && LobbyManager.MenuType != LobbyMenuType.PrevMainMenu; presses++)
        {
            Pass(4);
            PressBack();
            Pass(1);
        }

        Assert.Equal(LobbyMenuType.PrevMainMenu, LobbyManager.MenuType);
        // Shows that the clicks did change the stones; without that, equal holdings before and
        // after the sign-in would prove little.
        Assert.NotEqual(30_000, Stones);
        var before = Holdings();
        SignIn();
        Assert.Equal(before, Holdings());
    }

    /// <summary>
    /// Index i joins a ship with its own turrets and skills. The cast to object lets the tuples sit
    /// in one list with the plain numbers, and Join then writes each by its ToString.
    /// </summary>
    private static string Holdings() => string.Join(' ',
    [
        Stones, Player.Cash(CashType.TierUPCash), Player.MainBattleshipIndex,
        .. Player.Battleships.SelectMany((ship, i) => (UpgradeInfo[])[ship, .. ship.Modules, .. ship.Enhances, .. Player.FindTurrets(i), .. Player.FindSkills(i)])
            .Select(info => (object)(info, info.IsLocked)),
    ]);

    /// <summary>Opens a menu from home and goes back; gives how it looked.</summary>
    private static string[] LookAfterEntrance(Menu menu)
    {
        Lobby.ToggleMenu(menu);
        Pass(4);
        // Graphics under a DotDeco and the two paging buttons are left out, so their state cannot
        // make two looks differ.
        string[] look =
        [
            .. LookOf(menu, graphic => graphic.SceneObject.FindUpwards<DotDeco>() is null && graphic != Ships._toLeftButton && graphic != Ships._toRightButton),
            .. menu.SceneObject.FindAll<Camera>(onlyActive: true).Select(camera => $"Camera {camera.Enabled}"),
        ];
        Lobby.ToggleMenu(Lobby._prevMainMenu);
        Pass(0.5f);
        return look;
    }

    private void CheckEveryItem(UpgradeMenu menu)
    {
        Lobby.ToggleMenu(menu);
        Pass(3.5f);
        foreach (var (index, item) in ItemsOf(menu).Index())
        {
            Select(menu, index);
            CheckTexts(menu);
            Assert.InRange(menu._upgradeAttributes.Require<VerticalLayout>().PreferredSize.Y, 0, 448 + 2);

            // Played directly with level 20, so that the name's room is checked without buying
            // anything. The window is switched off by hand afterwards, ready for the next item.
            Lobby.StartTask(PopUps.Play(Lobby._levelUpWindow, () => Lobby._levelUpWindow.Show(item.Name, 20)));
            Tick(2);
            CheckRoom(Lobby._levelUpWindow._upgradeName);
            Lobby._levelUpWindow.SceneObject.Active = false;
        }
    }
}
