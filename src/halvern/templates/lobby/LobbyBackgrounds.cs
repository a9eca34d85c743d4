using System.Linq;
using System.Numerics;
using Engine;
using Halvern.LobbyNew;
using Tarn;

namespace Halvern.Templates;

/// <summary>What lies behind the menus of the lobby, and the cameras that film it.</summary>
internal static class LobbyBackgrounds
{
    /// <summary>Everything that only the background's camera sees.</summary>
    public const int Layer = 16;

    /// <summary>The home screen's ship, which is seen by a camera of its own.</summary>
    public const int ShipLayer = 17;

    /// <summary>Where the home screen's ship flies: to the lower right.</summary>
    public const float HomeHeading = 122;

    /// <summary>The eye of the home screen. The ship hangs at the origin; the platform lies below it.</summary>
    public static SceneObject HomeEye(Camera camera, params SceneObject[] sky) => Eye(new(36, 141, -272), new(30, 0, 0), camera, sky);

    [Template("LobbyBackgrounds/PrevMainMenu")]
    private static SceneObject Home() => Scene(
        HomeEye(
            new Camera(),
            Skies.Stars("Space/Lobby", new(-26, 9)),
            Skies.At(160, 290, "Effects/glow", 2.1f, Color.Hex("#4AA0D0").WithAlpha(0.3f), adds: true),
            Skies.At(160, 290, "Space/planet"),
            Skies.At(332, 188, "Space/planet", 0.115f),
            Skies.Shade("frames/fade", 600, 0, -720, 1080, 0.78f),
            Skies.Shade("frames/shade", 0, -390, 1920, 300, 0.8f)),
        HoloPlatform.At(new(-2, -37, 17)),
        Dust(-20),
        Dust(-50));

    /// <summary>Dust that the home screen's ship flies past.</summary>
    private static SceneObject Dust(float height) => new("Dust")
    {
        At = new(85, height, -53),
        Turned = new(90, HomeHeading + 180, 0),
        Components =
        [
            new ParticleSystem
            {
                Sprite = GameResources.Require<Sprite>("Effects/spark"),
                Radius = 120, Rate = 14, StartLifetime = 1.5f, LifetimeSpread = 0.3f, StartSpeed = 170, SpeedSpread = 0.25f,
                StartSize = 0.7f, SizeSpread = 0.4f, Stretch = 0.05f, Color = Palette.Line.WithAlpha(0.5f),
                ColorOverLife = new((0, Color.Clear), (0.25f, Color.White), (0.7f, Color.White), (1, Color.Clear)),
            },
        ],
    };

    /// <summary>The battleships look at the player, the chosen one over the platform.</summary>
    [Template("LobbyBackgrounds/MainMenu")]
    private static SceneObject Carousel()
    {
        const float Gap = 150;
        var places = Hulls.Battleships.Select((ship, index) => new SceneObject(ship)
        {
            // A little behind the platform's middle: the longest bow ends above the numbers.
            At = new(index * Gap, 0, 13),
            Turned = new(0, 180, 0),
            Components = [new ShipLight(), new Sway(new(0, 1.2f, 0), new(0.6f, 0, 1.2f), 6 + index)],
            Children = [.. Enumerable.Range(1, Hulls.Tiers).Select(tier => BattleshipModels.Of(ship, tier))],
        }).ToArray();
        var pivot = new SceneObject("Pivot") { Children = places };
        return Scene(
            Eye(
                new(0, 219, -361), new(33, 0, 0), new Camera(),
                Skies.Stars("Space/Lobby", new(-6, 3)),
                Skies.Shade("frames/shade", 0, -390, 1920, 300, 0.7f)),
            new MainBackground
            {
                _battleships = [.. places[0].Children],
                _battleships2 = [.. places[1].Children],
                _battleships3 = [.. places[2].Children],
                _pivot = pivot,
                _itemGab = Gap,
                _lights = [.. places.Select(place => place.Require<ShipLight>())],
            },
            HoloPlatform.At(new(0, -16, 0), 0.78f), pivot);
    }

    /// <summary>Nothing but space: all that counts stands in front of it.</summary>
    [Template("LobbyBackgrounds/UpgradeMenu")]
    private static SceneObject Workshop() => Scene(Eye(
        default, default, new Camera(),
        Skies.Stars("Space/Shipyard", new(-5, 2)),
        Skies.At(-130, 0, "Effects/glow", 3.4f, Color.Hex("#2A86B4").WithAlpha(0.3f), adds: true),
        Skies.Shade("frames/shade", 0, -390, 1920, 300, 0.7f)));

    [Template("LobbyBackgrounds/SurvivalMenu")]
    private static SceneObject Clock() => Scene(Eye(
        default, default, new Camera(),
        Skies.Stars("Space/Harbour", new(0, -9)),
        Skies.At(0, -12, "Effects/glow", 4.6f, Color.Hex("#1C6F96").WithAlpha(0.35f), adds: true)));

    /// <summary>The chapter's own place lies in the lower half, dark enough for widgets.</summary>
    [Template("LobbyBackgrounds/MissionMenu")]
    private static SceneObject Places()
    {
        string[] names = ["LanternRoad", "BroodReef", "PrismVault", "UnlivedHours"];
        var places = names.Select(name => Skies.OnLowerEdge("Places/" + name, new(0.7f, 0.7f, 0.7f, 0))).ToArray();
        return Scene(
            Eye(default, default, new Camera(), [Skies.Stars("Space/Lobby", new(-5, 0)), .. places]),
            new MissionBackground { _places = names.Zip(places).ToDictionary(pair => pair.First, pair => pair.Second.Require<SpriteRenderer>()) });
    }

    private static SceneObject Scene(SceneObject eye, params SceneObject[] things) => Scene(eye, new Background(), things);

    private static SceneObject Scene(SceneObject eye, Background background, params SceneObject[] things)
    {
        background._camera = eye.Require<Camera>();
        background._camera.SeenLayers = 1 << Layer;
        var scene = new SceneObject("Background")
        {
            Components = [background],
            Children = [eye, .. things],
        };
        scene.SetLayerRecursively(Layer);
        return scene;
    }

    /// <summary>A camera of the lobby, lit from above.</summary>
    public static SceneObject Eye(Vector3 at, Vector3 angles, Camera camera, params SceneObject[] sky)
    {
        camera.IsPerspective = true;
        camera.FieldOfView = Skies.FieldOfView;
        camera.Light = new(-0.38f, 0.9f, -0.02f);
        return new("Eye") { At = at, Turned = angles, Components = [camera], Children = sky };
    }
}
