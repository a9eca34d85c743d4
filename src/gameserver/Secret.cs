using System;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace GameServer;

/// <summary>What may not leak: by a file's access rights, or by the time that a comparison takes.</summary>
internal static class Secret
{
    /// <summary>Makes a file that only the user who runs the server can open.</summary>
    public static FileStream CreateFile(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    /// <summary>Takes as long for a near miss as for a wild guess.</summary>
    public static bool Matches(string received, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(received), Encoding.UTF8.GetBytes(expected));
}
