using System.Numerics;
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
                Turned = new(0, LobbyBackgrounds.HomeHeading, 0),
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

    /// <summary>Shows a battleship to a viewer, its nose to the lower right. The largest hull just fits, however it is turned.</summary>
    public static SceneObject ShipViewer() => Viewer(new(0, 264, -349), 38, 140, HoloPlatform.At(new(0, -35, 5)), longest: 200);

    /// <summary>Shows a turret on its stand to a viewer.</summary>
    public static SceneObject TurretViewer() => Viewer(new(0, 48, -66), 37, 125, HoloPlatform.At(new(0, -6, 0), 0.19f));

    /// <summary>
    /// Shows a skill or an enhancement on the view itself, behind the menus and left of the middle. Its objects "Pivot"
    /// and "Eye" hold the model and the camera.
    /// </summary>
    public static SceneObject SkillStage() => new("Skill stage")
    {
        Children =
        [
            LobbyBackgrounds.Eye(new(8.2f, 68, -96), new(37, 0, 0), new Camera { ViewOrder = BehindMenus + 1, SeenLayers = 1 }),
            Pivot(130),
            HoloPlatform.At(new(0, -7, 0), 0.22f),
        ],
    };

    private static SceneObject Viewer(Vector3 at, float down, float heading, SceneObject platform, float longest = 0)
    {
        var camera = new Camera { Background = Color.Clear, ViewOrder = BehindMenus, SeenLayers = 1 };
        var pivot = Pivot(heading);
        return new("Stage")
        {
            Components = [new ModelViewerStage { _pivot = pivot, _camera = camera, _longest = longest }],
            Children = [LobbyBackgrounds.Eye(at, new(down, 0, 0), camera), pivot, platform],
        };
    }

    private static SceneObject Pivot(float heading) => new("Pivot") { Turned = new(0, heading, 0) };
}
