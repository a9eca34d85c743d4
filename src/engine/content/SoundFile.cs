using System.IO;

namespace Engine;

/// <summary>Sound as 16-bit samples; those of several channels take turns.</summary>
public sealed record SoundFile(int Rate, int Channels, short[] Samples)
{
    public const string Ending = ".sound";
    private const string Mark = "SND1";

    public static SoundFile Read(string path) => ContentFile.Read(path, Mark, reader =>
        new SoundFile(reader.ReadInt32(), reader.ReadInt32(), reader.ReadArray<short>()));

    /// <summary>How long a file plays, without reading its samples.</summary>
    public static float ReadSeconds(string path) => ContentFile.Read(path, Mark, static reader =>
    {
        var (rate, channels, samples) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        return (float)samples / channels / rate;
    });

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.Write(Rate);
        writer.Write(Channels);
        writer.WriteArray(Samples);
    });
}
