namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>Holds the battleship of the home screen. Each time it is shown it takes up the one that the player has chosen.</summary>
public sealed class PrevMainLobby : Component
{
    private SceneObject? _model;

    protected override void OnEnabled()
    {
        _model?.Destroy();
        _model = GameTemplates.Require(PlayerManager.Instance.Battleship.Data!.ModelPath).New();
        // Models stand upright; here the deck faces up.
        _model.Transform.Turn(new(90, 0, 0));
        _model.SetLayerRecursively(SceneObject.Layer);
        _model.AddToScene(SceneObject);
    }
}
