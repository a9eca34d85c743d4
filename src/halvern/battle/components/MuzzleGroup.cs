namespace Halvern.Battle.ActorComponents;

using Engine;
using Tarn.Collections;

/// <summary>Muzzles that always fire together. Each shoots along its own up axis.</summary>
public sealed class MuzzleGroup(params Transform[] muzzles)
{
    public IReadOnlyList<Transform> Muzzles { get; } = new ReadOnlyList<Transform>(muzzles);
}
