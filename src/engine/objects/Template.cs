using System;
using System.Collections.Generic;
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>Registers a static factory method that makes a scene object under a resource path.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TemplateAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>
/// Marks a static method that gives many templates of one kind, as pairs of path and factory:
/// <c>IEnumerable&lt;(string, Func&lt;SceneObject&gt;)&gt;</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TemplateFamilyAttribute : Attribute;

/// <summary>
/// Makes copies of one object: a factory function with a name. There is one for each factory and each path,
/// so it serves as a key too.
/// </summary>
public sealed class Template
{
    private static readonly Dictionary<MethodInfo, Template> ByMethod = [];
    private static readonly Dictionary<string, Template> ByPath = new(StringComparer.Ordinal);

    private readonly Func<SceneObject> _factory;
    private SceneObject? _sample;

    private Template(Func<SceneObject> factory) => _factory = factory;

    /// <summary>Its resource path; empty when only code knows it.</summary>
    public string Path { get; private set; } = "";

    public string Name => Sample.Name;

    /// <summary>
    /// A copy that never lives: for reading a name, a pose or a component's values without making one.
    /// </summary>
    public SceneObject Sample => _sample ??= New();

    /// <summary>The one template of a factory method.</summary>
    public static Template Of(Func<SceneObject> factory)
    {
        if (factory.Target is not null)
            throw new ArgumentException($"'{factory.Method.Name}' keeps values of its own; a template needs a static method.", nameof(factory));
        if (!ByMethod.TryGetValue(factory.Method, out var template))
            ByMethod.Add(factory.Method, template = new(factory));
        return template;
    }

    /// <summary>A new template with each call, for a factory that keeps values of its own; whoever asks for it keeps it.</summary>
    public static Template Variant(Func<SceneObject> factory) => new(factory);

    /// <summary>The template at a path; none when nothing is registered there.</summary>
    public static Template? At(string path) => ByPath.GetValueOrDefault(path);

    public static void Register(string path, Func<SceneObject> factory)
    {
        // Code may have asked for the template of this method already.
        var template = factory.Target is null ? Of(factory) : new(factory);
        if (!ByPath.TryAdd(path, template))
            throw new InvalidOperationException($"Two templates claim the path '{path}'.");
        template.Path = path;
    }

    public static IEnumerable<string> Paths => ByPath.Keys;

    /// <summary>A copy that isn't in the scene yet; for templates that are built of others.</summary>
    public SceneObject New()
    {
        var copy = _factory();
        copy.Origin = this;
        return copy;
    }

    /// <summary>A living copy at the template's own pose, at the root or below a parent with that pose kept as the local one.</summary>
    public SceneObject Spawn(SceneObject? parent = null) => New().AddToScene(parent);

    /// <summary>A living copy at a place in the world; it stands there before its first hook runs.</summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var copy = New();
        // Its transform hangs below the parent first: places in the world depend on that.
        copy.Transform.Reparent(parent?.Transform, keepWorld: false);
        (copy.Transform.Position, copy.Transform.Rotation) = (position, rotation);
        return copy.AddToScene(parent);
    }

    public override string ToString() => Path.Length > 0 ? Path : _factory.Method.Name;
}
