using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Turrets: bare ones for hulls, and those of the lobby, which stand upright on a piece of deck.</summary>
internal static class TurretModels
{
    /// <summary>What the player's turrets are called, and their models.</summary>
    public static readonly Dictionary<string, string> Kinds = new()
    {
        ["Vulcan"] = "vulcan",
        ["ScatterCannon"] = "scatter",
        ["TorpedoLauncher"] = "torpedo",
        ["LaserVulcan"] = "laser",
        ["PlasmaCannon"] = "plasma",
        ["BeamCannon"] = "beam",
    };

    /// <summary>As battles see it: barrels up, deck to the viewer.</summary>
    public static SceneObject Bare(string kind, Vector3 at = default) => Solid("turret_" + kind, at);

    /// <summary>A turret on its stand, its barrels away from the viewer.</summary>
    public static SceneObject OnStand(string kind) => new("On stand") { Turned = new(90, 0, 0), Children = [Solid("stand"), Bare(kind)] };

    /// <summary>Anything from the models that is neither a hull nor moves.</summary>
    public static SceneObject Solid(string model, Vector3 at = default) => new(model)
    {
        At = at,
        Components = [new ModelRenderer { Model = GameResources.Require<Model>("Models/" + model) }],
    };

    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> All() =>
        Kinds.Select(kind => ("TurretModels/" + kind.Key, (Func<SceneObject>)(() => new(kind.Key) { Children = [OnStand(kind.Value)] })));
}
