/*
 * Builds the ship selection and the three upgrade menus under one root and wires them together.
 * The stages come first, then a viewer for each, then the menus that show them, and last the
 * selection, which takes the three finished menus. Parts hands out the menus and the buttons that
 * open them, so that the lobby manager can be given both.
 */
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>The choice of battleships and the three upgrade menus that it leads to.</summary>
internal static class Hangar
{
    public sealed record Parts(SceneObject Root, MainMenu Selection, UpgradeMenu Battleship, UpgradeMenu Turrets, UpgradeMenu Skills)
    {
        public Button BattleshipButton => Selection._battleshipUpgradeMenuInfo.Button;

        public Button TurretsButton => Selection._turretUpgradeMenuInfo.Button.Require<Button>();

        public Button SkillsButton => Selection._skillUpgradeMenuInfo.Button.Require<Button>();
    }

    public static Parts Make(LevelUpWindow levelUp, UnlockWindow unlock)
    {
        var (shipStage, turretStage) = (LobbyStages.ShipViewer(), LobbyStages.TurretViewer());
        var (shipViewer, turretViewer) = (UpgradeStages.Viewer(shipStage), UpgradeStages.Viewer(turretStage));
        // All three menus share the same level-up and unlock windows, which belong to the caller
        // and are not added to this root.
        var battleship = UpgradeMenus.Make("BattleshipUpgradeMenu", UpgradeStages.Battleship(shipViewer), levelUp, unlock);
        var turrets = UpgradeMenus.Make("TurretUpgradeMenu", UpgradeStages.Turret(turretViewer), levelUp, unlock);
        var skills = UpgradeMenus.Make("SkillUpgradeMenu", UpgradeStages.Skill(), levelUp, unlock);
        var selection = ShipSelection.Make(battleship, turrets, skills);
        var root = new SceneObject("Hangar")
        {
            Components = [new ModelViewerManager { _viewers = [shipViewer, turretViewer] }],
            Children = [shipStage, turretStage, selection.SceneObject, battleship.SceneObject, turrets.SceneObject, skills.SceneObject],
        };
        return new(root, selection, battleship, turrets, skills);
    }
}
