using System;
using System.IO;
using System.Linq;
using System.Threading;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>The saved progress can't be read. It has been set aside.</summary>
public sealed class DamagedDataException(string setAside, bool hasCopy) : IOException($"The saved progress is damaged. It has been kept as '{setAside}'.")
{
    public string SetAside => setAside;

    /// <summary>Whether the next start goes on from the last good copy; else it begins anew.</summary>
    public bool HasCopy => hasCopy;
}

/// <summary>
/// The folder of one running server: its database, and a last good copy of it, which is renewed at every start and end.
/// </summary>
internal sealed class SaveFolder : IDisposable
{
    private readonly IDisposable _lock;
    private readonly string _path;
    private readonly string _lastGood;

    /// <exception cref="FolderInUseException">Another server runs there.</exception>
    /// <exception cref="DamagedDataException">The next try will work.</exception>
    public SaveFolder(string folder)
    {
        _lock = FolderLock.Take(folder);
        (_path, _lastGood) = (Path.Combine(folder, "captains.db"), Path.Combine(folder, "captains.backup.db"));
        try
        {
            Key = SigningKey.ReadOrMake(folder);
            Database = OpenSound() ?? throw new DamagedDataException(SetAside(_path), HasUsefulCopy());
        }
        catch (Exception error)
        {
            _lock.Dispose();
            if (error is SqliteException)
                throw new IOException($"'{_path}' can't be used: {error.Message}", error);
            throw;
        }
    }

    /// <summary>What requests are signed with.</summary>
    public string Key { get; }

    public Database Database { get; }

    public void Dispose()
    {
        try
        {
            if (Database.IsSound())
                RenewCopy(Database);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The older copy stands, and the next start tells what is wrong with the disk.
        }
        Database.Dispose();
        _lock.Dispose();
    }

    /// <summary>None when the file is damaged.</summary>
    private Database? OpenSound()
    {
        if (!File.Exists(_path) && File.Exists(_lastGood))
        {
            // A journal without its file would be played into the copy.
            File.Delete(_path + "-wal");
            File.Move(_lastGood, _path);
        }
        if (!File.Exists(_path))
            Secret.CreateFile(_path).Dispose();
        if (HasDamagedHead(_path))
            return null;

        var (database, isSound) = (new Database(_path), false);
        try
        {
            isSound = database.Prepare() && RenewCopy(database);
            return isSound ? database : null;
        }
        finally
        {
            if (!isSound)
                database.Dispose();
        }
    }

    /// <summary>Finds what SQLite takes for a new file, or for one of a later version that it may only read.</summary>
    private bool HasDamagedHead(string path)
    {
        const int WriteVersionAt = 18, HighestWriteVersion = 2;
        using var file = File.OpenRead(path);

        // A killed process leaves an empty file only before there was anything to copy.
        if (file.Length <= WriteVersionAt)
            return File.Exists(_lastGood);
        file.Position = WriteVersionAt;
        return file.ReadByte() > HighestWriteVersion;
    }

    /// <summary>Whether the last copy brings anybody back. One that is damaged too is set aside.</summary>
    private bool HasUsefulCopy()
    {
        if (!File.Exists(_lastGood))
            return false;

        if (!HasDamagedHead(_lastGood))
        {
            using var copy = new Database(_lastGood);
            if (copy.IsSound())
                return copy.Find($"SELECT id FROM captain LIMIT 1") is not null;
        }
        SetAside(_lastGood);
        return false;
    }

    /// <summary>The last copy stays until the new one has proved sound. Answers whether it has.</summary>
    private bool RenewCopy(Database database)
    {
        var copy = _lastGood + ".new";
        DeleteUnfinishedCopies();
        try
        {
            Secret.CreateFile(copy).Dispose();
            database.CopyTo(copy);
            using (var proof = new Database(copy))
            {
                if (!proof.IsSound())
                    return false;
            }
            Replace(_lastGood, copy);
            return true;
        }
        finally
        {
            // On a full disk a part of it would only take more room.
            DeleteUnfinishedCopies();
        }
    }

    /// <summary>On Windows a backup program that reads the old file keeps it from being replaced, which passes in a moment.</summary>
    private static void Replace(string old, string by, int triesLeft = 5)
    {
        try
        {
            File.Move(by, old, overwrite: true);
        }
        catch (Exception error) when (triesLeft > 0 && error is IOException or UnauthorizedAccessException)
        {
            Thread.Sleep(200);
            Replace(old, by, triesLeft - 1);
        }
    }

    private void DeleteUnfinishedCopies()
    {
        var files = Directory.GetFiles(Path.GetDirectoryName(_lastGood)!);
        foreach (var file in files.Where(file => Path.GetFileName(file).StartsWith(Path.GetFileName(_lastGood) + ".", StringComparison.Ordinal)))
            File.Delete(file);
    }

    /// <summary>Moves a damaged file and its journal out of the way: the journal must not reach a new file.</summary>
    private static string SetAside(string path)
    {
        var kept = Path.ChangeExtension(path, $"damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}.db");
        File.Move(path, kept);
        if (File.Exists(path + "-wal"))
            File.Move(path + "-wal", kept + "-wal");
        File.Delete(path + "-shm");
        return kept;
    }
}
