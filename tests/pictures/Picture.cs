using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using Language = Halvern.Language;

namespace Tests.Pictures;

/// <summary>
/// Marks a static method that gives the objects of a picture: <c>./test pictures NAME</c> draws them and writes them
/// as PNG files, and a test checks that they draw at all. One that loads a scene gives no objects of its own.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public class PictureAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Game time that passes before it is taken.</summary>
    public float After { get; init; }

    /// <summary>Whether it shows texts of the game: it is then taken in English and in Korean.</summary>
    public bool HasTexts { get; init; }

    /// <summary>Frames a second while time passes.</summary>
    public int FrameRate { get; init; } = 60;

    /// <summary>More than one shows how something moves: they stand in rows on one sheet.</summary>
    public int Count { get; init; } = 1;

    /// <summary>The time between two of them.</summary>
    public float Every { get; init; } = 0.05f;

    /// <summary>
    /// The part of the view that each frame of a sheet shows, at full size: [width, height] around the middle or around
    /// what <see cref="Studio.Follow"/> names, or [left, top, width, height]. Without it each shows the whole view, small.
    /// </summary>
    public int[] Crop { get; init; } = [];

    /// <summary>Magnifies what is cropped.</summary>
    public int Zoom { get; init; } = 1;

    /// <summary>How many frames stand in a row; without it as many cropped ones as fit a view's width, or three whole ones.</summary>
    public int Columns { get; init; }

    /// <summary>What the engine is started with; the graphics are always the studio's.</summary>
    public virtual Platform Platform => new();
}

/// <summary>A marked method, found, in one language.</summary>
public sealed record Picture(string Name, PictureAttribute Mark, Language Language, Func<IReadOnlyList<SceneObject>> Make)
{
    public static IReadOnlyList<Picture> All { get; } =
    [
        .. from type in typeof(Picture).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
           let mark = method.GetCustomAttribute<PictureAttribute>()
           where mark is not null
           from language in mark.HasTexts ? [Language.English, Language.Korean] : new[] { Language.English }
           let name = language == Language.English ? mark.Name : $"{mark.Name}-{language}"
           orderby name
           select new Picture(name, mark, language, method.CreateDelegate<Func<IReadOnlyList<SceneObject>>>()),
    ];
}
