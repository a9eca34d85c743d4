/*
 * Turns the profile into enciphered bytes and back. On the way out, PlayerDataToJson builds the
 * JSON, ToBytes makes it text and StringToBytes enciphers it; on the way in, BytesToString
 * deciphers, PlayerDataFromJson builds a new PlayerData, and LoadFromText checks it before Replace
 * makes it current. Each pair of methods shares a format, so key names, nesting and block order
 * must change on both sides together. LoadFromBytes goes one step further and passes the restored
 * profile to the game server, then loads it again from there.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Json;

// The profile as a file: its key and its vector, each behind its length, then the enciphered JSON text.
public sealed partial class PlayerManager
{
    private const string InvalidData = "플레이어 데이터가 유효하지 않습니다.";

    /// <summary>Writes the profile to <see cref="PlayerDataFilePath"/>. Answers whether that worked.</summary>
    public bool Save() => Save(_playerData);

    /// <summary>
    /// An invalid profile throws before the file is touched, while a disk or permission failure is
    /// logged and answered with false. Other exceptions pass through to the caller.
    /// </summary>
    public bool Save(PlayerData data)
    {
        if (!data.IsValid)
            throw new ArgumentException(InvalidData, nameof(data));

        try
        {
            SafeFile.Write(PlayerDataFilePath, ToBytes(data));
            _logger.Info("플레이어 데이터 저장하기 완료.");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _logger.Warn(error.Message);
            return false;
        }
    }

    /// <summary>The profile as a backup.</summary>
    public byte[] GetBytes() => _playerData.IsValid ? ToBytes(_playerData) : throw new InvalidOperationException(InvalidData);

    /// <summary>Restores a backup: the game server takes over its progress, and the profile is loaded from there.</summary>
    /// <exception cref="Exception">The bytes are no backup, and nothing has changed; or the server failed, and the game starts again.</exception>
    public void LoadFromBytes(byte[] bytes)
    {
        // This must come first: it throws on bad input before the server is called, and it sets
        // the _playerData that RestoreProfile and OpenMissions read on the next line.
        LoadFromText(BytesToString(bytes));
        if (ServerManager.Instance.RestoreProfile(_playerData, OpenMissions().ToHashSet()))
            _ = StoredAccount.MarketID == "" ? Login() : SignIn();
        // The promise of Login or SignIn is dropped above, and after a failure it would stay open
        // anyway, so HasFailed is what tells the caller.
        if (ServerManager.Instance.HasFailed)
            throw new IOException("The game server didn't take over the backup.");
    }

    /// <summary>Puts the profile of a JSON text in place of the current one, in memory only.</summary>
    public void LoadFromText(string text)
    {
        var parser = new JsonParser(new() { AllowComment = true, AllowTrailingComma = true });
        var data = PlayerDataFromJson(parser.Parse(text) ?? throw new InvalidDataException(InvalidData));
        // The order matters. IsWithinReach pairs each item with its default by position and looks
        // up the selected battleship, which only makes sense once HasShapeOfDefault has confirmed
        // the same ids and an index in range. Levels may lie below the starting ones, but not
        // below 1 unless the default does: a default of 3 admits 1, a default of 0 admits 0.
        if (!data.IsValid || !HasShapeOfDefault(data) || !IsWithinReach(data))
            throw new InvalidDataException(InvalidData);

        data.Story.AddMissingChapters();
        data.Extra.AddMissingChapters();
        // The swap comes last, so an exception from any step above leaves the current profile in
        // place.
        Replace(data);
    }

    /// <summary>
    /// The keys are the stored format, with their spelling, and PlayerDataFromJson looks up the
    /// same ones. Server ids, the two cooldowns, ResultAdRemaindCount and the assist bots are not
    /// written. The story has three difficulties here, the extra missions only difficulty 0; a
    /// further one needs a key in both methods.
    /// </summary>
    public static JsonValue PlayerDataToJson(PlayerData data) => new JsonObject
    {
        ["cashs"] = new JsonObject
        {
            ["outGamePowerstone"] = data.GetCash(CashType.OutGamePowerstone),
            ["tierUPCash"] = data.GetCash(CashType.TierUPCash),
        },
        ["actPoint"] = data.ActPoint,
        ["RewardCoolcount"] = data.LobbyAdRemaindCount,
        ["tutorialComplete"] = data.TutorialComplete,
        ["reviewComplete"] = data.ReviewComplete,
        ["unlockFlags"] = new JsonArray(data.UnlockFlags.Select(flag => (JsonValue)flag)),
        ["selectedBattlshipIndex"] = data.SelectedBattleshipIndex,
        ["battleships"] = new JsonArray(data.Battleships.Select(battleship => new JsonObject
        {
            ["uniqueId"] = battleship.UniqueId,
            ["tier"] = battleship.UpgradeValue,
            ["selectedindex"] = battleship.SelectedIndex,
            ["modules"] = ToJson(battleship.Modules),
            ["enhances"] = ToJson(battleship.Enhances),
        })),
        ["turrets"] = new JsonArray(data.TurretsArray.Select(group => new JsonObject
        {
            ["uniqueId"] = group.UniqureId,
            ["turretInfos"] = ToJson(group.Infos),
        })),
        ["skills"] = new JsonArray(data.SkillArray.Select(group => new JsonObject
        {
            ["uniqueId"] = group.UniqureId,
            ["skillInfos"] = ToJson(group.Infos),
        })),
        ["difficulty"] = data.Story.Difficulty,
        ["chapterNumber"] = data.Story.ChapterNumber,
        ["missionIndex"] = data.Story.MissionIndex,
        ["extraDifficulty"] = data.Extra.Difficulty,
        ["extraChapterNumber"] = data.Extra.ChapterNumber,
        ["extraMissionIndex"] = data.Extra.MissionIndex,
        ["easyChapters"] = ToJson(data.Story.Chapters[0]),
        ["normalChapters"] = ToJson(data.Story.Chapters[1]),
        ["hardChapters"] = ToJson(data.Story.Chapters[2]),
        ["extraEasyChapters"] = ToJson(data.Extra.Chapters[0]),
        ["survival"] = new JsonObject
        {
            ["playCount"] = data.Survival.PlayCount,
            ["completeCount"] = data.Survival.CompleteCount,
            ["lastTime"] = data.Survival.LastTime,
            ["bestTime"] = data.Survival.BestTime,
            ["rewardLevel"] = data.Survival.RewardLevel,
        },
        ["stats"] = new JsonObject
        {
            ["skillUseCount"] = data.Stats.SkillUseCount,
            ["enhanceUseCount"] = data.Stats.EnhanceUseCount,
        },
    };

    /// <summary>
    /// Builds a separate profile and leaves the current one alone. Numbers, flags and lists of the
    /// wrong kind throw InvalidDataException, but whether ids, levels and the selected index fit
    /// the game is left to the checks in LoadFromText.
    /// </summary>
    public static PlayerData PlayerDataFromJson(JsonValue json)
    {
        var data = new PlayerData
        {
            ActPoint = (int)Number(json["actPoint"]),
            LobbyAdRemaindCount = Round(json["RewardCoolcount"]),
            TutorialComplete = Flag(json["tutorialComplete"]),
            ReviewComplete = Flag(json["reviewComplete"]),
            UnlockFlags = [.. List(json["unlockFlags"]).Select(flag => flag.AsString)],
            SelectedBattleshipIndex = Round(json["selectedBattlshipIndex"]),
            Battleships =
            [
                .. List(json["battleships"]).Select(battleship => new BattleshipInfo(
                    battleship["uniqueId"].AsString, Round(battleship["selectedindex"]), Round(battleship["tier"]),
                    Items(battleship["modules"], (id, level) => new BattleshipModuleInfo(id, level)),
                    Items(battleship["enhances"], (id, level) => new BattleshipEnhanceInfo(id, level)))),
            ],
            TurretsArray =
            [
                .. List(json["turrets"]).Select(group => new TurretInfoArray
                {
                    UniqureId = group["uniqueId"].AsString,
                    Infos = Items(group["turretInfos"], (id, level) => new TurretInfo(id, level)),
                }),
            ],
            SkillArray =
            [
                .. List(json["skills"]).Select(group => new SkillInfoArray
                {
                    UniqureId = group["uniqueId"].AsString,
                    Infos = Items(group["skillInfos"], (id, level) => new SkillInfo(id, level)),
                }),
            ],
            Survival = new()
            {
                PlayCount = Round(json["survival"]["playCount"]),
                CompleteCount = Round(json["survival"]["completeCount"]),
                LastTime = Seconds(json["survival"]["lastTime"]),
                BestTime = Seconds(json["survival"]["bestTime"]),
                RewardLevel = Round(json["survival"]["rewardLevel"]),
            },
            Stats = new()
            {
                SkillUseCount = Round(json["stats"]["skillUseCount"]),
                EnhanceUseCount = Round(json["stats"]["enhanceUseCount"]),
            },
        };
        // The cast cuts the fraction off, where Round goes to the nearest whole number: 7.9
        // becomes 7 here and 8 there. SetCash then passes the amount through Argument.NotNegative.
        data.SetCash(CashType.OutGamePowerstone, (int)Number(json["cashs"]["outGamePowerstone"]));
        data.SetCash(CashType.TierUPCash, (int)Number(json["cashs"]["tierUPCash"]));

        // The chapters go in before Set places the player among them, the same order as in
        // OnCreated.
        data.Story.Chapters = new()
        {
            [0] = Chapters(json["easyChapters"], 0, isExtra: false),
            [1] = Chapters(json["normalChapters"], 1, isExtra: false),
            [2] = Chapters(json["hardChapters"], 2, isExtra: false),
        };
        data.Story.Set(Round(json["difficulty"]), Round(json["chapterNumber"]), Round(json["missionIndex"]));
        data.Extra.Chapters = new() { [0] = Chapters(json["extraEasyChapters"], 0, isExtra: true) };
        data.Extra.Set(Round(json["extraDifficulty"]), Round(json["extraChapterNumber"]), Round(json["extraMissionIndex"]));
        return data;
    }

    public static byte[] StringToBytes(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        // A new key and vector each time: nobody learns from two files what has changed.
        using var aes = Aes.Create();
        // With the default 256-bit key the header takes 4 + 32 + 4 + 16 = 56 bytes. Padding fills
        // the text up to the next multiple of 16 and adds a whole block if it is one already, so
        // 20 bytes of text become 32 and the result has 88.
        return
        [
            .. BitConverter.GetBytes(aes.Key.Length), .. aes.Key,
            .. BitConverter.GetBytes(aes.IV.Length), .. aes.IV,
            .. EncryptBytes(aes, Encoding.UTF8.GetBytes(text)),
        ];
    }

    /// <summary>
    /// Reads the blocks in the order in which StringToBytes writes them. Damaged input can fail in
    /// several ways: InvalidDataException for a bad block, EndOfStreamException for a missing
    /// length, CryptographicException for bad padding, or a decoder exception for bytes that are
    /// not UTF-8.
    /// </summary>
    public static string BytesToString(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        using var reader = new BinaryReader(new MemoryStream(bytes));
        using var aes = Aes.Create();
        // AES allows these three key lengths; setting the key also sets the key size.
        aes.Key = ReadBlock(reader, 16, 24, 32);
        aes.IV = ReadBlock(reader, 16);
        // One flipped bit garbles a whole block, which is then no text.
        return new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(DecryptBytes(aes, reader.ReadAllBytes()));
    }

    /// <summary>Enciphers all bytes; none stay none.</summary>
    public static byte[] EncryptBytes(Aes algorithm, byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(algorithm);
        ArgumentNullException.ThrowIfNull(bytes);
        // Padding would turn empty input into a full block, so it is returned as it is, the same
        // array. DecryptBytes has the matching shortcut, and the two must stay in step.
        return bytes.Length == 0 ? bytes : algorithm.EncryptCbc(bytes, algorithm.IV);
    }

    /// <summary>Deciphers all bytes; none stay none.</summary>
    public static byte[] DecryptBytes(Aes algorithm, byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(algorithm);
        ArgumentNullException.ThrowIfNull(bytes);
        // A length that is not a multiple of 16 makes DecryptCbc throw CryptographicException.
        return bytes.Length == 0 ? bytes : algorithm.DecryptCbc(bytes, algorithm.IV);
    }

    /// <summary>
    /// Doesn't check the profile itself: Save and GetBytes test IsValid before they call it.
    /// </summary>
    private static byte[] ToBytes(PlayerData data) => StringToBytes(new JsonBuilder().Stringify(PlayerDataToJson(data)));

    private static byte[] ReadBlock(BinaryReader reader, params ReadOnlySpan<int> lengths)
    {
        // The length comes from the input, so it is compared with the allowed ones before anything
        // is read; a negative or huge number never reaches ReadBytes.
        var length = reader.ReadInt32();
        if (!lengths.Contains(length))
            throw new InvalidDataException(InvalidData);

        var block = reader.ReadBytes(length);
        // ReadBytes returns fewer bytes at the end of the stream instead of throwing, so a cut-off
        // block shows only in its length.
        return block.Length == length ? block : throw new InvalidDataException(InvalidData);
    }

    /// <summary>Whether the profile can be addressed like any other: the same battleships, each with its items.</summary>
    private bool HasShapeOfDefault(PlayerData data) =>
        IdsOf(data).SequenceEqual(IdsOf(_defaultPlayerData))
        && data.SelectedBattleshipIndex >= 0 && data.SelectedBattleshipIndex < data.Battleships.Length;

    /// <summary>Whether play can lead to it: with no level that the tables lack, in a battleship that the player owns.</summary>
    private bool IsWithinReach(PlayerData data) =>
        data.Upgrades.SelectMany(group => group).Zip(_defaultPlayerData.Upgrades.SelectMany(group => group))
            .All(item => item.First.UpgradeValue >= Math.Min(item.Second.UpgradeValue, 1) && item.First.UpgradeValue <= item.First.MaxValue)
        && data.Survival.RewardLevel <= SurvivalRewardTable.Instance.MaxLevel
        && data.Battleship.Data!.UnlockFlagId is var flag && (flag == "" || data.UnlockFlags.Contains(flag));

    /// <summary>
    /// Gives one string for each group, so that the borders between groups count as well as the
    /// order: A and B in one group and C in the next give "A B", "C", which differs from "A", "B
    /// C".
    /// </summary>
    private static IEnumerable<string> IdsOf(PlayerData data) =>
        data.Upgrades.Select(group => string.Join(' ', group.Select(item => item.UniqueId)));

    /// <summary>
    /// Items reads this form back. Only id and level are kept.
    /// </summary>
    private static JsonArray ToJson(IEnumerable<UpgradeInfo> items) =>
        new(items.Select(item => new JsonObject { ["uniqueId"] = item.UniqueId, ["level"] = item.UpgradeValue }));

    /// <summary>
    /// Chapters and missions carry no id; their position in the arrays is what identifies them, so
    /// the order must not change.
    /// </summary>
    private static JsonArray ToJson(IEnumerable<ChapterInfo> chapters) =>
        new(chapters.Select(chapter => new JsonArray(chapter.MissionResults.Select(result => new JsonObject
        {
            ["playCount"] = result.PlayCount,
            ["clearCount"] = result.ClearCount,
            ["rank"] = result.Rank,
            ["bestTime"] = result.BestTime,
        }))));

    private static T[] Items<T>(JsonValue items, Func<string, int, T> create) =>
        [.. List(items).Select(item => create(item["uniqueId"].AsString, Round(item["level"])))];

    /// <summary>
    /// Chapter numbers start at 1, so the array at position 0 becomes chapter 1.
    /// </summary>
    private static List<ChapterInfo> Chapters(JsonValue chapters, int difficulty, bool isExtra) =>
        [.. List(chapters).Select((missions, i) => ReadResults(new(difficulty, i + 1, isExtra), missions))];

    private static ChapterInfo ReadResults(ChapterInfo chapter, JsonValue missions)
    {
        var results = List(missions).ToArray();
        // The new chapter decides how many results there are. Surplus saved ones are passed over;
        // too few end in an IndexOutOfRangeException, which stops the load before the profile is
        // replaced.
        for (var i = 0; i < chapter.MissionResults.Length; i++)
        {
            var (result, mission) = (chapter.MissionResults[i], results[i]);
            result.PlayCount = Round(mission["playCount"]);
            result.ClearCount = Round(mission["clearCount"]);
            result.Rank = Round(mission["rank"]);
            // The best time may be absent, and the result then keeps the value it was created
            // with. The other three numbers are required.
            if (mission.HasProperty("bestTime"))
                result.BestTime = Seconds(mission["bestTime"]);
        }
        return chapter;
    }

    /// <summary>
    /// Null entries become Undefined, so that the readers meet a JsonValue and not a C# null.
    /// Anything but an array throws.
    /// </summary>
    private static IEnumerable<JsonValue> List(JsonValue value) =>
        value.AsArray?.Select(item => item ?? JsonValue.Undefined) ?? throw new InvalidDataException(InvalidData);

    /// <summary>Halves go to the even neighbour.</summary>
    private static int Round(JsonValue value) => (int)Math.Round(Number(value));

    /// <summary>
    /// The limit is 360000 seconds in either direction; the sign is not checked here.
    /// </summary>
    private static float Seconds(JsonValue value) => (float)Number(value, PlayerData.LongestTime);

    /// <summary>
    /// The default limit makes the casts to int fit: 2147483647 passes, 2147483648 throws. NaN
    /// throws too, because its comparison is false.
    /// </summary>
    private static double Number(JsonValue value, double most = int.MaxValue) =>
        JsonValue.IsNumber(value) && Math.Abs(value.AsNumber) <= most ? value.AsNumber : throw new InvalidDataException(InvalidData);

    /// <summary>
    /// Takes only a real JSON boolean; 1 or "true" throws.
    /// </summary>
    private static bool Flag(JsonValue value) =>
        JsonValue.IsBoolean(value) ? value.AsBoolean : throw new InvalidDataException(InvalidData);
}
