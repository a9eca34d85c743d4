/*
 * Puts into sentences the traits of a turret that have no number in its table: torpedoes, critical
 * hits, a bonus to the ship and a status effect. BuildAdditionalAttributes tests each trait and
 * adds a line only where it applies, looking up the last two by id in their own tables.
 */
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using static SkillEffectTable;
using static StringTable;

public sealed partial class TurretUpgradeMenuHandler
{
    private const string ExtraPrefix = "TurretAdditionalAttribute_";

    /// <summary>What a turret does beside its values, a sentence for each; the battle's turret window says the same.</summary>
    public static List<string> BuildAdditionalAttributes(TurretData data)
    {
        List<string> lines = [];
        if (data.IncludeTorpedo)
            lines.Add(GetText(ExtraPrefix + "IncludeTorpedo"));
        // The multiple is stored as what is added to normal damage: a chance of 0.1 and a multiple
        // of 0.5 give 10 and 150.
        if (data.Attributes[StatAttributeType.Critical] is var chance and > 0)
            lines.Add(GetText(ExtraPrefix + "Critical", chance * 100, (data.Attributes[StatAttributeType.CriticalMultiple] + 1) * 100));
        if (data.BattleshipEnhanceId != "" && DescribeEnhance(data.BattleshipEnhanceId, data.BattleshipEnhanceLevel) is { } enhance)
            lines.Add(enhance);
        if (data.SkillEffect_ID != "")
            lines.Add(DescribeEffect(ExtraPrefix, data.SkillEffect_ID));
        return lines;
    }

    /// <summary>None for an enhancement that leaves the rate of fire alone.</summary>
    private static string? DescribeEnhance(string id, int level)
    {
        // An id without a record throws, so a mistake in the tables does not pass as a turret
        // without a bonus.
        var enhance = BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData(id, level)
            ?? throw new KeyNotFoundException($"uniqueId: {id}, level: {level}과 일치하는 BattleshipEnhance 테이블 레코드가 없습니다.");
        // Equal rates share one sentence: 0.1 and 0.1 give "AttackSpeed" with 10, while 0 and 0.2
        // give "OpticalAttackSpeed" with 20. Two zeros are equal too, and end as null below.
        var (physical, optical) = (enhance.PhysicalAttackSpeed, enhance.OpticalAttackSpeed);
        var (suffix, rate) = physical == optical ? ("AttackSpeed", physical)
            : physical > 0 ? ("PhysicalAttackSpeed", physical)
            : ("OpticalAttackSpeed", optical);
        return rate > 0 ? GetText($"{ExtraPrefix}BattleshipEnhance_{suffix}", rate * 100) : null;
    }

    /// <summary>The sentence about a status effect, among the texts that begin with a prefix.</summary>
    internal static string DescribeEffect(string prefix, string id)
    {
        var effect = SkillEffectTable.Instance.GetSkillEffectData(id)
            ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 SkillEffect 테이블 레코드가 없습니다.");
        // The amount lies in a different field depending on the type. Other types pass 0, yet
        // still get the text named after them.
        var rate = effect.SkillType switch
        {
            EffectSkillType.Shield_Add_damage => effect.Value,
            EffectSkillType.Slowdown or EffectSkillType.Stun or EffectSkillType.One_Shot_Kill => effect.Rate,
            _ => 0,
        };
        return GetText($"{prefix}SkillEffect_{effect.SkillType}", rate * 100);
    }
}
