using Engine;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>The three-dimensional parts of the lobby's scene. Menus lie over them, backgrounds behind them.</summary>
internal static class LobbyStages
{
    private const int BehindMenus = -10;

    /// <summary>Shows the background of the open menu over the whole view.</summary>
    public static SceneObject Background()
    {
        var camera = new Camera { ViewOrder = BehindMenus, SeenLayers = 0 };
        var image = new RawImage { Material = Effects.ScanLines() };
        return new("Background")
        {
            Children =
            [
                new("Camera") { At = new(0, 0, -100), Components = [camera, new BackgroundManager { _rawImage = image }] },
                new("Canvas", Place.Center(1920, 1080), new Canvas { WorldCamera = camera }) { Children = [new("Image", Place.Fill(), image)] },
            ],
        };
    }

    /// <summary>The home screen's ship, flying over the platform of the home menu's background.</summary>
    /// <param name="turntable">Turns it under the hand.</param>
    /// <param name="holder">Brings the model and tips it back by 90 degrees about its x axis.</param>
    public static SceneObject HomeShip(Turntable turntable, Component holder) => new("Home ship")
    {
        Children =
        [
            LobbyBackgrounds.HomeEye(new() { ViewOrder = BehindMenus + 1, SeenLayers = 1 << LobbyBackgrounds.ShipLayer }),
            new("Turntable")
            {
                Turned = new(0, 122, 0),
                Components = [turntable, new Thrust()],
                Children =
                [
                    new("Hovering")
                    {
                        Components = [new Sway(new(0, 1.6f, 0), new(0.8f, 0, 2.2f), 7)],
                        Children = [new("Ship", LobbyBackgrounds.ShipLayer) { Turned = new(-90, 0, 0), Components = [holder] }],
                    },
                ],
            },
        ],
    };
}
