using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Battleships as battles see them: nose up, deck to the viewer, one unit a pixel.</summary>
internal static class Hulls
{
    /// <summary>In the order of their numbers.</summary>
    public static readonly string[] Battleships = ["Standard", "Dreadnought", "Nautilus"];

    public const int Tiers = 6;

    public static Model ModelOf(string ship, int tier) => GameResources.Require<Model>($"Models/hull_{ship.ToLowerInvariant()}_{tier}");

    /// <summary>A hull with its flames and running lights; turrets come on top.</summary>
    public static SceneObject Battleship(string ship, int tier)
    {
        var model = ModelOf(ship, tier);
        return new("Hull")
        {
            Components = [new ModelRenderer { Model = model }],
            Children = [.. model.Nozzles.Select(nozzle => Flames.Blue(nozzle)), RunningLights(model)],
        };
    }

    /// <summary>As <see cref="Battleship"/>, with windows, seams and vents that only show from near.</summary>
    public static SceneObject NearBattleship(string ship, int tier)
    {
        var hull = Battleship(ship, tier);
        var details = GameResources.Require<Model>($"Models/detail_{ship.ToLowerInvariant()}_{tier}");
        new SceneObject("Details") { Components = [new ModelRenderer { Model = details }] }.SetParent(hull, keepWorld: false);
        return hull;
    }

    private static SceneObject RunningLights(Model model)
    {
        var lamps = model.Lamps.Select(Lamp).ToArray();
        return new("Running lights")
        {
            Components = [new RunningLights { _lamps = [.. lamps.Select(lamp => lamp.Require<SpriteRenderer>())] }],
            Children = lamps,
        };
    }

    private static SceneObject Lamp(Vector3 at) => new("Lamp")
    {
        At = at,
        Scaled = new(10f / 64),
        Components = [Lights.Of("Effects/spark", Color.Hex("#CFF6FF"), Facing.Viewer)],
    };
}
