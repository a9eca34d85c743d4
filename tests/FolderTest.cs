using System;
using System.IO;

namespace Tests;

/// <summary>Gives a test a folder of its own, which is gone after it.</summary>
public abstract class FolderTest : IDisposable
{
    private string? _folder;

    protected string Folder => _folder ??= Directory.CreateTempSubdirectory("nimbrel-").FullName;

    public virtual void Dispose()
    {
        if (_folder is not null)
            Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
