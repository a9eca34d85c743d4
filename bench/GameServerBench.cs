/*
 * Measures how long the embedded game server takes to start and how much longer a saved change
 * takes than a request that does nothing. Run starts the game server on a temporary folder and an
 * empty one beside it, logs in for a token and reads the signing key. It then sends a request to
 * each in turn through Put and compares the medians. The goal appears in the printed text; no exit
 * code depends on it.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Text.Json;
using System.Threading.Tasks;
using GameServer;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;

namespace Bench;

/// <summary>What the game waits for: the server's start, and one saved change against an empty request.</summary>
internal static class GameServerBench
{
    private const int Rounds = 1000;

    public static async Task Run()
    {
        var folder = Directory.CreateTempSubdirectory("nimbrel-bench-").FullName;
        using var server = new EmbeddedServer(folder);
        var watch = Stopwatch.StartNew();
        var address = await server.Start();
        Console.WriteLine($"game server: start {watch.Elapsed.TotalMilliseconds:0} ms");

        await using var empty = EmptyServer();
        await empty.StartAsync();
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        // Each request opens a new connection, so both medians include the cost of connecting.
        http.DefaultRequestHeaders.ConnectionClose = true;

        var login = await http.GetStringAsync($"{address}api/v1/login?deviceId=bench&deviceType=bench&timestamp=1");
        // The token comes from the login reply, so the login has to precede the saved changes.
        var token = JsonDocument.Parse(login).RootElement.GetProperty("result").GetProperty("token").GetString()!;
        var resource = $"{address}api/v1/captains/1/resource?timestamp=1";
        var key = File.ReadAllText(server.SigningKeyFile);

        var bare = new double[Rounds];
        var saved = new double[Rounds];
        // Rounds -500 to -1 warm up both servers and are thrown away. Taking turns lets a slow
        // spell of the machine hit both sides alike.
        for (var i = -Rounds / 2; i < Rounds; i++)
        {
            // The cash runs from 500 to 1999, so each request brings a value different from the
            // last.
            var body = $$$"""{"fields":{"cash":{{{i + Rounds}}},"adamantine":0,"ap":20}}""";
            var bareTime = await Put(http, empty.Urls.First(), body, "", "");
            var savedTime = await Put(http, resource, body, SigningKey.Sign(key, body, "1"), token);
            if (i >= 0)
                (bare[i], saved[i]) = (bareTime, savedTime);
        }

        var (bareMedian, savedMedian) = (Median(bare), Median(saved));
        Console.WriteLine(
            $"game server: empty request {bareMedian:0.00} ms, saved change {savedMedian:0.00} ms "
            + $"({savedMedian / bareMedian:0.0} times, {savedMedian - bareMedian:0.00} ms more; goal: at most 1 ms more)");
        // The server is stopped before its folder is deleted, as it may still hold files there.
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }

    private static async Task<double> Put(HttpClient http, string url, string body, string signature, string token)
    {
        using var request = new HttpRequestMessage(HttpMethod.Put, url) { Content = new StringContent(body) };
        request.Headers.Add("x-Signature", signature);
        request.Headers.Add("x-Token", token);
        // The watch starts once the request is built and stops after the reply has been read, so
        // building and signing are left out.
        var watch = Stopwatch.StartNew();
        using var reply = await http.SendAsync(request);
        await reply.Content.ReadAsStringAsync();
        return watch.Elapsed.TotalMilliseconds;
    }

    private static WebApplication EmptyServer()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system pick a free one, so the real address is known only after
        // StartAsync.
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        builder.Services.AddRoutingCore();
        var app = builder.Build();
        app.MapPut("/", _ => Task.CompletedTask);
        return app;
    }

    /// <summary>
    /// Takes the upper of the two middle values when the count is even: 4, 1, 3, 2 gives 3. An
    /// empty array throws.
    /// </summary>
    private static double Median(double[] times) => times.Order().ElementAt(times.Length / 2);
}
