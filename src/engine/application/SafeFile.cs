using System;
using System.IO;

namespace Engine;

/// <summary>Writes files beside the old ones and renames them, so that a crash or a power cut leaves one or the other whole.</summary>
public static class SafeFile
{
    /// <summary>Makes the folder too; when this returns, the bytes are on the disk.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = new FileStream(path + ".new", ForTheUserAlone()))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>The player's files hold ids that open the profile.</summary>
    private static FileStreamOptions ForTheUserAlone()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
