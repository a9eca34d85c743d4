/*
 * Keeps the player's battleships and their enhances, skills and turrets in step with the game
 * server. GetBattleships fetches the ships first and then the items of each, because the item
 * requests carry the ship's ServerId, which the first reply delivers. Additions post labels and
 * take ids and levels from the reply; upgrades put the new level with its cost and take back only
 * the purse. A null from Get, Post or Put ends the method before it changes the profile.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.Json;

public sealed partial class ServerManager
{
    /// <summary>
    /// Loads the battleships that the captain owns with all their items. The server lists enhances and skills in the
    /// profile's order. What the profile has no place for is passed over.
    /// </summary>
    public void GetBattleships()
    {
        if (Get(MethodUrlType.GET_Battleships) is not { } result)
            return;

        foreach (var reply in result["battleships"].AsArray!)
        {
            var label = reply!["label"].AsString;
            // The index is kept, not just the ship: it also picks the module table's flags and the
            // ship's skill and turret arrays, so these have to follow the order of
            // Player.Battleships.
            var i = Array.FindIndex(Player.Battleships, known => known.UniqueId == label);
            if (i < 0)
                continue;

            var battleship = Player.Battleships[i];
            // Has to come first: the flags below depend on the tier and level stored here, and the
            // item requests on the ServerId.
            Take(reply, battleship);
            _logger.Info($"전함 정보 확인 name :{label}\n티어 : {battleship.UpgradeValue}\n레벨 : {battleship.Modules[0].UpgradeValue}");

            Player.InitUnlockFlag("Battleship_" + label);
            Player.InitUnlockFlags(BattleshipModuleTable.Instance.GetUnlockFlags(i, battleship.Modules[0].UpgradeValue));
            Player.InitUnlockFlags(BattleshipTable.Instance.GetUnlockFlags(label, battleship.UpgradeValue));
            GetEnhances(i);
            GetSkills(i);
            GetTurrets(i);
        }
    }

    /// <summary>Gives the captain a battleship with the items that it starts with.</summary>
    public bool AddBattleship(string name, int tier, string[] enhances, string[] skills, string[] turrets)
    {
        var fields = new JsonObject
        {
            ["label"] = name,
            ["tier"] = tier,
            ["enhances"] = Labels(enhances),
            ["skills"] = Labels(skills),
            ["turrets"] = Labels(turrets),
        };
        if (Post(MethodUrlType.POST_AddBattleship, new() { ["fields"] = fields }) is not { } result)
            return false;

        // The profile is filled from the reply, not from the arguments, so it holds the ids and
        // levels that the server settled on.
        var reply = result["battleship"];
        var label = reply["label"].AsString;
        var battleship = Player.FindBattleship(label);
        Take(reply, battleship);
        // Enhances and skills are matched by position, turrets by label; only the turrets may come
        // in another order than the profile's.
        TakeInOrder(reply["enhances"], battleship.Enhances);
        TakeInOrder(reply["skills"], Player.FindSkills(label));
        TakeByLabel(reply["turrets"], Player.FindTurrets(label));
        Note("터렛", battleship, reply["turrets"]);
        _logger.Info("베틀쉽 추가 완료 : " + label);
        return true;
    }

    public bool AddDreadnought() => AddBattleship("Dreadnought", 3,
        ["Battleship_PhysicalTurret", "Battleship_OpticalTurret", "Battleship_PowerStone"], ["AMT"], ["Dread_Vulcan", "Dread_LaserVulcan"]);

    public bool AddNautilus() => AddBattleship("Nautilus", 3,
        ["Battleship_CoreTech", "Battleship_CoreTech_OpticalTurret", "Battleship_CoreTech_PowerStone"], ["StaticField"], ["Nau_LaserVulcan"]);

    /// <summary>Gives the selected battleship an enhance, if it is one of its own.</summary>
    public bool AddEnhance(string name)
    {
        var battleship = Player.Battleship;
        // An enhance that the ship doesn't have gives false without a request, whereas an unknown
        // skill or turret makes Find throw.
        if (Array.Find(battleship.Enhances, enhance => enhance.UniqueId == name) is not { } enhance
            || !AddItem(MethodUrlType.POST_AddEnhance, battleship, "enhance", enhance))
            return false;

        _logger.Info("인헨스 추가 완료 Name : " + name);
        return true;
    }

    /// <summary>Gives the selected battleship a skill.</summary>
    public bool AddSkill(string name) => AddSkill(name, Player.SelectedBattleshipIndex);

    /// <summary>Gives the selected battleship a turret.</summary>
    public bool AddTurret(string name) => AddTurret(name, Player.SelectedBattleshipIndex);

    /// <summary>
    /// Like the level upgrades below, this sends the new value and updates the purse but doesn't
    /// touch the local value; that is left to the caller once it gets true.
    /// </summary>
    public bool UpgradeTierOfBattleship(int upgradedTier, int cost) =>
        Upgrade(MethodUrlType.PUT_UpgradeTierOfBattleship, "tier", upgradedTier, CashType.TierUPCash, cost);

    public bool UpgradeLevelOfBattleship(int upgradedLevel, int cost) =>
        Upgrade(MethodUrlType.PUT_UpgradeLevelOfBattleship, "level", upgradedLevel, CashType.OutGamePowerstone, cost);

    public bool UpgradeLevelOfEnhance(int upgradedLevel, int cost, int enhanceServerId) =>
        Upgrade(MethodUrlType.PUT_UpgradeLevelOfEnhance, "level", upgradedLevel, CashType.OutGamePowerstone, cost,
            new ReplaceItem(":enhanceId", enhanceServerId));

    /// <summary>
    /// The address also names the selected battleship, so the skill has to be one of that ship's.
    /// The same holds for enhances and turrets.
    /// </summary>
    public bool UpgradeLevelOfSkill(int upgradedLevel, int cost, int skillServerId) =>
        Upgrade(MethodUrlType.PUT_UpgradeLevelOfSkill, "level", upgradedLevel, CashType.OutGamePowerstone, cost,
            new ReplaceItem(":skillId", skillServerId));

    public bool UpgradeLevelOfTurret(int upgradedLevel, int cost, int turretServerId) =>
        Upgrade(MethodUrlType.PUT_UpgradeLevelOfTurret, "level", upgradedLevel, CashType.OutGamePowerstone, cost,
            new ReplaceItem(":turretId", turretServerId));

    /// <summary>
    /// Find runs before AddItem is entered, so a wrong name throws KeyNotFoundException and no
    /// request is sent.
    /// </summary>
    internal bool AddSkill(string name, int battleshipIndex) => AddItem(
        MethodUrlType.POST_AddSkill, Player.FindBattleship(battleshipIndex), "skill",
        Find(Player.FindSkills(battleshipIndex), name, "스킬명이 잘못되었습니다."));

    internal bool AddTurret(string name, int battleshipIndex) => AddItem(
        MethodUrlType.POST_AddTurret, Player.FindBattleship(battleshipIndex), "turret",
        Find(Player.FindTurrets(battleshipIndex), name, "터렛명이 잘못되었습니다."));

    private void GetEnhances(int battleshipIndex)
    {
        var battleship = Player.FindBattleship(battleshipIndex);
        if (Get(MethodUrlType.GET_Enhances, At(battleship)) is not { } result)
            return;

        TakeInOrder(result["enhances"], battleship.Enhances);
        Note("인헨스", battleship, result["enhances"]);
    }

    private void GetSkills(int battleshipIndex)
    {
        var battleship = Player.FindBattleship(battleshipIndex);
        if (Get(MethodUrlType.GET_Skills, At(battleship)) is not { } result)
            return;

        TakeInOrder(result["skills"], Player.FindSkills(battleshipIndex));
        Note("스킬", battleship, result["skills"]);
        // Goes through the reply, not the local array, so a skill that TakeInOrder had no place
        // for still sets its flag.
        foreach (var skill in result["skills"].AsArray!)
            Player.InitUnlockFlag("ActiveSkill_" + skill!["label"].AsString);
    }

    private void GetTurrets(int battleshipIndex)
    {
        var battleship = Player.FindBattleship(battleshipIndex);
        if (Get(MethodUrlType.GET_Turrets, At(battleship)) is not { } result)
            return;

        TakeByLabel(result["turrets"], Player.FindTurrets(battleshipIndex));
        Note("터렛", battleship, result["turrets"]);
        // A turret's flag is its bare label, while battleships and skills put a prefix before
        // theirs.
        foreach (var turret in result["turrets"].AsArray!)
            Player.InitUnlockFlag(turret!["label"].AsString);
    }

    /// <summary>
    /// Logs the level as the server sent it, before ToLevel applies its bounds.
    /// </summary>
    private void Note(string kind, BattleshipInfo battleship, JsonValue items)
    {
        foreach (var item in items.AsArray!)
            _logger.Info($"{kind} 정보 확인 : {battleship.UniqueId}\nName :{item!["label"].AsString}\nLevel : {item["level"].AsString}");
    }

    /// <summary>
    /// The kind is the key under which the reply holds the new item, such as "skill"; its id and
    /// level go into info, which is the profile's own object.
    /// </summary>
    private bool AddItem(MethodUrlType type, BattleshipInfo battleship, string kind, UpgradeInfo info)
    {
        var fields = new JsonObject { ["label"] = info.UniqueId };
        if (Post(type, new() { ["fields"] = fields }, At(battleship)) is not { } result)
            return false;

        Take(result[kind], info);
        return true;
    }

    /// <summary>Buys a level for the selected battleship or one of its items.</summary>
    private bool Upgrade(
        MethodUrlType type, string field, int value, CashType currency, int cost, params ReadOnlySpan<ReplaceItem> item)
    {
        // One key serves twice: it names the expense in the request and the new total in the
        // reply. Every currency but TierUPCash counts as "cash".
        var purse = currency == CashType.TierUPCash ? "adamantine" : "cash";
        // Raising a skill to level 4 for 300 sends fields {level: 4} and expenses {cash: 300}.
        var body = new JsonObject
        {
            ["fields"] = new JsonObject { [field] = value },
            ["expenses"] = new JsonObject { [purse] = cost },
        };
        // The ship's id fills the address first, then the item's; for the ship's own tier or level
        // there is no second one.
        if (Put(type, body, [At(Player.Battleship), .. item]) is not { } result)
            return false;

        // Takes the server's total instead of subtracting the cost here, so the purse can't drift
        // from the server's.
        Player.SetCash(currency, ToInt(result["captain"]["resource"][purse]));
        return true;
    }

    /// <summary>
    /// ServerId is -1 until a Take has stored the real one, so the ship must have been loaded or
    /// added before.
    /// </summary>
    private static ReplaceItem At(BattleshipInfo battleship) => new(":battleshipId", battleship.ServerId);

    private static JsonArray Labels(string[] ids) => new(ids.Select(id => new JsonObject { ["label"] = id }));

    private static UpgradeInfo Find(UpgradeInfo[] infos, string uniqueId, string error) =>
        Array.Find(infos, info => info.UniqueId == uniqueId) ?? throw new KeyNotFoundException(error + uniqueId);

    /// <summary>
    /// Stops at the shorter list. With three items and two infos the third item is dropped; with
    /// one item the second info keeps its old id and level.
    /// </summary>
    private static void TakeInOrder(JsonValue items, UpgradeInfo[] infos)
    {
        for (var i = 0; i < Math.Min(items.Length, infos.Length); i++)
            Take(items[i]!, infos[i]);
    }

    /// <summary>
    /// Labels that the profile doesn't know are skipped, and turrets missing from the reply stay as
    /// they were.
    /// </summary>
    private static void TakeByLabel(JsonValue items, TurretInfo[] infos)
    {
        foreach (var item in items.AsArray!)
        {
            if (Array.Find(infos, info => info.UniqueId == item!["label"].AsString) is { } known)
                Take(item!, known);
        }
    }

    private static void Take(JsonValue item, UpgradeInfo info)
    {
        info.ServerId = ToInt(item["id"]);
        info.UpgradeValue = ToLevel(item["level"], info);
    }

    /// <summary>
    /// A BattleshipInfo is an UpgradeInfo too, so the argument's declared type decides between the
    /// overloads. Here the ship's own value is the tier, and "level" belongs to its first module.
    /// </summary>
    private static void Take(JsonValue reply, BattleshipInfo battleship)
    {
        battleship.ServerId = ToInt(reply["id"]);
        battleship.UpgradeValue = ToLevel(reply["tier"], battleship);
        battleship.Modules[0].UpgradeValue = ToLevel(reply["level"], battleship.Modules[0]);
    }

    /// <summary>
    /// The upper bound matches the setter of UpgradeValue, which throws for anything above
    /// MaxValue.
    /// </summary>
    private static int ToLevel(JsonValue level, UpgradeInfo info) => ToInt(level, least: 1, most: info.MaxValue);
}
