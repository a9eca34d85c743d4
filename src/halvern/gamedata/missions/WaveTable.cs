/*
 * Gathers rows into waves, where each row is one spawn group and rows with the same id form one
 * wave. OnLoad takes the id and leaves the rest of the row to SpawnGroupColumns, then
 * WaveData.Create sorts the groups by start. SurvivalMissionTable uses the same reader and the
 * same Create, so a change to either affects both tables. The reader finds its columns by name,
 * which both FieldType enums must therefore keep.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn;
using Tarn.Collections;
using Tarn.ExtensionMethods;

/// <summary>So many enemies of a kind, one after the other.</summary>
public sealed record WaveEnemyData(string EnemyId, int Count, float SpawnDelay);

/// <summary>Enemies that come from the same side.</summary>
/// <param name="startTime">Seconds after the start of the wave.</param>
/// <param name="angle">Degrees, counter-clockwise from the right.</param>
/// <param name="distance">From the battleship.</param>
/// <param name="enemies">Copied.</param>
public sealed class WaveSpawnGroupData(float startTime, IRange angle, IRange distance, IEnumerable<WaveEnemyData> enemies)
{
    /// <summary>
    /// The copy also has to happen here: ReadEnemies is lazy and reads its cells only when
    /// enumerated, so it must run before the enumerator moves to the next row.
    /// </summary>
    public IReadOnlyList<WaveEnemyData> Enemies { get; } = new ReadOnlyList<WaveEnemyData>([.. enemies]);

    public float StartTime { get; } = startTime;

    public IRange Angle { get; } = angle;

    public IRange Distance { get; } = distance;
}

/// <summary>A wave; its groups are in the order of their start.</summary>
public sealed record WaveData(string UniqueId, IReadOnlyList<WaveSpawnGroupData> SpawnGroups)
{
    /// <summary>
    /// OrderBy is stable, so groups with the same start keep the order they were given in.
    /// </summary>
    internal static WaveData Create(string uniqueId, IEnumerable<WaveSpawnGroupData> groups) =>
        new(uniqueId, new ReadOnlyList<WaveSpawnGroupData>([.. groups.OrderBy(group => group.StartTime)]));
}

public sealed class WaveTable : Table<WaveTable, WaveTable.FieldType>
{
    private Dictionary<string, WaveData> _dict = [];

    public enum FieldType
    {
        UniqueID,
        StartTime,
        MinAngle,
        MaxAngle,
        MinDistance,
        MaxDistance,
        Enemy1_ID,
        Enemy1_Count,
        Enemy1_SpawnDelay,
        Enemy2_ID,
        Enemy2_Count,
        Enemy2_SpawnDelay,
        Enemy3_ID,
        Enemy3_Count,
        Enemy3_SpawnDelay,
    }

    /// <summary>
    /// Null for an unknown id.
    /// </summary>
    public WaveData? GetWaveData(string uniqueId) => _dict.GetValueOrDefault(uniqueId);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var waves = new Dictionary<string, List<WaveSpawnGroupData>>();
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(FieldType.UniqueID);
            // Rows of a wave needn't be adjacent: ids a, b, a give wave a two groups.
            // SurvivalMissionTable is stricter and rejects a group of waves that is split up.
            waves.GetOrAdd(id, () => []).Add(SpawnGroupColumns<WaveTable, FieldType>.Read(enumerator, needsDelay: false));
        }

        _dict = waves.ToDictionary(wave => wave.Key, wave => WaveData.Create(wave.Key, wave.Value));
    }

    protected override void OnUnload() => _dict = [];
}

/// <summary>The columns that the tables of waves have in common.</summary>
internal static class SpawnGroupColumns<T, TFieldType>
    where T : Table<T, TFieldType>, new()
    where TFieldType : struct, Enum
{
    /// <summary>
    /// Static fields of a generic type exist once per table type, so each table looks up its own
    /// columns once and not for every row.
    /// </summary>
    private static readonly TFieldType StartTime = Table<T, TFieldType>.Column("StartTime");
    private static readonly TFieldType MinAngle = Table<T, TFieldType>.Column("MinAngle");
    private static readonly TFieldType MaxAngle = Table<T, TFieldType>.Column("MaxAngle");
    private static readonly TFieldType MinDistance = Table<T, TFieldType>.Column("MinDistance");
    private static readonly TFieldType MaxDistance = Table<T, TFieldType>.Column("MaxDistance");
    /// <summary>
    /// The three arrays belong together by position: index 0 is Enemy1 in each. A further enemy
    /// therefore needs all three columns.
    /// </summary>
    private static readonly TFieldType[] EnemyIds = Table<T, TFieldType>.NumberedColumns("Enemy", "_ID");
    private static readonly TFieldType[] EnemyCounts = Table<T, TFieldType>.NumberedColumns("Enemy", "_Count");
    private static readonly TFieldType[] EnemySpawnDelays = Table<T, TFieldType>.NumberedColumns("Enemy", "_SpawnDelay");

    public static WaveSpawnGroupData Read(Table<T, TFieldType>.RecordEnumerator row, bool needsDelay) => new(
        row.ParseAmount(StartTime),
        row.ParseAngles(MinAngle, MaxAngle, defaultMax: 360),
        row.ParseRange(MinDistance, MaxDistance),
        ReadEnemies(row, needsDelay));

    /// <summary>
    /// With needsDelay, the delay goes through the stricter ParsePositiveSingle. WaveTable doesn't
    /// ask for that, and a delay of 0 makes WaveEnemyInfo.Build put all enemies of the entry at the
    /// group's start.
    /// </summary>
    private static IEnumerable<WaveEnemyData> ReadEnemies(Table<T, TFieldType>.RecordEnumerator row, bool needsDelay)
    {
        for (var k = 0; k < EnemyIds.Length; k++)
        {
            var id = row.ParseString(EnemyIds[k]);
            // A blank id skips only this slot, and its count and delay are not read. Enemy2 still
            // counts when Enemy1 is blank, unlike the waves of a mission, which end at the first
            // blank.
            if (id != "")
                yield return new(
                    id,
                    row.ParsePositiveInt32(EnemyCounts[k]),
                    needsDelay ? row.ParsePositiveSingle(EnemySpawnDelays[k]) : row.ParseAmount(EnemySpawnDelays[k]));
        }
    }
}
