/*
 * Handles the captain's account: signing in, binding a game-services user, the purse, reward
 * timers and a few progress marks. Login and SignIn both end in Welcome, which stores the user id
 * and token and fills the profile from the reply. Later calls send a change and then copy the
 * server's answer into Player, so the profile follows the server; when a request gives null,
 * Player stays as it was. RestoreProfile goes the other way and sends a whole profile, built by
 * the Describe methods.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Http;

namespace Halvern;

using Engine;
using Tarn.Json;

public sealed partial class ServerManager
{
    /// <summary>
    /// The Clock.WallNow time, in seconds, before which GetCaptain returns without asking; 0 at
    /// first.
    /// </summary>
    private float _nextCaptainAt;

    /// <summary>What the server says to an account that shall belong to this captain.</summary>
    public enum AuthenticationType
    {
        at_200 = 0,

        /// <summary>The account belongs to another captain.</summary>
        at_401 = 1,

        /// <summary>It failed; the player reads why.</summary>
        at_400 = 2,
        at_MAX = 3,
    }

    /// <summary>Signs in the captain of this device; the first time makes one.</summary>
    public bool Login() =>
        Welcome(Get(MethodUrlType.GET_Login, new(":uuid", _uuID), new(":marketInfo", MarketInfo)));

    /// <summary>Signs in the captain of a game-services user.</summary>
    public bool SignIn(string strUID) => Welcome(Put(MethodUrlType.PUT_SignIn, Account(strUID)));

    /// <summary>Binds a game-services user to the captain.</summary>
    public AuthenticationType Authentication(string strUID)
    {
        // Calls Exchange rather than Put to see the raw reply, since the status code is needed to
        // tell a 401 from other failures.
        var reply = Exchange(MethodUrlType.PUT_Authentication, HttpMethod.Put, Account(strUID), []);
        if (reply is not null && reply["status"]["code"] == 401)
            return AuthenticationType.at_401;
        // Only a reply that isn't a 401 gets here, a missing one included; Result's null stands
        // for failure.
        return Result(MethodUrlType.PUT_Authentication, reply) is null ? AuthenticationType.at_400 : AuthenticationType.at_200;
    }

    /// <summary>Hears what has grown since: action points and rewards. A second call within a second asks nobody.</summary>
    public void GetCaptain()
    {
        if (Clock.WallNow < _nextCaptainAt)
            return;

        // Set before the request, so a failed one also starts the wait. After a call at 10.0, one
        // at 10.5 returns at once and one at 11.0 asks again.
        _nextCaptainAt = Clock.WallNow + 1;
        if (Get(MethodUrlType.GET_Captain) is not { } result)
            return;

        // Of the purse only the action points are taken here; cash and adamantine stay as they
        // are.
        Player.ActPoint = ToInt(result["captain"]["resource"]["ap"]);
        TakeRewardTimes(result["captain"]);
        _logger.Info("캡틴 정보 확인 완료");
    }

    /// <summary>
    /// True means that the server answered; the mark itself is copied from the reply, not assumed.
    /// ReviewComplete works the same way.
    /// </summary>
    public bool TutorialComplete()
    {
        if (PutCaptain(MethodUrlType.PUT_TutorialComplete, "tutorialComplete", true) is not { } captain)
            return false;

        Player.TutorialComplete = captain["tutorialComplete"].AsBoolean;
        return true;
    }

    public bool ReviewComplete()
    {
        if (PutCaptain(MethodUrlType.PUT_ReviewComplete, "reviewComplete", true) is not { } captain)
            return false;

        Player.ReviewComplete = captain["reviewComplete"].AsBoolean;
        return true;
    }

    public bool ChooseMainBattleship(int index)
    {
        if (PutCaptain(MethodUrlType.PUT_ChooseMainBattleship, "mainBattleship", index) is not { } captain)
            return false;

        // The reply's index decides, with the last battleship as the upper bound given to ToInt.
        Player.ChooseMainBattleship(ToInt(captain["mainBattleship"], most: Player.Battleships.Length - 1));
        return true;
    }

    /// <summary>Tells the server the new totals of the purse.</summary>
    public bool RewardOfCaptainResource(int powerstone, int adamantine, int ap)
    {
        var fields = new JsonObject { ["cash"] = powerstone, ["adamantine"] = adamantine, ["ap"] = ap };
        if (Put(MethodUrlType.PUT_RewardOfCaptainResource, new() { ["fields"] = fields }) is not { } result)
            return false;

        // The totals in the reply replace the local purse, even where they differ from those sent.
        TakePurse(result["captain"]);
        return true;
    }

    /// <summary>Counts a reward of the lobby and hears when there is the next one.</summary>
    public bool WatchLobbyAd()
    {
        if (Put(MethodUrlType.PUT_WatchLobbyAD, []) is not { } result)
            return false;

        TakeRewardTimes(result["captain"]);
        return true;
    }

    public bool WatchResultAd()
    {
        if (Put(MethodUrlType.PUT_WatchResultAD, []) is not { } result)
            return false;

        // Takes just this count from the reply; the cooldowns and the lobby count are left alone.
        Player.ResultAdRemaindCount = ToInt(result["captain"]["resultAdsUsableCnt"]);
        return true;
    }

    /// <summary>Puts the progress of a backup in place of what the server has.</summary>
    internal bool RestoreProfile(PlayerData profile, IReadOnlySet<string> openMissions) => Put(MethodUrlType.PUT_Profile, new()
    {
        ["fields"] = new JsonObject
        {
            ["cash"] = profile.GetCash(CashType.OutGamePowerstone),
            ["adamantine"] = profile.GetCash(CashType.TierUPCash),
            ["ap"] = profile.ActPoint,
            ["tutorialComplete"] = profile.TutorialComplete,
            ["reviewComplete"] = profile.ReviewComplete,
            ["mainBattleship"] = profile.SelectedBattleshipIndex,
            ["survival"] = new JsonObject
            {
                ["playCount"] = profile.Survival.PlayCount,
                ["clearCount"] = profile.Survival.CompleteCount,
                ["bestTime"] = profile.Survival.BestTime,
                ["lastTime"] = profile.Survival.LastTime,
                ["rewardLevel"] = profile.Survival.RewardLevel,
            },
            ["battleships"] = new JsonArray(profile.Battleships
                .Select((battleship, i) => (battleship, i))
                .Where(ship => !ship.battleship.IsLocked)
                .Select(ship => Describe(ship.battleship, profile.SkillArray[ship.i].Infos, profile.TurretsArray[ship.i].Infos))),
            ["missions"] = new JsonArray(Describe(profile.Story, openMissions).Concat(Describe(profile.Extra, openMissions))),
        },
    }) is not null;

    /// <summary>
    /// The body that SignIn and Authentication share: it ties the user's id to this device.
    /// </summary>
    private JsonObject Account(string strUID) => new() { ["deviceId"] = _uuID, ["deviceType"] = MarketInfo, ["uid"] = strUID };

    /// <summary>
    /// A null result leaves the former user id, token and profile in place.
    /// </summary>
    private bool Welcome(JsonValue? result)
    {
        if (result is null)
            return false;

        var captain = result["captain"];
        _serverUserId = captain["id"].AsString;
        _loginToken = result["token"].AsString;
        TakePurse(captain);
        TakeRewardTimes(captain);
        Player.TutorialComplete = captain["tutorialComplete"].AsBoolean;
        Player.ChooseMainBattleship(ToInt(captain["mainBattleship"], most: Player.Battleships.Length - 1));
        Player.ReviewComplete = captain["reviewComplete"].AsBoolean;
        return true;
    }

    /// <summary>
    /// Sends a single field, as in {fields: {mainBattleship: 2}}, refreshes the reward timers and
    /// hands back the captain, from which the caller reads the field it changed.
    /// </summary>
    private JsonValue? PutCaptain(MethodUrlType type, string field, JsonValue value)
    {
        if (Put(type, new() { ["fields"] = new JsonObject { [field] = value } }) is not { } result)
            return null;

        TakeRewardTimes(result["captain"]);
        return result["captain"];
    }

    /// <summary>
    /// This pairing of keys and currencies is also used by Upgrade and RestoreProfile; change it in
    /// all of them together.
    /// </summary>
    private static void TakePurse(JsonValue captain)
    {
        var resource = captain["resource"];
        Player.SetCash(CashType.OutGamePowerstone, ToInt(resource["cash"]));
        Player.SetCash(CashType.TierUPCash, ToInt(resource["adamantine"]));
        Player.ActPoint = ToInt(resource["ap"]);
    }

    /// <summary>
    /// The server counts in milliseconds, the profile in seconds. Replies passed here need both the
    /// "extra" object and the two counters beside it.
    /// </summary>
    private static void TakeRewardTimes(JsonValue captain)
    {
        Player.LobbyADRemaindCoolTime = ToSeconds(captain["extra"]["remainingMillisForAdsWatching"]);
        Player.APRemaindCoolTime = ToSeconds(captain["extra"]["remainingMillisForApReward"]);
        Player.ResultAdRemaindCount = ToInt(captain["resultAdsUsableCnt"]);
        Player.LobbyAdRemaindCount = ToInt(captain["lobbyAdsUsableCnt"]);
    }

    /// <summary>
    /// Skills and turrets are passed in because they lie in arrays beside the battleships.
    /// RestoreProfile numbers the ships before it filters out locked ones, so if ship 0 is locked,
    /// ship 1 still gets the arrays at index 1.
    /// </summary>
    private static JsonObject Describe(BattleshipInfo battleship, SkillInfo[] skills, TurretInfo[] turrets) => new()
    {
        ["label"] = battleship.UniqueId,
        ["tier"] = battleship.UpgradeValue,
        ["level"] = battleship.Modules[0].UpgradeValue,
        ["enhances"] = Describe(battleship.Enhances),
        ["skills"] = Describe(skills),
        ["turrets"] = Describe(turrets),
    };

    /// <summary>
    /// Locked items are left out. That covers level 0, where an UpgradeInfo&lt;T&gt; has no Data
    /// and so counts as locked.
    /// </summary>
    private static JsonArray Describe(IEnumerable<UpgradeInfo> items) => new(items
        .Where(item => !item.IsLocked)
        .Select(item => new JsonObject { ["label"] = item.UniqueId, ["level"] = item.UpgradeValue }));

    /// <summary>
    /// A mission is sent if it is open, was played or was cleared; the rest are omitted to keep
    /// untouched missions out of the request.
    /// </summary>
    private static IEnumerable<JsonObject> Describe(MissionTrack track, IReadOnlySet<string> openMissions) =>
        from mission in track.Missions().SelectMany(missions => missions)
        where openMissions.Contains(mission.Id) || mission.Result.PlayCount > 0 || mission.Result.IsCleared
        select new JsonObject
        {
            // Without a clear, bestTime is NeverCleared, which also caps real times. The playDate
            // is 1 for the result at the track's current chapter and mission index and 0 for
            // others, so it marks a position, not a date.
            ["label"] = mission.Id,
            ["playCount"] = mission.Result.PlayCount,
            ["clearCount"] = mission.Result.ClearCount,
            ["bestTime"] = mission.Result.IsCleared ? Math.Min(mission.Result.BestTime, NeverCleared) : NeverCleared,
            ["rank"] = mission.Result.Rank,
            ["playDate"] = mission.Result == track.Chapter.MissionResults[track.MissionIndex] ? 1 : 0,
        };
}
