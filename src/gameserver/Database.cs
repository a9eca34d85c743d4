using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using System.Threading;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>The saved progress can't be read. It has been set aside, and the next start begins with the last good copy.</summary>
public sealed class DamagedDataException(string setAside, Exception? cause = null)
    : IOException($"The saved progress is damaged. It has been kept as '{setAside}'.", cause)
{
    public string SetAside => setAside;
}

/// <summary>
/// The captains in one SQLite file. Values reach a statement only as the holes of an interpolated text, each of which
/// becomes a parameter.
/// </summary>
internal sealed class Database : IDisposable
{
    public const int ConstraintBroken = 19;

    private const int Damaged = 11, NotADatabase = 26;

    private const string Schema =
        """
        CREATE TABLE IF NOT EXISTS captain (
            id INTEGER PRIMARY KEY AUTOINCREMENT, secret TEXT NOT NULL, uid TEXT UNIQUE,
            cash INTEGER NOT NULL DEFAULT 0, adamantine INTEGER NOT NULL DEFAULT 0,
            ap INTEGER NOT NULL DEFAULT 0, apSince INTEGER NOT NULL DEFAULT 0, apReported INTEGER NOT NULL DEFAULT 0,
            tutorialComplete INTEGER NOT NULL DEFAULT 0, reviewComplete INTEGER NOT NULL DEFAULT 0,
            mainBattleship INTEGER NOT NULL DEFAULT 0, lobbyAds INTEGER NOT NULL DEFAULT 0,
            nextLobbyAdAt INTEGER NOT NULL DEFAULT 0, resultAds INTEGER NOT NULL DEFAULT 0, adDay INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE IF NOT EXISTS device (
            deviceId TEXT PRIMARY KEY, deviceType TEXT NOT NULL, captain INTEGER NOT NULL REFERENCES captain);
        CREATE TABLE IF NOT EXISTS survival (
            captain INTEGER PRIMARY KEY REFERENCES captain, playCount INTEGER NOT NULL, clearCount INTEGER NOT NULL,
            bestTime REAL NOT NULL, lastTime REAL NOT NULL, rewardLevel INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS battleship (
            id INTEGER PRIMARY KEY AUTOINCREMENT, captain INTEGER NOT NULL REFERENCES captain,
            place INTEGER NOT NULL, label TEXT NOT NULL, tier INTEGER NOT NULL, level INTEGER NOT NULL,
            UNIQUE (captain, place));
        CREATE TABLE IF NOT EXISTS item (
            id INTEGER PRIMARY KEY AUTOINCREMENT, battleship INTEGER NOT NULL REFERENCES battleship ON DELETE CASCADE,
            kind TEXT NOT NULL, place INTEGER NOT NULL, label TEXT NOT NULL, level INTEGER NOT NULL,
            UNIQUE (battleship, kind, label));
        CREATE TABLE IF NOT EXISTS mission (
            id INTEGER PRIMARY KEY AUTOINCREMENT, captain INTEGER NOT NULL REFERENCES captain, label TEXT NOT NULL,
            playCount INTEGER NOT NULL, clearCount INTEGER NOT NULL, bestTime REAL NOT NULL, rank INTEGER NOT NULL,
            playDate INTEGER NOT NULL, UNIQUE (captain, label));
        """;

    private readonly SqliteConnection _connection;
    private readonly Lock _turn = new();

    private Database(string path)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, ForeignKeys = true }.ToString());
        _connection.Open();
    }

    public static bool IsDamage(SqliteException error) => error.SqliteErrorCode is Damaged or NotADatabase;

    public static Database Open(string folder)
    {
        var path = Path.Combine(folder, "captains.db");
        var lastGood = Path.Combine(folder, "captains.backup.db");
        if (!File.Exists(path) && File.Exists(lastGood))
            File.Move(lastGood, path);
        if (!File.Exists(path))
            Secret.CreateFile(path).Dispose();

        Database? database = null;
        try
        {
            // A killed process leaves an empty file only before there was anything to copy.
            if (new FileInfo(path).Length == 0 && File.Exists(lastGood))
                throw new DamagedDataException(SetAside(path));

            database = new(path);
            database.Prepare(lastGood);
            return database;
        }
        catch (SqliteException error)
        {
            database?.Dispose();
            throw IsDamage(error)
                ? new DamagedDataException(SetAside(path), error)
                : new IOException($"'{path}' can't be used: {error.Message}", error);
        }
    }

    /// <summary>Does all of the work or none of it. When this returns, a killed process loses nothing of it.</summary>
    public T Settle<T>(Func<T> work)
    {
        lock (_turn)
        {
            using var transaction = _connection.BeginTransaction();
            var result = work();
            transaction.Commit();
            return result;
        }
    }

    /// <summary>Answers the number of rows that were changed.</summary>
    public int Execute(FormattableString sql)
    {
        using var command = Command(sql);
        return command.ExecuteNonQuery();
    }

    /// <summary>Answers the id in the first column, or null where no row matches.</summary>
    public int? Find(FormattableString sql) => Read(sql, row => (int?)row.GetInt32(0)).SingleOrDefault();

    public List<T> Read<T>(FormattableString sql, Func<SqliteDataReader, T> each)
    {
        using var command = Command(sql);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(each(reader));
        return rows;
    }

    /// <summary>Rows as JSON objects whose members are named like the columns.</summary>
    public List<JsonObject> Records(FormattableString sql) => Read(sql, row =>
    {
        var record = new JsonObject();
        for (var i = 0; i < row.FieldCount; i++)
            record[row.GetName(i)] = row.GetValue(i) switch
            {
                long whole => whole,
                double fraction => fraction,
                var text => (string)text,
            };
        return record;
    });

    public void Dispose() => _connection.Dispose();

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

    private void Prepare(string lastGood)
    {
        Execute($"PRAGMA journal_mode = WAL");
        Execute($"PRAGMA synchronous = NORMAL");
        if (Read($"PRAGMA quick_check(1)", row => row.GetString(0)).Single() is not "ok" and var finding)
            throw new SqliteException(finding, Damaged);

        using (var schema = _connection.CreateCommand())
        {
            schema.CommandText = Schema;
            schema.ExecuteNonQuery();
        }

        // The game may run twice at once.
        var copy = $"{lastGood}.{Environment.ProcessId}";
        try
        {
            Secret.CreateFile(copy).Dispose();
            Execute($"VACUUM INTO {copy}");
            File.Move(copy, lastGood, overwrite: true);
        }
        finally
        {
            // On a full disk a part of it would only take more room.
            File.Delete(copy);
        }
    }

    private SqliteCommand Command(FormattableString sql)
    {
        var command = _connection.CreateCommand();
        var names = new object[sql.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
        {
            names[i] = $"@{i}";
            command.Parameters.AddWithValue($"@{i}", sql.GetArgument(i) ?? DBNull.Value);
        }

        command.CommandText = string.Format(null, sql.Format, names);
        return command;
    }
}
