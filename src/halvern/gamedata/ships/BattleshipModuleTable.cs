using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.ExtensionMethods;

/// <summary>One level of a battleship's module. A ship's level is the level of its first module.</summary>
public sealed class BattleshipModuleData : UpgradeData
{
    /// <summary>The flag that reaching this level hands out; empty for none.</summary>
    public string ReleaseUnlockFlag { get; init; } = "";
}

public sealed class BattleshipModuleTable : Table<BattleshipModuleTable, BattleshipModuleTable.FieldType>
{
    private List<Dictionary<string, List<BattleshipModuleData>>> _list = [];
    private Dictionary<int, List<UnlockFlagInfo>> _unlockFlagDict = [];

    public enum FieldType
    {
        UniqueID,
        BattleshipIndex,
        Level,
        UpgradeCost,
        ReleaseUnlockFlag,
    }

    /// <summary>A level above the highest gives the highest; one below 1 gives none.</summary>
    public BattleshipModuleData? GetBattleshipModuleData(int battleshipIndex, string uniqueId, int level) =>
        _list[battleshipIndex].GetValueOrDefault(uniqueId) is { } levels && level >= 1
            ? levels[Math.Min(level, levels.Count) - 1]
            : null;

    public int GetMaxLevel(int battleshipIndex, string uniqueId) =>
        _list[battleshipIndex].GetValueOrDefault(uniqueId)?.Count ?? 0;

    public bool Contains(int battleshipIndex, string? uniqueId) =>
        _list[battleshipIndex] is var modules && !string.IsNullOrEmpty(uniqueId) && modules.ContainsKey(uniqueId);

    /// <summary>The flags that a ship's modules hand out at a level, those of lower levels included.</summary>
    public List<string> GetUnlockFlags(int index, int level)
    {
        if (!_unlockFlagDict.TryGetValue(index, out var flags))
            throw new Exception("잘못된 베틀쉽 모듈 유니크 아이디 입니다.");

        return [.. flags.Where(flag => flag.Level <= level).Select(flag => flag.UnlockFlag)];
    }

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var list = new List<Dictionary<string, List<BattleshipModuleData>>>();
        _unlockFlagDict = [];
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(FieldType.UniqueID);
            var index = enumerator.ParseCount(FieldType.BattleshipIndex);
            var data = new BattleshipModuleData
            {
                UniqueId = id,
                UpgradeCost = enumerator.ParseCount(FieldType.UpgradeCost),
                UpgradeValue = enumerator.ParseCount(FieldType.Level),
                ReleaseUnlockFlag = enumerator.ParseString(FieldType.ReleaseUnlockFlag),
            };

            // Ships first appear in the order of their index.
            if (index > list.Count)
                throw new InvalidFieldException(FieldType.BattleshipIndex, index, $"{list.Count}보다 클 수 없습니다.");
            if (index == list.Count)
                list.Add([]);
            list[index].GetOrAdd(id, () => []).Add(data);

            var flags = _unlockFlagDict.GetOrAdd(index, () => []);
            if (data.ReleaseUnlockFlag != "")
                flags.Add(new(data.UpgradeValue, data.ReleaseUnlockFlag));
        }

        _list = list;
    }

    protected override void OnUnload() => _list = [];

    public readonly record struct UnlockFlagInfo(int Level, string UnlockFlag);
}
