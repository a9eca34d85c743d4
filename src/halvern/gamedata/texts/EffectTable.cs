namespace Halvern;

/// <summary>A visual effect and the sound that goes with it.</summary>
public sealed record EffectData(string UniqueId, string TemplatePath, string SoundId, float SoundDelay);

public sealed class EffectTable : RecordTable<EffectTable, EffectTable.FieldType, EffectData>
{
    public enum FieldType
    {
        UniqueID,
        Template,
        Sound,
        SoundDelay,
    }

    public EffectData? GetEffectData(string uniqueId) => Find(uniqueId);

    protected override EffectData Read(string uniqueId, RecordEnumerator row) => new(
        uniqueId,
        Constants.EffectRoot + row.ParseFilledPath(FieldType.Template),
        row.ParsePath(FieldType.Sound),
        row.ParseAmount(FieldType.SoundDelay));
}
