/*
 * Uses the developer's cheats in the lobby to unlock ships, raise them to the top and hand out
 * currency, then signs in again and checks that the server has kept it all.
 */
using System.Linq;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class CheatTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Everything_that_the_lobby_gives_is_there_at_once_and_lasts(int battleship)
    {
        DebugOptions.Current.UnlockBattleships();
        // Outside the lobby the cheat changes nothing: the first ship is open anyway and the third
        // is still locked.
        Assert.True(Player.Battleships[battleship].IsLocked == (battleship > 0));
        // An empty scene is enough for the cheats, and it is only registered if there is none of
        // that name yet.
        if (!Scenes.Names.Contains("Lobby(New)"))
            Scenes.Register("Lobby(New)", -1, () => []);
        Scenes.Load("Lobby(New)");
        Tick();

        DebugOptions.Current.UnlockBattleships();
        Assert.True(Server.ChooseMainBattleship(battleship));
        DebugOptions.Current.UpgradeAllSelectedBattleship();
        for (var i = 0; i < 3; i++)
            DebugOptions.Current.IncreaseOutgamePowerstone();
        DebugOptions.Current.IncreaseAdamantine();
        DebugOptions.Current.IncreaseAP();

        // Signing in again makes the checks below look at what was stored, not at what the cheats
        // left in memory.
        SignIn();
        Assert.Equal(battleship, Player.SelectedBattleshipIndex);
        var ship = Player.Battleship;
        Assert.All(
            (UpgradeInfo[])[ship, ship.Modules[0], .. ship.Enhances, .. Player.Turrets, .. Player.Skills],
            info => Assert.True(info is { ReachedMaxValue: true, IsLocked: false }, info.ToString()));
        // The three gifts of power stones stop at int.MaxValue instead of wrapping round to a
        // negative sum.
        Assert.Equal((int.MaxValue, 999_999_999, 1019), (Player.Cash(CashType.OutGamePowerstone), Player.Cash(CashType.TierUPCash), Player.ActPoint));
    }
}
