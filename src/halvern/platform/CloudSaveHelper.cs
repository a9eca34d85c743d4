using System;
using System.IO;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Keeps saved games by name: as files on this computer, since a desktop has no other place for them.</summary>
public sealed class CloudSaveHelper : ComponentSingleton<CloudSaveHelper>
{
    public override bool IsGlobal => true;

    /// <returns>Fulfilled when the bytes are stored.</returns>
    public Promise<NoValue> Save(string filename, byte[] bytes)
    {
        var path = PathOf(filename);
        ArgumentNullException.ThrowIfNull(bytes);
        return Promise.Create<NoValue>(this, (resolve, _) =>
        {
            SafeFile.Write(path, bytes);
            resolve(default);
        });
    }

    /// <returns>The stored bytes; none when nothing was saved under the name.</returns>
    public Promise<byte[]?> Load(string filename)
    {
        var path = PathOf(filename);
        return Promise.Create<byte[]?>(this, (resolve, _) => resolve(File.Exists(path) ? File.ReadAllBytes(path) : null));
    }

    private static string PathOf(string filename)
    {
        if (string.IsNullOrEmpty(filename))
            throw new ArgumentException("빈 문자열일 수 없습니다.", nameof(filename));
        if (filename is "." or ".." || filename.IndexOfAny(['/', '\\', ':', '\0']) >= 0)
            throw new ArgumentException($"'{filename}' leads out of the folder of saved games.", nameof(filename));
        return Path.Combine(Application.DataFolder, "SavedGames", filename);
    }
}
