/*
 * Builds the profile of a new player as three lists, for ships, skills and turrets, with the ships
 * in the same order in each. `Data` makes new objects on every call: the PlayerManager template
 * carries one profile and the tutorial takes another, so changes to one don't reach the other. The
 * private helpers turn plain ids into the entries of these lists.
 */
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>What a new player begins with. Flags lock what comes later.</summary>
internal static class StartingProfile
{
    /// <remarks>
    /// The game server lists battleships, enhances and skills in this order, and the client takes them by their place.
    /// </remarks>
    public static PlayerData Data() => new()
    {
        _battleships =
        [
            Battleship("Standard", 0, tier: 1, "Std_Level",
                "Battleship_PhysicalTurret", "Battleship_OpticalTurret", "Battleship_PowerStone"),
            Battleship("Dreadnought", 1, tier: 3, "Dread_Level",
                "Battleship_PhysicalTurret", "Battleship_OpticalTurret", "Battleship_PowerStone"),
            Battleship("Nautilus", 2, tier: 3, "Nau_Level",
                "Battleship_CoreTech", "Battleship_CoreTech_OpticalTurret", "Battleship_CoreTech_PowerStone"),
        ],
        _skills =
        [
            Skills("Standard", "PlasmaFlare", "EnergyShield", "HyperBooster"),
            Skills("Dreadnought", "AMT", "HyperBeam", "EmergencyBooster"),
            Skills("Nautilus", "StaticField", "AcceleratedShield", "EmergencyRepairs"),
        ],
        _turrets =
        [
            Turrets("Standard", "Std_Vulcan", "Std_LaserVulcan", "Std_TorpedoLauncher", "Std_PlasmaCannon"),
            Turrets("Dreadnought", "Dread_Vulcan", "Dread_LaserVulcan", "Dread_ScatterCannon", "Dread_BeamCannon"),
            Turrets("Nautilus", "Nau_LaserVulcan", "Nau_BeamCannon", "Nau_PlasmaCannon"),
        ],
    };

    [Template("PlayerManager")]
    private static SceneObject PlayerManager() => new("PlayerManager") { Components = [new PlayerManager { _playerData = Data() }] };

    /// <summary>
    /// `index` repeats the ship's place in the list, 0 to 2, so moving or inserting a ship means
    /// renumbering the rest.
    /// </summary>
    private static BattleshipInfo Battleship(string id, int index, int tier, string level, params string[] enhances) =>
        new(id, index, tier, [new(level, 1)], [.. enhances.Select(enhance => new BattleshipEnhanceInfo(enhance, 1))]);

    private static SkillInfoArray Skills(string battleship, params string[] skills) =>
        new() { UniqureId = battleship, Infos = [.. skills.Select(skill => new SkillInfo(skill, 1))] };

    /// <summary>
    /// Entries keep the order of the arguments, and nothing pads the list: the Nautilus names three
    /// turrets and gets three entries, where the other ships have four.
    /// </summary>
    private static TurretInfoArray Turrets(string battleship, params string[] turrets) =>
        new() { UniqureId = battleship, Infos = [.. turrets.Select(turret => new TurretInfo(turret, 1))] };
}
