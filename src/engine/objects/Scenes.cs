using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>Registers a static factory method that gives the root objects of a scene; singletons stand first.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SceneAttribute(string name, int buildIndex = -1) : Attribute
{
    public string Name { get; } = name;

    public int BuildIndex { get; } = buildIndex;
}

/// <summary>The living objects that come and go together.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => _roots;

    internal void Add(SceneObject root)
    {
        _roots.Add(root);
        root.EnterScene(this);
        root.Refresh();
    }

    internal void Fill(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots)
        {
            _roots.Add(root);
            root.EnterScene(this);
        }
        SceneObject.BringUp(roots.Where(root => root.Active).ToArray());
    }

    /// <summary>Destroys everything, the singletons in front last: others may still need them.</summary>
    internal void Clear()
    {
        // Destruction hooks may make new objects; a few rounds clear those too.
        for (var round = 0; round < 8 && _roots.Count > 0; round++)
        {
            foreach (var root in Enumerable.Reverse(_roots).ToArray())
                root.Destroy();
        }
        if (_roots.Count > 0)
            Log.Error($"'{_roots[0].Name}' is made again whenever scene '{Name}' ends.");
        _roots.Clear();
    }
}

/// <summary>Loads scenes by name or build index and finds objects in them.</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Func<IReadOnlyList<SceneObject>>> Factories = new(StringComparer.Ordinal);
    private static readonly Dictionary<int, string> BuildIndices = [];

    private static readonly List<SceneLoad> AdditiveLoads = [];
    private static readonly List<(SceneObject Object, double Due)> DueDestroys = [];
    private static string? _next;

    /// <summary>What outlives scene loads, the scene last loaded singly, then those that were added to it.</summary>
    internal static List<Scene> All { get; } = [new("Kept"), new("")];

    /// <summary>The scene last loaded singly; new objects belong to it.</summary>
    public static Scene Current => All[1];

    /// <summary>Holds what outlives scene loads.</summary>
    internal static Scene Kept => All[0];

    public static IEnumerable<string> Names => Factories.Keys;

    public static void Register(string name, int buildIndex, Func<IReadOnlyList<SceneObject>> factory)
    {
        if (!Factories.TryAdd(name, factory))
            throw new InvalidOperationException($"Two scenes are named '{name}'.");
        if (buildIndex >= 0)
            BuildIndices.Add(buildIndex, name);
    }

    /// <summary>Asks for a scene in place of all others; it is built at the end of this frame.</summary>
    public static void Load(string name)
    {
        if (Factories.ContainsKey(name))
            _next = name;
        else
            Log.Error($"There is no scene '{name}'; known are {string.Join(", ", Factories.Keys)}.");
    }

    /// <inheritdoc cref="Load(string)"/>
    public static void Load(int buildIndex) => Load(BuildIndices.GetValueOrDefault(buildIndex, $"number {buildIndex}"));

    /// <summary>Adds a scene to those that stand; none when there is no such scene.</summary>
    public static SceneLoad? LoadAdditive(string name)
    {
        if (!Factories.ContainsKey(name))
            return null;
        var load = new SceneLoad(name);
        AdditiveLoads.Add(load);
        return load;
    }

    /// <summary>The first active object with a tag; none when there is none.</summary>
    public static SceneObject? FindTagged(string tag) => FindActive(tag, static (node, tag) => node.Tag == tag);

    /// <summary>The first active object with a name, or with "parent/name" at any depth.</summary>
    public static SceneObject? FindNamed(string name)
    {
        var cut = name.LastIndexOf('/');
        return FindActive(
            (Parent: cut < 0 ? null : name[..cut], Own: name[(cut + 1)..]),
            static (node, names) => node.Name == names.Own && (names.Parent is null || node.Parent?.Name == names.Parent));
    }

    /// <summary>The first active component of a type in any scene.</summary>
    public static T? Find<T>() where T : class
    {
        foreach (var scene in All)
        {
            foreach (var root in scene._roots)
            {
                if (root.FindBelow<T>(onlyActive: true) is { } found)
                    return found;
            }
        }
        return null;
    }

    internal static void Reset()
    {
        All.Clear();
        All.AddRange([new("Kept"), new("")]);
        AdditiveLoads.Clear();
        DueDestroys.Clear();
        _next = null;
    }

    internal static void Close()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            All[i].Clear();
    }

    /// <summary>Lets everything that there is so far outlive scene loads.</summary>
    internal static void KeepAll()
    {
        foreach (var root in Current._roots.ToArray())
            root.Keep();
    }

    internal static void DestroyLater(SceneObject sceneObject, float seconds) =>
        DueDestroys.Add((sceneObject, Clock.ExactNow + seconds));

    internal static void RunDelayedDestroys()
    {
        for (var i = 0; i < DueDestroys.Count; i++)
        {
            var (sceneObject, due) = DueDestroys[i];
            if (due > Clock.ExactNow)
                continue;
            DueDestroys.RemoveAt(i--);
            sceneObject.Destroy();
        }
    }

    internal static void RunLoads()
    {
        if (_next is { } name)
        {
            _next = null;
            Replace(name);
        }

        foreach (var load in AdditiveLoads.ToArray())
        {
            AdditiveLoads.Remove(load);
            var scene = new Scene(load.Name);
            All.Add(scene);
            Guard.Run(scene, Build);
            load.IsDone = true;
        }
    }

    private static void Replace(string name)
    {
        for (var i = All.Count - 1; i > 0; i--)
            All[i].Clear();
        All.RemoveRange(1, All.Count - 1);
        All.Add(new(name));
        Clock.SceneLoaded();
        Guard.Run(Current, Build);
    }

    private static void Build(Scene scene) => scene.Fill(Factories[scene.Name]());

    private static SceneObject? FindActive<T>(T sought, Func<SceneObject, T, bool> matches)
    {
        foreach (var scene in All)
        {
            foreach (var root in scene._roots)
            {
                if (FindActive(root, sought, matches) is { } found)
                    return found;
            }
        }
        return null;
    }

    private static SceneObject? FindActive<T>(SceneObject node, T sought, Func<SceneObject, T, bool> matches)
    {
        if (!node.ActiveInScene)
            return null;
        if (matches(node, sought))
            return node;
        foreach (var child in node._children)
        {
            if (FindActive(child, sought, matches) is { } found)
                return found;
        }
        return null;
    }
}

/// <summary>An additive load that is under way.</summary>
public sealed class SceneLoad(string name) : WaitObject
{
    public string Name { get; } = name;

    public bool IsDone { get; internal set; }

    public override bool KeepWaiting => !IsDone;
}
