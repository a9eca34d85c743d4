/*
 * Reads missions from rows and works out what a player earns for the hull that is left. Read
 * builds a MissionData from one row: it cuts the wave list at the first blank, lets ParseRewards
 * build three ranks, and hands the number of waves to ParseBoss, which checks the boss's wave
 * against it. A row that breaks the rules for ranks or for the boss's wave ends in an
 * InvalidFieldException. Later, GetRank turns a share of the hull into a rank, and GetReward and
 * GetMineralReward look up its pay. Titles and descriptions stay ids until they are asked for.
 */
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn.Collections;

/// <param name="DurabilityRate">The share of hit points that is already too much for this rank.</param>
/// <param name="Reward">Power stones.</param>
/// <param name="Mineral">Minerals.</param>
public sealed record MissionRewardData(float DurabilityRate, int Reward, int Mineral);

public sealed class MissionData
{
    /// <summary>
    /// These three hold ids for StringTable, not text. They are internal so that Read can set them,
    /// while the public properties look the text up anew at each call.
    /// </summary>
    internal string _title = "";
    internal string _description = "";
    internal string _clearDescription = "";

    public required string UniqueId { get; init; }

    /// <summary>What the player gets to use when the mission is cleared.</summary>
    public required List<string> UnlockFlags { get; init; }

    public int Ap { get; init; }

    public string DescriptionPortraitPath { get; init; } = "";

    public string ClearDescriptionPortraitPath { get; init; } = "";

    /// <summary>The kind of damage that helps.</summary>
    public DamagePropertyType TipIcon { get; init; }

    public string Background { get; init; } = "";

    public string EndCutScene { get; init; } = "";

    public string MusicPath { get; init; } = "";

    public string StartDialogueId { get; init; } = "";

    public string EndDialogueId { get; init; } = "";

    /// <summary>The sum of the operators who may be on duty: 1, 2, 4.</summary>
    public int OperatorNumber { get; init; }

    public float Level { get; init; }

    public float BossLevel { get; init; }

    /// <summary>By rank, from 1.</summary>
    public required IReadOnlyList<MissionRewardData> Rewards { get; init; }

    /// <summary>Comes on top of what the battleship has.</summary>
    public int StartingPowerStone { get; init; }

    public BossData? Boss { get; init; }

    public required IReadOnlyList<string> Waves { get; init; }

    public string Title => GetText(_title);

    public string Description => GetText(_description);

    public string ClearDescription => GetText(_clearDescription);

    public bool HasMusic => MusicPath != "";

    public bool HasBoss => Boss != null;

    /// <summary>
    /// 3 for a record from Read, as ParseRewards builds three entries.
    /// </summary>
    public int MaxRank => Rewards.Count;

    public CashType GetRewardType => CashType.OutGamePowerstone;

    /// <summary>The rank for what is left of the hull, from 0 to 1; 0 for a lost ship.</summary>
    public int GetRank(float durabilityRate)
    {
        // Without this, a lost ship would fail the first comparison below and come out as rank 1,
        // which has a reward.
        if (durabilityRate <= 0)
            return 0;

        var rank = 1;
        // Climbs while the share reaches the rate at which the current rank ends. With rates 0.25,
        // 0.5 and 1, a share of 0.2 stays at 1, 0.25 gives 2 and 0.5 gives 3. The last entry's
        // rate is never compared, so a full hull stops at rank 3 instead of running past the list.
        while (rank < MaxRank && Rewards[rank - 1].DurabilityRate <= durabilityRate)
            rank++;
        return rank;
    }

    /// <summary>
    /// Ranks count from 1 and entries from 0. The 0 that GetRank gives for a lost ship has no
    /// entry, so callers must handle it before they ask for a reward.
    /// </summary>
    public int GetReward(int rank) => Rewards[rank - 1].Reward;

    public int GetMineralReward(int rank) => Rewards[rank - 1].Mineral;

    /// <summary>
    /// An empty id stands for no text and is not looked up.
    /// </summary>
    private static string GetText(string id) => id == "" ? "" : StringTable.GetText(id);
}

public sealed class MissionTable : RecordTable<MissionTable, MissionTable.FieldType, MissionData>
{
    /// <summary>
    /// The wave columns, found by their prefix. Read relies on their order, as it stops at the
    /// first blank one.
    /// </summary>
    private static readonly FieldType[] Waves = NumberedColumns("Wave");

    public enum FieldType
    {
        UniqueID,
        UnlockFlag,
        AP,
        DescriptionPortrait,
        Description,
        ClearDescriptionPortrait,
        ClearDescription,
        TipIcon,
        Background,
        EndCutScene,
        Music,
        Title,
        StartDialogue,
        EndDialogue,
        OperatorNum,
        Level,
        BossLevel,
        Rank3_Reward,
        Rank3_Reward_Mineral,
        Rank3_DurabilityRate,
        Rank2_Reward,
        Rank2_Reward_Mineral,
        Rank2_DurabilityRate,
        /// <summary>
        /// Rank 1 has no rate of its own: it covers every share above 0 that falls short of
        /// Rank2_DurabilityRate.
        /// </summary>
        Rank1_Reward,
        Rank1_Reward_Mineral,
        StartingPowerStone,
        BossWaveNumber,
        BossStartTime,
        BossTimeLimit,
        ShowBossWarning,
        BossMusic,
        BossMinAngle,
        BossMaxAngle,
        BossMinDistance,
        BossMaxDistance,
        BossEnemy,
        BossName,
        BossThumbnail,
        Wave1,
        Wave2,
        Wave3,
        Wave4,
        Wave5,
        Wave6,
        Wave7,
        Wave8,
        Wave9,
        Wave10,
        Wave11,
        Wave12,
        Wave13,
        Wave14,
        Wave15,
        Wave16,
        Wave17,
        Wave18,
        Wave19,
        Wave20,
        Wave21,
        Wave22,
        Wave23,
        Wave24,
        Wave25,
        Wave26,
        Wave27,
        Wave28,
        Wave29,
        Wave30,
        Wave31,
        Wave32,
        Wave33,
        Wave34,
        Wave35,
        Wave36,
        Wave37,
        Wave38,
        Wave39,
        Wave40,
    }

    public MissionData? GetMissionData(string uniqueId) => Find(uniqueId);

    protected override MissionData Read(string uniqueId, RecordEnumerator row)
    {
        // Read ahead of the record, because the prefix may only be added to a filled cell. A blank
        // one would otherwise become "Background_" and no longer compare equal to "".
        var background = row.ParseString(FieldType.Background);
        // A gap ends the list: with Wave1 and Wave3 filled and Wave2 blank, the mission has one
        // wave. The list is made here because its length also limits the boss's wave below.
        var waves = row.ParseStrings(Waves).TakeWhile(wave => wave != "").ToList();
        return new()
        {
            UniqueId = uniqueId,
            UnlockFlags = [.. row.ParseStringArray(FieldType.UnlockFlag).Where(flag => flag != "")],
            DescriptionPortraitPath = row.ParsePath(FieldType.DescriptionPortrait, Constants.MissionDescriptionPortraitRoot),
            _description = row.ParseString(FieldType.Description),
            ClearDescriptionPortraitPath = row.ParsePath(FieldType.ClearDescriptionPortrait, Constants.MissionDescriptionPortraitRoot),
            _clearDescription = row.ParseString(FieldType.ClearDescription),
            TipIcon = row.ParseEnum(FieldType.TipIcon, DamagePropertyType.Physical),
            Background = background == "" ? "" : "Background_" + background,
            EndCutScene = row.ParseString(FieldType.EndCutScene),
            MusicPath = row.ParsePath(FieldType.Music, Constants.MusicRoot),
            _title = row.ParseString(FieldType.Title),
            StartDialogueId = row.ParseString(FieldType.StartDialogue),
            EndDialogueId = row.ParseString(FieldType.EndDialogue),
            OperatorNumber = row.ParseInt32(FieldType.OperatorNum, 0),
            Level = row.ParseSingle(FieldType.Level, 0),
            BossLevel = row.ParseSingle(FieldType.BossLevel, 0),
            Ap = row.ParseCount(FieldType.AP),
            Rewards = ParseRewards(row),
            StartingPowerStone = row.ParseCount(FieldType.StartingPowerStone),
            Waves = new ReadOnlyList<string>(waves),
            Boss = ParseBoss(row, waves.Count),
        };
    }

    /// <summary>
    /// Shifts the rates by one rank. The file gives the share at which a rank begins, while a
    /// record holds the share at which it ends, so rank 1 takes Rank2_DurabilityRate and rank 2
    /// takes Rank3_DurabilityRate. The top rank gets a 1 that GetRank does not compare.
    /// </summary>
    private static ReadOnlyList<MissionRewardData> ParseRewards(RecordEnumerator row)
    {
        MissionRewardData[] rewards =
        [
            new(
                row.ParseSingle(FieldType.Rank2_DurabilityRate, 0),
                row.ParseCount(FieldType.Rank1_Reward),
                row.ParseCount(FieldType.Rank1_Reward_Mineral)),
            new(
                row.ParseSingle(FieldType.Rank3_DurabilityRate, 0),
                row.ParseCount(FieldType.Rank2_Reward),
                row.ParseCount(FieldType.Rank2_Reward_Mineral)),
            new(1, row.ParseCount(FieldType.Rank3_Reward), row.ParseCount(FieldType.Rank3_Reward_Mineral)),
        ];

        var (rank2, rank3) = (rewards[0].DurabilityRate, rewards[1].DurabilityRate);
        // Together the three checks demand 0 < rank2 < rank3 < 1, which GetRank needs to reach
        // each rank. 0.3 and 0.7 pass; 0.7 and 0.7 fail, since no share would end at rank 2.
        if (rank3 >= 1)
            throw new InvalidFieldException(FieldType.Rank3_DurabilityRate, rank3, "1보다 크거나 같을 수 없습니다.");
        if (rank2 >= rank3)
            throw new InvalidFieldException(FieldType.Rank3_DurabilityRate, rank3, "Rank2_DurabilityRate보다 작거나 같을 수 없습니다.");
        if (rank2 <= 0)
            throw new InvalidFieldException(FieldType.Rank2_DurabilityRate, rank2, "0보다 작거나 같을 수 없습니다.");

        return new(rewards);
    }

    private static BossData? ParseBoss(RecordEnumerator row, int waveCount)
    {
        var wave = row.ParseCount(FieldType.BossWaveNumber);
        // The file counts waves from 1, so with 5 waves a 5 is the last one allowed. The limit is
        // the list after it was cut, so a boss can't be put on a wave behind a gap.
        if (wave > waveCount)
            throw new InvalidFieldException(FieldType.BossWaveNumber, wave, "웨이브 수보다 클 수 없습니다.");
        // 0 means a mission without a boss. The other boss columns are then not read at all.
        if (wave == 0)
            return null;

        // From here on the wave counts from 0: a 3 in the file becomes 2.
        return new(
            wave - 1,
            row.ParseAmount(FieldType.BossStartTime),
            row.ParseAmount(FieldType.BossTimeLimit),
            row.ParseBoolean(FieldType.ShowBossWarning, false),
            row.ParsePath(FieldType.BossMusic, Constants.MusicRoot),
            row.ParseAngles(FieldType.BossMinAngle, FieldType.BossMaxAngle, defaultMax: 360),
            row.ParseRange(FieldType.BossMinDistance, FieldType.BossMaxDistance),
            row.ParseFilled(FieldType.BossEnemy));
    }
}
