using System.Linq;
using Halvern;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

/// <summary>A player in the choice of battleships and the upgrade menus, who uses only the mouse and the back key.</summary>
public abstract class HangarTest(ServerFixture fixture) : LobbyTest(fixture)
{
    protected static MainMenu Ships => Lobby._mainMenu;

    protected static int Stones => Player.Cash(CashType.OutGamePowerstone);

    protected static UpgradeMenu MenuOf(LobbyMenuType type) => type switch
    {
        LobbyMenuType.BattleshipUpgrade => Lobby._battleshipUpgradeMenu,
        LobbyMenuType.TurretUpgrade => Lobby._turretUpgradeMenu,
        _ => Lobby._skillUpgradeMenu,
    };

    /// <summary>Gives the player a ship at a level, with all that its levels hand out, on the server too.</summary>
    protected static void Earn(int ship, int level)
    {
        Player.SelectedBattleshipIndex = ship;
        Player.SetUnlockFlag(Player.Battleship.Data!.UnlockFlagId);
        if (level > 1)
            Assert.True(Server.UpgradeLevelOfBattleship(level, cost: 0));
        SignIn();
    }

    protected static UpgradeItem[] ItemsOf(UpgradeMenu menu) => [.. menu.SceneObject.FindAll<UpgradeItem>(onlyActive: true)];

    /// <summary>The panel as it reads, with a star behind what the next level changes.</summary>
    protected static string RowsOf(UpgradeMenu menu) => string.Join("; ",
    [
        .. menu.SceneObject.FindAll<UpgradeAttribute>(onlyActive: true)
            .Select(row => $"{row._name.Value} {row._value.Value}{(row._highlight.Active ? "*" : "")}"),
        .. menu.SceneObject.FindAll<AdditionalAttribute>(onlyActive: true).Select(line => line._text.Value),
    ]);

    /// <summary>Goes from the start of the lobby to the choice of battleships, and there to a ship.</summary>
    protected void OpenShips(int ship = 0)
    {
        Open();
        Enter(LobbyMenuType.Main);
        PageTo(ship);
    }

    protected void PageTo(int ship)
    {
        Click(Ships.SceneObject.FindAll<Dot>()[ship]);
        Pass(0.6f);
    }

    /// <summary>Goes from the choice of battleships to an item of an upgrade menu.</summary>
    protected UpgradeMenu Enter(LobbyMenuType type, int item)
    {
        Enter(type);
        Select(MenuOf(type), item);
        return MenuOf(type);
    }

    protected void Select(UpgradeMenu menu, int item)
    {
        Click(ItemsOf(menu)[item]);
        Pass(1.2f);
    }

    protected void Leave(UpgradeMenu menu)
    {
        Click(menu._backButton.SceneObject);
        Pass(2.5f);
        Assert.Equal(LobbyMenuType.Main, LobbyManager.MenuType);
    }
}
