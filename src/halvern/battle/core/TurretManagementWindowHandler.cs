using System;

namespace Halvern.Battle;

using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;

/// <summary>Lets the turret window reach the battleship that flies.</summary>
public sealed class TurretManagementWindowHandler(StageManager stageManager) : ITurretManagementWindowHandler
{
    private readonly StageManager _stageManager = stageManager ?? throw new ArgumentNullException(nameof(stageManager));

    /// <summary>A battleship that has died beneath the open window has none, and so buys nothing more.</summary>
    public int PowerStone
    {
        get => _stageManager.Battleship?.PowerStoneManagement.PowerStone ?? 0;
        set => _stageManager.Battleship!.PowerStoneManagement.PowerStone = value;
    }

    public void InstallTurret(int turretBaseIndex, TurretData turretData)
    {
        ArgumentNullException.ThrowIfNull(turretData);
        _stageManager.Battleship!.Require<TurretManagement>().Install(turretBaseIndex, turretData);
    }
}
