/*
 * Finds the captain of a request by device, account or token and lets an answer work on it. Every
 * such answer runs in the private Serve, which grants what time has brought, calls the answer and
 * saves the captain if anything differs. Answers therefore change only the Captain object and
 * leave its row alone, while battleships and missions are written to their tables directly. A new
 * device gets its captain from FirstProfile, by the same Restore that reads backups.
 */
using System;
using System.Data;
using System.Linq;
using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>Knows captains by device, account and token, and keeps their progress.</summary>
internal sealed class Captains(Database database, Battleships battleships, Missions missions, TimeProvider time)
{
    /// <summary>
    /// Has the form of a backup. Its mainBattleship must be the place of a battleship in its own
    /// list, or ChooseBattleship refuses and no device could get a captain.
    /// </summary>
    private const string FirstProfile =
        """
        {
            "cash": 0, "adamantine": 0, "ap": 20,
            "tutorialComplete": false, "reviewComplete": false, "mainBattleship": 0,
            "survival": { "playCount": 0, "clearCount": 0, "bestTime": 0, "lastTime": 0, "rewardLevel": 0 },
            "battleships": [{
                "label": "Standard",
                "enhances": [
                    { "label": "Battleship_PhysicalTurret" },
                    { "label": "Battleship_OpticalTurret" },
                    { "label": "Battleship_PowerStone" }],
                "skills": [{ "label": "PlasmaFlare" }],
                "turrets": [{ "label": "Std_Vulcan" }, { "label": "Std_LaserVulcan" }]
            }],
            "missions": [{ "label": "Mission_1", "playCount": 0, "clearCount": 0, "bestTime": 1e12, "rank": 0, "playDate": 0 }]
        }
        """;

    public JsonObject Login(Request request) => Welcome(OfDevice(request.Query("deviceId"), request.Query("deviceType")));

    /// <summary>Binds an account to the captain. This alone answers 401, on which the client offers the other captain.</summary>
    public JsonObject Authenticate(Request request)
    {
        // Without a token the device decides, and an unknown device gets its captain here.
        var id = request.Token == "" ? OfDevice(request.Body) : OfToken(request.Token).Id;
        var uid = request.Body.Text("uid");
        // An account that already belongs to this captain passes, and Bind writes the same uid
        // again.
        if (OfAccount(uid) is { } owner && owner != id)
            throw Refusal.AccountTaken();

        Bind(id, uid);
        return [];
    }

    /// <summary>An account without a captain takes the device's: a refusal would lock the player out at every start.</summary>
    public JsonObject SignIn(Request request)
    {
        var uid = request.Body.Text("uid");
        // The account goes before the device: if it has a captain, the device isn't looked up and
        // none is made for it.
        if (OfAccount(uid) is { } owner)
            return Welcome(owner);

        var id = OfDevice(request.Body);
        Bind(id, uid);
        return Welcome(id);
    }

    /// <summary>Lets a request work on the captain of its path, if it brings that captain's token.</summary>
    public JsonObject Serve(Request request, Func<Captain, Request, JsonObject> answer)
    {
        // A token that can't be read, an unknown id and a wrong secret all end in OfToken's
        // refusal; only then is the path's captain compared.
        var captain = OfToken(request.Token);
        return captain.Id == request.Id("captain")
            ? Serve(captain, () => answer(captain, request))
            : throw Refusal.Forbidden("The token belongs to another captain.");
    }

    /// <summary>
    /// ReportAp also notes the points as heard by the client, which SetResource later reckons from.
    /// </summary>
    public JsonObject Show(Captain captain, Request request) => new() { ["captain"] = captain.ReportAp() };

    public JsonObject Update(Captain captain, Request request)
    {
        // Fields that are absent leave their values as they are.
        var fields = request.Fields;
        if (fields.Has("tutorialComplete"))
            captain.TutorialComplete = fields.Flag("tutorialComplete");
        if (fields.Has("reviewComplete"))
            captain.ReviewComplete = fields.Flag("reviewComplete");
        if (fields.Has("mainBattleship"))
            ChooseBattleship(captain, fields);
        return captain.Reply();
    }

    public JsonObject SetResource(Captain captain, Request request)
    {
        captain.Cash = request.Fields.Whole("cash");
        captain.Adamantine = request.Fields.Whole("adamantine");
        // Cash and adamantine are replaced, but action points are merged. If 10 were reported, 12
        // have grown by now and the client sends 7 after spending 3, the captain has 12 + 7 - 10 =
        // 9. ReportAp then makes 9 the new base.
        captain.TakeApTotal(request.Fields.Whole("ap"));
        return new() { ["captain"] = captain.ReportAp() };
    }

    public JsonObject WatchLobbyAd(Captain captain, Request request)
    {
        captain.WatchLobbyAd();
        return captain.Reply();
    }

    public JsonObject WatchResultAd(Captain captain, Request request)
    {
        captain.WatchResultAd();
        return captain.Reply();
    }

    /// <summary>Replaces the captain's progress by that of a backup.</summary>
    public JsonObject RestoreProfile(Captain captain, Request request)
    {
        // The old rows must go first, because Battleships.Restore only inserts.
        database.Execute($"DELETE FROM battleship WHERE captain = {captain.Id}");
        database.Execute($"DELETE FROM mission WHERE captain = {captain.Id}");
        return Restore(captain, request.Fields);
    }

    private int? OfAccount(string uid) => database.Find($"SELECT id FROM captain WHERE uid = {uid}");

    /// <summary>A token names its captain, so finding the captain gives nothing away and the comparison decides.</summary>
    private Captain OfToken(string token) =>
        int.TryParse(token.Split('.')[0], out var id) && Load(id) is { } captain && Secret.Matches(token, captain.Token)
            ? captain
            : throw Refusal.Forbidden("The token is unknown.");

    private int OfDevice(JsonInput body) => OfDevice(body.Text("deviceId"), body.Text("deviceType"));

    /// <summary>The first request of a device makes its captain.</summary>
    private int OfDevice(string deviceId, string deviceType)
    {
        if (database.Find($"SELECT captain FROM device WHERE deviceId = {deviceId}") is { } known)
            return known;

        // Base64 has no dot, so the dot in a token surely parts the id from the secret.
        var secret = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));
        // The captain comes before the device, whose row needs the new id.
        var id = database.Find($"INSERT INTO captain (secret) VALUES ({secret}) RETURNING id")!.Value;
        database.Execute($"INSERT INTO device (deviceId, deviceType, captain) VALUES ({deviceId}, {deviceType}, {id})");
        var captain = Load(id)!;
        // Restore sets the purse and flags only in memory; Serve is what saves them. The reply
        // isn't needed here.
        Serve(captain, () => Restore(captain, JsonInput.Parse(FirstProfile)));
        return id;
    }

    private void Bind(int captain, string uid) => database.Execute($"UPDATE captain SET uid = {uid} WHERE id = {captain}");

    private JsonObject Welcome(int id)
    {
        var captain = Load(id)!;
        // ReportAp runs inside Serve, so the client hears of points grown until now, and the noted
        // total is saved with them.
        return Serve(captain, () => new() { ["captain"] = captain.ReportAp(), ["token"] = captain.Token });
    }

    /// <summary>Answers a request and saves what it and the time have changed of the captain.</summary>
    private JsonObject Serve(Captain captain, Func<JsonObject> answer)
    {
        // A copy of the record, whose equality compares all its fields by value. It is taken
        // before CatchUp, so that what time alone has changed is saved too.
        var before = captain with { };
        // Comes before the answer, so that a payment can use points that have just grown.
        captain.CatchUp();
        // If this throws, Save isn't reached and the row keeps its old values; the growth is
        // reckoned again at the next request.
        var result = answer();
        if (captain != before)
            Save(captain);
        return result;
    }

    private JsonObject Restore(Captain captain, JsonInput profile)
    {
        captain.Cash = profile.Whole("cash");
        captain.Adamantine = profile.Whole("adamantine");
        captain.Ap = profile.Whole("ap");
        captain.TutorialComplete = profile.Flag("tutorialComplete");
        captain.ReviewComplete = profile.Flag("reviewComplete");
        missions.RestoreSurvival(captain.Id, profile.Part("survival"));
        foreach (var battleship in profile.List("battleships"))
            battleships.Restore(captain.Id, battleship);
        foreach (var mission in profile.List("missions"))
            missions.Restore(captain.Id, mission);
        // Must follow the battleships, since ChooseBattleship looks for the chosen one in the
        // table.
        ChooseBattleship(captain, profile);
        return captain.Reply();
    }

    private void ChooseBattleship(Captain captain, JsonInput fields)
    {
        // This is a place, as in the column place, and not the id of a battleship row.
        var place = fields.Whole("mainBattleship");
        if (!battleships.Owns(captain.Id, place))
            throw Refusal.Unknown("The captain has no such battleship.");
        captain.MainBattleship = place;
    }

    /// <summary>
    /// Gives null for an unknown id. The time is read once, so the whole request sees one moment,
    /// and as local time, by which CatchUp tells the day. Setting Ap leaves ApSince alone here,
    /// because a new captain's points start from 0.
    /// </summary>
    private Captain? Load(int id) => database.Read(
        $"SELECT * FROM captain WHERE id = {id}",
        row => new Captain(id, $"{id}.{row.GetString("secret")}", time.GetLocalNow())
        {
            Cash = row.GetInt32("cash"),
            Adamantine = row.GetInt32("adamantine"),
            Ap = row.GetInt32("ap"),
            ApSince = row.GetInt64("apSince"),
            ApReported = row.GetInt32("apReported"),
            TutorialComplete = row.GetBoolean("tutorialComplete"),
            ReviewComplete = row.GetBoolean("reviewComplete"),
            MainBattleship = row.GetInt32("mainBattleship"),
            LobbyAds = row.GetInt32("lobbyAds"),
            NextLobbyAdAt = row.GetInt64("nextLobbyAdAt"),
            ResultAds = row.GetInt32("resultAds"),
            AdDay = row.GetInt32("adDay"),
        }).SingleOrDefault();

    /// <summary>
    /// A new stored property of Captain must be added both here and in Load. The secret and the uid
    /// are left out: the secret is set at the INSERT, the uid by Bind.
    /// </summary>
    private void Save(Captain captain) => database.Execute(
        $"""
        UPDATE captain SET cash = {captain.Cash}, adamantine = {captain.Adamantine},
            ap = {captain.Ap}, apSince = {captain.ApSince}, apReported = {captain.ApReported},
            tutorialComplete = {captain.TutorialComplete}, reviewComplete = {captain.ReviewComplete},
            mainBattleship = {captain.MainBattleship}, lobbyAds = {captain.LobbyAds},
            nextLobbyAdAt = {captain.NextLobbyAdAt}, resultAds = {captain.ResultAds}, adDay = {captain.AdDay}
        WHERE id = {captain.Id}
        """);
}
