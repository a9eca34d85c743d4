using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using GameServer;
using Xunit;

namespace Tests;

public sealed class GameServerDataTests : FolderTest
{
    // Its four bytes read "Cash".
    private const int Cash = 0x43617368;

    private string DataFile => Path.Combine(Folder, "captains.db");

    [Fact]
    public async Task A_stopped_server_starts_again_with_the_same_captains()
    {
        using var server = new EmbeddedServer(Folder);
        var address = await server.Start();
        Assert.Equal(address, await server.Start());
        string token;
        using (var game = new GameClient(address, File.ReadAllText(server.SigningKeyFile)))
        {
            await game.Login("tablet");
            await game.Put("captains/1/resource", """{"fields":{"cash":5,"adamantine":0,"ap":20}}""");
            token = game.Token;
        }

        server.Stop();
        using var later = new GameClient(await server.Start(), File.ReadAllText(server.SigningKeyFile));
        var captain = await later.Login("tablet");
        Assert.Equal(5, captain.Result("captain", "resource", "cash").GetInt32());
        Assert.Equal(token, later.Token);
    }

    [Theory]
    [InlineData("cut off")]
    [InlineData("emptied")]
    [InlineData("overwritten at the start")]
    [InlineData("overwritten in the middle")]
    [InlineData("of a later version")]
    [InlineData("Std_Vulcan")]
    [InlineData("Standard")]
    [InlineData("rewardLevel")]
    [InlineData("Cash")]
    public async Task Damaged_data_is_set_aside_and_the_next_start_has_the_last_good_copy(string damage)
    {
        using var server = new EmbeddedServer(Folder);
        using (var game = await Visit(server))
            await game.Put("captains/1/resource", $$$"""{"fields":{"cash":{{{Cash}}},"adamantine":0,"ap":20}}""");
        server.Stop();

        Damage(damage);
        var damaged = File.ReadAllBytes(DataFile);
        var error = await Assert.ThrowsAsync<DamagedDataException>(server.Start);
        Assert.Equal(damaged, File.ReadAllBytes(error.SetAside));

        using var later = await Visit(server);
        Assert.Equal(Cash, (await later.Get("captains/1")).Result("captain", "resource", "cash").GetInt32());
    }

    [Fact]
    public async Task Damage_that_a_request_meets_ends_the_server_and_spares_the_last_good_copy()
    {
        using var server = new EmbeddedServer(Folder);
        (await Visit(server)).Dispose();
        server.Stop();

        var (console, errors) = (Console.Error, new StringWriter());
        Console.SetError(errors);
        using var game = await Visit(server);
        Console.SetError(console);
        using (var vandal = new Database(DataFile))
            vandal.Execute($"ALTER TABLE item RENAME COLUMN label TO mabel");
        Assert.Equal(500, (await game.Get("captains/1/battleships/1/turrets")).Code());
        await Assert.ThrowsAsync<DamagedDataException>(server.Start);
        Assert.Contains("no such column: label", errors.ToString());

        using var later = await Visit(server);
        Assert.Equal((game.Token, 200), (later.Token, (await later.Get("captains/1/battleships/1/turrets")).Code()));
    }

    [Fact]
    public async Task A_folder_has_one_server_at_a_time_who_clears_away_unfinished_copies()
    {
        var unfinished = Path.Combine(Folder, "captains.backup.db.4711");
        File.WriteAllText(unfinished, "");
        using var first = new EmbeddedServer(Folder);
        using var second = new EmbeddedServer(Folder);
        await first.Start();
        Assert.False(File.Exists(unfinished));
        await Assert.ThrowsAsync<FolderInUseException>(second.Start);

        first.Stop();
        await second.Start();
    }

    [Fact]
    public async Task AFolder_that_cannot_be_written_is_named()
    {
        var file = Path.Combine(Folder, "file");
        File.WriteAllText(file, "");
        using var server = new EmbeddedServer(file);
        var error = await Assert.ThrowsAsync<IOException>(server.Start);
        Assert.Contains(file, error.Message);
    }

    /// <summary>Each captain adds one to both currencies at a time, so a half-kept request would show.</summary>
    [Fact]
    public async Task A_killed_server_has_all_that_it_answered_and_nothing_by_half()
    {
        var answered = new int[200];
        using (var server = await StandaloneServer.Start(Folder))
        {
            var players = answered.Select((_, i) => Play(server, i)).ToArray();
            while (answered.Sum() < 2 * answered.Length && !players.Any(player => player.IsCompleted))
                await Task.Delay(5);
            server.Kill();
            await Task.WhenAll(players);
        }

        using var restarted = await StandaloneServer.Start(Folder);
        await Task.WhenAll(answered.Select(async (count, i) =>
        {
            using var game = restarted.Connect();
            var purse = (await game.Login($"device {i}")).Result("captain", "resource");
            var cash = purse.GetProperty("cash").GetInt32();
            Assert.InRange(cash, count, count + 1);
            Assert.Equal(cash, purse.GetProperty("adamantine").GetInt32());
        }));

        async Task Play(StandaloneServer server, int player)
        {
            using var game = server.Connect();
            try
            {
                await game.Login($"device {player}");
                for (var next = 1; ; next++)
                {
                    var riches = $$$"""{"fields":{"cash":{{{next}}},"adamantine":{{{next}}},"ap":20}}""";
                    var reply = await game.Put(game.Captain + "/resource", riches);
                    Assert.Equal(200, reply.Code());
                    answered[player] = next;
                }
            }
            catch (Exception error) when (server.IsKilled && error is HttpRequestException or SocketException)
            {
                // A connection breaks in one way or the other.
            }
        }
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    public async Task A_damaged_journal_costs_no_reported_clear_and_never_meets_the_copy(bool isFileLost, int clears)
    {
        var journal = DataFile + "-wal";
        using (var server = await StandaloneServer.Start(Folder))
        {
            using var game = server.Connect();
            await game.Login("tablet");
            for (var clear = 1; clear <= 3; clear++)
            {
                await game.Put("captains/1/missions/1", $$$"""{"fields":{"clearCount":{{{clear}}},"clearTime":60,"rank":1}}""");
                await game.Put("captains/1/resource", $$$"""{"fields":{"cash":{{{clear}}},"adamantine":0,"ap":20}}""");
            }

            // The server answers before the disk is done.
            SpinWait.SpinUntil(() => new FileInfo(journal).Length == 0, TimeSpan.FromSeconds(10));
            await game.Put("captains/1/lobby-ads", "{}");
            server.Kill();
        }

        var bytes = File.ReadAllBytes(journal);
        bytes[100] ^= 1;
        if (isFileLost)
            File.Delete(DataFile);
        else
            File.WriteAllBytes(journal, bytes);

        using var restarted = await StandaloneServer.Start(Folder);
        using var later = restarted.Connect();
        Assert.Equal(clears, (await later.Login("tablet")).Result("captain", "resource", "cash").GetInt32());
        Assert.Equal([$"{clears}"], (await later.Get("captains/1/missions")).List("missions", "clearCount"));
    }

    private static async Task<GameClient> Visit(EmbeddedServer server)
    {
        var game = new GameClient(await server.Start(), File.ReadAllText(server.SigningKeyFile));
        await game.Login("tablet");
        return game;
    }

    /// <summary>Any other damage than those named is a word, which gets another first letter in its last place.</summary>
    private void Damage(string damage)
    {
        var bytes = File.ReadAllBytes(DataFile);
        switch (damage)
        {
            case "cut off": bytes = bytes[..10_000]; break;
            case "emptied": bytes = []; break;
            case "overwritten at the start": Array.Clear(bytes, 0, 8192); break;
            case "overwritten in the middle": Array.Clear(bytes, 4096, 8192); break;
            case "of a later version": bytes[18] = 3; break;
            default: bytes[bytes.AsSpan().LastIndexOf(Encoding.ASCII.GetBytes(damage))] ^= 1; break;
        }
        File.WriteAllBytes(DataFile, bytes);
    }

    /// <summary>The server as a process of its own, so that it can be killed.</summary>
    private sealed class StandaloneServer(Process process, string address, string key) : IDisposable
    {
        public bool IsKilled { get; private set; }

        public static async Task<StandaloneServer> Start(string folder)
        {
            var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "GameServer.exe" : "GameServer");
            var process = Process.Start(new ProcessStartInfo(program, ["--urls", "http://127.0.0.1:0", "--data", folder])
            {
                RedirectStandardOutput = true,
            })!;

            const string Listening = "Now listening on: ";
            while (await process.StandardOutput.ReadLineAsync() is { } line)
                if (line.Contains(Listening))
                    return new(process, line.Split(Listening)[1] + "/", File.ReadAllText(Path.Combine(folder, "signing.key")));
            throw new InvalidOperationException("The server has ended before it listened.");
        }

        public GameClient Connect() => new(address, key);

        public void Kill()
        {
            IsKilled = true;
            process.Kill();
        }

        public void Dispose()
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
    }
}
