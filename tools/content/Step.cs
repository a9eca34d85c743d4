using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Content;

/// <summary>
/// One kind of content. Its sources stand in a folder of the assets and its code in a folder of the same name here;
/// when any of that code changes, everything the step made is made again.
/// </summary>
public abstract class Step(string name)
{
    public string Name { get; } = name;

    /// <summary>Names everything there is to make, without making it yet.</summary>
    public abstract IEnumerable<Job> Plan(string assets);

    /// <summary>All files with this ending below a folder, in a stable order.</summary>
    protected internal static IEnumerable<string> Files(string folder, string ending) =>
        Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            : [];

    /// <summary>Where a source below a folder goes: the same place in the content, with another ending.</summary>
    protected static string Place(string folder, string source, string ending) =>
        Path.ChangeExtension(Path.GetRelativePath(folder, source), ending).Replace('\\', '/');
}

/// <summary>One file to write: its path below the content folder, the files it is made from, and how to make it.</summary>
public sealed record Job(string Target, string[] Sources, Action<Stream> Write);

/// <summary>A source that can't be used. All of them are reported, then the build fails.</summary>
public sealed class BrokenSource : Exception
{
    public BrokenSource(string path, int line, string reason) : base($"{path}({line}): error : {reason}")
    {
    }

    public BrokenSource(string reason) : base($"Content : error : {reason}")
    {
    }
}
