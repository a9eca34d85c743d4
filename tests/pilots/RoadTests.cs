/*
 * Checks that progress survives a restart of the program: a career wins the first mission, shops,
 * and is compared with itself after Sitting has closed and reopened the game on the same data
 * folder.
 */
using System.Linq;
using Halvern;
using Xunit;

namespace Tests.Pilots;

/// <summary>The first minutes of a new player, through the real scenes and the real server.</summary>
public sealed class RoadTests
{
    private static PlayerManager Player => PlayerManager.Instance;

    [Fact]
    public void WhatANewPlayerEarnsIsStillThereAfterARestart()
    {
        using var sitting = new Sitting(seed: 1);
        var career = new Career(sitting);
        career.Begin();

        Assert.True(career.Fly(Watch.All.First()).IsWon);
        Assert.NotEmpty(career.Shop());
        // Taken after shopping, so that both the purchase and what is left in the purse are
        // compared.
        var earned = Belongings();
        sitting.Restart();
        career.Begin();

        Assert.Equal(earned, Belongings());
        // The count runs on through the restart, so it covers both runs.
        Assert.Equal(0, sitting.Errors);
    }

    private static (int Stones, int Minerals, int Level, int Rank) Belongings() => (
        Player.Cash(CashType.OutGamePowerstone),
        Player.Cash(CashType.TierUPCash),
        Player.Battleship.Modules[0].UpgradeValue,
        Player.StoryChapters()[0][0].MissionResults[0].Rank);
}
