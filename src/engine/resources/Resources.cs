using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>Loads what the content build made, by path below one root: "/" between names, no extension.</summary>
public static class Resources
{
    private static readonly Dictionary<Type, Kind> Kinds = [];
    private static readonly Dictionary<(Type, string), object> Loaded = [];
    private static string _root = "";

    static Resources() => AddKind(".bytes", static (_, file) => File.ReadAllBytes(file), keep: false);

    /// <summary>Names the file ending of a kind of resource and how one is made of its file.</summary>
    /// <param name="extension">The ending of its files.</param>
    /// <param name="read">Makes the resource of its path and its file.</param>
    /// <param name="keep">Whether it is loaded once and shared until it is released.</param>
    public static void AddKind<T>(string extension, Func<string, string, T> read, bool keep = true) where T : class =>
        Kinds.Add(typeof(T), new(extension, read, keep));

    /// <summary>The resource at a path; none when there is none, so that the caller can say what it misses.</summary>
    public static T? Load<T>(string path) where T : class
    {
        CheckPath(path);
        if (typeof(T) == typeof(Template))
            return (T?)(object?)Template.At(path);

        lock (Loaded)
        {
            if (Loaded.TryGetValue((typeof(T), path), out var known))
                return (T)known;

            var kind = KindOf<T>();
            var file = Path.Combine(_root, path + kind.Extension);
            if (!File.Exists(file))
                return null;
            var resource = ((Func<string, string, T>)kind.Read)(path, file);
            if (kind.Keep)
                Loaded.Add((typeof(T), path), resource);
            return resource;
        }
    }

    /// <summary>All resources of a kind that lie in a folder.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string folder) where T : class
    {
        CheckPath(folder);
        var kind = KindOf<T>();
        var directory = new DirectoryInfo(Path.Combine(_root, folder));
        if (!directory.Exists)
            return [];
        return [.. directory.GetFiles("*" + kind.Extension)
            .Select(file => file.Name[..^kind.Extension.Length])
            .Order(StringComparer.Ordinal)
            .Select(name => Load<T>($"{folder.TrimEnd('/')}/{name}")!)];
    }

    /// <summary>Loads beside the game; the request can be waited on.</summary>
    public static ResourceRequest<T> LoadLater<T>(string path) where T : class => new(Workers.Run(() => Load<T>(path)));

    /// <summary>Forgets a resource; it loads again when it is asked for.</summary>
    public static void Release(object resource)
    {
        lock (Loaded)
        {
            foreach (var key in Loaded.Where(pair => pair.Value == resource).Select(pair => pair.Key).ToArray())
                Loaded.Remove(key);
        }
        (resource as IDisposable)?.Dispose();
    }

    /// <summary>Forgets everything that was loaded from a folder.</summary>
    public static void ReleaseAll(string folder) => ReleaseAll((_, path) => path.StartsWith(folder + "/", StringComparison.Ordinal));

    /// <summary>Forgets all pictures. One that is still shown somewhere is read again when it is drawn.</summary>
    public static void ReleasePictures() => ReleaseAll(static (kind, _) => kind == typeof(Sprite) || kind == typeof(Texture));

    /// <summary>All of a kind that are loaded and shared at present.</summary>
    internal static T[] Kept<T>()
    {
        lock (Loaded)
            return [.. Loaded.Values.OfType<T>()];
    }

    internal static void Reset(string root)
    {
        _root = root;
        lock (Loaded)
            Loaded.Clear();
    }

    private static void ReleaseAll(Func<Type, string, bool> isMeant)
    {
        KeyValuePair<(Type, string), object>[] meant;
        lock (Loaded)
        {
            meant = [.. Loaded.Where(pair => isMeant(pair.Key.Item1, pair.Key.Item2))];
            foreach (var (key, _) in meant)
                Loaded.Remove(key);
        }
        foreach (var (_, resource) in meant)
            (resource as IDisposable)?.Dispose();
    }

    private static Kind KindOf<T>() => Kinds.TryGetValue(typeof(T), out var kind)
        ? kind
        : throw new ArgumentException($"{typeof(T).Name} is no kind of resource.");

    private static void CheckPath(string path)
    {
        if (path.Contains('\0') || path.Contains('\\') || path.StartsWith('/') || Path.IsPathRooted(path) || GoesUp(path))
            throw new ArgumentException($"'{path}' leads out of the resources; write the names below their root with '/' between them.", nameof(path));
    }

    private static bool GoesUp(ReadOnlySpan<char> path)
    {
        foreach (var name in path.Split('/'))
        {
            if (path[name] is "..")
                return true;
        }
        return false;
    }

    private sealed record Kind(string Extension, Delegate Read, bool Keep);
}

/// <summary>A load that is under way.</summary>
public sealed class ResourceRequest<T>(Work<T?> work) : WaitObject where T : class
{
    public bool IsDone => work.IsDone;

    /// <summary>What was loaded; none while it is under way, and when nothing lies at the path. Raises what is wrong with a damaged file.</summary>
    public T? Asset => work.IsDone ? work.Result : null;

    public override bool KeepWaiting => work.KeepWaiting;
}
