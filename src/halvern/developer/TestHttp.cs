/*
 * Offers one method for each request a developer may try, and passes them through Send, which
 * writes the reply to _requestText. Login must come first for the captain's requests, because it
 * stores the id that their paths contain. _requestText must be set before a request is sent.
 * AddBattleship slices its arrays, so it throws if it gets fewer than three enhances, one skill or
 * one turret.
 */
using System;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Net.Http.Headers;
using System.Text;

namespace Halvern;

using Engine;
using Tarn.Json;

/// <summary>Lets a developer send single requests to the game server and shows what comes back, whatever that is.</summary>
/// <remarks>It doesn't sign its requests, but for the two that test signatures: a server that checks them says so.</remarks>
public sealed class TestHttp : CustomMessageTarget
{
    internal Text _requestText = null!;

    /// <summary>
    /// Shared by all instances, so that connections are reused. It goes past the system's proxy,
    /// and a request fails with an exception after ten seconds.
    /// </summary>
    private static readonly HttpClient Http = new(new SocketsHttpHandler { UseProxy = false }) { Timeout = TimeSpan.FromSeconds(10) };

    private readonly JsonParser _parser = new();
    private readonly JsonBuilder _builder = new();
    private int _loginId;

    /// <summary>
    /// Worked out at each use, so a new login counts at once. Before the first one the id is 0.
    /// </summary>
    private string Captain => $"/api/v1/captains/{_loginId}";

    public void Login() =>
        _loginId = (int)Send(HttpMethod.Get, "/api/v1/login?deviceId=testDev&deviceType=window")["result"]["captain"]["id"].AsNumber;

    public void TutorialComplete() => Send(HttpMethod.Put, Captain, Fields("tutorialComplete", true));

    public void SelectBattleship(int index) => Send(HttpMethod.Put, Captain, Fields("mainBattleship", index));

    public void Battleships() => Send(HttpMethod.Get, Captain + "/battleships");

    /// <summary>Takes three enhances, one skill and one turret of those given.</summary>
    public void AddBattleship(string name, string[] enhances, string[] skills, string[] turrets) =>
        Send(HttpMethod.Post, Captain + "/battleships", new()
        {
            ["fields"] = new JsonObject
            {
                ["label"] = name,
                ["enhances"] = Labels(enhances[..3]),
                ["skills"] = Labels(skills[..1]),
                ["turrets"] = Labels(turrets[..1]),
            },
        });

    public void UpgradeTierBattleship(int battleshipServerId, int currentTier, int cost)
    {
        // A tier of 2 and a cost of 0 give {"fields":{"tier":2},"expenses":{"adamantine":0}}.
        var body = Fields("tier", currentTier);
        body["expenses"] = new JsonObject { ["adamantine"] = cost };
        Send(HttpMethod.Put, $"{Captain}/battleships/{battleshipServerId}", body);
    }

    /// <summary>Signs the body alone.</summary>
    public void SecurityTest() => Send(HttpMethod.Put, "/api/v1/validate", Fields("tier", 1), body => body);

    /// <summary>Signs the body and the time.</summary>
    public void TimeStempTest()
    {
        // Read once, so that the address and the signed text hold the same time.
        var timeStamp = ServerManager.UtcNow;
        Send(HttpMethod.Put, "/api/v1/validate?timestamp=" + timeStamp, Fields("tier", 1), body => $"{body}+{timeStamp}");
    }

    /// <summary>
    /// Asks for the class and not the interface, since only the class has Message3.
    /// </summary>
    public void UIEvent() => SceneObject.Broadcast<CustomMessageTarget>(target => target.Message3());

    private JsonValue Send(HttpMethod method, string path, JsonObject? body = null, Func<string, string>? signed = null)
    {
        // A request without a body still carries content, an empty string.
        var text = body is null ? "" : _builder.Stringify(body);
        using var request = new HttpRequestMessage(method, GameServers.Current.Address + path)
        {
            Content = new StringContent(text, new MediaTypeHeaderValue("Application/json")),
        };
        // The signature is made from the very string that is sent; building the JSON a second time
        // could give a different text.
        if (signed is not null)
            request.Headers.Add("x-Signature", ServerManager.CreateToken(signed(text)));

        // Blocks the calling thread until the reply is in, and throws on a status that isn't a
        // success.
        using var response = Http.Send(request).EnsureSuccessStatusCode();
        using var reader = new StreamReader(response.Content.ReadAsStream(), Encoding.UTF8);
        var reply = reader.ReadToEnd();
        var json = _parser.Parse(reply);
        _requestText.Value = reply;
        // Callers get Undefined in place of null, so Login can index the result without a null
        // check.
        return json ?? JsonValue.Undefined;
    }

    private static JsonObject Fields(string name, JsonValue value) => new() { ["fields"] = new JsonObject { [name] = value } };

    /// <summary>
    /// Turns ["AMT"] into [{"label":"AMT"}].
    /// </summary>
    private static JsonArray Labels(string[] ids) => new(ids.Select(id => new JsonObject { ["label"] = id }));
}
