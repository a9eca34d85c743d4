using Engine;

namespace Halvern.Templates;

/// <summary>Parts of pictures that fill the screen.</summary>
internal static class Layer
{
    /// <param name="sprite">Its path.</param>
    /// <param name="x">Its left edge in the whole picture.</param>
    /// <param name="y">Its upper edge, from the top.</param>
    public static SceneObject Of(string sprite, float x, float y)
    {
        var picture = GameResources.Require<Sprite>(sprite);
        var size = picture.Size;
        return new(sprite, Place.Center(x + size.X / 2 - 960, 540 - y - size.Y / 2, size.X, size.Y), new Image(picture));
    }

    /// <summary>One that covers everything.</summary>
    public static SceneObject Full(string sprite) => new(sprite, Place.Fill(), new Image(sprite));
}
