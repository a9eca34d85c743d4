/*
 * Offers one template for each battleship and tier, and makes new models from them. Of finds a
 * template by the path under which All lists it; the model is only built when the listed function
 * is called.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>Battleships for the lobby: armed, seen from near and upright, their noses away from the viewer.</summary>
internal static class BattleshipModels
{
    /// <summary>
    /// Kinds follow the order of the hull's turret bases. Zip stops at the shorter list, so surplus
    /// bases stay empty, and a ship without an entry throws.
    /// </summary>
    private static readonly Dictionary<string, string[]> Turrets = new()
    {
        ["Standard"] = ["plasma", "laser", "vulcan", "vulcan", "torpedo", "torpedo", "vulcan", "vulcan"],
        ["Dreadnought"] = ["laser", "laser", "vulcan", "vulcan", "scatter", "scatter", "laser", "laser", "beam", "beam"],
        ["Nautilus"] = ["beam", "laser", "laser", "plasma", "plasma", "laser", "laser"],
    };

    public static SceneObject Of(string ship, int tier) => GameTemplates.Require(PathOf(ship, tier)).New();

    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> All() =>
        from ship in Hulls.Battleships
        from tier in Enumerable.Range(1, Hulls.Tiers)
        select (PathOf(ship, tier), (Func<SceneObject>)(() => Model(ship, tier)));

    /// <summary>
    /// Shared by listing and lookup, which must agree: Nautilus at tier 2 ends in Nautilus_02.
    /// </summary>
    private static string PathOf(string ship, int tier) => $"{Constants.BattleshipModelRoot}{ship}_0{tier}";

    private static SceneObject Model(string ship, int tier) => new(ship)
    {
        Children = [new("Upright") { Turned = new(90, 0, 0), Children = [Armed(ship, tier)] }],
    };

    private static SceneObject Armed(string ship, int tier)
    {
        var hull = Hulls.NearBattleship(ship, tier);
        var bases = hull.Require<ModelRenderer>().Model!.TurretBases;
        foreach (var (at, kind) in bases.Zip(Turrets[ship]))
            TurretModels.Bare(kind, at).SetParent(hull, keepWorld: false);
        return hull;
    }
}
