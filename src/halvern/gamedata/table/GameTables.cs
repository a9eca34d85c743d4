namespace Halvern;

internal static class GameTables
{
    /// <summary>
    /// Every table that the game loads, in this order: the texts come first, so that a failure can be told, and
    /// battleships look up their stats while they load.
    /// </summary>
    public static ITable[] All { get; } =
    [
        StringTable.Instance,
        DialogueTable.Instance,
        SoundTable.Instance,
        EffectTable.Instance,
        BattleshipStatTable.Instance,
        BattleshipModuleTable.Instance,
        BattleshipEnhanceTable.Instance,
        BattleshipTable.Instance,
        ProjectileTable.Instance,
        TurretTable.Instance,
        EnemyStatTable.Instance,
        EnemyStatModifierTable.Instance,
        EnemyTable.Instance,
        PowerStoneTable.Instance,
        SurvivalRewardTable.Instance,
        SurvivalMissionTable.Instance,
        SurvivalLevelTable.Instance,
        OperatingStringTable.Instance,
        WaveTable.Instance,
        MissionTable.Instance,
        ChapterTable.Instance,
        BossPhaseModifierTable.Instance,
        ActiveSkillTable.Instance,
        SkillEffectTable.Instance,
        SurvivalBossTable.Instance,
    ];
}
