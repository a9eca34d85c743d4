using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.Collections;
using Tarn.ExtensionMethods;

/// <summary>What is said before or after a mission, line by line.</summary>
public sealed record DialogueData(string UniqueId, IReadOnlyList<DialogueRecord> Records);

public sealed class DialogueTable : Table<DialogueTable, DialogueTable.FieldType>
{
    private Dictionary<string, DialogueData> _dict = [];

    public enum FieldType
    {
        UniqueID,
        Rank,
        Name,
        Portrait,
        Text,
        UISoundName,
        SoundPlayPosition,
        PortraitEffect,
    }

    public DialogueData? GetDialogueData(string uniqueId) => _dict.GetValueOrDefault(uniqueId);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dialogues = new Dictionary<string, List<DialogueRecord>>();
        var id = "";
        while (enumerator.MoveNext())
        {
            // A line without an id goes on with the dialogue above it.
            if (enumerator.ParseString(FieldType.UniqueID) is { Length: > 0 } next)
                id = next;
            if (id == "")
                throw new InvalidFieldException(FieldType.UniqueID, "첫 번째 레코드에서는 빈 필드일 수 없습니다.");

            dialogues.GetOrAdd(id, () => []).Add(Read(enumerator));
        }

        _dict = dialogues.ToDictionary(
            dialogue => dialogue.Key,
            dialogue => new DialogueData(dialogue.Key, new ReadOnlyList<DialogueRecord>(dialogue.Value)));
    }

    protected override void OnUnload() => _dict = [];

    private static DialogueRecord Read(RecordEnumerator row) => new(
        row.ParseString(FieldType.Rank),
        row.ParseString(FieldType.Name),
        row.ParsePath(FieldType.Portrait, Constants.DialoguePortraitRoot),
        row.ParseFilled(FieldType.Text),
        row.ParseString(FieldType.UISoundName),
        row.ParseEnum(FieldType.SoundPlayPosition, DialogueRecord.SoundPlayPosition.NoSound),
        row.ParseEnum(FieldType.PortraitEffect, DialogueRecord.PortraitEffect.None));
}
