using System.Collections.Generic;

namespace Halvern;

/// <summary>A size of power stones that lie about in battle.</summary>
public sealed record PowerStoneData(string UniqueId, int Value);

public sealed class PowerStoneTable : Table<PowerStoneTable, PowerStoneTable.FieldType>
{
    private const int SizeCount = 6;

    private Dictionary<string, PowerStoneData> _dict = [];
    private int[] _valueArry = new int[SizeCount];

    public enum FieldType
    {
        UniqueID,
        Value,
    }

    public PowerStoneData? GetPowerStoneData(string uniqueId) => _dict.GetValueOrDefault(uniqueId);

    /// <summary>The value of each size, in the order of the file. Don't write to it.</summary>
    public int[] GetValueArry() => _valueArry;

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dict = new Dictionary<string, PowerStoneData>();
        _valueArry = new int[SizeCount];
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(FieldType.UniqueID, "빈 필드 일 수 없습니다.");
            if (dict.ContainsKey(id))
                throw new InvalidFieldException(FieldType.UniqueID, "키 값은 중복될 수 없습니다.");

            // A drop is divided by every value in turn.
            var value = enumerator.ParseCount(FieldType.Value, "0이상으로 해주세요.");
            if (value == 0)
                throw new InvalidFieldException(FieldType.Value, value, "0보다 작거나 같을 수 없습니다.");

            _valueArry[dict.Count] = value;
            dict.Add(id, new(id, value));
        }

        if (dict.Count < SizeCount)
            throw new InvalidRecordException($"파워스톤은 {SizeCount}개여야 합니다. 지금은 {dict.Count}개입니다.");

        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];
}
