/*
 * Reads one row for each level of an assist bot, which GetAssistBotData then finds by id and
 * level.
 */
using System.Collections.Generic;

namespace Halvern;

/// <summary>One level of an assist bot.</summary>
public sealed class AssistBotData : UpgradeData
{
    /// <summary>
    /// Taken from the cell as it stands; no root is put in front, as ActiveSkillTable does for its
    /// model path. The same goes for IconPath.
    /// </summary>
    public string TemplatePath { get; init; } = "";

    public string IconPath { get; init; } = "";

    /// <summary>Three status effects by position; empty ones stay.</summary>
    public required List<string> SkillIds { get; init; }
}

/// <summary>The game has no assist bots yet, and no file for them.</summary>
public sealed class AssistBotTable : UpgradeTable<AssistBotTable, AssistBotTable.FieldType, AssistBotData>
{
    public enum FieldType
    {
        UniqueID,
        UnlockFlag,
        UpgradeCost,
        TemplatePath,
        IconPath,
        /// <summary>
        /// The three columns fill SkillIds at 0, 1 and 2. A blank second one stays as "", so the
        /// third is still found at index 2.
        /// </summary>
        SkillEffect1_ID,
        SkillEffect2_ID,
        SkillEffect3_ID,
    }

    public AssistBotData? GetAssistBotData(string uniqueId, int level) => Find(uniqueId, level);

    protected override AssistBotData Read(string uniqueId, int level, RecordEnumerator row) => new()
    {
        UniqueId = uniqueId,
        UpgradeValue = level,
        UnlockFlagId = row.ParseString(FieldType.UnlockFlag),
        UpgradeCost = row.ParseInt32(FieldType.UpgradeCost, 0),
        TemplatePath = row.ParseString(FieldType.TemplatePath),
        IconPath = row.ParseString(FieldType.IconPath),
        SkillIds =
        [
            row.ParseString(FieldType.SkillEffect1_ID),
            row.ParseString(FieldType.SkillEffect2_ID),
            row.ParseString(FieldType.SkillEffect3_ID),
        ],
    };
}
