/*
 * Reads projectiles, which have an id but no levels. Read builds each record and leaves the
 * explosion cells to ParseRadius and ParseFalloff, which stop the load on values out of range.
 * Other tables keep only a projectile's id and look it up when needed: TurretData.ExplosionRadius
 * does so through Require, which throws where GetProjectileData would return null.
 */
using System.Collections.Generic;

namespace Halvern;

using Tarn;
using Tarn.Collections;

/// <summary>
/// LevelDurabilityRate can be changed later; the other properties can only be set while the object
/// is built.
/// </summary>
public sealed class ProjectileData
{
    /// <summary>How much a destructible projectile's hit points grow with each mission level.</summary>
    public float LevelDurabilityRate { get; set; }

    public required string UniqueId { get; init; }

    /// <summary>Empty for a hit that nothing flies for.</summary>
    public string TemplatePath { get; init; } = "";

    public float LifeTime { get; init; }

    /// <summary>It passes through what it hits.</summary>
    public bool Penetration { get; init; }

    public float MuzzleSpeed { get; init; }

    /// <summary>
    /// Holds the stats listed in ProjectileTable.Stats. The growth of durability isn't among them
    /// but in LevelDurabilityRate.
    /// </summary>
    public required IReadOnlyDictionary<StatAttributeType, float> Attributes { get; init; }

    /// <summary>From the inner radius, with full damage, to the outer one.</summary>
    public required IRange ExplosionRadius { get; init; }

    /// <summary>
    /// At most 1, which ParseFalloff enforces.
    /// </summary>
    public float ExplosionFalloff { get; init; }

    /// <summary>
    /// Kept as a plain id that Read doesn't look up, so a row may name a projectile that comes
    /// later in the file.
    /// </summary>
    public string ClusterProjectileId { get; init; } = "";

    public string MuzzleFxId { get; init; } = "";

    public string HitFxId { get; init; } = "";

    public string TrailFxId { get; init; } = "";

    public string ExplosionFxId { get; init; } = "";

    public string DestructionFxId { get; init; } = "";
}

public sealed class ProjectileTable : RecordTable<ProjectileTable, ProjectileTable.FieldType, ProjectileData>
{
    /// <summary>
    /// The names match columns in FieldType, by which ParseStats reads them. A stat added here
    /// needs its column there.
    /// </summary>
    private static readonly StatAttributeType[] Stats =
    [
        StatAttributeType.Durability,
        StatAttributeType.MovementSpeed, StatAttributeType.MovementAcceleration,
        StatAttributeType.RotationSpeed, StatAttributeType.RotationAcceleration,
        StatAttributeType.PhysicalDefense, StatAttributeType.OpticalDefense,
    ];

    public enum FieldType
    {
        UniqueID,
        Template,
        LifeTime,
        Penetration,
        MuzzleSpeed,
        ExplosionInnerRadius,
        ExplosionOuterRadius,
        ExplosionFalloff,
        ClusterProjectile,
        MuzzleFX,
        HitFX,
        TrailFX,
        ExplosionFX,
        DestructionFX,
        Durability,
        Level_Durability_Rate,
        MovementSpeed,
        MovementAcceleration,
        RotationSpeed,
        RotationAcceleration,
        PhysicalDefense,
        OpticalDefense,
    }

    /// <summary>
    /// For callers that can go on without a projectile; null means that the id is unknown.
    /// </summary>
    public ProjectileData? GetProjectileData(string uniqueId) => Find(uniqueId);

    /// <summary>The record that another table's row names.</summary>
    public ProjectileData Require(string uniqueId) =>
        Find(uniqueId) ?? throw new KeyNotFoundException($"uniqueId: {uniqueId}과 일치하는 Projectile 테이블 레코드가 없습니다.");

    protected override ProjectileData Read(string uniqueId, RecordEnumerator row)
    {
        // Looked at before the root is put in front: otherwise an empty cell would give the bare
        // root, and TemplatePath could no longer show that nothing flies.
        var template = row.ParseString(FieldType.Template);
        return new()
        {
            UniqueId = uniqueId,
            TemplatePath = template == "" ? "" : Constants.ProjectileRoot + template,
            LifeTime = row.ParseAmount(FieldType.LifeTime),
            Penetration = row.ParseBoolean(FieldType.Penetration, false),
            MuzzleSpeed = row.ParseAmount(FieldType.MuzzleSpeed),
            ExplosionRadius = ParseRadius(row),
            ExplosionFalloff = ParseFalloff(row),
            ClusterProjectileId = row.ParseString(FieldType.ClusterProjectile),
            MuzzleFxId = row.ParseString(FieldType.MuzzleFX),
            HitFxId = row.ParseString(FieldType.HitFX),
            TrailFxId = row.ParseString(FieldType.TrailFX),
            ExplosionFxId = row.ParseString(FieldType.ExplosionFX),
            DestructionFxId = row.ParseString(FieldType.DestructionFX),
            LevelDurabilityRate = row.ParseAmount(FieldType.Level_Durability_Rate),
            Attributes = row.ParseStats(Stats),
        };
    }

    private static Range ParseRadius(RecordEnumerator row)
    {
        // The result is dropped on purpose. The call is there for the error it raises on an inner
        // radius that isn't a valid amount; the next line reads the same cell again as the start
        // of the range.
        row.ParseAmount(FieldType.ExplosionInnerRadius);
        return row.ParseRange(FieldType.ExplosionInnerRadius, FieldType.ExplosionOuterRadius);
    }

    private static float ParseFalloff(RecordEnumerator row)
    {
        var falloff = row.ParseAmount(FieldType.ExplosionFalloff);
        // 0.25 and 1 pass, 1.5 throws. NaN throws as well, since it fails any comparison with <=.
        return falloff <= 1 ? falloff : throw new InvalidFieldException(FieldType.ExplosionFalloff, falloff, "1보다 클 수 없습니다.");
    }
}
