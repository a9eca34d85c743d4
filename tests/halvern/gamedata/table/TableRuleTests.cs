/*
 * Feeds broken rows to many tables and checks the one log entry that each failed load leaves. A
 * case gives the table's name, a header, the rows, a piece of the expected message, and the column
 * and value that the entry must quote. The test finds the table by name, loads the rows and
 * searches the entry for these parts. A new rule needs only a new case, as long as its breaking
 * row comes last.
 */
using Xunit;

namespace Tests;

/// <summary>What a designer is told about a row that breaks a rule.</summary>
public sealed class TableRuleTests : TableTest
{
    /// <summary>
    /// Compared word for word. Tables that word the same rule differently, such as ActiveSkill or
    /// PowerStone, have their own text in the case.
    /// </summary>
    private const string BelowZero = "0보다 작을 수 없습니다.";
    /// <summary>
    /// Also expected when SkillType can't be used, as with 99 or "Stun, Root"; the entry then
    /// quotes no value.
    /// </summary>
    private const string Blank = "빈 필드일 수 없습니다.";
    /// <summary>
    /// Expected where a table checks for repeated keys itself. BossPhaseModifier is matched by
    /// "same key" instead, which is the wording of the .NET dictionary.
    /// </summary>
    private const string Repeated = "키 값은 중복될 수 없습니다.";

    /// <summary>
    /// Rows are split at "/" and cells at "|", so neither sign can be part of a cell. The quoted
    /// value isn't always the text of the cell: a missing BurstCount is reported as 0, and weapon
    /// rates of 60 and 50 as their sum, 110. Rules about a whole row or table, such as the six
    /// power stones, have null for column and value. "outside the bounds" is the runtime's own
    /// message for an array index, so a seventh stone fails before the count is checked.
    /// </summary>
    [Theory]
    [InlineData("BattleshipStat", "UniqueID|Durability", "A|-1", BelowZero, "Durability", "-1")]
    [InlineData("Battleship", "UniqueID|Tier", "A|1", Blank, "Resource", null)]
    [InlineData("BattleshipModule", "UniqueID|BattleshipIndex", "A|1", "0보다 클 수 없습니다.", "BattleshipIndex", "1")]
    [InlineData("BattleshipEnhance", "UniqueID|RequiredPowerStones", "A|10,-5", "0보다 작은 값을 가질 수 없습니다.", "RequiredPowerStones", "10,-5")]
    [InlineData("Projectile", "UniqueID|ExplosionInnerRadius|ExplosionOuterRadius", "A|2|1", "ExplosionInnerRadius보다 작을 수 없습니다.", "ExplosionOuterRadius", "1")]
    [InlineData("Projectile", "UniqueID|ExplosionFalloff", "A|1.5", "1보다 클 수 없습니다.", "ExplosionFalloff", "1.5")]
    [InlineData("Projectile", "UniqueID", "A/A", Repeated, "UniqueID", "A")]
    [InlineData("Turret", "UniqueID|Resource|BurstCount", "A|a|1", Blank, "Projectile", null)]
    [InlineData("Turret", "UniqueID|Resource|Projectile", "A|a|p", "1보다 작을 수 없습니다.", "BurstCount", "0")]
    [InlineData("Turret", "UniqueID|Resource|Projectile|BurstCount|BattleshipEnhanceLevel", "A|a|p|1|0", "1보다 작을 수 없습니다.", "BattleshipEnhanceLevel", "0")]
    [InlineData("Turret", "UniqueID|Resource|Projectile|BurstCount|PhysicalDamage|OpticalDamage", "A|a|p|1|10|5", "동시에 가질 수 없습니다.", null, null)]
    [InlineData("Turret", "UniqueID|Resource|Projectile|BurstCount|PhysicalDamage|OpticalPenetration", "A|a|p|1|10|3", "속성이 일치하지 않습니다.", null, null)]
    [InlineData("ActiveSkill", "UniqueID|UpgradeCost|Cost", "A|-2|-1", "0미만일 수 없습니다.", "UpgradeCost", "-2")]
    [InlineData("SkillEffect", "UniqueID|SkillType", "A|99", Blank, "SkillType", null)]
    [InlineData("SkillEffect", "UniqueID|SkillType", "A|Stun, Root", Blank, "SkillType", null)]
    [InlineData("SkillEffect", "UniqueID|Rate", "A|-0.1", "0미만일 수 없습니다.", "Rate", null)]
    [InlineData("PowerStone", "UniqueID|Value", "A|-1", "0이상으로 해주세요.", "Value", "-1")]
    [InlineData("PowerStone", "UniqueID|Value", "A|0", "0보다 작거나 같을 수 없습니다.", "Value", "0")]
    [InlineData("PowerStone", "UniqueID|Value", "A|1/B|2/C|3/D|4/E|5", "6개여야 합니다.", null, null)]
    [InlineData("PowerStone", "UniqueID|Value", "A|1/B|2/C|3/D|4/E|5/F|6/G|7", "outside the bounds", null, null)]
    [InlineData("Enemy", "UniqueID|Template|MaxMinionCount", "A|a|-1", BelowZero, "MaxMinionCount", "-1")]
    [InlineData("EnemyStat", "UniqueID|SightRange", "A|-0.5", BelowZero, "SightRange", "-0.5")]
    [InlineData("BossPhaseModifier", "Phase|Weapon", "A1|", "빈 필드일 수 없습닌다.", "Weapon", null)]
    [InlineData("BossPhaseModifier", "Phase|Weapon", "A1|x/B1|x/A1|x", "same key", null, null)]
    [InlineData("BossPhaseModifier", "Phase|Weapon|Rate", "A1|x|60/A1|y|50", "무기 선택 확률의 합이 100을 넘으면 안됩니다.", "Rate", "110")]
    [InlineData("Wave", "UniqueID|MinDistance|MaxDistance", "A|300|200", "MinDistance보다 작을 수 없습니다.", "MaxDistance", "200")]
    [InlineData("Wave", "UniqueID|Enemy2_ID", "A|x", "0보다 작거나 같을 수 없습니다.", "Enemy2_Count", "0")]
    [InlineData("SurvivalMission", "GroupID|UniqueID|Enemy1_ID|Enemy1_Count", "A|w|x|1", "0보다 작거나 같을 수 없습니다.", "Enemy1_SpawnDelay", "0")]
    [InlineData("SurvivalMission", "GroupID|UniqueID", "A|1/B|1/A|2", "이어져 있어야 합니다.", "GroupID", "A")]
    [InlineData("SurvivalLevel", "GroupStartDelay", "-1", "0미만이면 안됩니다.", "GroupStartDelay", null)]
    [InlineData("SurvivalBoss", "GroupID|BossMusic|BossEnemy|BossTimeLimit", "A|m|x|-1", BelowZero, "BossTimeLimit", null)]
    [InlineData("Effect", "UniqueID|Template|SoundDelay", "A|a|-0.1", BelowZero, "SoundDelay", "-0.1")]
    [InlineData("Warship", "UniqueID|BuyCost", "A|-1", BelowZero, "BuyCost", "-1")]
    [InlineData("Mission", "UniqueID|Rank2_DurabilityRate|Rank3_DurabilityRate", "A|0.3|0.3", "Rank2_DurabilityRate보다 작거나 같을 수 없습니다.", "Rank3_DurabilityRate", "0.3")]
    [InlineData("Mission", "UniqueID|Rank2_DurabilityRate|Rank3_DurabilityRate", "A|0.3|1", "1보다 크거나 같을 수 없습니다.", "Rank3_DurabilityRate", "1")]
    [InlineData("Mission", "UniqueID|Rank2_DurabilityRate|Rank3_DurabilityRate|Wave1|Wave3|BossWaveNumber", "A|0.3|0.6|w|w|2", "웨이브 수보다 클 수 없습니다.", "BossWaveNumber", "2")]
    [InlineData("Mission", "UniqueID|Rank2_DurabilityRate|Rank3_DurabilityRate|Wave1|BossWaveNumber", "A|0.3|0.6|w|1", Blank, "BossEnemy", null)]
    [InlineData("Chapter", "Chapter|Mission1", "1|M1/3|M2", "순서대로 2이어야 합니다.", "Chapter", "3")]
    [InlineData("Chapter", "Chapter|IsExtra|Mission1", "1|False|M1/1|True|M1", "같은 미션 아이디가 사용되었습니다.", "Mission1", "M1")]
    [InlineData("Chapter", "Chapter", "1", "미션 아이디가 한 개 이상 필요합니다.", null, null)]
    [InlineData("String", "UniqueID|English", "A|a/A|b", Repeated, "UniqueID", "A")]
    [InlineData("Dialogue", "UniqueID|Text", "|t", "첫 번째 레코드에서는 빈 필드일 수 없습니다.", "UniqueID", null)]
    [InlineData("Dialogue", "UniqueID|Text|SoundPlayPosition", "A|t|front", "SoundPlayPosition", "SoundPlayPosition", "front")]
    [InlineData("OperatingString", "Situation|OperatorName|OperString", "s|James|", Blank, "OperString", null)]
    public void A_row_that_breaks_a_rule_fails_with_its_column_and_value(
        string table, string header, string rows, string message, string? column, string? value)
    {
        // A broken rule makes the load return false; it doesn't throw.
        Assert.False(TryLoad(Table(table), header, rows.Split('/')));

        // Single also fails if one broken row is logged twice.
        var text = Assert.Single(Entries).Text;
        Assert.Contains(message, text);
        // The header is record 1, so the last of n rows is record n + 1. In "1|M1/3|M2" the second
        // row breaks the rule and is reported as record 3.
        Assert.Contains($"EncryptTables/{table}: {rows.Split('/').Length + 1} 번 레코드", text);
        // A null column leaves just the label in the search text, so the entry must not name any
        // column.
        Assert.Equal(column != null, text.Contains($"필드 이름: {column}"));
        // With a null value the search text is the sentence with nothing in the value's place, and
        // the entry must not contain it.
        Assert.Equal(value != null, text.Contains($"실제 값은 {value}입니다."));
    }
}
