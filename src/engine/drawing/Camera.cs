using System.Numerics;

namespace Engine;

/// <summary>Draws a world.</summary>
public sealed class Camera : Component
{
    /// <summary>A point of the world in reference pixels of the view; z is the distance in front of the camera.</summary>
    public Vector3 ToScreen(Vector3 world) => world;
}
