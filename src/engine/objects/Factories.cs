/*
 * Turns marked static methods into delegates by reflection: template and scene factories go to
 * their own registries, while load hooks wait in a list here until they are run. An assembly must
 * therefore be registered before the hooks run, or its own are missed.
 */
using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Marks a static method that runs once before the first scene; what it makes outlives all scenes.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ApplicationLoadAttribute : Attribute;

/// <summary>Finds the marked methods of an assembly: templates, scenes and application-load hooks.</summary>
internal static class Factories
{
    private static readonly HashSet<Assembly> Registered = [];
    private static readonly List<Action> LoadHooks = [];

    public static void Register(Assembly assembly)
    {
        // A second scan would throw at the first scene, whose name is already taken, and would
        // queue each load hook twice.
        if (!Registered.Add(assembly))
            return;

        foreach (var type in assembly.GetTypes())
        {
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                Register(method);
        }
    }

    public static void RunLoadHooks()
    {
        // The list isn't emptied, so another call would run the same hooks again.
        foreach (var hook in LoadHooks)
            Guard.Run(hook);
    }

    private static void Register(MethodInfo method)
    {
        // Binding throws if the method's signature doesn't fit; the factory itself isn't called
        // yet.
        if (method.GetCustomAttribute<TemplateAttribute>() is { } template)
            Template.Register(template.Path, method.CreateDelegate<Func<SceneObject>>());

        if (method.GetCustomAttribute<SceneAttribute>() is { } scene)
            Scenes.Register(scene.Name, scene.BuildIndex, method.CreateDelegate<Func<IReadOnlyList<SceneObject>>>());

        if (method.GetCustomAttribute<ApplicationLoadAttribute>() is not null)
            LoadHooks.Add(method.CreateDelegate<Action>());

        if (method.GetCustomAttribute<TemplateFamilyAttribute>() is null)
            return;
        // Unlike the others, a family method is called during the scan: if it yields three pairs,
        // three templates are registered.
        foreach (var (path, factory) in method.CreateDelegate<Func<IEnumerable<(string, Func<SceneObject>)>>>()())
            Template.Register(path, factory);
    }
}
