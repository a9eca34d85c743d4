/*
 * Checks the tables of things that are upgraded: turrets, battleships, their modules and
 * enhancements. Rows are loaded into shared table instances and then looked up by id and by level
 * or tier. Some tables read others: battleships take their base stats from the stat table, so that
 * one is loaded first, while a turret looks for its projectile only when its blast is asked for.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Xunit;

namespace Tests;

public sealed class UpgradeTableTests : TableTest
{
    /// <summary>
    /// Ship A has tiers 1 to 3 and ship B has tier 1. Stats and battleships are loaded from the
    /// same list, so each tier finds its stats.
    /// </summary>
    private static readonly string[] TwoShips = ["A|1", "B|1", "A|2", "A|3"];

    [Fact]
    public void The_kth_row_of_an_id_is_its_level_k()
    {
        // The level is the count of rows with the same id so far. The B row between the two A rows
        // must not raise it.
        var turrets = Load(TurretTable.Instance, "UniqueID|LauncherCount|Resource|Projectile|BurstCount", "A|11|a|p|1", "B|21|b|p|1", "A|12|a|p|1");

        Assert.Equal([null, 11, 12, null], Enumerable.Range(0, 4).Select(level => turrets.GetTurretData("A", level)?.LauncherCount));
        Assert.Equal((2, 1, 0), (turrets.GetMaxLevel("A"), turrets.GetMaxLevel("B"), turrets.GetMaxLevel("C")));
        Assert.Equal((true, false, false), (turrets.Contains("B"), turrets.Contains("C"), turrets.Contains(null)));
        // The header has neither column: UpgradeValue comes from the level, and
        // BattleshipEnhanceLevel falls back to 1.
        Assert.Equal((2, 1), (turrets.GetTurretData("A", 2)!.UpgradeValue, turrets.GetTurretData("A", 2)!.BattleshipEnhanceLevel));
        Assert.Null(turrets.GetTurretData("C", 1));
    }

    [Fact]
    public void Above_its_highest_tier_a_battleship_stays_what_it_is()
    {
        Load(BattleshipStatTable.Instance, "UniqueID|Tier", TwoShips);
        // Resource may not be blank, so each row gets an "x" for it.
        var ships = Load(BattleshipTable.Instance, "UniqueID|Tier|Resource", [.. TwoShips.Select(ship => ship + "|x")]);

        // Tier 7 is cut down to the highest, 3, but tier 0 gives null. A turret above its highest
        // level gives null instead.
        Assert.Equal([null, 1, 3, 3], new[] { 0, 1, 3, 7 }.Select(tier => ships.GetBattleshipData("A", tier)?.UpgradeValue));
        // GetCount counts the two ships, not the four rows.
        Assert.Equal((3, 0, 2), (ships.GetMaxTier("A"), ships.GetMaxTier("C"), ships.GetCount()));
        Assert.Same(BattleshipStatTable.Instance.GetBattleshipStatData("A", 2), ships.GetBattleshipData("A", 2)!.BaseStat);
        Assert.Null(BattleshipStatTable.Instance.GetBattleshipStatData("C", 1));
        // The stat table throws for tier 0, where the battleship table returns null.
        Assert.Throws<ArgumentOutOfRangeException>(() => BattleshipStatTable.Instance.GetBattleshipStatData("A", 0));
    }

    [Fact]
    public void A_tier_without_stats_fails_the_battleships()
    {
        Load(BattleshipStatTable.Instance, "UniqueID|Tier", TwoShips);

        // A has stats for three tiers, so tier 4 fails. C has no stats at all, and that is
        // accepted.
        Assert.False(TryLoad(BattleshipTable.Instance, "UniqueID|Tier|Resource", "A|4|x"));
        Assert.True(TryLoad(BattleshipTable.Instance, "UniqueID|Tier|Resource", "C|4|x"));
        Assert.Contains(Entries, entry => entry.Text.Contains("필드 이름: Tier"));
    }

    [Fact]
    public void A_gap_between_the_ships_of_the_modules_names_its_column()
    {
        // Ship indexes must follow without a gap; here 1 is missing between 0 and 2.
        Assert.False(TryLoad(BattleshipModuleTable.Instance, "UniqueID|BattleshipIndex", "a|0", "b|2"));
        Assert.Contains(Entries, entry => entry.Text.Contains("필드 이름: BattleshipIndex"));
    }

    [Fact]
    public void Stats_that_dont_grow_are_left_out_and_count_as_0()
    {
        var ship = Load(BattleshipTable.Instance, "UniqueID|Tier|Resource|Durability|OpticalDefense|T_OpticalDamage", "A|1|x|500|20|0.1")
            .GetBattleshipData("A", 1)!;

        // The list holds only the stats that have a value, and the comparison also fixes their
        // order.
        Assert.Equal(
            [new(StatAttributeType.Durability, AttributeModifierType.Base, 500), new(StatAttributeType.OpticalDefense, AttributeModifierType.Base, 20)],
            ship.TierStat);
        // Columns that begin with T_ go to the turret stats; this one becomes a Rate modifier, not
        // a Base one.
        Assert.Equal([new(StatAttributeType.OpticalDamage, AttributeModifierType.Rate, 0.1f)], ship.TurretTierStat);
        Assert.Equal(0, ship.GetTurretTierStat(StatAttributeType.PhysicalDamage));
        Assert.Equal(0.1f, ship.GetTurretTierStat(StatAttributeType.OpticalDamage));
    }

    [Fact]
    public void Tiers_and_levels_hand_out_all_flags_up_to_them()
    {
        var ships = Load(BattleshipTable.Instance, "UniqueID|Tier|Resource|UnlockFlag", "A|1|x|first", "A|2|x|", "A|3|x|NeverUnlock_third", "A|4|x|fourth");
        // Tier 2 has a blank flag and tier 3 one that begins with NeverUnlock_, and neither is
        // handed out.
        Assert.Equal(["first"], ships.GetUnlockFlags("A", 3));
        Assert.Equal(["first", "fourth"], ships.GetUnlockFlags("A", 4));
        Assert.Throws<Exception>(() => ships.GetUnlockFlags("B", 1));

        // The rows of both ships are mixed, so flags and levels have to be kept apart by
        // BattleshipIndex.
        var modules = Load(
            BattleshipModuleTable.Instance, "UniqueID|BattleshipIndex|Level|ReleaseUnlockFlag", "S|0|1|", "D|1|1|first", "S|0|2|", "D|1|2|", "D|1|3|third");
        Assert.Equal(["first"], modules.GetUnlockFlags(1, 2));
        Assert.Equal(["first", "third"], modules.GetUnlockFlags(1, 3));
        Assert.Throws<Exception>(() => modules.GetUnlockFlags(5, 1));
        // As with battleships, level 9 is cut to 3 and level 0 gives null.
        Assert.Equal([null, 1, 3, 3], new[] { 0, 1, 3, 9 }.Select(level => modules.GetBattleshipModuleData(1, "D", level)?.UpgradeValue));
        // D belongs to ship 1, so for ship 0 it has a highest level of 0 and isn't contained.
        Assert.Equal((2, 0, false), (modules.GetMaxLevel(0, "S"), modules.GetMaxLevel(0, "D"), modules.Contains(0, "D")));
    }

    /// <summary>
    /// A blank cell becomes one cost of 0, so Costs has an entry even then.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("10,20,40", 10, 20, 40)]
    public void An_enhancement_always_has_a_price(string cell, params int[] costs) =>
        Assert.Equal(costs, Load(BattleshipEnhanceTable.Instance, "UniqueID|RequiredPowerStones", $"A|{cell}").GetBattleshipEnhanceData("A", 1)!.Costs);

    [Fact]
    public void A_turret_tells_its_kind_of_damage_and_its_blast()
    {
        var turrets = Load(
            TurretTable.Instance, "UniqueID|Resource|Projectile|BurstCount|PhysicalDamage|OpticalPenetration", "A|a|p|1|5|", "B|b|gone|1||0.2");
        // Turrets load before their projectiles, and even with the unknown projectile "gone". That
        // one fails only when ExplosionRadius is read.
        Load(ProjectileTable.Instance, "UniqueID|ExplosionInnerRadius|ExplosionOuterRadius", "p|10|40");

        Assert.Equal(DamagePropertyType.Physical, turrets.GetTurretData("A", 1)!.DamageProperty);
        // Turret B does no damage of its own; its penetration alone makes it optical.
        Assert.Equal(DamagePropertyType.Optical, turrets.GetTurretData("B", 1)!.DamageProperty);
        Assert.Equal(40, turrets.GetTurretData("A", 1)!.ExplosionRadius);
        Assert.Throws<KeyNotFoundException>(() => turrets.GetTurretData("B", 1)!.ExplosionRadius);
    }
}
