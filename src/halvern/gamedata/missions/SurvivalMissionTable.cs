using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.ExtensionMethods;

/// <summary>The groups of waves that survival draws from, in the order of the file.</summary>
public sealed class SurvivalMissionTable : Table<SurvivalMissionTable, SurvivalMissionTable.FieldType>
{
    private readonly List<int> _selectIdexList = [];

    public enum FieldType
    {
        GroupID,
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
        Select_Index,
    }

    /// <summary>Group id to wave id to wave. Don't write to it.</summary>
    public Dictionary<string, Dictionary<string, WaveData>> SurvivalData { get; private set; } = [];

    public int GroupCount => SurvivalData.Count;

    /// <summary>The group's position from 0; -1 for an unknown id.</summary>
    public int FindGroupIndexByKey(string groupId)
    {
        var index = 0;
        foreach (var id in SurvivalData.Keys)
        {
            if (id == groupId)
                return index;
            index++;
        }

        return -1;
    }

    /// <summary>Whether a group may be drawn at a survival level, which counts from 1.</summary>
    public bool CompareSelectIndex(int currentIndex, int currentLevel) => currentLevel >= _selectIdexList[currentIndex];

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        _selectIdexList.Clear();
        var groups = new Dictionary<string, Dictionary<string, List<WaveSpawnGroupData>>>();
        var current = "";
        while (enumerator.MoveNext())
        {
            var groupId = enumerator.ParseFilled(FieldType.GroupID);
            var waveId = enumerator.ParseFilled(FieldType.UniqueID);
            var selectIndex = enumerator.ParseCount(FieldType.Select_Index);
            if (groupId != current)
            {
                // Groups are told apart by their position, so one in two pieces would shift the rest.
                if (!groups.TryAdd(groupId, []))
                    throw new InvalidFieldException(FieldType.GroupID, groupId, "같은 그룹의 레코드는 이어져 있어야 합니다.");

                _selectIdexList.Add(selectIndex);
                current = groupId;
            }

            groups[groupId].GetOrAdd(waveId, () => [])
                .Add(SpawnGroupColumns<SurvivalMissionTable, FieldType>.Read(enumerator, needsDelay: true));
        }

        SurvivalData = groups.ToDictionary(
            group => group.Key,
            group => group.Value.ToDictionary(wave => wave.Key, wave => WaveData.Create(wave.Key, wave.Value)));
    }

    protected override void OnUnload() => SurvivalData = [];
}
