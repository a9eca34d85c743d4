/*
 * Checks how stones are earned, spent and capped, and how enhancement and skill slots count and
 * report what happens to them. Each test calls Start first, since Enhances and Purse look their
 * parts up on the current ship. Listeners write into the shared log Heard, where their order can
 * be compared.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Xunit;

namespace Tests;

/// <summary>Stones, core energy, and the slots that they are spent on.</summary>
public sealed class PurseTests : SkillTest
{
    private BattleshipEnhanceManagement Enhances => Battle.Ship.EnhanceManagement;

    private PowerStoneManagement Purse => Battle.Ship.PowerStoneManagement;

    [Fact]
    public void Steps_cost_more_and_more_up_to_their_limit_and_the_stone_multiple_counts_once()
    {
        Start(new() { Stones = 1000 });
        var range = Enhances.PowerStoneSensorRange;
        var sensor = Enhances.Slots.ToList().FindIndex(slot => slot.Data.UniqueId == "Battleship_PowerStone");
        Enhances.OnEnhanceAdded.AddListener(_ => Heard.Add("added"));
        Enhances.OnSlotCountChanged.AddListener(changed => Heard.Add($"{changed.Slot.Count}"));
        // Six presses for five steps: the last one meets the limit and must neither cost anything
        // nor raise an event. The five cost 50 + 80 + 120 + 170 + 230 = 650, which leaves 350.
        for (var i = 0; i < 6; i++)
            Battle.Press(BattleHUDButtonType.Enhance, sensor);

        Assert.Equal("added 1 added 2 added 3 added 4 added 5", string.Join(' ', Heard));
        Assert.Equal(1000 - 50 - 80 - 120 - 170 - 230, Battle.Stones);
        Assert.Equal((range + 200, 230), (Enhances.PowerStoneSensorRange, Enhances.Slots[sensor].RequiredPowerStone));

        Purse.CollectPowerStone(15);
        // The multiple turns 15 collected stones into 17, in whole stones. The negative amounts
        // below are refused before the balance changes.
        Assert.Equal(350 + 17, Battle.Stones);
        Assert.Throws<ArgumentOutOfRangeException>(() => Battle.Stones = -1);
        Assert.Throws<ArgumentOutOfRangeException>(() => Purse.CollectPowerStone(-1));
        Assert.Equal(367, Battle.Stones);
    }

    [Fact]
    public void Turrets_grant_an_enhancement_up_to_its_limit_for_as_long_as_they_stand()
    {
        Start(new() { Turrets = ["Std_Vulcan"] });
        var turrets = Battle.Ship.Require<TurretManagement>();
        var damage = turrets.Turrets[0]!.TurretStat.PhysicalDamage;
        var plain = damage.Current;
        var vulcan = turrets.Turrets[0]!.Data;
        // A variant of the Vulcan's data that also grants an enhancement. The values are copied
        // into a new object, so the turret table stays as it is.
        var granting = new TurretData
        {
            UniqueId = vulcan.UniqueId,
            TemplatePath = vulcan.TemplatePath,
            ModelPath = "",
            ImagePath = "",
            PortraitPath = "",
            ProjectileId = vulcan.ProjectileId,
            BurstCount = 1,
            Attributes = vulcan.Attributes,
            BattleshipEnhanceId = "Battleship_PhysicalTurret",
            BattleshipEnhanceLevel = 1,
        };
        turrets.Install(1, granting);
        turrets.Install(2, granting);
        // Two turrets grant the same enhancement, but its limit lets it count once: 0.2 of the
        // base and not 0.4.
        Assert.Equal(plain + 0.2f * damage.Base, damage.Current, 0.001f);
        turrets.Uninstall(1);
        turrets.Uninstall(2);
        Assert.Equal(plain, damage.Current, 0.001f);

        var once = new BattleshipEnhanceData { UniqueId = "Once", Costs = new Tarn.Collections.ReadOnlyList<int>([0]), MaxCount = 1, PhysicalDamage = 0.5f };
        Action<BattleshipEnhanceData> add = Enhances.Add, remove = Enhances.Remove;
        // An add beyond the limit has no effect but is still counted, so the first remove leaves
        // the rate at 0.5 and only the second brings it to 0. A remove too many changes nothing.
        foreach (var (change, rate) in new[] { (add, 0.5f), (add, 0.5f), (remove, 0.5f), (remove, 0), (remove, 0) })
        {
            change(once);
            Assert.Equal(rate, Enhances.PhysicalDamage);
            Assert.Equal(plain + rate * damage.Base, damage.Current, 0.001f);
        }
        Assert.Throws<KeyNotFoundException>(() => Enhances.Add("Nothing", 1));
    }

    [Fact]
    public void A_core_converts_stones_and_refills_by_itself_up_to_its_maximum()
    {
        Start(new() { Ship = "Nautilus", Stones = 9000 });
        // The 9000 asked for are cut to the core's maximum of 400.
        Assert.Equal(400, Battle.Stones);

        Battle.Stones = 380;
        Purse.CollectPowerStone(3);
        // The core turns 3 collected stones into 1.
        Assert.Equal(381, Battle.Stones);
        Battle.Play(2.2f);
        // Refills of 6 come about once a second, so 2.2 s bring two of them. Three more would pass
        // 400, where the core stops.
        Assert.Equal(381 + 2 * 6, Battle.Stones);
        Battle.Play(3);
        Assert.Equal(400, Battle.Stones);
    }

    [Fact]
    public void Slots_announce_the_start_and_the_end_of_their_own_skill()
    {
        Start(new() { Ship = "Nautilus", Stones = 300 });
        var management = Battle.Ship.Require<BattleshipSkillManagement>();
        management.OnSkillActive.AddListener(active => Heard.Add($"slot +{active.Data.UniqueId}"));
        management.OnSkillStop.AddListener(stop => Heard.Add($"slot -{stop.Data.UniqueId}"));
        management.Slots[0].ToggleSkillActive(true);
        management.Slots[0].ToggleSkillActive(false);
        Skills.StopDischarge();
        // The slot reports its stop both before and after the skill system logs the end. The end
        // of Discharge brings no entry from a slot.
        Assert.Equal(["+StaticField", "slot +StaticField", "slot -StaticField", "-StaticField", "slot -StaticField", "-Discharge"], Heard);
    }
}
