using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>Disturbs pictures that are shown with <see cref="Effects.Glitch"/>.</summary>
internal static class Glitch
{
    /// <param name="material">That of the picture.</param>
    /// <param name="offset">Where it reads the noise.</param>
    /// <param name="colorOffset">How far red and blue part, in widths of the picture.</param>
    /// <param name="intensity">How far rows shift, in the same unit.</param>
    public static void Disturb(Material material, Vector2 offset, float colorOffset, float intensity)
    {
        material.SetFloat("_UVOffsetX", offset.X);
        material.SetFloat("_UVOffsetY", offset.Y);
        material.SetFloat("_ColorOffset", colorOffset);
        material.SetFloat("_Intensity", intensity);
    }

    public static void Calm(Material material) => Disturb(material, Vector2.Zero, 0, 0);
}
