using System;
using System.Collections;
using System.Globalization;
using System.IO;
using System.Net.Http;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Json;
using Tarn.Logging;
using static Halvern.StringTable;

/// <summary>
/// The game's only way to the game server. Each call waits for the answer and copies it into the profile. A call that
/// fails changes nothing and answers false; the player is told, and then the game starts again.
/// </summary>
public sealed partial class ServerManager : ComponentSingleton<ServerManager>
{
    private const string ConstType = "Application/json";
    private const string MarketInfo = "android";

    // Internal codes of the server that have words of their own.
    private const string AccountTaken = "21";
    private const string NotSaved = "6";

    // The player's own server runs in this very program, so no proxy knows it.
    internal HttpClient _http = new(new SocketsHttpHandler { UseProxy = false }) { Timeout = TimeSpan.FromSeconds(10) };

    private readonly JsonParser _parser = new();
    private readonly JsonBuilder _builder = new();
    private ILogger _logger = null!;
    private string _uuID = "";
    private string _serverUserId = "";
    private string _loginToken = "";

    public override bool IsGlobal => true;

    /// <summary>Whether the server knows who plays.</summary>
    public bool IsLogin => _serverUserId != "";

    /// <summary>Whether a call has failed, so that the game starts again as soon as the player has read why.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>The time in milliseconds since 1970.</summary>
    internal static string UtcNow => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Forgets the login.</summary>
    public void Release() => (_serverUserId, _loginToken) = ("", "");

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        SelectDevID();
    }

    protected override void OnDestroyed()
    {
        _http.Dispose();
        base.OnDestroyed();
    }

    /// <summary>Signs what a request says, so that nobody on the way can change it.</summary>
    internal static string CreateToken(string text) => Convert.ToBase64String(HMACSHA256.HashData(
        Encoding.ASCII.GetBytes(GameServers.Current.SigningKey), Encoding.ASCII.GetBytes(text)));

    internal string BuildUrl(MethodUrlType type, string timeStamp, params ReadOnlySpan<ReplaceItem> replaceItems)
    {
        var path = UrlDict[type].Replace(":id", Uri.EscapeDataString(_serverUserId));
        foreach (var (placeholder, value) in replaceItems)
            path = path.Replace(placeholder, Uri.EscapeDataString(value));
        return $"{GameServers.Current.Address}{path}{(path.Contains('?') ? '&' : '?')}timestamp={timeStamp}";
    }

    private void SelectDevID()
    {
        _uuID = Settings.Get("uuid", "");
        if (Guid.TryParse(_uuID, out _))
            return;

        _uuID = Guid.NewGuid().ToString();
        Settings.Set("uuid", _uuID);
        StoredAccount.IsConnectMarket = true;
    }

    private JsonValue? Get(MethodUrlType type, params ReadOnlySpan<ReplaceItem> replaceItems) =>
        Result(type, Exchange(type, HttpMethod.Get, null, replaceItems));

    private JsonValue? Put(MethodUrlType type, JsonObject body, params ReadOnlySpan<ReplaceItem> replaceItems) =>
        Result(type, Exchange(type, HttpMethod.Put, body, replaceItems));

    private JsonValue? Post(MethodUrlType type, JsonObject body, params ReadOnlySpan<ReplaceItem> replaceItems) =>
        Result(type, Exchange(type, HttpMethod.Post, body, replaceItems));

    /// <summary>What the server gives; none when it refused, which the player then reads.</summary>
    private JsonValue? Result(MethodUrlType type, JsonValue? reply)
    {
        if (reply is null)
            return null;
        if (reply["status"]["code"] == 200)
            return reply["result"];

        Fail(reply["status"], type);
        return null;
    }

    /// <summary>The server's whole reply; none when there was no answer, which the player then reads.</summary>
    private JsonValue? Exchange(MethodUrlType type, HttpMethod method, JsonObject? body, ReadOnlySpan<ReplaceItem> replaceItems)
    {
        // The game is about to start again; further requests would only hold it up.
        if (HasFailed)
            return null;

        try
        {
            using var request = CreateRequest(type, method, body, replaceItems);
            using var response = _http.Send(request).EnsureSuccessStatusCode();
            using var reader = new StreamReader(response.Content.ReadAsStream(), Encoding.UTF8);
            var reply = _parser.Parse(reader.ReadToEnd());
            return JsonValue.IsObject(reply) && reply.HasProperty("status", JsonValueType.Object)
                ? reply
                : throw new InvalidDataException("The reply has no status.");
        }
        catch (Exception error) when (error
            is HttpRequestException or SocketException or TaskCanceledException or SyntaxErrorException or InvalidDataException)
        {
            ShowFailure(GetText("ServerFailure_NoAnswer"), $"실패 : {type}\n예외 메세지 : {error.Message}");
            return null;
        }
    }

    private HttpRequestMessage CreateRequest(
        MethodUrlType type, HttpMethod method, JsonObject? body, ReadOnlySpan<ReplaceItem> replaceItems)
    {
        var timeStamp = UtcNow;
        var text = body is null ? "" : _builder.Stringify(body);
        var request = new HttpRequestMessage(method, BuildUrl(type, timeStamp, replaceItems))
        {
            Content = new StringContent(text, Encoding.UTF8) { Headers = { ContentType = new MediaTypeHeaderValue(ConstType) } },
        };
        request.Headers.ConnectionClose = true;
        if (body is not null)
            request.Headers.Add("x-Signature", CreateToken($"{text}+{timeStamp}"));
        if (body is not null || _loginToken != "")
            request.Headers.Add("x-Token", _loginToken);
        return request;
    }

    private void Fail(JsonValue status, MethodUrlType type)
    {
        var (code, internalCode, message) = (ToInt(status["code"]), status["internalCode"].AsString, status["exception"].AsString);
        if (code == 401 && internalCode == AccountTaken)
            ShowFailure(GetText("DuplicateAccountNoticeWindow_Title"), GetText("DuplicateAccountNoticeWindow_Description"));
        else if (code == 401)
            ShowFailure("", message);
        else
            ShowFailure(GetText(internalCode == NotSaved ? "StartFailure_SaveFolder" : "ServerFailure_Refused"),
                $"실패 : {type}\n에러 코드 : {code}\n인터널 코드 : {internalCode}\n예외 메세지 : {message}");
    }

    private void ShowFailure(string title, string message)
    {
        HasFailed = true;
        Clock.Scale = 0;
        this.StartTask(RestartAfterNotice(title, message));
    }

    private IEnumerator RestartAfterNotice(string title, string message)
    {
        yield return NoticeWindow.Instance.ShowNext(message, title, "warn");

        // Whatever became of the window, the game must go on.
        Clock.Scale = 1;
        Release();
        Game.Instance.Restart();
        // The old scene would still ask in this frame, and nobody is signed in.
        yield return Wait.EndOfFrame;
        HasFailed = false;
    }

    /// <summary>Whatever a server sends is brought into range: an error here would come again at every start.</summary>
    private static int ToInt(JsonValue value, int least = 0, int most = int.MaxValue) => Math.Clamp((int)value.AsNumber, least, most);

    private static float ToTime(JsonValue seconds) => seconds.AsNumber > 0 ? (float)Math.Min(seconds.AsNumber, PlayerData.LongestTime) : 0;

    private static float ToSeconds(JsonValue milliseconds) => (float)(milliseconds.AsNumber / 1000);
}
