/*
 * Reads the kinds of enemy, one record per row: template, drops, minions, turrets and status
 * effects. The stats aren't part of the record; EnemyData looks them up by id in EnemyStatTable
 * and EnemyStatModifierTable at each access, so those must be loaded before the stats are asked
 * for.
 */
using System.Collections.Generic;

namespace Halvern;

using Tarn.Collections;

/// <summary>A kind of enemy.</summary>
public sealed class EnemyData
{
    /// <summary>Set by the battle for every deployed enemy of this kind: it decides which drop counts.</summary>
    public bool IsSurvival { get; set; }

    public required string UniqueId { get; init; }

    public required string TemplatePath { get; init; }

    public string DestructionFxId { get; init; } = "";

    public bool ShakeOnDestructed { get; init; }

    public int DropPowerStone { get; init; }

    /// <summary>As <see cref="DropPowerStone"/>, in survival.</summary>
    public int S_DropPowerStone { get; init; }

    public int MaxMinionCount { get; init; }

    public string MinionId { get; init; } = "";

    public string ProjectileId { get; init; } = "";

    /// <summary>One for each turret base; empty for an empty base.</summary>
    public required IReadOnlyList<string> TurretIds { get; init; }

    /// <summary>Three status effects by position, empty ones included.</summary>
    public required IReadOnlyList<string> SkillEffect_IDs { get; init; }

    /// <summary>
    /// A missing stat row shows only here, at the first access, and not while the enemy table
    /// loads.
    /// </summary>
    public IReadOnlyDictionary<StatAttributeType, float> Attributes =>
        EnemyStatTable.Instance.GetEnemyStatData(UniqueId)?.Attributes
        ?? throw new KeyNotFoundException($"uniqueId: {UniqueId}과 일치하는 EnemyStat 테이블 레코드가 없습니다.");

    /// <summary>What each level adds; none when the enemy doesn't grow.</summary>
    public IReadOnlyList<(StatAttributeType Stat, float Value)>? AttributeModifiers =>
        EnemyStatModifierTable.Instance.GetEnemyStatModifierData(UniqueId)?.AttributeModifiers;
}

public sealed class EnemyTable : RecordTable<EnemyTable, EnemyTable.FieldType, EnemyData>
{
    /// <summary>
    /// Collected from the FieldType names, Turret1 upwards, ending at the first number that is
    /// missing: without Turret5 only four columns would be read, and Turret6 to Turret20 passed
    /// over.
    /// </summary>
    private static readonly FieldType[] Turrets = NumberedColumns("Turret");
    private static readonly FieldType[] SkillEffects = NumberedColumns("SkillEffect", "_ID");

    /// <summary>
    /// Columns are matched to the file by name, so their order there is free. The values must run
    /// from 0 without gaps, so give no member a number of its own.
    /// </summary>
    public enum FieldType
    {
        UniqueID,
        Template,
        DestructionFX,
        ShakeOnDestructed,
        DropPowerStone,
        S_DropPowerStone,
        Minion,
        Projectile,
        Turret1,
        Turret2,
        Turret3,
        Turret4,
        Turret5,
        Turret6,
        Turret7,
        Turret8,
        Turret9,
        Turret10,
        Turret11,
        Turret12,
        Turret13,
        Turret14,
        Turret15,
        Turret16,
        Turret17,
        Turret18,
        Turret19,
        Turret20,
        MaxMinionCount,
        SkillEffect1_ID,
        SkillEffect2_ID,
        SkillEffect3_ID,
    }

    public EnemyData? GetEnemyData(string uniqueId) => Find(uniqueId);

    /// <summary>
    /// The template must be filled, since the prefix would turn an empty cell into "Enemies/",
    /// which no longer looks empty. Turrets and effects keep their empty cells so that positions
    /// hold: "A", empty, "B" stays three entries, with "B" still belonging to the third base.
    /// </summary>
    protected override EnemyData Read(string uniqueId, RecordEnumerator row) => new()
    {
        UniqueId = uniqueId,
        TemplatePath = Constants.EnemyRoot + row.ParseFilledPath(FieldType.Template),
        DestructionFxId = row.ParseString(FieldType.DestructionFX),
        ShakeOnDestructed = row.ParseBoolean(FieldType.ShakeOnDestructed, false),
        DropPowerStone = row.ParseCount(FieldType.DropPowerStone),
        S_DropPowerStone = row.ParseInt32(FieldType.S_DropPowerStone, 0),
        MaxMinionCount = row.ParseCount(FieldType.MaxMinionCount),
        MinionId = row.ParseString(FieldType.Minion),
        ProjectileId = row.ParseString(FieldType.Projectile),
        TurretIds = row.ParseStrings(Turrets),
        SkillEffect_IDs = row.ParseStrings(SkillEffects),
    };
}
