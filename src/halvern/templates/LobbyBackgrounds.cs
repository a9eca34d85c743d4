using System.Numerics;
using Engine;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>What lies behind the menus of the lobby, and the cameras that film it.</summary>
internal static class LobbyBackgrounds
{
    /// <summary>Everything that only the background's camera sees.</summary>
    public const int Layer = 16;

    /// <summary>The home screen's ship, which is seen by a camera of its own.</summary>
    public const int ShipLayer = 17;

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
        HoloPlatform.At(new(0, -36, 12), 0.92f));

    private static SceneObject Scene(SceneObject eye, params SceneObject[] things)
    {
        var scene = new SceneObject("Background")
        {
            Components = [new Background { _camera = eye.Require<Camera>() }],
            Children = [eye, .. things],
        };
        SetLayer(scene, Layer);
        return scene;
    }

    private static SceneObject Eye(Vector3 at, Vector3 angles, Camera camera, params SceneObject[] sky)
    {
        camera.IsPerspective = true;
        camera.FieldOfView = Skies.FieldOfView;
        camera.Light = new(-0.35f, 0.9f, -0.15f);
        return new("Eye") { At = at, Turned = angles, Components = [camera], Children = sky };
    }

    private static void SetLayer(SceneObject root, int layer)
    {
        root.Layer = layer;
        foreach (var child in root.Children)
            SetLayer(child, layer);
    }
}
