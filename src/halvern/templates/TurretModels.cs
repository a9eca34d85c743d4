using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Turrets as they stand on a base: barrels up, deck to the viewer.</summary>
internal static class TurretModels
{
    public static SceneObject Bare(string kind, Vector3 at = default) => new("Turret")
    {
        At = at,
        Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/turret_" + kind) }],
    };
}
