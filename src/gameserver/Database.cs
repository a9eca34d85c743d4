using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using System.Threading;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>
/// The captains in one SQLite file. Values reach a statement only as the holes of an interpolated text, each of which
/// becomes a parameter.
/// </summary>
internal sealed class Database : IDisposable
{
    public const int ConstraintBroken = 19;

    private const int NotUnderstood = 1, Malformed = 11, TooBig = 18, NotADatabase = 26;

    // A file whose tables differ from these by a single sign counts as damaged, and so does its copy. A new column therefore
    // stands where SQLite adds it, right behind the last one and on the same line, and HasExpectedTables, which sees both
    // files, first brings up those that lack it: ALTER TABLE ... ADD COLUMN with the same words as here, DROP INDEX for the
    // table's twin, then CreateTables. All three go into one Settle: a kill between them would leave a damaged file.
    // The "twin" indexes speed nothing up. They hold every value a second time, so that the check of integrity finds a changed one.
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

        CREATE INDEX IF NOT EXISTS captainTwin ON captain (
            secret, cash, adamantine, ap, apSince, apReported, tutorialComplete, reviewComplete,
            mainBattleship, lobbyAds, nextLobbyAdAt, resultAds, adDay);
        CREATE INDEX IF NOT EXISTS deviceTwin ON device (captain, deviceType);
        CREATE INDEX IF NOT EXISTS survivalTwin ON survival (playCount, clearCount, bestTime, lastTime, rewardLevel);
        CREATE INDEX IF NOT EXISTS battleshipTwin ON battleship (tier, level, label);
        CREATE INDEX IF NOT EXISTS itemTwin ON item (level, place);
        CREATE INDEX IF NOT EXISTS missionTwin ON mission (playCount, clearCount, bestTime, rank, playDate);
        """;

    private readonly SqliteConnection _connection;
    private readonly Lock _turn = new();

    public Database(string path)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, ForeignKeys = true }.ToString());
        _connection.Open();
    }

    /// <summary>Makes an empty file ready for work, or one that has been in use.</summary>
    /// <returns>False for a damaged one.</returns>
    public bool Prepare() => Passes(() =>
    {
        if (!IsIntact())
            return false;

        Execute($"PRAGMA journal_mode = WAL");
        Execute($"PRAGMA synchronous = NORMAL");
        Settle(CreateTables);
        return HasExpectedTables();
    });

    public bool IsSound() => Passes(() => IsIntact() && HasExpectedTables());

    public void CopyTo(string path)
    {
        lock (_turn)
            Execute($"VACUUM INTO {path}");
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

    /// <summary>
    /// Moves all that is settled into the file proper. There a damaged bit is found; in the journal it would undo what
    /// follows it without a word.
    /// </summary>
    public void EmptyJournal()
    {
        try
        {
            lock (_turn)
                Execute($"PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch (SqliteException)
        {
            // The journal keeps everything until the disk takes it.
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

    /// <summary>A check that fails over what the file holds has found damage; trouble with the disk says nothing of it.</summary>
    private bool Passes(Func<bool> check)
    {
        try
        {
            lock (_turn)
                return check();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is NotUnderstood or Malformed or TooBig or NotADatabase)
        {
            return false;
        }
    }

    private bool IsIntact() => Read($"PRAGMA integrity_check(1)", row => row.GetString(0)) is ["ok"];

    private bool HasExpectedTables()
    {
        using var model = new Database(":memory:");
        model.CreateTables();
        return Tables().SequenceEqual(model.Tables());
    }

    private List<string> Tables() => Read(
        $"SELECT quote(type) || quote(name) || quote(tbl_name) || quote(sql) FROM sqlite_schema ORDER BY name",
        row => row.GetString(0).ReplaceLineEndings());

    private int CreateTables() => Execute(FormattableStringFactory.Create(Schema));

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
