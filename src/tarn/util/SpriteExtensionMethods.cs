using System.Numerics;
using Engine;

namespace Tarn;

public static class SpriteExtensionMethods
{
    /// <summary>The width and height that the borders of a nine-slice take together.</summary>
    public static Vector2 GetBorderSize(this Sprite sprite) =>
        new(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W);
}
