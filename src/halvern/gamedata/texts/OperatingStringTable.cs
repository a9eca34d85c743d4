using System.Collections.Generic;

namespace Halvern;

using Tarn.ExtensionMethods;

/// <summary>A line of the operator on duty.</summary>
public sealed class OperatingStringData(string operatingString, string voice)
{
    private readonly string _operatingString = operatingString;

    /// <summary>Its clip; empty for none.</summary>
    public string Voice { get; } = voice;

    public string OperatingString => StringTable.GetText(_operatingString);
}

public sealed class OperatingStringTable : Table<OperatingStringTable, OperatingStringTable.FieldType>
{
    private Dictionary<string, Dictionary<string, List<OperatingStringData>>> _dict = [];

    public enum FieldType
    {
        Situation,
        OperatorName,
        OperString,
        Voice,
    }

    /// <summary>An operator's lines by situation; none for an operator without lines.</summary>
    public Dictionary<string, List<OperatingStringData>>? GetOperatingData(string operatorname) =>
        _dict.GetValueOrDefault(operatorname);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dict = new Dictionary<string, Dictionary<string, List<OperatingStringData>>>();
        while (enumerator.MoveNext())
        {
            var situation = enumerator.ParseFilled(FieldType.Situation);
            var name = enumerator.ParseFilledPath(FieldType.OperatorName);
            var line = enumerator.ParseFilled(FieldType.OperString);
            dict.GetOrAdd(name, () => []).GetOrAdd(situation, () => []).Add(new(line, enumerator.ParseString(FieldType.Voice)));
        }

        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];
}
