using System.Collections;
using System.Collections.Generic;

namespace Halvern;

/// <summary>A table of things with an id of their own, one record each. It lists them in the order of its file.</summary>
/// <remarks>Its first column is the id.</remarks>
public abstract class RecordTable<T, TFieldType, TData> : Table<T, TFieldType>, IEnumerable<TData>
    where T : RecordTable<T, TFieldType, TData>, new()
    where TFieldType : struct, System.Enum
    where TData : class
{
    private static readonly TFieldType Id = default;

    private protected Dictionary<string, TData> _dict = [];

    public IEnumerator<TData> GetEnumerator() => _dict.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected TData? Find(string uniqueId) => _dict.GetValueOrDefault(uniqueId);

    protected abstract TData Read(string uniqueId, RecordEnumerator row);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dict = new Dictionary<string, TData>();
        while (enumerator.MoveNext())
        {
            var id = enumerator.ParseFilled(Id);
            if (dict.ContainsKey(id))
                throw new InvalidFieldException(Id, id, "키 값은 중복될 수 없습니다.");

            dict.Add(id, Read(id, enumerator));
        }

        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];
}
