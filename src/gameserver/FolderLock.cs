using System;
using System.IO;

namespace GameServer;

/// <summary>Another program works with the folder.</summary>
public sealed class FolderInUseException(string folder, Exception cause)
    : IOException($"Another running copy uses '{folder}'.", cause);

/// <summary>Keeps a folder to one program at a time. The system lets go for a program that is killed.</summary>
public static class FolderLock
{
    // What each system answers for a file that is locked.
    private static readonly int Locked = OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsMacOS() ? 35 : 11;

    /// <summary>Makes the folder too. It is the caller's until the answer is disposed.</summary>
    /// <exception cref="FolderInUseException">Somebody else has it.</exception>
    public static IDisposable Take(string folder)
    {
        Directory.CreateDirectory(folder);
        try
        {
            return File.Open(Path.Combine(folder, "in-use.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException error) when (error.HResult == Locked)
        {
            throw new FolderInUseException(folder, error);
        }
    }
}
