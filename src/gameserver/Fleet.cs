using System;

namespace GameServer;

/// <summary>
/// The order of the player's profile. The client reads battleships, enhances and skills by position, so every list is
/// answered in this order; a label that isn't named here comes last.
/// </summary>
internal static class Fleet
{
    private static readonly string[] Battleships = ["Standard", "Dreadnought", "Nautilus"];

    private static readonly string[] Items =
    [
        "Battleship_PhysicalTurret", "Battleship_OpticalTurret", "Battleship_PowerStone",
        "Battleship_CoreTech", "Battleship_CoreTech_OpticalTurret", "Battleship_CoreTech_PowerStone",
        "PlasmaFlare", "EnergyShield", "HyperBooster",
        "AMT", "HyperBeam", "EmergencyBooster",
        "StaticField", "AcceleratedShield", "EmergencyRepairs",
    ];

    public static int PlaceOfBattleship(string label) => Array.IndexOf(Battleships, label) is >= 0 and var place
        ? place
        : throw Refusal.Malformed($"There is no battleship \"{label}\".");

    public static int PlaceOfItem(string label) => Array.IndexOf(Items, label) is >= 0 and var place ? place : Items.Length;
}
