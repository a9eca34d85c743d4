using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Where shots leave, and the launchers that fire them. Whoever uses a muzzle makes it a child of its template.</summary>
internal static class Muzzles
{
    /// <param name="at">Its place.</param>
    /// <param name="heading">Degrees from the nose, counter-clockwise.</param>
    public static SceneObject At(Vector3 at, float heading = 0) => new("Muzzle") { At = at, Turned = new(0, 0, heading) };

    /// <summary>Muzzles that point outward from an arc before the nose, right to left; the outermost are so many degrees apart.</summary>
    public static SceneObject[] Fan(int count, float degrees, float radius) =>
        Outward(count, first: -degrees / 2, step: degrees / (count - 1), radius);

    /// <summary>Muzzles that point outward all around, counter-clockwise from the nose.</summary>
    public static SceneObject[] Ring(int count, float radius) => Outward(count, first: 0, step: 360f / count, radius);

    /// <summary>The light that gathers at a muzzle before it fires.</summary>
    public static SceneObject Charge(float width, Color color, Vector3 at = default) => new("Charge")
    {
        At = at,
        Children = [Lights.Glow(width, color), Lights.Glow(width * 0.4f, Color.White, at: -Vector3.UnitZ)],
    };

    /// <summary>All muzzles fire each shot: a burst is the row's count times theirs.</summary>
    public static ProjectileLauncher Together(params SceneObject[] muzzles) => new()
    {
        _muzzleGroups = [new([.. muzzles.Select(muzzle => muzzle.Transform)])],
    };

    /// <summary>One muzzle after the other; each fires the row's whole count.</summary>
    public static ProjectileLauncher InTurn(params SceneObject[] muzzles) => new()
    {
        _muzzleGroups = [.. muzzles.Select(muzzle => new MuzzleGroup(muzzle.Transform))],
        _fireMode = ProjectileLauncherFireMode.Alternating,
    };

    private static SceneObject[] Outward(int count, float first, float step, float radius) =>
        [.. Enumerable.Range(0, count).Select(i => first + i * step).Select(heading => At(new(Maths.Direction(heading) * radius, 0), heading))];
}
