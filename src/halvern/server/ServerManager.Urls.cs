/*
 * Maps each request to its address on the server. A caller names a MethodUrlType; BuildUrl looks
 * up the path in UrlDict, puts the signed-in user's id in place of :id, then the value of each
 * ReplaceItem in place of its placeholder, and adds the timestamp. A new request needs both an
 * enum member and an entry in UrlDict.
 */
using System.Collections.Generic;
using System.Globalization;

namespace Halvern;

public sealed partial class ServerManager
{
    /// <summary>
    /// BuildUrl fills in :id by itself, so callers pass items for the other placeholders. It
    /// replaces plain text, :id first, so a new placeholder that began with :id would be broken.
    /// </summary>
    private const string Captain = "/api/v1/captains/:id";
    private const string Battleship = Captain + "/battleships/:battleshipId";

    /// <summary>
    /// Some requests share an address and differ in HTTP method or body: PUT_StartMission sends
    /// expenses and PUT_EndOfMission a clear time to the same mission. The login path already has a
    /// query, so BuildUrl joins the timestamp to it with an ampersand.
    /// </summary>
    private static readonly Dictionary<MethodUrlType, string> UrlDict = new()
    {
        [MethodUrlType.GET_Login] = "/api/v1/login?deviceId=:uuid&deviceType=:marketInfo",
        [MethodUrlType.PUT_TutorialComplete] = Captain,
        [MethodUrlType.PUT_ChooseMainBattleship] = Captain,
        [MethodUrlType.GET_Battleships] = Captain + "/battleships",
        [MethodUrlType.POST_AddBattleship] = Captain + "/battleships",
        [MethodUrlType.PUT_UpgradeTierOfBattleship] = Battleship,
        [MethodUrlType.PUT_UpgradeLevelOfBattleship] = Battleship,
        [MethodUrlType.GET_Enhances] = Battleship + "/enhances",
        [MethodUrlType.POST_AddEnhance] = Battleship + "/enhances",
        [MethodUrlType.PUT_UpgradeLevelOfEnhance] = Battleship + "/enhances/:enhanceId",
        [MethodUrlType.GET_Skills] = Battleship + "/skills",
        [MethodUrlType.POST_AddSkill] = Battleship + "/skills",
        [MethodUrlType.PUT_UpgradeLevelOfSkill] = Battleship + "/skills/:skillId",
        [MethodUrlType.GET_Turrets] = Battleship + "/turrets",
        [MethodUrlType.POST_AddTurret] = Battleship + "/turrets",
        [MethodUrlType.PUT_UpgradeLevelOfTurret] = Battleship + "/turrets/:turretId",
        [MethodUrlType.GET_Missions] = Captain + "/missions",
        [MethodUrlType.PUT_StartMission] = Captain + "/missions/:missionId",
        [MethodUrlType.PUT_EndOfMission] = Captain + "/missions/:missionId",
        [MethodUrlType.PUT_RewardOfCaptainResource] = Captain + "/resource",
        [MethodUrlType.POST_OpenNewMission] = Captain + "/missions",
        [MethodUrlType.GET_SurvivalMission] = Captain + "/survival",
        [MethodUrlType.PUT_StartSurvival] = Captain + "/start-survival",
        [MethodUrlType.PUT_EndOfSurvival] = Captain + "/end-survival",
        [MethodUrlType.PUT_ReviewComplete] = Captain,
        [MethodUrlType.PUT_WatchLobbyAD] = Captain + "/lobby-ads",
        [MethodUrlType.PUT_WatchResultAD] = Captain + "/result-ads",
        [MethodUrlType.GET_Captain] = Captain,
        [MethodUrlType.PUT_Profile] = Captain + "/profile",
        [MethodUrlType.PUT_Authentication] = "/api/v1/auth",
        [MethodUrlType.PUT_SignIn] = "/api/v1/signin",
    };

    /// <summary>Everything that the server can be asked. The player reads these names when a call fails.</summary>
    public enum MethodUrlType
    {
        /// <summary>
        /// Has no entry in UrlDict, so BuildUrl throws for it.
        /// </summary>
        NONE = 0,
        GET_Login = 1,
        PUT_TutorialComplete = 2,
        PUT_ChooseMainBattleship = 3,
        GET_Battleships = 4,
        POST_AddBattleship = 5,
        PUT_UpgradeTierOfBattleship = 6,
        PUT_UpgradeLevelOfBattleship = 7,
        GET_Enhances = 8,
        POST_AddEnhance = 9,
        PUT_UpgradeLevelOfEnhance = 10,
        GET_Skills = 11,
        POST_AddSkill = 12,
        PUT_UpgradeLevelOfSkill = 13,
        GET_Turrets = 14,
        POST_AddTurret = 15,
        PUT_UpgradeLevelOfTurret = 16,
        GET_Missions = 17,
        PUT_StartMission = 18,
        PUT_EndOfMission = 19,
        PUT_RewardOfCaptainResource = 20,
        POST_OpenNewMission = 21,
        GET_SurvivalMission = 22,
        PUT_StartSurvival = 23,
        PUT_EndOfSurvival = 24,
        /// <summary>
        /// The numbers skip 25, 30 and 31. Two names with one number would be the same key in
        /// UrlDict, and the later address would silently replace the earlier.
        /// </summary>
        PUT_ReviewComplete = 26,
        PUT_WatchLobbyAD = 27,
        PUT_WatchResultAD = 28,
        GET_Captain = 29,
        PUT_Authentication = 32,
        PUT_SignIn = 33,
        PUT_Profile = 34,
    }

    /// <summary>A placeholder of an address, such as ":battleshipId", and its value.</summary>
    public readonly record struct ReplaceItem(string OldChar, string NewChar)
    {
        /// <summary>
        /// Turns a number into text whatever the device's culture, so 42 gives "42". Values are
        /// passed raw, because BuildUrl escapes them.
        /// </summary>
        public ReplaceItem(string oldChar, int id) : this(oldChar, id.ToString(CultureInfo.InvariantCulture))
        {
        }
    }
}
