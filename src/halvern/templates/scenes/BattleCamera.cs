using Engine;

namespace Halvern.Templates;

using Halvern.Battle;

/// <summary>The player's eye in a battle.</summary>
internal static class BattleCamera
{
    /// <summary>After the place, which clears the picture, and before every canvas.</summary>
    public const int ViewOrder = -10;

    /// <param name="riders">What stays around the battleship, unturned.</param>
    public static SceneObject Rig(params SceneObject[] riders)
    {
        var camera = new Camera { ViewOrder = ViewOrder, SeenLayers = ~(1u << BattleLayers.Scenery) };
        return new("Camera rig")
        {
            Components = [new CameraRig { _mainCamera = camera, _mainShakeStrength = 14 }],
            Children = [new("Main camera") { Tag = Camera.MainTag, At = new(0, 0, Depths.Camera), Components = [camera] }, .. riders],
        };
    }
}
