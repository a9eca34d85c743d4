using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.LobbyNew;
using Halvern.Templates;

namespace Tests.Pictures;

internal static class LobbyPictures
{
    [Picture("Lobby/Home", After = 0.3f)]
    private static IReadOnlyList<SceneObject> Home() => HomeWith("Standard_03");

    [Picture("Lobby/Home with the largest ship", After = 0.3f)]
    private static IReadOnlyList<SceneObject> HomeWithTheLargestShip() => HomeWith("Dreadnought_06");

    [Picture("Lobby/Standard")]
    private static IReadOnlyList<SceneObject> Standards() => Tiers("Standard");

    [Picture("Lobby/Dreadnought")]
    private static IReadOnlyList<SceneObject> Dreadnoughts() => Tiers("Dreadnought");

    [Picture("Lobby/Nautilus")]
    private static IReadOnlyList<SceneObject> Nautiluses() => Tiers("Nautilus");

    private static IReadOnlyList<SceneObject> Tiers(string ship) =>
    [
        Eye(new(0, 290, -500)),
        .. Enumerable.Range(1, 6).Select(tier => Ship($"{ship}_0{tier}", new((tier - 1) % 3 * 170 - 170, 0, tier > 3 ? -90 : 70), 130)),
    ];

    private static SceneObject Eye(Vector3 at) => new("Camera")
    {
        Tag = Camera.MainTag,
        At = at,
        Turned = new(30, 0, 0),
        Components = [new Camera { Background = Color.Hex("#0B1A2B"), IsPerspective = true, FieldOfView = 31, Light = new(-0.35f, 0.9f, -0.15f) }],
    };

    private static SceneObject Ship(string name, Vector3 at, float heading) => new("Node")
    {
        At = at,
        Turned = new(0, heading, 0),
        Components = [new Thrust()],
        Children = [Resources.Load<Template>("BattleshipModels/" + name)!.New()],
    };

    private static IReadOnlyList<SceneObject> HomeWith(string ship) =>
        [LobbyStages.Background(), LobbyStages.HomeShip(new(), new Holder(ship)), new("Menu") { Components = [new Menu("PrevMainMenu")] }];

    private sealed class Menu(string name) : Component
    {
        protected override void OnEnabled() => BackgroundManager.Instance.Load("LobbyBackgrounds/" + name);
    }

    private sealed class Holder(string ship) : Component
    {
        protected override void OnEnabled()
        {
            var model = Resources.Load<Template>("BattleshipModels/" + ship)!.Spawn(SceneObject);
            model.Transform.Turn(new(90, 0, 0));
            SetLayer(model);
        }

        private void SetLayer(SceneObject node)
        {
            node.Layer = SceneObject.Layer;
            foreach (var child in node.Children)
                SetLayer(child);
        }
    }
}
