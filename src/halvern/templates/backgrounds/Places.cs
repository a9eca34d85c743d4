using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Tarn;
using static Scenery;

/// <summary>Where battles are fought. From far to near: clouds, stars, a landmark, two fields of scenery, dust.</summary>
internal static class Places
{
    /// <summary>The far pictures measure one view; what they are enlarged by is their room to drift.</summary>
    private const float FarScale = 1.15f;

    private const float CloudsDepth = 2200;
    private const float StarsDepth = 2100;
    private const float LandmarkDepth = 2000;

    private static readonly Color OpenHaze = Color.Hex("#0D2038");
    private static readonly Color ReefHaze = Color.Hex("#081E26");
    private static readonly Color VaultHaze = Color.Hex("#0E1432");

    /// <summary>Open space, for a battle that names no place.</summary>
    public static SceneObject Default()
    {
        var camera = SceneryCamera();
        var eye = Eye(camera, new BehindMainCamera());
        return OnSceneryLayer(new("Default background") { Children = [eye, Far(camera, Clouds("Lobby")), Dust(camera)] });
    }

    [Scene("Background_Harbour")]
    private static IReadOnlyList<SceneObject> Harbour() => Place("Harbour", new(OpenHaze, ["pier", "buoy", "buoy", "crates"]));

    [Scene("Background_LanternRoad")]
    private static IReadOnlyList<SceneObject> LanternRoad() =>
        Place("LanternRoad", new(OpenHaze, ["lamp", "lamp", "buoy"]) { Angles = new(-25, 25) });

    [Scene("Background_Wreck")]
    private static IReadOnlyList<SceneObject> Wreck() => Place("Wreck", new(OpenHaze, ["ribs", "hulk", "rock"]));

    [Scene("Background_OuterReef")]
    private static IReadOnlyList<SceneObject> OuterReef() => Place("OuterReef", new(ReefHaze, ["rock", "rock", "coral"]));

    [Scene("Background_InnerReef")]
    private static IReadOnlyList<SceneObject> InnerReef() => Place("InnerReef", new(ReefHaze, ["coral", "coral", "polyps", "eggs"]));

    [Scene("Background_Shipyard")]
    private static IReadOnlyList<SceneObject> Shipyard() =>
        Place("Shipyard", new(OpenHaze, ["gantry", "crates", "buoy"]) { Angles = new(-68, -68) });

    [Scene("Background_ReefHeart")]
    private static IReadOnlyList<SceneObject> ReefHeart() => Place("ReefHeart", new(ReefHaze, ["eggs", "eggs", "polyps", "coral"]));

    [Scene("Background_VaultRoad")]
    private static IReadOnlyList<SceneObject> VaultRoad() =>
        Place("VaultRoad", new(VaultHaze, ["frozen", "frozen", "dial"]) { Angles = new(-70, -40), Breathes = false });

    [Scene("Background_VaultGate")]
    private static IReadOnlyList<SceneObject> VaultGate() => Place("VaultGate", new(VaultHaze, ["cage", "dial"]) { Breathes = false });

    [Scene("Background_PrismVault")]
    private static IReadOnlyList<SceneObject> PrismVault() =>
        Place("PrismVault", new(VaultHaze, ["cells"]) { OnlyNear = ["prism"], Breathes = false });

    private static SceneObject[] Place(string name, Kit kit)
    {
        var camera = SceneryCamera();
        var eye = Eye(camera);
        eye.Tag = BackgroundLayer.CameraTag;
        SceneObject[] layers =
        [
            eye,
            Far(camera, Clouds(name), Picture($"Landmarks/{name}", LandmarkDepth, Color.White)),
            DeepField(kit),
            NearField(kit),
            Dust(camera),
        ];
        return [.. layers.Select(OnSceneryLayer)];
    }

    private static Camera SceneryCamera() => new()
    {
        ViewOrder = BattleCamera.ViewOrder - 1,
        SeenLayers = 1 << BattleLayers.Scenery,
        Background = Palette.Space,
    };

    /// <summary>A camera with what rides on it: the stars, and the dark corners that lie under the HUD.</summary>
    private static SceneObject Eye(Camera camera, params Component[] more) => new("Background camera")
    {
        Components = [camera, .. more],
        Children =
        [
            new("Among the clouds") { At = new(0, 0, StarsDepth), Children = [Stars.Layers(parallax: 0.12f, brightness: 0.6f)] },
            new("Vignette")
            {
                At = new(0, 0, Depths.Scenery),
                Components = [new SpriteRenderer { Sprite = Resources.Load<Sprite>("Space/vignette"), Color = Color.White.WithAlpha(0.7f) }],
            },
        ],
    };

    private static SceneObject Far(Camera camera, params SceneObject[] pictures) => new("Far")
    {
        Components = [new FarBackground { _camera = camera, _size = Camera.ViewSize * FarScale, _relativeSpeed = 0.97f }],
        Children = pictures,
    };

    private static SceneObject Clouds(string name) => Picture($"Space/{name}", CloudsDepth, tint: Color.Hex("#D0D4DA"));

    private static SceneObject Picture(string sprite, float depth, Color tint) => new(sprite)
    {
        At = new(0, 0, depth),
        Scaled = new(FarScale),
        Components = [new SpriteRenderer { Sprite = Resources.Load<Sprite>(sprite), Color = tint }],
    };

    private static SceneObject Dust(Camera camera) => new("Dust")
    {
        At = new(0, 0, Depths.Scenery + 10),
        Components =
        [
            new SpaceDust { _camera = camera, _cellSize = 480, _moveSpeed = -0.3f, _margin = 60, _tileTemplate = Template.Of(DustTile) },
            new DustStreaks { _camera = camera },
        ],
    };

    private static SceneObject DustTile() => new("Dust tile", BattleLayers.Scenery)
    {
        Components =
        [
            new SpaceDustTile { _count = 5, _size = new(3, 4.5f), _alpha = new(0.12f, 0.36f) },
            new MeshRenderer { Material = new(Material.Additive) { Texture = Resources.Load<Texture>("Space/speck"), Color = Color.Hex("#BFE0F4") } },
        ],
    };
}
