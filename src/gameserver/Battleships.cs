/*
 * Answers requests about a captain's battleships and their items, which are rows of the tables
 * battleship and item. Requests that name a battleship by id pass through Owned, which refuses one
 * that isn't the captain's. Payments change only the Captain object, which Captains.Serve saves
 * after the answer, while battleships and items are written here at once. Restore also serves
 * Captains, for backups and for the first profile.
 */
using System.Linq;
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>The captains' battleships, each with its enhances, skills and turrets.</summary>
internal sealed class Battleships(Database database)
{
    /// <summary>
    /// Each name is at once the key in requests and replies and the value of the column kind.
    /// </summary>
    public static readonly string[] ItemKinds = ["enhances", "skills", "turrets"];

    public JsonObject List(Captain captain, Request request) => new()
    {
        ["battleships"] = new JsonArray([.. database.Records(
            $"SELECT id, label, tier, level FROM battleship WHERE captain = {captain.Id} ORDER BY place")]),
    };

    /// <summary>A battleship that is already owned is answered as it stands.</summary>
    public JsonObject Add(Captain captain, Request request)
    {
        var place = Fleet.PlaceOfBattleship(request.Fields.Text("label"));
        if (!Owns(captain.Id, place))
            Restore(captain.Id, request.Fields);

        // Read back from the table, so a new battleship and one owned before are answered alike,
        // whatever tier or level the request gave.
        var battleship = database.Records(
            $"SELECT id, label, tier, level FROM battleship WHERE captain = {captain.Id} AND place = {place}").Single();
        foreach (var kind in ItemKinds)
            battleship[kind] = Items((long)battleship["id"]!, kind);
        return new() { ["battleship"] = battleship };
    }

    public bool Owns(int captain, int place) =>
        database.Find($"SELECT id FROM battleship WHERE captain = {captain} AND place = {place}") is not null;

    /// <summary>Adds a battleship as a backup holds it. Tier and levels that aren't given are 1.</summary>
    public void Restore(int captain, JsonInput battleship)
    {
        // Only inserts: Add asks Owns first, and Captains deletes the old rows before it restores
        // a backup.
        var label = battleship.Text("label");
        var id = database.Find(
            $"""
            INSERT INTO battleship (captain, place, label, tier, level) VALUES ({captain}, {Fleet.PlaceOfBattleship(label)},
                {label}, {battleship.Whole("tier", least: 1, ifAbsent: 1)}, {battleship.Whole("level", least: 1, ifAbsent: 1)})
            RETURNING id
            """)!.Value;
        foreach (var kind in ItemKinds)
            foreach (var item in battleship.List(kind))
                AddItem(id, kind, item);
    }

    public JsonObject Upgrade(Captain captain, Request request)
    {
        var id = Owned(captain, request);
        // A request with a tier is paid in adamantine and its level is ignored; any other raises
        // the level for cash.
        if (request.Fields.Has("tier"))
        {
            // Pay throws if the purse is too small, so it stands before the UPDATE and the tier
            // stays as it was.
            captain.Pay(adamantine: request.Expenses.Whole("adamantine"));
            database.Execute($"UPDATE battleship SET tier = {request.Fields.Whole("tier", least: 1)} WHERE id = {id}");
        }
        else
        {
            captain.Pay(cash: request.Expenses.Whole("cash"));
            database.Execute($"UPDATE battleship SET level = {request.Fields.Whole("level", least: 1)} WHERE id = {id}");
        }

        return captain.Reply();
    }

    public JsonObject ListItems(Captain captain, Request request, string kind) => new()
    {
        [kind] = Items(Owned(captain, request), kind),
    };

    /// <summary>
    /// The reply's key is the singular: "turrets" becomes "turret".
    /// </summary>
    public JsonObject AddItem(Captain captain, Request request, string kind) => new()
    {
        [kind.TrimEnd('s')] = AddItem(Owned(captain, request), kind, request.Fields),
    };

    public JsonObject UpgradeItem(Captain captain, Request request, string kind)
    {
        var changed = database.Execute(
            $"""
            UPDATE item SET level = {request.Fields.Whole("level", least: 1)}
            WHERE id = {request.Id("item")} AND kind = {kind} AND battleship = {Owned(captain, request)}
            """);
        // No row changed means that the id is unknown, of another kind or on another battleship.
        if (changed == 0)
            throw Refusal.Unknown("The battleship has no such item.");

        captain.Pay(cash: request.Expenses.Whole("cash"));
        return captain.Reply();
    }

    private JsonArray Items(long battleship, string kind) => new([.. database.Records(
        $"SELECT id, label, level FROM item WHERE battleship = {battleship} AND kind = {kind} ORDER BY place, id")]);

    /// <summary>An item that the battleship already has is answered as it stands.</summary>
    private JsonObject AddItem(int battleship, string kind, JsonInput item)
    {
        var label = item.Text("label");
        // The update that changes nothing is there for RETURNING, which gives no row after DO
        // NOTHING, and then Single would throw. An item held at level 4 and sent again with level
        // 1 comes back with level 4.
        return database.Records(
            $"""
            INSERT INTO item (battleship, kind, place, label, level)
            VALUES ({battleship}, {kind}, {Fleet.PlaceOfItem(label)}, {label}, {item.Whole("level", least: 1, ifAbsent: 1)})
            ON CONFLICT DO UPDATE SET label = label
            RETURNING id, label, level
            """).Single();
    }

    /// <summary>
    /// A battleship of another captain gets the same refusal as one that doesn't exist.
    /// </summary>
    private int Owned(Captain captain, Request request) =>
        database.Find($"SELECT id FROM battleship WHERE id = {request.Id("battleship")} AND captain = {captain.Id}")
        ?? throw Refusal.Unknown("The captain has no such battleship.");
}
