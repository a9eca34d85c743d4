/*
 * Turns the data of two levels into the rows and sentences of the panel. Two tables of columns
 * pair a text id with a getter and a number format, and Rows walks through them for skills and
 * enhancements alike. Damage stands apart, because a skill may hold it in one of several fields:
 * DamageOf picks the field, and DamageType, Damage and DamageRows build on its choice. Effects
 * that are not plain values come from AdditionalAttribute as sentences.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using static StringTable;

// What the panel says of skills and enhancements. A value that the present level lacks has no row.
public sealed partial class SkillUpgradeMenuHandler
{
    private const string SkillPrefix = "SkillAttribute_";
    private const string Whole = "0";
    /// <summary>
    /// A percent sign in a .NET format multiplies by 100, so 0.125 reads "12.5%". The data must
    /// therefore hold fractions.
    /// </summary>
    private const string Rate = "0.0%";
    /// <summary>
    /// Drops a decimal that is zero: 0.1 reads "10 %" and 0.125 reads "12.5 %".
    /// </summary>
    private const string FineRate = "0.# %";
    private const string Seconds = "0.0s";

    /// <summary>
    /// Rows appear in the order of this table. A new value needs an entry here and a text whose id
    /// is SkillPrefix plus the suffix.
    /// </summary>
    private static readonly Column<ActiveSkillData>[] SkillColumns =
    [
        new("AttackSpeed", skill => skill.AttackSpeed, Whole),
        new("SightRange", skill => skill.SightRange, Whole),
        new("Durability", skill => skill.Durability, Whole),
        new("MaxInstallCount", skill => skill.MaxInstallCount, Whole),
        new("ShieldDurability", skill => skill.ShieldDurability, Whole),
        new("MovementAcceleration", skill => skill.AdditionalMovementAccelerationRate, Rate),
        new("PhysicalDefRate", skill => skill.PhysicalDefRate, Rate),
        new("OpticalDefRate", skill => skill.OpticalDefRate, Rate),
        new("ShieldRegen", skill => skill.ShieldRegen, Whole),
        new("ShieldRegenTic", skill => skill.ShieldRegenTic, Rate),
        new("RepairDurability", skill => skill.RepairDurability, Rate),
        new("DurationTime", skill => skill.DurationTime, Seconds),
        new("AMTDuration", skill => skill.AMTDuration, Seconds),
        new("DamageInterval", skill => skill.ToggleTic, "0.00s"),
    ];

    /// <summary>
    /// Works as the skill table does, with its own prefix given in RowsOf.
    /// </summary>
    private static readonly Column<BattleshipEnhanceData>[] EnhanceColumns =
    [
        new("PhysicalDamage", enhance => enhance.PhysicalDamage, FineRate),
        new("PhysicalAttackSpeed", enhance => enhance.PhysicalAttackSpeed, FineRate),
        new("OpticalDamage", enhance => enhance.OpticalDamage, FineRate),
        new("OpticalAttackSpeed", enhance => enhance.OpticalAttackSpeed, FineRate),
        new("PowerStoneSensorRange", enhance => enhance.PowerStoneSensorRange, Whole),
        new("PowerStoneMultiple", enhance => enhance.PowerStoneMultiple, FineRate),
        new("MaxCoreEnergy", enhance => enhance.MaxCoreEnergy, FineRate),
        new("GenerateCoreValue", enhance => enhance.GenerateCoreValue, NumberTexts.Fine),
    ];

    /// <summary>What a skill does beside its values, a sentence for each.</summary>
    public static List<string> AdditionalAttribute(SkillInfo skillInfo)
    {
        var data = skillInfo.Data!;
        List<string> lines = [];
        if (data.IsToggle)
            lines.Add(GetText("SkillAdditionalAttribute_Toggle"));
        // Rows leaves out a negative rate, so a slowdown is told here instead: -0.2 goes into the
        // text as -20. A positive rate has its row and gets no sentence.
        if (data.AdditionalMovementAccelerationRate < 0)
            lines.Add(GetText("SkillAdditionalAttribute_SpeedReduction", data.AdditionalMovementAccelerationRate * 100));
        return lines;
    }

    /// <summary>Empty for a skill that does no harm.</summary>
    public static string DamageType(ActiveSkillData data) => DamageOf(data) is (var kind, > 0) ? GetText("DamagePropertyType_" + kind) : "";

    /// <summary>
    /// Gives the amount from the same field that names the kind, and 0 or less where DamageType is
    /// empty.
    /// </summary>
    public static float Damage(ActiveSkillData data) => DamageOf(data).Value;

    /// <summary>
    /// The first match wins, so a skill shows one kind of damage: FixedDamage 50 beside
    /// PhysicalDamage 100 counts as 50 fixed. Physical is the fallback and may be zero, which
    /// callers read as no damage.
    /// </summary>
    private static (string Kind, float Value) DamageOf(ActiveSkillData data) => data switch
    {
        { FixedDamage: > 0 } => ("FixedDamage", data.FixedDamage),
        { PerDamage: > 0 } => ("PerDamage", data.PerDamage),
        { OpticalDamage: > 0 } => ("Optical", data.OpticalDamage),
        _ => ("Physical", data.PhysicalDamage),
    };

    /// <summary>
    /// The cooldown bypasses Rows, so it keeps its row even at zero.
    /// </summary>
    internal static List<UpgradeRow> RowsOf(ActiveSkillData data, ActiveSkillData next) =>
    [
        .. DamageRows(data, next),
        .. Rows(SkillPrefix, SkillColumns, data, next),
        UpgradeRow.Of(SkillPrefix + "CooldownTime", data.CooldownTime, next.CooldownTime, Seconds),
    ];

    internal static List<UpgradeRow> RowsOf(BattleshipEnhanceData data, BattleshipEnhanceData next) =>
        [.. Rows("BattleshipEnhanceAttribute_", EnhanceColumns, data, next)];

    /// <summary>
    /// The kind here is the translated text, not the key. PerDamage gets a single row in percent,
    /// while other damage gets one row for its type and one for its amount.
    /// </summary>
    private static UpgradeRow[] DamageRows(ActiveSkillData data, ActiveSkillData next) => DamageType(data) switch
    {
        "" => [],
        _ when data.PerDamage > 0 => [UpgradeRow.Of(SkillPrefix + "PercentDamageRate", Damage(data), Damage(next), Rate)],
        var kind => [new(GetText(SkillPrefix + "DamageType"), kind), UpgradeRow.Of(SkillPrefix + "Damage", Damage(data), Damage(next), NumberTexts.Fine)],
    };

    /// <summary>
    /// The test is for above zero, so negative values drop out as well. Only the present level is
    /// tested; a value that falls to 0 at the next level still has its row.
    /// </summary>
    private static IEnumerable<UpgradeRow> Rows<T>(string prefix, Column<T>[] columns, T data, T next) =>
        from column in columns
        where column.Value(data) > 0
        select UpgradeRow.Of(prefix + column.Suffix, column.Value(data), column.Value(next), column.Format);

    /// <summary>
    /// One getter serves both levels, so the two numbers in a row come from the same field.
    /// </summary>
    private sealed record Column<T>(string Suffix, Func<T, float> Value, string Format);
}
