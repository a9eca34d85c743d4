using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

/// <summary>Works out, without a battle, what a battleship has at a tier and a level.</summary>
public static class StatService
{
    public static Dictionary<StatAttributeType, Attribute> BuildAttributes(BattleshipData battleshipData, BattleshipModuleData module)
    {
        ArgumentNullException.ThrowIfNull(battleshipData);
        return Build(battleshipData.BaseStat!.Attributes, battleshipData.TierStat, battleshipData.UpgradeValue, module);
    }

    /// <summary>The rates by which the ship raises the damage of its turrets.</summary>
    public static Dictionary<StatAttributeType, Attribute> BuildTurretAttributes(BattleshipData battleshipData, BattleshipModuleData module)
    {
        ArgumentNullException.ThrowIfNull(battleshipData);

        // On a turret both are rates, which add up. Here their sum is the value itself.
        var growth = battleshipData.TurretTierStat.Select(rate => rate with { Type = AttributeModifierType.Base });
        return Build(battleshipData.BaseStat!.TurretAttributes, growth, battleshipData.UpgradeValue, module);
    }

    /// <summary>Adds what a ship has grown by: nothing at level 1, and more for each level the higher its tier is.</summary>
    public static void ApplyModifiers(Dictionary<StatAttributeType, Attribute> attributes, IEnumerable<StatModifier> tierstat, int tier, int level)
    {
        ArgumentNullException.ThrowIfNull(attributes);
        ArgumentNullException.ThrowIfNull(tierstat);
        foreach (var (stat, type, value) in tierstat)
            attributes.GetValueOrDefault(stat)?.AddModifier(type, (level - 1f) * ((tier + 1f) * value));
    }

    private static Dictionary<StatAttributeType, Attribute> Build(
        IEnumerable<KeyValuePair<StatAttributeType, float>> values, IEnumerable<StatModifier> growth, int tier, BattleshipModuleData module)
    {
        ArgumentNullException.ThrowIfNull(module);
        var attributes = values.ToDictionary(stat => stat.Key, stat => new Attribute(stat.Value));
        ApplyModifiers(attributes, growth, tier, module.UpgradeValue);
        return attributes;
    }
}
