using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Halvern;

/// <summary>Pictures and sounds that the game can't do without.</summary>
internal static class GameResources
{
    public static T Require<T>(string path) where T : class => Resources.Load<T>(path) ?? throw Missing(path);

    /// <summary>A frame task that loads beside the game.</summary>
    public static IEnumerator RequireLater<T>(string path, Action<T> loaded) where T : class
    {
        var request = Resources.LoadLater<T>(path);
        yield return request;
        loaded(request.Asset ?? throw Missing(path));
    }

    /// <summary>Puts pictures on one texture and lets go of their own. The caller disposes of the new one.</summary>
    public static Atlas Pack(IEnumerable<string> paths)
    {
        var pictures = paths.Select(Require<Texture>).ToList();
        var atlas = Atlas.Pack(pictures);
        pictures.ForEach(Resources.Release);
        return atlas;
    }

    public static FileNotFoundException Missing(string path) => new($"{path} 파일을 찾을 수 없습니다.");
}
