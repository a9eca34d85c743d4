namespace Halvern;

/// <param name="UniqueId">Its id.</param>
/// <param name="ResourcePath">Its clip.</param>
/// <param name="PreemptiveTime">Seconds in which the same sound nearby is left out.</param>
public sealed record SoundData(string UniqueId, string ResourcePath, float PreemptiveTime);

public sealed class SoundTable : RecordTable<SoundTable, SoundTable.FieldType, SoundData>
{
    public enum FieldType
    {
        UniqueID,
        Resource,
        PreemptiveTime,
    }

    public SoundData? GetSoundData(string uniqueId) => Find(uniqueId);

    protected override SoundData Read(string uniqueId, RecordEnumerator row) => new(
        uniqueId,
        Constants.SoundRoot + row.ParseFilledPath(FieldType.Resource),
        row.ParseAmount(FieldType.PreemptiveTime));
}
