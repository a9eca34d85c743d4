using System.Collections.Generic;

namespace Halvern;

/// <param name="LevelIndex">As written in the file; levels are found by their position.</param>
/// <param name="EnemyLevel">Of everything but the boss.</param>
/// <param name="BossLevel">Of the boss.</param>
/// <param name="GroupStartDelay">Seconds until the next group comes.</param>
/// <param name="BonusPowerstone">Power stones for reaching the level.</param>
public sealed record SurvivalLevelData(int LevelIndex, float EnemyLevel, float BossLevel, float GroupStartDelay, int BonusPowerstone);

public sealed class SurvivalLevelTable : Table<SurvivalLevelTable, SurvivalLevelTable.FieldType>
{
    private List<SurvivalLevelData> _list = [];

    public enum FieldType
    {
        LevelIndex,
        EnemyLevel,
        BossLevel,
        GroupStartDelay,
        BonusPowerstone,
    }

    public int MaxLevel => _list.Count;

    /// <summary>The level at a position from 0; none beyond the last.</summary>
    public SurvivalLevelData? GetSurvivalLevelData(int index) => index >= 0 && index < _list.Count ? _list[index] : null;

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var list = new List<SurvivalLevelData>();
        while (enumerator.MoveNext())
            list.Add(Read(enumerator));

        _list = list;
    }

    protected override void OnUnload() => _list = [];

    private static SurvivalLevelData Read(RecordEnumerator row)
    {
        const string BelowZero = "0미만이면 안됩니다.";
        return new(
            row.ParseCount(FieldType.LevelIndex, BelowZero, namesValue: false),
            row.ParseAmount(FieldType.EnemyLevel, BelowZero, namesValue: false),
            row.ParseAmount(FieldType.BossLevel, BelowZero, namesValue: false),
            row.ParseAmount(FieldType.GroupStartDelay, BelowZero, namesValue: false),
            row.ParseCount(FieldType.BonusPowerstone, BelowZero, namesValue: false));
    }
}
