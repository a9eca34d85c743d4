/*
 * Turns a tier and a level into the labelled numbers that describe a ship. Both builders ask
 * StatService for fresh attributes, in which growth by level is already counted, and read the
 * Current of each stat they list. The order of the arrays is fixed here.
 */
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using static StatAttributeType;

/// <summary>One of the numbers by which the menus describe a battleship.</summary>
internal readonly record struct ShipValue(string Key, float Value, bool IsRate = false)
{
    public const string RateFormat = "0.0%";

    /// <summary>
    /// The id follows the key, so MaxCoreEnergy gives BattleshipModuleAttribute_MaxCoreEnergy.
    /// Renaming a member of StatAttributeType changes the id too.
    /// </summary>
    public string LabelId => "BattleshipModuleAttribute_" + Key;

    /// <summary>The seven that every ship has.</summary>
    public static ShipValue[] MainOf(BattleshipData tier, BattleshipModuleData level)
    {
        var (ship, turrets) = (StatService.BuildAttributes(tier, level), StatService.BuildTurretAttributes(tier, level));
        return
        [
            new("TurretBase", tier.TurretCount),
            Of(ship, Durability),
            Of(ship, PhysicalDefense),
            Of(ship, OpticalDefense),
            Of(ship, MovementSpeed),
            new("PhysicalDmgBoost", turrets[PhysicalDamage].Current, IsRate: true),
            new("OpticalDmgBoost", turrets[OpticalDamage].Current, IsRate: true),
        ];
    }

    /// <summary>Purse, core and shield; 0 for what a ship lacks.</summary>
    public static ShipValue[] FurtherOf(BattleshipData tier, BattleshipModuleData level)
    {
        var ship = StatService.BuildAttributes(tier, level);
        return
        [
            tier.BaseStat!.IsUseCoreEnergy ? Of(ship, MaxCoreEnergy) : new("StartingResource", BattleshipInfo.GetStartingPowerStone(tier.BaseStat)),
            Of(ship, GenerateCoreValue),
            Of(ship, CorePowerStoneRate) with { IsRate = true },
            Of(ship, ShieldDurability),
            Of(ship, ShieldRegen),
        ];
    }

    /// <summary>
    /// The indexer throws for a missing stat, so the base attributes must hold each one asked for,
    /// with 0 where the ship has none.
    /// </summary>
    private static ShipValue Of(Dictionary<StatAttributeType, Attribute> ship, StatAttributeType stat) => new($"{stat}", ship[stat].Current);
}
