namespace Halvern.LobbyNew;

using Engine;

/// <summary>For gear whose model stands in a viewer, where the player can turn it.</summary>
public abstract class TurnableGearUpgradeMenuHandler : GearUpgradeMenuHandler
{
    internal ModelViewer _modelViewer = null!;

    public override void OnActive()
    {
        base.OnActive();
        _modelViewer.Image.Alpha = 0;
    }

    public override void OnShow()
    {
        this.StartTask(Steps.Blink(_modelViewer.Image));
        base.OnShow();
    }

    public override void OnDeactive() => _modelViewer.Unload();
}
