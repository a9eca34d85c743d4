/*
 * Loads mission and survival records from the game server and reports the start, end and opening
 * of a mission back to it. A method sends its request through Get, Put or Post and stops when that
 * gives null; otherwise it copies the answer over the local record, so the server's numbers
 * replace the game's own. StartMission and EndOfMission address a mission by its ServerId, so
 * GetMissions or OpenNewMission has to fill that in first.
 */
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Halvern.Ads;
using Tarn.Json;

public sealed partial class ServerManager
{
    // JSON has no infinity.
    private const double NeverCleared = 1e12;

    /// <summary>Loads the results of all open missions; on each track the player is at the mission played last.</summary>
    public void GetMissions()
    {
        // The loop below adds each rank to this sum, so without the reset a second load would
        // count the ranks twice.
        Player.TotalMissionRank = 0;
        if (Get(MethodUrlType.GET_Missions) is not { } result)
            return;

        // The newest play date seen so far on each track, keyed by IsExtra. As it starts at 0, a
        // mission with playDate 0 never moves the cursor; of two equal dates the first in the list
        // wins.
        var latestPlays = new Dictionary<bool, long> { [false] = 0, [true] = 0 };
        foreach (var mission in result["missions"].AsArray!)
        {
            var label = mission!["label"].AsString;
            if (!ChapterTable.Instance.HasMission(label))
                continue;

            var at = ChapterTable.Instance.GetMissionChapterInfo(label);
            var playDate = (long)mission["playDate"].AsNumber;
            if (playDate > latestPlays[at.IsExtra])
            {
                latestPlays[at.IsExtra] = playDate;
                // The chapter goes up by one, the mission index doesn't: ChapterIndex 0 and
                // MissionIndex 2 set chapter 1, mission 2. A later entry with a newer date sets it
                // again.
                Player._playerData.Track(at.IsExtra).Set(at.Difficulty, at.ChapterIndex + 1, at.MissionIndex);
            }

            var taken = Player._playerData.FindMission(label);
            Take(mission, taken);
            Player.TotalMissionRank += taken.Rank;
            if (taken.IsCleared && MissionTable.Instance.GetMissionData(label) is { } data)
                Player.InitUnlockFlags(data.UnlockFlags);
        }
    }

    public void GetSurvivalMission()
    {
        if (Get(MethodUrlType.GET_SurvivalMission) is not { } result)
            return;

        Player.Survival.PlayCount = ToInt(result["survival"]["playCount"]);
        Take(result["survival"], Player.Survival);
    }

    public bool OpenNewMission(string missionId) => OpenNewMission(missionId, Player._playerData.FindMission(missionId));

    /// <summary>Opens the mission to which the cursor has moved.</summary>
    public bool OpenNewMission(MissionInfo missionInfo) => OpenNewMission(missionInfo.MissionId, missionInfo.Result);

    /// <summary>Pays for the mission and counts the play.</summary>
    public bool StartMission(MissionInfo missionInfo)
    {
        // Data must not be null here. The play count goes out as it stands, and the answer brings
        // the new one.
        var body = Start(missionInfo.PlayCount, missionInfo.Data!.Ap);
        if (Put(MethodUrlType.PUT_StartMission, body, At(missionInfo)) is not { } result)
            return false;

        Player.ActPoint = ToInt(result["captain"]["resource"]["ap"]);
        missionInfo.PlayCount = ToInt(result["mission"]["playCount"]);
        InterstitialAdService.Instance.ShowInterstitial();
        return true;
    }

    /// <summary>
    /// The caller must set ClearCount and Rank on missionInfo before the call, because they are
    /// sent from there. The best time isn't worked out here: clearTime goes out, and BestTime is
    /// whatever comes back.
    /// </summary>
    public bool EndOfMission(MissionInfo missionInfo, float clearTime)
    {
        var fields = new JsonObject
        {
            ["clearCount"] = missionInfo.ClearCount,
            ["clearTime"] = clearTime,
            ["rank"] = missionInfo.Rank,
        };
        if (Put(MethodUrlType.PUT_EndOfMission, new() { ["fields"] = fields }, At(missionInfo)) is not { } result)
            return false;

        missionInfo.ClearCount = ToInt(result["mission"]["clearCount"]);
        missionInfo.BestTime = ToBestTime(result["mission"]);
        missionInfo.Rank = ToInt(result["mission"]["rank"], most: 3);
        return true;
    }

    /// <summary>Pays for a survival run and counts it.</summary>
    public bool StartSurvivalMission(SurvivalInfo survivalInfo, int costAP)
    {
        if (Put(MethodUrlType.PUT_StartSurvival, Start(survivalInfo.PlayCount, costAP)) is not { } result)
            return false;

        Player.ActPoint = ToInt(result["captain"]["resource"]["ap"]);
        survivalInfo.PlayCount = ToInt(result["survival"]["playCount"]);
        InterstitialAdService.Instance.ShowInterstitial();
        return true;
    }

    public bool EndOfSurvivalMission(
        SurvivalInfo survivalInfo, float playTime, int incomePowerstone, IReadOnlyList<SurvivalRewardData> specialRewards)
    {
        // The stones of the run and of the special rewards go out as one sum: 30 with rewards of
        // 10 and 5 gives cash 45, and an empty list leaves 30.
        var body = new JsonObject
        {
            ["fields"] = new JsonObject
            {
                ["clearCount"] = survivalInfo.CompleteCount,
                ["lastTime"] = playTime,
                ["rewardLevel"] = survivalInfo.RewardLevel,
            },
            ["incomes"] = new JsonObject { ["cash"] = incomePowerstone + specialRewards.Sum(reward => reward.PowerStone) },
        };
        if (Put(MethodUrlType.PUT_EndOfSurvival, body) is not { } result)
            return false;

        Player.SetCash(CashType.OutGamePowerstone, ToInt(result["captain"]["resource"]["cash"]));
        Take(result["survival"], survivalInfo);
        return true;
    }

    /// <summary>
    /// Fills the given record in place, including the ServerId that a later StartMission puts into
    /// its address.
    /// </summary>
    private bool OpenNewMission(string missionId, MissionResult missionResult)
    {
        var fields = new JsonObject { ["label"] = missionId };
        if (Post(MethodUrlType.POST_OpenNewMission, new() { ["fields"] = fields }) is not { } result)
            return false;

        Take(result["mission"], missionResult);
        _logger.Info("새 미션 오픈 완료 : " + missionId);
        return true;
    }

    private static ReplaceItem At(MissionInfo mission) => new(":missionId", mission.ServerId);

    private static JsonObject Start(int playCount, int ap) => new()
    {
        ["fields"] = new JsonObject { ["playCount"] = playCount },
        ["expenses"] = new JsonObject { ["ap"] = ap },
    };

    private static void Take(JsonValue mission, MissionResult missionResult)
    {
        missionResult.ServerId = ToInt(mission["id"]);
        missionResult.PlayCount = ToInt(mission["playCount"]);
        missionResult.ClearCount = ToInt(mission["clearCount"]);
        missionResult.BestTime = ToBestTime(mission);
        // A rank outside 0 to 3 is brought to the nearer end, so 7 adds only 3 to
        // TotalMissionRank.
        missionResult.Rank = ToInt(mission["rank"], most: 3);
    }

    /// <summary>
    /// Leaves PlayCount alone; the callers that need it set it themselves.
    /// </summary>
    private static void Take(JsonValue survival, SurvivalInfo survivalInfo)
    {
        survivalInfo.CompleteCount = ToInt(survival["clearCount"]);
        survivalInfo.LastTime = ToTime(survival["lastTime"]);
        survivalInfo.BestTime = ToTime(survival["bestTime"]);
        survivalInfo.RewardLevel = ToInt(survival["rewardLevel"], most: SurvivalRewardTable.Instance.MaxLevel);
    }

    /// <summary>
    /// From 1e12 upwards a time means no clear and becomes infinity, which any real time beats.
    /// ToTime alone would cap it at LongestTime, and it would look like a real record.
    /// </summary>
    private static float ToBestTime(JsonValue mission) =>
        mission["bestTime"].AsNumber < NeverCleared ? ToTime(mission["bestTime"]) : float.PositiveInfinity;
}
