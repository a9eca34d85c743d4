using System.Collections.Generic;
using System.Linq;

namespace Halvern;

// What the player has earned: battleships, skills, turrets, missions and menus, each by a flag.
public sealed partial class PlayerManager
{
    private const string SkillFlag = "ActiveSkill_";

    private static readonly string[] LaterSkills =
        ["EnergyShield", "HyperBooster", "HyperBeam", "EmergencyBooster", "AcceleratedShield", "EmergencyRepairs"];

    private static readonly Dictionary<string, string> LaterTurrets = new()
    {
        ["Std_Turret_Torpedo"] = "Std_TorpedoLauncher",
        ["Std_Turret_PlasmaCannon"] = "Std_PlasmaCannon",
        ["Dread_Turret_ScatterCannon"] = "Dread_ScatterCannon",
        ["Dread_Turret_LaserVulcan"] = "Dread_LaserVulcan",
        ["Dread_Turret_BeamCannon"] = "Dread_BeamCannon",
        ["Nau_Turret_BeamCannon"] = "Nau_BeamCannon",
        ["Nau_Turret_PlasmaCannon"] = "Nau_PlasmaCannon",
    };

    private static readonly Dictionary<string, string> FirstMissions = new()
    {
        ["Unlock_Easy"] = "Mission_1",
        ["Extra_Normal"] = "Mission_20001",
        ["Mission_Hard"] = "Mission_31",
        ["Mission_Hell"] = "Mission_61",
    };

    /// <summary>Whether the player holds a flag; everyone holds the empty one.</summary>
    public bool HasUnlockFlag(string? flag) => string.IsNullOrEmpty(flag) || _playerData.UnlockFlags.Contains(flag);

    public bool HasUnlockFlags(List<string> flags) => flags.All(_playerData.UnlockFlags.Contains);

    /// <summary>Grants a flag. What it stands for is given to the player on the game server first.</summary>
    /// <remarks>The server gives skills and turrets to the selected battleship.</remarks>
    public void SetUnlockFlag(string? flag)
    {
        if (HasUnlockFlag(flag))
            return;

        Register(flag!);
        _playerData.UnlockFlags.Add(flag!);
    }

    public void SetUnlockFlags(List<string> flags) => flags.ForEach(SetUnlockFlag);

    /// <summary>Notes a flag for something that the game server knows already.</summary>
    /// <param name="flag">A flag, or the id of a turret that stands for its flag.</param>
    public void InitUnlockFlag(string flag)
    {
        flag = LaterTurrets.FirstOrDefault(turret => turret.Value == flag).Key ?? flag;
        if (!HasUnlockFlag(flag))
            _playerData.UnlockFlags.Add(flag);
    }

    public void InitUnlockFlags(List<string> flags) => flags.ForEach(InitUnlockFlag);

    /// <summary>
    /// Gives the player on the game server what is earned but missing there: a call may have failed, or the program
    /// ended, between earning and registering.
    /// </summary>
    public void CheackUnlockFlags()
    {
        var server = ServerManager.Instance;
        if (IsMissing(Battleships[1]))
            server.AddDreadnought();
        if (IsMissing(Battleships[2]))
            server.AddNautilus();

        for (var i = 0; i < Battleships.Length; i++)
        {
            if (Battleships[i].ServerId < 1)
                continue;
            foreach (var skill in FindSkills(i).Where(IsMissing))
                server.AddSkill(skill.UniqueId, i);
            foreach (var turret in FindTurrets(i).Where(IsMissing))
                server.AddTurret(turret.UniqueId, i);
        }

        foreach (var mission in OpenMissions().Where(mission => _playerData.FindMission(mission).ServerId < 1))
            server.OpenNewMission(mission);
    }

    /// <summary>The missions that stand open: the first of each track and difficulty that is unlocked, and each that follows a cleared one.</summary>
    private IEnumerable<string> OpenMissions() =>
    [
        .. FirstMissions.Where(first => HasUnlockFlag(first.Key)).Select(first => first.Value),
        .. _playerData.Story.Missions().Concat(_playerData.Extra.Missions())
            .SelectMany(missions => missions.Zip(missions.Skip(1)))
            .Where(pair => pair.First.Result.IsCleared)
            .Select(pair => pair.Second.Id),
    ];

    private static bool IsMissing(UpgradeInfo info) => info.ServerId < 1 && !info.IsLocked;

    private static void Register(string flag)
    {
        var server = ServerManager.Instance;
        if (flag == "Battleship_Dreadnought")
            server.AddDreadnought();
        else if (flag == "Battleship_Nautilus")
            server.AddNautilus();
        else if (flag.StartsWith(SkillFlag) && LaterSkills.Contains(flag[SkillFlag.Length..]))
            server.AddSkill(flag[SkillFlag.Length..]);
        else if (LaterTurrets.TryGetValue(flag, out var turret))
            server.AddTurret(turret);
        else if (FirstMissions.TryGetValue(flag, out var mission))
            server.OpenNewMission(mission);
    }
}
