using System.Collections;
using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>Disturbs pictures that are shown with <see cref="Effects.Glitch"/>.</summary>
internal static class Glitch
{
    /// <summary>A frame task that lets a picture flicker in. The material must be the picture's own.</summary>
    public static IEnumerator Blink(RawImage picture, bool ignoreTimeScale)
    {
        yield return new Reveal(ignoreTimeScale).Blink(isShown => Flicker(picture, isShown));
        Calm(picture.Material);
    }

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

    /// <summary>Each time the picture appears, it is disturbed in another way.</summary>
    private static void Flicker(RawImage picture, bool isShown)
    {
        picture.Alpha = isShown ? 1 : 0;
        if (!isShown || picture.Material.GetTexture("_NoiseTex") is not { } noise)
            return;

        var halfTexel = new Vector2(0.5f) / noise.Size;
        picture.Material.SetFloat("_Scale", 16 / noise.Height);
        Disturb(
            picture.Material,
            halfTexel + new Vector2(Dice.Looks.Between(0, (int)noise.Width), Dice.Looks.Between(0f, noise.Height * 0.0625f)) / noise.Size,
            Dice.Looks.Between(5f, 10f) / picture.SceneObject.Rectangle.Width,
            Dice.Looks.Between(0.05f, 0.1f));
    }
}
