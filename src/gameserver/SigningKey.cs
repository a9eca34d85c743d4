using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;

namespace GameServer;

/// <summary>The secret that client and server share. It is made on the first start and kept beside the data.</summary>
internal static class SigningKey
{
    private const int Length = 13;
    private const string Characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    public static string FileIn(string dataFolder) => Path.Combine(dataFolder, "signing.key");

    public static string ReadOrMake(string dataFolder)
    {
        var path = FileIn(dataFolder);
        if (File.Exists(path) && File.ReadAllText(path).Trim() is { Length: Length } kept && kept.All(char.IsAscii))
            return kept;

        var key = RandomNumberGenerator.GetString(Characters, Length);
        var unfinished = path + ".new";
        File.Delete(unfinished);
        using (var file = PrivateFile.Create(unfinished))
            file.Write(Encoding.ASCII.GetBytes(key));
        File.Move(unfinished, path, overwrite: true);
        return key;
    }

    /// <summary>Signs a request. Characters beyond ASCII count as "?" on both sides.</summary>
    public static string Sign(string key, string body, string? timestamp) => Convert.ToBase64String(HMACSHA256.HashData(
        Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(timestamp is null ? body : $"{body}+{timestamp}")));
}

/// <summary>Files with secrets: only the user who runs the server reads them.</summary>
internal static class PrivateFile
{
    public static FileStream Create(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }
}
