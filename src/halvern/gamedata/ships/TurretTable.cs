/*
 * Reads turrets, one record for each id and level, and derives a few values from them on demand.
 * Read fills a TurretData and has ParseAttributes refuse rows whose damage and penetration don't
 * fit together; DamageProperty relies on that check. The projectile, hull enhancement and status
 * effect are kept as ids and not looked up during the load. ExplosionRadius follows the
 * projectile's id each time it is read, so the projectile table has to be loaded by then.
 */
namespace Halvern;

using Tarn.Collections;

/// <summary>One level of a turret.</summary>
public sealed class TurretData : UpgradeData
{
    /// <summary>Power stones that it costs to install in battle.</summary>
    public int InstallCost { get; init; }

    /// <summary>
    /// This and the three paths below come from one Resource cell, each under its own root. A new
    /// resource name therefore needs all four assets.
    /// </summary>
    public required string TemplatePath { get; init; }

    public required string ModelPath { get; init; }

    public required string ImagePath { get; init; }

    public required string PortraitPath { get; init; }

    /// <summary>
    /// Never empty, but not checked against the projectile table here. A wrong id shows up only
    /// when ExplosionRadius is read, as a KeyNotFoundException.
    /// </summary>
    public required string ProjectileId { get; init; }

    /// <summary>It shoots at torpedoes too.</summary>
    public bool IncludeTorpedo { get; init; }

    public int LauncherCount { get; init; }

    public float Spread { get; init; }

    public float PrepareTime { get; init; }

    /// <summary>
    /// At least 1, so a turret that fires single shots has 1 and not 0.
    /// </summary>
    public int BurstCount { get; init; }

    public float BurstInterval { get; init; }

    public float ReloadTime { get; init; }

    /// <summary>Shots a minute. Only shown; the times above decide.</summary>
    public float AttackSpeed { get; init; }

    /// <summary>
    /// At most one of the two damages is above 0, and likewise at most one of the two penetrations.
    /// That is why DamageProperty need only look at the physical one.
    /// </summary>
    public required IReadOnlyDictionary<StatAttributeType, float> Attributes { get; init; }

    /// <summary>The hull enhancement that the ship has while the turret is installed; empty for none.</summary>
    public string BattleshipEnhanceId { get; init; } = "";

    /// <summary>
    /// 1 when the cell is empty, even for a turret without an enhancement. Look at
    /// BattleshipEnhanceId first to tell whether there is one.
    /// </summary>
    public int BattleshipEnhanceLevel { get; init; }

    /// <summary>The status effect of its hits; empty for none.</summary>
    public string SkillEffect_ID { get; init; } = "";

    /// <summary>The last part of its id: what its texts are found by, which the turrets of all ships share.</summary>
    public string RootName => UniqueId[(UniqueId.LastIndexOf('_') + 1)..];

    /// <summary>A turret without damage counts as optical.</summary>
    public DamagePropertyType DamageProperty =>
        Attributes[StatAttributeType.PhysicalDamage] > 0 ? DamagePropertyType.Physical : DamagePropertyType.Optical;

    /// <summary>How far the explosion of its projectile reaches.</summary>
    public float ExplosionRadius => ProjectileTable.Instance.Require(ProjectileId).ExplosionRadius.End;
}

public sealed class TurretTable : UpgradeTable<TurretTable, TurretTable.FieldType, TurretData>
{
    /// <summary>
    /// Each has a column of the same name in FieldType. The damage and penetration stats must stay
    /// in the list, since ParseAttributes and DamageProperty look them up by key.
    /// </summary>
    private static readonly StatAttributeType[] Stats =
    [
        StatAttributeType.RotationSpeed, StatAttributeType.RotationAcceleration, StatAttributeType.SightRange,
        StatAttributeType.Critical, StatAttributeType.CriticalMultiple,
        StatAttributeType.PhysicalDamage, StatAttributeType.OpticalDamage,
        StatAttributeType.PhysicalPenetration, StatAttributeType.OpticalPenetration,
    ];

    public enum FieldType
    {
        UniqueID,
        UnlockFlag,
        UpgradeCost,
        InstallCost,
        Resource,
        Projectile,
        IncludeTorpedo,
        LauncherCount,
        Spread,
        PrepareTime,
        BurstCount,
        BurstInterval,
        ReloadTime,
        AttackSpeed,
        RotationSpeed,
        RotationAcceleration,
        SightRange,
        Critical,
        CriticalMultiple,
        PhysicalDamage,
        OpticalDamage,
        PhysicalPenetration,
        OpticalPenetration,
        BattleshipEnhance,
        BattleshipEnhanceLevel,
        SkillEffect_ID,
    }

    /// <summary>
    /// Passes on what Find gives, so callers have to handle null.
    /// </summary>
    public TurretData? GetTurretData(string uniqueId, int level) => Find(uniqueId, level);

    protected override TurretData Read(string uniqueId, int level, RecordEnumerator row)
    {
        // Must be filled, because an empty name would leave four paths that are only their roots.
        var resource = row.ParseFilledPath(FieldType.Resource);
        return new()
        {
            UniqueId = uniqueId,
            UpgradeValue = level,
            UnlockFlagId = row.ParseString(FieldType.UnlockFlag),
            UpgradeCost = row.ParseCount(FieldType.UpgradeCost),
            InstallCost = row.ParseCount(FieldType.InstallCost),
            TemplatePath = Constants.TurretRoot + resource,
            ModelPath = Constants.TurretModelRoot + resource,
            ImagePath = Constants.TurretImageRoot + resource,
            PortraitPath = Constants.TurretPortraitRoot + resource,
            ProjectileId = row.ParseFilled(FieldType.Projectile),
            IncludeTorpedo = row.ParseBoolean(FieldType.IncludeTorpedo, false),
            LauncherCount = row.ParseCount(FieldType.LauncherCount),
            Spread = row.ParseAmount(FieldType.Spread),
            PrepareTime = row.ParseAmount(FieldType.PrepareTime),
            BurstCount = row.ParseCount(FieldType.BurstCount, least: 1),
            BurstInterval = row.ParseAmount(FieldType.BurstInterval),
            ReloadTime = row.ParseAmount(FieldType.ReloadTime),
            AttackSpeed = row.ParseAmount(FieldType.AttackSpeed),
            Attributes = ParseAttributes(row),
            BattleshipEnhanceId = row.ParseString(FieldType.BattleshipEnhance),
            BattleshipEnhanceLevel = row.ParseCount(FieldType.BattleshipEnhanceLevel, least: 1, defaultValue: 1),
            SkillEffect_ID = row.ParseString(FieldType.SkillEffect_ID),
        };
    }

    /// <summary>
    /// Physical damage 10 with physical penetration 5 passes; with optical penetration 5 it throws.
    /// A turret with no damage at all passes with either penetration, or with none.
    /// </summary>
    private static IReadOnlyDictionary<StatAttributeType, float> ParseAttributes(RecordEnumerator row)
    {
        var stats = row.ParseStats(Stats);
        // Zero counts as not having the stat, so a row may fill in 0 for the kind it doesn't use.
        var (isPhysical, isOptical) = (Has(StatAttributeType.PhysicalDamage), Has(StatAttributeType.OpticalDamage));
        var (piercesPhysical, piercesOptical) = (Has(StatAttributeType.PhysicalPenetration), Has(StatAttributeType.OpticalPenetration));
        if (isPhysical && isOptical)
            throw new InvalidRecordException("PhysicalDamage와 OpticalDamage를 동시에 가질 수 없습니다.");
        if (piercesPhysical && piercesOptical)
            throw new InvalidRecordException("PhysicalPenetration와 OpticalPenetration를 동시에 가질 수 없습니다.");
        // The checks above have ruled out both kinds at once, so only a crossed pair is left to
        // find.
        if (isPhysical && piercesOptical || isOptical && piercesPhysical)
            throw new InvalidRecordException("Damage와 Penetration의 속성이 일치하지 않습니다.");

        return stats;

        // Indexes directly, so it needs ParseStats to give an entry for every stat asked for,
        // those with 0 included.
        bool Has(StatAttributeType stat) => stats[stat] > 0;
    }
}
