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
        using (var file = Secret.CreateFile(unfinished))
            file.Write(Encoding.ASCII.GetBytes(key));
        File.Move(unfinished, path, overwrite: true);
        return key;
    }

    /// <summary>Signs a request. Characters beyond ASCII count as "?" on both sides.</summary>
    public static string Sign(string key, string body, string? timestamp) => Convert.ToBase64String(HMACSHA256.HashData(
        Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(timestamp is null ? body : $"{body}+{timestamp}")));
}
