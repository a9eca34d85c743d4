using System;
using System.Linq;
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>The missions that captains have opened, and their survival runs.</summary>
internal sealed class Missions(Database database)
{
    // JSON has no infinity; the client shows no time for a mission that still has this one.
    private const double NeverCleared = 1e12;

    public JsonObject List(Captain captain, Request request) => new()
    {
        ["missions"] = new JsonArray([.. database.Records(
            $"SELECT id, label, playCount, clearCount, bestTime, rank, playDate FROM mission WHERE captain = {captain.Id} ORDER BY id")]),
    };

    /// <summary>A new mission counts as the latest play, so that the next start of the game offers it. One that is open is answered as it stands.</summary>
    public JsonObject Open(Captain captain, Request request) => new()
    {
        ["mission"] = database.Records(
            $"""
            INSERT INTO mission (captain, label, playCount, clearCount, bestTime, rank, playDate)
            VALUES ({captain.Id}, {request.Fields.Text("label")}, 0, 0, {NeverCleared}, 0, {LatestPlay(captain)})
            ON CONFLICT DO UPDATE SET label = label
            RETURNING id, label, playCount, clearCount, bestTime, rank, playDate
            """).Single(),
    };

    public JsonObject StartOrEnd(Captain captain, Request request) =>
        request.Fields.Has("playCount") ? Start(captain, request) : End(captain, request);

    /// <summary>Adds a mission as a backup holds it.</summary>
    public void Restore(int captain, JsonInput mission) => database.Execute(
        $"""
        INSERT INTO mission (captain, label, playCount, clearCount, bestTime, rank, playDate)
        VALUES ({captain}, {mission.Text("label")}, {mission.Whole("playCount")}, {mission.Whole("clearCount")},
            {mission.Seconds("bestTime")}, {mission.Whole("rank", most: 3)}, {mission.Milliseconds("playDate")})
        """);

    public JsonObject Survival(Captain captain, Request request) => new()
    {
        ["survival"] = database.Records(
            $"SELECT playCount, clearCount, bestTime, lastTime, rewardLevel FROM survival WHERE captain = {captain.Id}").Single(),
    };

    public JsonObject StartSurvival(Captain captain, Request request)
    {
        captain.Pay(ap: request.Expenses.Whole("ap"));
        database.Execute($"UPDATE survival SET playCount = {request.Fields.Whole("playCount")} WHERE captain = {captain.Id}");
        var result = Survival(captain, request);
        result["captain"] = captain.ReportAp();
        return result;
    }

    public JsonObject EndSurvival(Captain captain, Request request)
    {
        var time = request.Fields.Seconds("lastTime");
        captain.Earn(cash: request.Incomes.Whole("cash"));
        database.Execute(
            $"""
            UPDATE survival SET clearCount = {request.Fields.Whole("clearCount")},
                lastTime = {time}, bestTime = MAX(bestTime, {time}),
                rewardLevel = MAX(rewardLevel, {request.Fields.Whole("rewardLevel")})
            WHERE captain = {captain.Id}
            """);
        var result = Survival(captain, request);
        result["captain"] = captain.ToJson();
        return result;
    }

    public void RestoreSurvival(int captain, JsonInput survival) => database.Execute(
        $"""
        INSERT OR REPLACE INTO survival (captain, playCount, clearCount, bestTime, lastTime, rewardLevel)
        VALUES ({captain}, {survival.Whole("playCount")}, {survival.Whole("clearCount")},
            {survival.Seconds("bestTime")}, {survival.Seconds("lastTime")}, {survival.Whole("rewardLevel")})
        """);

    private JsonObject Start(Captain captain, Request request)
    {
        var mission = Change(
            $"""
            UPDATE mission SET playCount = {request.Fields.Whole("playCount")}, playDate = {LatestPlay(captain)}
            WHERE id = {request.Id("mission")} AND captain = {captain.Id}
            RETURNING id, label, playCount, clearCount, bestTime, rank, playDate
            """);
        captain.Pay(ap: request.Expenses.Whole("ap"));
        return new() { ["captain"] = captain.ReportAp(), ["mission"] = mission };
    }

    private JsonObject End(Captain captain, Request request) => new()
    {
        ["mission"] = Change(
            $"""
            UPDATE mission SET clearCount = {request.Fields.Whole("clearCount")},
                bestTime = MIN(bestTime, {request.Fields.Seconds("clearTime")}),
                rank = MAX(rank, {request.Fields.Whole("rank", most: 3)})
            WHERE id = {request.Id("mission")} AND captain = {captain.Id}
            RETURNING id, label, playCount, clearCount, bestTime, rank, playDate
            """),
    };

    /// <summary>Now, or just after the play before it, where the clock was put back since.</summary>
    private long LatestPlay(Captain captain) => Math.Max(captain.Time, database.Read(
        $"SELECT IFNULL(MAX(playDate), 0) + 1 FROM mission WHERE captain = {captain.Id}", row => row.GetInt64(0)).Single());

    private JsonObject Change(FormattableString sql) =>
        database.Records(sql).SingleOrDefault() ?? throw Refusal.Unknown("The captain hasn't opened such a mission.");
}
