using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>The first battleship under way, for a camera that looks at it from above its horizon.</summary>
internal static class ShowShip
{
    /// <summary>The camera that sees it. The light comes from above and behind: bright decks over navy flanks.</summary>
    public static SceneObject Eye(Camera camera)
    {
        (camera.IsPerspective, camera.FieldOfView, camera.Light) = (true, 30.2f, new(-0.22f, 0.93f, 0.3f));
        return new("Eye") { At = new(0, 0, -2000), Components = [camera] };
    }

    /// <param name="at">Where it is.</param>
    /// <param name="heading">Degrees to the right, from straight away from the viewer.</param>
    /// <param name="tilt">How far its deck leans towards the viewer, in degrees.</param>
    /// <param name="size">Its scale.</param>
    public static SceneObject Of(Vector3 at, float heading, float tilt, float size) => new("Ship")
    {
        At = at,
        Turned = new(-tilt, 0, 0),
        Scaled = new(size),
        Components = [new Thrust()],
        Children = [new("Course") { Turned = new(0, heading, 0), Children = [BattleshipModels.Of("Standard", tier: 3)] }],
    };

    /// <summary>The way that its nose points.</summary>
    public static Vector3 Ahead(SceneObject ship) => ship.Children[0].Transform.Forward;
}
