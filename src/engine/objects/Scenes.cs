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

    /// <summary>The scene last loaded singly; new objects belong to it.</summary>
    public static Scene Current { get; private set; } = new("");

    /// <summary>Those that were added to the current one.</summary>
    internal static List<Scene> Additive { get; } = [];

    /// <summary>Holds what outlives scene loads.</summary>
    internal static Scene Kept { get; private set; } = new("Kept");

    /// <summary>All scenes alive, those of additive loads last.</summary>
    public static IEnumerable<Scene> All => Additive.Prepend(Current).Prepend(Kept);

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
    public static SceneObject? FindTagged(string tag) => FindActive(node => node.Tag == tag);

    /// <summary>The first active object with a name, or with "parent/name" at any depth.</summary>
    public static SceneObject? FindNamed(string name)
    {
        var cut = name.LastIndexOf('/');
        var (parent, own) = cut < 0 ? (null, name) : (name[..cut], name[(cut + 1)..]);
        return FindActive(node => node.Name == own && (parent is null || node.Parent?.Name == parent));
    }

    /// <summary>The first active component of a type in any scene.</summary>
    public static T? Find<T>() where T : class
    {
        foreach (var scene in All)
        {
            foreach (var root in scene.Roots)
            {
                if (root.FindBelow<T>(onlyActive: true) is { } found)
                    return found;
            }
        }
        return null;
    }

    internal static void Reset()
    {
        Current = new("");
        Kept = new("Kept");
        Additive.Clear();
        AdditiveLoads.Clear();
        DueDestroys.Clear();
        _next = null;
    }

    internal static void Close()
    {
        foreach (var scene in All.Reverse().ToArray())
            scene.Clear();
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
            Additive.Add(scene);
            Guard.Run(scene, Build);
            load.IsDone = true;
        }
    }

    private static void Replace(string name)
    {
        foreach (var scene in Additive.Append(Current).ToArray())
            scene.Clear();
        Additive.Clear();
        Current = new(name);
        Clock.SceneLoaded();
        Guard.Run(Current, Build);
    }

    private static void Build(Scene scene) => scene.Fill(Factories[scene.Name]());

    private static SceneObject? FindActive(Predicate<SceneObject> matches)
    {
        foreach (var scene in All)
        {
            foreach (var root in scene.Roots)
            {
                if (FindActive(root, matches) is { } found)
                    return found;
            }
        }
        return null;
    }

    private static SceneObject? FindActive(SceneObject node, Predicate<SceneObject> matches)
    {
        if (!node.ActiveInScene)
            return null;
        if (matches(node))
            return node;
        foreach (var child in node.Children)
        {
            if (FindActive(child, matches) is { } found)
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
