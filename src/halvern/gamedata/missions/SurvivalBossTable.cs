/*
 * Keeps one boss for each survival group and finds it by position alone. OnLoad reads the rows in
 * file order, so they must follow the order of the groups; GroupID is stored but not compared. An
 * index outside the list throws instead of giving null.
 */
using System;
using System.Collections.Generic;

namespace Halvern;

public sealed record SurvivalBossData(string GroupID, BossData BossData);

/// <summary>The boss of each survival group, by the group's position.</summary>
public sealed class SurvivalBossTable : Table<SurvivalBossTable, SurvivalBossTable.FieldType>
{
    private List<SurvivalBossData> _list = [];

    public enum FieldType
    {
        GroupID,
        BossWaveNumber,
        BossStartTime,
        BossTimeLimit,
        ShowBossWarning,
        BossMusic,
        BossMinAngle,
        BossMaxAngle,
        BossMinDistance,
        BossMaxDistance,
        BossEnemy,
        BossName,
        BossThumbnail,
    }

    public SurvivalBossData GetSuvivalBossData(int groupIndex) =>
        groupIndex >= 0 && groupIndex < _list.Count
            ? _list[groupIndex]
            : throw new Exception("서바이벌 그룹에 맞는 보스가 없습니다.");

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var list = new List<SurvivalBossData>();
        while (enumerator.MoveNext())
            list.Add(Read(enumerator));

        // Set only after the last row, so a row that throws leaves the former list in place.
        _list = list;
    }

    /// <summary>
    /// With an empty list, the lookup throws for any index.
    /// </summary>
    protected override void OnUnload() => _list = [];

    /// <summary>
    /// Every row yields a boss; unlike in MissionTable, a wave number of 0 doesn't mean that there
    /// is none.
    /// </summary>
    private static SurvivalBossData Read(RecordEnumerator row)
    {
        // The results of these two calls are dropped, so they matter only for a cell they reject.
        // ParseRange reads both columns again below.
        row.ParseAmount(FieldType.BossMinDistance, namesValue: false);
        row.ParseAmount(FieldType.BossMaxDistance, namesValue: false);
        return new(row.ParseFilled(FieldType.GroupID), new(
            row.ParseCount(FieldType.BossWaveNumber, "0보다 작을 수 없습니다.", namesValue: false),
            row.ParseAmount(FieldType.BossStartTime, namesValue: false),
            row.ParseAmount(FieldType.BossTimeLimit, namesValue: false),
            row.ParseBoolean(FieldType.ShowBossWarning, false),
            Constants.MusicRoot + row.ParseFilled(FieldType.BossMusic),
            row.ParseAngles(FieldType.BossMinAngle, FieldType.BossMaxAngle, defaultMax: 0),
            row.ParseRange(FieldType.BossMinDistance, FieldType.BossMaxDistance),
            row.ParseFilled(FieldType.BossEnemy)));
    }
}
