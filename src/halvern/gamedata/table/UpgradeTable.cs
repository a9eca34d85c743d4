using System.Collections.Generic;

namespace Halvern;

using Tarn.ExtensionMethods;

/// <summary>What the player improves: one record for each level.</summary>
public abstract class UpgradeData
{
    public required string UniqueId { get; init; }

    /// <summary>The level; a battleship's tier.</summary>
    public int UpgradeValue { get; init; }

    /// <summary>The flag that the player must hold to use this level; empty for none.</summary>
    public string UnlockFlagId { get; init; } = "";

    /// <summary>What it costs to reach this level.</summary>
    public int UpgradeCost { get; init; }

    public virtual CashType UpgradeCashType => CashType.OutGamePowerstone;
}

/// <summary>A table of things with levels: the k-th record of an id is its level k, wherever it stands.</summary>
/// <remarks>Its first column is the id.</remarks>
public abstract class UpgradeTable<T, TFieldType, TData> : Table<T, TFieldType>
    where T : UpgradeTable<T, TFieldType, TData>, new()
    where TFieldType : struct, System.Enum
    where TData : class
{
    private Dictionary<string, List<TData>> _dict = [];

    public int Count => _dict.Count;

    public bool Contains(string? uniqueId) => !string.IsNullOrEmpty(uniqueId) && _dict.ContainsKey(uniqueId);

    /// <summary>0 for an unknown id.</summary>
    public int GetMaxLevel(string uniqueId) => GetLevels(uniqueId)?.Count ?? 0;

    protected List<TData>? GetLevels(string uniqueId) => _dict.GetValueOrDefault(uniqueId);

    protected TData? Find(string uniqueId, int level) =>
        GetLevels(uniqueId) is { } levels && level >= 1 && level <= levels.Count ? levels[level - 1] : null;

    protected abstract TData Read(string uniqueId, int level, RecordEnumerator row);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dict = new Dictionary<string, List<TData>>();
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(default);
            var levels = dict.GetOrAdd(id, () => []);
            levels.Add(Read(id, levels.Count + 1, enumerator));
        }

        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];
}
