namespace Halvern;

/// <summary>One line of a dialogue. Its texts are kept as ids and read in the language of the moment.</summary>
public sealed class DialogueRecord(
    string rank,
    string name,
    string portraitPath,
    string text,
    string soundUniqueId,
    DialogueRecord.SoundPlayPosition soundPlayPosition,
    DialogueRecord.PortraitEffect portraitEffect)
{
    internal readonly SoundPlayPosition _soundPlayPosition = soundPlayPosition;
    internal readonly PortraitEffect _portraitEffect = portraitEffect;

    private readonly string _rank = rank;
    private readonly string _name = name;
    private readonly string _text = text;

    public DialogueRecord()
        : this("", "", "", "", "", SoundPlayPosition.NoSound, PortraitEffect.None)
    {
    }

    public enum SoundPlayPosition
    {
        NoSound,

        /// <summary>The voice comes with the typing.</summary>
        Front,

        /// <summary>The voice comes after the typing.</summary>
        Rear,
    }

    public enum PortraitEffect
    {
        None,
        Noise,
        Gray,
    }

    public string Rank => _rank == "" ? "" : StringTable.GetText(_rank);

    public string Name => _name == "" ? "" : StringTable.GetText(_name);

    public string Text => StringTable.GetText(_text);

    /// <summary>Empty for no portrait.</summary>
    public string PortraitPath { get; } = portraitPath;

    public string SoundUniqueId { get; } = soundUniqueId;
}
