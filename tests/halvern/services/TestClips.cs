using System.IO;
using Engine;

namespace Tests;

internal static class TestClips
{
    public static void Write(string folder, string name, float seconds)
    {
        var path = Path.Combine(folder, name + SoundFile.Ending);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var stream = File.Create(path);
        new SoundFile(1000, 1, new short[(int)(1000 * seconds)]).Write(stream);
    }
}
