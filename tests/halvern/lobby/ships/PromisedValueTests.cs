using System.Collections.Generic;
using System.Linq;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.StatAttributeType;

namespace Tests;

/// <summary>What a menu promises is what the ship then has in battle.</summary>
public sealed class PromisedValueTests : BattleTest
{
    private static PlayerManager Player => PlayerManager.Instance;

    [Theory]
    [InlineData("Standard", 1)]
    [InlineData("Dreadnought", 3)]
    [InlineData("Nautilus", 3)]
    public void A_ship_flies_with_the_values_of_its_menus_at_every_tier(string id, int firstTier)
    {
        for (var tier = firstTier; tier <= HullPassive.BonusTier; tier++)
        {
            var ship = Battle.Start(new() { Ship = id, Tier = tier, Level = 3 * tier, GearLevel = 2 * tier - 1, ShowsConsole = false }).Ship;
            var (data, level) = (Player.Battleship.Data!, Player.Battleship.Modules[0].Data!);
            var promised = ShipValue.MainOf(data, level).Concat(ShipValue.FurtherOf(data, level)).ToDictionary(value => value.Key, value => value.Value);

            CheckHull(ship, promised, defenceBonus: (id, tier) is ("Nautilus", HullPassive.BonusTier) ? Nautilus.PhysicalDefRatePassive : 0);
            foreach (var turret in Player.Turrets)
                CheckTurret(ship.Require<TurretManagement>(), turret.Data!, promised);
        }
    }

    private static void CheckHull(Battleship ship, Dictionary<string, float> promised, float defenceBonus)
    {
        var stat = ship.Require<Stat>();
        Assert.Equal(promised["TurretBase"], ship.Require<TurretManagement>().Turrets.Count);
        Assert.Equal(promised["Durability"], ship.Require<Health>().MaxHitPoint, 0.01f);
        foreach (var defence in new[] { PhysicalDefense, OpticalDefense })
            Assert.Equal(promised[$"{defence}"] * (1 + defenceBonus), stat[defence].Current, 0.01f);
        foreach (var other in new[] { MovementSpeed, MaxCoreEnergy, GenerateCoreValue, CorePowerStoneRate, ShieldDurability, ShieldRegen })
            Assert.Equal(promised.GetValueOrDefault($"{other}"), stat[other].Current, 0.01f);
        Assert.Equal(promised["ShieldDurability"] > 0, ship.Skillsystem.NormalizedShieldPoint > 0);
    }

    private static void CheckTurret(TurretManagement bases, TurretData data, Dictionary<string, float> promised)
    {
        var rows = TurretUpgradeMenuHandler.BuildAttributes(data, data).ToDictionary(row => row.Name, row => row.Value);
        var (stat, kind) = (bases.Install(0, data).TurretStat, data.DamageProperty);
        var damage = stat[kind.GetStatDamageType()];
        Assert.Equal(
            (rows["Damage"], rows["Penetration"], rows["Range"]),
            ($"{damage.Base:0}", $"{stat[kind.GetStatPenetrationType()].Current:0%}", $"{stat.SightRange.Current:0}"));
        Assert.Equal(damage.Base * (1 + promised[$"{kind}DmgBoost"]), damage.Current, 0.01f);
        var volleySeconds = data.PrepareTime + data.BurstCount * data.BurstInterval + data.ReloadTime;
        Assert.Equal(60 * data.BurstCount / volleySeconds, float.Parse(rows["Shots a minute"]), tolerance: 1);
        bases.Uninstall(0);
    }
}
