using System.Numerics;

namespace Engine;

/// <summary>Triangles that stay on the graphics card.</summary>
public sealed class Mesh
{
    internal Vector3[] Positions { get; init; } = [];
}
