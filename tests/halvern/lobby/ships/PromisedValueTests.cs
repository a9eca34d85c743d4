/*
 * Sets the numbers that the lobby's menus show against those measured on a ship in battle. A test
 * starts a battle first and then reads the player's ship, turrets and skills, as the start decides
 * which these are. Values of hull and turrets are compared with the ship's stats in CheckHull and
 * CheckTurret. Rows of enhancements and skills are text, so the effect is measured and handed to
 * CheckRow, which allows for the rounding of what is written.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Xunit;
using static Halvern.StatAttributeType;

namespace Tests;

/// <summary>What a menu promises is what the ship then has in battle.</summary>
public sealed class PromisedValueTests : SkillTest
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
            // Levels rise with the tier, so each round checks another record: tier 3 flies at
            // level 9 with gear of level 5.
            var ship = Battle.Start(new() { Ship = id, Tier = tier, Level = 3 * tier, GearLevel = 2 * tier - 1, ShowsConsole = false }).Ship;
            var (data, level) = (Player.Battleship.Data!, Player.Battleship.Modules[0].Data!);
            // ToDictionary throws on a repeated key, so the two lists of values must not share a
            // name.
            var promised = ShipValue.MainOf(data, level).Concat(ShipValue.FurtherOf(data, level)).ToDictionary(value => value.Key, value => value.Value);

            // At this one tier the Nautilus has a passive on top of what its menu lists. CheckHull
            // applies it to both kinds of defence.
            CheckHull(ship, promised, defenceBonus: (id, tier) is ("Nautilus", HullPassive.BonusTier) ? Nautilus.PhysicalDefRatePassive : 0);
            foreach (var turret in Player.Turrets)
                CheckTurret(ship.Require<TurretManagement>(), turret.Data!, promised);
        }
    }

    [Theory]
    [InlineData("Standard")]
    [InlineData("Dreadnought")]
    public void A_mission_adds_its_own_stones_to_the_promised_ones(string id)
    {
        var battle = Battle.Start(new() { Ship = id, Tier = 5, Mission = "Mission_3" });
        battle.SkipToTurrets();
        // Single also fails when the ship has no such value, or has it twice.
        var promised = ShipValue.FurtherOf(Player.Battleship.Data!, Player.Battleship.Modules[0].Data!).Single(value => value.Key == "StartingResource");
        Assert.Equal(promised.Value + battle.Mission.Data.StartingPowerStone, battle.Stones);
    }

    [Theory]
    [InlineData("Standard")]
    [InlineData("Dreadnought")]
    [InlineData("Nautilus")]
    public void A_step_of_each_enhancement_gives_what_its_menu_says(string id)
    {
        Start(new() { Ship = id, GearLevel = 7 });
        var (bases, enhances) = (Battle.Ship.Require<TurretManagement>(), Battle.Ship.EnhanceManagement);
        // One gun for each kind of damage goes on a base of its own, so that Measure has a stat to
        // read for either kind.
        var guns = Player.Turrets.Select(turret => turret.Data!).DistinctBy(data => data.DamageProperty)
            .Index().ToDictionary(gun => gun.Item.DamageProperty, gun => bases.Install(gun.Index, gun.Item).TurretStat);
        foreach (var (slot, enhance) in Player.Battleship.Enhances.Index())
        {
            var rows = SkillUpgradeMenuHandler.RowsOf(enhance.Data!, enhance.Data!);
            // A row states the gain of one step, so the value before is needed: a share that goes
            // from 1 to 1.1 is a gain of 10%. It is taken anew for each slot because the steps
            // bought before stay in force.
            var before = rows.ToDictionary(row => row.Name, row => Measure(row.Name));
            // Filled up before each purchase, so that earlier ones cannot leave too little.
            Battle.Stones = 400;
            Battle.Press(BattleHUDButtonType.Enhance, slot);
            Assert.NotEmpty(rows);
            rows.ForEach(row => CheckRow(row, Measure(row.Name) - before[row.Name]));
        }

        // Percent rows are measured as a share of the base value, the others as they stand. An
        // unknown row gives NaN, which fails each comparison in CheckRow, so a new row in the menu
        // needs a case here.
        float Measure(string row) => row switch
        {
            "Physical damage" => Share(guns[DamagePropertyType.Physical][PhysicalDamage]),
            "Optical damage" => Share(guns[DamagePropertyType.Optical][OpticalDamage]),
            "Physical fire rate" => guns[DamagePropertyType.Physical][AttackSpeed].Current,
            "Optical fire rate" => guns[DamagePropertyType.Optical][AttackSpeed].Current,
            "Stone range" => enhances.PowerStoneSensorRange,
            "Extra stones" => enhances.PowerStoneMultiple,
            "Core energy" => Share(Stat[MaxCoreEnergy]),
            "Core recharge" => Stat[GenerateCoreValue].Current,
            _ => float.NaN,
        };
    }

    [Theory]
    [InlineData("Standard")]
    [InlineData("Dreadnought")]
    [InlineData("Nautilus")]
    public void Each_skill_does_what_its_menu_says(string id)
    {
        for (var slot = 0; slot < 3; slot++)
        {
            // A new battle for each slot keeps the effects of one skill out of the measurement of
            // the next.
            Start(new() { Ship = id, Tier = 5, GearLevel = 7, Stones = 400 });
            var data = Player.Skills[slot].Data!;
            // Menu and battle hold the very same record, which is why the rows left out below need
            // no measuring here.
            Assert.Same(data, Battle.Ship.Require<BattleshipSkillManagement>().Slots[slot].Data);
            var measured = Try(slot, data);

            // Times and counts come from that same record, and the skills' own tests wait them out.
            foreach (var row in SkillUpgradeMenuHandler.RowsOf(data, data).Where(row => !row.Value.EndsWith('s') && row.Name is not ("Damage type" or "Platforms at once")))
                CheckRow(row, measured[row.Name]);
        }
    }

    /// <summary>Uses a skill once, and notes what happens under the names of the menu's rows.</summary>
    private Dictionary<string, float> Try(int slot, ActiveSkillData data)
    {
        // The target stands as far away as the skill reaches, or at 200 if that is more, so damage
        // also proves the range.
        var enemy = Dummy(new(0, -MathF.Max(data.SightRange, 200)));
        var (regen, period) = (Stat[ShieldRegen].Current, Stat[ShieldRegenTic].Current);
        var shield = 0f;
        Skills.OnShieldPointChanged.AddListener(changed => shield = changed.CurrentShieldPoint);
        // A hull at 100 of 1000 leaves room for a repair to show: ending at 350 would read as
        // 0.25.
        Battle.Hull.Set(100, 1000);
        Battle.Press(data.IsToggle ? BattleHUDButtonType.ToggleSkillOn : BattleHUDButtonType.Skill, slot);
        // Just long enough for the cast and the first beat of a toggled skill, with a little to
        // spare.
        Battle.Play(data.CastTime + data.ToggleTic + 0.1f);

        var lost = 1000 - enemy.GetHealth.HitPoint;
        // All effects are noted, whatever the skill; the caller looks up only those its menu
        // names, and a name missing here throws. The share of hull left is taken of 1000, the hit
        // points the target starts with.
        Dictionary<string, float> measured = new()
        {
            ["Damage"] = lost,
            ["Damage to hull left"] = lost / 1000,
            ["Range"] = lost > 0 ? data.SightRange : 0,
            ["Shield"] = shield,
            ["Shield recharge"] = Stat[ShieldRegen].Current - regen,
            ["Recharge wait cut by"] = 1 - Stat[ShieldRegenTic].Current / period,
            ["Acceleration"] = Thrust - 1,
            ["Physical defence"] = Share(Stat[PhysicalDefense]) - 1,
            ["Optical defence"] = Share(Stat[OpticalDefense]) - 1,
            ["Hull repaired"] = (Battle.Hull.HitPoint - 100) / 1000,
        };
        // The pattern matches only when exactly one turret is in play. Its rows then tell what the
        // skill adds to the gun, so the gun's own values are taken off, and they replace the
        // damage and range noted above.
        if (Playing<Turret>() is [var gun])
        {
            measured["Damage"] = gun.TurretStat[OpticalDamage].Current - gun.Data.Attributes[OpticalDamage];
            measured["Range"] = gun.TurretStat[SightRange].Current - gun.Data.Attributes[SightRange];
            measured["Shots a minute"] = ShotsAMinute(gun.Data);
        }
        if (Playing<AMT>() is [var platform])
            measured["Platform hull"] = platform.Require<Health>().MaxHitPoint;
        return measured;
    }

    /// <summary>The value is right as far as the row writes it.</summary>
    private static void CheckRow(UpgradeRow row, float measured)
    {
        var written = row.Value.TrimEnd('%', ' ');
        // The last written digit sets the tolerance: 12.5% is compared with 100 times the measured
        // share to within 0.051, a plain 30 to within 0.51. The extra hundredth of a step leaves
        // room for float noise at an exact half.
        var (value, step) = (row.Value.EndsWith('%') ? 100 * measured : measured, written.Contains('.') ? 0.1f : 1);
        Assert.True(MathF.Abs(float.Parse(written) - value) <= 0.51f * step, $"{row.Name} reads {row.Value}, but is {value}.");
    }

    private static float Share(IAttribute value) => value.Current / value.Base;

    /// <summary>
    /// One round is the preparation, an interval for each shot, the last included, and the reload.
    /// Four shots with 0.5, 0.25 and 1.5 seconds take 3 seconds, which makes 80 a minute.
    /// </summary>
    private static float ShotsAMinute(TurretData data) => 60 * data.BurstCount / (data.PrepareTime + data.BurstCount * data.BurstInterval + data.ReloadTime);

    private static void CheckHull(Battleship ship, Dictionary<string, float> promised, float defenceBonus)
    {
        var stat = ship.Require<Stat>();
        Assert.Equal(promised["TurretBase"], ship.Require<TurretManagement>().Turrets.Count);
        Assert.Equal(promised["Durability"], ship.Require<Health>().MaxHitPoint, 0.01f);
        foreach (var defence in new[] { PhysicalDefense, OpticalDefense })
            Assert.Equal(promised[$"{defence}"] * (1 + defenceBonus), stat[defence].Current, 0.01f);
        // A value that the menu does not list counts as a promise of 0, so the ship must not have
        // it in secret.
        foreach (var other in new[] { MovementSpeed, MaxCoreEnergy, GenerateCoreValue, CorePowerStoneRate, ShieldDurability, ShieldRegen })
            Assert.Equal(promised.GetValueOrDefault($"{other}"), stat[other].Current, 0.01f);
        Assert.Equal(promised["ShieldDurability"] > 0, ship.Skillsystem.NormalizedShieldPoint > 0);
    }

    private static void CheckTurret(TurretManagement bases, TurretData data, Dictionary<string, float> promised)
    {
        // The menu writes the damage before the ship's boost, so its row is compared with the base
        // value, and the boost is checked on the current one.
        var rows = TurretUpgradeMenuHandler.BuildAttributes(data, data).ToDictionary(row => row.Name, row => row.Value);
        var (stat, kind) = (bases.Install(0, data).TurretStat, data.DamageProperty);
        var damage = stat[kind.GetStatDamageType()];
        Assert.Equal(
            (rows["Damage"], rows["Penetration"], rows["Range"]),
            ($"{damage.Base:0.#}", $"{stat[kind.GetStatPenetrationType()].Current:0%}", $"{stat.SightRange.Current:0}"));
        Assert.Equal(damage.Base * (1 + promised[$"{kind}DmgBoost"]), damage.Current, 0.01f);
        Assert.Equal(ShotsAMinute(data), float.Parse(rows["Shots a minute"]), tolerance: 1);
        // Frees the base for the next turret, as the caller passes them all through base 0.
        bases.Uninstall(0);
    }
}
