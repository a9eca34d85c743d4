using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Looks;
using static Scenery;

/// <summary>Where battles are fought. From far to near: stars, clouds with a landmark, two fields of scenery, dust.</summary>
internal static class Places
{
    /// <summary>A backdrop measures one view; what it is enlarged by is its room to drift.</summary>
    private const float FarScale = 1.15f;

    private const float StarsDepth = 2100;
    private const float BackdropDepth = 2000;

    private static readonly Color OpenHaze = Color.Hex("#0D2038");
    private static readonly Color ReefHaze = Color.Hex("#081E26");
    private static readonly Color VaultHaze = Color.Hex("#0E1432");

    /// <summary>Open space, for a battle that names no place.</summary>
    public static SceneObject Default()
    {
        var camera = SceneryCamera();
        var eye = Eye(camera, new BehindMainCamera());
        return OnSceneryLayer(new("Default background") { Children = [eye, Backdrop(camera, "Open"), Dust(camera)] });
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
            Backdrop(camera, name),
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
            new("Behind the clouds") { At = new(0, 0, StarsDepth), Children = [Stars.Layers(parallax: 0.12f)] },
            new("Vignette") { At = new(0, 0, Depths.Scenery), Components = [new MeshRenderer { Mesh = Vignette(inner: 605, outer: 1125, darkness: 0.62f) }] },
        ],
    };

    /// <summary>A ring, so that the clear middle costs nothing to draw.</summary>
    private static Mesh Vignette(float inner, float outer, float darkness)
    {
        const int Corners = 2 * 24;
        var corners = Enumerable.Range(0, Corners).ToArray();
        return new()
        {
            Positions = [.. corners.Select(i => new Vector3(Maths.Direction(i / 2 * 720f / Corners) * (i % 2 == 0 ? inner : outer), 0))],
            Colors = [.. corners.Select(i => (Color32)Palette.Space.WithAlpha(i % 2 * darkness))],
            Triangles = [.. from i in corners from next in Enumerable.Range(i, 3) select (ushort)(next % Corners)],
        };
    }

    private static SceneObject Backdrop(Camera camera, string name) => new("Backdrop")
    {
        At = new(0, 0, BackdropDepth),
        Scaled = new(FarScale),
        Components =
        [
            new FarBackground { _camera = camera, _size = Camera.ViewSize * FarScale, _relativeSpeed = 0.97f },
            new SpriteRenderer { Sprite = GameResources.Require<Sprite>($"Backdrops/{name}") },
        ],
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
            new MeshRenderer { Material = new(Material.Additive) { Texture = GameResources.Require<Texture>("Space/speck"), Color = Color.Hex("#BFE0F4") } },
        ],
    };
}
