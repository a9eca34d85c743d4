using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading.Tasks;
using GameServer;
using Xunit;

namespace Tests;

public sealed class GameServerDataTests : FolderTest
{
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
    public async Task Damaged_data_is_set_aside_and_the_next_start_has_the_last_good_copy(string damage)
    {
        using var server = new EmbeddedServer(Folder);
        using (var game = new GameClient(await server.Start(), File.ReadAllText(server.SigningKeyFile)))
            await game.Login("tablet");
        server.Stop();
        await server.Start();
        server.Stop();

        Damage(Path.Combine(Folder, "captains.db"), damage);
        var damaged = File.ReadAllBytes(Path.Combine(Folder, "captains.db"));
        var error = await Assert.ThrowsAsync<DamagedDataException>(server.Start);
        Assert.Equal(damaged, File.ReadAllBytes(error.SetAside));

        using var later = new GameClient(await server.Start(), File.ReadAllText(server.SigningKeyFile));
        await later.Login("phone");
        Assert.Equal("captains/2", later.Captain);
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

    private static void Damage(string path, string damage)
    {
        using var file = File.OpenWrite(path);
        switch (damage)
        {
            case "cut off": file.SetLength(10_000); break;
            case "emptied": file.SetLength(0); break;
            default:
                file.Position = damage.EndsWith("start") ? 0 : 4096;
                file.Write(new byte[8192]);
                break;
        }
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
