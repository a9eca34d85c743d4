/*
 * Reads the status effects that other records name by id, as TurretData does in SkillEffect_ID.
 * Read settles the kind first, then takes the four numbers through one local function, so that
 * they all follow the same rule.
 */
using System;

namespace Halvern;

/// <summary>A status effect of skills, turrets and enemies. What its numbers mean depends on its kind.</summary>
public sealed record SkillEffectData(
    string UniqueId,
    SkillEffectTable.EffectSkillType SkillType,
    float Rate,
    float Duration,
    float Range,
    float Value,
    bool IgnoreImune);

public sealed class SkillEffectTable : RecordTable<SkillEffectTable, SkillEffectTable.FieldType, SkillEffectData>
{
    public enum FieldType
    {
        UniqueID,
        SkillType,
        Rate,
        Duration,
        Range,
        Value,
        IgnoreImune,
    }

    public enum EffectSkillType
    {
        None,
        Shield_Add_damage,
        Slowdown,
        Stun,
        StunImmune,
        Root,
        Silence,
        One_Shot_Kill,
        One_Shot_Kill_Immune,
        Physical_Resist,
        StaticDamage,
    }

    /// <summary>
    /// Null for an unknown id.
    /// </summary>
    public SkillEffectData? GetSkillEffectData(string uniqueId) => Find(uniqueId);

    protected override SkillEffectData Read(string uniqueId, RecordEnumerator row)
    {
        // IsDefined alone wouldn't catch two names: Shield_Add_damage (1) combined with Slowdown
        // (2) gives 3, which is Stun. That is why the text is searched for a comma too.
        var skillType = row.ParseEnum(FieldType.SkillType, EffectSkillType.None);
        // Two names in one cell would give a third.
        if (!Enum.IsDefined(skillType) || row.ParseString(FieldType.SkillType).Contains(','))
            throw new InvalidFieldException(FieldType.SkillType, "빈 필드일 수 없습니다.");

        return new(
            uniqueId,
            skillType,
            Amount(FieldType.Rate),
            Amount(FieldType.Duration),
            Amount(FieldType.Range),
            Amount(FieldType.Value),
            row.ParseBoolean(FieldType.IgnoreImune, false));

        // Shares its error text with ActiveSkillTable.
        float Amount(FieldType field) => row.ParseAmount(field, ActiveSkillTable.BelowZero, namesValue: false);
    }
}
