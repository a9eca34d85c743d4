/*
 * Loads the game's tables from their source files and then checks them against each other, against
 * the files and templates they name and against rules of play. The one test first fills _tables
 * and _ids for all tables, because nearly each check looks into several of them. A table that
 * fails to load ends the test at once; the checks after that only add to _faults, and a single
 * assertion at the end lists what they found. Simple rules stand in the static lists at the top,
 * and rules that need arithmetic have methods of their own. Row gives access to cells by column
 * name.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

/// <summary>Reads the tables as a designer leaves them and names every cell that would go wrong in play.</summary>
public sealed class TableContentTests : TableTest
{
    // '#' stands for the numbers of a numbered column.
    private static readonly (string Table, string Columns, string Target)[] References =
    [
        ("Battleship", "DestructionFX", "Effect"),
        ("Projectile", "MuzzleFX HitFX TrailFX ExplosionFX DestructionFX", "Effect"),
        ("Projectile", "ClusterProjectile", "Projectile"),
        ("Turret", "Projectile", "Projectile"),
        ("Turret", "SkillEffect_ID", "SkillEffect"),
        ("Turret", "BattleshipEnhance", "BattleshipEnhance"),
        ("ActiveSkill", "EffectUniqueId", "Effect"),
        ("ActiveSkill", "SkillEffectUniqueId", "SkillEffect"),
        ("Effect", "Sound", "Sound"),
        ("Enemy", "UniqueID", "EnemyStat"),
        ("Enemy", "DestructionFX", "Effect"),
        ("Enemy", "Minion", "Enemy"),
        ("Enemy", "Projectile", "Projectile"),
        ("Enemy", "Turret#", "Turret"),
        ("Enemy", "SkillEffect#_ID", "SkillEffect"),
        ("EnemyStat", "UniqueID", "Enemy"),
        ("EnemyStatModifier", "UniqueID", "Enemy"),
        ("Wave", "Enemy#_ID", "Enemy"),
        ("SurvivalMission", "Enemy#_ID", "Enemy"),
        ("SurvivalBoss", "BossEnemy", "Enemy"),
        ("Mission", "BossEnemy", "Enemy"),
        ("Mission", "Wave#", "Wave"),
        ("Mission", "Title Description ClearDescription BossName", "String"),
        ("Mission", "StartDialogue EndDialogue", "Dialogue"),
        ("Chapter", "Mission#", "Mission"),
        ("Dialogue", "Rank Name Text", "String"),
        ("OperatingString", "OperString", "String"),
    ];

    // A zero here divides, never moves or never ends.
    private static readonly (string Table, string Columns)[] AboveZero =
    [
        ("BattleshipStat", "Durability MovementSpeed MovementAcceleration RotationSpeed RotationAcceleration"),
        ("Battleship", "TurretCount T_PhysicalDamage T_OpticalDamage"),
        ("EnemyStat", "Durability MovementSpeed MovementAcceleration RotationSpeed RotationAcceleration"),
        ("SurvivalLevel", "GroupStartDelay"),
        ("Mission", "OperatorNum"),
    ];

    // What code looks up by name.
    private static readonly (string Table, string Ids)[] NamedByCode =
    [
        ("Battleship", "Standard Dreadnought Nautilus"),
        ("BattleshipEnhance", "Battleship_PhysicalTurret Battleship_OpticalTurret Battleship_PowerStone Battleship_CoreTech "
            + "Battleship_CoreTech_OpticalTurret Battleship_CoreTech_PowerStone"),
        ("Turret", "Std_TorpedoLauncher Std_PlasmaCannon Dread_Vulcan Dread_LaserVulcan Dread_ScatterCannon Dread_BeamCannon "
            + "Nau_LaserVulcan Nau_BeamCannon Nau_PlasmaCannon Turret_AMT HyperBeam"),
        ("ActiveSkill", "PlasmaFlare EnergyShield HyperBooster AMT HyperBeam EmergencyBooster StaticField AcceleratedShield "
            + "EmergencyRepairs Discharge Fle_Boss_PlasmaFlare"),
        ("SkillEffect", "Cre_Boss_Slowdown"),
        ("Mission", "TutorialMission Mission_20001 Mission_31 Mission_61"),
        ("Effect", "Effect_Negative Stun_Effect DisableMoveEffect LightningEffect Effect_Recovery Effect_SRecovery "
            + "AutoRegenerateShield Nautilus_Shield Shield_Fle Hit_Shield Fle_FowardShield"),
        ("Effect", "Expl_PlasmaFlare Hit_StaticField Hit_Cre_PlasmaFlare Enhance_Optical_FX Enhance_Physical_FX "
            + "Enhance_Sensor_FX PowerStoneGainS PowerStoneGainM PowerStoneGainL PowerStone_Explosion"),
        ("Effect", "Expl_Fle_Torpedo_100 Cre_BeamTorpedo_Trust Fle_BeamTorpedo_Trust Prepare_Cre_Beam Prepare_Cre_EnergyBall "
            + "Prepare_Cre_CircularSpread"),
        ("Sound", "Skill_PlasmaFlare Skill_EnergyShield_Up Skill_EnergyShield_On Skill_HyperBooster Skill_DashBooster "
            + "Skill_HyperBeam_Ready Skill_HyperBeam Skill_StaticField CreLargeBeamReady CreLargeBeamFire"),
    ];

    /// <summary>
    /// The last entry expands to two flags for each of the three ships, such as
    /// Std_Lobby_TurretUpgrade. CheckUnlockFlags demands that something hands out each of them.
    /// </summary>
    private static readonly string[] FlagsOfMenus =
    [
        "Lobby_Survival", "Extra_Normal", "Mission_Hard", "Mission_Hell",
        .. new[] { "Std_", "Dread_", "Nau_" }.SelectMany(ship => new[] { ship + "Lobby_TurretUpgrade", ship + "Lobby_SkillUpgrade" }),
    ];

    /// <summary>
    /// Situations for which CheckOperators wants a line from each operator.
    /// </summary>
    private static readonly string[] LinesOfEveryOperator =
    [
        "durability80", "durability60", "durability40", "durability20",
        "Enhance_Physical", "Enhance_Optical", "Enhance_ForceField", "Enhance_CoreTech",
    ];

    // '*' stands for the cell. Pictures and sounds are files of the content; the rest are templates.
    private static readonly (string Table, string Columns, string Places)[] NamedResources =
    [
        ("Sound", "Resource", "Sounds/*.sound"),
        ("OperatingString", "Voice", "Voice/*.sound"),
        ("Dialogue", "UISoundName", "UISounds/*.sound"),
        ("Dialogue", "Portrait", "DialoguePortraits/*.texture"),
        ("Mission", "Music BossMusic", "Musics/*.sound"),
        ("Mission", "DescriptionPortrait ClearDescriptionPortrait", "MissionDescriptionPortraits/*.texture"),
        ("Chapter", "Music", "Musics/*.sound"),
        ("Chapter", "InactiveThumbnail ActiveThumbnail", "ChapterThumbnails/*.texture"),
        ("SurvivalBoss", "BossMusic", "Musics/*.sound"),
        ("Battleship", "Resource", "BattleshipModels/* BattleshipImages/*.texture"),
        ("BattleshipEnhance", "Resource", "BattleshipEnhanceModels/*"),
        ("BattleshipEnhance", "Resource", ButtonPictures("BattleshipEnhanceThumbnails")),
        ("Turret", "Resource", "TurretModels/* TurretImages/*.texture TurretPortraits/*.texture"),
        ("ActiveSkill", "Resource", "SkillModels/*"),
        ("ActiveSkill", "IconPath", ButtonPictures("SkillThumbnails")),
    ];

    /// <summary>As <see cref="NamedResources"/>, for the enemies' rows too.</summary>
    private static readonly (string Table, string Columns, string Places)[] BattleTemplates =
    [
        ("Battleship", "Resource", "Battleships/*"),
        ("Turret", "Resource", "Turrets/*"),
        ("Projectile", "Template", "Projectiles/*"),
        ("Effect", "Template", "Effects/*"),
        ("Enemy", "Template", "Enemies/*"),
    ];

    /// <summary>
    /// Rows by table name, in the order of the file. Several checks rely on that order: levels,
    /// neighbours and the first row of a table.
    /// </summary>
    private readonly Dictionary<string, Row[]> _tables = [];
    /// <summary>
    /// The same ids as sets, for Has. An id with several levels is in there once.
    /// </summary>
    private readonly Dictionary<string, HashSet<string>> _ids = [];
    /// <summary>
    /// Gathered here instead of asserted one by one, so that a single run shows a designer all the
    /// cells to mend.
    /// </summary>
    private readonly List<string> _faults = [];

    [Fact]
    public void All_tables_load_and_fit_together()
    {
        foreach (var table in GameTables.All)
        {
            var text = File.ReadAllText(Path.Combine(SourceFolder(), table.Name + ".tsv"));
            // Without a table that loads the later checks have nothing to stand on, so this fails
            // at once and shows the log.
            Assert.True(TryLoad(table, text), string.Join('\n', Entries.Select(entry => entry.Text)));
            // Read a second time as plain text, because the checks need the cells under their
            // column names and the line numbers for their messages.
            _tables[table.Name] = Row.ReadAll(table.Name, text);
            _ids[table.Name] = [.. _tables[table.Name].Select(row => row.Id)];
        }

        // From here on all tables are filled, which the checks need; among themselves they can run
        // in any order.
        CheckReferences();
        CheckResources();
        CheckNumbers();
        CheckLevels();
        CheckUpgrades();
        CheckTexts();
        CheckBosses();
        CheckSurvival();
        CheckMissions();
        CheckTutorial();
        CheckOperators();
        CheckUnlockFlags();
        CheckArrivals();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void CheckReferences()
    {
        // An empty cell refers to nothing and passes. A numbered pattern such as Enemy#_ID takes
        // in Enemy1_ID, Enemy2_ID and so on.
        foreach (var (table, columns, target) in References)
            foreach (var row in _tables[table])
                foreach (var column in row.Columns(columns))
                    Check(row, column, row[column] == "" || Has(target, row[column]), $"is not in {target}");

        // A missing id has no row to point at, so the message is put together here and not by
        // Check.
        foreach (var (table, ids) in NamedByCode)
            foreach (var id in ids.Split(' '))
                if (!Has(table, id))
                    _faults.Add($"{table}, UniqueID: '{id}' is missing; the game looks for it by name");
    }

    private void CheckResources()
    {
        // The first list holds what only the player gets to see, so enemies' turrets and skills
        // are left out. The second is needed in battle and covers them too.
        foreach (var (table, columns, places) in NamedResources)
            CheckResources(_tables[table].Where(IsPlayers), columns, places);
        foreach (var (table, columns, places) in BattleTemplates)
            CheckResources(_tables[table], columns, places);
        foreach (var row in _tables["Mission"])
            Check(row, "Background", Scenes.Names.Contains($"Background_{row["Background"]}"), "is no place that has a scene");

        // The hull's file name comes from id and tier in small letters, as in hull_standard_1.obj.
        // Its turret bases are marked by comment lines in the model, and their count must equal
        // TurretCount.
        foreach (var row in _tables["Battleship"])
        {
            var hull = Path.Combine(SourceFolder(), "../models", $"hull_{row.Id}_{row["Tier"]}.obj".ToLowerInvariant());
            var bases = File.ReadLines(hull).Count(line => line.StartsWith("# turret base", StringComparison.Ordinal));
            Check(row, "TurretCount", row.Number("TurretCount") == bases, $"must be {bases}, the turret bases of its hull");
        }
    }

    /// <summary>
    /// The cell goes into each '*', then the places are split at the spaces, and all of them must
    /// exist. A battleship's Resource thus needs a model and an image.
    /// </summary>
    private void CheckResources(IEnumerable<Row> rows, string columns, string places)
    {
        foreach (var row in rows)
            foreach (var column in row.Columns(columns).Where(column => row[column] != ""))
                foreach (var place in places.Replace("*", row[column]).Split(' '))
                    Check(row, column, Exists(place), $"needs '{place}', which doesn't exist");
    }

    private void CheckNumbers()
    {
        // An empty cell reads as 0 and is reported as well.
        foreach (var (table, columns) in AboveZero)
            foreach (var row in _tables[table])
                foreach (var column in row.Columns(columns))
                    Check(row, column, row.Number(column) > 0, "must be above 0");

        // 0 passes as a multiple of 5, and 999 is let through as a special value.
        foreach (var row in _tables["Enemy"])
            foreach (var column in row.Columns("DropPowerStone S_DropPowerStone"))
                Check(
                    row, column,
                    row.Number(column) == 999 || row.Number(column) % 5 == 0,
                    "must be a multiple of 5, the smallest stone");

        // Only ships that use core energy have this limit; starting with exactly the maximum is
        // fine.
        foreach (var row in _tables["BattleshipStat"].Where(row => row["IsUseCoreEnergy"] == "True"))
            Check(
                row, "StartingPowerStone",
                row.Number("StartingPowerStone") <= row.Number("MaxCoreEnergy"),
                "is more than MaxCoreEnergy holds");

        foreach (var row in _tables["ActiveSkill"])
        {
            // A skill that is switched on and off needs both of its tic times, any other its
            // duration.
            var times = row["IsToggle"] == "True" ? "ToggleTic ConsumeTic" : "DurationTime";
            foreach (var column in row.Columns(times))
                Check(row, column, row.Number(column) > 0, "must be above 0: the button divides by it");
            // The platform is a thing of its own and needs no effect.
            Check(
                row, "EffectUniqueId",
                row["EffectUniqueId"] != "" || row["Resource"] == "" || row.Id == "AMT",
                "is missing for a skill of the player");
        }
    }

    private void CheckLevels()
    {
        // The rows of one id must be numbered 1, 2, 3 in the order of the file. Swapped rows or a
        // gap are reported together with the number that belongs there.
        foreach (var (table, column) in new[] { ("BattleshipStat", "Tier"), ("Battleship", "Tier"), ("BattleshipModule", "Level") })
            foreach (var levels in _tables[table].GroupBy(row => row.Id))
                foreach (var (row, level) in levels.Select((row, i) => (row, i + 1)))
                    Check(row, column, row.Number(column) == level, $"is the {level}. row of '{row.Id}' and must say so");

        // The first item of each table sets the number of levels for the rest. If that first one
        // is wrong, the others are reported in its place.
        foreach (var table in new[] { "Battleship", "BattleshipModule", "BattleshipEnhance", "Turret", "ActiveSkill" })
        {
            var items = _tables[table].Where(IsPlayers).GroupBy(row => row.Id).ToList();
            foreach (var item in items)
                Check(
                    item.First(), "UniqueID",
                    item.Count() == items[0].Count(),
                    $"has {item.Count()} levels, '{items[0].Key}' has {items[0].Count()}");
        }

        // An enhancement has one row for each level, so the number of its rows is the highest
        // level a turret may ask for.
        foreach (var row in _tables["Turret"].Where(row => row["BattleshipEnhance"] != ""))
            Check(
                row, "BattleshipEnhanceLevel",
                row.Number("BattleshipEnhanceLevel") <= _tables["BattleshipEnhance"].Count(level => level.Id == row["BattleshipEnhance"]),
                "is a level that the enhancement doesn't have");
    }

    // A value may rise or fall with the levels, but never turn back: nobody pays for something worse.
    private void CheckUpgrades()
    {
        // Only columns whose cells are numbers or empty at all levels of the item are compared;
        // text is passed over.
        foreach (var table in new[] { "BattleshipStat", "Battleship", "BattleshipModule", "BattleshipEnhance", "Turret", "ActiveSkill" })
            foreach (var levels in _tables[table].GroupBy(row => row.Id))
                foreach (var column in levels.First().Header.Where(column => levels.All(row => row.IsNumber(column))))
                {
                    // Takes the direction of each step between neighbouring levels and drops the
                    // steps without change. 5, 7, 7, 9 only rises and passes; 5, 7, 6 rises and
                    // then falls, and the row with the 6 is reported.
                    var steps = levels.Zip(levels.Skip(1), (before, row) => (Row: row, Sign: Math.Sign(row.Number(column) - before.Number(column))))
                        .Where(step => step.Sign != 0).ToList();
                    foreach (var (earlier, later) in steps.Zip(steps.Skip(1)))
                        Check(later.Row, column, later.Sign == earlier.Sign, $"turns back between the levels of '{later.Row.Id}'");
                }
    }

    private void CheckTexts()
    {
        // Each prefix plus the name must be a key in String. Module and turret texts are shared by
        // the ships, so they go by Root: Std_Vulcan needs Turret_Vulcan, not Turret_Std_Vulcan.
        Expect("Enemy", row => row.Id, "Enemy_");
        Expect("Battleship", row => row.Id, "BattleshipName_", "BattleshipAdditionalAttribute_", "UpgradeMenu_Description_Tier_", "UpgradeMenu_Description_Level_");
        Expect("BattleshipModule", row => Root(row.Id), "BattleshipUpgrade_");
        Expect("BattleshipEnhance", row => row.Id, "BattleshipEnhance_", "BattleshipEnhanceDescription_", "BattleshipEnhanceUpgrade_", "BattleshipEnhanceButton_");
        Expect("Turret", row => Root(row.Id), "Turret_", "TurretDescription_", "TurretUpgrade_", "TurretManagement_");
        Expect("ActiveSkill", row => row.Id, "Skill_", "SkillDescription_", "SkillUpgrade_", "BattleshipSkillButton_");

        void Expect(string table, Func<Row, string> getName, params string[] texts)
        {
            // The levels of an item share their texts, so one row for each id is enough.
            foreach (var row in _tables[table].Where(IsPlayers).DistinctBy(row => row.Id))
                foreach (var text in texts.Select(text => text + getName(row)))
                    Check(row, "UniqueID", Has("String", text), $"has no text '{text}' in String");
        }
    }

    private void CheckBosses()
    {
        // The rows of one id are the choices for one phase of a boss, and their rates are
        // percentages of a whole.
        var phases = _tables["BossPhaseModifier"].GroupBy(row => row.Id).ToList();
        foreach (var phase in phases)
            Check(
                phase.First(), "Rate",
                phase.Sum(row => row.Number("Rate")) == 100,
                $"and the other rates of '{phase.Key}' must add up to 100");

        // The last character of an id is the phase and the rest is the boss, so the phases of one
        // boss come together by cutting that character off.
        foreach (var boss in phases.GroupBy(phase => phase.Key[..^1]))
        {
            // Only bosses of type B stop at four phases.
            var expected = Enumerable.Range(1, boss.Key.StartsWith('B') ? 4 : 5).Select(phase => $"{boss.Key}{phase}");
            // A missing phase has no row of its own, so the message points at the first row of the
            // boss.
            foreach (var missing in expected.Except(boss.Select(phase => phase.Key)))
                Check(boss.First().First(), "Phase", false, $"has no '{missing}' beside it");
        }
    }

    private void CheckSurvival()
    {
        // The groups in the order in which they first appear, which must be the order of the rows
        // in SurvivalBoss.
        var groups = _tables["SurvivalMission"].DistinctBy(row => row["GroupID"]).ToList();
        var bosses = _tables["SurvivalBoss"];
        // Runs to the end of the longer list, so that a group without a partner is reported too.
        // One of the two may be null, but never both.
        for (var i = 0; i < Math.Max(groups.Count, bosses.Length); i++)
        {
            var (group, boss) = (groups.ElementAtOrDefault(i), bosses.ElementAtOrDefault(i));
            Check(
                boss ?? group!, "GroupID",
                boss?["GroupID"] == group?["GroupID"],
                $"must be the {i + 1}. group in both SurvivalMission and SurvivalBoss");
        }

        // GroupBy also keeps the order of first appearance, so Zip brings each boss together with
        // its own group as long as the check above holds.
        foreach (var (boss, arrivals) in bosses.Zip(_tables["SurvivalMission"].GroupBy(row => row["GroupID"])))
        {
            var (start, limit) = (boss.Number("BossStartTime"), boss.Number("BossTimeLimit"));
            // All arrivals of a group must carry the same UniqueID, which makes them one wave.
            Check(boss, "GroupID", arrivals.DistinctBy(row => row["UniqueID"]).Count() == 1, "has a wave before its boss's, which a ship that flies away can keep open");
            Check(boss, "BossTimeLimit", limit >= 60, "is less than a minute to destroy the boss");
            // A start at 300 seconds with a limit of 120 makes 420, just the 7 minutes allowed.
            Check(boss, "BossTimeLimit", start + limit <= 7 * 60, "lets a ship fly on for more than 7 minutes");
            // Strictly before: a boss that starts together with the last arrival is reported as
            // well.
            Check(boss, "BossStartTime", start < arrivals.Max(row => row.Number("StartTime")), "is after the last arrival: the group may be over by then");
        }

        // Groups with an index of 0 or 1 are those to begin with. The message uses the first
        // group, since no single row is to blame.
        Check(
            groups[0], "Select_Index",
            groups.Count(group => group.Number("Select_Index") <= 1) >= 2,
            "leaves fewer than 2 groups to begin with");
        foreach (var row in _tables["Wave"].Concat(_tables["SurvivalMission"]))
            Check(row, "Enemy1_ID", row["Enemy1_ID"] != "", "is missing: the group brings nobody");

        // The times must rise strictly from row to row; two equal ones are a fault.
        foreach (var (earlier, later) in _tables["SurvivalReward"].Zip(_tables["SurvivalReward"].Skip(1)))
            Check(later, "Time", later.Number("Time") > earlier.Number("Time"), "is not after the reward above");
    }

    private void CheckMissions()
    {
        // The missions that any chapter names. The tutorial is left out of the loop below, as it
        // needs no chapter, and neither do the other two rules there apply to it.
        var inChapters = _tables["Chapter"].SelectMany(row => row.Columns("Mission#").Select(column => row[column])).ToHashSet();
        foreach (var row in _tables["Mission"].Where(row => row.Id != "TutorialMission"))
        {
            Check(row, "UniqueID", inChapters.Contains(row.Id), "is in no chapter");
            Check(row, "Wave1", row["Wave1"] != "", "is missing");
            // Boss and wave number go together: both given or both empty passes, one alone
            // doesn't.
            Check(
                row, "BossLevel",
                (row.Number("BossWaveNumber") > 0) == (row["BossEnemy"] != ""),
                "belongs to a boss without a wave or a wave without a boss");
        }

        // The tutorial counts here, so waves that only it plays are not reported.
        var played = _tables["Mission"].SelectMany(row => row.Columns("Wave#").Select(column => row[column])).ToHashSet();
        foreach (var row in _tables["Wave"])
            Check(row, "UniqueID", played.Contains(row.Id), "is in no mission");

        // Counts the chapters that aren't extras. The fault goes to the first row because a wrong
        // count belongs to no particular one.
        foreach (var difficulty in new[] { "Normal", "Hard", "Hell" })
            Check(
                _tables["Chapter"][0], "Difficulty",
                _tables["Chapter"].Count(row => row["Difficulty"] == difficulty && row["IsExtra"] != "True") == 3,
                $"must be '{difficulty}' for 3 story chapters");
    }

    private void CheckTutorial()
    {
        // Single throws if the tutorial is missing or there twice: the rest of this method can't
        // do without it.
        var mission = _tables["Mission"].Single(row => row.Id == "TutorialMission");
        var waves = mission.Columns("Wave#").Where(column => mission[column] != "").ToList();
        Check(
            mission, "Wave4",
            waves.Count == 4 && mission["BossEnemy"] == "",
            "must be the last of exactly 4 waves without a boss");

        // The script waits for 40 stones from the first wave, all of it deployed within 99 seconds.
        var first = _tables["Wave"].Where(row => row.Id == mission["Wave1"]).ToList();
        // A wave may have several rows, each adding its number of enemies times the stones one of
        // them drops: 8 enemies with 5 stones make 40. The value 999 only passes as the whole sum,
        // so from a single enemy.
        var drops = first.Sum(row =>
            row.Number("Enemy1_Count") * _tables["Enemy"].Single(enemy => enemy.Id == row["Enemy1_ID"]).Number("DropPowerStone"));
        Check(first[0], "Enemy1_ID", drops is 40 or 999, "must drop exactly 40 stones for the tutorial (999: 40 that stay)");
        // For each row the start plus the number of enemies times the delay between them: a start
        // at 10 with 8 enemies 2 seconds apart ends at 26. The latest of these counts.
        Check(
            first[0], "StartTime",
            first.Max(row => row.Number("StartTime") + row.Number("Enemy1_Count") * row.Number("Enemy1_SpawnDelay")) <= 99,
            "is too late for the tutorial");

        // The cell lists one price for each purchase, separated by commas. The first three
        // together may cost 250, as 50, 80 and 120 do.
        var prices = _tables["BattleshipEnhance"][0];
        Check(
            prices, "RequiredPowerStones",
            prices["RequiredPowerStones"].Split(',').Take(3).Sum(int.Parse) <= 250 && prices.Number("MaxCount") >= 3,
            "must allow 3 purchases for the tutorial's 250 stones");
        // Twice 100 is 200. Like the checks before and after it, this one looks at the first row
        // of its table, so another row moved to the top has to be cheap enough too.
        Check(
            _tables["Turret"][0], "InstallCost",
            _tables["Turret"][0].Number("InstallCost") <= 100,
            "must allow 2 turrets for the tutorial's 200 stones");
        Check(
            _tables["ActiveSkill"][0], "Cost",
            _tables["ActiveSkill"][0].Number("Cost") <= 100,
            "is more than the tutorial gives");
    }

    private void CheckOperators()
    {
        // The keys are bits that add up in a mission's OperatorNum: 5 puts James and Fred on duty,
        // 7 all three.
        var operators = new Dictionary<int, string> { [1] = "James", [2] = "Marion", [4] = "Fred" };
        var lines = _tables["OperatingString"].Select(row => (row["OperatorName"], row["Situation"])).ToHashSet();
        foreach (var name in operators.Values)
            foreach (var line in LinesOfEveryOperator.Where(line => !lines.Contains((name, line))))
                _faults.Add($"OperatingString, Situation: {name} has no line for '{line}'");

        // At the start and the end of a wave: "ws_" or "we_", the mission, the wave.
        foreach (var row in _tables["OperatingString"].Where(row => Regex.IsMatch(row["Situation"], "^w[se]_")))
        {
            // What follows the first three characters is the mission's id, an underscore and the
            // wave, which must be one of that mission's cells. The underscore in the comparison
            // keeps Mission_3 from matching a line for Mission_31.
            var wave = row["Situation"][3..];
            var mission = _tables["Mission"].FirstOrDefault(
                mission => wave.StartsWith(mission.Id + "_", StringComparison.Ordinal) && mission.Cells.Contains(wave[(mission.Id.Length + 1)..]));
            Check(row, "Situation", mission != null, "is no wave of a mission");
            // A line without a mission was reported just above and passes here, so that it isn't
            // named twice.
            Check(
                row, "OperatorName",
                mission == null || operators.Any(on => on.Value == row["OperatorName"] && ((int)mission.Number("OperatorNum") & on.Key) != 0),
                "is not on duty in that mission");
        }
    }

    // What the missions pay must buy the ship levels when the story wants their gifts: never beside a new enemy.
    private void CheckArrivals()
    {
        // Each pair is a level and the mission after which it must become affordable, counting
        // only income since the ship's first mission: level 3 of the Standard has to come with
        // mission 2.
        Expect("Std_Level", firstMission: 1, (3, 2), (6, 6), (7, 7), (9, 12));
        Expect("Dread_Level", firstMission: 11, (3, 12), (6, 15), (9, 18), (10, 20));
        Expect("Nau_Level", firstMission: 19, (3, 20), (7, 24), (8, 25), (9, 26));

        void Expect(string module, int firstMission, params (int Level, int Mission)[] arrivals)
        {
            var levels = _tables["BattleshipModule"].Where(row => row.Id == module).ToList();
            foreach (var (level, mission) in arrivals)
            {
                // The price of a level is the sum of the costs up to and including it, so making
                // an early level dearer also delays the later ones.
                var price = levels.Take(level).Sum(row => row.Number("UpgradeCost"));
                // The price must be above what was earned before the mission and no more than what
                // is earned with it. For level 3 at mission 2 that means more than mission 1 pays
                // and at most what missions 1 and 2 pay together.
                Check(
                    levels[level - 1], "UpgradeCost",
                    Income(firstMission, mission - 1) < price && price <= Income(firstMission, mission),
                    $"makes level {level} come at another time than after mission {mission}");
            }
        }

        // A cleared mission pays its stones twice; the first five give three medals, later ones two.
        float Income(int first, int last) => 2 * Enumerable.Range(first, last - first + 1)
            .Sum(number => _tables["Mission"].Single(row => row.Id == $"Mission_{number}").Number(number <= 5 ? "Rank3_Reward" : "Rank2_Reward"));
    }

    // Flags are rebuilt at every login from cleared missions and reached levels: others would be lost.
    private void CheckUnlockFlags()
    {
        var earned = Gifts("Mission", "UnlockFlag").Concat(Gifts("BattleshipModule", "ReleaseUnlockFlag")).ToList();
        // Unlock_Easy is counted as earned although no row has to hand it out.
        var flags = earned.Select(gift => gift.Flag).Append("Unlock_Easy").ToHashSet();

        // An empty flag needs no earning, and the prefix NeverUnlock_ marks what is meant to stay
        // shut; both are passed over.
        foreach (var table in new[] { "Battleship", "BattleshipEnhance", "Turret", "ActiveSkill" })
            foreach (var row in _tables[table].Where(row => row["UnlockFlag"] != "" && !row["UnlockFlag"].StartsWith("NeverUnlock_", StringComparison.Ordinal)))
                Check(
                    row, "UnlockFlag",
                    flags.Contains(row["UnlockFlag"]),
                    "can't be earned: no mission and no ship level hands it out");

        foreach (var flag in FlagsOfMenus.Where(flag => !flags.Contains(flag)))
            _faults.Add($"Mission or BattleshipModule: nothing hands out '{flag}', which opens a menu");

        foreach (var row in _tables["Battleship"])
            Check(row, "SkillUnlockFlag", row["SkillUnlockFlag"] == "", "would be lost at the next login");

        foreach (var (flag, row, column) in earned)
        {
            // The ships share texts and pictures, so their prefix is cut off:
            // Std_Lobby_SkillUpgrade needs Unlock_Lobby_SkillUpgrade,
            // UnlockDescription_Lobby_SkillUpgrade and the picture Lobby_SkillUpgrade.
            var name = Regex.Replace(flag, "^(Std|Dread|Nau)_", "");
            foreach (var text in new[] { "Unlock_" + name, "UnlockDescription_" + name })
                Check(row, column, Has("String", text), $"has no text '{text}' in String");
            Check(row, column, Exists($"UnlockPortraits/{name}.texture"), $"has no picture '{name}' in UnlockPortraits");
        }

        // One cell may hand out several flags, separated by commas with or without spaces; an
        // empty cell yields none. Row and column go along for the messages.
        IEnumerable<(string Flag, Row Row, string Column)> Gifts(string table, string column) =>
            from row in _tables[table]
            from flag in row[column].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            select (flag, row, column);
    }

    /// <summary>
    /// Throws for a table that wasn't loaded, so a misspelt table name in the lists shows at once.
    /// </summary>
    private bool Has(string table, string id) => _ids[table].Contains(id);

    /// <summary>
    /// The extension decides: a place that has one is a file in the built content, a place without
    /// one is a template known to the code.
    /// </summary>
    private static bool Exists(string place) => Path.HasExtension(place)
        ? File.Exists(Path.Combine(AppContext.BaseDirectory, "content", place))
        : Template.At(place) != null;

    /// <summary>
    /// A button has three pictures and all of them are needed. The '*' is left in, for
    /// CheckResources to fill with the cell.
    /// </summary>
    private static string ButtonPictures(string folder) => $"{folder}/*Enable.texture {folder}/*Disabled.texture {folder}/*Pressed.texture";

    /// <summary>
    /// Adds to the list and goes on. The fault continues the sentence that starts with the cell's
    /// value, so it is worded to follow it.
    /// </summary>
    private void Check(Row row, string column, bool holds, string fault)
    {
        if (!holds)
            _faults.Add($"{row.Table}, line {row.Line}, {column}: '{row[column]}' {fault}");
    }

    /// <summary>Enemies have turrets and skills too, which nobody buys or reads about.</summary>
    private static bool IsPlayers(Row row) => row.Table switch
    {
        "Turret" => row.Number("InstallCost") > 0,
        "ActiveSkill" => row["Resource"] != "",
        _ => true,
    };

    /// <summary>The part of an id that ships share: "Std_Vulcan" and "Dread_Vulcan" are both a "Vulcan".</summary>
    private static string Root(string id) => id[(id.LastIndexOf('_') + 1)..];

    /// <summary>
    /// One record of a table as text. All rows of a table share the same header array, and a cell
    /// belongs to the column at its own index.
    /// </summary>
    private sealed record Row(string Table, int Line, string[] Header, string[] Cells)
    {
        /// <summary>What the record is found by: its first column.</summary>
        public string Id => Cells[0];

        /// <summary>
        /// An unknown column gives the index -1 and so throws: a misspelt name here can't pass for
        /// an empty cell.
        /// </summary>
        public string this[string column] => Cells[Array.IndexOf(Header, column)];

        public static Row[] ReadAll(string table, string text)
        {
            var lines = text.TrimEnd('\n').Split('\n');
            var header = lines[0].Split('\t');
            return [.. lines.Skip(1).Select((line, i) => new Row(table, i + 2, header, line.Split('\t')))];
        }

        /// <summary>
        /// Empty counts as a number here because Number reads it as 0; the two must agree, or
        /// CheckUpgrades would try to parse what isn't one.
        /// </summary>
        public bool IsNumber(string column) => this[column] == "" || float.TryParse(this[column], CultureInfo.InvariantCulture, out _);

        /// <summary>
        /// The invariant culture reads a decimal point alike on machines of any language.
        /// </summary>
        public float Number(string column) => this[column] == "" ? 0 : float.Parse(this[column], CultureInfo.InvariantCulture);

        /// <summary>
        /// The patterns are separated by spaces. Digits in a column's name are replaced by '#', so
        /// Enemy12_ID fits Enemy#_ID; the second test finds columns written out in full, digits
        /// included. A pattern that fits no column yields nothing and raises no error, so a renamed
        /// column must be renamed in the lists too.
        /// </summary>
        public IEnumerable<string> Columns(string patterns) =>
            Header.Where(column => patterns.Split(' ').Contains(Regex.Replace(column, "[0-9]+", "#")) || patterns.Split(' ').Contains(column));
    }
}
