/*
 * Checks the tables of enemies, boss phases and power stones through their shared instances, each
 * filled by Load with only the columns that matter. An enemy draws on three tables, so the first
 * test loads them all before it reads the attributes.
 */
using System.Collections.Generic;
using System.Linq;
using Halvern;
using Xunit;

namespace Tests;

public sealed class EnemyTableTests : TableTest
{
    [Fact]
    public void An_enemy_finds_its_numbers_in_the_other_tables()
    {
        // Numbered columns keep their place: Turret2 fills index 1 of 20 and leaves index 0 empty.
        // Backslashes in the template become slashes.
        var enemies = Load(EnemyTable.Instance, "UniqueID|Template|Turret2|SkillEffect3_ID", "A|x\\y|gun|shield", "B|x||");
        Load(EnemyStatTable.Instance, "UniqueID|Durability", "A|60");
        Load(EnemyStatModifierTable.Instance, "UniqueID|PhysicalDamage|OpticalDamage", "A|2|1");
        var (a, b) = (enemies.GetEnemyData("A")!, enemies.GetEnemyData("B")!);

        Assert.Equal("Enemies/x/y", a.TemplatePath);
        Assert.Equal((20, "", "gun"), (a.TurretIds.Count, a.TurretIds[0], a.TurretIds[1]));
        Assert.Equal(["", "", "shield"], a.SkillEffect_IDs);
        // HealDelay has an empty cell and reads as 0, whereas empty modifiers are left out of the
        // list.
        Assert.Equal((60, 0), (a.Attributes[StatAttributeType.Durability], a.Attributes[StatAttributeType.HealDelay]));
        Assert.Equal([(StatAttributeType.PhysicalDamage, 2f), (StatAttributeType.OpticalDamage, 1f)], a.AttributeModifiers!);
        // B has no row in either stat table: reading its attributes throws, while its modifiers
        // are just null.
        Assert.Throws<KeyNotFoundException>(() => b.Attributes);
        Assert.Null(b.AttributeModifiers);
        Assert.Equal(["A", "B"], enemies.Select(enemy => enemy.UniqueId));
    }

    [Fact]
    public void A_phase_keeps_its_weapons_in_their_order()
    {
        var phases = Load(BossPhaseModifierTable.Instance, "Phase|Weapon|Rate", "A1|x|60", "A1|y|40", "B1|z|100");

        Assert.Equal(["x", "y"], phases.GetBossPhaseModifierDataDataList("A1")!.Select(choice => choice.Weapon));
        Assert.Null(phases.GetBossPhaseModifierDataDataList("A2"));
    }

    [Fact]
    public void The_values_of_the_stones_stay_readable_after_an_unload()
    {
        var stones = Load(PowerStoneTable.Instance, "UniqueID|Value", "A|5", "B|10", "C|20", "D|50", "E|100", "F|500");
        stones.Unload();

        // The six values outlive the rows, whose lookup by id gives null.
        Assert.Equal([5, 10, 20, 50, 100, 500], stones.GetValueArry());
        Assert.Null(stones.GetPowerStoneData("A"));
    }
}
