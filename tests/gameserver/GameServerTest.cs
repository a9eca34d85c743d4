using System;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Text.Json;
using System.Threading.Tasks;
using GameServer;
using Microsoft.AspNetCore.Builder;
using Xunit;

namespace Tests;

/// <summary>Speaks to the server as the game does: signed, with a token, a new connection for each request.</summary>
internal sealed class GameClient(string address, string key) : IDisposable
{
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseProxy = false });

    public string Key { get; set; } = key;

    public string Token { get; set; } = "";

    /// <summary>The path of the captain who logged in last.</summary>
    public string Captain { get; private set; } = "captains/";

    public async Task<JsonElement> Login(string device) => Welcome(await Get($"login?deviceId={device}&deviceType=android&"));

    public async Task<JsonElement> SignIn(string device, string uid) => Welcome(await Put("signin", Account(device, uid)));

    public static string Account(string device, string uid) => $$"""{"deviceId":"{{device}}","deviceType":"android","uid":"{{uid}}"}""";

    public Task<JsonElement> Get(string path) => Send(HttpMethod.Get, path, null);

    public Task<JsonElement> Put(string path, string body) => Send(HttpMethod.Put, path, body);

    public Task<JsonElement> Post(string path, string body) => Send(HttpMethod.Post, path, body);

    public void Dispose() => _http.Dispose();

    private JsonElement Welcome(JsonElement reply)
    {
        Token = reply.Result("token").GetString()!;
        Captain = "captains/" + reply.Result("captain", "id");
        return reply;
    }

    private async Task<JsonElement> Send(HttpMethod method, string path, string? body)
    {
        var url = $"{address}/api/v1/{path}{(path.EndsWith('&') ? "" : "?")}timestamp=1700000000000";
        using var request = new HttpRequestMessage(method, url) { Headers = { ConnectionClose = true } };
        request.Headers.Add("x-Token", Token);
        if (body is not null)
        {
            request.Content = new StringContent(body);
            request.Headers.Add("x-Signature", SigningKey.Sign(Key, body, "1700000000000"));
        }

        using var reply = await _http.SendAsync(request);
        Assert.True(reply.IsSuccessStatusCode, $"{path} answered {reply.StatusCode}.");
        return JsonElement.Parse(await reply.Content.ReadAsStringAsync());
    }
}

internal static class Replies
{
    public static int Code(this JsonElement reply) => reply.GetProperty("status").GetProperty("code").GetInt32();

    public static JsonElement Result(this JsonElement reply, params string[] path) =>
        path.Aggregate(reply.GetProperty("result"), (json, name) => json.GetProperty(name));

    /// <summary>The lines of a list, short enough to compare: each item's members joined.</summary>
    public static string[] List(this JsonElement reply, string list, params string[] members) =>
        [.. reply.Result(list).EnumerateArray().Select(item => string.Join(" ", members.Select(name => item.GetProperty(name))))];
}

/// <summary>A server in this process, with a folder and a clock of its own.</summary>
public abstract class GameServerTest : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nimbrel-server-").FullName;
    private WebApplication _app = null!;

    private protected Clock Time { get; } = new();

    private protected GameClient Game { get; private set; } = null!;

    public async ValueTask InitializeAsync()
    {
        _app = WebServer.Build(_folder, "http://127.0.0.1:0", Time, _ => { });
        await _app.StartAsync();
        Game = NewClient();
        await Game.Login("tablet");
    }

    public async ValueTask DisposeAsync()
    {
        Game.Dispose();
        await _app.StopAsync();
        await _app.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    private protected GameClient NewClient() => new(_app.Urls.First() + "/", SigningKey.ReadOrMake(_folder));

    private protected sealed class Clock : TimeProvider
    {
        private DateTimeOffset _now = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() => _now;

        public void Pass(double minutes) => _now = _now.AddMinutes(minutes);
    }
}
