namespace Halvern.Battle.UI;

/// <summary>All that the turret window needs of the battle.</summary>
public interface ITurretManagementWindowHandler
{
    /// <summary>What the battleship can pay with.</summary>
    int PowerStone { get; set; }

    /// <summary>Puts a turret on a base of the battleship, in the place of the one that stood there.</summary>
    void InstallTurret(int turretBaseIndex, TurretData turretData);
}
