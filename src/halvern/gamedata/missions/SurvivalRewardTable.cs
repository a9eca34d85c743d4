using System.Collections.Generic;

namespace Halvern;

/// <param name="Level">The row, from 1.</param>
/// <param name="Time">Seconds to survive.</param>
/// <param name="PowerStone">What it pays.</param>
/// <param name="Repeatable">Paid in every run, not only in the first.</param>
public sealed record SurvivalRewardData(int Level, float Time, int PowerStone, bool Repeatable);

public sealed class SurvivalRewardTable : Table<SurvivalRewardTable, SurvivalRewardTable.FieldType>
{
    public enum FieldType
    {
        Time,
        PowerStone,
        Repeatable,
    }

    /// <summary>Don't write to it.</summary>
    public List<SurvivalRewardData> SurvivalRewardList { get; private set; } = [];

    public int MaxLevel => SurvivalRewardList.Count;

    /// <summary>The reward of a level from 1; none outside.</summary>
    public SurvivalRewardData? GetSurvivalRewardData(int level) =>
        level >= 1 && level <= MaxLevel ? SurvivalRewardList[level - 1] : null;

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var list = new List<SurvivalRewardData>();
        while (enumerator.MoveNext())
            list.Add(new(
                list.Count + 1,
                enumerator.ParseAmount(FieldType.Time),
                enumerator.ParseCount(FieldType.PowerStone),
                enumerator.ParseBoolean(FieldType.Repeatable, false)));

        SurvivalRewardList = list;
    }

    protected override void OnUnload() => SurvivalRewardList = [];
}
