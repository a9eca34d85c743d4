using System;
using System.Linq;
using System.Text;
using Engine;
using Ferro.Util;
using Halvern;

namespace Bench;

/// <summary>Start-up reads all tables; battles look records up and draw their waves.</summary>
internal static class TableBench
{
    public static void Run()
    {
        Loop.Start(new(), typeof(GameAssembly).Assembly);
        var load = Measure.Time(Load);
        Measure.Print("load all tables", load, load.Milliseconds < 150 ? "" : "TOO SLOW");
        Measure.Print("the same bytes, only split into cells", Measure.Time(Split));

        Measure.Print("look up 5 records by id and level", Measure.Time(LookUp, calls: 10_000));

        var largest = MissionTable.Instance.MaxBy(Enemies)!;
        var schedule = Measure.Time(() => Array.ForEach([.. largest.Waves], wave => WaveEnemyInfo.Build(Wave(wave).SpawnGroups, 0)));
        Measure.Print($"draw the {Enemies(largest)} enemies of {largest.UniqueId}", schedule, schedule.Milliseconds < 5 ? "" : "TOO SLOW");
        Loop.Stop();
    }

    private static void Load()
    {
        foreach (var table in GameTables.All)
        {
            table.Unload();
            if (!table.Load(""))
                throw new InvalidOperationException($"{table.Name} doesn't load.");
        }
    }

    private static void Split()
    {
        foreach (var table in GameTables.All)
        {
            var file = Resources.Load<byte[]>("EncryptTables/" + table.Name)!;
            foreach (var line in Encoding.UTF8.GetString(EncrypManager.Instance.AES256.Decrypt(file, 0, file.Length)).Split('\n'))
                line.Split('\t');
        }
    }

    private static void LookUp()
    {
        TurretTable.Instance.GetTurretData("Std_Vulcan", 5);
        ActiveSkillTable.Instance.GetActiveSkillData("PlasmaFlare", 5);
        BattleshipTable.Instance.GetBattleshipData("Standard", 3);
        BattleshipModuleTable.Instance.GetBattleshipModuleData(0, "Std_Level", 5);
        EnemyTable.Instance.GetEnemyData("Cre_Interceptor");
    }

    private static int Enemies(MissionData mission) =>
        mission.Waves.Sum(wave => Wave(wave).SpawnGroups.Sum(group => group.Enemies.Sum(enemy => enemy.Count)));

    private static WaveData Wave(string id) => WaveTable.Instance.GetWaveData(id)!;
}
