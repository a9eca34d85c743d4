/*
 * Reads one row for each level of an active skill and finds the record again by skill id and
 * level. Read fills the record in one go, and its local functions Count and Amount pass most
 * numbers on with the same message for values below zero. A record can also come from Shield,
 * which bypasses the table and sets just three properties. Nearly everything is fixed once the
 * record is built; CoolTimeRateModifier is the exception, and a change to it is seen by all who
 * hold the same record.
 */
namespace Halvern;

/// <summary>One level of an active skill. Which numbers matter depends on the skill.</summary>
public sealed class ActiveSkillData : UpgradeData
{
    public string ModelPath { get; init; } = "";

    /// <summary>Power stones for one use, or for one <see cref="ConsumeTic"/> of a toggle.</summary>
    public int Cost { get; init; }

    /// <summary>
    /// The time from the table. CoolTimeRateModifier is not worked into it, so whoever needs the
    /// shortened time must apply the share.
    /// </summary>
    public float CooldownTime { get; init; }

    public float SightRange { get; init; }

    public float FixedDamage { get; init; }

    /// <summary>A share of the target's hit points.</summary>
    public float PerDamage { get; init; }

    public float OpticalDamage { get; init; }

    public float PhysicalDamage { get; init; }

    /// <summary>
    /// Shield sets this, the id and EffectUniqueId. Everything else on such a record keeps its
    /// default, so its Cost is 0 and its paths are empty.
    /// </summary>
    public float ShieldDurability { get; init; }

    /// <summary>
    /// 0 on a record from Shield, which takes no duration; that one has to come from elsewhere.
    /// </summary>
    public float DurationTime { get; init; }

    /// <summary>
    /// This rate and the next are read without the check for values below zero that Amount asks
    /// for.
    /// </summary>
    public float AdditionalMovementAccelerationRate { get; init; }

    public float AdditionalRotationAccelerationRate { get; init; }

    public string EffectUniqueId { get; init; } = "";

    public string SkillEffectUniqueId { get; init; } = "";

    /// <summary>A path to which "Enable", "Disabled" or "Pressed" is added.</summary>
    public string IconPath { get; init; } = "";

    public float ShieldRegen { get; init; }

    public float ShieldRegenTic { get; init; }

    /// <summary>A share of the hull's hit points.</summary>
    public float RepairDurability { get; init; }

    /// <summary>Switched on and off instead of used once.</summary>
    public bool IsToggle { get; init; }

    public float ToggleTic { get; init; }

    public float CastTime { get; init; }

    public float ConsumeTic { get; init; }

    public float OpticalDefRate { get; init; }

    public float PhysicalDefRate { get; init; }

    public float Durability { get; init; }

    public int MaxInstallCount { get; init; }

    /// <summary>Shots a minute; only shown.</summary>
    public float AttackSpeed { get; init; }

    public float AMTDuration { get; init; }

    /// <summary>The share that the battle takes off the cool-down. It stays on this shared record until the next battle.</summary>
    public float CoolTimeRateModifier { get; set; }

    /// <summary>A shield of a strength worked out in battle; it is in no table.</summary>
    public static ActiveSkillData Shield(string uniqueId, float shieldDurability, string effectUniqueId) => new()
    {
        UniqueId = uniqueId,
        ShieldDurability = shieldDurability,
        EffectUniqueId = effectUniqueId,
    };
}

public sealed class ActiveSkillTable : UpgradeTable<ActiveSkillTable, ActiveSkillTable.FieldType, ActiveSkillData>
{
    /// <summary>
    /// The message that Count and Amount hand on: the value must not be below 0. A 0 is within the
    /// rule, which suits a table where a skill uses only some of the columns.
    /// </summary>
    internal const string BelowZero = "0미만일 수 없습니다.";

    /// <summary>
    /// There is no column for the level; it reaches Read as an argument, as the id does. Some
    /// columns feed a property with another name: Resource fills ModelPath, and
    /// MovementAcceleration fills AdditionalMovementAccelerationRate.
    /// </summary>
    public enum FieldType
    {
        UniqueID,
        UnlockFlag,
        UpgradeCost,
        Resource,
        Cost,
        CooldownTime,
        SightRange,
        FixedDamage,
        PerDamage,
        /// <summary>
        /// Physical comes before optical here and after it in the record. Read pairs them by name,
        /// so the order of the two lists needn't agree.
        /// </summary>
        PhysicalDamage,
        OpticalDamage,
        ShieldDurability,
        DurationTime,
        MovementAcceleration,
        RotationAcceleration,
        EffectUniqueId,
        SkillEffectUniqueId,
        IconPath,
        ShieldRegen,
        ShieldRegenTic,
        RepairDurability,
        IsToggle,
        ToggleTic,
        CastTime,
        ConsumeTic,
        PhysicalDefRate,
        OpticalDefRate,
        Durability,
        MaxInstallCount,
        AttackSpeed,
        AMTDuration,
    }

    public ActiveSkillData? GetActiveSkillData(string uniqueId, int level) => Find(uniqueId, level);

    /// <summary>
    /// Builds a new record from the current row. A new column needs an entry in FieldType, a
    /// property and a line here; without that line the property silently keeps its default.
    /// </summary>
    protected override ActiveSkillData Read(string uniqueId, int level, RecordEnumerator row)
    {
        // Read first so that a blank cell stays "". With the root put in front it would look like
        // a real path, and a skill without an icon couldn't be told from one that has it.
        var icon = row.ParseString(FieldType.IconPath);
        return new()
        {
            UniqueId = uniqueId,
            UpgradeValue = level,
            UnlockFlagId = row.ParseString(FieldType.UnlockFlag),
            UpgradeCost = Count(FieldType.UpgradeCost),
            ModelPath = row.ParsePath(FieldType.Resource, Constants.SkillModelRoot),
            Cost = Count(FieldType.Cost),
            CooldownTime = Amount(FieldType.CooldownTime),
            SightRange = Amount(FieldType.SightRange),
            FixedDamage = Amount(FieldType.FixedDamage),
            PerDamage = Amount(FieldType.PerDamage),
            PhysicalDamage = Amount(FieldType.PhysicalDamage),
            OpticalDamage = Amount(FieldType.OpticalDamage),
            ShieldDurability = Amount(FieldType.ShieldDurability),
            DurationTime = Amount(FieldType.DurationTime),
            AdditionalMovementAccelerationRate = row.ParseSingle(FieldType.MovementAcceleration, 0),
            AdditionalRotationAccelerationRate = row.ParseSingle(FieldType.RotationAcceleration, 0),
            EffectUniqueId = row.ParseString(FieldType.EffectUniqueId),
            SkillEffectUniqueId = row.ParseString(FieldType.SkillEffectUniqueId),
            IconPath = icon == "" ? "" : Constants.SkillThumbnailRoot + icon,
            ShieldRegen = Amount(FieldType.ShieldRegen),
            ShieldRegenTic = row.ParseSingle(FieldType.ShieldRegenTic, 0),
            RepairDurability = Amount(FieldType.RepairDurability),
            IsToggle = row.ParseBoolean(FieldType.IsToggle, false),
            ToggleTic = Amount(FieldType.ToggleTic),
            CastTime = Amount(FieldType.CastTime),
            ConsumeTic = Amount(FieldType.ConsumeTic),
            PhysicalDefRate = Amount(FieldType.PhysicalDefRate),
            OpticalDefRate = Amount(FieldType.OpticalDefRate),
            Durability = Amount(FieldType.Durability),
            MaxInstallCount = Count(FieldType.MaxInstallCount),
            AttackSpeed = Amount(FieldType.AttackSpeed),
            AMTDuration = Amount(FieldType.AMTDuration),
        };

        // Works on the row that Read was given. For whole numbers: the two costs and the install
        // count.
        int Count(FieldType field) => row.ParseCount(field, BelowZero);

        // The same for numbers with fractions, such as times, damage and ranges.
        float Amount(FieldType field) => row.ParseAmount(field, BelowZero);
    }
}
