using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.Templates;

namespace Tests;

/// <summary>The turret window in a pause, without a battle behind it: it notes what is installed and keeps the purse.</summary>
internal sealed class Dock : ITurretManagementWindowHandler
{
    /// <param name="stones">What the ship has.</param>
    /// <param name="ship">Its index in the profile.</param>
    /// <param name="tier">Its tier.</param>
    /// <param name="turretLevel">That of all its turrets; above 1 none is locked.</param>
    public Dock(int stones, int ship = 0, int tier = 3, int turretLevel = 1)
    {
        var player = PlayerManager.Instance;
        player.SelectedBattleshipIndex = ship;
        player.Battleship.UpgradeValue = tier;
        foreach (var turret in player.Turrets)
            turret.UpgradeValue = turretLevel;

        (Clock.Scale, PowerStone) = (0, stones);
        Window = TurretWindow.Make().AddToScene().Require<TurretManagementWindow>();
        Window.Init(this, player.Battleship, player.Turrets);
        Window.SceneObject.Active = false;
    }

    public TurretManagementWindow Window { get; }

    public int PowerStone { get; set; }

    public List<(int Base, string Turret)> Installed { get; } = [];

    public IReadOnlyList<TurretButton> Cards => Window.TurretButtons;

    public List<TurretBaseButton> Bases => Window.SceneObject.FindAll<TurretBaseButton>();

    /// <summary>The values of the panel's rows, from the top.</summary>
    public string[] Values => [.. Window.SceneObject.FindAll<TurretAttribute>(onlyActive: true).Select(row => row._value.Value)];

    public bool IsOpen => Window.SceneObject.Active;

    public void InstallTurret(int turretBaseIndex, TurretData turretData) => Installed.Add((turretBaseIndex, turretData.RootName));

    /// <summary>Begins to open the window, as the battle does.</summary>
    public Dock Open()
    {
        BackButtonHandler.Instance.StartTask(PopUps.Play(Window, Window.Show));
        return this;
    }
}
