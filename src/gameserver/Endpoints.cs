using System;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;

namespace GameServer;

/// <summary>Everything the server can be asked for.</summary>
internal static class Endpoints
{
    private const int ProfileLimit = 256 * 1024;

    public static void Map(WebApplication app, Database database, string signingKey, TimeProvider time)
    {
        var gate = new Gate(database, signingKey, app.Logger, app.Lifetime);
        var battleships = new Battleships(database);
        var missions = new Missions(database);
        var captains = new Captains(database, battleships, missions, time);

        app.MapGet("/api/v1/login", gate.Open(captains.Login));
        app.MapPut("/api/v1/auth", gate.Open(captains.Authenticate));
        app.MapPut("/api/v1/signin", gate.Open(captains.SignIn));
        app.MapPut("/api/v1/validate", gate.Open(_ => []));
        app.MapFallback("{*path}", gate.Open(_ => throw Refusal.Malformed("The server knows no such request.")));

        Get("", captains.Show);
        Put("", captains.Update);
        // A mission's report ends with it.
        Put("/resource", captains.SetResource, afterwards: database.EmptyJournal);
        Put("/lobby-ads", captains.WatchLobbyAd);
        Put("/result-ads", captains.WatchResultAd);
        Put("/profile", captains.RestoreProfile, ProfileLimit);

        Get("/battleships", battleships.List);
        Post("/battleships", battleships.Add);
        Put("/battleships/{battleship}", battleships.Upgrade);
        foreach (var kind in Battleships.ItemKinds)
        {
            var items = "/battleships/{battleship}/" + kind;
            Get(items, (captain, request) => battleships.ListItems(captain, request, kind));
            Post(items, (captain, request) => battleships.AddItem(captain, request, kind));
            Put(items + "/{item}", (captain, request) => battleships.UpgradeItem(captain, request, kind));
        }

        Get("/missions", missions.List);
        Post("/missions", missions.Open);
        Put("/missions/{mission}", missions.StartOrEnd);
        Get("/survival", missions.Survival);
        Put("/start-survival", missions.StartSurvival);
        Put("/end-survival", missions.EndSurvival, afterwards: database.EmptyJournal);

        void Get(string path, Func<Captain, Request, JsonObject> answer) => Serve("GET", path, answer);
        void Post(string path, Func<Captain, Request, JsonObject> answer) => Serve("POST", path, answer);
        void Put(string path, Func<Captain, Request, JsonObject> answer, int bodyLimit = Gate.BodyLimit, Action? afterwards = null) =>
            Serve("PUT", path, answer, bodyLimit, afterwards);
        void Serve(
            string method, string path, Func<Captain, Request, JsonObject> answer, int bodyLimit = Gate.BodyLimit, Action? afterwards = null) =>
            app.MapMethods("/api/v1/captains/{captain}" + path, [method],
                gate.Open(request => captains.Serve(request, answer), bodyLimit, afterwards));
    }
}
