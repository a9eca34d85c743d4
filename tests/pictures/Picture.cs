using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;

namespace Tests.Pictures;

/// <summary>
/// Marks a static method that gives the objects of a picture: <c>./test pictures NAME</c> draws them and writes them
/// as PNG files, and a test checks that they draw at all. One that loads a scene gives no objects of its own.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PictureAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Game time that passes before it is taken.</summary>
    public float After { get; init; }
}

/// <summary>A marked method, found.</summary>
public sealed record Picture(string Name, float After, Func<IReadOnlyList<SceneObject>> Make)
{
    public static IReadOnlyList<Picture> All { get; } =
    [
        .. from type in typeof(Picture).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
           let mark = method.GetCustomAttribute<PictureAttribute>()
           where mark is not null
           orderby mark.Name
           select new Picture(mark.Name, mark.After, method.CreateDelegate<Func<IReadOnlyList<SceneObject>>>()),
    ];
}
