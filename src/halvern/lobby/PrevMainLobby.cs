using System.IO;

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
        var battleship = PlayerManager.Instance.Battleship;
        var path = $"BattleshipModels/{battleship.UniqueId}_0{battleship.Data!.UpgradeValue}";
        var template = Resources.Load<Template>(path) ?? throw new FileNotFoundException($"{path} 파일을 찾을 수 없습니다.");

        // Models stand upright; here the deck faces up.
        _model = template.New();
        _model.Transform.Turn(new(90, 0, 0));
        _model.SetLayerRecursively(SceneObject.Layer);
        _model.AddToScene(SceneObject);
    }
}
